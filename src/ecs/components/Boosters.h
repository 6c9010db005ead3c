#pragma once
#include <glm/vec3.hpp>
#include <vector>

#include "base/Object.h"
#include "ecs/Entity.h"
#include "ecs/components/Forward.h"

// Undo, streaks, and what the player can buy in a level.

class PlayFieldEntity;

namespace Ecs::Components::Playfield::BoosterDiscount {
/// The discounts are percents of the price in credits.
struct BoosterDiscountsConfigComponent {
  int WildDiscount = 0;
  int UndoDiscount = 0;
  int Plus5Discount = 0;
};
}  // namespace Ecs::Components::Playfield::BoosterDiscount

namespace Ecs::Components::Playfield::Extras::Wild {
struct CornerWildPriceComponent {
  Ref<Finance::IPrice> Value;
};
struct UsedCornerWildCardCountComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::Extras::Wild

namespace Ecs::Components::Playfield::Plus5 {
struct Plus5PriceComponent {
  Ref<Finance::IPrice> Value;
};
struct UsedPlus5CountComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::Plus5

namespace Ecs::Components::Playfield::Streak {
struct PlayedPlayfieldCardsInARow {
  int Value = 0;
};
struct StreakCardComponent {
  int StreakCount = 0;  // number of the streak, from 0 on
};
struct StreakCardRewardComponent {
  int StreakIndex = 0;
  int Multiplier = 0;
};
struct StreakCreditsRewardComponent {
  int Value = 0;
};
struct StreakPropertiesComponent {
  Ref<const std::vector<PlayfieldData::Streaks::StreakElementProperty>> Value;
};
struct StreaksCountComponent {
  int Value = 0;
};
struct StreaksCountVisualComponent {
  int Value = 0;
};
}  // namespace Ecs::Components::Playfield::Streak

namespace Ecs::Components::Playfield::Undo {

namespace Actions {
/// What the step cost or brought: one of the two.
struct UndoFinanceComponent {
  int StepIndex = 0;
  Ref<Finance::IPrice> Price;
  Ref<Finance::IReward> Reward;
};
struct UndoMoveComponent {
  glm::vec3 StartPosition{0};
};
}  // namespace Actions

struct NextUndoStepBatchComponent {
  int Value = 0;
};
struct NextUndoStepIndexComponent {
  int Index = 0;
};
/// Puts one component of an entity back, or takes it away.
struct UndoComponentToPreviousStateComponent {
  ::Common::Ecs::EntityRef<PlayFieldEntity> TargetEntity;
  int ComponentIndex = 0;
  ::Common::Ecs::EntityRef<PlayFieldEntity> Component;  // an undo copy with this one kind, or without it
};
struct UndoStepBatchIndexComponent {
  int Index = 0;
};
/// Puts a whole entity back.
struct UndoStepComponent {
  ::Common::Ecs::EntityRef<PlayFieldEntity> PreviousEntityState;  // an undo copy
  ::Common::Ecs::EntityRef<PlayFieldEntity> TargetEntity;
};
struct UndoStepIndexComponent {
  int Value = 0;
};
struct UsedUndoCountComponent {
  int Value = 0;
};
struct UseUndoPriceComponent {
  Ref<Finance::IPrice> Value;
};

}  // namespace Ecs::Components::Playfield::Undo
