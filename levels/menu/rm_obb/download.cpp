// Shown while the phone fetches the part of the game that does not come with it. However that ends, the intro follows.
#include "engine/engine.h"
#include "game/level.h"
#include "game/places/module.h"
#include "game/places/navigation.h"
#include "levels/menu/menu.h"

namespace {

constexpr const char *HUB = "obj_obb_hub", *NEWS = "txt_obb_progress", *STATE = "txt_obb_progress_download",
                     *TIMER = "tmr_obb_progress";
constexpr double READING_SECONDS = 4;

class Download : public Module {
 public:
  using Module::Module;

  void Init() override { Log("ready"); }

  void PreOpen() override {
    const std::string& answer = level.engine.phone.expansion;
    Log("the expansion check says " + answer);
    if (answer == "error") return DownloadError();
    if (answer != "download") return StartAnimHide();
    Tell("txt_obb_progress");
    level.scene.StartTimer(TIMER, 1, [this] { Log("waits for the phone"); });
    Subscriptions& messages = subscriptions_.emplace(level.engine.messages);
    messages.On("Event_ObbDownloadStateChanged", [this](const Value& info) { DownloadStateChanged(info); });
    messages.On("Event_ObbDownloadCompleted", [this](const Value&) { StartAnimHide(); });
    messages.On("Event_ObbDownloadProgress", [this](const Value& info) { Log("progress " + info.dump()); });
  }

  void Open() override { Log("shown"); }
  void PreClose() override {
    Log("listens no more");
    subscriptions_.reset();
  }
  void Close() override { Log("left"); }

 private:
  void Log(const std::string& line) { level.engine.Trace("[menu::obb] " + line); }

  void Tell(const std::string& text) {
    level.scene.Set(HUB, {.alp = 1, .visible = true});
    level.scene.Set(NEWS, {.text = text});
    for (const char* alive : {"anm_obb_lantern", "anm_obb_moth"}) level.scene.PlayLooped(alive);
  }

  void DownloadError() {
    Log("the download has failed");
    Tell("txt_obb_failed");
    level.scene.StartTimer(TIMER, READING_SECONDS, [this] { StartAnimHide(); });
  }

  void DownloadStateChanged(const Value& info) {
    const std::string state = Read(info, "state", "OBB_STATE_UNKOWN");
    Log(state + " " + std::to_string(Read(info, "stateCode", 0)));
    const Edition& edition = level.engine.device.edition;
    if (edition.editor || edition.tool_build)
      level.scene.Set(STATE, {.text = "str_rm_obb_progress_" + state});
    if (state.starts_with("OBB_STATE_FAILED")) DownloadError();
  }

  void StartAnimHide() {
    Log("on to the intro");
    level.scene.Set(HUB, {.visible = false});
    level.scene.Animate(HUB, Track::ALPHA, {{0, 0.1}, {0.1, 0}},
                        [this] { level.navigation.GotoRoom("rm_intro"); });
  }

  std::optional<Subscriptions> subscriptions_;  // while the download runs
};

}  // namespace

ModulePlan MakeDownload() { return Make<Download>("rm_obb"); }
