#pragma once
#include "ecs/components/Boosters.h"
#include "ecs/components/Finish.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/boosters/Streaks.h"
#include "playfield/boosters/presentation/BoosterPresentation.h"
#include "playfield/core/LevelRewards.h"
#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/core/StackPlaces.h"
#include "playfield/data/PlayfieldConstants.h"
#include "playfield/obstacles/presentation/ObstaclePresentation.h"
#include "playfield/views/boosters/ExtraWildCardHolderView.h"
#include "presentation/windows/UIView.h"
#include "presentation/windows/info/InfoViews.h"
#include "tests/LevelScene.h"

namespace Features::Playfield {

/// For tests: a level after its intro, with the boosters and all that its deal needs.
struct BoosterScene : LevelScene {
  explicit BoosterScene(Data::LevelPropertyBase deal, Engine::vec2 screen = {1280, 720})
      : LevelScene(deal, screen, FeaturesOf(deal), Install) {
    WaitForIntro();
  }
  static EcsBusinessFeatures FeaturesOf(Data::LevelPropertyBase deal) {
    deal.HasPlus5 = false;
    auto features = PlayfieldFeaturesByLevelProperty::GetByUsed(deal);
    features.push_back(&EcsFeatures::GetFeature(EcsFeatures::PlayfieldFeature::StreakFeature));
    return features;
  }
  static void Install(Container& services) {
    using Common::IRepository;
    services.Bind(std::make_shared<HeldRecord<Common::CropDataPart>>()).As<IRepository<Common::CropDataPart>>();
    services.Bind(std::make_shared<HeldRecord<Common::WalletDataPart>>()).As<IRepository<Common::WalletDataPart>>();
    services.Bind<CardGenerator::PlayfieldCardGenerator>().As<CardGenerator::ICardGenerator>().Single();
    services.Unbind<Common::IFinanceProcessor>();
    auto purse = std::make_shared<CountedPurse>();
    purse->Granted[Common::RewardSkuId::Credits] = 1'000'000;
    services.Bind(purse).As<Common::IFinanceProcessor>();
    services.Bind(std::make_shared<HeldRecord<Common::ITutorialDataPart>>())
        .As<IRepository<Common::ITutorialDataPart>>();
    Installers::InstallBoosterPresentation(services);
    Installers::InstallObstaclePresentation(services);
  }
  void TapUndo() { Tap(Canvas->UndoPriceView().Button().Owner()); }
  void TapWild() { Tap(Canvas->ExtraWildCardHolder().Owner()); }

  /// Once nothing moves any more, all that is seen is what the rules say.
  void CheckViewsAtRest() {
    using M = PlayFieldMatcher;
    auto& world = World();
    for (int quiet = 0, frames = 0; quiet < 70; Step()) {
      REQUIRE(++frames < 3000);
      bool isBusy = !world.GetGroup(M::CardAnimationType).IsEmpty() || world.hasStreakMeterState() ||
                    world.isDisallowPlayerInput() || world.isScrollInProgress() || world.hasLadderCounterState();
      quiet = isBusy ? 0 : quiet + 1;
    }
    auto& stack = Canvas->StackTransform();
    for (auto& card : world.GetGroup(M::CardView)) {
      CAPTURE(card.CreationIndex());
      bool isSeen = !card.isHiddenCard() && (!card.hasPlayedCard() || card.isTrayCard());
      if (!card.hasPlayedCard() || isSeen) REQUIRE(NodeOf(card).IsActive() == isSeen);
      if (!isSeen) continue;
      auto place = Canvas->ExtraWildCardHolder().Owner().WorldPosition();
      if (card.isTrayCard()) {
        place = Canvas->TrayTransform().WorldPosition();
      } else if (card.isPlayfieldCard()) {
        place = Canvas->PlayfieldTransform().ToWorld({card.cardPosition().Position, 0});
      } else if (card.hasStackCard()) {
        int before = card.stackCard().Order - world.trayCardEntity()->playedCard().StackCardIndex - 1;
        place = stack.ToWorld(Extensions::GetCardPositionInStack(
            before, stack, Data::Constants::PlayfieldConstants::StackOffset, world.maxStackWidth().Value));
      }
      REQUIRE(glm::distance(NodeOf(card).WorldPosition(), place) < 1);
      bool isFaceUp = card.isTrayCard() || card.isOpened() || card.isAlwaysShowFront();
      REQUIRE(std::cos(card.cardView().View->VirtualRealAngle().y) == doctest::Approx(isFaceUp ? 1 : -1));
    }
    CHECK(Extensions::StreaksCountVisual(world) == Extensions::StreaksCount(world));
    CHECK(Extensions::StarPointsVisual(world) == Extensions::StarPoints(world));
    CHECK(Credits->Shown == Extensions::PlayedPlayfieldCardReward(world) + Extensions::StreakCreditsReward(world));
    CHECK(Canvas->UndoPriceView().View().IsVisible() == !world.GetGroup(M::UndoStep).IsEmpty());
  }
};

}  // namespace Features::Playfield
