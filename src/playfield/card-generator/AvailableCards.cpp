#include "playfield/card-generator/AvailableCards.h"

#include "playfield/data/Cards.h"

namespace Features::Playfield::CardGenerator::AvailableCardsForGenerateUtility {

using Data::Cards::CardConstants;
using enum Data::Groups::ReplacementAvailableCardsType;

AvailableCards GetDefaultAvailableCards() {
  AvailableCards cards(CardConstants::CountCardsInDeckWExtraCards);
  std::fill_n(cards.begin(), CardConstants::CountCardsInDeck, 1);
  return cards;
}

bool IsEmpty(const AvailableCards& cards) {
  return std::ranges::all_of(cards, [](int count) { return count == 0; });
}

void RefillAvailableCards(const Data::Groups::GroupProperty& group, AvailableCards& cards,
                          const AvailableCards& configured) {
  if (group.DeckReplacementType == REFILL_IF_EMPTY_ORIG) {
    if (cards.size() < configured.size()) cards.assign(configured.size(), 0);
    for (size_t i = 0; i < configured.size(); ++i) cards[i] += configured[i];
  } else if (group.DeckReplacementType == REFILL_IF_EMPTY_ONES) {
    for (int i = 0; i < CardConstants::CountCardsInDeck; ++i) ++cards[size_t(i)];
  }
}

}  // namespace Features::Playfield::CardGenerator::AvailableCardsForGenerateUtility
