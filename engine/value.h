// The one dynamic type: saved state, message records and the free data of objects.
#pragma once

#include <nlohmann/json.hpp>
#include <string>

using Value = nlohmann::ordered_json;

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

inline std::string Read(const Value& record, const std::string& field, const char* otherwise) {
  return Read<std::string>(record, field, otherwise);
}
