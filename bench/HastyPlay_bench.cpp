// Plays shipped levels in the whole game by touches that wait for nothing, with all events on, to see that the player
// always comes back to the map. Sweep.h names the settings.
#include "bench/Sweep.h"
#include "tests/HastyPlayer.h"

using namespace Features::Playfield;

namespace {
/// The first error that is logged while it stands, with what it comes from.
struct FirstError : ILogSink {
  void Write(const LogEntry& entry) override {
    if (entry.Level >= LogLevel::Error && Text.empty()) Text = entry.Line();
    std::ranges::replace(Text, '\n', ' ');
  }
  std::string Text;
};

/// One player after another: whoever meets a fault is replaced.
struct Players {
  explicit Players(LocalServices::Options options) : Options(std::move(options)) {}
  template <class F>
  std::string Play(F play) {
    auto error = std::make_shared<FirstError>();
    auto sinks = SetLogSinks({error});
    std::string ending;
    try {
      if (!Player) Player = std::make_unique<HastyPlayer>(Options);
      ending = play(*Player);
    } catch (const std::exception& e) {
      ending = e.what();
    } catch (...) {  // a failed check of the player's
      ending = "stuck: " + NameOfScreen(*Player);
    }
    if (!error->Text.empty()) ending = fmt::format("error: {} ({})", error->Text, ending);
    bool isFair = ending == "won" || ending.starts_with("lost");
    if (!isFair && !ending.starts_with("stuck") && !ending.starts_with("error")) ending = "error: " + ending;
    if (!isFair) Player.reset();
    SetLogSinks(std::move(sinks));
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
      WriteGame(lines, fmt::format("{} {}", deal.Name, seed), KindsOf(deal, luggage),
                [&] { return players.Play([&](auto& player) { return player.PlayDeal(deal, luggage, seed); }); });
    });
  }));
}

/// What the same player does over and over again.
template <class F>
static void PlayRounds(const char* name, const LocalServices::Options& options, F play) {
  int rounds = Setting("GAMES", 20);
  Report(RunInProcesses(Setting("JOBS", 3), [&](int process, std::FILE* lines) {
    Players players(options);
    for (int round = 0; round < rounds; ++round) {
      int seed = process * rounds + round;
      WriteGame(lines, fmt::format("{} {}", name, seed), {"all"},
                [&] { return players.Play([&](auto& player) { return play(player, seed); }); });
    }
  }));
}

TEST_CASE("levels of the leagues") {
  PlayRounds("round", WithFlags(11'391, {"MasterLeagues", "MastersLeaguePowerUps", "LuckyWheelInMasterLeague"}),
             [](HastyPlayer& player, int seed) {
               bool hasWonAll = player.Level(player.Latest())->NumWon > 0;
               return hasWonAll ? player.PlayNextLevel()
                                : player.PlayDeal(SweptMaps::Read(0).front(), Luggage(0), seed);
             });
}

TEST_CASE("the mine") {
  PlayRounds("mine", WithFlags(30, {"GoldBlastInCropMaster"}),
             [](HastyPlayer& player, int seed) { return player.PlayMine(seed); });
}
