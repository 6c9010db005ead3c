// Seconds: 200
#include "map/win-streak/api/WinStreak.h"
#include "session/device/api/Attribution.h"
#include "session/sync/SyncService.h"
#include "tests/AccountPlayer.h"
#include "tests/Goods.h"

namespace {
/// A phone at level 30 that is connected to Ann's account, and a tablet that isn't yet.
struct TwoDevices {
  TwoDevices() {
    AccountPlayer game(Phone.Data.Path, Phone.Options(30));
    game.Settle();
    game.SignInWithFacebook("Ann");
    game.Press("OK");
    game.PlayUntil("the bonus", [&] { return game.Find("AddCreditsPopup"); });
    game.Player().FreeUndo = kPhonesUndos;
    game.Resolve<Features::WinStreak::IWinStreakProgressMonitor>()->IncreaseCarrots(kPhonesCarrots);
    game.Earn(1);
    PhonesCredits = game.Player().Credits;
  }
  /// Up to the question which side wins.
  static void JoinWithOwnProgress(AccountPlayer& tablet) {
    tablet.Settle();
    tablet.Player().FreeUndo = kTabletsUndos;
    tablet.Earn(2);
    tablet.SignInWithFacebook("Ann");
    tablet.Press("OK");
    tablet.AwaitButton("Use cloud");
  }
  void CheckHasPhonesProgress(AccountPlayer& game) const {
    CHECK(game.LatestLevel() == 30);
    CHECK(game.Player().Credits == PhonesCredits);
    CHECK(game.Player().FreeUndo == kPhonesUndos);
    CHECK(game.Resolve<Features::WinStreak::IWinStreakProgressMonitor>()->CarrotsCount() == kPhonesCarrots);
  }

  static constexpr int kPhonesUndos = 41, kTabletsUndos = 17, kPhonesCarrots = 3;
  TestFolder Store;
  DeviceOfPlayer Phone{Store}, Tablet{Store};
  std::int64_t PhonesCredits = 0;
};
}  // namespace

TEST_CASE_FIXTURE(TwoDevices, "a new device takes the account's progress, and the first one what was played there") {
  {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
    tablet.Settle();
    tablet.SignInWithFacebook("Ann");
    tablet.Press("OK");
    tablet.Press("Got it");
    tablet.Settle();
    CheckHasPhonesProgress(tablet);
    tablet.Earn(500);
    PhonesCredits += 500;
  }
  AccountPlayer phone(Phone.Data.Path, Phone.Options());
  phone.Press("Got it");
  phone.Settle();
  CheckHasPhonesProgress(phone);
}

TEST_CASE_FIXTURE(TwoDevices,
                  "a gift and a bonus wait for a download that fails and then is slow, as it replaces them") {
  {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
    tablet.Settle();
    tablet.SignInWithFacebook("Ann");
    tablet.Press("OK");
    tablet.Press("Got it");
    tablet.Settle();
    tablet.Earn(500);
  }
  auto options = Phone.Options();
  options.Link = "farm://gift?af_coupon_code=WELCOME";
  options.Give = {"restore"};
  AccountPlayer phone(Phone.Data.Path, options);
  phone.Services.Faults = {{.Path = kSyncRecord, .Status = 503},
                           {.Path = kSyncRecord, .Is = Fault::Kind::Delay, .Delay = 9'000}};
  phone.WaitForMap();
  phone.Play(Sync::SyncService::kSecondsUntilNextTry + 5);
  CHECK(phone.Player().Credits == PhonesCredits);
  phone.Press("Got it");
  for (int rewards = 0; rewards < 2; ++rewards) {
    phone.PlayUntil("a reward", [&] { return phone.FindButton("Collect") || phone.FindButton("COLLECT"); });
    phone.Press(phone.FindButton("COLLECT") ? "COLLECT" : "Collect");
  }
  phone.Settle();
  auto gifts = NumberIn(phone, "gift_codes", "/WELCOME/quantity") +
               NumberIn(phone, "bonuses", "/restore/additionalData/credits/addCredits");
  CHECK(phone.Player().Credits == PhonesCredits + 500 + gifts);
}

TEST_CASE_FIXTURE(TwoDevices, "a gift that was collected before the sign-in comes once the account's farm is there") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
  tablet.Settle();
  tablet.Services.Faults = {{.Path = kSyncStart, .Is = Fault::Kind::Delay, .Delay = 3'000}};
  tablet.Tap("SocialButtons/_facebookButton");
  tablet.AwaitButton("Connect");
  tablet.Resolve<Features::Device::IQuillfenCouponObserver>()->CouponCodeChanged("WELCOME");
  for (auto* button : {"Connect", "Ann", "OK", "Got it", "Collect"}) tablet.Press(button);
  tablet.Settle();
  CHECK(tablet.Player().Credits == PhonesCredits + NumberIn(tablet, "gift_codes", "/WELCOME/quantity"));
}

TEST_CASE_FIXTURE(TwoDevices, "the device's tournament goes with its farm, also where answers are slow") {
  auto options = Tablet.Options(20);
  options.Flags["Tournaments"] = true;
  AccountPlayer tablet(Tablet.Data.Path, options);
  auto followRules = [&] {
    tablet.PlayUntil("the rules", [&] { return tablet.Shows("TournamentRulesPopup"); }, 60);
    tablet.PlayUntil("the lucky card", [&] { return !tablet.Player().TournamentProperties->IsRulesPopupRequired; });
    tablet.Tap("TournamentRulesPopup/Stage/_backgroundRect/_okButton");
  };
  followRules();
  JoinWithOwnProgress(tablet);
  tablet.Services.Faults = {{.Path = "", .Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = 200}};
  tablet.Press("Use cloud");
  followRules();
  CheckHasPhonesProgress(tablet);
}

TEST_CASE_FIXTURE(TwoDevices, "the cloud's side wins whole, also after a kill before the download has come") {
  TestFolder killedEarly, killedLate;
  {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(42));
    JoinWithOwnProgress(tablet);
    tablet.WritePictures("sync_conflict");
    tablet.Services.Faults.push_back({.Path = kSyncRecord, .Is = Fault::Kind::Delay, .Delay = 60'000});
    tablet.Press("Use cloud");
    tablet.Earn(3);
    CopyAsKilled(Tablet.Data, killedEarly);
  }
  {
    AccountPlayer tablet(killedEarly.Path, Tablet.Options());
    tablet.Press("Use cloud");
    tablet.PlayUntil("the download", [&] { return tablet.LatestLevel() == 30; });
    CopyAsKilled(killedEarly, killedLate);
  }
  AccountPlayer tablet(killedLate.Path, Tablet.Options());
  tablet.PlayUntil("the session", [&] { return tablet.Calls(kSyncStart); });
  tablet.Play(3);
  if (tablet.FindButton("Got it")) tablet.Press("Got it");
  tablet.Settle();
  CheckHasPhonesProgress(tablet);

  // The device belongs to the account now: its guest has the same progress.
  auto user = tablet.Device().UserID;
  tablet.Tap("SocialButtons/_facebookButton");
  tablet.Press("Sign out");
  tablet.Press("OK");
  tablet.Settle();
  CHECK(tablet.Device().UserID == user);
  CheckHasPhonesProgress(tablet);
}

TEST_CASE_FIXTURE(TwoDevices, "the device's side wins whole on both devices, also when it is the lower one") {
  auto trouble = Fault::Kind::AnswerLost;
  SUBCASE("the upload's answer is lost") {}
  SUBCASE("the upload doesn't arrive") { trouble = Fault::Kind::NoAnswer; }
  TestFolder killed;
  {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(20));
    JoinWithOwnProgress(tablet);
    tablet.Services.Faults.push_back({.Path = kSyncRecord, .Is = trouble, .Count = Fault::kAlways});
    tablet.Press("Use device");
    tablet.Settle();
    CopyAsKilled(Tablet.Data, killed);
  }
  {
    AccountPlayer tablet(killed.Path, Tablet.Options());
    if (trouble == Fault::Kind::NoAnswer) tablet.Press("Use device");
    tablet.Settle();
    CHECK(tablet.LatestLevel() == 20);
  }
  AccountPlayer phone(Phone.Data.Path, Phone.Options());
  phone.Press("Got it");
  phone.Settle();
  CHECK(phone.LatestLevel() == 20);
  CHECK(phone.Player().FreeUndo == kTabletsUndos);
}
