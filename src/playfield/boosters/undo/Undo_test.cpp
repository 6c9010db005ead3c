#include "playfield/boosters/WildCardSystems.h"
#include "playfield/boosters/undo/UndoProof.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Common::RewardSkuId;
using Data::Streaks::StreakType;
using Extensions::Counted;
using enum CardFaceType;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
struct UndoLevel : BoosterFixture {
  explicit UndoLevel(Data::LevelPropertyBase deal, bool hasUndo = true) : BoosterFixture(std::move(deal)) {
    Start({CoreFeature, StarsFeature, StreakFeature, RewardFeature, WildCardFeature, AddNCardsFeature,
           CornerWildCardFeature, hasUndo ? UndoFeature : CoreFeature},
          {Features::GetSystemType<Cards::WildCard::ProcessAddingFreeWildCardRewardSystem>()});
  }
  /// What the action cost in credits.
  int CostOf(void (BoosterFixture::*action)()) {
    int before = Owned(RewardSkuId::Credits);
    (this->*action)();
    return before - Owned(RewardSkuId::Credits);
  }
  std::vector<int> StackByOrder() {
    std::map<int, int> cards;
    for (auto& card : World().GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard, M::HiddenCard))) {
      cards[card.stackCard().Order] = card.CreationIndex();
    }
    std::vector<int> ids;
    for (auto [order, id] : cards) ids.push_back(id);
    return ids;
  }
};

/// Sixes and sevens side by side, which fit on each other and on the stack's fives.
Data::LevelPropertyBase RowOfCards(std::vector<StreakType> streaks = {}) {
  Data::LevelPropertyBase deal;
  for (int i = 0; i < 8; ++i) deal.Playfield.push_back(MakeCard(i % 2 ? SEVEN : SIX, {i * 200, 0}));
  deal.Stack.assign(6, MakeCard(FIVE));
  auto& list = deal.Streaks.emplace_back().StreakList;
  for (auto type : streaks) list.emplace_back().StreakType = type;
  return deal;
}

CardProperty Special(CardExtraType type, glm::vec2 position, int cards = 0) {
  auto card = MakeCard(NONE, position);
  card.ExtraType = type;
  card.NumberOfCardsToAdd = cards;
  return card;
}
}  // namespace

TEST_CASE("in random games any move and its undo leave the world as it was") {
  int undos = 0, rewards = 0, freeWilds = 0;
  for (int seed = 1; seed <= 40; ++seed) {
    Random random(seed);
    auto deal = RowOfCards({StreakType::CARD, StreakType::COINS_SMALL, StreakType::WILD});
    deal.Playfield.clear();
    for (int row = 0; row < 4; ++row) {
      for (int pile = 0; pile < 8; ++pile) {
        glm::vec2 place(pile * 200, row * -60);
        int kind = row == 3 ? 9 : random.Next(0, 8);
        auto card = MakeCard(CardFaceType(int(FIVE) + random.Next(0, 4)), place);
        card.CardSuit = random.Next(0, 4) ? CardSuitType::CLUBS : CardSuitType::HEARTS;
        if (kind < 2) card = Special(CardExtraType::WILD, place);
        if (kind == 2) card = Special(CardExtraType::ADD_CARDS, place, random.Next(1, 10));
        deal.Playfield.push_back(card);
      }
    }
    UndoLevel level(deal);
    undos += CheckUndoInRandomGame(level, seed);
    rewards += Counted(level.World(), M::StreaksPlus1Count) + Counted(level.World(), M::StreaksWildsCount);
    freeWilds += Counted(level.World(), M::WildsToInventoryCount);
  }
  CHECK(undos > 500);
  CHECK(rewards > 40);
  CHECK(freeWilds > 10);
}

TEST_CASE("undos grow dearer, and what can't be undone or paid changes nothing") {
  UndoLevel level(RowOfCards());
  CHECK(level.CostOf(&BoosterFixture::Undo) == 0);
  for (int price : {20, 30, 120, 120}) {
    level.Draw();
    CHECK(level.CostOf(&BoosterFixture::Undo) == price);
  }
  CHECK(Counted(level.World(), M::UndoCreditsSpent) == 290);

  level.Draw();
  level.Owned(RewardSkuId::Credits) = 119;
  level.Undo();
  CHECK(&level.Tray() == &level.StackCard(1));
  level.World().isFreeUndoByTutorial(true);
  CHECK(level.CostOf(&BoosterFixture::Undo) == 0);
  CHECK(&level.Tray() == &level.StackCard(0));
  CHECK(Counted(level.World(), M::UsedUndoCount) == 4);
}

TEST_CASE("the corner wild card is refunded by the undo of its own step, and only by that") {
  UndoLevel level(RowOfCards());
  CHECK(level.CostOf(&BoosterFixture::BuyWild) == 100);
  CHECK(level.Tray().isCornerWildCard());
  CHECK(level.CostOf(&BoosterFixture::BuyWild) == 0);  // not onto a wild card
  level.Tap(level.BoardCard(1));
  CHECK(level.CostOf(&BoosterFixture::Undo) == 20);
  CHECK(level.CostOf(&BoosterFixture::Undo) == 30 - 100);
  CHECK(Counted(level.World(), M::UsedCornerWildCardCount) == 0);
  CHECK(Counted(level.World(), M::UndoWildCreditsSpent) == 100);
  CHECK(level.World().GetGroup(M::CornerWildCard).Count() == 1);
}

TEST_CASE("the corner wild card can be bought in a level without undo") {
  UndoLevel level(RowOfCards(), false);
  CHECK(level.CostOf(&BoosterFixture::BuyWild) == 100);
  CHECK(level.Tray().isCornerWildCard());
}

TEST_CASE("a wild card on a wild card is a free wild until the move is undone") {
  auto deal = RowOfCards();
  deal.Playfield.insert(deal.Playfield.begin(), 2, Special(CardExtraType::WILD, {0, 0}));
  UndoLevel level(deal);
  level.Tap(level.BoardCard(2));
  level.Settle();
  CHECK(level.Owned(RewardSkuId::FreeWild) == 1);
  level.Undo();
  CHECK(level.Owned(RewardSkuId::FreeWild) == 0);
}

TEST_CASE("an add-N card's cards are drawn first, and the same ones come again after an undo") {
  auto deal = RowOfCards();
  deal.Playfield.insert(deal.Playfield.begin(), Special(CardExtraType::ADD_CARDS, {0, 0}, 3));
  UndoLevel level(deal);
  auto waiting = level.StackByOrder();
  level.Tap(level.BoardCard(1));
  level.Settle();
  auto stack = level.StackByOrder();
  REQUIRE(stack.size() == 8);
  for (int i = 0; i < 3; ++i) CHECK(GetEntityWithId(level.World(), stack[size_t(i)])->extraStackCard().Index == i);
  CHECK(std::vector(stack.begin() + 3, stack.end()) == waiting);
  level.Undo();
  level.Tap(level.BoardCard(1));
  level.Settle();
  CHECK(level.StackByOrder() == stack);
}

TEST_CASE("a streak that is completed again brings the same cards, and its credits only once") {
  UndoLevel level(RowOfCards({StreakType::COINS_LARGE}));
  for (int i = 0; i < 4; ++i) level.Tap(level.BoardCard(i));
  level.Undo();
  level.Tap(level.BoardCard(3));
  CHECK(Extensions::StreakCreditsReward(level.World()) == 120);

  UndoLevel cards(RowOfCards({StreakType::CARD}));
  for (int i = 0; i < 5; ++i) cards.Tap(cards.BoardCard(i));
  auto stack = cards.StackByOrder();
  CHECK(stack.size() == 7);
  cards.Undo();
  cards.Tap(cards.BoardCard(4));
  CHECK(cards.StackByOrder() == stack);
}
