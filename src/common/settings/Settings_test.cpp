#include <doctest/doctest.h>

#include <set>

#include "common/features/FeaturesID.h"
#include "common/settings/ClientInfoOption.h"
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

TEST_CASE("no feature is asked for twice") {
  auto all = FeaturesID::AllFeatures();
  CHECK(std::set(all.begin(), all.end()).size() == 64);
}
