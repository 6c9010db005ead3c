#include "common/startup/LoadingProgress.h"

namespace Common {

// Hundredths of the bar, in the order of the segments.
static constexpr int kWeights[kLoadingSegments] = {10, 40, 1, 10, 9, 5, 5, 5, 5, 5, 5};

float LoadingProgressService::CurrentProgress() const {
  int sum = 0;
  for (int i = 0; i < kLoadingSegments; ++i) sum += _finished[i] ? kWeights[i] : 0;
  return float(sum) / 100;
}

void LoadingProgressService::FinishSegment(LoadingSegment segment) {
  if (_finished[int(segment)]) return;
  _finished.set(int(segment));
  OnFinishSegment(CurrentProgress());
  if (_finished.all()) OnFinishAllSegments();
}

}  // namespace Common
