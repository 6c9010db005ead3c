/*
 * Fills in the values that a deal leaves open, drawing from a pool that counts how many of each
 * card index are left. A full deal resets the pool and the record of the last face, draws the
 * offsets, then walks the cards by group priority. Each card passes through Generate, which draws,
 * redraws against long runs of one face, and takes the result out of the pool where the group's
 * rule asks for it. Draw refills the pool once when TryDraw finds nothing. Pool, offsets and last
 * face live in the level, so a card that joins later continues from where the deal stopped.
 */
#include "playfield/card-generator/PlayfieldCardGenerator.h"

#include "base/Errors.h"
#include "base/Log.h"
#include "playfield/card-generator/AvailableCards.h"
#include "playfield/card-generator/Draws.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelProperty.h"

namespace Features::Playfield::CardGenerator {

using namespace Data::Cards;
using namespace Data::Extensions;
using namespace AvailableCardsForGenerateUtility;
using Data::Groups::GenerateType;
using Data::Groups::OffsetType;
using enum Data::Groups::ReplacementAvailableCardsType;

constexpr int kMaxEqualFaces = 3;  // in a row
constexpr int kMaxRedraws = 9;

// The cast turns a negative GroupIndex into a huge number, so one comparison rejects both -1 and
// an index past the end. Callers must expect null.
static const Data::Groups::GroupProperty* GroupOf(const Data::LevelPropertyBase& level, const CardProperty& card) {
  return size_t(card.GroupIndex) < level.Groups.size() ? &level.Groups[size_t(card.GroupIndex)] : nullptr;
}

/// Draws from these only weigh the cards, or they may run out.
static bool IsEverRefilled(const Data::Groups::GroupProperty& group) {
  return group.DeckReplacementType != NO_REFILL_IF_EMPTY && group.DeckReplacementType != RANDOM_IF_EMPTY;
}

void PlayfieldCardGenerator::GenerateCards(Level& level) {
  // A pool that is too short lacks slots for some card indices, so the standard one replaces it. A
  // longer or equal one is kept, even if its counts are zero.
  if (level.DefaultAvailableCardsForGeneration.size() < size_t(CardConstants::CountCardsInDeckWExtraCards)) {
    level.DefaultAvailableCardsForGeneration = GetDefaultAvailableCards();
  }
  level.LastFaceType = CardFaceType::NONE;
  level.LastFaceCounter = 0;
  level.CurrentAvailableCardsForGeneration = level.DefaultAvailableCardsForGeneration;
  // Has to come before the cards, since ApplyOffset and ApplyKeepSuitOffset read the offsets
  // stored here.
  DrawOffsets(level);

  // Priorities aren't sorted by number. Groups with 2, 0, 1 are served in just that order, and
  // groups that share a number are served together.
  std::vector<int> priorities;  // in the order of the groups that name them
  for (auto& group : level.Groups) {
    if (std::ranges::find(priorities, group.Priority) == priorities.end()) priorities.push_back(group.Priority);
  }
  for (int priority : priorities) {
    // Within a priority the board comes before the stack. The order matters because the cards
    // share one pool and one run of equal faces.
    for (auto* cards : {&level.Playfield, &level.Stack}) {
      for (auto& card : *cards) {
        auto* group = GroupOf(level, card);
        if (group && group->Priority == priority && !card.IsExtraCard()) Generate(level, *group, card);
      }
    }
  }
}

void PlayfieldCardGenerator::DrawOffsets(Level& level) {
  level.GlobalOffset = _random->Next(0, CardConstants::CountCardsInDeck - 1);
  for (auto& group : level.Groups) {
    if (group.OffsetType != OffsetType::GROUP && group.OffsetType != OffsetType::GROUP_KEEPSUIT) {
      group.GenerateOffset = 0;
    } else if (group.OffsetStart != group.OffsetEnd) {
      // Reached when the two ends differ. With equal ends the GenerateOffset that came with the
      // deal stays in force.
      group.GenerateOffset = DrawOffset(group);
    }
  }
}

// A deal may lack a rule for the cards that join it. The level goes on all the same.
void PlayfieldCardGenerator::GenerateCardProperty(Level& level, Card& card) {
  if (auto* group = GroupOf(level, card)) {
    try {
      return Generate(level, *group, card);
    } catch (const Error&) {
      // Logged and not passed on: the card then gets a random classic value below, which
      // overwrites whatever the failed attempt left in it.
      GetLogger<PlayfieldCardGenerator>()->Error("A random card joins level " + level.Name, std::current_exception());
    }
  }
  SetClassicCard(card);
  card.Generated = true;
}

void PlayfieldCardGenerator::GenerateCardPropertyPlusMinus(Level& level, Card& card) {
  auto* group = GroupOf(level, card);
  auto& pool = level.CurrentAvailableCardsForGeneration;
  // Without a group there is no refill rule, so the card stays as it came. If the first try finds
  // nothing, one refill and one more try follow.
  if (!group || CardRandomFacePlusMinusGenerator.Generate(card, pool, *_random)) return;
  RefillAvailableCards(*group, pool, level.DefaultAvailableCardsForGeneration);
  CardRandomFacePlusMinusGenerator.Generate(card, pool, *_random);
}

void PlayfieldCardGenerator::Generate(Level& level, const Group& group, Card& card) {
  auto& pool = level.CurrentAvailableCardsForGeneration;
  auto refill = [&] { RefillAvailableCards(group, pool, level.DefaultAvailableCardsForGeneration); };
  // The refill is left until a card needs it, so a pool may stay empty after the last card. Groups
  // without refill are handled in TryDraw.
  if (IsEmpty(pool)) refill();
  Draw(level, group, card);
  // With three equal faces behind it, a fourth is drawn again up to nine times, ten draws in all,
  // and then accepted.
  for (int redraws = 0; redraws < kMaxRedraws; ++redraws) {
    bool isOneTooMany = card.CardFace != CardFaceType::NONE && card.CardFace == level.LastFaceType &&
                        level.LastFaceCounter >= kMaxEqualFaces;
    // For NONE a new draw would not pick another card but shift the same one a second time.
    if (!isOneTooMany || group.GenerateType == GenerateType::NONE) break;
    Draw(level, group, card);
  }
  level.LastFaceCounter = card.CardFace == level.LastFaceType ? level.LastFaceCounter + 1 : 1;
  level.LastFaceType = card.CardFace;
  card.Generated = true;

  // Cards that came settled are counted too, so they leave the pool like drawn ones.
  int index = GetCardTypeIndex(card);
  if (index < 0) throw InvalidOperation("CardIndex invalid");
  if (size_t(index) >= pool.size())
    throw ArgumentOutOfRange("card", std::to_string(index), "CardIndex out of the bounds");
  if (!IsEverRefilled(group) || group.DeckReplacementType == NO_DECREMENT) return;
  // A reference into the pool, so the second check sees the refilled count. That holds as long as
  // the refill doesn't reallocate the vector. A count of zero is possible here because a settled
  // or given card needn't have come from the pool.
  auto& left = pool[size_t(index)];
  if (left == 0) refill();
  if (left <= 0) throw InvalidOperation("AvailableCard for index " + std::to_string(index) + " still is ZERO");
  --left;
}

void PlayfieldCardGenerator::Draw(Level& level, const Group& group, Card& card) {
  if (TryDraw(level, group, card)) return;
  RefillAvailableCards(group, level.CurrentAvailableCardsForGeneration, level.DefaultAvailableCardsForGeneration);
  if (TryDraw(level, group, card)) return;
  throw InvalidOperation(
      "isRequiredRefill left after TryRefillAvailableCards(). Please reference to App::GroupProperty::DrawCardSuit or "
      "similar. There is refill distribution when Draw is -1");
}

bool PlayfieldCardGenerator::TryDraw(Level& level, const Group& group, Card& card) {
  auto& pool = level.CurrentAvailableCardsForGeneration;
  // Keeps a settled card as it is, also when Generate asks for a redraw.
  if (card.Generated && IsCardValid(card)) return true;
  // Comes before the group's own type, so even an EXTRA group gets classic cards from an empty
  // pool.
  if (!IsEverRefilled(group) && IsEmpty(pool)) {
    SetClassicCard(card);
    return true;
  }
  switch (group.GenerateType) {
    case GenerateType::NONE: ApplyOffset(level, group, card); return true;
    case GenerateType::CARD: return CardRandomGenerator.Generate(card, pool, *_random);
    case GenerateType::SUIT:
      if (card.CardFace == CardFaceType::NONE) {
        throw InvalidOperation("DrawCardProperty: DRAW_SUIT expects mCardFace to be set");
      }
      ApplyKeepSuitOffset(level, group, card);
      return CardSuitGenerator.Generate(card, pool, *_random);
    case GenerateType::COLOR:
      if (card.CardFace == CardFaceType::NONE) return CardColorFaceGenerator.Generate(card, pool, *_random);
      ApplyKeepSuitOffset(level, group, card);
      return CardSuitGenerator.Generate(card, pool, *_random);
    case GenerateType::FACE:
      if (card.CardSuit == CardSuitType::NONE) {
        throw InvalidOperation("DrawCardProperty: DRAW_FACE expects mCardSuit to be set");
      }
      return CardFaceGenerator.Generate(card, pool, *_random);
    // The upper bound is left out of the draw, so COLOR_CARD itself doesn't come up.
    case GenerateType::EXTRA: card.ExtraType = CardExtraType(_random->Next(0, int(CardExtraType::COLOR_CARD))); break;
  }
  return true;
}

void PlayfieldCardGenerator::ApplyOffset(const Level& level, const Group& group, Card& card) {
  bool hasFace = card.CardFace != CardFaceType::NONE;
  // Moves through the whole deck and may change the suit: the queen of clubs is 11, and 11 + 3 =
  // 14 is the two of diamonds.
  auto moveIndex = [&](int by) { SetCardType(card, (GetCardTypeIndex(card) + by) % CardConstants::CountCardsInDeck); };
  // Moves within the 13 faces and leaves the suit alone: the queen plus 3 wraps round to the two.
  auto moveFace = [&](int by) { card.CardFace = GetCardFaceWithDelta(card.CardFace, by); };
  switch (group.OffsetType) {
    case OffsetType::INDIVIDUAL: return hasFace ? moveFace(DrawOffset(group)) : moveIndex(DrawOffset(group));
    case OffsetType::GROUP: return moveIndex(group.GenerateOffset);
    case OffsetType::GROUP_KEEPSUIT: return moveFace(group.GenerateOffset);
    case OffsetType::GLOBAL: return moveIndex(level.GlobalOffset);
    case OffsetType::GLOBAL_KEEPSUIT: return moveFace(level.GlobalOffset);
    case OffsetType::INDIVIDUAL_KEEPSUIT:
    case OffsetType::NONE: return;
  }
}

// The offset types without KEEPSUIT shift by 0 here, so the given face stands.
void PlayfieldCardGenerator::ApplyKeepSuitOffset(const Level& level, const Group& group, Card& card) {
  int by = group.OffsetType == OffsetType::GLOBAL_KEEPSUIT       ? level.GlobalOffset
           : group.OffsetType == OffsetType::GROUP_KEEPSUIT      ? group.GenerateOffset
           : group.OffsetType == OffsetType::INDIVIDUAL_KEEPSUIT ? DrawOffset(group)
                                                                 : 0;
  card.CardFace = GetCardFaceWithDelta(card.CardFace, by);
}

void PlayfieldCardGenerator::SetClassicCard(Card& card) {
  SetCardType(card, _random->Next(0, CardConstants::CountCardsInDeck - 1));
}

// The ends may be given in either order, so they are sorted before the draw.
int PlayfieldCardGenerator::DrawOffset(const Group& group) {
  return _random->Next(std::min(group.OffsetStart, group.OffsetEnd), std::max(group.OffsetStart, group.OffsetEnd));
}

}  // namespace Features::Playfield::CardGenerator
