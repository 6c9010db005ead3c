#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceAnalytics.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/SaveNotifier.h"
#include "map/win-streak/api/WinStreak.h"
#include "playfield/core/PlayfieldHistory.h"
#include "playfield/core/PlayfieldInstaller.h"
#include "playfield/helping-hand/HelpingHandSettings.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/RequestPlayfieldStatePayload.h"

namespace Features::Playfield {

/// Writes the start and the end of a level into the player's records, and tells analytics and features of them.
class LevelRecorder {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Repository::PlayfieldHistoryData>> History;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IFinanceAnalytics> FinanceAnalytics;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::CommonEventFactory> Events;
    Ref<Data::HelpingHand::HelpingHandSettings> HelpingHand;
    Ref<Notifiers::IPlayfieldStateNotifier> Notifier;
    Optional<Features::WinStreak::IWinStreakProgressMonitor> Carrots;
    Many<ILevelListener> Listeners;
  };
  explicit LevelRecorder(Needs needs) : _use(std::move(needs)) {}

  void OnStarting(const RequestPlayfieldStatePayload& request);  ///< before anything is loaded
  void OnStarted(const RequestPlayfieldStatePayload& request);   ///< the world stands
  void OnShown();                                                ///< without the loader
  void OnEnded();                                                ///< in whatever way

 private:
  void SendLevelStartEvent(const RequestPlayfieldStatePayload& request);
  void UpdateHistoryData(bool appCrashedInLevel);

  Needs _use;
};

}  // namespace Features::Playfield
