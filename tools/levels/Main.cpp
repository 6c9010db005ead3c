// Plays the levels of the content by the real rules, and names those that are impossible, too hard, dull or slow to
// deal.
#include <fmt/format.h>

#include "LevelTrial.h"
#include "MapLevels.h"

using Features::Playfield::Data::LevelPropertyBase;

namespace {
constexpr int kMaps = 46;
constexpr int kFewestDeals = 8, kListedDeals = 60, kMostDeals = 400;  // of a level
constexpr double kFewestWins = 0.2, kMostDraws = 1.6, kLongestDealTime = 500;

/// A level that may be too hard is played until that is clear.
Outcomes Measure(LevelTrial& trial, const LevelPropertyBase& level, int fewestDeals) {
  Outcomes outcomes;
  for (int deals = 0; deals < kMostDeals;) {
    // Batches grow by half of what was played: from 8 the totals are 8, 16, 24, 36, 54 and so on.
    // The last batch can pass kMostDeals, as 271 deals become 406.
    int more = std::max(fewestDeals, deals / 2);
    outcomes += trial.Play(level, LevelTrial::Deals::Chosen, more);
    deals += more;
    // The margin shrinks as deals add up: after 8 the share of wins must exceed about 0.45, after
    // 400 only 0.235. A level near or below kFewestWins is therefore played to the end.
    if (outcomes.AtLeast(1) > kFewestWins + 0.7 / std::sqrt(deals)) break;
  }
  return outcomes;
}

std::string_view FaultOf(const LevelPropertyBase& level, const Outcomes& outcomes) {
  // The first fault found is the one named, so this test must stay ahead of the next, which holds
  // for a share of 0 as well.
  if (outcomes.AtLeast(1) == 0) return "impossible";
  if (outcomes.AtLeast(1) < kFewestWins) return "too hard";
  if (outcomes.Errors) return "the rules log an error";
  if (outcomes.FailedSearches) return "good deals are rare";
  if (std::ranges::max(outcomes.DealTimes) > kLongestDealTime) return "slow to deal";
  // With 40 cards on the board, a stack of more than 64 is dull. An empty result means no fault.
  return double(level.Stack.size()) > kMostDraws * double(level.Playfield.size()) ? "dull: more draws than plays" : "";
}

std::string Describe(Outcomes outcomes) {
  auto& times = outcomes.DealTimes;
  // Sorting puts the median in the middle and the longest time at the back, so at least one deal
  // must have been played. The outcomes are a copy, and the caller's order stays.
  std::ranges::sort(times);
  return fmt::format("{:>3.0f} % won, with stars {:>3.0f} {:>3.0f} {:>3.0f} %, dealt in {:.1f} ms, at most {:.0f}",
                     outcomes.AtLeast(1) * 100, outcomes.ShareOfWins(1) * 100, outcomes.ShareOfWins(2) * 100,
                     outcomes.ShareOfWins(3) * 100, times[times.size() / 2], times.back());
}
}  // namespace

int main(int count, char** words) {
  FrameLoop::Main();  // this thread is the main one
  SetMinimumLogLevel(LogLevel::Warning);
  bool isListing = false;
  std::vector<int> maps;
  for (std::string_view word : std::span(words + 1, words + count)) {
    if (word == "--list") {
      isListing = true;
    } else if (int map = std::atoi(word.data()); map >= 1 && map <= kMaps) {
      maps.push_back(map);
    } else {
      // A word that is no number ends here too, since atoi makes it 0.
      fmt::print(stderr, "level_tool [--list] [MAP...]   plays the levels of these maps (1 to 46), or of all\n");
      return 2;
    }
  }
  if (maps.empty()) {
    maps.resize(kMaps);
    std::iota(maps.begin(), maps.end(), 1);
  }

  LevelTrial trial;
  Outcomes all;
  int faults = 0;
  for (int map : maps) {
    Outcomes ofMap;
    for (auto& level : MapLevels::ReadWithAlternatives(map)) {
      // The original goes in front of its alternatives, so it is measured and counted like them.
      level.Alternatives.insert(level.Alternatives.begin(), level.Original);
      for (auto& deal : level.Alternatives) {
        auto outcomes = Measure(trial, deal, isListing ? kListedDeals : kFewestDeals);
        auto fault = FaultOf(deal, outcomes);
        if (isListing || !fault.empty()) {
          fmt::print("{:<44}{:>3} cards {:>3} stack {}  {}\n", deal.Name, deal.Playfield.size(), deal.Stack.size(),
                     Describe(outcomes), fault);
        }
        faults += !fault.empty();
        ofMap += outcomes;
      }
    }
    fmt::print("map {}: {}\n", map, Describe(ofMap));
    // Shows each map's result at once, even when the output goes to a pipe or a file and is
    // buffered.
    std::fflush(stdout);
    all += ofMap;
  }
  fmt::print("all: {}; {} faults\n", Describe(all), faults);
  // The exit code is 0 without faults, 1 with some, and 2 for wrong arguments.
  return faults != 0;
}
