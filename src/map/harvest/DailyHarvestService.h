#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/flags/ISegmentationProvider.h"
#include "map/harvest/HarvestRewardsController.h"
#include "map/harvest/api/DailyHarvest.h"
#include "session/login/api/ServicesStart.h"

namespace Features::Harvest {

/// Two fields of the player's record as a record of their own. Updating it with none empties it.
class FarmHarvestMultiplierRepository : public Object, public MultiplierRepository {
 public:
  explicit FarmHarvestMultiplierRepository(Ref<PlayerRepository> player) : _player(std::move(player)) {}
  Ref<Common::FarmHarvestMultiplierData> Get() override;
  void Update(Ref<Common::FarmHarvestMultiplierData> data, Common::RepositoryUpdateReason reason) override;

 private:
  Ref<PlayerRepository> _player;
  const Ref<Common::FarmHarvestMultiplierData> _cached = std::make_shared<Common::FarmHarvestMultiplierData>();
};

class DailyHarvestService : public Object, public IDailyHarvestService, public Common::IGameService {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<Common::ITimeService> Time;
    Ref<MultiplierRepository> Multiplier;
    Ref<IDailyHarvestAnalytics> Analytics;
    Optional<IDailyHarvestFarm> Farm;
  };
  explicit DailyHarvestService(Needs needs) : _use(std::move(needs)) {}
  void Init() override;
  void Dispose() override {
    for (auto* updates : {&_flagUpdates, &_farmUpdates, &_progressCleared}) updates->Dispose();
  }
  void DailyHarvestWasUsed() override;
  bool IsDailyHarvestActive() const override { return _isEnabled && _use.Multiplier->Get()->Multiplier > 0; }
  bool IsDailyHarvestReady() const override { return IsDailyHarvestActive() && GetDailyHarvestTimeLeft() <= 0; }
  double GetDailyHarvestTimeLeft() const override;

 private:
  void CheckAvailability();

  Needs _use;
  Subscription _flagUpdates, _farmUpdates, _progressCleared;
  bool _isEnabled = false;
};

class DailyHarvestAnalytics : public Object, public IDailyHarvestAnalytics {
 public:
  DailyHarvestAnalytics(Ref<Common::IAnalyticsStream> stream, Ref<Common::CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}
  void UpdateAppearanceId() override;
  void SendLobbyDailyHarvestYieldTutorial() override;
  void SendLobbyDailyHarvestYieldTutorialClick() override;
  void SendDailyHarvestYieldTutorial() override;

 private:
  void Send(EventStream::Event event);

  Ref<Common::IAnalyticsStream> _stream;
  Ref<Common::CommonEventFactory> _events;
  std::optional<std::string> _appearanceId;
};

}  // namespace Features::Harvest
