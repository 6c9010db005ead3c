#pragma once
#include "presentation/animation/AnimationAdapter.h"
#include "presentation/animation/AnimationTimeline.h"

namespace Features::WinStreak {

/// Keeps a bunny busy: rows of animations one after the other, beginning with any of them.
class BunnyRoutine {
 public:
  using Row = Common::SequentialAnimationTimeline;
  explicit BunnyRoutine(std::vector<Row> rows) : _rows(std::move(rows)), _current(&_rows.GetRandomTimeline()) {}
  BunnyRoutine(const BunnyRoutine&) = delete;

  /// Plays this row from the next Update on; the first row follows.
  void Interrupt(Row row) {
    _current = &_special.emplace(std::move(row));
    _rows.ResetSequence();
    _isInterrupted = true;
  }

  /// Every frame.
  void Update(Common::AnimationAdapter& bunny) {
    if (!std::exchange(_isInterrupted, false) && !bunny.IsComplete()) return;
    if (_current->IsComplete()) _current = &_rows.GetNextTimeline();
    _current->GoToNextFrame(bunny);
  }

 private:
  Common::AnimationTimelinesSequence _rows;
  std::optional<Row> _special;
  Common::IAnimationTimeline* _current;
  bool _isInterrupted = false;
};

}  // namespace Features::WinStreak
