// Seconds: 150
// Also on a slow network
#include "base/LogCapture.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/gift-coupons/GiftCouponsService.h"
#include "session/profile/api/UserProfile.h"
#include "tests/AccountPlayer.h"
#include "tests/Goods.h"

namespace {
void OpenGiftLink(AccountPlayer& game, const char* code) {
  game.Resolve<Features::Device::IQuillfenCouponObserver>()->CouponCodeChanged(code);
}
void TakeGift(AccountPlayer& game, const char* picture) {
  game.PlayUntil("the gift", [&] { return game.Find("GiftCouponPopup"); }, 60);
  game.Play(2.5);
  game.WritePictures(picture);
  game.Tap("_takeRewardButton");
  game.Tap("_takeRewardButton");
  game.WaitForMap();
  game.Play(2);
}
}  // namespace

TEST_CASE("a paid bonus is never offered again, whatever becomes of its collection") {
  TestFolder device, killed, store;
  LocalServices::Options options{.Services = store.Path.string(), .Level = 12, .Give = {"test", "test"}};
  auto fetch = [](AccountPlayer& game) {
    auto bonuses = game.Resolve<IBonusService>();
    bonuses->FetchBonuses();
    game.Play(1);
    return bonuses->GetBonusesByType(BonusType::Test);
  };
  std::int64_t unpaid;
  {
    AccountPlayer game(device.Path, options);
    game.Settle();
    auto offered = fetch(game);
    REQUIRE(offered.size() == 2);
    unpaid = offered[1].Id;
    game.Services.Faults.push_back({.Path = "bonus-frontend/v3/bonus/", .Count = Fault::kAlways, .Status = 404});
    game.Resolve<IBonusService>()->CollectBonus(offered[0].Id);
    CHECK(game.Resolve<IBonusService>()->GetBonusesByType(BonusType::Test).size() == 1);
    CopyAsKilled(device, killed);
    for (int round = 0; round < 3; ++round) CHECK(fetch(game).size() == 1);
  }
  AccountPlayer game(killed.Path, {.Services = options.Services});
  game.Settle();
  for (int round = 0; round < 2; ++round) {
    auto offered = fetch(game);
    REQUIRE(offered.size() == 1);
    CHECK(offered[0].Id == unpaid);
  }
  CHECK(game.Calls("batch-collect") == 1);
}

TEST_CASE("the code of a gift link outlasts a broken line and a restart, and pays once") {
  TestFolder device;
  std::int64_t credits;
  {
    AccountPlayer game(device.Path, {.Level = 12, .Link = "farm://gift?af_coupon_code=WELCOME"});
    game.Services.Faults.push_back({.Path = "CouponServer", .Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways});
    game.Settle();
    game.Play(20);
    REQUIRE(game.Calls("CouponServer") > 0);
    credits = game.Player().Credits + NumberIn(game, "gift_codes", "/WELCOME/quantity");
  }
  AccountPlayer game(device.Path);
  TakeGift(game, "gift_credits");
  CHECK(game.Player().Credits == credits);

  {
    LogCapture refusal;
    OpenGiftLink(game, "WELCOME");
    game.Play(GiftCoupons::GiftCouponsService::kSecondsBetweenTries + 5);
    CHECK(game.Calls("CouponServer") == 2);
    CHECK(game.IsOnMap());
    CHECK(game.Player().Credits == credits);
  }
  for (int status : {403, 404, 410}) {
    LogCapture refusal;
    game.Services.Faults = {{.Path = "CouponServer", .Status = status, .Body = ""}};
    auto calls = game.Calls("CouponServer");
    OpenGiftLink(game, ("GONE" + std::to_string(status)).c_str());
    game.Play(GiftCoupons::GiftCouponsService::kSecondsBetweenTries + 5);
    CHECK(game.Calls("CouponServer") == calls + 1);
  }
  OpenGiftLink(game, "TURBO");
  TakeGift(game, "gift_turbo");
  CHECK(game.Player().DoubleHarvestTimeActive);

  credits = game.Player().Credits;
  game.Services.Faults = {
      {.Path = "CouponServer", .Status = 200, .Body = R"({"token":"NEW","quantity":5,"payload":{"skuId":131}})"}};
  OpenGiftLink(game, "NEW");  // of a kind that this version doesn't know
  TakeGift(game, "gift_unknown");
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("a kill right after the rewards have reached the disk pays neither a bonus nor a gift again") {
  TestFolder device, killed;
  LocalServices::Options options{.Level = 12};
  SUBCASE("a bonus") { options.Give = {"restore"}; }
  SUBCASE("a gift") { options.Link = "farm://gift?af_coupon_code=WELCOME"; }
  std::int64_t credits;
  {
    AccountPlayer game(device.Path, {.Level = 12});
    game.Settle();
    credits = game.Player().Credits + (options.Link.empty()
                                           ? NumberIn(game, "bonuses", "/restore/additionalData/credits/addCredits")
                                           : NumberIn(game, "gift_codes", "/WELCOME/quantity"));
  }
  {
    AccountPlayer game(device.Path, options);
    game.PlayUntil("the session", [&] { return game.Calls(kSyncStart); });
    bool isKilled = false;
    auto saves = game.Resolve<IRequestSaveNotifier>()->SaveRequested.Subscribe([&](bool) {
      if (game.Player().Credits == credits && !std::exchange(isKilled, true)) CopyAsKilled(device, killed);
    });
    if (!options.Give.empty()) game.Press("COLLECT");
    game.PlayUntil("the payment", [&] { return isKilled; }, 60);
  }
  AccountPlayer game(killed.Path);
  game.Settle();
  game.Play(3);
  CHECK(game.IsOnMap());
  CHECK(game.Player().Credits == credits);
  CHECK(game.Calls("batch-collect") == int(options.Give.size()));
}

TEST_CASE("a gift whose answer was lost is paid in the next run") {
  TestFolder device;
  std::int64_t credits;
  {
    AccountPlayer game(device.Path, {.Level = 12, .Link = "farm://gift?af_coupon_code=WELCOME"});
    game.Services.Faults.push_back({.Path = "CouponServer", .Is = Fault::Kind::AnswerLost, .Count = Fault::kAlways});
    game.Settle();
    REQUIRE(game.Calls("CouponServer") > 0);
    credits = game.Player().Credits + NumberIn(game, "gift_codes", "/WELCOME/quantity");
  }
  AccountPlayer game(device.Path, {.Link = "farm://gift?af_coupon_code=WELCOME"});
  game.PlayUntil("the gift", [&] { return game.Find("GiftCouponPopup"); }, 60);
  CHECK(game.Player().Credits == credits);
}

TEST_CASE("a contest name is kept on the server; one that is refused changes nothing") {
  AccountPlayer game({.Level = 12});
  game.Settle();
  auto profile = game.Resolve<IUserProfileServiceWrapper>();
  auto shown = [&] { return RunToEnd(GetPlayerContestName(profile->CurrentProfile())); };
  CHECK(profile->CurrentProfile().State == ProfileState::Received);
  CHECK(!shown().empty());
  RunToEnd(profile->UpdateUserProfile(" Ann   Lee "));
  RunToEnd(profile->UpdateUserProfile(""));
  RunToEnd(profile->FetchProfile());
  CHECK(shown() == "Ann Lee");

  game.Services.Faults.push_back({.Path = "user-profile-service", .Is = Fault::Kind::Delay, .Delay = 3000});
  profile->FetchProfile().Forget();
  game.Play(1);
  RunToEnd(profile->UpdateUserProfile("Lee"));
  game.Play(4);  // an answer from before the change comes
  CHECK(shown() == "Lee");
}
