/*
 * Runs the card generator over small deals and checks the values, the pool and the run of faces
 * that it leaves in the level. Deals are built from group rules and copies of one card, then
 * compared by card index: suit times 13 plus face, with extra cards from 52 on. Random sources
 * start from a fixed seed, so the outcomes can be repeated. Where a deal is generated a second
 * time, cards already marked as generated keep their values, and several cases depend on that or
 * replace the cards first.
 */
#include "playfield/card-generator/PlayfieldCardGenerator.h"

#include <doctest/doctest.h>

#include <set>

#include "base/LogCapture.h"
#include "playfield/card-generator/AvailableCards.h"
#include "playfield/data/CardQueries.h"
#include "playfield/data/LevelProperty.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using namespace Data::Groups;
using CardGenerator::PlayfieldCardGenerator;
using enum ReplacementAvailableCardsType;

namespace {
/// A deal with so many board cards of each group.
Data::LevelPropertyBase Deal(const std::vector<GroupProperty>& groups, int cards, const CardProperty& like = {}) {
  // The cards of group 0 come first, then those of group 1, and so on, so with one card per group
  // the position equals the group.
  Data::LevelPropertyBase level;
  level.Groups = groups;
  for (int group = 0; group < int(groups.size()); ++group) {
    for (int i = 0; i < cards; ++i) level.Playfield.emplace_back(like).GroupIndex = group;
  }
  return level;
}
CardProperty Card(CardFaceType face, CardSuitType suit) {
  CardProperty card;
  card.CardFace = face;
  card.CardSuit = suit;
  return card;
}
std::vector<int> Indices(const Data::LevelPropertyBase& level) {
  std::vector<int> found;
  for (auto& card : level.Playfield) found.push_back(Data::Extensions::GetCardTypeIndex(card));
  return found;
}
PlayfieldCardGenerator Generator(int seed = 1) { return PlayfieldCardGenerator(std::make_shared<Random>(seed)); }
// Takes the level by value, so the caller's deal stays as it was.
std::string FailureOf(Data::LevelPropertyBase level) {
  try {
    Generator().GenerateCards(level);
  } catch (const Error& error) {
    return error.what();
  }
  return "";
}
}  // namespace

TEST_CASE("a deck is dealt once before any card comes again") {
  for (auto refill : {REFILL_IF_EMPTY_ORIG, REFILL_IF_EMPTY_ONES}) {
    auto level = Deal({{.GenerateType = GenerateType::CARD, .DeckReplacementType = refill}}, 104);
    Generator().GenerateCards(level);
    auto dealt = Indices(level);
    // Sorting just the first 52 shows that the first round held each index once. The sort of all
    // 104 then shows each twice, since positions 2i and 2i + 1 both hold i.
    std::ranges::sort(dealt.begin(), dealt.begin() + 52);
    for (int i = 0; i < 52; ++i) CHECK(dealt[size_t(i)] == i);
    std::ranges::sort(dealt);
    for (int i = 0; i < 104; ++i) CHECK(dealt[size_t(i)] == i / 2);
    // The last card empties the pool, and a refill waits for the next card that needs one.
    CHECK(CardGenerator::AvailableCardsForGenerateUtility::IsEmpty(level.CurrentAvailableCardsForGeneration));
  }
}

TEST_CASE("no fourth equal face follows three, unless nothing else comes") {
  auto fresh = Deal({{.GenerateType = GenerateType::CARD, .DeckReplacementType = NO_DECREMENT}}, 2000);
  auto level = fresh;
  level.DefaultAvailableCardsForGeneration.assign(56, 0);
  // 0, 13, 26 and 39 are the four aces and 5 is a six, so aces are likely to come in long runs.
  // NO_DECREMENT keeps these counts through all 2000 cards.
  for (int index : {0, 13, 26, 39, 5}) level.DefaultAvailableCardsForGeneration[size_t(index)] = 1;
  Generator().GenerateCards(level);
  int run = 0, longest = 0;
  for (size_t i = 1; i < level.Playfield.size(); ++i) {
    // Counts equal neighbours, so a run of 2 means three cards; hence the + 1 below.
    run = level.Playfield[i].CardFace == level.Playfield[i - 1].CardFace ? run + 1 : 0;
    longest = std::max(longest, run + 1);
  }
  CHECK(longest >= 3);
  CHECK(longest <= 5);  // ten draws of an ace in a row are rare

  // Starts from the copy that was not dealt, because the cards in level are settled and would be
  // kept.
  fresh.DefaultAvailableCardsForGeneration = level.DefaultAvailableCardsForGeneration;
  // Now just aces are left. The redraws can't help, each ace is accepted, and the counter reaches
  // 2000.
  fresh.DefaultAvailableCardsForGeneration[5] = 0;
  level = fresh;
  Generator().GenerateCards(level);
  CHECK(level.LastFaceCounter == 2000);
}

TEST_CASE("groups take turns in the order in which their priorities first appear") {
  // SUIT leaves the given face alone, so LastFaceType tells which card was served last.
  GroupProperty fixed{.GenerateType = GenerateType::SUIT};
  auto level = Deal({fixed, fixed, fixed}, 1);
  for (int i = 0; i < 3; ++i) {
    level.Groups[size_t(i)].Priority = std::array{2, 0, 1}[size_t(i)];
    level.Playfield[size_t(i)].CardFace = CardFaceType(i);
  }
  level.Stack = {Card(CardFaceType::KING, CardSuitType::NONE)};
  level.Stack[0].GroupIndex = 1;
  Generator().GenerateCards(level);
  // Priorities 2, 0, 1 serve group 0, then group 1 with its board card and the king from the
  // stack, then group 2, whose card has face 2.
  CHECK(level.LastFaceType == CardFaceType(2));
  std::ranges::swap(level.Groups[1].Priority, level.Groups[2].Priority);
  // The priorities are now 2, 1, 2. Groups 0 and 2 are served together, group 1 follows, and its
  // stack card, the king, ends the deal.
  level.Groups[2].Priority = 2;
  Generator().GenerateCards(level);
  CHECK(level.LastFaceType == CardFaceType::KING);
}

TEST_CASE("what the deal settles stays") {
  auto level = Deal({{.GenerateType = GenerateType::CARD}}, 4, Card(CardFaceType::SIX, CardSuitType::HEARTS));
  level.Playfield[0].Generated = true;
  level.Playfield[1].GroupIndex = -1;
  level.Playfield[2].GroupIndex = 1;
  level.Playfield[3].ExtraType = CardExtraType::WILD;
  Generator().GenerateCards(level);
  // 31 is the six of hearts, 2 * 13 + 5. The first card is settled, the next two have no group (-1
  // and 1, with one group in the deal), and the last is an extra card, which the deal skips.
  CHECK(Indices(level) == std::vector{31, 31, 31, 52});
  CHECK(level.CurrentAvailableCardsForGeneration[31] == 0);  // the settled one comes out of the deck too
  // One zero is the six of hearts; the other four are the slots of the extra cards, which the
  // standard pool holds at zero.
  CHECK(std::ranges::count(level.CurrentAvailableCardsForGeneration, 0) == 5);
}

TEST_CASE("given values are shifted by the group's rule") {
  // Equal ends fix the individual draw at this value, and also keep DrawOffsets from replacing
  // GenerateOffset.
  auto shifted = [](OffsetType type, GenerateType generate = GenerateType::NONE, int by = 3) {
    auto level = Deal({{.OffsetType = type,
                        .OffsetStart = by,
                        .OffsetEnd = by,
                        .GenerateOffset = by,
                        .GenerateType = generate,
                        .DeckReplacementType = NO_DECREMENT}},
                      1, Card(CardFaceType::QUEEN, CardSuitType::CLUBS));
    Generator().GenerateCards(level);
    auto& card = level.Playfield[0];
    return std::tuple(card.CardFace, card.CardSuit, level.GlobalOffset);
  };
  using enum CardFaceType;
  using CardSuitType::CLUBS, CardSuitType::DIAMONDS;
  // The global offset is the first number drawn from the fixed seed, so later calls give the same
  // one and can be compared with it.
  auto [global, suit, offset] = shifted(OffsetType::GLOBAL);
  CHECK(int(suit) * 13 + int(global) == (11 + offset) % 52);
  CHECK(shifted(OffsetType::INDIVIDUAL) == std::tuple(TWO, CLUBS, offset));
  CHECK(shifted(OffsetType::INDIVIDUAL_KEEPSUIT) == std::tuple(QUEEN, CLUBS, offset));
  CHECK(shifted(OffsetType::GROUP) == std::tuple(TWO, DIAMONDS, offset));
  CHECK(shifted(OffsetType::GROUP_KEEPSUIT) == std::tuple(TWO, CLUBS, offset));
  // The queen is 11, and 11 - 12 = -1 wraps round to 12, the king.
  CHECK(shifted(OffsetType::GROUP_KEEPSUIT, GenerateType::NONE, -12) == std::tuple(KING, CLUBS, offset));
  for (auto type : {OffsetType::INDIVIDUAL_KEEPSUIT, OffsetType::GROUP_KEEPSUIT}) {
    CHECK(std::get<0>(shifted(type, GenerateType::SUIT)) == TWO);
    CHECK(std::get<0>(shifted(type, GenerateType::COLOR)) == TWO);
  }
  // GROUP is no KEEPSUIT type, so a card that gets its suit drawn keeps its face.
  CHECK(std::get<0>(shifted(OffsetType::GROUP, GenerateType::SUIT)) == QUEEN);
  CHECK(std::get<1>(shifted(OffsetType::NONE, GenerateType::FACE)) == CLUBS);
}

TEST_CASE("an empty pool that is not refilled gives random classic cards") {
  for (auto replacement : {NO_REFILL_IF_EMPTY, RANDOM_IF_EMPTY}) {
    auto level = Deal({{.GenerateType = GenerateType::EXTRA, .DeckReplacementType = replacement}}, 500);
    level.DefaultAvailableCardsForGeneration.assign(56, 0);
    Generator().GenerateCards(level);
    auto dealt = Indices(level);
    CHECK(std::ranges::min(dealt) == 0);
    CHECK(std::ranges::max(dealt) == 50);
    // Groups without refill take nothing out of the pool, so single counts last for 500 cards.
    level.DefaultAvailableCardsForGeneration.assign(56, 1);
    // Fresh cards are needed, since the settled ones would keep their classic values.
    level.Playfield.assign(500, {});
    for (auto& card : level.Playfield) card.GroupIndex = 0;
    Generator().GenerateCards(level);
    dealt = Indices(level);
    CHECK(std::ranges::min(dealt) == 52);
    CHECK(std::ranges::max(dealt) == 54);  // never a colour card
  }
}

TEST_CASE("a rule that cannot find a value says why") {
  auto failure = [](GenerateType type, ReplacementAvailableCardsType replacement = {}, std::vector<int> pool = {}) {
    auto level = Deal({{.GenerateType = type, .DeckReplacementType = replacement}}, 1);
    level.DefaultAvailableCardsForGeneration = std::move(pool);
    return FailureOf(level);
  };
  CHECK(failure(GenerateType::SUIT) == "DrawCardProperty: DRAW_SUIT expects mCardFace to be set");
  CHECK(failure(GenerateType::FACE) == "DrawCardProperty: DRAW_FACE expects mCardSuit to be set");
  CHECK(failure(GenerateType::NONE) == "CardIndex invalid");
  // An extra card is drawn without asking the pool, but its slot is zero and still is after the
  // refill.
  CHECK(failure(GenerateType::EXTRA).ends_with(" still is ZERO"));
  // The refill copies zeros here, so the second try fails like the first.
  CHECK(failure(GenerateType::CARD, NO_DECREMENT, std::vector(56, 0)).starts_with("isRequiredRefill left after"));
  CHECK(failure(GenerateType::CARD, NO_DECREMENT, std::vector(55, 0)) == "");  // too short: the default pool
}

TEST_CASE("a neighbour of a face is drawn without touching the pool") {
  auto level = Deal({{.GenerateType = GenerateType::CARD}}, 0);
  auto generator = Generator();
  // With no cards to deal, this just sets up the pool that the next calls read.
  generator.GenerateCards(level);
  std::set<int> seen;
  for (int i = 0; i < 200; ++i) {
    auto card = Card(CardFaceType::KING, CardSuitType::CLUBS);
    card.GroupIndex = 0;
    generator.GenerateCardPropertyPlusMinus(level, card);
    seen.insert(Data::Extensions::GetCardTypeIndex(card));
  }
  // The king is 12 in clubs. One up wraps to the aces 0, 13, 26, 39; one down gives the queens 11,
  // 24, 37, 50.
  CHECK(seen == std::set{0, 11, 13, 24, 26, 37, 39, 50});
  CHECK(level.CurrentAvailableCardsForGeneration == level.DefaultAvailableCardsForGeneration);
}

TEST_CASE("a card that joins a level without a rule for it is a random one") {
  auto level = Deal({{.GenerateType = GenerateType::SUIT}}, 0);
  LogCapture log;
  for (int group : {0, 1}) {
    CardProperty card;
    card.GroupIndex = group;
    Generator().GenerateCardProperty(level, card);
    CHECK(Data::Extensions::IsCardValid(card));
  }
  // Group 0 exists but its SUIT rule lacks a face, which is logged. Index 1 names no group, so the
  // card is drawn at random without an error.
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}
