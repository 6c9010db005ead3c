// Seconds: 200
#include <fmt/format.h>

#include <list>

#include "base/LogCapture.h"
#include "common/analytics/IGameEventStream.h"
#include "common/flags/Feature.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/session/Session.h"
#include "events/dice/service/DiceQuestService.h"
#include "farm/deco/service/DecoPrizes.h"
#include "farm/season/api/FarmProgress.h"
#include "localservices/Backend.h"
#include "localservices/Bonuses.h"
#include "map/win-streak/api/WinStreak.h"
#include "session/account/ConnectingLoader.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/device/api/Attribution.h"
#include "session/sync/SyncService.h"
#include "store/coupons/StoreCouponsProvider.h"
#include "tests/AccountPlayer.h"
#include "tests/Goods.h"
#include "tests/Sight.h"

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
    Account = game.Device().UserID;
  }
  /// The tablet has nothing of its own; it takes the account's farm and earns more there.
  void TakeToTablet(int purchases = 0) {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
    tablet.Settle();
    tablet.SignInWithFacebook("Ann");
    tablet.Press("OK");
    tablet.Press("Got it");
    tablet.Settle();
    CheckHasPhonesProgress(tablet);
    tablet.Player().PurchasesCount += purchases;
    tablet.Earn(kEarned);
    PhonesCredits += kEarned;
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

  /// Another device of the same account goes on with its farm while this one is open, and buys something.
  static LocalServices::Json BuyElsewhere(AccountPlayer& game) {
    auto user = game.Device().UserID;
    auto& inside = game.Services.Inside();
    auto token = inside.Sessions.IssueSessionToken(user, "another", "facebookId", game.Services.Now());
    auto post = [&](const char* path, const LocalServices::Json& body) {
      LocalServices::Request request{
          "POST", path, {{"sessiontoken", token}, {"content-type", "application/json"}}, body.dump()};
      game.Services.Handle(request, game.Services.Now(), [](auto answer) { REQUIRE(answer->Status == 200); });
    };
    auto summary = inside.Store.Get("user/" + user + "/sync/copy")["summary"];
    summary["UUID"] = "another";
    post(kSyncStart, {{"metadata", summary}, {"clientUserId", user}});
    summary["pc"] = summary["pc"].get<int>() + 1;
    auto save = inside.Store.Get("user/" + user + "/sync/save");
    post(kSyncRecord, {{"playerData", save}, {"reason", "REGULAR"}, {"playerMetadata", summary}});
    return summary;
  }

  static void Give(AccountPlayer& game, const char* bonus) {
    auto& inside = game.Services.Inside();
    LocalServices::Request request;
    LocalServices::Call call(request, inside.Store, game.Services.Now());
    call.UserId = game.Device().UserID;
    GiveBonus(call, inside.Content("bonuses")[bonus]);
    game.Resolve<IBonusService>()->FetchBonuses();
  }

  static constexpr int kPhonesUndos = 41, kTabletsUndos = 17, kPhonesCarrots = 3, kEarned = 500;
  TestFolder Store;
  DeviceOfPlayer Phone{Store}, Tablet{Store};
  std::int64_t PhonesCredits = 0;
  std::string Account;
};

/// Closes whatever is open or opens by itself, until nothing does any more.
void ReturnToMap(AccountPlayer& game) {
  int looks = 0;
  for (int quiet = 0; quiet < 10;) {
    REQUIRE_MESSAGE(++looks < 400, "There is no way back from ", NameOfScreen(game));
    game.Play(0.5);
    quiet = game.IsOnMap() ? quiet + 1 : 0;
    if (quiet || !RootController::Instance() || game.Shows("SplashScreen")) continue;
    if (auto* lesson = ShownByLesson<Tutorial::TutorialCloneButtonView>(game)) {
      game.Input.Tap(lesson->Owner().WorldPosition());
      continue;
    }
    auto buttons = ReachableButtons(game);
    std::erase_if(buttons, [&](auto& button) { return LeavesGame(game, button); });
    auto leadsOn = std::ranges::find_if(buttons, [](auto& button) {
      constexpr std::string_view kLabels[] = {"OK",    "Got it",   "Collect", "COLLECT",
                                              "Claim", "Continue", "Great",   "Pick"};
      return std::ranges::count(kLabels, button.Label) > 0;
    });
    if (leadsOn != buttons.end()) {
      game.Input.Tap(leadsOn->Pixel);
    } else if (looks % 2 || buttons.empty()) {
      game.PressBack();
    } else {
      game.Input.Tap(buttons[size_t(looks / 2) % buttons.size()].Pixel);
    }
  }
}

/// One touch of a player who doesn't look, and often buys something or changes the account.
void ShopOrSignIn(AccountPlayer& game, Random& random) {
  auto press = [&](std::string_view path) {
    if (auto* node = game.Find(path); node && node->IsActiveInTree()) Engine::Click(*node);
  };
  switch (random.Next(0, 12)) {
    case 0: return press("SocialButtons/_facebookButton");
    case 1: return press("_creditsMeterView/_rootTransform/_button");
    case 2: return press("StorePopup/_buyButton");
    case 3 ... 6:
      for (auto* label : {"Buy", "Connect", "Ann", "OK", "Use cloud", "Use device"}) {
        auto* button = game.FindButton(label);
        if (button && random.Next(0, 2)) Engine::Click(button->Owner());
      }
      return;
    default: TouchSomething(game, random);
  }
}

/// Every member of the player's and the features' records with its value, but for the times.
void ReadRecords(AccountPlayer& game, std::vector<std::string>& known) {
  game.Save();
  std::map<std::string, std::string> records = {{"PlayerData", ToJson(game.Player())}};
  auto stored = game.Runner->Game()->Resolve<IDataProvider>(DataProviderId::TemporaryFile);
  for (auto& file : std::filesystem::directory_iterator(Engine::Folders::Persistent() / "Library/Temp")) {
    auto key = file.path().stem().string();
    bool isOfEachRun = key == "LogData" || key == "ScheduledNotifications";
    if (!isOfEachRun) records[key] = stored->GetText(key);
  }
  for (auto& [key, text] : records) {
    auto record = LocalServices::Json::parse(text, nullptr, false);
    if (!record.is_structured()) continue;
    for (auto& [member, value] : record.flatten().items()) {
      bool isTime = member.contains("Time") || (value.is_number() && value > 1'000'000'000);
      known.push_back(key + member + ": " + (isTime ? "a time" : value.dump()));
    }
  }
}

/// Which features are there, the records, and all words and buttons on the map, in the shop and on the popup of the
/// next level. Clocks go on meanwhile.
std::vector<std::string> WhatIsKnown(AccountPlayer& game) {
  std::vector<std::string> known;
  auto read = [&] {
    for (auto* text : game.Screen.Scene.Root().AllBelow<Engine::Text>(Engine::Search::ActiveOnly)) {
      auto words = text->Get();
      bool isTime = words.contains(':') || text->Owner().Name().contains("ime");
      std::ranges::replace_if(words, [&](char letter) { return isTime && isdigit(letter); }, '0');
      known.push_back(PathOf(text->Owner()) + ": " + words);
    }
    for (auto* button : game.Screen.Scene.Root().AllBelow<Engine::Button>(Engine::Search::ActiveOnly)) {
      known.push_back(PathOf(button->Owner()) + (button->CanBeUsed() ? "" : " can't be used"));
    }
  };
  ReturnToMap(game);
  for (auto& feature : game.Runner->Game()->ResolveAll<IFeature>()) {
    known.push_back(feature->GetName() + (feature->IsFeatureAvailable() ? " is there" : " isn't there"));
  }
  ReadRecords(game, known);
  read();
  game.Tap("_creditsMeterView/_rootTransform/_button");
  game.PlayUntil("the shop", [&] { return game.Shows("StorePopup"); });
  game.Play(4);
  read();
  ReturnToMap(game);
  game.TapStone(game.CurrentLevel());
  game.Play(3);
  read();
  std::ranges::sort(known);
  return known;
}
}  // namespace

TEST_CASE_FIXTURE(TwoDevices, "a new device takes the account's progress, and the first one what was played there") {
  {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
    tablet.Settle();
    // The new guest's flags know no streak, and last.
    tablet.Services.Faults = {{.Path = "segmentation-api", .Is = Fault::Kind::Delay, .Count = 9, .Delay = 9'000}};
    tablet.SignInWithFacebook("Ann");
    tablet.Press("OK");
    tablet.Press("Got it");
    tablet.Settle();
    tablet.Play(10);
    CheckHasPhonesProgress(tablet);
    tablet.Earn(kEarned);
    PhonesCredits += kEarned;
  }
  AccountPlayer phone(Phone.Data.Path, Phone.Options());
  phone.Press("Got it");
  phone.Settle();
  CheckHasPhonesProgress(phone);
}

TEST_CASE_FIXTURE(TwoDevices,
                  "a gift and a bonus wait for a download that fails and then is slow, as it replaces them") {
  TakeToTablet();
  auto options = Phone.Options();
  options.Link = "farm://gift?af_coupon_code=WELCOME";
  options.Give = {"restore"};
  AccountPlayer phone(Phone.Data.Path, options);
  phone.Services.Faults = {{.Path = kSyncRecord, .Status = 503},
                           {.Path = kSyncRecord, .Is = Fault::Kind::Delay, .Delay = 9'000}};
  phone.WaitForMap();
  phone.Services.Faults.push_back({.Path = kSyncStart, .Status = 503});  // the next try fails, and ends no login
  phone.Play(2 * Sync::SyncService::kSecondsUntilNextTry + 5);
  CHECK(phone.Player().Credits == PhonesCredits - kEarned);
  phone.Press("Got it");
  for (int rewards = 0; rewards < 2; ++rewards) {
    phone.PlayUntil("a reward", [&] { return phone.FindButton("Collect") || phone.FindButton("COLLECT"); });
    phone.Press(phone.FindButton("COLLECT") ? "COLLECT" : "Collect");
  }
  phone.Settle();
  auto gifts = NumberIn(phone, "gift_codes", "/WELCOME/quantity") +
               NumberIn(phone, "bonuses", "/restore/additionalData/credits/addCredits");
  CHECK(phone.Player().Credits == PhonesCredits + gifts);
}

TEST_CASE_FIXTURE(TwoDevices, "a gift that was collected before the sign-in comes once the account's farm is there") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
  tablet.Settle();
  tablet.Services.Faults = {{.Path = kSyncStart, .Is = Fault::Kind::Delay, .Delay = 2'000}};
  tablet.Tap("SocialButtons/_facebookButton");
  tablet.AwaitButton("Connect");
  tablet.Resolve<Features::Device::IQuillfenCouponObserver>()->CouponCodeChanged("WELCOME");
  for (auto* button : {"Connect", "Ann", "OK", "Got it", "Collect"}) tablet.Press(button);
  tablet.Settle();
  CHECK(tablet.Player().Credits == PhonesCredits + NumberIn(tablet, "gift_codes", "/WELCOME/quantity"));
}

TEST_CASE_FIXTURE(TwoDevices, "a gift that is taken just before the cloud's farm comes isn't lost with the device's") {
  TakeToTablet();
  auto options = Phone.Options();
  options.Give = {"restore"};
  AccountPlayer phone(Phone.Data.Path, options);
  phone.Services.Faults = {{.Path = kSyncStart, .Status = 503}};
  phone.AwaitButton("COLLECT");
  phone.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  phone.Play(1);
  phone.Press("COLLECT");
  phone.Press("Got it");
  phone.Press("COLLECT");
  phone.Settle();
  CHECK(phone.Player().Credits ==
        PhonesCredits + NumberIn(phone, "bonuses", "/restore/additionalData/credits/addCredits"));
  CHECK(phone.Calls("batch-collect") + phone.Calls("bonus-frontend/v3/bonus/collect") == 1);
}

TEST_CASE_FIXTURE(TwoDevices, "a gift that is on its way when the cloud's farm comes is paid into that farm") {
  TakeToTablet();
  auto options = Phone.Options();
  std::string call;
  std::function<void(AccountPlayer&)> take;
  std::function<Goods(AccountPlayer&)> gift;
  SUBCASE("a letter's") {
    options.Flags["InApps"] = true;
    call = "inapps/public/client/1/action/";
    take = [](auto& phone) { phone.Press("Collect"); };
    gift = [](auto& phone) { return Goods::In(phone, "messages", "/0/skuUnits"); };
  }
  SUBCASE("the piggy's") {
    options.Flags["Piggy"] = options.Flags["PiggyFreemium"] = true;
    call = "brm-piggy-bank-service/public/v1/freemium";
    take = [](auto& phone) {
      phone.PlayUntil("the piggy", [&] { return phone.IsOnMap() && phone.Shows("PiggyOnTheMap"); });
      phone.Play(3);
      phone.Tap("PiggyOnTheMap");
      phone.PlayUntil("its popup", [&] { return phone.Shows("PiggyMainPopup"); });
      phone.Play(3);
      Engine::Click(*phone.Find("PiggyMainPopup")->FindBelow("_piggyButton"));
      phone.Play(0.3);
    };
    gift = [](auto& phone) { return Goods::WorthOf(phone, NumberIn<double>(phone, "piggy", "/freeLevels")); };
  }
  {
    AccountPlayer phone(Phone.Data.Path, options);
    phone.Services.Faults = {{.Path = kSyncStart, .Status = 503},
                             {.Path = call, .Is = Fault::Kind::Delay, .Delay = 2'000}};
    take(phone);
    phone.Resolve<IUserSessionNotifier>()->SessionChanged("next");
    phone.Play(4);
    CHECK(phone.Player().Credits == PhonesCredits - kEarned);
    for (int popups = 6; popups && !phone.FindButton("Got it"); --popups) {
      if (phone.FindButton("OK")) phone.Press("OK");
      phone.PressBack();
    }
    phone.Press("Got it");
    phone.Play(1);
  }
  AccountPlayer phone(Phone.Data.Path, options);
  take(phone);
  phone.Play(4);
  CHECK(phone.Player().Credits == PhonesCredits + gift(phone).Credits());
}

TEST_CASE_FIXTURE(TwoDevices, "an account that refuses the player leaves the guest and the guest's farm alone") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(42));
  tablet.Settle();
  auto user = tablet.Device().UserID;
  auto others = tablet.Resolve<IUserSessionNotifier>()->UserChanged.Subscribe(
      [](const std::string& id) { FAIL_CHECK("another user: ", id); });
  auto help = tablet.Services.Inside().Sessions.Sign({{"sub", "77"}});
  for (auto* reason : {"10114", "10102", "10115"}) {  // deleted, banned, excluded at the player's own wish
    CAPTURE(reason);
    LogCapture failure;
    tablet.Services.Faults = {{.Path = "login-service/v2/login",
                               .Status = 400,
                               .Body = fmt::format(R"({{"code":"{}","supportToken":"{}"}})", reason, help)}};
    tablet.SignInWithFacebook("Ann");
    tablet.Press("Continue");
    tablet.Settle();
    CHECK(tablet.Device().UserID == user);
    CHECK(!tablet.Device().IsUserDeleted);
    CHECK(!tablet.Device().IsUserBanned);
    CHECK(tablet.LatestLevel() == 42);
  }
}

TEST_CASE_FIXTURE(TwoDevices, "an account that has to know the player's age asks for it, and the sign-in waits") {
  auto options = Tablet.Options(42);
  options.Faults = {"age"};
  AccountPlayer tablet(Tablet.Data.Path, options);
  auto answer = [&](const char* age) {
    tablet.PlayUntil("the question", [&] { return tablet.Shows("AgeGatePopup"); });
    tablet.Play(2 * Account::kLongestStep);
    tablet.WritePictures("age_at_sign_in");
    tablet.Touch(*tablet.Find("AgeGatePopup")->FindBelow("_inputField"));
    tablet.Input.TextTyped(age);
    tablet.Play(0.5);
    tablet.Touch(*tablet.Find("AgeGatePopup")->FindBelow("_confirmButton"));
  };
  auto expectAccount = [&] {
    tablet.PlayUntil("the account", [&] { return tablet.Device().CredentialType == "facebookId"; });
  };
  SUBCASE("the guest's login asks only after the player has come to the map") {
    tablet.Services.Faults = {{.Path = "login-service/v2/login", .Is = Fault::Kind::Delay, .Delay = 9'000}};
    tablet.WaitForMap();
    tablet.Play(10);
    tablet.SignInWithFacebook("Ann");
    answer("25");
    answer("25");
    return expectAccount();
  }
  answer("25");  // the guest's
  tablet.Settle();
  auto user = tablet.Device().UserID;
  tablet.SignInWithFacebook("Ann");
  SUBCASE("old enough") {
    answer("25");
    expectAccount();
  }
  SUBCASE("too young") {
    LogCapture failure;
    answer("9");
    tablet.Press("Continue");
    tablet.Settle();
    CHECK(tablet.Device().UserID == user);
    CHECK(!tablet.Device().IsUserTooYoung);
  }
}

TEST_CASE_FIXTURE(TwoDevices, "a sign-in lasts, also when the guest's own login is a slow one") {
  std::string slow;
  SUBCASE("its session") { slow = "login-service/v2/login"; }
  SUBCASE("what the service knows of the guest") { slow = "login-service/me"; }
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
  tablet.Services.Faults = {{.Path = slow, .Is = Fault::Kind::Delay, .Delay = 7'000}};
  tablet.WaitForMap();
  tablet.SignInWithFacebook("Ann");
  tablet.Press("OK");
  tablet.Press("Got it");
  tablet.Play(10);
  CHECK(tablet.Device().CredentialType == "facebookId");
  CheckHasPhonesProgress(tablet);
}

TEST_CASE_FIXTURE(TwoDevices, "a sign-in isn't told as a failure while the service is slow to say who the player is") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(1));
  tablet.Settle();
  auto guest = tablet.Device().CredentialValue;
  tablet.Services.Faults = {{.Path = "login-service/v2/login", .Is = Fault::Kind::Delay, .Delay = 8'000},
                            {.Path = "login-service/me", .Is = Fault::Kind::Delay, .Delay = 20'000}};
  tablet.SignInWithFacebook("Ann");
  tablet.Press("Got it");
  tablet.Play(20);
  CHECK(tablet.Device().FacebookFirstName == "Ann");
  CHECK(tablet.Device().CredentialValue != guest);
  CheckHasPhonesProgress(tablet);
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

TEST_CASE_FIXTURE(TwoDevices, "the game that goes on with the cloud's farm knows what it knows after a restart") {
  std::vector<std::string> known, afterRestart;
  auto options = Tablet.Options(42);
  for (auto* flag : {"DiceQuest", "FarmerPass", "MyFarm", "GoldenGladeFeature", "Piggy", "Tournaments", "CropMaster",
                     "VideoAd", "HallOfFarms", "CollectiblesAlbum", "Narrative", "DecoStore", "DecoCurrency"}) {
    options.Flags[flag] = true;
  }
  {
    AccountPlayer tablet(Tablet.Data.Path, options);
    ReturnToMap(tablet);
  }
  options.Level = 0;
  {
    AccountPlayer tablet(Tablet.Data.Path, options);
    ReturnToMap(tablet);
    JoinWithOwnProgress(tablet);
    tablet.Services.Faults = {{.Path = "brm-my-farm-progression", .Is = Fault::Kind::Delay, .Delay = 2'000}};
    tablet.Press("Use cloud");
    known = WhatIsKnown(tablet);
    CHECK(tablet.Services.Inside().Store.Get("user/" + tablet.Device().UserID + "/level") == 30);
  }
  {
    AccountPlayer tablet(Tablet.Data.Path, options);
    afterRestart = WhatIsKnown(tablet);
  }
  std::vector<std::string> stale, missing;
  std::ranges::set_difference(known, afterRestart, std::back_inserter(stale));
  std::ranges::set_difference(afterRestart, known, std::back_inserter(missing));
  for (auto& each : stale) FAIL_CHECK("only before the restart: ", each);
  for (auto& each : missing) FAIL_CHECK("only after the restart: ", each);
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

TEST_CASE_FIXTURE(TwoDevices, "what was bought on another device isn't overwritten by the one that is still open") {
  AccountPlayer phone(Phone.Data.Path, Phone.Options());
  phone.Settle();
  SUBCASE("the new session is asked for the farm") {}
  SUBCASE("there have been too many sessions: an upload is refused, and then the game asks") {
    for (int session = 0; session < 5; ++session) phone.Resolve<IUserSessionNotifier>()->SessionChanged("next");
    phone.Play(2);
  }
  auto bought = BuyElsewhere(phone);
  ++phone.Player().PurchasesCount;
  phone.Earn(1);
  phone.PlayUntil("the session's end", [&] { return phone.Shows("MultipleTabsPopup"); });
  phone.Play(1);
  phone.Tap("MultipleTabsPopup/Window/_okButton");
  phone.Earn(1);
  phone.PlayUntil("the question", [&] { return phone.FindButton("Use cloud"); }, 90);
  phone.Play(1);
  CHECK(phone.Reads("what you bought there"));
  CHECK(phone.Services.Inside().Store.Get("user/" + phone.Device().UserID + "/sync/copy")["summary"] == bought);
}

TEST_CASE_FIXTURE(TwoDevices, "what both devices buy right after one has kept its farm isn't taken for one purchase") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(20));
  JoinWithOwnProgress(tablet);
  tablet.Press("Use device");
  tablet.Play(5);
  BuyElsewhere(tablet);
  ++tablet.Player().PurchasesCount;
  tablet.Earn(1);
  tablet.PlayUntil("the session's end", [&] { return tablet.Shows("MultipleTabsPopup"); });
  tablet.Play(1);
  tablet.Tap("MultipleTabsPopup/Window/_okButton");
  tablet.AwaitButton("Use cloud");
  CHECK(tablet.Reads("what you bought there"));
}

TEST_CASE_FIXTURE(TwoDevices, "a question that stays open names what another device has bought since") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(20));
  JoinWithOwnProgress(tablet);
  CHECK(!tablet.Reads("what you bought there"));
  BuyElsewhere(tablet);
  tablet.Save();
  tablet.PlayUntil("the session's end", [&] { return tablet.Shows("MultipleTabsPopup"); }, 300);
  tablet.Play(1);
  tablet.Tap("MultipleTabsPopup/Window/_okButton");
  tablet.PlayUntil("the new question", [&] { return tablet.Reads("what you bought there"); });

  int before = tablet.Uploads();
  auto& store = tablet.Services.Inside().Store;
  auto key = "user/" + tablet.Device().UserID + "/sync/copy";
  auto copy = store.Get(key);
  copy["summary"]["time"] = 1;  // the other device has uploaded again
  store.Set(key, copy);
  tablet.Services.Faults = {{.Path = kSyncStart, .Is = Fault::Kind::Delay, .Delay = 3'000}};
  tablet.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  tablet.Press("Use device");  // an answer to the former question
  tablet.Play(5);
  CHECK(tablet.FindButton("Use device"));
  CHECK(tablet.Uploads() == before);

  tablet.Services.Faults = {{.Path = kSyncRecord, .Status = 503}};
  tablet.Press("Use device");
  tablet.Play(Sync::SyncService::kSecondsUntilNextTry + 3);
  auto sync = tablet.Resolve<ISyncService>();
  CHECK(sync->IsInStep());

  tablet.Services.Faults = {{.Path = kSyncStart, .Count = Fault::kAlways}};
  tablet.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  tablet.PlayUntil("the failure", [&] { return !sync->MayReplaceRecord(); });  // the farm is this user's by now
}

TEST_CASE_FIXTURE(TwoDevices,
                  "a letter that was taken on another device isn't paid again where it came during a level") {
  AccountPlayer phone(Phone.Data.Path, Phone.Options());
  phone.Settle();
  phone.WaitForLevel();
  Give(phone, "restore");
  phone.Save();
  REQUIRE(phone.Resolve<IBonusService>()->HasBonusesByType(BonusType::Restore));
  BuyElsewhere(phone);
  phone.Services.Inside().Store.Set("user/" + phone.Device().UserID + "/bonuses", LocalServices::Json::array());

  phone.Resolve<IBonusService>()->FetchBonuses();
  phone.PlayUntil("the session's end", [&] { return phone.Shows("MultipleTabsPopup"); });
  phone.Play(1);
  phone.Tap("MultipleTabsPopup/Window/_okButton");
  phone.Play(3);
  phone.PressBack();
  phone.Press("Leave");
  phone.Press("Got it");
  phone.Play(8);
  CHECK(phone.IsOnMap());
  CHECK(!phone.Shows("HelvanPopup"));
}

TEST_CASE_FIXTURE(TwoDevices, "what is won or bought while the account's farm is on its way isn't lost unasked") {
  TakeToTablet(1);
  AccountPlayer phone(Phone.Data.Path, Phone.Options());
  phone.Services.Faults = {{.Path = kSyncRecord, .Is = Fault::Kind::Delay, .Delay = 9'000}};
  phone.WaitForLevel();
  SUBCASE("a level") {
    phone.World().isPlayfieldCleared(true);
    phone.World().isRequestFinish(true);
  }
  SUBCASE("a purchase") { ++phone.Player().PurchasesCount; }
  SUBCASE("the same pack as on the tablet") {
    ++phone.Player().PurchasesCount;
    phone.Player().Credits = PhonesCredits;
  }
  phone.PlayUntil("the question", [&] {
    for (auto* label : {"Next", "Leave"}) {
      if (auto* button = phone.FindButton(label)) Engine::Click(button->Owner());
    }
    if (!phone.FindButton("Use cloud")) phone.PressBack();
    return phone.FindButton("Use cloud");
  });
}

TEST_CASE_FIXTURE(TwoDevices, "the device's farm brings its gems and coupons along") {
  auto options = Tablet.Options(42);
  SUBCASE("in the very first session") {}
  SUBCASE("in a later one") {
    AccountPlayer(Tablet.Data.Path, options).Settle();
    options.Level = 0;
  }
  options.Flags["MyFarm"] = true;
  AccountPlayer tablet(Tablet.Data.Path, options);
  tablet.PlayUntil("the farm", [&] { return tablet.Shows("FarmLobbyBadge"); });
  Ref<IReward> gems = std::make_shared<RewardWithAmount>(RewardSkuId::Gems, 300);
  tablet.Resolve<IFinanceProcessor>()->Process(gems, SkuChangeSource::Cheats);
  tablet.Resolve<IGameEventStream>()->Flush();
  auto coupons = tablet.Resolve<Features::StoreCoupons::StoreCouponsProvider>();
  tablet.PlayUntil("the coupons", [&] { return !coupons->GetStoreCoupons().empty(); });
  REQUIRE(RunToEnd(coupons->ActivateStoreCoupon(coupons->GetStoreCoupons().front().CouponId)));
  JoinWithOwnProgress(tablet);
  auto hasActiveCoupon = [&] {
    return std::ranges::any_of(coupons->GetStoreCoupons(), &Features::StoreCoupons::StoreCouponItem::IsActive);
  };
  CHECK(!hasActiveCoupon());
  auto season = tablet.Resolve<Features::Farm::SeasonProgressRepository>();
  CHECK(season->Get()->Gems == 0);
  tablet.Press("Use device");
  tablet.PlayUntil("the gems", [&] {
    auto* shown = tablet.Find("_gemsCountText");
    return season->Get()->Gems == 300 && shown && shown->Get<Engine::Text>()->Get() == "300";
  });
  tablet.PlayUntil("the coupon", hasActiveCoupon);
}

TEST_CASE_FIXTURE(TwoDevices, "a bonus that was paid isn't paid again when the farm goes to another account") {
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(42));
  tablet.Settle();
  auto credits = tablet.Player().Credits;
  tablet.Services.Faults = {{.Path = "bonus-frontend/v3/bonus/", .Count = Fault::kAlways, .Status = 503}};
  Give(tablet, "journey");
  tablet.PlayUntil("the bonus", [&] { return tablet.Player().Credits > credits; });
  JoinWithOwnProgress(tablet);
  tablet.Services.Faults.clear();
  credits = tablet.Player().Credits;
  tablet.Press("Use device");
  ReturnToMap(tablet);
  CHECK(tablet.Player().Credits == credits);
}

TEST_CASE_FIXTURE(TwoDevices, "a bonus that was paid after a failed start comes again with the farm from the cloud") {
  TakeToTablet();
  for (int level : {0, 36}) {  // the phone takes the farm back, then goes on with it
    AccountPlayer phone(Phone.Data.Path, Phone.Options(level));
    ReturnToMap(phone);
    phone.Earn(1);
  }
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options());
  tablet.Services.Faults = {{.Path = kSyncStart}};
  tablet.Settle();
  Give(tablet, "journey");
  auto isPaid = [&] { return tablet.Player().FreeUndo == kPhonesUndos + 2; };
  tablet.PlayUntil("the bonus", isPaid);
  tablet.Play(3);
  tablet.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  tablet.Press("Use cloud");
  tablet.PlayUntil("the phone's farm", [&] { return tablet.LatestLevel() == 36; });
  tablet.PlayUntil("the bonus", isPaid);
  ReturnToMap(tablet);
  CHECK(isPaid());
}

TEST_CASE_FIXTURE(TwoDevices, "what a season still owes stays with its farm") {
  using Features::Farm::FarmExchangeData;
  AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(42));
  tablet.Settle();
  auto owed = tablet.Resolve<IRepository<FarmExchangeData>>();
  owed->Update(std::make_shared<FarmExchangeData>());
  JoinWithOwnProgress(tablet);
  CHECK(owed->Get());
  SUBCASE("that goes to the account") {
    tablet.Press("Use device");
    ReturnToMap(tablet);
    CHECK(owed->Get());
  }
  SUBCASE("that is given up") {
    tablet.Press("Use cloud");
    ReturnToMap(tablet);
    CHECK(!owed->Get());
  }
}

TEST_CASE_FIXTURE(TwoDevices, "live events go on with the farm that stays, and the other farm's end none of them") {
  auto options = Tablet.Options(42);
  options.Flags["FarmerPass"] = options.Flags["Narrative"] = true;
  options.Days = 3;  // the account's streak is an older one
  {
    AccountPlayer tablet(Tablet.Data.Path, options);
    ReturnToMap(tablet);
    for (auto* event : {"farmer_pass", "narrative"}) {
      tablet.Services.Inside().Store.Set("user/" + Account + "/run/" + event, {{"number", 3}, {"settled", true}});
    }
  }
  options.Level = options.Days = 0;
  AccountPlayer tablet(Tablet.Data.Path, options);
  ReturnToMap(tablet);
  auto streak = tablet.Resolve<Features::WinStreak::IWinStreakProgressMonitor>();
  streak->IncreaseCarrots(5);
  Ref<IReward> ticket = std::make_shared<RewardWithAmount>(RewardSkuId::GoldenTicket, 1);
  tablet.Resolve<IFinanceProcessor>()->Process(ticket, SkuChangeSource::Cheats);
  Update(*tablet.Resolve<IRepository<NarrativeData>>(),
         [](auto& story) { story.EnergyViewed = story.EnergyBalance = 3; });
  auto mission = [&] { return tablet.Player().MissionsData->RegularGroupData0->RegularMissionsRow.at(0); };
  mission()->Progress = 1;

  bool isDevices = false;
  SUBCASE("the cloud's") {}
  SUBCASE("the device's") {
    isDevices = true;
    tablet.Services.Inside().Store.Set("user/" + Account + "/level", 5);  // the account's flags know no streak
  }
  JoinWithOwnProgress(tablet);
  tablet.Services.Faults = {{.Path = "segmentation-api", .Is = Fault::Kind::Delay, .Count = 9, .Delay = 5'000}};
  tablet.Press(isDevices ? "Use device" : "Use cloud");
  ReturnToMap(tablet);
  tablet.Play(10);
  CHECK(tablet.Shows("WinStreakBadge"));
  CHECK(streak->CarrotsCount() == (isDevices ? 5 : kPhonesCarrots));
  CHECK(tablet.Resolve<IRepository<FarmerPassData>>()->Get()->GoldenTicketAmount == isDevices);
  CHECK(tablet.Player().NarrativeData->EnergyViewed == (isDevices ? 3 : 0));
  CHECK(mission()->Progress == isDevices);
}

TEST_CASE_FIXTURE(TwoDevices, "prizes whose answers were lost stay with their farm") {
  using namespace Features;
  auto options = Tablet.Options(42);
  for (auto* flag : {"DiceQuest", "MyFarm", "DecoStore", "DecoCurrency"}) options.Flags[flag] = true;
  AccountPlayer tablet(Tablet.Data.Path, options);
  tablet.WaitForMap();
  auto quest = tablet.Resolve<IRepository<DiceQuest::DiceQuestData>>();
  auto store = tablet.Resolve<Deco::StoreStateRepository>();
  auto claims = tablet.Resolve<IRepository<Deco::DecoClaimedPrizes>>();
  auto decoPrizes = tablet.Resolve<Deco::DecoPrizes>();
  tablet.PlayUntil("the events", [&] { return quest->Get()->EventConfig && store->Get(); });
  ReturnToMap(tablet);

  auto& inside = tablet.Services.Inside();
  auto user = "user/" + tablet.Device().UserID;
  auto dice = inside.Store.Get(user + "/dice"), deco = inside.Store.Get(user + "/deco");
  dice["toCollect"].push_back({{"rewardId", 77},
                               {"rewardType", DiceQuest::DiceQuestRewardType::TILE_REWARD},
                               {"taskId", 0},
                               {"tileId", 0},
                               {"rewards", inside.Content("deco_store")["milestones"][0]}});
  deco["pending"] = {1};
  inside.Store.Set(user + "/dice", dice);
  inside.Store.Set(user + "/deco", deco);
  inside.Store.Set("user/" + Account + "/deco", deco);  // the same prize waits there, too
  RunToEnd(tablet.Resolve<DiceQuest::DiceQuestService>()->UpdateDiceQuestStatus({}));
  RunToEnd(tablet.Resolve<Deco::DecoStoreService>()->GetState({}));
  for (auto* path : {"brm-dice-quest-service/public/collect", "brm-deco-store-service/public/v1/claim"}) {
    tablet.Services.Faults.push_back({.Path = path, .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
  }
  tablet.Resolve<DiceQuest::DiceQuestPrizes>()
      ->Collect(quest->Get()->RewardsToCollect, SkuChangeSource::DiceQuestTile, {})
      .Forget();
  decoPrizes->Claim(decoPrizes->OfMilestone(store->Get()->PendingPrizes.at(0)), {}).Forget();
  tablet.Play(10);
  JoinWithOwnProgress(tablet);
  // As the map does every few minutes.
  RunToEnd(tablet.Resolve<Deco::DecoStoreService>()->GetState({}));
  tablet.Resolve<DiceQuest::DiceQuestService>()->UpdateDiceQuestStatus({}).Forget();
  tablet.Play(1);
  CHECK(!quest->Get()->EventConfig);  // the account's run has other rewards of the same numbers
  tablet.Services.Faults.clear();
  auto wallet = Goods::Of(tablet), prize = Goods::In(tablet, "deco_store", "/milestones/0");
  SUBCASE("that goes to the account") {
    tablet.Services.Faults = {{.Path = kSyncRecord, .Status = 503}};
    auto comeBack = [&] {
      tablet.Resolve<IApplicationLifecycleNotifier>()->ApplicationFocuses(true);
      tablet.Play(5);
    };
    tablet.Press("Use device");
    comeBack();  // the services still hold the account's farm
    tablet.Services.Faults = {
        {.Path = "brm-dice-quest-service/public/collect", .Is = Fault::Kind::AnswerLost, .Count = 3}};
    tablet.Save();
    comeBack();
    comeBack();
    tablet.PlayUntil("the dice quest's prize", [&] { return Goods::Of(tablet) == wallet + prize; });
    tablet.PlayUntil("the store's prize", [&] { return claims->Get() && claims->Get()->Prizes.at(0).IsHandedOut; });
    tablet.Play(1);
    auto claim = decoPrizes->OfMilestone(store->Get()->PendingPrizes.at(0));
    CHECK(RunToEnd(decoPrizes->Claim(claim, {})).IsSuccess());
    CHECK(RunToEnd(decoPrizes->Grant(claim, {})));
    CHECK(Goods::Of(tablet) == wallet + prize + prize);
  }
  SUBCASE("that is given up") {
    tablet.Press("Use cloud");
    ReturnToMap(tablet);
    CHECK(quest->Get()->UnansweredRewards.empty());
    CHECK(!claims->Get());
  }
}

// WILD_SEED=n plays in another way.
TEST_CASE_FIXTURE(TwoDevices,
                  "both devices, played wildly and killed, with slow answers, give up no purchase unasked") {
  {
    AccountPlayer tablet(Tablet.Data.Path, Tablet.Options(12));
    JoinWithOwnProgress(tablet);
    tablet.Press("Use cloud");
    tablet.Settle();
  }
  Random random(WildSeed());
  std::list<TestFolder> killed;
  struct {
    const TestFolder* Data;
    bool WasAsked = false;
  } devices[] = {{&Phone.Data}, {&Tablet.Data}};
  int farms = 0;
  for (int session = 0; session < 8; ++session) {
    CAPTURE(session);
    auto& device = devices[random.Next(0, 2)];
    AccountPlayer game(device.Data->Path, {.Services = Store.Path.string()});
    game.FrameSeconds = 1 / 15.;
    game.Services.Faults = {{.Is = Fault::Kind::Delay, .Count = Fault::kAlways, .Delay = random.Next(0, 1500)}};
    game.PlayUntil("the game", [] { return RootController::Instance() != nullptr; });
    auto sync = game.Resolve<ISyncServiceNotifier>();
    auto asks = game.Resolve<ISyncService>()->OnChangeNeedShowSyncPopup.Subscribe([&] { device.WasAsked = true; });
    auto keeps = sync->SelectedLocalPlayerData.Subscribe([&](auto&&...) {
      for (auto& each : devices) each.WasAsked = true;  // the farm of the other one goes
    });
    auto takes = sync->AppliedCloudPlayerData.Subscribe([&](const PlayerMetaData& own, const PlayerMetaData& cloud) {
      ++farms;
      CHECK((std::exchange(device.WasAsked, false) || cloud.PurchaseCount >= own.PurchaseCount));
    });
    double length = random.Next(10, 120);
    for (double time = 0; time < length && !Engine::Lifecycle::Current().IsQuitting(); time += 0.5) {
      game.Play(0.5);
      if (RootController::Instance() && !game.Shows("SplashScreen")) ShopOrSignIn(game, random);
    }
    if (Engine::Lifecycle::Current().IsQuitting()) continue;
    if (random.Next(0, 2)) {
      CopyAsKilled(*device.Data, killed.emplace_back());
      device.Data = &killed.back();
      game.Services.IsReachable = false;  // a killed game uploads nothing any more
    } else {
      ReturnToMap(game);
    }
  }
  CHECK(farms > 0);
}
