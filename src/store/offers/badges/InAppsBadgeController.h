/*
 * Specializes the skinned badge for in-app messages. The controller holds the current message and
 * answers the base class's questions about its look, time left and taps from it. The view adds
 * only the format of the countdown, with a translated word for days.
 */
#pragma once
#include "store/offers/badges/SkinnedBadge.h"
#include "store/offers/messages/ActiveInAppsService.h"

namespace Features::Offers {

class InAppBadgeView : public SkinnedBadgeView {
 public:
  Task<> InitView() override;
  static void Describe(Fields<InAppBadgeView>& f) { f.Base<SkinnedBadgeView>(); }

 private:
  std::string FormatTime(double seconds) const override;
  // Empty until InitView has run, which the base class awaits before it first sets the timer.
  std::string _daysWord;
};

/// One badge for all active messages that have one; they take turns.
class InAppsBadgeController : public SkinnedBadgeController {
 public:
  struct Needs {
    BadgeNeeds Badge;
    Ref<InAppsObserver> Observer;
    Ref<InAppsBadgeNotifier> Notifier;
    Ref<InAppsBadgeObserver> Clicks;
    Ref<ActiveInAppsService> Active;
    Ref<Common::ITimeService> Time;
  };
  // The base is built first and gets a copy of the badge needs, before the whole struct is moved
  // into _use.
  explicit InAppsBadgeController(Needs needs)
      : SkinnedBadgeController(needs.Badge, "InAppBadge", Common::BadgeType::InApps), _use(std::move(needs)) {}

 private:
  Task<> Running(CancellationToken token) override;
  Task<Look> LoadLook(OfferAssetsProvider& downloads, CancellationToken token) override;
  // Reached only while the badge on screen matches the last named message, so _inApp is set.
  double SecondsLeft() const override { return _inApp->SecondsLeftAt(_use.Time->GetCurrentTime()); }
  void OnBadgeClicked() override { _use.Clicks->BadgeClicked(_inApp); }
  /// May be none.
  void Show(InAppRef inApp);

  Needs _use;
  InAppRef _inApp;
};

}  // namespace Features::Offers
