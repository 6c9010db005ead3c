#pragma once

namespace Features::Piggy {

/// The rules that all screens ask about the piggy bank. They answer from the stored record, and never fail.
class IPiggyFacade {
 public:
  virtual ~IPiggyFacade() = default;
  virtual bool IsPiggyFeatureEnabled() const = 0;
  /// The free credits, which have a flag of their own.
  virtual bool IsPiggyFreemiumFeatureEnabled() const = 0;
  virtual bool IsPiggyFreemiumReady() const = 0;
  /// Milliseconds; negative after the end.
  virtual double GetEventTimeLeft() const = 0;
  /// True between the start and the end of its appearance. At other times the piggy sleeps.
  virtual bool IsPiggyActive() const = 0;
  virtual bool CanPiggyAppearOnLevelEnd() const = 0;
  virtual bool ShouldPiggyAppearOnMap() const = 0;
  /// The free credits are no longer ready, whatever has become of the refresh after their collection.
  virtual void ValidateCacheAfterCollectedFreemium() = 0;
};

}  // namespace Features::Piggy
