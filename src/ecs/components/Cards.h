#pragma once
#include <array>
#include <glm/vec2.hpp>
#include <vector>

#include "base/Object.h"
#include "ecs/components/Forward.h"

// What a card is and where it lies. Lengths are in board units.

namespace Ecs::Components::Playfield::Cards {

struct CardBackComponent {
  PlayfieldData::Cards::CardBackType CardBack{};
};
struct CardCornersComponent {
  Ref<const PlayfieldData::Cards::CardCorners> CardCorners;
};
struct CardSuitColorComponent {
  PlayfieldData::Cards::CardSuitColorType Value{};
};
struct ClassicCardComponent {
  PlayfieldData::Cards::CardFaceType CardFace{};
  PlayfieldData::Cards::CardSuitType CardSuit{};
};
struct ColorCardComponent {
  PlayfieldData::Cards::ColorCardType Value{};
};
struct ExtraStackCardComponent {
  int LinkedEntityCreationIndex = 0;  // of the card that brought it
  int Index = 0;
};
struct TestIdComponent {
  int Value = 0;
};
struct UnfoldCardTypeComponent {
  PlayfieldData::Cards::UnfoldCardType Value{};
};

namespace Addons {
/// Shows two values.
struct BigCardComponent {
  PlayfieldData::Cards::CardFaceType CardFace{};
  PlayfieldData::Cards::CardSuitType CardSuit{};
  PlayfieldData::Cards::CardFaceType CardFace2{};
  PlayfieldData::Cards::CardSuitType CardSuit2{};
};
}  // namespace Addons

namespace Common {
struct CardPositionComponent {
  glm::vec2 Position{0};  // of the centre
};
struct CardRotationComponent {
  float Angle = 0;  // radians
};
struct CardSizeComponent {
  glm::vec2 Size{0};
  float Scale = 0;
  float OuterCollisionMargin = 0;
  float InnerCollisionMargin = 0;
};
struct CardSortingOrderComponent {
  int Value = 0;  // higher lies on top
};
struct DepthOrderComponent {
  int Value = 0;
};
struct GroupPropertyIndexComponent {
  int Value = 0;
};
struct LeftBlockCardStepsComponent {
  int Value = 0;
};
struct LockedByCardsComponent {
  std::vector<int> EntitiesCreationIndex;
  void Recycle() { EntitiesCreationIndex.clear(); }
};
struct LocksCardsComponent {
  std::vector<int> EntitiesCreationIndex;
  void Recycle() { EntitiesCreationIndex.clear(); }
};
struct MaxStackWidthComponent {
  float Value = 0;
};
struct MaxVisibleStackCardsComponent {
  int Value = 0;
};
/// What could have been played when a stack card was drawn.
struct RequiredShakingCardsComponent {
  std::vector<int> EntitiesCreationIndex;
  void Recycle() { EntitiesCreationIndex.clear(); }
};
struct UnblockStepComponent {
  int IndexEntityWithBlockCard = 0;
};
struct VerticesComponent {
  std::array<glm::vec2, 8> Value{};
};
}  // namespace Common

namespace Reflection {
struct ReflectionCardComponent {
  PlayfieldData::Cards::CardFaceType CardFace{};
  PlayfieldData::Cards::CardSuitType CardSuit{};
};
}  // namespace Reflection

namespace Stack {
struct LeftStackCardsComponent {
  std::vector<int> LeftCardIndexes;
};
struct PlayedCardComponent {
  int StackCardIndex = 0;
  int OrderOnCurrentTrayCard = 0;
};
struct StackCardComponent {
  int Order = 0;  // 0 starts on the tray
};
}  // namespace Stack

}  // namespace Ecs::Components::Playfield::Cards

namespace Ecs::Components::Playfield::Tree {
struct TreeDepthComponent {
  int Value = 0;  // length of the longest chain of cards beneath this one
};
}  // namespace Ecs::Components::Playfield::Tree
