#pragma once
#include <vector>

#include "base/CompletionSource.h"
#include "common/finance/meters/TransactionAnimation.h"

namespace Common {

/// The number that a meter shows on its way to the balance. Changes join the count that runs; those that have to wait
/// for something, like coins on their flight, don't hold up the others.
class MeterCount {
 public:
  /// Shows the amount at once; what was to come is forgotten.
  void SetInitial(std::int64_t amount);
  void Add(const TransactionAnimationSettings& settings, std::int64_t amount);
  /// Adds what the new balance has beyond what was announced already.
  void UpdateTo(const TransactionAnimationSettings& settings, std::int64_t newAmount);
  /// The same, forgetting what was announced.
  void Flush(const TransactionAnimationSettings& settings, std::int64_t newAmount);

  /// The count that runs goes on without pulses and ticks.
  void StopAudio() { _playsAudio = false; }

  struct Step {
    bool HasChanged = false;  ///< write the number
    bool Pulses = false, Ticks = false;
  };
  Step Advance(float seconds);

  std::int64_t Shown() const { return _current; }
  /// Completed when the present count, with all that joined it, has reached its end; completed also without one.
  CompletionSource<> CurrentTransaction() const { return _completion; }

 private:
  struct Change {
    TransactionAnimationSettings Settings;
    std::int64_t Amount;
    bool IsHeld() const { return Settings.Wait.CanBeCancelled() && !Settings.Wait.IsCancelled(); }
  };
  void TakeChanges();
  void End();

  std::vector<Change> _changes;
  std::int64_t _target = 0, _planned = 0, _current = 0, _previous = 0;
  float _duration = 1, _untilTick = 0;
  bool _playsAudio = false;
  CompletionSource<> _completion;
};

}  // namespace Common
