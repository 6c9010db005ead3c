#include "common/player/records/Cards.h"

void Features::Playfield::Data::Cards::CardValue::Describe(Fields<CardValue>& f) {
  f("CardColor", &CardValue::CardColor);
  f("CardSuit", &CardValue::CardSuit);
  f("CardFace", &CardValue::CardFace);
}
