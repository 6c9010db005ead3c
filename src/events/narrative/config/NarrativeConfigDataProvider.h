#pragma once
#include "base/Container.h"
#include "common/flags/FeatureProvider.h"
#include "common/options/Options.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "events/narrative/config/NarrativeConfig.h"
#include "farm/season/api/IFarmService.h"
#include "session/compliance/api/IPlayerTraces.h"

namespace Features::Narrative {

struct NarrativeProgressResetData {
  int ProgressBeforeReset = 0, PuzzlesViewedBeforeReset = 0, ProgressAfterReset = 0;
};

/// Keeps the last valid configuration, also as a backup on the device: the server's copy goes with the event's end,
/// while pieces may still wait. A new event resets the player's progress, so it has to wait for them.
class NarrativeConfigDataProvider : public Object,
                                    public Common::IPostBaseInitialize,
                                    public Compliance::IPlayerTraces {
 public:
  static constexpr auto ConfigBackupName = "narrative_backup";

  struct Needs {
    Ref<Common::IOptionsMonitor<NarrativeConfigDto>> Options;
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Named<Common::IDataProvider, Common::DataProviderId::SegmentConfig> Backups;
    Ref<Common::ISegmentationProvider> Flags;
    Lazy<Common::IFeatureProvider> Features;
    Lazy<Farm::IFarmService> Farm;
    Ref<Common::ITimeService> Time;
  };
  explicit NarrativeConfigDataProvider(Needs needs) : _use(std::move(needs)) {}

  Event<bool> NarrativeConfigLoadedWithResult;  ///< after each configuration that came: whether it was valid
  Event<const NarrativeProgressResetData&> ProgressReset;

  Task<> Initialize() override;
  void Erase() override;

  /// None before the first valid one.
  const Ref<const NarrativeConfig>& Config() const { return _config; }
  /// The server names another event, which waits.
  bool HasNextEvent() const;
  bool IsPuzzle() const { return _config && _config->EventType() == NarrativeEventType::Puzzle; }
  /// Whether there is a configuration. It waits for the server's first word or for the token, which may be a time-out;
  /// then the backup serves.
  Task<bool> WaitForConfigReady(CancellationToken token);
  /// The same with the usual time-out.
  Task<bool> WaitForConfigOrTimeout(CancellationToken token);
  /// Takes out the rewards that the player can't use now.
  void TryFilterRewards();

 private:
  void Receive(const NarrativeConfigDto& dto);
  bool HasToWait(const NarrativeConfigDto& next);
  void ResetProgress(const std::string& eventName);
  void TrySetupWithBackupConfig();
  bool IsAvailable(std::string_view feature);

  Needs _use;
  Ref<const NarrativeConfig> _config;
  bool _hasReceivedAny = false;
  Subscription _changes;
};

}  // namespace Features::Narrative
