// Seconds: 40
#include "tests/BoosterScene.h"

using namespace Features::Playfield;
using Data::Cards::CardExtraType;
using Data::Streaks::StreakType;
using enum CardFaceType;
using M = PlayFieldMatcher;

namespace {
/// Three rows of eight. In the lowest, which lies on top, sixes and sevens fit on each other.
Data::LevelPropertyBase Piles(std::vector<StreakType> streaks) {
  Data::LevelPropertyBase deal;
  for (int i = 0; i < 24; ++i) {
    deal.Playfield.push_back(Card(i % 2 ? SEVEN : SIX, i % 3 ? CardSuitType::CLUBS : CardSuitType::HEARTS,
                                  {i % 8 * 220 - 770, 300 - i / 8 * 110}));
  }
  deal.Stack.assign(7, Card(FIVE, CardSuitType::SPADES));
  auto& list = deal.Streaks.emplace_back().StreakList;
  for (auto type : streaks) list.emplace_back().StreakType = type;
  return deal;
}
void MakeSpecial(Data::Cards::CardProperty& card, CardExtraType type, int cards = 0) {
  card.CardFace = NONE;
  card.ExtraType = type;
  card.NumberOfCardsToAdd = cards;
}
}  // namespace

TEST_CASE("however fast moves and undos follow each other, the views end up where the rules are") {
  for (int seed = 1; seed <= 6; ++seed) {
    CAPTURE(seed);
    Random random(seed);
    auto deal = Piles({StreakType::CARD, StreakType::COINS_LARGE, StreakType::WILD});
    for (int i : {1, 9, 12, 4}) MakeSpecial(deal.Playfield[size_t(i)], CardExtraType::WILD);
    for (int i : {6, 14}) MakeSpecial(deal.Playfield[size_t(i)], CardExtraType::ADD_CARDS, random.Next(1, 6));
    BoosterScene level(deal);
    auto available = level.World().GetGroup(M::AllOf(M::AvailableToPlay).NoneOf(M::WildCard));
    for (int turn = 1; turn <= 90; ++turn) {
      CAPTURE(turn);
      std::vector<PlayFieldEntity*> cards;
      for (auto& card : available) cards.push_back(&card);
      int choice = random.Next(0, 12);
      if (choice < 4) {
        level.TapUndo();
      } else if (!cards.empty() && choice < 11) {
        level.Tap(level.NodeOf(*cards[size_t(random.Next(0, int(cards.size())))]));
      } else if (random.Next(0, 2)) {
        level.TapWild();
      } else {
        level.TapStack();
      }
      level.Step(random.Next(2, 30));
      if (turn % 30 == 0) level.CheckViewsAtRest();
    }
    CHECK(level.World().hasUsedUndoCount());
  }
}

TEST_CASE("a streak's card flies into the stack, and the meter goes on to the next reward") {
  auto deal = Piles({StreakType::CARD, StreakType::COINS_LARGE, StreakType::WILD});
  deal.Streaks[0].StreakList[1].BoneProperty = {{Data::Streaks::StreakBoneType::ON, 1}};
  BoosterScene level(deal);
  for (int i = 16; i < 21; ++i) {
    if (i == 19) level.Write("streak_filling");
    level.Tap(level.NodeOf(level.Card(i)));
    level.Wait(0.3);
  }
  level.Wait(0.5);
  level.Write("streak_completed");
  level.Wait(0.7);
  level.Write("streak_card_flying");
  level.CheckViewsAtRest();
  level.Write("streak_next");
  CHECK(level.World().GetGroup(M::AllOf(M::StreakCardRewardAddedCard, M::StackLayout)).Count() == 1);
}

TEST_CASE("a tap hurries an add-N card") {
  int frames[2] = {};
  for (bool isHurried : {false, true}) {
    auto deal = Piles({StreakType::WILD});
    MakeSpecial(deal.Playfield[10], CardExtraType::ADD_CARDS, 9);
    BoosterScene level(deal);
    level.Tap(level.NodeOf(level.Card(18)));
    level.Wait(0.5);
    REQUIRE(level.Card(10).isAddNCardAnimationProcess());
    if (isHurried) level.Tap(level.NodeOf(level.Card(23)));
    for (auto& count = frames[isHurried]; level.Card(10).isAddNCardAnimationProcess(); ++count) {
      if (!isHurried && count == 70) level.Write("add_n_card");
      level.Step();
    }
    level.CheckViewsAtRest();
  }
  CHECK(frames[true] < frames[false] / 2);
}
