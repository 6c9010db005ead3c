/*
 * Holds the parts of the card record that need more than a line: the test for a big card and the
 * list that ties field names to members.
 */
#include "playfield/data/Cards.h"

#include "playfield/data/LevelText.h"

namespace Features::Playfield::Data::Cards {

bool CardProperty::IsBigCard() const {
  // Both values must be complete, suit and face alike, and an extra type rules a big card out even
  // then.
  return CardSuit != CardSuitType::NONE && CardFace != CardFaceType::NONE && CardSuit2 != CardSuitType::NONE &&
         CardFace2 != CardFaceType::NONE && !IsExtraCard();
}

// A new member of the record has to be listed here to be part of the description. StackOrder is
// left out because it lives in memory only.
void CardProperty::Describe(Fields<CardProperty>& f) {
  f("UID", &CardProperty::UID);
  f("GroupIndex", &CardProperty::GroupIndex);
  f("Generated", &CardProperty::Generated);
  // Backs, faces and the position name their own text converter, while the other enums go through
  // AddByName.
  f("CardBack", &CardProperty::CardBack).As(CardBackText());
  AddByName(f, "CardSuit", &CardProperty::CardSuit);
  f("CardFace", &CardProperty::CardFace).As(CardFaceText());
  AddByName(f, "CardSuit2", &CardProperty::CardSuit2);
  f("CardFace2", &CardProperty::CardFace2).As(CardFaceText());
  AddByName(f, "ExtraType", &CardProperty::ExtraType);
  AddByName(f, "AddonType", &CardProperty::AddonType);
  f("NumberOfCardsToAdd", &CardProperty::NumberOfCardsToAdd);
  f("FrogQuality", &CardProperty::FrogQuality);
  AddByName(f, "SurpriseType", &CardProperty::SurpriseType);
  AddByName(f, "SurpriseStrategy", &CardProperty::SurpriseStrategy);
  AddByName(f, "ColorCardType", &CardProperty::ColorCardType);
  f("NumberOfMoves", &CardProperty::NumberOfMoves);
  AddByName(f, "CardChangerType", &CardProperty::CardChangerType);
  f("ConnectedCardIndex", &CardProperty::ConnectedCardIndex);
  f("RopeLengthFactor", &CardProperty::RopeLengthFactor);
  f("ShowFront", &CardProperty::ShowFront);
  f("Position", &CardProperty::Position).As(PositionText());
  f("Angle", &CardProperty::Angle);
}

}  // namespace Features::Playfield::Data::Cards
