#pragma once
#include "base/LogCapture.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/records/UnsyncedData.h"
#include "common/session/Session.h"
#include "tests/LevelPlayer.h"

/// The whole game with a browser that only notes its addresses.
struct SupportPlayer : LevelPlayer {
  explicit SupportPlayer(const std::filesystem::path& folder = {}, const LocalServices::Options& options = {.Level = 8})
      : LevelPlayer(folder, options) {
    _formerOpen = std::exchange(Engine::Device().Open, [this](const std::string& address) {
      Opened.push_back(address);
      return true;
    });
  }
  ~SupportPlayer() { Engine::Device().Open = _formerOpen; }

  UnsyncedData& Unsynced() const { return *Resolve<IRepository<UnsyncedData>>()->Get(); }

  void WaitFor(const char* name, double seconds = 1) {
    PlayUntil(name, [&] { return Shows(name) && !Shows("SplashScreen"); });
    Play(seconds);
  }
  void WaitForLogin() {
    WaitForMap();
    PlayUntil("the login", [this] { return Resolve<ILoginState>()->IsLoggedIn(); });
    Play(1);
  }
  void OpenSettings() {
    Tap("_menuButton");
    WaitFor("MenuPopup");
    Tap("_settingsButton");
    WaitFor("SettingsPopup");
  }
  /// Presses a button of the device's alert.
  void Answer(const char* label) {
    PlayUntil("an alert", [this] { return Shows("Alert"); });
    Engine::Click(*FindActive(*Find("Alert"), label));
    Play(0.5);
  }

  /// The events of this type that the services have got after a flush, as JSON; only those that hold the text.
  std::vector<std::string> Events(std::string_view type, std::string_view text = "") {
    Resolve<EventStream::IZebEventStream>()->Flush();
    Play(0.5);
    std::vector<std::string> found;
    for (auto& event : Services.Noted().EventsOf(type)) {
      if (event.Json.contains(text)) found.push_back(event.Json);
    }
    return found;
  }

  std::vector<std::string> Opened;

 private:
  std::function<bool(const std::string&)> _formerOpen;
};
