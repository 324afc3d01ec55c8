#include "engine/value.h"

// Headers name this instead of Value::object(): each file would compile all that makes one.
Value EmptyRecord() { return Value::object(); }

std::string Read(const Value& record, const std::string& field, const char* otherwise) {
  return Read<std::string>(record, field, otherwise);
}
