#pragma once
#include "base/Event.h"
#include "base/Fields.h"

namespace Common::Contests {

/// The player's score on a board has changed.
struct ScoreUpdatedPayload {
  std::string ContestId, RunId;
  std::int64_t PrevScore = 0, Score = 0, Rank = 0;
  static void Describe(Fields<ScoreUpdatedPayload>& f);
};
/// The player has enough points for a board.
struct ThresholdReachedPayload {
  std::string ContestId, RunId, SliceId;
  static void Describe(Fields<ThresholdReachedPayload>& f);
};
/// A run has ended for the player. It may be one of any contest: compare the run.
struct RunCompletedPayload {
  std::string ContestId, RunId;
  bool HasReward = false;
  std::int64_t Score = 0, Rank = 0;
  static void Describe(Fields<RunCompletedPayload>& f);
};

/// The pushes of the contests' services. Subscribe at any time, also before the push line stands.
class IContestsEventsDispatcher {
 public:
  virtual ~IContestsEventsDispatcher() = default;
  Event<const ScoreUpdatedPayload&> ScoreUpdated;
  Event<const ThresholdReachedPayload&> ThresholdReached;
  Event<const RunCompletedPayload&> RunCompleted;
};

}  // namespace Common::Contests
