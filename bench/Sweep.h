// The processes, the choice of games and the table of the benches that play all shipped levels.
//   JOBS=3      processes
//   EVERY=10    only each tenth deal
//   GAMES=2     of each deal
//   MAPS=1-58   main maps; from 47 the glade's; the last one has the lessons' deals
//   LEVEL=name  only this deal
#pragma once
#include <doctest/doctest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tests/Sweep.h"

namespace Features::Playfield {

inline int Setting(const char* name, int otherwise) {
  auto* text = std::getenv(name);
  return text ? std::atoi(text) : otherwise;
}

/// Runs the work in several processes, each with its number, and gives all lines that they have written.
template <class F>
inline std::vector<std::string> RunInProcesses(int count, F work) {
  std::vector<std::pair<pid_t, std::FILE*>> processes;
  std::fflush(nullptr);
  for (int number = 0; number < count; ++number) {
    auto* lines = std::tmpfile();
    auto process = fork();
    if (process == 0) {
      work(number, lines);
      std::fclose(lines);
      _exit(0);
    }
    processes.emplace_back(process, lines);
  }
  std::vector<std::string> all;
  for (auto [process, lines] : processes) {
    int status = 0;
    waitpid(process, &status, 0);
    std::rewind(lines);
    char* line = nullptr;
    size_t room = 0;
    bool isInGame = false;
    while (getline(&line, &room, lines) > 0) {
      isInGame = !std::string_view(line).ends_with('\n');
      all.emplace_back(line).erase(all.back().find_last_not_of('\n') + 1);
    }
    std::free(line);
    std::fclose(lines);
    if (status) {
      if (!isInGame) all.emplace_back("outside of a game\tall\t");
      all.back() += "error: the process died";
      fmt::print("{}\n", all.back());
    }
  }
  return all;
}

struct Tally {
  Tally() = default;
  explicit Tally(std::string_view ending) { Add(ending); }
  void Add(std::string_view ending) {
    ++Games;
    Won += ending.starts_with("won");
    Errors += ending.starts_with("error");
    Stuck += ending.starts_with("stuck");
    Impossible += ending.starts_with("impossible");
  }
  int Faults() const { return Errors + Stuck + Impossible; }

  int Games = 0, Won = 0, Errors = 0, Stuck = 0, Impossible = 0;
};

/// Plays a game and writes its line: its name, what it has, and its ending, with tabs between. Faults are told at once.
template <class F>
void WriteGame(std::FILE* lines, const std::string& name, const std::vector<std::string>& kinds, F play) {
  fmt::print(lines, "{}\t{}\t", name, fmt::join(kinds, ";"));
  std::fflush(lines);  // tells which game it was if the process dies
  std::string ending = play();
  fmt::print(lines, "{}\n", ending);
  if (Tally(ending).Faults()) fmt::print("{}: {}\n", name, ending);
  std::fflush(nullptr);
}

inline void Report(const std::vector<std::string>& games) {
  std::map<std::string, Tally> byKind;
  for (std::string_view line : games) {
    auto ending = line.substr(line.rfind('\t') + 1), kinds = line.substr(line.find('\t') + 1);
    for (auto kind : std::views::split(kinds.substr(0, kinds.find('\t')), ';'))
      byKind[std::string(std::string_view(kind))].Add(ending);
  }
  fmt::print("{:20}{:>8}{:>8}{:>8}{:>8}{:>12}\n", "", "games", "won", "errors", "stuck", "impossible");
  for (auto& [kind, tally] : byKind)
    fmt::print("{:20}{:8}{:8}{:8}{:8}{:12}\n", kind, tally.Games, tally.Won, tally.Errors, tally.Stuck,
               tally.Impossible);
  CHECK(byKind["all"].Games > 0);
  CHECK(byKind["all"].Faults() == 0);
}

/// Hands out the games of this process: the deal, and a number that is always the same for this game.
template <class F>
void ForEachGame(int process, int processes, int usualEvery, int usualGames, F play) {
  int every = Setting("EVERY", usualEvery), games = Setting("GAMES", usualGames), first = 1, last = SweptMaps::kCount,
      place = 0;
  if (auto* maps = std::getenv("MAPS")) std::sscanf(maps, "%d-%d", &first, &last);
  auto* only = std::getenv("LEVEL");
  for (int map = first; map <= last; ++map) {
    for (auto& deal : SweptMaps::Read(map - 1)) {
      ++place;
      if (only ? deal.Name != only : place % every || place / every % processes != process) continue;
      std::uint32_t number = 0;
      for (char letter : deal.Name) number = number * 31 + std::uint8_t(letter);
      for (int game = 0; game < games; ++game) play(deal, int(number % 1'000'000) + game * 1'000'003);
    }
  }
}

}  // namespace Features::Playfield
