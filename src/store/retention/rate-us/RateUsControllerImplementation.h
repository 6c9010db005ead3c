#pragma once
#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/records/PlayerData.h"
#include "common/time/ITimeService.h"
#include "framework/controllers/KeepsPayload.h"
#include "store/retention/api/RateUs.h"
#include "store/retention/rate-us/RateUsPopupController.h"

namespace Features::RateUs {

namespace RateUsConstants {
inline constexpr int LuckyWheelsBeforeRateUs = 4;
inline constexpr double DelayBetweenRateUs = 14 * 86'400;  ///< seconds
}  // namespace RateUsConstants

/// Whether the player's record allows the popup now.
bool IsRateUsDue(const Common::IUnmappedPlayerDataPart& player, RateUsSource source, double now);

/// Counts wheels, and runs the popup when enough of them and enough time have passed since its last showing.
class RateUsControllerImplementation : public KeepsPayload<RateUsController> {
 public:
  struct Needs {
    Factory<RateUsPopupController> Popup;
    RateUsRecordNeeds Record;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::ITimeService> Time;
  };
  explicit RateUsControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> Running(CancellationToken token) override;

  bool CanRateUs() const;
  void ResetAppRatedData() const;

  Needs _use;
};

}  // namespace Features::RateUs
