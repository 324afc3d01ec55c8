// Memory for large pictures. It is taken from the system in pages of 2 MB where it gives such, and used again: to get
// a full screen in pages of 4 KB can take longer than to draw it.
#pragma once

typedef struct _cairo_surface cairo_surface_t;

// An image surface of 32 bits a pixel. Nobody knows what is in it until it has been written.
cairo_surface_t* NewPixels(bool has_alpha, int width, int height);
