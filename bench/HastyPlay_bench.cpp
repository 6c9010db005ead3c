// Plays shipped levels in the whole game by touches that wait for nothing, with all events on, to see that the player
// always comes back to the map. Sweep.h names the settings.
#include "base/LogCapture.h"
#include "bench/Sweep.h"
#include "tests/HastyPlayer.h"

using namespace Features::Playfield;

namespace {
/// One player after another: whoever meets a fault is replaced.
struct Players {
  explicit Players(LocalServices::Options options) : Options(std::move(options)) {}
  template <class F>
  std::string Play(F play) {
    LogCapture log;
    std::string ending;
    try {
      if (!Player) Player = std::make_unique<HastyPlayer>(Options);
      ending = play(*Player);
    } catch (const std::exception& e) {
      ending = e.what();
    } catch (...) {  // a failed check of the player's
      ending = "stuck: " + NameOfScreen(*Player);
    }
    auto errors = log.Lines(LogLevel::Error);
    if (!errors.empty()) ending = fmt::format("error: logged {} ({})", errors.front(), ending);
    bool isFair = ending == "won" || ending.starts_with("lost");
    if (!isFair && !ending.starts_with("stuck") && !ending.starts_with("error")) ending = "error: " + ending;
    if (!isFair) Player.reset();
    return ending;
  }
  LocalServices::Options Options;
  std::unique_ptr<HastyPlayer> Player;
};

LocalServices::Options WithFlags(int level, std::initializer_list<const char*> flags) {
  LocalServices::Options options{.Level = level};
  for (auto* flag : flags) options.Flags[flag] = true;
  return options;
}
}  // namespace

TEST_CASE("levels of the map and of the glade") {
  int processes = std::getenv("LEVEL") ? 1 : Setting("JOBS", 3);
  Report(RunInProcesses(processes, [processes](int process, std::FILE* lines) {
    Players players(WithFlags(
        150, {"MyFarm", "Tournaments", "DiceQuest", "FarmerPass", "Piggy", "WinStreak", "GoldenGladeFeature"}));
    ForEachGame(process, processes, 40, 1, [&](const Data::LevelPropertyBase& deal, int seed) {
      Luggage luggage(seed);
      fmt::print(lines, "{} {}\t{}\t", deal.Name, seed, fmt::join(KindsOf(deal, luggage), ";"));
      std::fflush(lines);
      fmt::print(lines, "{}\n", players.Play([&](auto& player) { return player.PlayDeal(deal, luggage, seed); }));
    });
  }));
}

TEST_CASE("levels of the leagues") {
  int processes = Setting("JOBS", 3), rounds = Setting("GAMES", 20);
  Report(RunInProcesses(processes, [rounds](int, std::FILE* lines) {
    Players players(WithFlags(11'392, {"MasterLeagues", "MastersLeaguePowerUps", "LuckyWheelInMasterLeague"}));
    for (int round = 0; round < rounds; ++round) {
      fmt::print(lines, "round {}\tall;league\t", round);
      std::fflush(lines);
      fmt::print(lines, "{}\n", players.Play([](auto& player) { return player.PlayNextLevel(); }));
    }
  }));
}
