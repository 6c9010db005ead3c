// Seconds: 200
// Also on a slow network
#include <doctest/doctest.h>

#include <list>

#include "base/Files.h"
#include "base/LogCapture.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/session/Session.h"
#include "localservices/Backend.h"
#include "net/payments/TransactionServices.h"
#include "session/bonuses/api/IBonusService.h"
#include "store/purchase/api/IPurchaseConsumeHandler.h"
#include "tests/ShopPlayer.h"

// Whatever happens during a purchase, the player has the goods once if the store has charged, and otherwise not at all.

using namespace Features::Payments;
using LocalServices::Fault;

namespace {

constexpr auto kPack = "com.example.farmcards.v3.pack1", kUpdatePath = "android-api";

std::filesystem::path PaymentsFileOf(const std::filesystem::path& folder) {
  return folder / "files/store/purchases.json";
}

bool HoldsPayment(const std::filesystem::path& folder) {
  return Files::Read(PaymentsFileOf(folder)).value_or("").contains(kPack);
}

/// Copies of the data folder, as a game that is killed at those moments leaves it.
struct Kills {
  struct Copy {
    TestFolder Folder;
    std::string Moment;
    bool IsCharged;
  };

  /// Follows every change that a purchase makes to the disk.
  Kills(ShopPlayer& game, std::filesystem::path folder) : _folder(std::move(folder)) {
    _listening.push_back(game.Resolve<IRequestSaveNotifier>()->SaveRequested.Subscribe([this](bool isAtOnce) {
      if (isAtOnce) Take("after a save");
    }));
    _listening.push_back(
        game.Resolve<IRepository<UnsyncedData>>()->OnUpdated.Subscribe([this](auto&) { Take("before a save"); }));
    _listening.push_back(game.Resolve<Engine::IAppStore>()->Purchased.Subscribe([this](auto&) {
      _isCharged = true;
      Take("after the charge");
    }));
  }
  void Stop() { _listening.clear(); }

  std::list<Copy> Copies;

 private:
  void Take(const std::string& moment) {
    Workers::WaitUntilIdle();
    auto& copy = Copies.emplace_back();
    copy.Moment = std::to_string(Copies.size()) + ": " + moment;
    copy.IsCharged = _isCharged;
    std::filesystem::copy(_folder, copy.Folder.Path, std::filesystem::copy_options::recursive);
  }

  std::filesystem::path _folder;
  std::vector<Subscription> _listening;
  bool _isCharged = false;
};

/// What the shop's first product brings, which these tests buy.
std::int64_t PackCredits(ShopPlayer& game) { return game.Promised("shop", 0).Credits(); }

/// Leaves a game that was closed right after the store had charged for the pack; returns the player's credits.
std::int64_t ChargeAndQuit(const std::filesystem::path& folder, bool hasPaymentPages = true) {
  LocalServices::Options options{.Faults = {"pending-purchase"}};
  if (!hasPaymentPages) options.Faults.insert("offline");  // while the game starts, or it would keep the shop's page
  ShopPlayer game(folder, options);
  if (!hasPaymentPages) {
    game.Services.Faults.push_back({"brm-payment-presentation", Fault::Kind::Answer, Fault::kAlways});
    game.Services.IsReachable = true;
    game.Play(20);
  }
  game.OpenShop();
  game.Choose(0);
  Engine::Click(*game.Find("Alert/Window/Buttons/Buy"));
  REQUIRE(HoldsPayment(folder));
  return game.Player().Credits;
}

Ref<ShopProduct> FirstProductOf(ShopPlayer& game, ShopProductsGroupType group) {
  auto call = game.Resolve<IPaymentsFacade>()->GetShopProducts(group, {});
  game.PlayUntil("the page", [&] { return call.IsDone(); });
  return RunToEnd(std::move(call)).ShopProducts.at(0);
}

/// It is granted inside its purchase.
Ref<ShopProduct> FirstWheelProductOf(ShopPlayer& game) {
  game.Services.Inside().PageAdjusters.push_back([](auto&, LocalServices::Json& page) {
    if (page.at("pageTypeId") == 68) page["pageTypeId"] = int(ShopProductsGroupType::LUCKY_WHEEL);
  });
  return FirstProductOf(game, ShopProductsGroupType::LUCKY_WHEEL);
}

/// When the server has rewarded it, nothing has collected it yet.
PurchasingResult TakeFreeProduct(ShopPlayer& game) {
  game.Services.Inside().PageAdjusters.push_back([](auto&, LocalServices::Json& page) {
    for (auto& option : page.at("options")) option.update({{"cost", 0}, {"currencyId", 10000}});
  });
  auto product = FirstProductOf(game, ShopProductsGroupType::DYNAMIC_SHOP);
  auto transactions = std::make_shared<Zeb::Payments::TransactionsApiService>(
      game.Resolve<ServerSideInfo>()->SelectedBaseUrl, game.Runner->Game()->Supply<Http::AuthorizedHttpService>());
  auto opened = RunToEnd(transactions->CreateTransactionAsync(product->PaymentPageAttributeId, {}, {}));
  auto purchase = game.Resolve<IFreePaymentsFacade>()->ContinuePurchaseShopProductTransaction(
      {product, {}, std::to_string(*opened->TransactionTicket)}, {});
  game.PlayUntil("the purchase's end", [&] { return purchase.IsDone(); });
  return RunToEnd(std::move(purchase)).Result;
}

}  // namespace

TEST_CASE("a game that is killed at any step of a purchase pays once if the store has charged") {
  TestFolder folder;
  std::optional<Kills> kills;
  std::int64_t credits = 0;
  {
    ShopPlayer game(folder.Path);
    credits = game.Player().Credits;
    game.OpenShop();
    game.Resolve<IRequestSaveNotifier>()->RequestSave(true);
    kills.emplace(game, folder.Path);
    game.Buy(0);
    game.WaitFor("SuccessStorePopup");
    kills->Stop();
  }
  REQUIRE(kills->Copies.size() >= 8);
  for (auto& copy : kills->Copies) {
    INFO(copy.Moment);
    ShopPlayer game(copy.Folder.Path);
    game.CollectRestored();
    CHECK(game.Player().Credits == credits + (copy.IsCharged ? PackCredits(game) : 0));
    CHECK(game.Player().PurchasesCount == (copy.IsCharged ? 1 : 0));
    CHECK(!HoldsPayment(copy.Folder.Path));
    if (game.Unfinished().Items.empty()) continue;

    // What is left of the killed purchase doesn't stand in for the next one.
    game.OpenShop();
    game.Buy(0);
    game.WaitFor("SuccessStorePopup");
    CHECK(game.Player().Credits == credits + (copy.IsCharged ? 2 : 1) * PackCredits(game));
    CHECK(game.Unfinished().Items.empty());
  }
}

TEST_CASE("lost answers cost the player nothing and pay nothing twice") {
  ShopPlayer game;
  auto credits = game.Player().Credits;
  game.OpenShop();
  game.Services.Faults = {{"transaction-service", Fault::Kind::AnswerLost}, {kUpdatePath, Fault::Kind::AnswerLost, 2}};
  game.Buy(0);
  game.Press("Great");
  game.WaitForMap();
  CHECK(game.Player().Credits == credits + PackCredits(game));

  game.OpenShop();
  game.Services.Faults = {{kUpdatePath, Fault::Kind::AnswerLost, Fault::kAlways}};
  game.Buy(0);
  game.PlayUntil("the message", [&] { return game.Reads("Almost there"); }, 120);
  game.Press("OK");
  game.Play(1.5);
  game.Choose(0);
  CHECK(game.Reads("Not available"));
  game.Answer("OK");
  game.CloseShop();
  CHECK(game.Player().Credits == credits + PackCredits(game));
  game.Services.Faults.clear();

  FrameLoop::Main().Step(300);
  CHECK(game.CollectRestored() == 1);
  CHECK(game.Player().Credits == credits + 2 * PackCredits(game));
}

TEST_CASE("an undecided payment is tried four times, then after 300 seconds, then after 600 more" *
          doctest::skip(std::getenv("SLOW_NETWORK") != nullptr)) {
  ShopPlayer game({}, {.Faults = {"pending-purchase"}});
  game.OpenShop();
  game.Buy(0);
  auto triesAfter = [&](double seconds) {
    FrameLoop::Main().Step(seconds);
    game.Play(5);
    return game.Services.Noted().CountCalls(kUpdatePath);
  };
  CHECK(triesAfter(0) == 4);
  CHECK(triesAfter(280) == 4);
  CHECK(triesAfter(20) == 8);
  CHECK(triesAfter(580) == 8);
  CHECK(triesAfter(20) == 12);
}

TEST_CASE("a payment outlives a new installation, and a receipt that is shown again pays nothing more") {
  TestFolder folder;
  ChargeAndQuit(folder.Path);
  auto receipts = *Files::Read(PaymentsFileOf(folder.Path));
  std::filesystem::remove(folder.Path / "files" / "Save" / "UnsyncedData");
  for (int expected : {1, 0}) {
    ShopPlayer game(folder.Path);
    if (expected == 1) game.Press("Use cloud");
    game.Play(5);
    CHECK(game.CollectRestored() == expected);
    CHECK(game.Player().PurchasesCount == 1);
    CHECK(!HoldsPayment(folder.Path));
    Files::Replace(PaymentsFileOf(folder.Path), receipts);
  }
}

TEST_CASE("a bad receipt pays nothing and frees its pack, whether the server or the device checks it") {
  enum Receipt { Genuine, Forged, Unreadable };
  for (bool hasPaymentPages : {true, false}) {
    for (auto kind : {Genuine, Forged, Unreadable}) {
      CAPTURE(hasPaymentPages);
      CAPTURE(kind);
      TestFolder folder;
      auto credits = ChargeAndQuit(folder.Path, hasPaymentPages);
      auto file = PaymentsFileOf(folder.Path);
      auto receipts = *Files::Read(file);
      if (kind == Forged) Files::Replace(file, receipts.replace(receipts.find("packageName"), 1, "P"));
      if (kind == Unreadable) Files::Replace(file, ToJson(std::map<std::string, std::string>{{kPack, "<html>"}}));

      ShopPlayer game(folder.Path);
      CHECK(game.CollectRestored() == (kind == Genuine ? 1 : 0));
      CHECK((game.Player().Credits == credits) == (kind != Genuine));
      CHECK(!HoldsPayment(folder.Path));
      CHECK(game.SentEvents("iap_should_be_closed").size() == (kind == Genuine ? 0 : 1));
    }
  }
}

TEST_CASE("a product of another group is granted inside its purchase, after a server that was still at work") {
  ShopPlayer game;
  game.Services.Inside().Store.Set("lastTicket", 1000);
  game.Services.Faults = {
      {.Path = kUpdatePath, .Status = 200, .Body = R"({"result":{"status":"IN_PROCESS"}})"},
      {.Path = "transaction-service/public/transaction/1001", .Status = 200, .Body = R"({"result":{"status":"OK"}})"}};
  auto credits = game.Player().Credits;
  auto product = FirstWheelProductOf(game);
  auto purchase = game.Resolve<IPaymentsFacade>()->PurchaseShopProduct({product}, {});
  game.WaitFor("Alert");
  game.Answer("Buy");
  game.PlayUntil("the answer", [&] { return purchase.IsDone(); });

  auto result = RunToEnd(std::move(purchase));
  CHECK(result.Result == PurchasingResult::Rewarded);
  CHECK(!result.ShouldBeConsumed);
  CHECK(game.Player().Credits == credits + game.Promised("shop_area", 0).Credits());
  CHECK(game.Player().SuperLuckyWheelRestoreData->SuperLuckyWheelPurchaseTransactionTicket == "1001");
  CHECK(game.Unfinished().Items.empty());
}

TEST_CASE("a free product that its screen never collected comes to the map once") {
  ShopPlayer game;
  auto credits = game.Player().Credits;
  game.Tap("_menuButton");
  CHECK(TakeFreeProduct(game) == PurchasingResult::Rewarded);
  CHECK(game.Player().Credits == credits);
  for (int resumes = 0; resumes < 2; ++resumes) {
    for (bool isPaused : {true, false}) game.Resolve<IApplicationLifecycleNotifier>()->ApplicationPauses(isPaused);
    game.Play(1);
  }
  game.PressBack();
  CHECK(game.CollectRestored() == 1);
  CHECK(game.Player().Credits == credits + PackCredits(game));
  CHECK(game.Unfinished().FreeItems.empty());
}

TEST_CASE("goods that need no server's word still wait for the choice between the device's farm and the cloud's") {
  for (bool isFree : {false, true}) {
    CAPTURE(isFree);
    TestFolder folder;
    std::int64_t credits = 0;
    {
      ShopPlayer game(folder.Path);
      credits = game.Player().Credits;
      game.Resolve<IRepository<UnsyncedData>>()->Get()->PlayerDataUserId = "another player";
      if (isFree) {
        game.Tap("_menuButton");
        CHECK(TakeFreeProduct(game) == PurchasingResult::Rewarded);
      } else {
        game.Services.Faults.push_back({"brm-payment-presentation", Fault::Kind::Answer, Fault::kAlways});
        game.OpenShop();
        game.Choose(0);
        Engine::Click(*game.Find("Alert/Window/Buttons/Buy"));
      }
    }
    ShopPlayer game(folder.Path);
    CHECK(game.CollectRestored() == 0);
    game.Press("Use cloud");
    game.Play(5);
    CHECK(game.CollectRestored() == 1);
    CHECK(game.Player().Credits > credits);
  }
}

TEST_CASE("what is bought while the cloud's farm waits for a screen to close is paid to that farm") {
  bool isFree = false;
  SUBCASE("in the shop") {}
  SUBCASE("for nothing") { isFree = true; }
  ShopPlayer game;
  game.Resolve<IRequestSaveNotifier>()->RequestSave(true);
  game.Play(1);
  auto credits = game.Player().Credits;
  isFree ? game.Tap("_menuButton") : game.OpenShop();
  game.Services.Faults = {
      {.Path = "brm-sync-service/public/v1", .Status = 200, .Body = R"({"data":{"hint":"USE_CLOUD"}})"}};
  game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  game.Play(1);
  if (isFree) {
    CHECK(TakeFreeProduct(game) == PurchasingResult::FailedWillBeRecovered);
  } else {
    game.Buy(0);
    game.PlayUntil("the message", [&] { return game.Reads("Almost there"); });
    game.Press("OK");
    game.Play(1.5);
  }
  CHECK(game.Player().Credits == credits);
  isFree ? game.PressBack() : game.CloseShop();
  game.Press("Got it");
  game.WaitFor("AfterPurchaseSuccessPopup");
  CHECK(game.CollectRestored() == 1);
  CHECK(game.Player().Credits == credits + PackCredits(game));
}

TEST_CASE("what is confirmed late waits for the choice between two farms, also when that has begun since") {
  ShopPlayer game;
  game.Resolve<IRequestSaveNotifier>()->RequestSave(true);
  game.Play(1);
  auto credits = game.Player().Credits;
  auto product = FirstWheelProductOf(game);
  game.Services.Faults = {{kUpdatePath, Fault::Kind::AnswerLost, Fault::kAlways}};
  auto purchase = game.Resolve<IPaymentsFacade>()->PurchaseShopProduct({product}, {});
  game.WaitFor("Alert");
  game.Answer("Buy");
  game.PlayUntil("the failure", [&] { return purchase.IsDone(); });
  CHECK(RunToEnd(std::move(purchase)).Result == PurchasingResult::FailedWillBeRecovered);

  int calls = game.Services.Noted().CountCalls(kUpdatePath);
  game.Services.Faults = {
      {.Path = kUpdatePath, .Is = Fault::Kind::Delay, .Delay = 3000},
      {.Path = "brm-sync-service/public/v1", .Status = 200, .Body = R"({"data":{"hint":"USE_CLOUD"}})"}};
  game.Tap("_menuButton");  // behind it the other farm waits
  FrameLoop::Main().Step(300);
  game.PlayUntil("the next try", [&] { return game.Services.Noted().CountCalls(kUpdatePath) > calls; });
  game.Resolve<IUserSessionNotifier>()->SessionChanged("next");
  game.Play(6);
  CHECK(game.Player().Credits == credits);
  game.PressBack();
  game.Press("Got it");
  game.PlayUntil(
      "the goods", [&] { return game.Player().Credits == credits + game.Promised("shop_area", 0).Credits(); }, 60);
}

TEST_CASE("a pack that the device sold by itself is restored without any server") {
  TestFolder folder;
  auto credits = ChargeAndQuit(folder.Path, false);
  ShopPlayer game(folder.Path, {.Faults = {"offline"}});
  game.WaitFor("AfterPurchaseSuccessPopup", 60);
  CHECK(game.CollectRestored() == 1);
  CHECK(game.Player().Credits - credits > PackCredits(game) * 3 / 4);  // the same money is worth the same
  CHECK(!HoldsPayment(folder.Path));
}

TEST_CASE("a golden ticket and picks are granted with the purchase, once") {
  ShopPlayer game;
  game.Services.Inside().PageAdjusters.push_back([](auto&, LocalServices::Json& page) {
    if (page.at("options").empty()) return;  // as while the piggy sleeps
    auto& goods = page.at("options").at(0).at("bundle");
    for (auto sku : {SkuId::GoldenTicket, SkuId::CropMasterExtraPicks}) {
      goods.push_back({{"skuId", int(sku)}, {"skuData", {{"amount", 1}}}});
    }
  });
  game.OpenShop();
  game.Buy(0);
  game.Press("Great");
  game.WaitForMap();
  CHECK(game.CollectRestored() == 0);
  CHECK(game.Resolve<IRepository<FarmerPassData>>()->Get()->GoldenTicketAmount == 1);
  CHECK(game.Player().StarChasePlayerData->ExtraPicks == 1);
}

TEST_CASE("what the disk doesn't take is not counted as delivered, so a new start pays it again") {
  TestFolder folder, killed;
  std::int64_t credits = 0;
  {
    ShopPlayer game(folder.Path, {.Give = {"test"}});
    credits = game.Player().Credits;
    game.OpenShop();
    auto blocked = folder.Path / "files/Save/PlayerData.unfinished";
    std::filesystem::create_directories(blocked);
    LogCapture complaints;
    game.Buy(0);
    game.WaitFor("SuccessStorePopup");
    CHECK(game.Player().Credits == credits + PackCredits(game));
    auto bonuses = game.Resolve<IBonusService>();
    game.PlayUntil("the bonus", [&] { return bonuses->HasBonusesByType(BonusType::Test); });
    bonuses->CollectBonus(bonuses->GetBonusesByType(BonusType::Test)[0].Id);
    bonuses->FetchBonuses();
    game.Play(2);
    CHECK(!bonuses->HasBonusesByType(BonusType::Test));
    Workers::WaitUntilIdle();
    std::filesystem::copy(folder.Path, killed.Path, std::filesystem::copy_options::recursive);
    std::filesystem::remove(blocked);
  }
  std::filesystem::remove(killed.Path / "files/Save/PlayerData.unfinished");
  for (auto* left : {&killed, &folder}) {  // at its end the second one could write again
    CAPTURE(left == &killed);
    ShopPlayer game(left->Path);
    CHECK(game.CollectRestored() == (left == &killed));
    CHECK(game.Player().Credits == credits + PackCredits(game));
    CHECK(!HoldsPayment(left->Path));
    game.Resolve<IBonusService>()->FetchBonuses();
    game.Play(2);
    CHECK(game.Resolve<IBonusService>()->HasBonusesByType(BonusType::Test) == (left == &killed));
  }
}
