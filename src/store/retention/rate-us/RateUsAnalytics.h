/*
 * Declares the sender of the rate-us events together with the services it reads from. One object
 * stands for one conversation, since its id is made with it and does not change.
 */
#pragma once
#include <string>

#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/ITimeService.h"
#include "net/platform/DeviceInfo.h"

namespace Features::RateUs {

/// The events of one conversation, which share an appearance id.
class RateUsAnalytics : public Object {
 public:
  struct Needs {
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::IDeviceInfo> DeviceInfo;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::ITimeService> Time;
    Ref<Common::IUserOnlineStatusProvider> Online;
  };
  explicit RateUsAnalytics(Needs needs) : _use(std::move(needs)) {}

  void SendImpressionEvent() const;
  void SendAcceptanceEvent(int numOfStars) const;
  /// Sent before the credits are paid.
  void SendBonusEvent(int numOfStars, int creditsGained) const;
  // The flag tells which button was pressed: true for the review, false for contacting support.
  void SendClickedCtaEvent(int numOfStars, bool isReviewUs) const;

 private:
  // The platform goes out as the number of its enum value, written as text, so renumbering that
  // enum would change the events.
  std::string PlatformId() const { return std::to_string(int(_use.DeviceInfo->GetPlatformType())); }

  Needs _use;
  // A new conversation needs a new object, or its events would join the earlier ones.
  std::string _appearanceId = Common::NewUpperCaseGuid();
};

}  // namespace Features::RateUs
