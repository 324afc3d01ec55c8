// All widgets that there are. No level has those of the folder unused/ yet; any may add them.
#pragma once

#include <functional>
#include <memory>
#include <string>

class Level;
class Widget;

struct WidgetType {
  const char* type;  // "InterfaceWidget_Inventory"
  const char* name;  // "int_inventory", also that of its root object
  std::function<std::unique_ptr<Widget>(Level&)> make;
};

// Null for an unknown type.
const WidgetType* FindWidgetType(const std::string& type);
