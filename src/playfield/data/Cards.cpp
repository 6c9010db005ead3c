#include "playfield/data/Cards.h"

#include "playfield/data/LevelText.h"

namespace Features::Playfield::Data::Cards {

bool CardProperty::IsBigCard() const {
  return CardSuit != CardSuitType::NONE && CardFace != CardFaceType::NONE && CardSuit2 != CardSuitType::NONE &&
         CardFace2 != CardFaceType::NONE && !IsExtraCard();
}

void CardProperty::Describe(Fields<CardProperty>& f) {
  f("UID", &CardProperty::UID);
  f("GroupIndex", &CardProperty::GroupIndex);
  f("Generated", &CardProperty::Generated);
  f("CardBack", &CardProperty::CardBack).As(CardBackText());
  Named(f, "CardSuit", &CardProperty::CardSuit);
  f("CardFace", &CardProperty::CardFace).As(CardFaceText());
  Named(f, "CardSuit2", &CardProperty::CardSuit2);
  f("CardFace2", &CardProperty::CardFace2).As(CardFaceText());
  Named(f, "ExtraType", &CardProperty::ExtraType);
  Named(f, "AddonType", &CardProperty::AddonType);
  f("NumberOfCardsToAdd", &CardProperty::NumberOfCardsToAdd);
  f("FrogQuality", &CardProperty::FrogQuality);
  Named(f, "SurpriseType", &CardProperty::SurpriseType);
  Named(f, "SurpriseStrategy", &CardProperty::SurpriseStrategy);
  Named(f, "ColorCardType", &CardProperty::ColorCardType);
  f("NumberOfMoves", &CardProperty::NumberOfMoves);
  Named(f, "CardChangerType", &CardProperty::CardChangerType);
  f("ConnectedCardIndex", &CardProperty::ConnectedCardIndex);
  f("RopeLengthFactor", &CardProperty::RopeLengthFactor);
  f("ShowFront", &CardProperty::ShowFront);
  f("Position", &CardProperty::Position).As(PositionText());
  f("Angle", &CardProperty::Angle);
}

}  // namespace Features::Playfield::Data::Cards
