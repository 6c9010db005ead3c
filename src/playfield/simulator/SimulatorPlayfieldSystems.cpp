/*
 * Decides which systems a simulated game runs and in what order. The player's systems form one
 * setup and the rules another; the player comes first, so a tick answers its move with the rules.
 * The rules are the usual logical systems, cut down to the features that the level uses, a fixed
 * core, and what the arguments ask for.
 */
#include "playfield/simulator/SimulatorPlayfieldSystems.h"

#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/simulator/BestCardSystems.h"
#include "playfield/simulator/PrioritySystems.h"
#include "playfield/simulator/SessionSystems.h"

namespace Features::Playfield {

namespace Mouse {
// The name is enough to get the system's type, so its header isn't needed.
class CleanUpUnplayableCardByMouseSystem;
}

namespace Simulator {

std::vector<SystemType> SimulatorSessionFeature::GetSystemsTypes() const {
  using namespace Systems;
  using namespace Systems::PlayCard;
  using namespace Systems::PlayCard::BestFromPriority;
  using Common::Ecs::GetSystemType;
  // The order is the player's train of thought. Reflections get their value before cards are
  // sorted by priority, the priority stage settles the candidates before the best are picked, and
  // the Remove systems narrow these before the random draw. Drawing from the stack comes after the
  // attempts to play a card. The lists are emptied next, and the checks for being stuck and for
  // the end come last.
  return {
      GetSystemType<EmulateInTrayWildCardSystem>(),
      GetSystemType<MockupPricesSystem>(),
      GetSystemType<Mouse::CleanUpUnplayableCardByMouseSystem>(),
      GetSystemType<PlayAvailableReflectionCardSystem>(),
      GetSystemType<Priority::UpdatePriorityForBombSystem>(),
      GetSystemType<Priority::UpdatePriorityForScrollingSystem>(),
      GetSystemType<Priority::UpdatePriorityForValueChangerAndCodeBreakerCardSystem>(),
      GetSystemType<Priority::UpdatePriorityForSquirrelSystem>(),
      GetSystemType<Priority::UpdatePriorityForFrogSystem>(),
      GetSystemType<Priority::UpdatePriorityForBaseCardsSystem>(),
      GetSystemType<Priority::CleanUpPresentSpecialPlayableCardSystem>(),
      GetSystemType<Priority::PlayFirstPriorityCardSystem>(),
      GetSystemType<PlayFirstAvailableCardSystem>(),
      GetSystemType<PlayRandomAvailableCardSystem>(),
      GetSystemType<UpdateBest::UpdateBestCardsByStreaksSystem>(),
      GetSystemType<UpdateBest::UpdateBestCardsByOnlyDepthSystem>(),
      GetSystemType<RemoveBestCardsByDepthSystem>(),
      GetSystemType<RemoveBestCardsByColorSystem>(),
      GetSystemType<RemoveBestCardsByNotSuicideSystem>(),
      GetSystemType<PlayRandomFromBestCardsSystem>(),
      GetSystemType<TryPlayNextStackCardSystem>(),
      GetSystemType<Priority::CleanUpPriorityCardsSystem>(),
      GetSystemType<CleanUpAllBestCardsSystem>(),
      GetSystemType<CheckNoPlayableSystem>(),
      GetSystemType<EndSimulationSessionSystem>(),
  };
}

std::vector<Ref<Common::Ecs::EcsFeatureSetup>> SimulatorPlayfieldSystems::GetSystemSetups(
    const Data::LevelPropertyBase& level, const PlayfieldEcsSimulatorArgs& args) {
  using enum EcsFeatures::PlayfieldFeature;
  // Starts with what the level uses; the four features below are added for every level, whether it
  // names them or not.
  auto enabled = PlayfieldFeaturesByLevelProperty::GetByUsed(level);
  for (auto feature : {CoreFeature, WildCardFeature, FinishFeature, StreakFeature}) {
    enabled.push_back(&EcsFeatures::GetFeature(feature));
  }
  if (args.IsNeedSimulateWithReward) enabled.push_back(&EcsFeatures::GetFeature(RewardFeature));
  if (args.IsNeedSimulateWithStars) enabled.push_back(&EcsFeatures::GetFeature(StarsFeature));
  // The unwanted features are taken out before the enabled ones are picked. A level that uses
  // Plus5Feature therefore still plays without it: it is in the enabled list, but its systems are
  // already gone from the rules.
  auto rules = DisableFeatures(PlayfieldSystemsOrder::Logical(),
                               EcsFeatures::GetFeatures({UndoFeature, Plus5Feature, CornerWildCardFeature,
                                                         TournamentFeature, BoosterDiscountsFeature, LootCardFeature}));
  return {std::make_shared<SimulatorSessionFeature>(),
          std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(OnlyFeatures(rules, enabled))};
}

}  // namespace Simulator
}  // namespace Features::Playfield
