#pragma once
#include <glm/vec3.hpp>
#include <utility>
#include <vector>

#include "ecs/components/Forward.h"

// What cards carry besides their value, and the animals among them.

namespace Ecs::Components::Playfield::Cards::AddNCards {
struct AddNCardComponent {
  int CountExtraCards = 0;
};
struct RequestPlayAddNCardExtraCardAnimationComponent {
  int Index = 0;  // among the added cards
  glm::vec3 StartPosition{0};
};
}  // namespace Ecs::Components::Playfield::Cards::AddNCards

namespace Ecs::Components::Playfield::Cards::Addons {

namespace Bomb {
struct BombComponent {
  int MovesCountFromConfig = 0;
  int LeftMovesToExplode = 0;
};
}  // namespace Bomb

namespace Frog {
struct FrogJumpsCountComponent {
  int Value = 0;
};
struct FrogJumpTargetsComponent {
  std::vector<int> Value;  // ids of lily cards
  void Recycle() { Value.clear(); }
};
struct FrogPointsComponent {
  int Current = 0;
  int Goal = 0;
};
struct FrogStrategyComponent {
  PlayfieldData::Frog::FrogStrategyType Value{};
};
/// Points for each board card played.
struct PlayfieldCardFrogPointsComponent {
  int Value = 0;
};
/// Points for each stack card drawn.
struct StackCardFrogPointsComponent {
  int Value = 0;
};
namespace States {
struct FrogStateComponent {
  PlayfieldData::Frog::FrogState Value{};
};
}  // namespace States
}  // namespace Frog

namespace Lily {
struct FrogAttractivenessComponent {
  int Value = 0;
};
}  // namespace Lily

namespace Ropes {
struct ConnectedCardIdComponent {
  int Value = 0;
};
/// Stands on the rope's own entity.
struct RopeCardIdsComponent {
  std::pair<int, int> Value{};
};
struct RopeLengthFactorComponent {
  float Value = 0;
};
}  // namespace Ropes

namespace ValueChanger {
struct ValueChangerComponent {
  PlayfieldData::Cards::CardChangerType ChangerType{};
};
}  // namespace ValueChanger

}  // namespace Ecs::Components::Playfield::Cards::Addons
