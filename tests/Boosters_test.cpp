// Seconds: 30
#include "ecs/components/Boosters.h"

#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/Finish.h"
#include "localservices/Backend.h"
#include "playfield/core/PlayfieldHistory.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "presentation/windows/info/InfoViews.h"
#include "tests/LevelPlayer.h"

namespace {
using EventValues = OrderedMap<std::string, JsonText>;

struct BoosterPlayer : LevelPlayer {
  explicit BoosterPlayer(const char* discounts = nullptr) : LevelPlayer({.Level = 12}) {
    if (discounts) {
      Services.Inside().Configurations["boosters_discount"] = [=](auto&) {
        return std::vector<LocalServices::Variant>{{LocalServices::Json::parse(discounts)}};
      };
      WaitForMap();
      Play(2);
    }
    WaitForLevel();
  }
  auto& Canvas() const { return *Screen.Scene.Root().GetBelow<Features::Playfield::Views::PlayfieldCanvas>(); }
  auto Wallet() const { return Resolve<IRepository<IWalletDataPart>>()->Get(); }
  void Grant(RewardSkuId kind, int amount) {
    Resolve<IFinanceProcessor>()->Process(std::make_shared<RewardWithAmount>(kind, amount), SkuChangeSource::InLevel);
  }
  /// Fields of the events of this type that have reached the services.
  std::vector<EventValues> Sent(std::string_view type, std::string_view stream = "client") {
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    std::vector<EventValues> events;
    for (auto& event : Services.Noted().EventsOf(type)) {
      if (event.Stream == stream) events.push_back(ParseJson<EventValues>(event.Json));
    }
    return events;
  }
};
}  // namespace

TEST_CASE("a wild card is bought and taken back, and quitting by the back key reports all of it") {
  BoosterPlayer game;
  game.Grant(RewardSkuId::Credits, 20000);
  game.Grant(RewardSkuId::FreeWild, 1);
  game.Draw();
  game.Play(1.5);
  game.WritePictures("boosters");
  auto wilds = game.Wallet()->FreeWild;
  game.TapAt(game.Canvas().ExtraWildCardHolder().Owner());
  CHECK(game.World().trayCardEntity()->isCornerWildCard());
  CHECK(game.Wallet()->FreeWild == wilds - 1);
  game.TapAt(game.Canvas().UndoPriceView().Button().Owner());
  CHECK(game.World().trayCardEntity()->hasStackCard());
  CHECK(game.Wallet()->FreeWild == wilds);
  CHECK(game.Resolve<IRepository<Features::Playfield::Repository::PlayfieldHistoryData>>()->Get()->Level == 12);

  game.Play(2);
  game.Input.KeyDown(Engine::Key::Back);
  game.Press("Leave");
  CHECK(game.Sent("level_wild").at(0)["free"].Text == "1");
  CHECK(game.Sent("level_undo").size() == 1);
  CHECK(game.Sent("level_quit").size() == 1);
  auto ended = game.Sent("level_ended");
  REQUIRE(ended.size() == 1);
  CHECK(ended[0]["level_end_type"].Text == "\"quit\"");
  CHECK(ended[0]["undo_free_wild"].Text == "1");
  CHECK(ended[0]["wild_used_count"].Text == "0");
  CHECK(ended[0]["event_uid"].Text == game.Sent("level_ended", "game").at(0)["event_uid"].Text);
}

TEST_CASE("a level won with wild cards is reported once, as won at the first try") {
  BoosterPlayer game;
  game.Grant(RewardSkuId::FreeWild, 60);
  auto& world = game.World();
  auto available = world.GetGroup(M::AvailableToPlay);
  for (int moves = 0; !world.isRequestFinish(); ++moves) {
    REQUIRE(moves < 400);
    game.TapAt(available.IsEmpty() ? game.Canvas().ExtraWildCardHolder().Owner()
                                   : available.First()->cardView().View->RootXY());
  }
  game.PlayUntil("the win", [&] { return game.FindButton("Next"); });
  auto ended = game.Sent("level_ended");
  REQUIRE(ended.size() == 1);
  CHECK(ended[0]["level_end_type"].Text == "\"won\"");
  CHECK(ended[0]["first_try"].Text == "1");
  CHECK(ended[0]["cards_remain_playfield"].Text == "0");
  CHECK(game.Sent("level_won").at(0)["used_wilds"].Text == ended[0]["wild_used_count"].Text);
  CHECK(game.Sent("level_up").at(0)["level"].Text == "12");
}

TEST_CASE("with the stack used up, five free cards are reported as free, and a draw can still be undone") {
  BoosterPlayer game;
  auto& world = game.World();
  game.UseUpStack();
  game.Grant(RewardSkuId::FreePlus5, 1);
  game.Play(1.5);
  game.WritePictures("boosters_out_of_moves");
  game.TapAt(game.Canvas().UndoPriceView().Button().Owner());
  CHECK(!world.isProposeLoose());
  game.Play(1);
  game.Draw();
  // Where the last card of the stack lay, no rhythm buys anything.
  auto& stack = *game.Find("_stackClickArea");
  for (float end : {0.02f, 0.98f}) {
    for (double pause : {0.1, 0.7, 1.5}) {
      game.Play(pause);
      game.Input.Tap(GameTest::PixelOf(stack, glm::mix(stack.Bounds().Min, stack.Bounds().Max, end)));
    }
  }
  game.Play(1.5);
  CHECK(game.Sent("level_plus5").empty());
  // What is free answers at once, and a quick hand takes it once.
  game.TapAt(game.Canvas().UndoPriceView().Button().Owner());
  game.Play(1);
  game.Draw();
  auto owned = game.Wallet()->FreePlus5;
  auto& offer = game.Canvas().Plus5PriceView().Button().Owner();
  for (int taps = 0; taps < 4; ++taps) game.TapAt(offer);
  CHECK(game.Wallet()->FreePlus5 == owned - 1);
  auto sent = game.Sent("level_plus5");
  REQUIRE(sent.size() == 1);
  CHECK(sent[0]["free"].Text == "1");
  game.Play(2);
  game.PlayLevel(LevelPlayer::Way::OnlyDraw);
  game.PlayUntil("the loss", [&] { return game.FindButton("Retry"); });
  CHECK(game.Sent("level_lost").at(0)["used_plus5"].Text == "1");
  CHECK(game.Sent("level_ended").at(0)["level_end_type"].Text == "\"lost\"");
}

TEST_CASE("a touch on the end of the level that comes with a booster, or right after it, doesn't take what was paid") {
  BoosterPlayer game;
  auto& world = game.World();
  game.UseUpStack();
  game.Grant(RewardSkuId::Credits, 100'000);
  game.Play(1.5);
  auto end = GameTest::PixelOf(*game.Find("_endLevelButton"));
  game.Input.Tap(GameTest::PixelOf(game.Canvas().Plus5PriceView().Button().Owner()));
  for (int taps = 0; taps < 6; ++taps) {
    game.Input.Tap(end);
    game.Play(game.FrameSeconds);
  }
  CHECK(!world.isRequestFinish());
  game.Play(2);
  game.UseUpStack();
  game.Play(1.5);
  auto credits = game.Wallet()->Credits;
  game.Input.Tap(end);
  game.Input.Tap(GameTest::PixelOf(game.Canvas().Plus5PriceView().Button().Owner()));
  game.Play(1);
  CHECK(world.isRequestFinish());
  CHECK(game.Wallet()->Credits == credits);
}

TEST_CASE("a player who can't pay keeps the level as it is, and a double tap buys one wild card") {
  BoosterPlayer game;
  auto& world = game.World();
  auto& corner = game.Canvas().ExtraWildCardHolder().Owner();
  game.Draw();
  game.Play(1.5);
  game.Wallet()->Credits = 0;
  for (auto [kind, owned] : {std::pair(RewardSkuId::FreeWild, game.Wallet()->FreeWild),
                             std::pair(RewardSkuId::FreeUndo, game.Wallet()->FreeUndo)}) {
    game.Resolve<IFinanceProcessor>()->Process(std::make_shared<PriceWithAmount>(kind, int(owned)),
                                               SkuChangeSource::InLevel);
  }
  game.Play(1);  // a tap on a price that has just come may have been meant for the free one
  auto* tray = world.trayCardEntity();
  for (auto* button : {&corner, &game.Canvas().UndoPriceView().Button().Owner()}) {
    game.TapAt(*button);
    game.Play(3);
    auto* shop = game.Find("StorePopup");
    REQUIRE(shop);
    Engine::Click(*shop->FindBelow("_closeButton"));
    game.Play(2);
    CHECK(world.trayCardEntity() == tray);
    CHECK(game.Wallet()->Credits == 0);
  }
  game.Grant(RewardSkuId::FreeWild, 2);
  game.Play(0.5);
  for (int taps = 0; taps < 4; ++taps) game.TapAt(corner);
  CHECK(world.trayCardEntity()->isCornerWildCard());
  CHECK(game.Wallet()->FreeWild == 1);
}

TEST_CASE("a double click on an undo that costs credits pays once, and free ones follow each other at once") {
  BoosterPlayer game;
  game.Grant(RewardSkuId::Credits, 100'000);
  game.Wallet()->FreeUndo = 0;
  game.Grant(RewardSkuId::FreeUndo, 2);
  auto& undo = game.Canvas().UndoPriceView().Button().Owner();
  for (int draws = 0; draws < 5; ++draws) game.Draw();
  game.Play(1.5);
  auto credits = game.Wallet()->Credits;
  auto left = [&] { return game.World().GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard)).Count(); };
  int cards = left();
  for (int taps = 0; taps < 3; ++taps) game.TapAt(undo);  // the third would cost credits
  CHECK(game.Wallet()->FreeUndo == 0);
  CHECK(game.Wallet()->Credits == credits);
  CHECK(left() == cards + 2);
  game.Play(1);
  game.TapAt(undo);
  auto price = credits - game.Wallet()->Credits;
  CHECK(price > 0);
  game.TapAt(undo);
  game.Play(1);
  CHECK(game.Wallet()->Credits == credits - price);
  game.TapAt(undo);
  CHECK(game.Wallet()->Credits < credits - price);
}

TEST_CASE("the services can make a wild card cheaper, and its button tells both prices") {
  BoosterPlayer game(R"({"discounts": [{"mode": "MODE1", "wild": {"discount": 25}}]})");
  game.Resolve<IFinanceProcessor>()->Process(
      std::make_shared<PriceWithAmount>(RewardSkuId::FreeWild, int(game.Wallet()->FreeWild)), SkuChangeSource::InLevel);
  game.Grant(RewardSkuId::Credits, 100'000);
  game.Draw();
  game.Play(1.5);
  auto* holder = game.World().cornerWildPriceEntity();
  auto amountOf = [](const Ref<IPrice>& price) { return dynamic_cast<const PriceWithAmount&>(*price).Amount; };
  auto price = amountOf(holder->cornerWildPrice().Value);
  CHECK(price == std::lround(amountOf(holder->priceWithoutDiscount().Value) * 0.75));
  CHECK(game.Canvas().ExtraWildCardPriceView().Owner().FindBelow("_priceWithoutDiscountText")->IsActiveInTree());
  game.WritePictures("boosters_discount");
  auto credits = game.Wallet()->Credits;
  game.TapAt(game.Canvas().ExtraWildCardHolder().Owner());
  CHECK(game.Wallet()->Credits == credits - price);
}

TEST_CASE("credits of a streak are kept and shown when the level is left before they have flown") {
  BoosterPlayer game;
  game.Grant(RewardSkuId::FreeWild, 60);
  auto& world = game.World();
  auto available = world.GetGroup(M::AvailableToPlay);
  for (int moves = 0; !world.hasStreakCreditsReward(); ++moves) {
    REQUIRE(moves < 400);
    REQUIRE(!world.isRequestFinish());
    game.TapAt(available.IsEmpty() ? game.Canvas().ExtraWildCardHolder().Owner()
                                   : available.First()->cardView().View->RootXY());
  }
  auto credits = game.Wallet()->Credits;
  game.Input.KeyDown(Engine::Key::Back);
  game.PlayUntil("the question", [&] { return game.FindButton("Leave"); });
  Engine::Click(game.FindButton("Leave")->Owner());
  game.WaitForMap();
  game.Play(3);
  CHECK(game.Wallet()->Credits == credits);
  auto shows = [credits](Engine::Text* text) {
    auto digits = text->Get();
    std::erase(digits, ',');
    return digits == std::to_string(credits);
  };
  CHECK(std::ranges::any_of(game.Screen.Scene.Root().AllBelow<Engine::Text>(Engine::Search::ActiveOnly), shows));
}
