// Seconds: 40
#include <doctest/doctest.h>

#include "common/session/Session.h"
#include "store/coupons/StoreCouponsProvider.h"
#include "store/coupons/StoreCouponsViews.h"
#include "tests/ShopPlayer.h"

using namespace Features::StoreCoupons;
using LocalServices::Fault;

namespace {

constexpr double kFirstCouponHours = 4;

struct CouponHolder : ShopPlayer {
  explicit CouponHolder(std::set<std::string> faults = {}) : ShopPlayer({}, {.Level = 8, .Faults = std::move(faults)}) {
    PlayUntil("the coupons", [this] { return Coupons().size() == 3; });
  }

  const StoreCouponList& Coupons() const { return Resolve<StoreCouponsProvider>()->GetStoreCoupons(); }
  Engine::Node& Card(size_t index) const {
    return Find("StoreCouponsPopup")->AllBelow<StoreCouponItemView>().at(index)->Owner();
  }
  bool CardShows(size_t index, const char* part) const { return Card(index).FindBelow(part)->IsActive(); }
  void OpenCoupons(const char* within) {
    Touch(*Find(within)->GetBelow<StoreCouponsBadgeView>()->Owner().FindBelow("_badgeButton"));
    WaitFor("StoreCouponsPopup");
    Play(1);
  }
  /// Opens the shop with the coupon of this card.
  void Activate(size_t index) {
    OpenCoupons("StoreCouponsBadge");
    Touch(*Card(index).FindBelow("_activateButton"));
    WaitForShop();
  }
  void GoAway(double hours) {
    Engine::Lifecycle::Current().SetPaused(true);
    Services.Skip(hours / 24);
    Engine::Lifecycle::Current().SetPaused(false);
  }
  bool ReadsCredits(std::int64_t credits) const {
    return Reads(ScientificNotation::SetScientificNotationString(credits));
  }
  void CloseCoupons() {
    Tap("StoreCouponsPopup/Stage/Window/_closeButton");
    WaitForMap();
  }
  /// What the first product of the open shop adds to the wallet.
  std::int64_t BuyFirstPack() {
    auto before = Player().Credits;
    Buy(0);
    WaitFor("SuccessStorePopup");
    for (int taps = 0; !IsOnMap(); ++taps) {
      REQUIRE(taps < 20);
      Play(1);
      if (auto* button = Shows("SuccessStorePopup") ? Find("SuccessStorePopup")->GetBelow<Engine::Button>() : nullptr) {
        Engine::Click(button->Owner());
      }
    }
    Play(2);
    return Player().Credits - before;
  }
};

}  // namespace

TEST_CASE("a coupon raises one purchase, and is gone after it") {
  CouponHolder game;
  game.OpenShop();
  CHECK(game.Find("StoreCouponsStoreShelf")->FindBelow("_bubbleText")->Get<Engine::Text>()->Get() == "3");
  game.WritePictures("coupons_shelf");
  game.OpenCoupons("StoreCouponsStoreShelf");
  CHECK(!game.Shows("StorePopup"));
  CHECK(game.Reads("100%"));
  CHECK(game.CardShows(0, "_redWarningLine"));
  CHECK(!game.CardShows(1, "_redWarningLine"));
  game.WritePictures("coupons");

  game.Touch(*game.Card(0).FindBelow("_activateButton"));
  Engine::Click(*game.Card(1).FindBelow("_activateButton"));
  game.WaitForShop();
  CHECK(game.Services.Noted().CountCalls("/activate") == 1);
  auto credits = game.Promised("shop", 0).Credits();
  CHECK(game.ReadsCredits(2 * credits));
  CHECK(!game.Reads("Special offer"));  // it would be the worst bargain
  game.WritePictures("coupons_marks");

  game.OpenCoupons("StoreCouponsStoreShelf");
  CHECK(game.CardShows(0, "_goToStoreButtonObject"));
  CHECK(game.CardShows(1, "_inactiveActivateButtonObject"));
  game.WritePictures("coupons_active");
  game.Touch(*game.Card(0).FindBelow("_goToStoreButton"));
  game.WaitForShop();
  CHECK(game.BuyFirstPack() == 2 * credits);
  CHECK(game.Coupons().size() == 2);

  game.OpenShop();
  CHECK(!game.Shows("StoreCouponBundleBonusIcon"));
  CHECK(!game.Find("StoreCouponsStoreShelf")->FindBelow("_bubble")->IsActive());
  CHECK(game.BuyFirstPack() == credits);

  auto visits = game.SentEvents("promo_code_impression");
  REQUIRE(visits.size() == 2);
  CHECK(visits[0].Json.contains(R"("open_source":"store","exit_click":"activate")"));
}

TEST_CASE("a coupon is used up as soon as its payment is charged, also while that is undecided") {
  CouponHolder game({"pending-purchase"});
  game.Activate(0);
  game.Buy(0);
  game.PlayUntil("the message", [&] { return game.Reads("Almost there"); }, 60);
  game.Press("OK");
  game.WaitForShop();
  game.Choose(1);
  CHECK(game.Reads("Offer changed"));
  game.PressBack();
  CHECK(game.ReadsCredits(game.Promised("shop", 1).Credits()));
}

TEST_CASE("an ended coupon leaves the open shop as it is, but nobody pays for what has changed") {
  CouponHolder game;
  game.Activate(0);
  auto credits = game.Promised("shop", 0).Credits();
  game.GoAway(kFirstCouponHours);
  game.Play(3);
  CHECK(game.ReadsCredits(2 * credits));
  game.Choose(0);
  CHECK(game.Reads("Offer changed"));
  CHECK(game.Services.Noted().CountCalls("transaction/create") == 0);
  game.WritePictures("coupons_changed");
  game.PressBack();
  CHECK(game.ReadsCredits(credits));
  auto isMarked = [&](int index) {
    return game.Shop().ViewOf(index).Owner().FindBelow("StoreCouponBundleBonusIcon")->IsActiveInTree();
  };
  CHECK((!isMarked(0) && isMarked(1)));
  CHECK(game.BuyFirstPack() == credits);
  CHECK(game.Coupons().size() == 2);
}

TEST_CASE("a purchase that has begun keeps its price, though the coupon ends before the player has paid") {
  CouponHolder game;
  game.Activate(0);
  auto before = game.Player().Credits, credits = game.Promised("shop", 0).Credits();
  game.Choose(0);
  game.GoAway(kFirstCouponHours);
  game.Play(4);
  game.Answer("Buy");
  game.WaitFor("SuccessStorePopup");
  CHECK(game.Player().Credits == before + 2 * credits);
}

TEST_CASE("the thanks for a purchase name what it has granted") {
  CouponHolder game;
  game.Activate(0);
  auto before = game.Player().Credits, credits = game.Promised("shop", 0).Credits();
  game.Services.Faults.push_back({.Path = "brm-payment-presentation-service", .Count = Fault::kAlways});
  game.Services.Skip(kFirstCouponHours / 24);  // the shop can't learn of the coupon's end
  game.Buy(0);
  game.WaitFor("SuccessStorePopup");
  game.Play(2.5);
  CHECK(game.Player().Credits == before + credits);
  CHECK(game.ReadsCredits(credits));
  CHECK(!game.ReadsCredits(2 * credits));
  game.WritePictures("coupons_thanks");
}

TEST_CASE("the map's badge opens the coupons, which bear failures and leave when they run out") {
  CouponHolder game;
  game.WritePictures("coupons_badge");
  game.OpenCoupons("StoreCouponsBadge");

  game.Services.Faults.push_back({.Path = "promocode/public/coupons/", .Count = Fault::kAlways});
  game.Touch(*game.Card(1).FindBelow("_activateButton"));
  game.Play(6);
  CHECK(!game.Shows("Alert"));
  CHECK(game.CardShows(1, "_activateButton"));
  game.Services.Faults.clear();

  game.Services.IsReachable = false;
  game.Play(6);
  game.Touch(*game.Card(1).FindBelow("_activateButton"));
  game.WaitFor("Alert");
  game.PressBack();
  game.Services.IsReachable = true;

  game.GoAway(kFirstCouponHours);
  game.Play(1.5);
  CHECK(game.CardShows(0, "_activateButton"));
  for (auto seconds = game.Coupons().front().TimeToFinish; seconds > 0; --seconds) {
    game.Resolve<ITickerProvider>()->TickElapsed();
  }
  CHECK(game.CardShows(0, "_inactiveActivateButtonObject"));
  CHECK(game.CardShows(1, "_activateButton"));
  game.CloseCoupons();
  CHECK(game.Shows("StoreCouponsBadge"));

  game.Services.Faults.push_back({.Path = "promocode", .Count = Fault::kAlways});
  game.Resolve<IRepository<UnsyncedData>>()->Get()->UserID = "another";
  game.Resolve<IUserSessionNotifier>()->UserChanged("another");
  game.Play(1);
  CHECK(game.Coupons().empty());
  CHECK(game.Resolve<StoreCouponsRepository>()->ViewedCouponsIds().empty());
  CHECK(!game.Shows("StoreCouponsBadge"));
}
