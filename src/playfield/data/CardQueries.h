#pragma once
#include "base/Random.h"
#include "common/geometry/CardGeometry.h"
#include "playfield/data/Cards.h"
#include "playfield/data/PlayfieldConstants.h"

// The arithmetic of cards that every rule uses.

namespace Features::Playfield::Data::Extensions {

/// It has a value, or is an extra card, which needs none.
bool IsCardValid(const Cards::CardProperty& card);

// A card type index names one kind of a deck with extra cards: suit x 13 + face, then the extra kinds from 52 on.
/// -1 for a card that is none of them. Of a big card, its first value.
int GetCardTypeIndex(const Cards::CardProperty& card);
/// An extra card keeps its suit and face. An index that there is not clears all three and is logged.
void SetCardType(Cards::CardProperty& card, int index);

/// So many steps up or down; the king and the ace are neighbours. NONE stays NONE.
Cards::CardFaceType GetCardFaceWithDelta(Cards::CardFaceType face, int delta);
/// One step lies between them, or neither is a face.
bool IsMatchToPlay(Cards::CardFaceType original, Cards::CardFaceType compared);
Cards::CardSuitColorType GetColorFromSuit(Cards::CardSuitType suit);
/// Asks the random source only for a card of random colour.
Cards::CardSuitColorType GetColorFromColorCard(Cards::ColorCardType type, IRandom& random);
/// "A", "2" to "10", "J", "Q", "K".
std::string GetStringValue(Cards::CardFaceType face);

/// The rectangle that the card covers.
Tools::MathUtilities::MathUtility::Corners CalcCorners(const Cards::CardProperty& card);
/// Widens the box.
void Include(Cards::CardCorners& box, std::span<const glm::vec2> points);

}  // namespace Features::Playfield::Data::Extensions
