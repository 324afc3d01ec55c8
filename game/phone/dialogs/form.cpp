#include "game/phone/dialogs/form.h"

#include "engine/engine.h"
#include "game/interface/controls/texts.h"
#include "game/level.h"
#include "game/phone/layout.h"

void FormDialog::Open(const std::string&) {
  ClearFields();
  for (const char* button : {"cancel", "send", "ok", "change"})
    if (scene.Exists(Dialog::Button(button))) SetButtonWidth(scene, Dialog::Button(button));
}

void FormDialog::Close() {
  ClearFields();
  Dialog::Close();
}

void FormDialog::ButtonMouseDown(const std::string& button, const std::string&) {
  const auto found = buttons_.find(button);
  if (found == buttons_.end()) {
    if (button == "close") Close();
    return;
  }
  if (!found->second.trace.empty()) Trace(found->second.trace);
  found->second.action ? found->second.action() : Close();
}

void FormDialog::Trace(const std::string& line) const { level.engine.Trace("port_dialog -> " + line); }

void FormDialog::ClearFields() {
  std::vector<std::string> fields;
  scene.ForEach([&](const Object& object) {
    if (object.kind == Kind::FIELD && scene.IsBelow(object.name, "wnd_dialog_" + name))
      fields.push_back(object.name);
  });
  for (const std::string& field : fields) {
    scene.Set(field, {.literal = ""});
    FitText(scene, field, {});  // as large again as before a long line
  }
}
