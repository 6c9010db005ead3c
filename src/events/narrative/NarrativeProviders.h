#pragma once
#include "common/finance/FeatureGoods.h"
#include "common/flags/Feature.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/player/repositories/FeatureRepositories.h"
#include "common/time/ITimeService.h"
#include "events/narrative/api/NarrativeFlags.h"
#include "events/narrative/config/NarrativeConfigDataProvider.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "presentation/timers/AnimatedTimer.h"

// The player's progress, the event's time and the feature's switches.

namespace Features::Narrative {

using NarrativeRepository =
    Common::MemberRepository<Common::NarrativeData, &Common::UnmappedPlayerDataPart::NarrativeData>;

/// One unit of energy is one piece. The viewed energy has been placed in the picture, and its milestones are paid.
class NarrativeDataProvider : public Object, public Common::INarrativeEnergy {
 public:
  NarrativeDataProvider(Ref<Common::IRepository<Common::NarrativeData>> record,
                        Ref<NarrativeConfigDataProvider> configs)
      : _record(std::move(record)), _configs(std::move(configs)) {}

  /// 0 without a configuration.
  std::int32_t EnergyCap() const override { return _configs->Config() ? _configs->Config()->EnergyCap() : 0; }
  std::int32_t EnergyBalance() const override { return _record->Get()->EnergyBalance; }
  int NotCollectedPiecesCount() const { return EnergyBalance() - _record->Get()->EnergyViewed; }
  void AddEnergy(std::int32_t change) override {
    Common::Update(*_record, [change](auto& record) { record.EnergyBalance += change; });
  }

 private:
  Ref<Common::IRepository<Common::NarrativeData>> _record;
  Ref<NarrativeConfigDataProvider> _configs;
};

class NarrativeEventDataProvider : public Object, public Common::ITimeKeeper {
 public:
  NarrativeEventDataProvider(Ref<Common::IOptionsMonitor<NarrativeConfigDto>> options,
                             Ref<NarrativeConfigDataProvider> configs, Ref<Common::ITimeService> time)
      : _options(std::move(options)), _configs(std::move(configs)), _time(std::move(time)) {}

  // Unix seconds; 0 while the server names no event, or already the next one.
  double StartTimestamp() const { return IsNamed() ? Raw()->GetStartTimestamp() : 0; }
  double EndTimestamp() const { return IsNamed() ? Raw()->GetEndTimestamp() : 0; }
  double TimeToEndSeconds() const { return EndTimestamp() - _time->GetCurrentTime(); }
  double GetTimeToEnd() override { return TimeToEndSeconds(); }

  /// The badge has found the event over.
  bool IsExpiredEventDisposed() const { return _isExpiredEventDisposed; }
  void SetEventExpired(bool isExpired) { _isExpiredEventDisposed = isExpired; }
  /// The server is asked for the event again.
  void RequestUpdate() const {
    if (Raw()) Raw()->RequestUpdateState();
  }

 private:
  Ref<Common::ISegmentConfig> Raw() const { return _options->CurrentValue()->Raw; }
  bool IsNamed() const { return Raw() && !_configs->HasNextEvent(); }

  Ref<Common::IOptionsMonitor<NarrativeConfigDto>> _options;
  Ref<NarrativeConfigDataProvider> _configs;
  Ref<Common::ITimeService> _time;
  bool _isExpiredEventDisposed = false;
};

class NarrativeStateProvider : public Common::FeatureBase, public Common::ILiveEvent {
 public:
  NarrativeStateProvider(Ref<Common::ISegmentationProvider> flags, Lazy<Missions::IFarmerPassFacade> pass,
                         Ref<NarrativeEventDataProvider> event, Ref<NarrativeDataProvider> progress)
      : FeatureBase(std::move(flags)),
        _pass(std::move(pass)),
        _event(std::move(event)),
        _progress(std::move(progress)) {}

  std::string GetName() const override { return std::string(Common::FeaturesID::Narrative); }
  bool IsFeatureAvailable() const override { return IsFeatureActiveAndEnabled(); }

  bool IsTooltipFeatureFlagActive() const {
    return SegmentationProvider->IsActiveFeature(Common::FeaturesID::NarrativeTooltip);
  }
  /// The flag is on, and the missions that pay energy are ready.
  bool IsFeatureEnabled() const { return IsFeatureFlagEnabled() && _pass->IsMyTrailReady(); }
  bool IsFeatureActiveAndEnabled() const { return IsFeatureEnabled() && _event->TimeToEndSeconds() > 0; }

  void LookForNextRun() override {
    bool isSettled = _progress->NotCollectedPiecesCount() <= 0;
    if (isSettled && IsFeatureFlagEnabled() && _event->TimeToEndSeconds() <= 0) _event->RequestUpdate();
  }

 protected:
  void OnFeatureFlagChanging() override { _event->RequestUpdate(); }  // the event may come with the flag

 private:
  Lazy<Missions::IFarmerPassFacade> _pass;
  Ref<NarrativeEventDataProvider> _event;
  Ref<NarrativeDataProvider> _progress;
};

}  // namespace Features::Narrative
