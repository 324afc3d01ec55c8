#include "game/phone/consent.h"

#include "engine/engine.h"
#include "game/level.h"

void ConsentDialog::ButtonMouseDown(const std::string&, const std::string&) {
  level.engine.phone.SetConsent(true);
  level.engine.SaveSettings();
  Close();
  level.engine.messages.Send("Event_Consent_Accepted");
}
