#include "game/phone/dialogs/consent.h"

#include "engine/engine.h"
#include "game/dialogs/dialogs.h"
#include "game/level.h"
#include "game/phone/dialogs/text_viewer.h"

void ConsentDialog::ButtonMouseDown(const std::string& button, const std::string&) {
  auto& viewer = level.dialogs.Get<TextViewer>();
  if (button == "privacypolicy") return viewer.Show("policy");
  if (button == "termsofuse") return viewer.Show("terms");
  if (button != "accept") return;
  level.engine.phone.SetConsent(true);
  level.engine.SaveSettings();
  Close();
  level.engine.messages.Send("Event_Consent_Accepted");
}
