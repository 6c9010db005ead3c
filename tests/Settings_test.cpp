// Seconds: 40
#include "base/RunToEnd.h"
#include "engine/content/Catalogue.h"
#include "engine/sound/AudioMixer.h"
#include "session/compliance/support/SupportLog.h"
#include "session/settings/DeleteAccount.h"
#include "tests/AccountPlayer.h"
#include "tests/SupportPlayer.h"

using Features::Compliance::SupportServiceEventsLogger;

TEST_CASE("every button of the settings does what it says, and the choices outlast a kill") {
  TestFolder folder, killed;
  {
    SupportPlayer game(folder.Path);
    game.WaitForLogin();
    game.OpenSettings();
    game.WritePictures("settings");
    CHECK(game.Find("_userAccountText")->Get<Engine::Text>()->Get() == "Account: " + game.Unsynced().UserID);
    CHECK_FALSE(game.FindButton("Delete account"));

    game.Tap("_notificationsSwitchableButton/_button");
    CHECK_FALSE(game.Find("_notificationsSwitchableButton")->Get<SwitchableButtonView>()->IsOn());
    game.Tap("_privacyPolicyButton");
    game.Tap("_termsOfServiceButton");
    game.Tap("_responsibleGamingButton");
    REQUIRE(game.Opened.size() == 3);
    CHECK(game.Opened[0] != game.Opened[1]);
    CHECK(game.Opened[2].ends_with("responsible-gaming.html?game_id=33&user_id=" + game.Unsynced().UserID));

    game.Tap("_gameRulesButton");
    game.WaitFor("GameRulesPopup");
    game.WritePictures("game_rules");
    game.PressBack();
    game.Tap("_soundSettingsButton");
    game.WaitFor("SoundSettingsPopup");
    auto mixer = game.Resolve<Engine::Catalogue>()->Load<Engine::AudioMixer>("AudioMixer");
    auto volumeOf = [&](const char* group) {
      return RunToEnd([&](this auto) -> Task<float> { co_return (co_await mixer)->Parameter(group); }());
    };
    for (float volume : {-80, 0}) {
      game.Tap("_soundEffectsSwitchableButton/_button");
      CHECK(volumeOf("SFX") == volume);
    }
    game.Tap("_musicSwitchableButton/_button");
    game.WritePictures("sound_settings");
    game.PressBack();  // while the music fades
    CHECK(volumeOf("Music") == -80);

    game.Tap("_facebookSwitchableButton/_button");
    game.WaitFor("FacebookFirstConnectPopup");
    game.PressBack();

    game.Services.IsReachable = false;
    game.Play(6);
    game.Tap("_responsibleGamingButton");
    game.Answer("OK");
    CHECK(game.Opened.size() == 3);
    game.PressBack();
    game.PressBack();
    game.WaitForMap();
    CopyAsKilled(folder, killed);
  }
  SupportPlayer game(killed.Path);
  game.WaitForLevel();
  CHECK_FALSE(game.Unsynced().IsMusicEnabled);
  CHECK_FALSE(game.Unsynced().IsNotificationEnabled);
  CHECK(game.Unsynced().IsSoundEnabled);

  game.OpenSettings();
  game.Tap("_facebookSwitchableButton/_button");  // no account changes within a level
  game.Play(1);
  CHECK(game.Shows("SettingsPopup"));
  game.WritePictures("settings_in_level");
}

TEST_CASE("the support gets the form and both logs; the log is cleared only when they have arrived") {
  SupportPlayer game;
  game.WaitForLogin();
  auto log = game.Resolve<SupportServiceEventsLogger>();
  for (int i = 0; i <= 1000; ++i) log->Log(std::to_string(i), EventStream::Event().With("time", "own"), true);
  auto entries = log->ForUpload("").Data;
  REQUIRE(entries.size() == 1000);
  CHECK(entries.front()->Text.starts_with(R"({"k":"1","time":1)"));

  game.OpenSettings();
  game.Tap("_contactSupportButton");
  game.Answer("Cancel");
  CHECK(game.Opened.empty());

  game.Services.Faults.push_back(
      {.Path = "brm-support-service", .Status = 400, .Body = R"({"code":1,"message":"no","incidentId":"a b&c"})"});
  game.Tap("_contactSupportButton");
  game.Answer("OK");
  REQUIRE(game.Opened.size() == 1);
  CHECK(game.Opened[0].contains("?user_name=Player&user_id=(null)&game_id=42&lang=EN&"));
  CHECK(game.Opened[0].contains("&send_time=2026/03/02%2010:00:"));
  CHECK(game.Opened[0].ends_with("&zeb_uid=" + game.Unsynced().UserID));
  CHECK(game.Player().SupportContactedLastTimestamp > 0);
  CHECK(log->ForUpload("").Data.size() == 1000);
  CHECK(game.Events("zeb_contact_support_sent").empty());

  game.Tap("_contactSupportButton");
  game.Answer("OK");
  CHECK(game.Opened.back().ends_with("&last_incident_id=a_b%26c"));
  CHECK(log->ForUpload("").Data.size() < 10);
  CHECK(game.Services.Noted().CountCalls("brm-support-service/public/logs") == 4);
  CHECK(game.Events("zeb_contact_support_sent", R"("zeb_contact_support_origin":3)").size() == 1);
}

TEST_CASE("the splash screen's support button leads to the form") {
  TestFolder folder;
  SupportPlayer(folder.Path).WaitForLogin();
  SupportPlayer game(folder.Path);
  for (int frames = 0; !game.Shows("_supportButton"); ++frames, game.Play(0.01)) REQUIRE(frames < 600);
  game.Play(0.01);
  game.Tap("_supportButton");
  game.WaitForMap();
  game.Answer("OK");
  CHECK(game.Opened.size() == 1);
  CHECK(game.Events("impression_click", "support_button_click").size() == 1);
}

TEST_CASE("a release that shows the delete button asks first, and then only writes to the support") {
  using Features::Settings::DeleteAccountButtonViewController;
  struct ShownButton : DeleteAccountButtonViewController {
    using DeleteAccountButtonViewController::DeleteAccountButtonViewController;
    bool IsFeatureEnabled() const override { return true; }
  };
  SupportPlayer game;
  game.WaitForLogin();
  game.Runner->Game()->Unbind<DeleteAccountButtonViewController>();
  game.Runner->Game()->Bind<ShownButton>().As<DeleteAccountButtonViewController>();
  game.OpenSettings();
  game.Tap("_deleteAccountButton/_deleteAccountButton");
  game.WaitFor("DeleteUserConfirmationPopup");
  game.WritePictures("delete_account");
  game.Tap("_keepButton");
  game.Tap("_requestDeletionButton");  // too late
  game.WaitFor("SettingsPopup");
  CHECK(game.Opened.empty());

  game.Tap("_deleteAccountButton/_deleteAccountButton");
  game.WaitFor("DeleteUserConfirmationPopup");
  game.Tap("_requestDeletionButton");
  game.WaitForMap();
  REQUIRE(game.Opened.size() == 1);
  CHECK(game.Opened[0].contains("&dma=1&"));
  CHECK(game.Events("impression_click", "are_you_sure_delete_button_click").size() == 1);
}
