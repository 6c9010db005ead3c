/*
 * Converts cards to type indices and back, compares and names their values, and works out the area
 * they cover. The functions keep no state, and faces are treated as numbers from 0 to kFaces - 1,
 * on which the index, the wrapping steps and the printed values all depend.
 */
#include "playfield/data/CardQueries.h"

#include "base/Log.h"

namespace Features::Playfield::Data::Extensions {

using namespace Cards;

constexpr int kFaces = int(CardFaceType::NUM_CARD_FACE_TYPES), kSuits = int(CardSuitType::NUM_CARD_SUIT_TYPES);

static bool IsFace(CardFaceType face) { return int(face) >= 0 && int(face) < kFaces; }

bool IsCardValid(const CardProperty& card) {
  return card.IsExtraCard() || (card.CardSuit != CardSuitType::NONE && card.CardFace != CardFaceType::NONE);
}

int GetCardTypeIndex(const CardProperty& card) {
  int extra = int(card.ExtraType), suit = int(card.CardSuit);
  // Extra cards are tested first because they may still carry a suit and a face. ADD_CARDS is 1
  // and gives 53.
  if (card.IsExtraCard()) {
    return extra >= 0 && extra < int(CardExtraType::NUM_CARD_EXTRA_TYPES) ? CardConstants::CountCardsInDeck + extra
                                                                          : -1;
  }
  return IsFace(card.CardFace) && suit >= 0 && suit < kSuits ? suit * kFaces + int(card.CardFace) : -1;
}

void SetCardType(CardProperty& card, int index) {
  bool isKnown = index >= 0 && index < CardConstants::CountCardsInDeckWExtraCards;
  if (isKnown && index >= CardConstants::CountCardsInDeck) {
    card.ExtraType = CardExtraType(index - CardConstants::CountCardsInDeck);
    return;
  }
  // Without this an earlier extra kind would stay and hide the new value from GetCardTypeIndex.
  // Index 31 then splits into suit 2 and face 5, as 2 * 13 + 5 is 31.
  card.ExtraType = CardExtraType::NONE;
  card.CardSuit = isKnown ? CardSuitType(index / kFaces) : CardSuitType::NONE;
  card.CardFace = isKnown ? CardFaceType(index % kFaces) : CardFaceType::NONE;
  if (!isKnown) {
    GetLogger<CardProperty>()->Error("SetCardType overflow CardConstants.CountCardsInDeckWExtraCards");
  }
}

CardFaceType GetCardFaceWithDelta(CardFaceType face, int delta) {
  if (!IsFace(face)) return face;
  // The remainder of a negative delta is negative, so kFaces is added before the last modulo. Face
  // 0 with delta -1 gives (0 - 1 + 13) % 13 = 12, and a delta of -14 gives the same.
  return CardFaceType((int(face) + delta % kFaces + kFaces) % kFaces);
}

bool IsMatchToPlay(CardFaceType original, CardFaceType compared) {
  if (original == CardFaceType::NONE) return compared == CardFaceType::NONE;
  // Equal faces don't match, and neither does a face with NONE.
  return compared == GetCardFaceWithDelta(original, 1) || compared == GetCardFaceWithDelta(original, -1);
}

CardSuitColorType GetColorFromSuit(CardSuitType suit) {
  switch (suit) {
    case CardSuitType::CLUBS:
    case CardSuitType::SPADES: return CardSuitColorType::BLACK;
    case CardSuitType::DIAMONDS:
    case CardSuitType::HEARTS: return CardSuitColorType::RED;
    default: return CardSuitColorType::NONE;
  }
}

CardSuitColorType GetColorFromColorCard(ColorCardType type, IRandom& random) {
  switch (type) {
    case ColorCardType::RANDOM: return random.Next(0, 2) == 0 ? CardSuitColorType::BLACK : CardSuitColorType::RED;
    case ColorCardType::BLACK: return CardSuitColorType::BLACK;
    case ColorCardType::RED: return CardSuitColorType::RED;
  }
  // Reached only by values outside the enum.
  return CardSuitColorType::NONE;
}

std::string GetStringValue(CardFaceType face) {
  switch (face) {
    case CardFaceType::ACE: return "A";
    case CardFaceType::JACK: return "J";
    case CardFaceType::QUEEN: return "Q";
    case CardFaceType::KING: return "K";
    default: return IsFace(face) ? std::to_string(int(face) + 1) : "undefined";
  }
}

Tools::MathUtilities::MathUtility::Corners CalcCorners(const CardProperty& card) {
  bool isBig = card.IsBigCard();
  glm::vec2 size = isBig ? BigCard::Size : ClassicCard::Size;
  float margin = isBig ? BigCard::OuterCollisionMargin : ClassicCard::OuterCollisionMargin;
  // The margin comes off the whole width and height once, not off each side: a classic card counts
  // as 176.9 by 276.9. BigCard::Size already includes its scale of 1.3.
  return Tools::MathUtilities::MathUtility::GetCorners(size - margin, card.Position, card.Angle);
}

void Include(CardCorners& box, std::span<const glm::vec2> points) {
  for (auto point : points) {
    // Minimum and maximum are both updated for each point, because a fresh box starts inverted and
    // its first point must set all four sides. Without points the box stays as it is.
    box.MinPosX = std::min(box.MinPosX, point.x);
    box.MaxPosX = std::max(box.MaxPosX, point.x);
    box.MinPosY = std::min(box.MinPosY, point.y);
    box.MaxPosY = std::max(box.MaxPosY, point.y);
  }
}

}  // namespace Features::Playfield::Data::Extensions
