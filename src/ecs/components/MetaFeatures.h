#pragma once
#include "base/Object.h"
#include "ecs/components/Forward.h"

// What the events around the levels bring into one.

namespace Ecs::Components::Playfield::DecoCurrency {
struct CollectedDecoCurrencyComponent {
  int DecoCurrency = 0;
};
}  // namespace Ecs::Components::Playfield::DecoCurrency

namespace Ecs::Components::Playfield::DiceQuest {
struct DiceQuestEnergyComponent {
  int Count = 0;
};
struct DiceQuestStatsComponent {
  int DiceCollected = 0;
  int EnergyCollected = 0;
  int EnergyCardsCollected = 0;
};
struct RequestDiceQuestEffectEnergyViewComponent {
  int EnergyCount = 0;
};
}  // namespace Ecs::Components::Playfield::DiceQuest

namespace Ecs::Components::Playfield::GoldenGlade {
struct GoldenGladeChallengeCompletedRewardComponent {
  int Value = 0;  // credits
};
struct GoldenGladeChallengeProgressIndexComponent {
  int Value = 0;  // how many of the challenge's cards were played
};
struct GoldenGladeChallengeRulesComponent {
  Ref<const PlayfieldData::Challange::ChallengeProperty> Value;
};
}  // namespace Ecs::Components::Playfield::GoldenGlade

namespace Ecs::Components::Playfield::LootCard {
struct AccumulatedGemsBonusComponent {
  int Gems = 0;
  double Multiplier = 0;
};
struct AccumulatedGemsComponent {
  int Gems = 0;
};
struct AccumulatedGemsPromotionComponent {
  int Percentage = 0;
  int GemsCount = 0;
};
struct LootCardComponent {
  int Gems = 0;
};
}  // namespace Ecs::Components::Playfield::LootCard

namespace Ecs::Components::Playfield::Piggy {
struct PiggyInitialBalanceComponent {
  int Value = 0;
};
struct PiggyTargetBalanceComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::Piggy

namespace Ecs::Components::Playfield::Tournament {
struct TournamentAccumulatedPointsComponent {
  int Value = 0;
};
struct TournamentLuckyCardsCollectedComponent {
  int Value = 0;
};
struct TournamentModeMultiplierComponent {
  int Value = 0;
};
struct TournamentRewardComponent {
  int Points = 0;
};
}  // namespace Ecs::Components::Playfield::Tournament

namespace Ecs::Components::Playfield::WinStreak {
struct EnableStreakCarrotViewsComponent {
  int Value = 0;  // how many
};
struct RequestWinStreakWinAnimationComponent {
  int Value = 0;  // carrots
};
struct WinStreakProgressComponent {
  int Value = 0;  // carrots at the start of the level
};
}  // namespace Ecs::Components::Playfield::WinStreak
