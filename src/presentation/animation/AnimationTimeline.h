#pragma once
#include <string>
#include <vector>

#include "base/Random.h"

namespace Common {
class AnimationAdapter;

/// Names of animations that a view plays one after the other.
struct IAnimationTimeline {
  virtual ~IAnimationTimeline() = default;
  virtual void GoToFrame(AnimationAdapter& animationAdapter, const std::string& animationName) = 0;
  virtual void GoToNextFrame(AnimationAdapter& animationAdapter) = 0;
  virtual const std::string& GetNextFrame() = 0;
  virtual const std::string& GetCurrentFrame() const = 0;
  virtual bool IsComplete() const = 0;
};

/// Plays them in their order, then from the start again.
class SequentialAnimationTimeline : public IAnimationTimeline {
 public:
  explicit SequentialAnimationTimeline(std::vector<std::string> animationList)
      : _animationList(std::move(animationList)) {}
  /// The first of that name from the present one on, else the first of all.
  void GoToFrame(AnimationAdapter& animationAdapter, const std::string& animationName) override;
  void GoToNextFrame(AnimationAdapter& animationAdapter) override;
  const std::string& GetNextFrame() override;
  const std::string& GetCurrentFrame() const override { return _animationList.at(size_t(_currentFrameIndex)); }
  bool IsComplete() const override { return _currentFrameIndex >= int(_animationList.size()) - 1; }
  void Reset() { _currentFrameIndex = -1; }

 private:
  std::vector<std::string> _animationList;
  int _currentFrameIndex = -1;
};

/// Any of them, for ever.
class RandomAnimationTimeline : public IAnimationTimeline {
 public:
  explicit RandomAnimationTimeline(std::vector<std::string> animationList) : _animationList(std::move(animationList)) {}
  void GoToFrame(AnimationAdapter& animationAdapter, const std::string& animationName) override;
  void GoToNextFrame(AnimationAdapter& animationAdapter) override;
  const std::string& GetNextFrame() override;
  const std::string& GetCurrentFrame() const override { return _animationList.at(_currentFrameIndex); }
  bool IsComplete() const override { return false; }

 private:
  std::vector<std::string> _animationList;
  Random _random;
  size_t _currentFrameIndex = 0;
};

/// Whole timelines, one after the other or any of them.
class AnimationTimelinesSequence {
 public:
  explicit AnimationTimelinesSequence(std::vector<SequentialAnimationTimeline> animationTimelines)
      : _animationTimelines(std::move(animationTimelines)) {}
  /// After the last one all are at their start again.
  IAnimationTimeline& GetNextTimeline();
  IAnimationTimeline& GetRandomTimeline();
  void ResetSequence();

 private:
  void ResetTimelines();
  std::vector<SequentialAnimationTimeline> _animationTimelines;
  Random _random;
  int _currentTimelineIndex = -1;
};

}  // namespace Common
