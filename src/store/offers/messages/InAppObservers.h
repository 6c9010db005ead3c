#pragma once
#include "base/Event.h"
#include "common/rewards/Transactions.h"
#include "store/offers/messages/InAppData.h"

// The services, the badge, the states and the analytics of messages talk through these, and don't know each other.

namespace Features::Offers {

/// The life of a message.
struct InAppsObserver : Object {
  Event<InAppRef> InAppPrepared;   ///< taken from the queue
  Event<InAppRef> InAppActivated;  ///< about to be shown, restored, or current again after a removal
  Event<InAppRef> InAppRemoved;
  Event<InAppRef> InAppUpdated;  ///< each second, with a new time to live
};

/// What happens to a message's popup.
struct InAppsNotifier : Object {
  Event<InAppRef> InAppPopupClosed;
  Event<InAppRef, const InAppCtaIndexedButtonData&> InAppCtaClicked;
  Event<InAppRef, const Common::RewardList&> InAppRewardCollected;
  Event<InAppRef> InAppResourceDownloadError;
};

struct InAppsBadgeNotifier : Object {
  Event<InAppRef> BadgeChangeRequested;
  Event<> BadgeRotateActivated, BadgeRotateDeactivated, BadgeHideRequested;
};

struct InAppsBadgeObserver : Object {
  Event<InAppRef> BadgeClicked;
};

}  // namespace Features::Offers
