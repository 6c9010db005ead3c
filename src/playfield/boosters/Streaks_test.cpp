#include "playfield/boosters/Streaks.h"

#include <doctest/doctest.h>

#include "ecs/components/Boosters.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/boosters/BoosterSystems.h"
#include "playfield/card-generator/PlayfieldCardGenerator.h"
#include "playfield/core/LevelFixture.h"
#include "playfield/core/LevelRewards.h"

using namespace Features::Playfield;
using namespace Data::Cards;
using Data::Streaks::StreakType;
using enum CardFaceType;
using enum EcsFeatures::PlayfieldFeature;

namespace {
/// Notes when a streak was completed: the request is gone after the tick.
struct Listener : Common::Ecs::Systems::Infrastructure::EcsSystemController, Common::Ecs::IExecuteSystem {
  explicit Listener(Ref<PlayFieldContext> playField, Ref<int> heard)
      : PlayField(std::move(playField)), Heard(std::move(heard)) {}
  void Execute() override { *Heard += PlayField->isRequestStreakCompleted(); }
  Ref<PlayFieldContext> PlayField;
  Ref<int> Heard;
};

struct StreakLevel : LevelFixture {
  explicit StreakLevel(std::vector<StreakType> streaks, int cards = 12) : LevelFixture(Deal(streaks, cards)) {
    Installers::InstallBoosterSystems(*Services);
    Services->Bind<int>(Heard);
    Common::Ecs::Installer::BindEcsSystems<Listener>(*Services);
    Services->Bind<CardGenerator::PlayfieldCardGenerator>().As<CardGenerator::ICardGenerator>().Single();
    Start({CoreFeature, StreakFeature, RewardFeature, SamsTreatFeature}, {Common::Ecs::GetSystemType<Listener>()});
  }
  static Data::LevelPropertyBase Deal(const std::vector<StreakType>& streaks, int cards) {
    Data::LevelPropertyBase deal;
    // Sixes and sevens in turn fit on each other.
    for (int i = 0; i < cards; ++i) deal.Playfield.push_back(MakeCard(i % 2 ? SEVEN : SIX, {i * 200, 0}));
    deal.Stack = {MakeCard(FIVE), MakeCard(FIVE), MakeCard(EIGHT)};
    if (streaks.empty()) return deal;
    auto& list = deal.Streaks.emplace_back().StreakList;
    for (auto type : streaks) list.emplace_back().StreakType = type;
    return deal;
  }
  void Play(int from, int to) {
    for (int i = from; i < to; ++i) Tap(BoardCard(i));
  }
  Ref<int> Heard = std::make_shared<int>(0);
};
}  // namespace

TEST_CASE("five cards in a row make a streak, a draw begins anew") {
  StreakLevel level({StreakType::CARD, StreakType::COINS_SMALL});
  level.Play(0, 4);
  CHECK(level.BoardCard(3).hasStreakCard());
  level.Draw();
  CHECK(!level.BoardCard(3).hasStreakCard());
  level.Play(4, 8);
  CHECK(Extensions::StreaksCount(level.World()) == 0);
  level.Play(8, 9);
  CHECK(Extensions::StreaksCount(level.World()) == 1);
  CHECK(*level.Heard == 1);
  CHECK(Extensions::GetStreakMultiplierByStreakCount(level.World(), 0) == 2);  // all are clubs
  CHECK(Extensions::GetStreakDataByStreakCount(level.World(), 3)->StreakType == StreakType::COINS_SMALL);
  CHECK_THROWS_WITH(Extensions::GetStreakMultiplierByStreakCount(level.World(), 1),
                    "Streak completed with no streak cards");

  // Taken back, it counts no more; and what undo puts back is not rewarded again.
  auto& last = level.BoardCard(8);
  auto played = last.playedCard();
  last.RemovePlayedCard();
  level.Tick();
  CHECK(Extensions::StreaksCount(level.World()) == 0);
  last.isApplyUndoAction(true);
  last.AddPlayedCard(played.StackCardIndex, played.OrderOnCurrentTrayCard);
  level.Tick();
  CHECK(Extensions::StreaksCount(level.World()) == 1);
  CHECK(*level.Heard == 1);
}

TEST_CASE("a windmill that is drawn right after a streak doesn't complete it again") {
  StreakLevel level({StreakType::CARD});
  level.StackCard(1).isWindmillCard(true);
  level.Play(0, 5);
  level.Draw();
  CHECK(*level.Heard == 1);
}

TEST_CASE("carrots on the meter shorten streaks") {
  StreakLevel level({StreakType::COINS_LARGE});
  level.World().ReplaceEnableStreakCarrotViews(2);
  level.Play(0, 2);
  CHECK(Extensions::StreaksCount(level.World()) == 1);
}

TEST_CASE("a streak brings what its place in the list says, twice when it has one colour") {
  struct Row {
    StreakType Type;
    bool IsOneColor;
    int StackCards, Wilds, Credits;
  };
  // The level costs 4000 credits.
  for (auto [type, isOneColor, stackCards, wilds, credits] :
       {Row{StreakType::CARD, true, 2, 0, 0}, Row{StreakType::CARD, false, 1, 0, 0},
        Row{StreakType::WILD, true, 2, 2, 0}, Row{StreakType::COINS_SMALL, false, 0, 0, 200},
        Row{StreakType::COINS_LARGE, true, 0, 0, 1600}, Row{StreakType::COLOR_RED, true, 0, 0, 0}}) {
    CAPTURE(ToText(type));
    StreakLevel level({type});
    if (!isOneColor) level.BoardCard(1).ReplaceClassicCard(SEVEN, CardSuitType::HEARTS);
    auto stack = level.World().GetGroup(PlayFieldMatcher::AllOf(PlayFieldMatcher::StackCard));
    int before = stack.Count();
    level.Play(0, 6);
    CHECK(stack.Count() - before == stackCards);
    CHECK(level.World().GetGroup(PlayFieldMatcher::WildCard).Count() == wilds);
    CHECK(Extensions::StreakCreditsReward(level.World()) == credits);
    CHECK(!level.World().hasBonesCollectedCount());
  }
}

TEST_CASE("a card without a colour, as a slice may take one, counts for the streak but breaks its colour") {
  for (int colorless : {0, 3}) {
    StreakLevel level({StreakType::CARD});
    level.BoardCard(colorless).RemoveCardSuitColor();
    level.Play(0, 5);
    CHECK(Extensions::StreaksCount(level.World()) == 1);
    CHECK(Extensions::GetStreakMultiplierByStreakCount(level.World(), 0) == 1);
  }
}

TEST_CASE("a level without streaks has none, nor has one with a streak of nothing") {
  std::vector<StreakType> streaks;
  SUBCASE("no list") {}
  SUBCASE("a streak of nothing") { streaks = {StreakType::CARD, StreakType::NONE}; }
  StreakLevel level(streaks);
  level.Play(0, 12);
  CHECK(Extensions::StreaksCount(level.World()) == 0);
  CHECK(!Extensions::GetStreakDataByStreakCount(level.World(), 0));
  CHECK(*level.Heard == 0);
}
