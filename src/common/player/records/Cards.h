#pragma once
#include "base/Fields.h"

// The values of playing cards, which records hold as well.

namespace Features::Playfield::Data::Cards {

enum class CardFaceType : int {
  NONE = -1,
  ACE,
  TWO,
  THREE,
  FOUR,
  FIVE,
  SIX,
  SEVEN,
  EIGHT,
  NINE,
  TEN,
  JACK,
  QUEEN,
  KING,
  NUM_CARD_FACE_TYPES
};
enum class CardSuitType : int { NONE = -1, CLUBS, DIAMONDS, HEARTS, SPADES, NUM_CARD_SUIT_TYPES };
enum class CardSuitColorType : int { NONE = -1, BLACK, RED, WILD, CARROT };

/// A face as the texts of levels have it: "2" to "10", or its name. Elsewhere digits are its number, and "2" is THREE.
const TypeInfo& CardFaceText();

/// A value that a card must have; what isn't set may be anything.
struct CardValue {
  CardSuitColorType CardColor = CardSuitColorType::NONE;
  CardSuitType CardSuit = CardSuitType::NONE;
  CardFaceType CardFace = CardFaceType::NONE;
  bool operator==(const CardValue&) const = default;
  static void Describe(Fields<CardValue>& f);
};

}  // namespace Features::Playfield::Data::Cards
