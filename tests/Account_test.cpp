// Seconds: 150
// Also on a slow network
#include "base/LogCapture.h"
#include "common/session/Session.h"
#include "engine/device/PretendSocialSignIn.h"
#include "events/dice/service/DiceQuestRepositories.h"
#include "map/level-start/inventory/PlayerInventoryView.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/field/MapFieldView.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "presentation/flows/CommonRequests.h"
#include "session/account/api/SocialButtons.h"
#include "session/account/facebook/FacebookLimitedLogin.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/sync/api/Sync.h"
#include "tests/AccountPlayer.h"
#include "tests/Goods.h"

TEST_CASE("a guest connects to Facebook, is paid once for it, stays connected and logs out with the progress") {
  TestFolder device;
  std::string user;
  std::int64_t credits;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    user = game.Device().UserID;
    credits = game.Player().Credits + NumberIn(game, "bonuses", "/first-connect/skuUnits/0/skuData/amount");
    CHECK(!game.Find("SocialButtons/_signInWithAppleButton")->IsActive());
    game.Tap("SocialButtons/_facebookButton");
    game.AwaitButton("Connect");
    game.WritePictures("facebook_first_connect");
    game.Press("Connect");
    game.Play(8);  // the player may take longer than the login's time-out
    game.WritePictures("facebook_pretend");
    game.Press("Cancel");
    game.WaitForMap();
    CHECK(game.Device().CredentialType == "deviceId");

    game.Services.Faults.push_back({.Path = "bonus-frontend/v3/bonus/", .Count = Fault::kAlways, .Status = 404});
    game.SignInWithFacebook("Ann");
    game.Press("OK");
    game.PlayUntil("the bonus", [&] { return game.Find("AddCreditsPopup"); });
    game.Play(1);
    game.WritePictures("facebook_bonus");
    game.Input.KeyDown(Engine::Key::Back);
    game.Play(1);
    game.Tap("_mainButton");
    game.Settle();
    game.WritePictures("facebook_on_map");
    CHECK(game.Player().Credits == credits);
    CHECK(game.Device().FacebookFirstName == "Ann");
  }
  AccountPlayer game(device.Path);
  game.Settle();
  auto picture = [&] { return RunToEnd(game.Resolve<Features::Map::IFacebookPictureService>()->GetImage({})); };
  CHECK(game.Device().CredentialType == "facebookId");
  CHECK(picture());
  CHECK(game.Calls("batch-collect") == 1);

  game.Tap("_menuButton");
  game.Press("Settings");
  game.Play(1);
  game.Tap("_facebookSwitchableButton/_button");
  game.Services.Faults.push_back({.Path = "login-service", .Is = Fault::Kind::Delay, .Delay = 400'000});
  game.Press("Sign out");
  game.Press("OK");  // though the guest's login gets no answer
  game.PlayUntil("the settings", [&] { return game.Find("SettingsPopup"); });
  for (int popups = 3; popups && !game.IsOnMap(); --popups, game.Play(1.5)) game.Input.KeyDown(Engine::Key::Back);
  game.Settle();
  CHECK(game.Device().CredentialType == "deviceId");
  CHECK(game.Device().UserID == user);
  CHECK(game.Player().Credits == credits);
  CHECK(!picture());
}

TEST_CASE("a player stays connected though the service is late to tell of the guest's login") {
  TestFolder device;
  AccountPlayer game(device.Path, {.Level = 12});
  game.Services.Faults = {{.Path = "login-service/me", .Is = Fault::Kind::Delay, .Delay = 15'000}};
  game.WaitForMap();
  game.SignInWithFacebook("Ann");
  game.Press("OK");
  CHECK(game.Device().CredentialType == "facebookId");
  game.Play(15);
  CHECK(game.Device().CredentialType == "facebookId");
}

TEST_CASE("a call from before the sign-in is tried again long after it, and the game isn't open elsewhere") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  game.Services.Faults = {{.Path = "bonus-frontend", .Is = Fault::Kind::Delay, .Delay = 400'000}};
  game.Resolve<IBonusService>()->FetchBonuses();
  game.Play(0.5);
  REQUIRE(game.Services.Faults[0].Count == 0);
  game.SignInWithFacebook("Ann");
  game.Press("OK");
  game.Play(110);
  CHECK(game.Device().CredentialType == "facebookId");
  CHECK(!game.Shows("MultipleTabsPopup"));
}

TEST_CASE("a game that is killed right after the login still knows the account's name and picture") {
  TestFolder device, killed;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    game.SignInWithFacebook("Ann");
    game.AwaitButton("OK");
    CopyAsKilled(device, killed);
  }
  AccountPlayer game(killed.Path);
  game.Settle();
  CHECK(game.Device().FacebookFirstName == "Ann");
  CHECK(RunToEnd(game.Resolve<Features::Map::IFacebookPictureService>()->GetImage({})));
}

TEST_CASE("a Facebook login that can't be made leaves the guest on the map") {
  LogCapture failures;
  AccountPlayer game({.Level = 12});
  game.Settle();
  game.Services.IsReachable = false;
  game.Play(6);
  game.Tap("SocialButtons/_facebookButton");
  game.Press("OK");
  game.WaitForMap();

  game.Services.IsReachable = true;
  game.Play(6);
  game.Services.Faults.push_back({.Path = "facebook-user", .Count = Fault::kAlways, .Status = 404});
  game.SignInWithFacebook("Ben");
  game.PlayUntil("the failure", [&] { return game.Find("LoginFailedPopup"); });
  game.Press("Continue");
  game.WaitForMap();
  CHECK(game.Device().CredentialType == "deviceId");
  CHECK(!game.Resolve<Engine::IFacebookSdk>()->IsLoggedIn());
  int uploads = game.Uploads();
  game.Earn(5);
  CHECK(game.Uploads() == uploads + 1);
}

TEST_CASE("a broken connect service gives the Facebook account no user of its own") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  auto user = game.Device().UserID;
  using enum Fault::Kind;
  const std::pair<std::string, Fault::Kind> troubles[] = {
      {"evaluation", Answer}, {"evaluation", Delay}, {"accesstoken", Answer}, {"accesstoken", Delay}};
  for (auto& [step, kind] : troubles) {
    CAPTURE(step);
    LogCapture failure;
    game.Services.Faults = {{.Path = "facebook-user-registration-service/v2/connect/mobile-tarnu/" + step,
                             .Is = kind,
                             .Count = Fault::kAlways,
                             .Status = 500,
                             .Delay = 400'000}};
    game.SignInWithFacebook("Ben");
    game.Press("Continue");
    game.Settle();
    CHECK(game.Device().CredentialType == "deviceId");
  }
  game.Services.Faults.clear();
  game.SignInWithFacebook("Ben");
  game.Press("OK");
  game.Press("Collect");
  game.Settle();
  CHECK(game.Device().CredentialType == "facebookId");
  CHECK(game.Device().UserID == user);
}

TEST_CASE("a player of the limited login who allows tracking is asked to log in the classic way") {
  struct Permission : Account::IFacebookLimitedLoginService {
    bool IsAllowed = false;
    bool IsLimitedLoginEnabled() const override { return !IsAllowed; }
    bool IsIdfaAccepted() const override { return IsAllowed; }
    bool LimitedLoginFeatureOn() const override { return true; }
    bool IsMinimumVersionReached() const override { return true; }
  };
  AccountPlayer game({.Level = 12});
  game.Settle();
  auto permission = std::make_shared<Permission>();
  game.Runner->Game()->Unbind<Account::IFacebookLimitedLoginService>();
  game.Runner->Game()->Bind(permission).As<Account::IFacebookLimitedLoginService>();

  game.Resolve<Features::Map::Views::MapFieldView>()->PlayerMarkerView->OnClick();
  game.Play(1);
  game.Find("PlayerInventoryPopup")->Get<Features::PlayerInventory::PlayerInventoryView>()->ProfilePictureClicked();
  game.Press("Connect");
  game.Press("Ben");
  game.Press("OK");
  game.Press("Collect");
  game.Play(2);
  game.Input.KeyDown(Engine::Key::Back);
  game.Settle();
  CHECK(game.Calls("/openid") > 0);
  CHECK(game.Device().FacebookFirstName == "Ben");
  CHECK(game.Device().IsUsedFacebookLimitedLogin);

  permission->IsAllowed = true;
  FindRunning<CoreMapState>(*RootController::Instance())
      ->DispatchEvent(
          ChangeStateEvent(StateMachineTools::GoTo(Factory<SyncReloadState>(game.Runner->Game())).WithoutPayload()));
  game.AwaitButton("Cancel");
  game.Press("OK");
  game.Press("Ben");
  game.Press("OK");
  game.WaitForMap();
  CHECK(game.Device().CredentialType == "facebookId");
  CHECK(!game.Device().IsUsedFacebookLimitedLogin);
}

TEST_CASE("a player signs in with Apple, is asked again after a revocation, and signs out") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  auto apple = game.Resolve<Engine::PretendAppleSignIn>();
  apple->IsOn = true;
  game.Resolve<SocialButtonsViewModel>()->View()->SetVisible(true);
  auto user = game.Device().UserID;

  game.Tap("SocialButtons/_signInWithAppleButton");
  game.Press("Ann");
  game.Press("OK");  // signed in
  game.Press("OK");  // the account has changed
  game.WaitForMap();
  CHECK(game.Device().CredentialType == "appleId");

  apple->Revoke();
  game.AwaitButton("Cancel");
  game.WritePictures("apple_revoked");
  game.Press("OK");
  game.Press("Ann");
  game.Press("OK");
  game.WaitForMap();

  game.Tap("SocialButtons/_signInWithAppleButton");
  game.Press("Sign out");
  game.Press("OK");
  game.Press("OK");
  game.Settle();
  CHECK(game.Device().CredentialType == "deviceId");
  CHECK(game.Device().UserID == user);
}

TEST_CASE("the next user gets none of the former one's dice quest, and payments wait for that user's record") {
  AccountPlayer game({.Level = 20, .Flags = {{"DiceQuest", true}}});
  game.Settle();
  auto sync = game.Resolve<ISyncService>();
  auto sessions = game.Resolve<IUserSessionNotifier>();
  auto quest = game.Resolve<IRepository<Features::DiceQuest::DiceQuestData>>();
  Update(*quest, [](auto& record) { record.RewardsToCollect = {{.RewardId = 77}}; });
  CHECK(!sync->MayReplaceRecord());

  game.Device().PlayerDataUserId = std::exchange(game.Device().UserID, "another");
  game.Device().CredentialType = "facebookId";
  sessions->UserChanged("another");
  CHECK(sync->MayReplaceRecord());
  CHECK(quest->Get()->RewardsToCollect.empty());
  game.Services.Faults = {{.Path = kSyncStart}, {.Path = "login-service", .Is = Fault::Kind::Delay, .Delay = 3'000}};
  sessions->SessionChanged("next");
  game.PlayUntil("the former user, as the sign-in has failed", [&] {
    bool isBack = game.Device().UserID != "another";
    CHECK((isBack || sync->MayReplaceRecord()));
    return isBack;
  });
  game.PlayUntil("that user's record", [&] { return !sync->MayReplaceRecord(); });
}
