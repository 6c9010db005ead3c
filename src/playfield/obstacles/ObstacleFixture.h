#pragma once
#include <doctest/doctest.h>

#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Obstacles.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/finish/LevelEndSystems.h"
#include "playfield/obstacles/ObstacleDeals.h"
#include "playfield/obstacles/ObstacleSystems.h"

namespace Features::Playfield {

/// For tests: a started level with the rules that its deal needs.
struct ObstacleFixture : BoosterFixture {
  explicit ObstacleFixture(Data::LevelPropertyBase deal) : BoosterFixture(std::move(deal)) {
    using enum EcsFeatures::PlayfieldFeature;
    Installers::InstallObstacleSystems(*Services);
    Installers::InstallLevelEndSystems(*Services);
    Deal->HasPlus5 = false;
    auto features = PlayfieldFeaturesByLevelProperty::GetByUsed(*Deal);
    for (auto* always : EcsFeatures::GetFeatures({CoreFeature, StarsFeature, WildCardFeature, FinishFeature}))
      features.push_back(always);
    Start({std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(
        OnlyFeatures(PlayfieldSystemsOrder::Logical(), features))});
  }

  /// Board cards by their places in the deal, each with all that follows it.
  void Play(std::initializer_list<int> cards) {
    for (int index : cards) {
      Tap(BoardCard(index));
      REQUIRE(BoardCard(index).hasPlayedCard());
      Settle();
      Tick();
    }
  }
};

}  // namespace Features::Playfield
