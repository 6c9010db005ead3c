// Seconds: 120
#include "assets/features/FeatureCache.h"
#include "base/Files.h"
#include "base/RunToEnd.h"
#include "common/encoding/Encoders.h"
#include "common/player/records/VideoAdRecords.h"
#include "engine/device/SocialSignIn.h"
#include "engine/ui/InputField.h"
#include "farm/season/api/FarmProgress.h"
#include "map/level-start/api/IModesFacade.h"
#include "net/user/ISecureStorage.h"
#include "session/compliance/api/Consent.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "session/compliance/consent/ConsentService.h"
#include "tests/AccountPlayer.h"
#include "tests/StateTest.h"
#include "tests/SupportPlayer.h"

using namespace Features::Compliance;

TEST_CASE("a banned or excluded player can only ask the support, until a login lets the player in again") {
  struct Case {
    const char *Fault, *Popup, *Event;
  };
  for (auto [fault, popup, event] : {Case{"ban", "BanPopup", "ban_contact_us_clicked"},
                                     Case{"self-exclusion", "SelfExcludedPopup", "impression_click"}}) {
    CAPTURE(fault);
    TestFolder folder;
    SupportPlayer(folder.Path).WaitForLogin();
    {
      SupportPlayer game(folder.Path, {.Faults = {fault}});
      game.PlayUntil("the game", [] { return RootController::Instance() != nullptr; });
      bool isUserChanged = false;  // features would forget prizes that are claimed and not paid yet
      auto changes = game.Resolve<IUserSessionNotifier>()->UserChanged.Subscribe([&](auto&) { isUserChanged = true; });
      game.WaitFor(popup);
      CHECK(!isUserChanged);
      game.WritePictures(fault);
      game.PressBack();
      game.TapStone(game.CurrentLevel());
      game.Tap("_contactSupportButton");
      game.Answer("OK");
      REQUIRE(game.Opened.size() == 1);
      CHECK(game.Opened[0].contains("&support_token=" + game.Unsynced().SupportToken));
      CHECK_FALSE(game.Opened[0].contains("zeb_uid"));
      CHECK(game.Opened[0].contains("&last_incident_id="));
      CHECK(game.Services.Noted().CountCalls("brm-support-service/unauthenticated/logs") == 2);
      CHECK(game.Shows(popup));
      if (fault == std::string("ban")) CHECK(game.Events(event).size() == 1);
    }
    SupportPlayer(folder.Path).WaitForLogin();
  }
}

TEST_CASE("the age gate takes only a possible age, and the server's verdict decides") {
  TestFolder folder;
  SupportPlayer(folder.Path).WaitForLogin();
  std::optional<SupportPlayer> game(std::in_place, folder.Path, LocalServices::Options{.Faults = {"age"}});
  game->WaitFor("AgeGatePopup");
  game->WritePictures("age_gate");
  auto type = [&](const char* age) {
    game->Tap("_inputField");
    game->Find("_inputField")->Get<Engine::InputField>()->SetContent("");
    game->Input.TextTyped(age);
    game->Play(0.5);
  };
  for (auto age : {"0", "111", "old"}) {
    type(age);
    CHECK_FALSE(game->FindButton("Confirm"));
    game->Input.KeyDown(Engine::Key::Submit);
    game->PressBack();
    REQUIRE(game->Shows("AgeGatePopup"));
  }

  SUBCASE("old enough") {
    type("25");
    game->WritePictures("age_gate_typed");
    game->Tap("_confirmButton");
    game->WaitForLogin();
    CHECK_FALSE(game->Unsynced().InputtedUserAge);
    CHECK(game->Events("impression_click", "age_confirm").size() == 1);
  }
  SUBCASE("too young") {
    type("9");
    game->Input.KeyDown(Engine::Key::Submit);
    game->WaitFor("TooYoungPopup");
    game->WritePictures("too_young");
    game->PressBack();
    game->Tap("_termsOfServiceButton");
    CHECK(game->Opened.size() == 1);
    game.emplace(folder.Path, LocalServices::Options{.Faults = {"offline"}});
    game->WaitFor("TooYoungPopup");
  }
}

/// The names of the device's files that hold the text, packed or not.
static std::string FilesHolding(const std::filesystem::path& folder, const std::string& text) {
  std::string names;
  for (auto& file : std::filesystem::recursive_directory_iterator(folder / "files")) {
    auto content = file.is_regular_file() ? BrmEncoder().Decode(*Files::Read(file.path())) : "";
    bool isAnonymous = file.path().string().contains("/_NULL/");  // the deletion's own event
    if (!isAnonymous && (content.contains(text) || file.path().filename().string().ends_with(text)))
      names += file.path().string() + " ";
  }
  return names;
}

TEST_CASE("a deleted account leaves nothing on the device, and a deletion that fails loses nothing") {
  TestFolder folder;
  std::string userId, code = "FORMER-PLAYER";  // a drawn one would be the next player's too
  {
    SupportPlayer game(folder.Path);
    game.WaitForLogin();
    userId = game.Unsynced().UserID;
    Update(*game.Resolve<IRepository<PlayerData>>(), [&](auto& player) { player.VerificationCode = code; });
  }
  std::filesystem::copy(folder.Path / "files/Save/PlayerData", folder.Path / "files/Save/PlayerData.damaged");
  REQUIRE(FilesHolding(folder.Path, userId) != "");
  REQUIRE(FilesHolding(folder.Path, code) != "");

  bool wasKilled = false;
  SUBCASE("at once") {}
  SUBCASE("after a kill half way") {
    struct Killer : IPlayerTraces {
      std::function<void()> Kill;
      void Erase() override { Kill(); }
    };
    TestFolder killed;
    {
      SupportPlayer game(folder.Path, {.Faults = {"deleted"}});
      auto killer = std::make_shared<Killer>();
      killer->Kill = [&] { CopyAsKilled(folder, killed); };
      game.Runner->Game()->Bind(killer).As<IPlayerTraces>();
      game.PlayUntil("the kill", [&] { return !is_empty(killed.Path); });
      game.Play(2);
    }
    std::swap(folder.Path, killed.Path);
    wasKilled = true;
  }
  SUBCASE("after a failure") {
    struct Stubborn : IPlayerTraces {
      void Erase() override { throw Error("The disk is locked."); }
    };
    LogCapture log;
    SupportPlayer game(folder.Path, {.Faults = {"deleted"}});
    game.Runner->Game()->Bind<Stubborn>().As<IPlayerTraces>().Single();
    game.WaitForMap();
    CHECK(log.Lines(LogLevel::Error).back().contains("could not be taken off"));
    CHECK(game.Player().VerificationCode == code);
    CHECK(game.Unsynced().IsUserDeleted);
    CHECK(game.Resolve<UserService::IInstallationTokenProvider>()->GetInstallationToken());
    CHECK(FilesHolding(folder.Path, code).contains("/PlayerData "));
  }

  SupportPlayer game(folder.Path, {.Faults = {"deleted"}});
  game.AskForPrivacyPolicy();
  if (wasKilled) {  // the emptied record has accepted no policy, and that question stands first in the chain
    game.WaitFor("PrivacyPolicyInitialPopup");
    game.Tap("_acceptButton");
    game.PlayUntil("the deletion", [&] { return !game.Unsynced().IsUserDeleted; });
  }
  game.WaitFor("PrivacyPolicyInitialPopup");
  CHECK(GetLatestLevel(game.Player(), game.Player()).Number() == 1);
  CHECK_FALSE(game.Unsynced().IsUserDeleted);
  CHECK(FilesHolding(folder.Path, userId) == "");
  CHECK(FilesHolding(folder.Path, code) == "");
  CHECK_FALSE(game.Events("gdpr_deletion_received", userId).empty());

  game.Tap("_acceptButton");
  game.PlayUntil("a new login", [&] { return !game.Unsynced().UserID.empty(); }, 100);
  CHECK(game.Unsynced().UserID != userId);
}

TEST_CASE("a deleted Facebook user is signed out, and leaves nothing to the next player of the same run") {
  using Features::Farm::FarmExchangeData;
  using Features::Modes::IModesFacade;
  using OfflineCopies = AssetService::ICachedFeatureValidator;
  TestFolder folder;
  std::string userId;
  {
    AccountPlayer game(folder.Path, {.Level = 12});
    game.Settle();
    game.SignInWithFacebook("Ann");
    game.Press("OK");
    game.PlayUntil("the bonus", [&] { return game.Find("AddCreditsPopup"); });
    game.Play(1);
    game.Tap("_mainButton");
    game.Settle();
    userId = game.Device().UserID;
    game.Resolve<IRepository<FarmExchangeData>>()->Update(std::make_shared<FarmExchangeData>());
    game.Resolve<OfflineCopies>()->UpdateKey("former");
    game.Resolve<IModesFacade>()->SetMode(GamePriceMode::Mode3);
  }
  REQUIRE_FALSE(is_empty(folder.Path / "files/images"));

  AccountPlayer game(folder.Path, {.Faults = {"deleted"}});
  game.PlayUntil("the farm's records",
                 [&] { return game.Runner->Game()->TryResolve<IRepository<FarmExchangeData>>(); });
  auto unpaid = game.Resolve<IRepository<FarmExchangeData>>();
  auto offlineCopies = game.Resolve<OfflineCopies>();
  REQUIRE(unpaid->Get());  // both have read their files before the deletion
  offlineCopies->ClearKey("unknown");
  game.PlayUntil("the policy", [&] { return game.Find("PrivacyPolicyInitialPopup"); });
  game.Play(3);
  game.WritePictures("after_deletion");
  game.Tap("_acceptButton");
  game.PlayUntil("a new user", [&] { return !game.Device().UserID.empty() && game.Device().UserID != userId; }, 100);
  offlineCopies->UpdateKey("next");
  game.Play(3);
  game.Save();
  CHECK(game.LatestLevel() == 1);
  CHECK(game.Device().CredentialType == "deviceId");
  CHECK_FALSE(game.Resolve<Engine::IFacebookSdk>()->IsLoggedIn());
  CHECK(is_empty(folder.Path / "files/images"));
  CHECK_FALSE(unpaid->Get());
  CHECK_FALSE(game.Resolve<IModesFacade>()->IsPossibleToDecreaseMode());
  CHECK(FilesHolding(folder.Path, userId) == "");
  CHECK(FilesHolding(folder.Path, R"("Ann")") == "");
}

TEST_CASE("the consent popup comes after a spin, and again on the map until it is answered") {
  TestFolder folder;
  const LocalServices::Options options{.Level = 8, .Flags = {{"ConsentPopup", true}}};
  auto spin = [](SupportPlayer& game, int counter) {
    game.Player().VideoAd->CommonLuckyWheelCounter = counter;
    auto hub = FindRunning<CoreMapState>(*RootController::Instance());
    ConsentPopupRequest request{game.Find("MapCanvas")};
    hub->Children()
        .Run(Factory<ConsentPreparationLogicController>(game.Runner->Game()), request,
             {.Token = hub->GetCancellationToken()})
        .Forget();
    game.Play(1);
    return game.Shows("ConsentPopup");
  };
  {
    SupportPlayer game(folder.Path, options);
    game.WaitForLogin();
    CHECK_FALSE(game.Player().VideoAd->PersonalizedVideoAdEnabled);
    game.Player().VideoAd->LastConsentPopupWheelIndex = 7;
    CHECK_FALSE(spin(game, 10));
    CHECK(spin(game, 11));
  }
  SupportPlayer game(folder.Path, options);
  game.WaitFor("ConsentPopup");
  game.WritePictures("consent");
  game.Press("Next");
  game.WaitForLogin();
  CHECK(game.Player().VideoAd->PersonalizedVideoAdEnabled);
  CHECK(game.Events("consent_va_click").size() == 1);
  CHECK_FALSE(spin(game, 100));
}

TEST_CASE("a device that asks about tracking gets the preparation popup") {
  struct AskingDevice : IdfaServiceMock {
    bool IsFeatureEnabled() const override { return true; }
    bool WasIdfaPopupProcessed() const override { return false; }
    bool IsIdfaShouldShow() const override { return true; }
    bool CheckIdfaDeviceVersion() const override { return true; }
  };
  StateTest test([](Container& container) {
    container.Unbind<IIdfaService>();
    container.Bind<AskingDevice>().As<IIdfaService>().Single();
  });
  auto videoAds = test.Resolve<IRepository<VideoAdPlayerData>>();
  Update(*videoAds, [](auto& record) { record.CommonLuckyWheelCounter = 4; });
  auto spin = [&] {
    return test.Top().Children().RunForQuickResult(Factory<ConsentPreparationLogicController>(test.Runner->Game()),
                                                   {test.Canvas()});
  };
  auto wasShown = spin();
  test.Play(1);
  test.WritePictures("consent_preparation");
  test.Press("PreparationConsentPopup/Window/_button");
  CHECK(RunToEnd(std::move(wasShown)));
  CHECK(videoAds->Get()->PreparationPopupWasAccepted);
  CHECK_FALSE(RunToEnd(spin()));
}
