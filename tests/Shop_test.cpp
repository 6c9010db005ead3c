// Seconds: 90
// Also on a slow network
#include <doctest/doctest.h>

#include "engine/device/PretendAppStore.h"
#include "engine/ui/ScrollView.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "tests/ShopPlayer.h"
#include "tests/SlowPayment.h"

using LocalServices::Fault;

TEST_CASE("a bundle is bought from the map, its credits reach the meter, and the first purchase brings a bonus") {
  ShopPlayer game({}, {.Level = 12, .Flags = {{"Mpp", true}}});
  auto wallet = Goods::Of(game);
  game.OpenShop();
  game.Play(1);
  game.WritePictures("shop");
  game.Choose(2);
  CHECK(game.Reads("No money is charged."));
  game.WritePictures("shop_question");
  game.Answer("Cancel");
  game.WaitFor("AfterPurchaseFailedPopup");
  game.Play(1);
  game.WritePictures("shop_cancelled");
  game.Press("OK");
  game.Play(1);

  PayImpatiently(game, [&] { game.Buy(2); });
  game.WaitFor("SuccessStorePopup");
  wallet = wallet + game.Promised("shop", 2);
  CHECK(Goods::Of(game) == wallet);
  game.Play(2.5);
  game.WritePictures("shop_thanks");
  game.Press("Great");
  game.Play(0.4);
  game.WritePictures("shop_coins");

  game.WaitFor("MppPopup");
  game.Play(2);
  game.WritePictures("shop_bonus");
  CHECK(Goods::Of(game) == wallet);
  game.Press("Collect");
  game.WaitForMap();
  game.Play(3);
  wallet = wallet + Goods::In(game, "bonuses", "/first-purchase/skuUnits");
  CHECK(Goods::Of(game) == wallet);
  auto credits = wallet.Credits();
  CHECK(game.Reads(ScientificNotation::SetScientificNotationString(credits)));
  CHECK(game.Player().PurchasesCount == 1);
  CHECK(game.Unfinished().Items.empty());

  // The payments and the milestones each report a first purchase.
  CHECK(game.SentNames("iap_") ==
        "iap_start iap_cancel iap_start iap_purchased iap_first iap_first iap_consumed iap_finished");
  CHECK(game.SentNames("store_") == "store_impression store_purchase_consumed");
  CHECK(game.SentEvents("store_purchase").at(0).Json.contains(R"("denomination":"2.99")"));
  CHECK(game.SentEvents("make_purchase_promo").size() == 1);
  CHECK(game.SentEvents("bonus").at(0).Json.contains("\"new_credit_balance\":" + std::to_string(credits)));
}

TEST_CASE("the promotion area sells its own product and counts down") {
  ShopPlayer game({}, {.Level = 4001});  // where the shop has its largest amounts
  auto wallet = Goods::Of(game);
  game.OpenShop();
  CHECK(game.Reads("3 left"));
  game.Buy(Features::Store::kMonetizationAreaProductIndex);
  game.WaitFor("SuccessStorePopup");
  game.Play(2.5);
  game.WritePictures("shop_thanks_area");
  game.PressBack();
  game.WaitForMap();
  CHECK(Goods::Of(game) == wallet + game.Promised("shop_area", 0));

  game.OpenShop();
  CHECK(game.Reads("2 left"));
  game.Find("_strip/_scrollView")->Get<Engine::ScrollView>()->SetNormalizedPosition(0, 1);
  game.Play(1);
  game.WritePictures("shop_end");
  game.CloseShop();
  auto events = game.SentEvents("store_");
  REQUIRE(events.size() == 4);
  CHECK(events[0].Json.contains(R"("promotion_name":"p_2")"));
  CHECK(events[1].Json.contains(R"("offer_idx":-1)"));
  CHECK(events[3].Json.contains(R"("most_left_viewed":0,"most_right_viewed":11)"));
}

TEST_CASE("the menus, the meter of a level and a lack of credits all lead to the shop, and back") {
  ShopPlayer game({}, {.Level = 7});
  game.Tap("_menuButton");
  game.Press("Shop");
  game.WaitForShop();
  game.PressBack();
  game.WaitFor("MenuPopup");
  game.PressBack();
  game.WaitForMap();

  Update(*game.Resolve<IRepository<IWalletDataPart>>(), [](auto& wallet) { wallet.Credits = wallet.FreeRounds = 0; });
  game.TapStone(game.CurrentLevel());
  game.WaitFor("_playBtn");
  game.Play(1.5);
  game.Tap("_playBtn");
  game.WaitForShop();
  game.Buy(0);
  game.WaitFor("SuccessStorePopup");
  game.Play(2.5);
  game.WritePictures("shop_thanks_pack");
  game.Press("Great");
  game.WaitForLevel();
  while (IsPrompting(game)) AnswerPrompt(game);

  auto credits = game.Player().Credits + game.Promised("shop", 1).Credits();
  game.Resolve<CreditsMeterViewModel>()->View()->Clicked();
  game.WaitForShop();
  game.WritePictures("shop_in_level");
  game.Buy(1);
  game.Press("Great");
  game.Play(0.5);
  game.WritePictures("shop_coins_in_level");
  game.Play(3);
  CHECK(game.Reads(ScientificNotation::SetScientificNotationString(credits)));

  game.Tap("_menuButton");
  game.Press("Shop");
  game.WaitForShop();
  game.CloseShop();
  game.PressBack();

  Update(*game.Resolve<IRepository<IWalletDataPart>>(), [](auto& wallet) { wallet.Credits = wallet.FreeWild = 0; });
  game.TapAt(
      game.Screen.Scene.Root().GetBelow<Features::Playfield::Views::PlayfieldCanvas>()->ExtraWildCardHolder().Owner());
  game.WaitForShop();
  game.CloseShop();
  CHECK(game.IsReady());

  std::vector<int> sources;
  for (auto& event : game.SentEvents("store_impression")) {
    sources.push_back(std::stoi(event.Json.substr(event.Json.find("purchase_source_type") + 22)));
  }
  CHECK(sources == std::vector{17, 24, 12, 20, 28});
}

TEST_CASE("a purchase that fails says so, costs nothing, and leaves the shop usable") {
  ShopPlayer game;
  auto credits = game.Player().Credits;
  game.OpenShop();

  Engine::PretendAppStore::DeclinesPayments = true;
  game.Buy(0);
  Engine::PretendAppStore::DeclinesPayments = false;
  game.Press("OK");
  game.Play(1.5);

  game.Services.Faults.push_back({"transaction-service", Fault::Kind::Answer, 1, 400});
  for (int index : {0, 0, 1}) Engine::Click(*game.Shop().ViewOf(index).Owner().FindBelow("_buyButton"));
  game.PlayUntil("the message", [&] { return game.Reads("you have not been charged"); });
  game.Play(1);
  game.PressBack();
  game.Play(1);
  CHECK(game.Services.Noted().CountCalls("transaction/create") == 2);

  game.Services.IsReachable = false;
  game.Play(3);
  game.Choose(0);
  CHECK(!game.Reads("No money is charged."));
  game.Answer("OK");
  game.CloseShop();
  game.WaitForMap();
  CHECK(game.Player().Credits == credits);
  CHECK(game.Unfinished().Items.empty());

  game.OpenShop();  // from the cache
  CHECK(game.Reads("$5.99 demo"));
}

TEST_CASE("without a network and without a cached page the shop says so and closes") {
  ShopPlayer game({}, {.Faults = {"offline"}});
  game.Tap("_creditsMeterView/_rootTransform/_button");
  game.WaitFor("Alert");
  game.Answer("OK");
  game.WaitForMap();
  CHECK(!game.Sees("LoadingShop"));
}

TEST_CASE("a purchase whose shop ends during a slow check arrives on the map") {
  ShopPlayer game;
  auto credits = game.Player().Credits + game.Promised("shop", 2).Credits();
  game.OpenShop();
  game.Services.Faults.push_back({.Path = "android-api", .Is = Fault::Kind::Delay, .Delay = 3000});
  game.Buy(2);
  FindRunning<RootMapState>(*RootController::Instance())->DispatchEvent(MainGameSessionRestartEvent());
  game.WaitFor("AfterPurchaseSuccessPopup");
  game.Play(2);
  game.WritePictures("shop_restored");
  game.Press("Collect");
  game.PlayUntil("the popup's end", [&] { return !game.Sees("AfterPurchaseSuccessPopup"); });
  game.WritePictures("shop_restored_coins");
  CHECK(game.CollectRestored() == 0);
  CHECK(game.Player().Credits == credits);
  CHECK(game.Reads(ScientificNotation::SetScientificNotationString(credits)));
}
