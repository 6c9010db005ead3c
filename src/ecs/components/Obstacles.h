#pragma once
#include <glm/vec2.hpp>
#include <vector>

#include "base/Object.h"
#include "ecs/components/Forward.h"

// Code breakers, ladders, scrolling boards and the dog's treat. Positions are in board units.

namespace Ecs::Components::Playfield::CodeBreaker {
struct CodeBreakerComponent {
  PlayfieldData::CodeBreaker::DirectionType Direction{};  // the side of the board that it closes
};
/// Holds for each value of the code the card that broke it, or -1.
struct CodeBreakerElementBreakingCardsIdsComponent {
  std::vector<int> Value;
  void Recycle() { Value.clear(); }
};
struct CodeBreakerValuesComponent {
  Ref<const std::vector<PlayfieldData::Cards::CardValue>> Value;
};
}  // namespace Ecs::Components::Playfield::CodeBreaker

namespace Ecs::Components::Playfield::Ladder {
struct LeftLaddersOnCurrentPageComponent {
  int LeftLadders = 0;
};
struct LeftPagesOnLadderScrollComponent {
  int LeftPages = 0;  // the current one included
};
}  // namespace Ecs::Components::Playfield::Ladder

namespace Ecs::Components::Playfield::SamsTreat {
struct BonesCollectedCountComponent {
  int Value = 0;
};
struct BonesRewardComponent {
  Finance::RewardType Type{};
  int Quantity = 0;
  int BonesCount = 0;  // needed, besides those of the rewards below
};
struct BonesRewardPositionComponent {
  PlayfieldData::SamsTreat::BonesRewardPosition Value{};
};
}  // namespace Ecs::Components::Playfield::SamsTreat

namespace Ecs::Components::Playfield::Scroll {
struct BorderPlayfieldComponent {
  Ref<PlayfieldData::Scroll::BorderPlayfieldData> Value;  // one for the level, recomputed in place
};
struct ScrollDirectionComponent {
  int Value = 0;  // 1 or -1; 0: the board does not scroll sideways
};
struct ScrollLadderMaxPageIndexComponent {
  int Value = 0;
};
struct ScrollPlayfieldEndPositionComponent {
  glm::vec2 Value{0};
};
struct ScrollPlayfieldPositionComponent {
  glm::vec2 Value{0};
};
/// Where the board will be: the rules see the cards around it.
struct ScrollPlayfieldRecentPositionComponent {
  glm::vec2 Value{0};
};
}  // namespace Ecs::Components::Playfield::Scroll
