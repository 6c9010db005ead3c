// Seconds: 90
#include <doctest/doctest.h>

#include <ranges>

#include "LevelTrial.h"
#include "MapLevels.h"
#include "ecs/components/Finish.h"
#include "playfield/core/PlayfieldFeaturesByLevelProperty.h"
#include "playfield/core/Stars.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/finish/LevelEnd.h"

using namespace Features::Playfield;
using namespace Simulator;
using Data::LevelPropertyBase;
using enum EcsFeatures::PlayfieldFeature;
using M = PlayFieldMatcher;

namespace {
/// A level as a player gets it, played by the simulated one.
struct PlayedLevel : SimulatedLevel {
  PlayedLevel(const LevelPropertyBase& stored, int seed) : SimulatedLevel(stored, seed) {
    Services->Bind<SimulatorStrategy>(std::make_shared<SimulatorStrategy>(SimulatorStrategy::Base));
    *Deal = ChooseDeal(stored);
    auto rules = EcsFeatures::GetFeatures({CoreFeature, StreakFeature, WildCardFeature, StarsFeature, RewardFeature,
                                           FinishFeature, ProposeFinishLevelFeature});
    Deal->HasUndo = Deal->HasPlus5 = Deal->HasCornerWildCard = false;
    std::ranges::copy(PlayfieldFeaturesByLevelProperty::GetByUsed(*Deal), std::back_inserter(rules));
    Start({std::make_shared<SimulatorSessionFeature>(), std::make_shared<Common::Ecs::CustomEcsFeatureSetup>(
                                                            OnlyFeatures(PlayfieldSystemsOrder::Logical(), rules))});
    for (int ticks = 0; !World().isRequestFinish() && !World().isNoPlayableCards(); ++ticks) {
      REQUIRE(ticks < 400);
      Tick();
    }
  }
};
}  // namespace

TEST_CASE("the plain levels of the first map are dealt, played to their end and scored") {
  int levels = 0, won = 0;
  for (auto& stored : MapLevels::Read(1)) {
    if (Data::Extensions::GetLevelFeatures(stored).HasAnyFeature()) continue;
    CAPTURE(stored.Name);
    PlayedLevel level(stored, ++levels);
    auto& world = level.World();
    int left = world.GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard, M::HiddenCard)).Count();
    CHECK((left == 0) == Extensions::IsWon(world));
    CHECK(world.starPoints().Value > 0);
    CHECK(level.Purse->Granted[Common::RewardSkuId::Credits] > 0);
    if (!Extensions::IsWon(world)) continue;
    ++won;
    CHECK(world.starsGained().Value >= 1);
    CHECK(world.starPoints().Value >= Extensions::GetPointsForStar(world, world.starsGained().Value));
  }
  MESSAGE(won, " of ", levels, " levels won");
  CHECK(levels > 50);
  CHECK(won > levels / 4);
  CHECK(won < levels);
}

TEST_CASE("obstacles come in all their forms, and each form is dealt, played and can be won") {
  using namespace Data::Cards;
  using Has = std::function<bool(const LevelPropertyBase&)>;
  auto card = [](auto fits) -> Has { return [fits](auto& deal) { return std::ranges::any_of(deal.Playfield, fits); }; };
  auto code = [](auto fits) -> Has {
    return [fits](auto& deal) {
      return !deal.CodeBreakers.empty() && std::ranges::any_of(deal.CodeBreakers[0].CardValues, fits);
    };
  };
  std::vector<std::pair<std::string, Has>> forms = {
      {"ropes", card([](auto& c) { return c.ConnectedCardIndex >= 0; })},
      {"bombs", card([](auto& c) { return c.AddonType == CardAddonType::SUICIDE; })},
      {"value changers", card([](auto& c) { return c.AddonType == CardAddonType::CHANGER; })},
      {"reflection", card([](auto& c) { return c.HasReflectionCard(); })},
      {"scrolls right", card([](auto& c) { return c.Position.x > 1200; })},
      {"scrolls left", card([](auto& c) { return c.Position.x < -1200; })},
      {"three pages", card([](auto& c) { return c.Position.y > 2000; })},
      {"code of a suit", code([](auto& v) { return v.CardSuit != CardSuitType::NONE; })},
      {"code of a colour", code([](auto& v) { return v.CardColor != CardSuitColorType::NONE; })},
      {"two locks", [](auto& deal) { return deal.CodeBreakers.size() > 1; }},
      {"unpleasant surprise", card([](auto& c) { return c.SurpriseStrategy == SurpriseStrategy::NEGATIVE; })},
      {"fixed surprise", card([](auto& c) { return c.SurpriseStrategy == SurpriseStrategy::FIXED; })}};
  std::vector<LevelPropertyBase> levels;
  for (int map = 1; map <= 4; ++map) std::ranges::move(MapLevels::Read(map), std::back_inserter(levels));
  for (auto& [name, has] : forms) {
    CAPTURE(name);
    bool isWon = false;
    int seed = 0;
    for (auto& stored : levels | std::views::filter(has) | std::views::take(4)) {
      CAPTURE(stored.Name);
      for (int game = 0; game < 4 && !isWon; ++game) isWon = Extensions::IsWon(PlayedLevel(stored, ++seed).World());
    }
    CHECK(isWon);
  }
}

TEST_CASE("the content tool's trial games foretell the wins and stars of the real rules, with every feature") {
  using Has = Data::LevelFeatures;
  std::pair<std::string, Has> kinds[] = {{"plain", {}},
                                         {"wild", {.HasExtraWildCards = true}},
                                         {"added cards", {.HasExtraAddCards = true}},
                                         {"code", {.HasCodeBreaker = true}},
                                         {"ropes", {.HasConnectedCards = true}},
                                         {"bombs", {.HasAddonSuicide = true}},
                                         {"value changers", {.HasAddonChanger = true}},
                                         {"scrolling", {.HasScrolling = true}},
                                         {"big cards", {.HasBigCards = true}},
                                         {"colour cards", {.HasColorCards = true}},
                                         {"ladder", {.HasLadder = true}},
                                         {"squirrel", {.HasSquirrel = true}},
                                         {"mouse", {.HasMouse = true}},
                                         {"frog", {.HasFrog = true}},
                                         {"reflection", {.HasReflectionCard = true}},
                                         {"surprise", {.HasSurpriseCards = true}}};
  std::vector<LevelPropertyBase> levels;
  for (int map = 1; map <= 6; ++map) std::ranges::move(MapLevels::Read(map), std::back_inserter(levels));
  LevelTrial trial;
  for (auto& [name, features] : kinds) {
    auto isOfKind = [&features = features](auto& level) {
      return Data::Extensions::GetLevelFeatures(level) == features;
    };
    Outcomes real;
    std::array<double, 3> foretold{};
    int count = 0;
    for (auto& level : levels | std::views::filter(isOfKind) | std::views::take(10)) {
      real += trial.Play(level, LevelTrial::Deals::Random, 40);
      for (size_t star = 0; star < 3; ++star) foretold[star] += level.StarProbs.at(star);
      ++count;
    }
    CAPTURE(name);
    REQUIRE(count > 0);
    CHECK(real.Errors == 0);
    for (int stars = 1; stars <= 3; ++stars) {
      CAPTURE(stars);
      // The simulated player never takes the last of several cards, which costs it about 5 wins in 100.
      CHECK(std::abs(real.AtLeast(stars) - foretold[size_t(stars - 1)] / count) < 0.15);
    }
  }
}

TEST_CASE("the first levels are nearly always won, later ones about half of the time with one, two or three stars") {
  auto levels = MapLevels::Read(1);
  LevelTrial trial;
  auto play = [&](int first, int last) {
    Outcomes outcomes;
    for (int level = first; level <= last; ++level)
      outcomes += trial.Play(levels[size_t(level - 1)], LevelTrial::Deals::Chosen, 4);
    CHECK(outcomes.FailedSearches + outcomes.Errors == 0);
    return outcomes;
  };
  CHECK(play(1, 6).AtLeast(3) == 1);
  CHECK(play(7, 14).AtLeast(1) > 0.88);
  CHECK(play(15, 22).AtLeast(1) > 0.65);
  auto later = play(155, 180);
  CHECK(later.AtLeast(1) > 0.3);
  CHECK(later.AtLeast(1) < 0.65);
  for (int stars = 1; stars <= 3; ++stars) CHECK(later.ShareOfWins(stars) > 0.12);
}

TEST_CASE("a replay has another board with the same features, and each feature comes at its level") {
  auto levels = MapLevels::ReadWithAlternatives(1);
  for (auto& level : levels) {
    CAPTURE(level.Original.Name);
    REQUIRE(level.Alternatives.size() == 1);
    auto& again = level.Alternatives[0];
    CHECK(Data::Extensions::GetLevelFeatures(again) == Data::Extensions::GetLevelFeatures(level.Original));
    CHECK(!std::ranges::equal(again.Playfield, level.Original.Playfield, {}, &Data::Cards::CardProperty::Position,
                              &Data::Cards::CardProperty::Position));
    CHECK(again.BoneRewards.empty());
  }
  auto addsCards = [](auto& level) { return Data::Extensions::GetLevelFeatures(level.Original).HasExtraAddCards; };
  CHECK(std::ranges::find_if(levels, addsCards) - levels.begin() + 1 == 18);
}
