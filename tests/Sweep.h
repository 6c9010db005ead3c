// Playing many levels to see that each can be played to its end.
#pragma once
#include <fmt/format.h>

#include "ecs/PlayField.h"
#include "map/data/TutorialLevelData.h"
#include "playfield/data/LevelQueries.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/LevelEnd.h"
#include "tools/levels/MapLevels.h"

namespace Features::Playfield {

/// What the player takes along: any of three power-ups, and carrots.
struct Luggage {
  /// All eight choices of power-ups come in turn, every other one with carrots.
  explicit Luggage(int number)
      : HasFirst(number & 1),
        HasWindmill(number & 2),
        HasWildDrop(number & 4),
        Carrots(number / 8 % 2 * (number % 3 + 1)) {}

  /// The first power-up takes the deal's obstacles off, or cards where there are none.
  void Pack(Data::LevelPropertyBase& deal, Data::StartLevelConfig& start) const {
    auto has = Data::Extensions::GetLevelFeatures(deal);
    auto& first = has.HasCodeBreaker    ? start.PowerUpRemoveCodeBreaker
                  : has.HasAddonSuicide ? start.PowerUpRemoveSuicide
                  : has.HasAddonChanger ? start.PowerUpRemoveValueChanger
                                        : start.PowerUpRemoveCardsAtStart;
    first = HasFirst;
    start.PowerUpClearPlayables = HasWindmill;
    start.PowerUpWildDrop = HasWildDrop;
    deal.HasWinStreak = Carrots > 0;
    deal.CarrotCardsAmount = Carrots;
    deal.StreakCarrotsAmount = Carrots ? 3 - Carrots : 0;
    deal.RestoredBoneRewards = Data::Extensions::GetBoneRewardByGroup(deal, 0);
  }

  bool HasFirst, HasWindmill, HasWildDrop;
  int Carrots;
};

/// How a finished level ended.
inline std::string EndingOf(PlayFieldContext& world) {
  return world.isBombFinish()              ? "lost by a bomb"
         : world.isCodeBreakerUnsolvable() ? "lost by a code"
         : Extensions::IsWon(world)        ? "won"
                                           : "lost by the challenge";
}

/// The names of what a deal has, and of what was taken along.
inline std::vector<std::string> KindsOf(const Data::LevelPropertyBase& deal, const Luggage& luggage) {
  using Has = Data::LevelFeatures;
  static constexpr std::pair<const char*, bool Has::*> kNames[] = {{"wild cards", &Has::HasExtraWildCards},
                                                                   {"added cards", &Has::HasExtraAddCards},
                                                                   {"code", &Has::HasCodeBreaker},
                                                                   {"challenge", &Has::HasChallenge},
                                                                   {"ropes", &Has::HasConnectedCards},
                                                                   {"bombs", &Has::HasAddonSuicide},
                                                                   {"value changers", &Has::HasAddonChanger},
                                                                   {"scrolling", &Has::HasScrolling},
                                                                   {"big cards", &Has::HasBigCards},
                                                                   {"colour cards", &Has::HasColorCards},
                                                                   {"ladder", &Has::HasLadder},
                                                                   {"squirrel", &Has::HasSquirrel},
                                                                   {"mouse", &Has::HasMouse},
                                                                   {"frog", &Has::HasFrog},
                                                                   {"reflection", &Has::HasReflectionCard},
                                                                   {"surprise", &Has::HasSurpriseCards}};
  auto has = Data::Extensions::GetLevelFeatures(deal);
  std::vector<std::string> kinds{"all"};
  for (auto [name, feature] : kNames) {
    if (has.*feature) kinds.push_back(name);
  }
  if (kinds.size() == 1) kinds.push_back("plain");
  if (luggage.HasFirst) kinds.push_back("+ first power-up");
  if (luggage.HasWindmill) kinds.push_back("+ windmill");
  if (luggage.HasWildDrop) kinds.push_back("+ wild drop");
  if (luggage.Carrots) kinds.push_back("+ carrots");
  return kinds;
}

/// All deals of a map with their alternatives, in the order of its levels. The glade's maps follow the main ones, and
/// the lessons' own deals come last.
struct SweptMaps {
  static constexpr int kMain = 46, kGlade = 11, kCount = kMain + kGlade + 1;

  static std::vector<Data::LevelPropertyBase> Read(int map) {
    std::vector<Data::LevelPropertyBase> deals;
    if (map >= kMain + kGlade) return ReadLessons();
    for (auto& level : map < kMain ? MapLevels::ReadWithAlternatives(map + 1)
                                   : MapLevels::ReadAsset(fmt::format("GladeConfig_{}", map - kMain + 1))) {
      deals.push_back(std::move(level.Original));
      std::ranges::move(level.Alternatives, std::back_inserter(deals));
    }
    return deals;
  }

 private:
  static std::vector<Data::LevelPropertyBase> ReadLessons() {
    std::vector<Data::LevelPropertyBase> deals;
    auto add = [&](const Ref<Data::LevelPropertyBase>& deal) {
      if (deal) deals.push_back(*deal);
    };
    for (auto& deal : MapLevels::ReadConfig<Map::Data::TutorialLevelData>("TutorialConfig").Tutorials) add(deal);
    for (auto& crop : MapLevels::ReadConfig<Map::Data::TutorialWinStreakLevelData>("WinStreakConfig").CropFields)
      std::ranges::for_each(crop.Levels, add);
    return deals;
  }
};

}  // namespace Features::Playfield
