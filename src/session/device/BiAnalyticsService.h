#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IBiAnalyticsService.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"
#include "engine/device/Kits.h"

namespace Features::Device {

class BiAnalyticsService : public Common::IBiAnalyticsService {
 public:
  struct Needs {
    Ref<Engine::IAttributionKit> Attribution;
    Ref<Engine::IAnalyticsKit> Analytics;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<Common::ITimeService> Time;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
  };
  explicit BiAnalyticsService(Needs needs) : _use(std::move(needs)) {}

  void SendEventLevelCompleted(int levelNumber) override;
  void SendEventCropCompleted(int cropIndex) override;
  void SendEventIapFirst(const std::string& packId) override;
  void SendEventFtdInFirstTwoDays() override;
  void SendEvent4007CampaignIfFullfilled(int rewardDayIndex) override;
  void SendEvent2NdDayRetentionCampaignIfFulfilled(int rewardDayIndex) override;

 private:
  /// Tells the attribution kit, without the common fields.
  void Attribute(Engine::KitEvent event) const;
  /// Tells the analytics kit and the client's stream.
  void Track(const std::string& name) const;
  double DaysSinceFirstStart() const;

  Needs _use;
};

}  // namespace Features::Device
