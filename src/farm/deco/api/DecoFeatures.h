#pragma once
#include "common/flags/Feature.h"
#include "farm/deco/api/DecoStoreProgress.h"

namespace Features::Deco {

enum class DecoStoreFeatureStatus {
  Failed = -1,  ///< there is an event, but the store can't be shown
  Disabled,
  Loading,
  Active,
  Ended,     ///< the store still has items or prizes to show
  Exchange,  ///< only the exchange of the currency is left
};

/// The event of the deco store. The store can be opened while the flag is on and the status is above Loading, so also
/// when the feature isn't available any more.
class IDecoStoreFeature : public virtual Common::IFeature {
 public:
  virtual DecoStoreFeatureStatus Status() const = 0;
  virtual bool IsFeatureDependencyReady() const = 0;
  /// Gives seconds, never below 0.
  virtual double GetTimeToEnd() const = 0;
  /// Only while the event runs or has ended.
  virtual DecoStoreProgressInfo GetProgressInfo() const = 0;
  /// Closes the ended event without showing anything.
  virtual void SilentExchange() = 0;
};

inline bool CanOpenDecoStore(const IDecoStoreFeature& store) {
  return store.IsFeatureFlagEnabled() && store.Status() > DecoStoreFeatureStatus::Loading;
}

/// Whether levels give the store's currency, and meters show it.
class IDecoCurrencyFeature : public virtual Common::IFeature {};

}  // namespace Features::Deco
