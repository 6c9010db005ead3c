// Seconds: 40
#include <sys/wait.h>

#include "base/Files.h"
#include "common/analytics/IBiAnalyticsService.h"
#include "engine/device/DesktopCrashes.h"
#include "engine/device/DesktopKits.h"
#include "engine/device/DesktopNotifications.h"
#include "session/device/api/Attribution.h"
#include "tests/SupportPlayer.h"

TEST_CASE("reminders stand only while the game is away, and the one that opens the game is reported") {
  auto notifications = std::make_shared<Engine::DesktopNotifications>();
  auto former = std::exchange(Engine::Device().Notifications, notifications);
  auto& lifecycle = Engine::Lifecycle::Current();
  TestFolder folder;
  {
    SupportPlayer game(folder.Path);
    game.WaitForLogin();
    lifecycle.SetFocused(false);
    CHECK(notifications->Waiting.size() >= 26);
    CHECK(notifications->Waiting[1].Text.starts_with("The fields miss you"));
    lifecycle.SetFocused(true);
    CHECK(notifications->Waiting.empty());
    CHECK(game.Events("local_notifications_schedule", "notification_id_25").size() == 1);
    CHECK(game.Events("local_notifications_cancel", "notification_id_25").size() == 1);
    CHECK(game.Events("engine_pause", R"("state_id":"Map")").size() == 1);
  }
  notifications->Opened = notifications->Waiting.at(1001).Data;
  {
    SupportPlayer game(folder.Path);
    game.WaitForLogin();
    CHECK(notifications->Waiting.empty());
    CHECK(game.Events("launch_origin", R"("notification_type":"DailyBonus")").size() == 1);
    game.Unsynced().IsNotificationEnabled = false;
    lifecycle.SetFocused(false);
    CHECK(notifications->Waiting.empty());
  }
  Engine::Device().Notifications = former;
}

TEST_CASE("a link that opens the game brings its code, and a silent attribution only delays the login") {
  TestFolder folder;
  SupportPlayer(folder.Path).WaitForLogin();
  SUBCASE("a link") {
    SupportPlayer game(folder.Path, {.Link = "farm://open?pid=mail"});
    game.WaitForLogin();
    CHECK(game.Events("launch_origin", "Deeplink").size() == 1);
    CHECK(game.Events("appsflyer_data_received", "farm://open?pid=mail").size() == 1);
    game.Resolve<Engine::IAttributionKit>()->AppOpenAttribution(R"({"af_dp":"farm://later"})");
    CHECK(game.Resolve<Features::Device::QuillfenData>()->DeepLink() == "farm://later");
  }
  SUBCASE("silence") {
    LogCapture log;
    SupportPlayer game(folder.Path);
    while (!game.Runner->Game()->Has<Engine::DesktopAttribution>()) game.Play(0.01);
    game.Resolve<Engine::DesktopAttribution>()->IsSilent = true;
    game.Play(9);
    CHECK_FALSE(game.Resolve<ILoginState>()->IsLoggedIn());
    game.WaitForLogin();
    CHECK(game.Events("appsflyer_data_failed", "Request timeout").size() == 2);
  }
}

TEST_CASE("a crash in a level is reported at the next start, once; the way into the level is measured") {
  TestFolder folder, crashed;
  {
    SupportPlayer game(folder.Path, {.Level = 8, .Flags = {{"ApplicationMetricsEnabled", true}}});
    game.WaitForLogin();
    Engine::Lifecycle::Current().SetPaused(true);  // saves; on the way back the flag is read again
    Engine::Lifecycle::Current().SetPaused(false);
    game.WaitForLevel();
    CHECK(game.Events("scene_changed", R"("previous_scene_name":"Map","scene_name":"Loading")").size() == 1);
    CHECK(game.Events("scene_was_loaded", R"("previous_scene_name":"Map","scene_name":"Game")").size() == 1);
    CHECK(game.Events("scene_fps", R"("scene_name":"Map")").size() == 1);

    if (fork() == 0) {
      close(STDOUT_FILENO);  // what the test's own handlers say of the signal
      close(STDERR_FILENO);
      raise(SIGFPE);
      _exit(0);
    }
    wait(nullptr);
    std::filesystem::copy(folder.Path, crashed.Path, std::filesystem::copy_options::recursive);
  }
  for (size_t reports : {1, 0}) {
    SupportPlayer game(crashed.Path);
    game.WaitForLogin();
    auto kit = game.Resolve<Engine::DesktopCrashes>();
    REQUIRE(kit->Reports.size() == reports);
    if (reports) CHECK(kit->Reports[0].Attachments.back().FileName == "Backuplogs.log");
    CHECK(kit->UserId == game.Unsynced().UserID);
    CHECK(game.Events("last_session_contains_crash").size() == reports);
    CHECK(game.Events("level_ended_crash").size() == reports);
  }
}

TEST_CASE("hang reports stay until the service has taken them") {
  TestFolder folder;
  auto hangs = folder.Path / "files/ANR";
  Files::Replace(hangs / "first/error.txt", "stuck");
  Files::Replace(hangs / "second/logs.log", "a line");
  for (bool isRefused : {true, false}) {
    SupportPlayer game(folder.Path);
    if (isRefused) game.Services.Faults.push_back({.Path = "brm-anr-reporting-service", .Status = 400});
    game.WaitForLogin();
    CHECK(game.Services.Noted().CountCalls("brm-anr-reporting-service/authenticated") == 1);
    CHECK(exists(hangs) == isRefused);
  }
}

TEST_CASE("a player who can't log in reports hangs, too") {
  TestFolder folder;
  auto hangs = folder.Path / "files/ANR";
  Files::Replace(hangs / "first/error.txt", "stuck");
  LogCapture log;
  SupportPlayer game(folder.Path);
  game.Services.Faults.push_back({.Path = "login-service", .Count = LocalServices::Fault::kAlways});
  game.PlayUntil("the report", [&] { return !exists(hangs); }, 60);
  CHECK(game.Services.Noted().CountCalls("brm-anr-reporting-service/non-authenticated") == 1);
}

TEST_CASE("marketing hears of its milestones") {
  SupportPlayer game;
  game.WaitForLogin();
  auto marketing = game.Resolve<IBiAnalyticsService>();
  auto take = [](std::vector<Engine::KitEvent>& events) {
    std::string names;
    for (auto& event : std::exchange(events, {})) names += event.Name + " ";
    return names;
  };
  auto &attributed = game.Resolve<Engine::DesktopAttribution>()->Events,
       &tracked = game.Resolve<Engine::DesktopAnalytics>()->Events;

  for (int level : {9, 10, 20, 34, 74}) marketing->SendEventLevelCompleted(level);
  for (int crop : {1, 4}) marketing->SendEventCropCompleted(crop);
  marketing->SendEvent2NdDayRetentionCampaignIfFulfilled(2);
  CHECK(take(attributed) == "af_level_achieved level_up_10 level_up_20 reach_level_75_in_3_days finish_crop_5 ");
  CHECK(take(tracked) == "lvl_35_d2_sua finish_crop_5 finish_crops_5_6 ");

  game.Player().FirstStartTimestamp -= 2.5 * 86'400;
  marketing->SendEventIapFirst("pack1");
  marketing->SendEventFtdInFirstTwoDays();
  for (int day : {2, 3, 3}) {
    marketing->SendEvent2NdDayRetentionCampaignIfFulfilled(day);
    marketing->SendEvent4007CampaignIfFullfilled(day);
  }
  CHECK(take(attributed) == "iap_first Day_2_retention was_active_4_days_from_first_7_days ");
  CHECK(take(tracked) == "iap_first was_active_4_days_from_first_7_days ");
}
