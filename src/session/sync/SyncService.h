#pragma once
#include "base/AsyncSemaphore.h"
#include "base/FrameLoop.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/session/SessionFollower.h"
#include "session/sync/LocalProgress.h"
#include "session/sync/SyncRequests.h"
#include "session/sync/api/Sync.h"

namespace Common::Sync {

/// Keeps the player's record in step with the server's copy. Each session begins with the server's hint which side
/// wins; once that is settled, changes are uploaded with each save. One exchange with the server runs at a time.
class SyncService : public Object, public ISyncService, public ISyncServiceNotifier, public ISyncServiceFailNotifier {
 public:
  static constexpr double kSecondsUntilNextTry = 60;
  struct Needs {
    Ref<IRepository<PlayerData>> Player;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<LocalProgress> Local;
    Ref<SyncRequestsController> Requests;
    Ref<IDefaultPlayerDataProvider> Defaults;
    Ref<IPlayerDataAnalytics> Analytics;
    Ref<IFinanceProcessor> Finance;
    Ref<IRequestSaveNotifier> Save;
    Ref<IUserSessionNotifier> Sessions;
    Ref<IUserOnlineStatusProvider> Online;
    Ref<Common::PlayerChange> PlayerChange;
  };
  explicit SyncService(Needs needs) : _use(std::move(needs)) {}

  Task<> InitiateStartSession() override;
  bool NeedShowSyncPopup() const override { return _phase == Phase::Asking; }
  bool NeedReloadMainGameSession() const override { return _needReloadMainGameSession; }
  bool MayReplaceRecord() const override;
  bool IsInStep() const override { return _phase == Phase::InStep; }
  std::pair<PlayerMetaData, PlayerMetaData> GetPlayerMeta() const override {
    return {_use.Local->GetActualPlayerMetaData(), _lastServerMeta};
  }
  Task<bool> SetChooseFromSyncPopup(bool useClient) override;
  void ApplyServerPlayerData() override;
  void NotifyAccomplishSessionReloading() override { _needReloadMainGameSession = false; }
  bool AnyErrorsOccurs() const override { return _anyErrorOccurs; }
  void ResetErrors() override { _anyErrorOccurs = false; }

 private:
  enum class Phase {
    Unsettled,   // no hint yet, or one that couldn't be carried out: nothing is uploaded
    Asking,      // the player has to choose
    Choosing,    // the player's choice is being carried out
    Postponed,   // the server's record can't be had now, or may be newer: it is asked again, and nothing is uploaded
    LocalWon,    // the player has kept the device's record; the services still hold the other farm, and may ask again
    Downloaded,  // the server's record waits to be applied
    InStep,
  };

  void SubscribeAllEvents();
  void OnUserChanged();
  void OnPlayerRepositoryUpdated(const RepositoryUpdateReason& reason);
  void Unsettle();
  void Postpone();
  void TryAgainLater();
  void ReportError();

  Task<> StartSession();
  Task<> ProceedStartSession(CancellationToken token);
  SyncHint WithRegardToDoubt(SyncHint hint) const;
  void ProceedNoSyncHint();
  Task<> ProceedUseClientHint(CancellationToken token);
  Task<> ProceedUseCloudHint(CancellationToken token);
  Task<bool> KeepLocal(CancellationToken token);
  void SettleLocal();
  Task<bool> TakeCloud(CancellationToken token);

  Task<> UploadChanges();
  Task<bool> TrySendPlayerData(PushReason reason, CancellationToken token);
  Task<Ref<PlayerData>> TryLoadPlayerData(CancellationToken token);
  bool HasCloudCopy() const { return _lastServerMeta.Level >= 0; }

  Needs _use;
  Phase _phase = Phase::Unsettled;
  bool _isPlayerDataDirty = false, _needReloadMainGameSession = false, _anyErrorOccurs = false;
  bool _isStartWaiting = false, _isUploadWaiting = false;  // for their turn
  std::optional<Deadline> _nextTry;                        // of the session's start, or of the upload that was chosen
  std::optional<std::string> _settledUser;                 // whose session start was the last to end
  PlayerMetaData _lastLocalMeta, _lastServerMeta;
  Ref<PlayerData> _receivedPlayerData;
  AsyncSemaphore _turn;
  CancellationSource _user;  // what was begun for one user must not reach the next one's account
  std::optional<SessionFollower> _sessions;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Common::Sync
