/*
 * Checks how extra cards enter the stack of a running level, are found again and come back after
 * being hidden. The fixture starts a level with one board card and a stack of chosen size. Its
 * helper adds cards through two callbacks: one fetches the card's property, the other gives the
 * new entity its place and marks it. The cases then compare stack orders, entity counts and the
 * lists kept with the deal. Order 0 belongs to the card on the tray, so cards put on top of the
 * stack begin at 1.
 */
#include "playfield/card-generator/ExtraStackCards.h"

#include <doctest/doctest.h>

#include <set>

#include "playfield/card-generator/PlayfieldCardGenerator.h"
#include "playfield/core/LevelFixture.h"

using namespace Features::Playfield;
using namespace Extensions;
using enum Data::Cards::CardFaceType;

namespace {
struct ExtraCardLevel : LevelFixture {
  explicit ExtraCardLevel(int stack) : LevelFixture(Deal(stack)) { Start(); }
  // Hides the fixture's inherited Deal member, so the running deal has to be written as
  // LevelFixture::Deal.
  static Data::LevelPropertyBase Deal(int stack) {
    Data::LevelPropertyBase deal;
    deal.Playfield = {MakeCard(SIX)};
    deal.Stack.assign(size_t(stack), MakeCard(FIVE));
    return deal;
  }
  /// The places in the stack where they came to lie.
  std::vector<int> AddCards(int count) {
    std::vector<int> orders;
    SetupExtraStackCards(
        World(),
        [&]() -> CardProperty& {
          return GetNextExtraClassicCardProperty(World(), Generator, *this->LevelFixture::Deal);
        },
        [&](PlayFieldEntity& card, CardProperty&) {
          SetStackCardIndexAsLast(World(), card);
          card.isAddNCardAddedCard(true);
        },
        BoardCard(0), count);
    // 99 is a limit well above what the tests add, so it cuts nothing off.
    for (auto* card : TryGetExtraStackCards(World(), BoardCard(0), 99, ExtraCards::All)) {
      orders.push_back(card->stackCard().Order);
    }
    return orders;
  }
  // Must stay above Generator, which is built from it: members are initialised in the order of
  // their declaration.
  Ref<IRandom> Chance = std::make_shared<Random>(1);
  CardGenerator::PlayfieldCardGenerator Generator{Chance};
};
}  // namespace

TEST_CASE("cards that a card brings are drawn next, and come back as they were") {
  ExtraCardLevel level(3);
  CHECK(level.AddCards(3) == std::vector{1, 2, 3});
  // The former next card has moved from order 1 to 4, behind the three new ones.
  CHECK(level.StackCard(1).stackCard().Order == 4);
  auto cards = TryGetAllExtraStackCards(level.World(), level.BoardCard(0), ExtraCards::All);
  REQUIRE(cards.size() == 3);
  CHECK(cards[0]->extraStackCard().Index == 2);
  std::vector<Data::Cards::CardFaceType> faces;
  for (auto* card : cards) faces.push_back(card->classicCard().CardFace);

  for (auto* card : cards) card->isHiddenCard(true);  // as an undo does
  CHECK(level.StackCard(1).stackCard().Order == 1);
  // The second round must reuse the hidden entities: the count stays the same, the deal still
  // lists three cards, and the faces match the first round.
  int before = level.World().Count();
  CHECK(level.AddCards(3) == std::vector{1, 2, 3});
  CHECK(level.World().Count() == before);
  CHECK(level.LevelFixture::Deal->ExtraCardsByAddNCard.size() == 3);
  for (size_t i = 0; i < 3; ++i) CHECK(cards[i]->classicCard().CardFace == faces[i]);
  CHECK(TryGetExtraStackCards(level.World(), level.BoardCard(0), 2, ExtraCards::All) ==
        std::vector{cards[2], cards[1]});
  CHECK(TryGetExtraStackCard(level.World(), level.BoardCard(0), 1, ExtraCards::Hidden) == nullptr);
}

TEST_CASE("a reward card hides among the visible ones of the stack") {
  struct Row {
    int Stack, Least, Most;  // the first stack card is on the tray
  };
  for (auto [stack, least, most] : {Row{1, 0, 0}, Row{2, 1, 1}, Row{3, 1, 1}, Row{11, 1, 8}, Row{40, 1, 17}}) {
    CAPTURE(stack);
    ExtraCardLevel level(stack);
    std::set<int> places;
    // 300 draws are enough to meet both ends of the range, such as 1 and 8 for a stack of 11.
    for (int i = 0; i < 300; ++i) places.insert(GetNewRandomStackOrder(level.World(), *level.Chance));
    CHECK(*places.begin() == least);
    CHECK(*places.rbegin() == most);
  }
  ExtraCardLevel level(11);
  auto& card = level.World().CreateEntity();
  auto placed = [&](int wanted) {
    CardProperty property;
    property.StackOrder = wanted;
    SetStackCardIndexAtRandomVisiblePosition(level.World(), card, property, *level.Chance);
    int order = card.stackCard().Order;
    card.RemoveStackCard();
    // The place that was taken is written back to the property, and the card itself lies one
    // further.
    CHECK(order == property.StackOrder + 1);
    return property.StackOrder;
  };
  CHECK(placed(9) == 9);
  CHECK(placed(10) < 9);
  CHECK(placed(0) >= 1);
}

TEST_CASE("each kind of reward card is remembered by itself") {
  ExtraCardLevel level(10);
  auto& deal = *level.LevelFixture::Deal;
  deal.ExtraCardsByStreakRandom = {MakeCard(TWO), MakeCard(THREE)};
  auto& world = level.World();
  auto& shown = world.CreateEntity();
  shown.AddClassicCard(TWO, Data::Cards::CardSuitType::CLUBS);
  shown.isStreakCardRewardAddedCard(true);
  // The TWO is already shown by an entity marked as a streak reward, so the remembered THREE comes
  // next and the list doesn't grow.
  CHECK(GetNextRandomClassicCardProperty(level.Generator, deal, world, *level.Chance).CardFace == THREE);
  CHECK(GetNextWildCardProperty(deal, world, *level.Chance).ExtraType == Data::Cards::CardExtraType::WILD);
  CHECK(deal.ExtraCardsByStreakRandom.size() == 2);
  CHECK(deal.ExtraCardsByStreakWild.size() == 1);
}
