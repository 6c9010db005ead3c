/*
 * Chooses which animation name comes next, in order or at random, and hands it to an
 * AnimationAdapter without looping. A sequential timeline starts before its first name, at index
 * -1, and a sequence of timelines starts likewise before its first timeline. Stepping moves the
 * index first and then reads, so an empty sequential list makes at() throw.
 */
#include "presentation/animation/AnimationTimeline.h"

#include "presentation/animation/AnimationAdapter.h"

namespace Common {

const std::string& SequentialAnimationTimeline::GetNextFrame() {
  _currentFrameIndex = IsComplete() ? 0 : _currentFrameIndex + 1;
  return _animationList.at(size_t(_currentFrameIndex));
}

void SequentialAnimationTimeline::GoToFrame(AnimationAdapter& animationAdapter, const std::string& animationName) {
  auto found = std::find(_animationList.begin() + std::max(_currentFrameIndex, 0), _animationList.end(), animationName);
  _currentFrameIndex = found == _animationList.end() ? 0 : int(found - _animationList.begin());
  animationAdapter.SetAnimation(_animationList.at(size_t(_currentFrameIndex)), false);
}

void SequentialAnimationTimeline::GoToNextFrame(AnimationAdapter& animationAdapter) {
  // GoToFrame searches from the index that GetNextFrame has just set, so with a, b, a the last a
  // is found at 2 and not at 0.
  GoToFrame(animationAdapter, GetNextFrame());
}

const std::string& RandomAnimationTimeline::GetNextFrame() {
  _currentFrameIndex = size_t(_random.Next(0, int(_animationList.size())));
  return _animationList.at(_currentFrameIndex);
}

void RandomAnimationTimeline::GoToFrame(AnimationAdapter& animationAdapter, const std::string& animationName) {
  animationAdapter.SetAnimation(animationName, false);
}

void RandomAnimationTimeline::GoToNextFrame(AnimationAdapter& animationAdapter) {
  animationAdapter.SetAnimation(GetNextFrame(), false);
}

void AnimationTimelinesSequence::ResetTimelines() {
  for (auto& timeline : _animationTimelines) timeline.Reset();
}

IAnimationTimeline& AnimationTimelinesSequence::GetNextTimeline() {
  if (++_currentTimelineIndex >= int(_animationTimelines.size())) {
    _currentTimelineIndex = 0;
    ResetTimelines();
  }
  return _animationTimelines.at(size_t(_currentTimelineIndex));
}

IAnimationTimeline& AnimationTimelinesSequence::GetRandomTimeline() {
  // The pick leaves the timeline where it was, and GetNextTimeline goes on from this index.
  _currentTimelineIndex = _random.Next(0, int(_animationTimelines.size()));
  return _animationTimelines.at(size_t(_currentTimelineIndex));
}

void AnimationTimelinesSequence::ResetSequence() {
  _currentTimelineIndex = -1;
  ResetTimelines();
}

}  // namespace Common
