/*
 * Checks the stream addresses, the invented devices and the developers' settings. The settings
 * case follows one key through its whole life: missing, created by default, changed under watch,
 * found by a second provider and removed. It uses the real preferences, so it cleans up its key.
 */
#include <doctest/doctest.h>

#include <set>

#include "common/settings/ClientInfoOption.h"
#include "common/settings/DevSettings.h"
#include "common/settings/EventStreamOptions.h"

using namespace Common;

TEST_CASE("each event stream has its addresses and period") {
  auto game = EventStreamOptions::GetGameEventStreamPreset("https://services.example/");
  CHECK(game.Url == "https://services.example/game-event-stream/non-authenticated/events");
  CHECK(game.AuthUrl == "https://services.example/game-event-stream/authenticated/events");
  CHECK(game.SenderFlushPeriodInSeconds == 10);
  auto client = EventStreamOptions::GetClientEventStreamPreset("");
  CHECK(client.Url == "client-event-stream/non-authenticated/events");
  CHECK(client.SenderFlushPeriodInSeconds == 120);
}

TEST_CASE("made-up devices differ") {
  ZebEditorSetting one, other;
  CHECK(one.DeviceGuid.size() == 36);
  CHECK(std::set{one.DeviceGuid, one.Imei, other.DeviceGuid, other.Imei}.size() == 4);
}

TEST_CASE("developers' settings stay on the device and tell who watches them") {
  auto settings = std::make_shared<DevSettingsProvider>(BuildInfo{"main", "nightly", 7});
  // An earlier run that stopped halfway may have left the key behind.
  settings->RemoveData("tool");
  CHECK(settings->BuildInfoMonitor()->CurrentValue()->BuildNumber == 7);
  CHECK(settings->RestoreData<BuildInfo>("tool") == nullptr);
  auto monitor = settings->GetOrDefault<BuildInfo>("tool");
  int told = 0;
  auto watching = monitor->OnChange([&](const BuildInfo&) { ++told; });
  settings->StoreData("tool", BuildInfo{"a", "", 1});
  settings->StoreData("tool", BuildInfo{"b", "", 2});
  // The default was stored before the watcher came, so just the two later changes count.
  CHECK(told == 2);
  CHECK(monitor->CurrentValue()->BranchName == "b");

  // A new provider knows no entry for the key and has to parse the text in the preferences.
  auto later = std::make_shared<DevSettingsProvider>();
  CHECK(later->GetOrDefault<BuildInfo>("tool")->CurrentValue()->BuildNumber == 2);
  CHECK(later->RemoveData("tool"));
  CHECK(!later->RemoveData("tool"));
}
