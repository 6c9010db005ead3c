#pragma once
#include "app/steps/StartAtLevel.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/rewards/Transactions.h"
#include "ecs/components/CardViews.h"
#include "ecs/components/Cards.h"
#include "ecs/components/LevelViews.h"
#include "playfield/animals/AnimalFixture.h"
#include "playfield/flow/ExitStates.h"
#include "tests/MapPlayer.h"

namespace Features::Playfield {

/// The whole game in a level of the test's own making. Starting it cost 1000 credits.
struct AnimalPlayer : MapPlayer {
  using PowerUp = bool Data::StartLevelConfig::*;

  /// A deal without groups keeps its values, and its stack begins with its first card. The intro is still to come.
  explicit AnimalPlayer(Data::LevelPropertyBase deal, std::vector<PowerUp> powerUps = {})
      : MapPlayer({}, {.Level = 12}) {
    SkipLessonsOfSpecialCards(*Resolve<IRepository<PlayerData>>()->Get(), std::numeric_limits<int>::max());
    if (deal.Groups.empty()) FixValues(deal);
    RequestPlayfieldStatePayload request;
    request.LevelProperty = std::make_shared<Data::LevelPropertyBase>(std::move(deal));
    request.LevelCostByMode = {
        .LevelStartCost = 1000, .LevelWonReward = 2000, .WildCost = 10, .UndoCost = 1, .Plus5Cost = 10};
    request.PlayfieldExitStates = Resolve<MainMapPlayfieldExitStates>();
    request.LevelIndex = std::make_shared<CropLevelIndex>(CurrentLevel());
    for (auto powerUp : powerUps) request.StartLevelConfig.*powerUp = true;
    FindRunning<CoreMapState>(*RootController::Instance())
        ->DispatchEvent(ChangeStateEvent(
            StateMachineTools::Exit(Factory<RootPlayFieldState>(Runner->Game())).WithPayload(request)));
    PlayUntil("the intro", [this] { return LevelRunner() && World().hasPlayFieldUnfold(); });
  }

  PlayFieldEntity& Card(int index) const { return *GetEntityWithId(World(), index); }
  static Engine::Node& NodeOf(const PlayFieldEntity& card) { return card.cardView().View->Owner(); }
  auto Wallet() const { return Resolve<IRepository<IWalletDataPart>>()->Get(); }

  void WaitForStep(Data::PlayFieldUnfoldState step) {
    PlayUntil("a step of the intro", [&] { return World().playFieldUnfold().CurrentUnfoldState == step; });
  }
  /// Waits until the player may move, and no card does.
  void Rest() {
    auto moving = World().GetGroup(M::CardAnimationType);
    PlayUntil(
        "rest", [&] { return World().isRequestFinish() || (!World().isDisallowPlayerInput() && moving.IsEmpty()); },
        40);
    Play(0.3);
  }
  void TapCard(int index) { TapAt(NodeOf(Card(index))); }
  void Move(int index) {
    TapCard(index);
    REQUIRE(Card(index).hasPlayedCard());
    Rest();
  }
  void Undo() { TapAt(*Find("_undoPriceView")); }

  /// Every card that the rules have on the board is seen in its place, on the right side, and no other one is.
  void CheckBoardIsShown() {
    for (auto& card : World().GetGroup(M::PlayfieldCard)) {
      CAPTURE(card.CreationIndex());
      bool isLying = !card.hasPlayedCard() && !card.isHiddenCard();
      CHECK(card.isPresentVisuallyOnPlayfield() == isLying);
      if (card.isHiddenCard()) CHECK(!NodeOf(card).IsActive());
      if (!isLying) continue;
      CHECK(NodeOf(card).IsActive());
      CHECK(NodeOf(card).Scale().x == doctest::Approx(card.cardSize().Scale));
      CHECK(glm::distance(glm::vec2(NodeOf(card).Position()), card.cardPosition().Position) < 1);
      if (!card.isAlwaysShowFront()) CHECK(card.isCardFrontShowed() == card.isOpened());
    }
  }

  /// The events of this type that have reached the services, each with its fields.
  std::vector<OrderedMap<std::string, JsonText>> Sent(std::string_view type) {
    Resolve<IAnalyticsStream>()->Flush();
    Play(1);
    std::vector<OrderedMap<std::string, JsonText>> events;
    for (auto& event : Services.Noted().EventsOf(type))
      events.push_back(ParseJson<OrderedMap<std::string, JsonText>>(event.Json));
    return events;
  }

 private:
  static void FixValues(Data::LevelPropertyBase& deal) {
    for (auto* cards : {&deal.Playfield, &deal.Stack}) {
      for (auto& card : *cards) {
        card.Generated = true;
        card.GroupIndex = card.CardFace == Data::Cards::CardFaceType::NONE ? -1 : 0;
      }
    }
    std::ranges::reverse(deal.Stack);
    deal.Groups.resize(2);
    deal.SimulateBoundStack = deal.SimulateBoundPlayfield = -1;
    if (deal.RestoredBoneRewards) deal.BoneRewards = {deal.RestoredBoneRewards};
  }
};

}  // namespace Features::Playfield
