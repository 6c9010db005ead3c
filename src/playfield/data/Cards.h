#pragma once
#include <array>
#include <glm/vec2.hpp>
#include <limits>

#include "base/Fields.h"
#include "common/player/records/Cards.h"

// A card as a level's deal describes it. Positions are in board units with y upwards, angles in radians.

namespace Features::Playfield::Data::Cards {

enum class CardBackType : int {
  NONE = -1,
  DEFAULT,
  WILD,
  CHECKPOINT,
  REMOVE_PLAYABLES,
  WILD_FRONT,
  LILY,
  SURPRISE,
  MOUSE,
  ADD_CARDS,
  CARROT,
};
enum class CardExtraType : int { NONE = -1, WILD, ADD_CARDS, REMOVE_PLAYABLES, COLOR_CARD, NUM_CARD_EXTRA_TYPES };
enum class CardAddonType : int {
  NONE,
  CHANGER,
  SUICIDE,  // a bomb
  SQUIRREL,
  NUT,
  LILY,
  FROG,
  SURPRISE,
  MOUSE,
  CHEESE,
  REFLECTION,
};
enum class CardChangerType : int { NONE, FACE_INC, FACE_DEC, SUIT_INC };
enum class ColorCardType : int { RANDOM, BLACK, RED };
enum class SurpriseType : int { WILD, ADD_CARDS, COLOR_CARD, VALUE_CHANGER, SUICIDE, REFLECTION, NUM_SURPRISE_TYPE };
enum class SurpriseStrategy : int { RANDOM, FIXED, POSITIVE, NEGATIVE };

struct CardConstants {
  static constexpr int CountCardsInDeck = 52;
  static constexpr int CountCardsInDeckWExtraCards = CountCardsInDeck + int(CardExtraType::NUM_CARD_EXTRA_TYPES);
};

struct CardProperty {
  std::int32_t UID = 0;
  std::int32_t GroupIndex = -1;  ///< of its generation group; -1: none
  bool Generated = false;        ///< its value is settled
  CardBackType CardBack = CardBackType::DEFAULT;
  CardSuitType CardSuit = CardSuitType::NONE;
  CardFaceType CardFace = CardFaceType::NONE;
  CardSuitType CardSuit2 = CardSuitType::NONE;  ///< with CardFace2 the second value of a big card
  CardFaceType CardFace2 = CardFaceType::NONE;
  CardExtraType ExtraType = CardExtraType::NONE;
  CardAddonType AddonType = CardAddonType::NONE;
  std::int32_t NumberOfCardsToAdd = 0;
  std::int32_t FrogQuality = 1;  ///< how much a lily attracts the frog
  Cards::SurpriseType SurpriseType{};
  Cards::SurpriseStrategy SurpriseStrategy{};
  Cards::ColorCardType ColorCardType{};
  std::int32_t StackOrder = 0;     ///< of a card made during play; in memory only
  std::int32_t NumberOfMoves = 0;  ///< until its bomb explodes
  Cards::CardChangerType CardChangerType{};
  std::int32_t ConnectedCardIndex = -1;  ///< the board card at the other end of its rope; -1: no rope
  float RopeLengthFactor = 1;
  bool ShowFront = false;  ///< from the start and always
  glm::vec2 Position{0};   ///< of the centre
  float Angle = 0;

  bool HasSquirrel() const { return AddonType == CardAddonType::SQUIRREL; }
  bool HasNut() const { return AddonType == CardAddonType::NUT; }
  bool HasMouse() const { return AddonType == CardAddonType::MOUSE; }
  bool HasCheese() const { return AddonType == CardAddonType::CHEESE; }
  bool HasFrog() const { return AddonType == CardAddonType::FROG; }
  bool HasLily() const { return AddonType == CardAddonType::LILY; }
  bool HasReflectionCard() const { return AddonType == CardAddonType::REFLECTION; }
  bool IsSurpriseCard() const { return AddonType == CardAddonType::SURPRISE || CardBack == CardBackType::SURPRISE; }
  bool IsExtraCard() const { return ExtraType != CardExtraType::NONE; }
  bool IsColorCard() const { return ExtraType == CardExtraType::COLOR_CARD; }
  bool IsBigCard() const;

  static void Describe(Fields<CardProperty>& f);
};

// How large cards are. The margins take off what a picture shows beyond the card's outline.
struct ClassicCard {
  static constexpr glm::vec2 Size{180, 280};
  static constexpr float Scale = 1;
  static constexpr float OuterCollisionMargin = 3.1f, InnerCollisionMargin = 20.1f;
};
struct BigCard {
  static constexpr glm::vec2 Size{234, 364};
  static constexpr float Scale = 1.3f;
  static constexpr float OuterCollisionMargin = 5.1f, InnerCollisionMargin = 24.1f;
};

/// A box that grows with the points it takes in.
struct CardCorners {
  float MinPosX = std::numeric_limits<float>::max(), MaxPosX = std::numeric_limits<float>::lowest();
  float MinPosY = std::numeric_limits<float>::max(), MaxPosY = std::numeric_limits<float>::lowest();
  std::array<glm::vec2, 4> Corners{};
};

}  // namespace Features::Playfield::Data::Cards
