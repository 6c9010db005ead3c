/*
 * Defines a plain settings record and its enums, with defaults that leave offset and draw type
 * unset until data fills them.
 */
#pragma once
#include "base/Fields.h"

// How the card generator finds the values of cards that belong together.

namespace Features::Playfield::Data::Groups {

// NONE is -1, so INDIVIDUAL is 0; a zeroed value would therefore mean INDIVIDUAL, not unset.
enum class OffsetType : int {
  NONE = -1,
  INDIVIDUAL,
  INDIVIDUAL_KEEPSUIT,
  GROUP,
  GROUP_KEEPSUIT,
  GLOBAL,
  GLOBAL_KEEPSUIT,
};
enum class GenerateType : int { NONE = -1, CARD, SUIT, COLOR, FACE, EXTRA };
enum class ReplacementAvailableCardsType : int {
  REFILL_IF_EMPTY_ORIG,
  REFILL_IF_EMPTY_ONES,
  NO_REFILL_IF_EMPTY,
  RANDOM_IF_EMPTY,
  NO_DECREMENT,
};

struct GroupProperty {
  Groups::OffsetType OffsetType = Groups::OffsetType::NONE;
  std::int32_t OffsetStart = 0, OffsetEnd = 0;
  std::int32_t GenerateOffset = 0;
  Groups::GenerateType GenerateType = Groups::GenerateType::NONE;
  // With no NONE to start from, this begins as REFILL_IF_EMPTY_ORIG, the zero value.
  ReplacementAvailableCardsType DeckReplacementType{};
  std::int32_t GroupIndex = 0;
  std::int32_t Priority = 0;
  std::int32_t NumberOfCards = 0;
  // Compares every member exactly, so a new one counts in level comparison at once.
  bool operator==(const GroupProperty&) const = default;
  static void Describe(Fields<GroupProperty>& f);
};

}  // namespace Features::Playfield::Data::Groups
