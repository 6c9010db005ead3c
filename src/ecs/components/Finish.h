#pragma once
#include <glm/vec3.hpp>

#include "base/Object.h"
#include "ecs/components/Forward.h"

// How a level ends: rewards, stars, and what helps or judges the player on the way. Amounts are credits.

namespace Ecs::Components::Playfield::Finish {
// These two stand on each card left in the stack, though they are marked unique: ask the cards, not the context.
struct CreditRewardPlayfieldComponent {
  int Value = 0;
};
struct CreditsRewardMultiplierPlayfieldComponent {
  int Value = 0;
};
struct FlyoutPositionComponent {
  glm::vec3 Position{0};
};
struct PlayfieldExplosionTypeComponent {
  PlayfieldData::PlayfieldExplosionType Value{};
};
}  // namespace Ecs::Components::Playfield::Finish

namespace Ecs::Components::Playfield::HelpingHand {
struct HelpingHandCounterComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::HelpingHand

namespace Ecs::Components::Playfield::Prices {
struct PriceWithoutDiscountComponent {
  Ref<Finance::IPrice> Value;
};
}  // namespace Ecs::Components::Playfield::Prices

namespace Ecs::Components::Playfield::Rewards {
struct CollectedCreditsRewardComponent {
  int Value = 0;
};
struct DoubleCreditsRewardComponent {
  int Value = 0;
};
struct LevelClearedRewardComponent {
  int Value = 0;
};
struct PlayedCardRewardComponent {
  int Value = 0;
};
struct RequestPlayedCardRewardComponent {
  int Value = 0;
};
struct RewardComponent {
  int Value = 0;
};
struct StreakTreasureRewardComponent {
  int Value = 0;
};
struct UnplayedStackCardRewardComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::Rewards

namespace Ecs::Components::Playfield::Stars {
struct CountPlayedPlayfieldCardsComponent {
  int Value = 0;
};
struct CountPlayedStackCardsComponent {
  int Value = 0;
};
struct CountPlayfieldCardsComponent {
  int Value = 0;
};
struct RequestStarPointsStreakReward {
  int Value = 0;
};
/// Shares of the level's full score.
struct StarLimitsComponent {
  float Star1 = 0;
  float Star2 = 0;
  float Star3 = 0;
};
struct StarLogicConfigurationComponent {
  Ref<const PlayfieldData::Stars::StarLogicConfiguration> Value;
};
struct StarPointsComponent {
  float Value = 0;
};
struct StarPointsVisualComponent {
  float Value = 0;
};
struct StarsGainedComponent {
  int Value = 0;
};
struct StreakStarPointsComponent {
  int Value = 0;
};
struct StreakStarPointsVisualComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::Stars
