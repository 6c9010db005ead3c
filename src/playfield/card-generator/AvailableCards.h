#pragma once
#include "playfield/data/Groups.h"

// A pool: for each card type index, how many such cards may still be drawn.

namespace Features::Playfield::CardGenerator::AvailableCardsForGenerateUtility {

using AvailableCards = std::vector<std::int32_t>;

/// Every classic card once.
AvailableCards GetDefaultAvailableCards();
bool IsEmpty(const AvailableCards& cards);
/// Adds what the group's rule brings when the pool runs out, if anything.
void RefillAvailableCards(const Data::Groups::GroupProperty& group, AvailableCards& cards,
                          const AvailableCards& configured);

}  // namespace Features::Playfield::CardGenerator::AvailableCardsForGenerateUtility
