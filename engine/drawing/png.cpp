#include "engine/drawing/png.h"

#include <cairo.h>
#include <png.h>

#include <csetjmp>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <vector>

#include "engine/drawing/pixels.h"
#include "engine/drawing/wide.h"

namespace {

// What is drawn holds each colour as strong as it shines through.
FOR_WIDE_PROCESSORS
void MultiplyByAlpha(std::uint8_t* line, int width) {
  using Bytes = std::uint8_t __attribute__((vector_size(8)));  // two pixels
  using Words = std::uint16_t __attribute__((vector_size(16)));
  constexpr Words COLOURS = {0xFFFF, 0xFFFF, 0xFFFF, 0, 0xFFFF, 0xFFFF, 0xFFFF, 0};
  for (int x = 0; x < width; x += 2, line += 8) {
    Bytes bytes{};
    const bool is_pair = x + 1 < width;
    is_pair ? std::memcpy(&bytes, line, 8) : std::memcpy(&bytes, line, 4);
    const Words pixels = __builtin_convertvector(bytes, Words);
    const Words alpha = __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7);
    const Words product = pixels * ((alpha & COLOURS) | (~COLOURS & 255)) + 128;
    bytes = __builtin_convertvector((product + (product >> 8)) >> 8, Bytes);  // divided by 255
    is_pair ? std::memcpy(line, &bytes, 8) : std::memcpy(line, &bytes, 4);
  }
}

struct Reader {
  png_structp png = nullptr;
  png_infop info = nullptr;
  cairo_surface_t* surface = nullptr;
  std::vector<png_bytep> lines{};
  bool has_alpha = false;
};

// The library leaves by a long jump when something is wrong: so nothing in here may need to be taken down.
bool Read(std::FILE* file, Reader& reader) {
  png_structp png = reader.png;
  if (setjmp(png_jmpbuf(png))) return false;
  png_init_io(png, file);
  png_read_info(png, reader.info);
  reader.has_alpha = (png_get_color_type(png, reader.info) & PNG_COLOR_MASK_ALPHA) ||
                     png_get_valid(png, reader.info, PNG_INFO_tRNS);
  png_set_expand(png);
  png_set_strip_16(png);
  png_set_gray_to_rgb(png);
  png_set_bgr(png);
  png_set_filler(png, 0xFF, PNG_FILLER_AFTER);
  png_set_interlace_handling(png);
  png_read_update_info(png, reader.info);

  const int width = int(png_get_image_width(png, reader.info)),
            height = int(png_get_image_height(png, reader.info));
  reader.surface = NewPixels(reader.has_alpha, width, height);
  if (cairo_surface_status(reader.surface) != CAIRO_STATUS_SUCCESS) return false;
  for (int y = 0; y < height; ++y) {
    reader.lines.push_back(cairo_image_surface_get_data(reader.surface) +
                           y * std::ptrdiff_t(cairo_image_surface_get_stride(reader.surface)));
  }
  png_read_image(png, reader.lines.data());
  png_read_end(png, nullptr);
  return true;
}

}  // namespace

PicturePtr ReadPng(const std::string& file) {
  std::FILE* in = std::fopen(file.c_str(), "rb");
  if (!in) return nullptr;
  Reader reader;
  // Whoever asked for the picture tells that it is damaged.
  const auto fail = [](png_structp png, png_const_charp) { png_longjmp(png, 1); };
  reader.png =
      png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, fail, [](png_structp, png_const_charp) {});
  reader.info = png_create_info_struct(reader.png);
  const bool is_whole = Read(in, reader);
  png_destroy_read_struct(&reader.png, &reader.info, nullptr);
  std::fclose(in);
  if (!is_whole) {
    cairo_surface_destroy(reader.surface);
    return nullptr;
  }
  if (reader.has_alpha) {
    const int width = cairo_image_surface_get_width(reader.surface);
    for (png_bytep line : reader.lines) MultiplyByAlpha(line, width);
  }
  cairo_surface_mark_dirty(reader.surface);
  return std::make_shared<Picture>(reader.surface);
}

Vec ReadPngSize(const std::string& file) {
  unsigned char head[24] = {};  // width and height stand at a fixed place in it
  std::ifstream in(file, std::ios::binary);
  if (!in.read(reinterpret_cast<char*>(head), sizeof head) || head[1] != 'P' || head[2] != 'N') return {};
  const auto number = [&](int at) {
    return double(head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]);
  };
  return {number(16), number(20)};
}
