#pragma once
#include "framework/systems/EcsBusinessFeature.h"
#include "framework/systems/EcsNames.h"

namespace Features::Playfield {

using Common::Ecs::FeaturePresets::EcsBusinessFeature;
using Common::Ecs::FeaturePresets::EcsBusinessFeatures;

namespace EcsFeatures {
/// What a level has or lacks as a whole. Systems.inc says which systems belong to each.
enum class PlayfieldFeature {
  CoreFeature,
  StarsFeature,
  RewardFeature,
  HelpingHandFeature,
  UnfoldVisualFeature,
  SetCardVisualFeature,
  MissStepVisualEcsFeature,
  PlayfieldMusicFeature,
  TransactionParticlesFeature,
  FinishFeature,
  ProposeFinishLevelFeature,
  PlayfieldEventFeature,
  StreakFeature,
  BoosterDiscountsFeature,
  UndoFeature,
  Plus5Feature,
  CornerWildCardFeature,
  AddNCardsFeature,
  WildCardFeature,
  SurpriseCardsFeature,
  BombFeature,
  ValueChangerFeature,
  ReflectionFeature,
  CodeBreakerFeature,
  LadderFeature,
  ScrollingFeature,
  ScrollCoreFeature,
  RopesFeature,
  MouseFeature,
  SquirrelFeature,
  FrogFeature,
  SamsTreatFeature,
  RemoveBombsFeature,
  RemoveCodeBreakersFeature,
  RemoveValueChangerFeature,
  WildDropFeature,
  SliceCardFeature,
  WindmillFeature,
  LootCardFeature,
  WinStreakFeature,
  GoldenGladeFeature,
  TournamentFeature,
  DiceQuestFeature,
  DecoCurrencyFeature,
  PiggyFeature,
  MissionsFeature,
  Count
};

/// The one object of this feature.
const EcsBusinessFeature& GetFeature(PlayfieldFeature feature);
/// The same of several, for DisableFeatures and OnlyFeatures.
EcsBusinessFeatures GetFeatures(std::initializer_list<PlayfieldFeature> features);
}  // namespace EcsFeatures

/// Every system of a level in its fixed order. A level takes out those of the features that it does not use.
struct PlayfieldSystemsOrder {
  static const std::vector<SystemType>& Root();
  /// The rules, without what shows them, sends events or counts missions.
  static const std::vector<SystemType>& Logical();
};

}  // namespace Features::Playfield
