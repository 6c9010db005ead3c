#pragma once
#include <vector>

#include "ecs/components/Forward.h"
#include "engine/scene/Link.h"

// Views of a level that belong to no card, and the state of its presentation.

namespace Ecs::Components::Playfield::CodeBreaker::Visual {
struct CodeBreakerCloudsViewComponent {
  Engine::Link<PlayfieldViews::CodeBreaker::CodeBreakerCloudsView> Value;
};
struct CodeBreakerViewComponent {
  Engine::Link<PlayfieldViews::CodeBreaker::CodeBreakerView> Value;
};
}  // namespace Ecs::Components::Playfield::CodeBreaker::Visual

namespace Ecs::Components::Playfield::DiceQuest::View {
struct DiceQuestEnergyBarViewComponent {
  Engine::Link<PlayfieldViews::DiceQuestEnergyMeterView> Value;
};
}  // namespace Ecs::Components::Playfield::DiceQuest::View

namespace Ecs::Components::Playfield::GoldenGlade::Visual {
struct GoldenGladeMeterViewComponent {
  Engine::Link<PlayfieldViews::GoldenGladeMeterView> Value;
};
}  // namespace Ecs::Components::Playfield::GoldenGlade::Visual

namespace Ecs::Components::Playfield::LootCard {
struct GemsBasketViewComponent {
  Engine::Link<PlayfieldViews::GemsBasketView> View;
};
}  // namespace Ecs::Components::Playfield::LootCard

namespace Ecs::Components::Playfield::SamsTreat::View {
struct AnimatedBoneViewComponent {
  Engine::Link<PlayfieldViews::SamsTreat::AnimatedBoneView> View;
};
struct BoneRewardViewComponent {
  Engine::Link<PlayfieldViews::SamsTreat::SamsTreatRewardView> View;
};
struct SamsTreatBarViewComponent {
  Engine::Link<PlayfieldViews::SamsTreat::SamsTreatProgressBarView> View;
};
}  // namespace Ecs::Components::Playfield::SamsTreat::View

namespace Ecs::Components::Playfield::Views {
enum class StreakMeterState { PendingStreakReward, AcquiringReward, ChangingToNextStreakReward };

struct LadderCounterStateComponent {
  PlayfieldData::Ladder::LadderCounterState Value{};
};
/// The step of the intro; while it exists the player cannot play.
struct PlayFieldUnfoldComponent {
  PlayfieldData::PlayFieldUnfoldState CurrentUnfoldState{};
};
struct StreakMeterStateComponent {
  StreakMeterState Value{};
};
struct UnfoldStatesQueueComponent {
  std::vector<PlayfieldData::PlayFieldUnfoldState> StatesQueue;  // the next one first
};
}  // namespace Ecs::Components::Playfield::Views
