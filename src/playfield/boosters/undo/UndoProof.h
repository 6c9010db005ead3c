#pragma once
#include <doctest/doctest.h>

#include "ecs/components/Boosters.h"
#include "ecs/components/CardAddons.h"
#include "ecs/components/Finish.h"
#include "ecs/components/Obstacles.h"
#include "playfield/boosters/BoosterFixture.h"
#include "playfield/core/Counters.h"
#include "playfield/core/LevelRewards.h"

// For tests: whatever cards a level has, a move and its undo leave the world as it was. A feature with cards of its own
// calls CheckUndoInRandomGame with a level that has them, and adds the values of its components to DescribeForUndo.

namespace Features::Playfield {

/// One line for each entity in play, and one for the level's counters.
inline std::vector<std::string> DescribeForUndo(PlayFieldContext& world) {
  using M = PlayFieldMatcher;
  auto compared = world.UndoneKinds();
  // Marks for the views, which only views take off again, and what the report has noted.
  for (auto kind : {M::UndoToStack, M::UndoFromOutside, M::PlacedOnCurrentTrayPos, M::PresentVisuallyOnPlayfield,
                    M::OpenedStackCardStatus}) {
    compared.Remove(kind);
  }
  std::map<int, std::string> lines;
  for (auto& entity : world.GetGroup(M::AnyOf(M::CardBack, M::CodeBreaker, M::Frog))) {
    bool isPutAway = entity.isHiddenCard() && entity.hasExtraStackCard();
    bool isInHolder = entity.isCornerWildCard() && !entity.hasPlayedCard();
    if (isPutAway || isInHolder) continue;
    auto& line = lines[entity.CreationIndex()] = std::to_string(entity.CreationIndex());
    (entity.Kinds() & compared).ForEach([&](auto kind) { line += " " + std::string(world.Kinds()[kind].Name); });
    auto add = [&line](std::string_view name, auto... values) {
      line += ", " + std::string(name);
      ((line += " " + std::to_string(int(values))), ...);
    };
    if (entity.hasClassicCard()) add("face", entity.classicCard().CardFace, entity.classicCard().CardSuit);
    if (entity.hasStackCard()) add("order", entity.stackCard().Order);
    if (entity.hasPlayedCard())
      add("at", entity.playedCard().StackCardIndex, entity.playedCard().OrderOnCurrentTrayCard);
    if (entity.hasStreakCard()) add("streak", entity.streakCard().StreakCount);
    if (entity.hasBomb()) add("bomb", entity.bomb().LeftMovesToExplode);
    if (entity.hasCodeBreaker()) {
      for (int id : entity.codeBreakerElementBreakingCardsIds().Value) add("broken by", id);
    }
    if (entity.isFrog())
      add("frog", entity.frogState().Value, entity.frogPoints().Current, entity.frogJumpsCount().Value);
    if (entity.hasLeftBlockCardSteps()) add("steps", entity.leftBlockCardSteps().Value);
  }
  auto& counters = lines[-1] = "stars " + std::to_string(Extensions::StarPoints(world));
  for (auto kind : {M::StreaksCount, M::UsedCornerWildCardCount, M::BonesCollectedCount, M::NextUndoStepIndex,
                    M::LeftPagesOnLadderScroll, M::LeftLaddersOnCurrentPage}) {
    counters += ", " + std::string(world.Kinds()[kind].Name) + " " + std::to_string(Extensions::Counted(world, kind));
  }
  std::vector<std::string> all;
  for (auto& [index, line] : lines) all.push_back(std::move(line));
  return all;
}

/// Plays a started level with undo at random, now and then taking some moves back. Answers with the number of undos.
inline int CheckUndoInRandomGame(BoosterFixture& level, int seed, int turns = 80) {
  using M = PlayFieldMatcher;
  auto& world = level.World();
  Random random(seed);
  level.Settle();
  std::vector<std::vector<std::string>> before;
  int undos = 0;
  for (int turn = 0; turn < turns && !world.isRequestFinish(); ++turn) {
    if (!before.empty() && random.Next(0, 3) == 0) {
      level.Undo();
      level.Tick();  // a ladder counts its new page one tick later
      ++undos;
      auto now = DescribeForUndo(world);
      INFO("seed ", seed, ", turn ", turn);
      REQUIRE(now.size() == before.back().size());
      for (size_t i = 0; i < now.size(); ++i) REQUIRE(now[i] == before.back()[i]);
      before.pop_back();
      continue;
    }
    auto state = DescribeForUndo(world);
    int step = world.nextUndoStepIndex().Index;
    std::vector<PlayFieldEntity*> playable;
    for (auto& card : world.GetGroup(M::AvailableToPlay)) playable.push_back(&card);
    if (!playable.empty()) {
      if (random.Next(0, 8) == 0) world.isRequiredNextStackCard(true);  // another finger at the same time
      level.Tap(*playable[size_t(random.Next(0, int(playable.size())))]);
    } else if (world.hasCornerWildPrice() && random.Next(0, 2) == 0) {
      level.BuyWild();
    } else {
      level.Draw();
    }
    level.Settle();
    level.Tick();
    if (world.nextUndoStepIndex().Index != step) before.push_back(std::move(state));
  }
  return undos;
}

}  // namespace Features::Playfield
