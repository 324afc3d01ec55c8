#include "engine/value.h"

Value EmptyRecord() { return Value::object(); }

std::string Read(const Value& record, const std::string& field, const char* otherwise) {
  return Read<std::string>(record, field, otherwise);
}
