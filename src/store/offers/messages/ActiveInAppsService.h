#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "store/offers/messages/InAppsService.h"

namespace Features::Offers {

/// The messages that have been shown and haven't ended: it counts their time down, and knows whose turn it is on the
/// badge.
class ActiveInAppsService : public Object, public Common::IBootstrapInitialize {
 public:
  struct Needs {
    Ref<InAppsObserver> Observer;
    Ref<InAppsBadgeNotifier> Badge;
    Ref<Common::ITimeService> Time;
    Ref<Common::ITickerProvider> Ticker;
    Ref<InAppsService> InApps;
    Ref<CachedInAppsInfoProvider> Cache;
    Ref<StoredInAppsProvider> Stored;
    Ref<IInAppsConditionalTriggerProvider> Triggers;
  };
  explicit ActiveInAppsService(Needs needs) : _use(std::move(needs)) {}

  /// Brings the backups back.
  Task<> Initialize() override;

  // Each may be none.
  InAppRef ActiveInApp() const { return _current; }
  InAppRef ActiveInAppWithBadge() const;
  /// Makes the message that has waited longest the current one. With fewer than two it ends the rotation instead.
  InAppRef GetNextActiveInApp();

 private:
  void OnInAppActivated(InAppRef inApp);
  void OnInAppRemoved(InAppRef inApp);
  void OnTick();
  void RemoveAll();

  Needs _use;
  InAppList _active;
  InAppRef _current;
  std::vector<Subscription> _subscriptions;
};

/// While several messages are active, each holds the badge for its own time.
class InAppsBadgeRotationService : public Object, public Common::IBootstrapInitialize {
 public:
  static constexpr int RotationTimeInSec = 5;  ///< where the message names none

  InAppsBadgeRotationService(Ref<Common::ITickerProvider> ticker, Ref<ActiveInAppsService> active,
                             Ref<InAppsBadgeNotifier> badge)
      : _ticker(std::move(ticker)), _active(std::move(active)), _badge(std::move(badge)) {}

  Task<> Initialize() override;

 private:
  void OnTick();
  void SetRotationTime(const ActiveInAppInfo& inApp);

  Ref<Common::ITickerProvider> _ticker;
  Ref<ActiveInAppsService> _active;
  Ref<InAppsBadgeNotifier> _badge;
  int _secondsLeft = 0;
  bool _isEnabled = false;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Offers
