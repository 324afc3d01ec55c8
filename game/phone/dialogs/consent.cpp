#include "game/phone/dialogs/consent.h"

#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "game/dialogs/dialogs.h"
#include "game/level.h"
#include "game/phone/dialogs/text_viewer.h"
#include "game/phone/layout.h"

void ConsentDialog::Open(const std::string&) {
  if (level.engine.device.platform == "ios") scene.Set("txt_dialog_gdpr", {.text = "str_gdpr_text_info_ios"});
  SetObjectsCentered(scene, {"spr_dialog_gdpr_eg_icon", "txt_dialog_gdpr_title"});
}

void ConsentDialog::ButtonMouseDown(const std::string& button, const std::string&) {
  auto& viewer = level.dialogs.Get<TextViewer>();
  if (button == "privacypolicy") return viewer.Show("policy");
  if (button == "termsofuse") return viewer.Show("terms");
  if (button != "accept") return;
  level.engine.phone.SetConsent(true);
  level.engine.SaveSettings();
  level.engine.messages.Send("Event_Consent_Accepted");
  Close();
}
