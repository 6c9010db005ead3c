/*
 * Moves a shown number towards its target, one step for each call of Advance. Changes are queued
 * first; Advance takes those that are no longer held into the target, steps the number and tells
 * what to draw and play. The planned amount includes queued changes, the target just those taken.
 */
#include "common/finance/meters/MeterCount.h"

namespace Common {

void MeterCount::SetInitial(std::int64_t amount) {
  _changes.clear();
  _target = _planned = _previous = amount;
  End();
}

void MeterCount::Add(const TransactionAnimationSettings& settings, std::int64_t amount) {
  _planned += amount;
  _changes.push_back({settings, amount});
}
void MeterCount::UpdateTo(const TransactionAnimationSettings& settings, std::int64_t newAmount) {
  if (newAmount != _planned) Add(settings, newAmount - _planned);
}
void MeterCount::Flush(const TransactionAnimationSettings& settings, std::int64_t newAmount) {
  _changes.clear();
  // The count restarts from the number now shown, and whoever waited for the old one is released.
  _target = _planned = _current;
  End();
  UpdateTo(settings, newAmount);
}

void MeterCount::TakeChanges() {
  std::erase_if(_changes, [this](Change& change) {
    if (change.IsHeld()) return false;
    // Waiters of a finished count keep their completed source; a count still running keeps its
    // own, so its waiters also wait for what joins.
    if (_completion.IsDone()) _completion = {};
    _previous = _current;
    _target += change.Amount;
    _duration = change.Settings.Deceleration;
    _playsAudio = change.Settings.PlayAudio;
    return true;
  });
}

void MeterCount::End() {
  _current = _target;
  auto completion = _completion;  // a waiting task may begin the next
  completion.TrySetResult();
}

MeterCount::Step MeterCount::Advance(float seconds) {
  constexpr float kFallingSpeed = 10, kSecondsBetweenTicks = 0.1f;
  TakeChanges();
  if (_current == _target) {
    _playsAudio = false;
    if (!_completion.IsDone()) End();  // the changes made up for each other
    return {};
  }
  Step step{.HasChanged = true};
  bool isRising = _target > _current;
  // Shown at once; this also keeps the division below from a zero duration.
  if (_duration <= 0) {
    End();
    return step;
  }
  float speed = isRising ? 1 : kFallingSpeed;
  // From 1000 to 2000 in one second at 60 frames: 1000 / 60 + 1 = 17.67, rounded to a pace of 18.
  float distance = seconds * float(_target - _previous) * speed / _duration + speed;
  auto pace = std::max<std::int64_t>(1, std::llrint(std::abs(distance)));
  step.Pulses = isRising && _playsAudio;
  _current = isRising ? std::min(_current + pace, _target) : std::max(_current - pace, _target);
  // The time runs down even while the sound is off, so the next audible frame may tick at once.
  if (isRising && (_untilTick -= seconds) <= 0 && _playsAudio) {
    step.Ticks = true;
    _untilTick = kSecondsBetweenTicks;
  }
  if (_current == _target) End();
  return step;
}

}  // namespace Common
