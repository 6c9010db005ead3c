/*
 * Builds deals for tests in memory: the card helpers take a card by value, set the fields of one
 * obstacle and return the copy, so they can be wrapped around MakeCard.
 */
#pragma once
#include "playfield/core/LevelFixture.h"

// For tests: small deals with obstacles.

namespace Features::Playfield {

/// The stack is all fives.
inline Data::LevelPropertyBase MakeDeal(std::vector<Data::Cards::CardProperty> board) {
  Data::LevelPropertyBase deal;
  deal.Playfield = std::move(board);
  deal.Stack.assign(8, MakeCard(Data::Cards::CardFaceType::FIVE));
  return deal;
}

// A card has a single addon type, so when these helpers are nested the outermost one decides it.
inline Data::Cards::CardProperty With(Data::Cards::CardAddonType addon, Data::Cards::CardProperty card) {
  card.AddonType = addon;
  return card;
}

inline Data::Cards::CardProperty WithBomb(int moves, Data::Cards::CardProperty card) {
  card.NumberOfMoves = moves;
  return With(Data::Cards::CardAddonType::SUICIDE, card);
}

inline Data::Cards::CardProperty WithChanger(Data::Cards::CardChangerType type, Data::Cards::CardProperty card) {
  card.CardChangerType = type;
  return With(Data::Cards::CardAddonType::CHANGER, card);
}

// Each card gets a link to the other. Both must already be in the playfield, as the indices are
// used unchecked.
inline void Tie(Data::LevelPropertyBase& deal, int first, int second) {
  deal.Playfield[size_t(first)].ConnectedCardIndex = second;
  deal.Playfield[size_t(second)].ConnectedCardIndex = first;
}

}  // namespace Features::Playfield
