#pragma once
#include <optional>

// What the report of a level asks of features. It does without those that are not bound.

namespace Features::Playfield {

struct IPiggyActivity {
  virtual ~IPiggyActivity() = default;
  virtual bool IsPiggyActive() const = 0;
};

struct ITournamentStanding {
  struct Standing {
    int OwnScore = 0;         ///< before this level; 0 while the player has no row
    double SecondsToEnd = 0;  ///< 0 when the run's start or end is not known
  };
  virtual ~ITournamentStanding() = default;
  /// None without valid tournament data.
  virtual std::optional<Standing> GetStanding() const = 0;
};

}  // namespace Features::Playfield
