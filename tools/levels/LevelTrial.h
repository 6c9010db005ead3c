#pragma once
#include <array>
#include <ctime>
#include <numeric>

#include "base/LogCapture.h"
#include "tools/levels/SimulatedLevel.h"

/// How games ended.
struct Outcomes {
  std::array<int, 4> ByStars{};   ///< a lost game has none
  std::vector<double> DealTimes;  ///< milliseconds that the game took to choose each deal
  int FailedSearches = 0;         ///< no deal was good, and the last one was played
  int Errors = 0;                 ///< that were logged, as by a game that never ends

  int Games() const { return ByStars[0] + ByStars[1] + ByStars[2] + ByStars[3]; }
  /// The share of games with so many stars or more; 1 is that of the wins.
  double AtLeast(int stars) const {
    return std::reduce(ByStars.begin() + stars, ByStars.end()) / double(std::max(1, Games()));
  }
  double ShareOfWins(int stars) const { return ByStars[size_t(stars)] / double(std::max(1, Games() - ByStars[0])); }
  void operator+=(const Outcomes& more) {
    for (size_t i = 0; i < ByStars.size(); ++i) ByStars[i] += more.ByStars[i];
    DealTimes.insert(DealTimes.end(), more.DealTimes.begin(), more.DealTimes.end());
    FailedSearches += more.FailedSearches;
    Errors += more.Errors;
  }
};

/// Plays levels by the real rules, with a player who takes any card that fits. The same calls always measure alike.
class LevelTrial {
  using Simulator = Features::Playfield::Simulator::PlayfieldSimulatorBase;

 public:
  enum class Deals { Chosen, Random };  ///< as players get them, or the first that come
  Outcomes Play(const Features::Playfield::Data::LevelPropertyBase& level, Deals deals, int count) {
    using namespace Features::Playfield::Simulator;
    auto simulator = _tree.Children().Create(Factory<Simulator>(_game.Services->weak_from_this()));
    RunToEnd(simulator->Initialize({std::make_shared<Features::Playfield::Data::LevelPropertyBase>(level),
                                    std::make_shared<SimulatorStatistics>(),
                                    {.IsNeedSimulateWithStars = true}}));
    Outcomes outcomes;
    LogCapture log;
    for (int deal = 0; deal < count; ++deal) {
      auto start = std::clock();
      outcomes.FailedSearches +=
          !(deals == Deals::Chosen ? simulator->RunAllSimulations({}) : simulator->GenerateCards());
      outcomes.DealTimes.push_back(1000. * double(std::clock() - start) / CLOCKS_PER_SEC);
      for (int game = 0; game < (deals == Deals::Chosen ? kGamesOfChosenDeal : 1); ++game) {
        auto result = simulator->StartSimulation({SimulatorIntelligenceTypes::RANDOM_PLAYABLE}, {});
        ++outcomes.ByStars[size_t(result.IsSucceed ? result.Stars : 0)];
      }
    }
    simulator->Dispose();
    outcomes.Errors = int(log.Lines(LogLevel::Error).size());
    return outcomes;
  }

 private:
  static constexpr int kGamesOfChosenDeal = 3;  // choosing one takes many more

  Features::Playfield::SimulatedLevel _game;
  TestTree _tree;
};
