// The one dynamic type: saved state, message records and the free data of objects.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

namespace nlohmann {

// The library's own literals make a json whose fields have no order. Each file would compile all that they need, which
// takes longer than many a room. We never write them, so this much is enough.
template <>
class basic_json<> {
 public:
  struct json_pointer {
    explicit json_pointer(const std::string&);
  };
  static basic_json parse(const char* begin, const char* end);
};

}  // namespace nlohmann

#include <nlohmann/json.hpp>

using Value = nlohmann::ordered_json;

// A record without fields.
Value EmptyRecord();

// The field of a record, or the given value when there is no such field or it is of another type.
template <class T>
T Read(const Value& record, const std::string& field, T otherwise) {
  const auto found = record.is_object() ? record.find(field) : record.end();
  if (!record.is_object() || found == record.end() || found->is_null()) return otherwise;
  if constexpr (std::is_same_v<T, bool>) {
    // Flags are kept as true and false or as 1 and 0.
    return found->is_boolean()  ? found->get<bool>()
           : found->is_number() ? found->get<double>() != 0
                                : otherwise;
  } else if constexpr (std::is_arithmetic_v<T>) {
    return found->is_number() ? found->get<T>() : found->is_boolean() ? T(found->get<bool>()) : otherwise;
  } else {
    return found->is_string() ? found->get<T>() : otherwise;
  }
}

std::string Read(const Value& record, const std::string& field, const char* otherwise);
