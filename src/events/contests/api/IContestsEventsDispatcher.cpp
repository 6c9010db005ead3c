#include "events/contests/api/IContestsEventsDispatcher.h"

namespace Common::Contests {

void ScoreUpdatedPayload::Describe(Fields<ScoreUpdatedPayload>& f) {
  f("contestId", &ScoreUpdatedPayload::ContestId);
  f("runId", &ScoreUpdatedPayload::RunId);
  f("prevScore", &ScoreUpdatedPayload::PrevScore);
  f("score", &ScoreUpdatedPayload::Score);
  f("rank", &ScoreUpdatedPayload::Rank);
}

void ThresholdReachedPayload::Describe(Fields<ThresholdReachedPayload>& f) {
  f("contestId", &ThresholdReachedPayload::ContestId);
  f("runId", &ThresholdReachedPayload::RunId);
  f("sliceId", &ThresholdReachedPayload::SliceId);
}

void RunCompletedPayload::Describe(Fields<RunCompletedPayload>& f) {
  f("contestId", &RunCompletedPayload::ContestId);
  f("runId", &RunCompletedPayload::RunId);
  f("hasReward", &RunCompletedPayload::HasReward);
  f("score", &RunCompletedPayload::Score);
  f("rank", &RunCompletedPayload::Rank);
}

}  // namespace Common::Contests
