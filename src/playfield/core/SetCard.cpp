/*
 * Turns a card's record into components and flags on its entity, and settles in the record what a
 * surprise card becomes. SetCard writes the identifiers, then the back, then the front; the two
 * halves can also be called by themselves, as they take their values from the record alone. For a
 * surprise, ApplySurpriseCardProperty and GenerateRandomSurprise have to change the record before
 * SetCardFront reads it.
 */
#include "playfield/core/SetCard.h"

#include "base/Log.h"
#include "common/random/WeightedPick.h"
#include "ecs/PlayField.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Cards.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/SpecialCards.h"

namespace Features::Playfield::Extensions {

using namespace Data::Cards;

// The first rule that fits wins. Surprise comes first so that a card which has turned into a
// changer or a bomb still gets the surprise back: by then only CardBack says SURPRISE. A wild card
// whose record says DEFAULT gets WILD, while WILD_FRONT is kept.
static CardBackType BackOf(const CardProperty& property) {
  if (property.IsSurpriseCard()) return CardBackType::SURPRISE;
  if (property.HasLily() || property.HasFrog()) return CardBackType::LILY;
  if (property.ExtraType == CardExtraType::WILD && property.CardBack != CardBackType::WILD_FRONT) {
    return CardBackType::WILD;
  }
  return property.CardBack;
}

// Big cards show two values; some cards have none.
static void AddFace(PlayFieldEntity& card, const CardProperty& property) {
  if (property.CardFace2 != CardFaceType::NONE) {
    card.AddBigCard(property.CardFace, property.CardSuit, property.CardFace2, property.CardSuit2);
  } else if (property.CardFace != CardFaceType::NONE) {
    card.AddClassicCard(property.CardFace, property.CardSuit);
  } else {
    return;
  }
  // A big card takes its colour from its first suit. A card without a face has returned by now and
  // gets no colour at all.
  card.AddCardSuitColor(Data::Extensions::GetColorFromSuit(property.CardSuit));
}

static void AddExtraOrFace(PlayFieldEntity& card, const CardProperty& property) {
  if (!property.IsExtraCard()) return AddFace(card, property);
  card.isExtraCard(true);
  switch (property.ExtraType) {
    case CardExtraType::WILD: return card.isWildCard(true);
    case CardExtraType::ADD_CARDS: return card.AddAddNCard(property.NumberOfCardsToAdd);
    case CardExtraType::REMOVE_PLAYABLES: return card.isWindmillCard(true);
    case CardExtraType::COLOR_CARD: return card.AddColorCard(property.ColorCardType);
    // NONE can't get here, because IsExtraCard has already sent it to AddFace. It is listed so
    // that just values outside the enum reach the throw below.
    case CardExtraType::NONE:
    case CardExtraType::NUM_CARD_EXTRA_TYPES: return;
  }
  throw ArgumentOutOfRange("ExtraType", ToText(property.ExtraType));
}

void SetCard(PlayFieldEntity& card, const CardProperty& property) {
  card.AddTestId(property.UID);
  card.AddGroupPropertyIndex(property.GroupIndex);
  SetCardBack(card, property);
  SetCardFront(card, property);
}

void SetCardBack(PlayFieldEntity& card, const CardProperty& property) {
  auto back = BackOf(property);
  // The entity's back and its two flags stay as they were, and SetCard still goes on to the front.
  if (back == CardBackType::NONE) return GetLogger<PlayFieldEntity>()->Error("Card back is none!");
  // Both flags are written as true or false, so setting another back also clears what the last one
  // had set.
  card.isSurpriseCard(back == CardBackType::SURPRISE);
  card.isCarrotCard(back == CardBackType::CARROT);
  card.AddCardBack(back);
}

void SetCardFront(PlayFieldEntity& card, const CardProperty& property) {
  switch (property.AddonType) {
    case CardAddonType::NONE:
      AddExtraOrFace(card, property);
      // Extra cards without an addon count as normal too. A surprise also goes through
      // AddExtraOrFace but doesn't get this flag.
      card.isNormalCard(true);
      return;
    case CardAddonType::CHANGER:
      // Face and changer are tested apart, so a record may bring one without the other.
      if (property.CardFace != CardFaceType::NONE) card.AddClassicCard(property.CardFace, property.CardSuit);
      if (property.CardChangerType != CardChangerType::NONE) card.AddValueChanger(property.CardChangerType);
      return;
    case CardAddonType::SUICIDE:
      AddFace(card, property);
      card.AddBomb(property.NumberOfMoves, property.NumberOfMoves);
      return;
    case CardAddonType::SQUIRREL:
      card.isSquirrel(true);
      card.isAlwaysShowFront(true);
      return;
    case CardAddonType::NUT:
      AddFace(card, property);
      card.isNut(true);
      return;
    // A frog's card is a lily with the jump-in preference set; the rest is the same for both.
    case CardAddonType::LILY:
    case CardAddonType::FROG:
      AddFace(card, property);
      card.isLily(true);
      card.isPreferredLilyForJumpIn(property.HasFrog());
      card.AddFrogAttractiveness(property.FrogQuality);
      return;
    case CardAddonType::SURPRISE: return AddExtraOrFace(card, property);
    case CardAddonType::MOUSE:
      card.isMouse(true);
      card.isAlwaysShowFront(true);
      return;
    case CardAddonType::CHEESE:
      card.isCheese(true);
      card.isDealOutsideCard(true);
      return;
    case CardAddonType::REFLECTION: return card.AddReflectionCard(CardFaceType::NONE, CardSuitType::NONE);
  }
  throw ArgumentOutOfRange("AddonType", ToText(property.AddonType));
}

void ApplySurpriseCardProperty(CardProperty& property) {
  // The position in this table is the value of SurpriseType, so the two must keep the same order.
  // VALUE_CHANGER is 3, for example, and picks CHANGER without an extra type. The first three stay
  // SURPRISE, which lets SetCardFront reach their extra type.
  static constexpr std::pair<CardAddonType, CardExtraType> kinds[] = {
      {CardAddonType::SURPRISE, CardExtraType::WILD},       {CardAddonType::SURPRISE, CardExtraType::ADD_CARDS},
      {CardAddonType::SURPRISE, CardExtraType::COLOR_CARD}, {CardAddonType::CHANGER, CardExtraType::NONE},
      {CardAddonType::SUICIDE, CardExtraType::NONE},        {CardAddonType::REFLECTION, CardExtraType::NONE}};
  property.CardBack = CardBackType::SURPRISE;
  // The cast makes a negative value huge, so one comparison catches both ends. NUM_SURPRISE_TYPE
  // is 6 and fails as well.
  auto kind = size_t(property.SurpriseType);
  if (kind >= std::size(kinds)) throw ArgumentOutOfRange("SurpriseType", ToText(property.SurpriseType));
  std::tie(property.AddonType, property.ExtraType) = kinds[kind];
}

void GenerateRandomSurprise(CardProperty& property, const Data::Surprise::SurpriseCards& configuration,
                            IRandom& random) {
  // Only the field that the kind needs is written. WILD and REFLECTION need none and leave the
  // random source untouched.
  switch (property.SurpriseType) {
    case SurpriseType::ADD_CARDS:
      property.NumberOfCardsToAdd = random.Next(configuration.MinCardsToAdd, configuration.MaxCardsToAdd);
      return;
    case SurpriseType::COLOR_CARD:
      property.ColorCardType = Common::NextBool(random) ? ColorCardType::BLACK : ColorCardType::RED;
      return;
    case SurpriseType::VALUE_CHANGER:
      property.CardChangerType = Common::NextBool(random) ? CardChangerType::FACE_INC : CardChangerType::FACE_DEC;
      return;
    case SurpriseType::SUICIDE:
      property.NumberOfMoves = random.Next(configuration.MinBombMoves, configuration.MaxBombMoves);
      return;
    default: return;
  }
}

}  // namespace Features::Playfield::Extensions
