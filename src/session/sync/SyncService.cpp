#include "session/sync/SyncService.h"

#include "base/EnumNames.h"
#include "base/Timeout.h"
#include "common/data/AdditionalField.h"
#include "common/player/queries/UserQueries.h"

namespace Common::Sync {

Task<> SyncService::InitiateStartSession() {
  if (!_sessions) SubscribeAllEvents();
  return StartSession();
}

void SyncService::SubscribeAllEvents() {
  _subscriptions.push_back(_use.Sessions->UserChanged.Subscribe(this, [this](auto&) { OnUserChanged(); }));
  _sessions.emplace(*_use.Sessions, [this] { StartSession().Forget(); });
  _subscriptions.push_back(_use.Online->StatusChanged.Subscribe(this, [this](bool isOnline) {
    if (isOnline && _phase == Phase::Postponed) StartSession().Forget();
  }));
  _subscriptions.push_back(FrameLoop::Main().Attach(FramePoint::Update, [this] {
    // A start that still waits for its answer is never followed at once: what waits for its end would wait for ever.
    if (!_nextTry || !_nextTry->IsOver() || !_settledUser) return;
    TryAgainLater();
    (_phase == Phase::LocalWon ? UploadChanges() : StartSession()).Forget();
  }));
  _subscriptions.push_back(_use.Player->OnUpdated.Subscribe(this, &SyncService::OnPlayerRepositoryUpdated));
  _subscriptions.push_back(_use.Finance->TransactionProcessed.Subscribe(this, [this](const ITransaction& change) {
    _isPlayerDataDirty |= change.Kind == RewardSkuId::Credits || change.Kind == RewardSkuId::Gems;
  }));
  _subscriptions.push_back(_use.Save->SaveRequested.Subscribe(this, [this](bool) { UploadChanges().Forget(); }));
}

void SyncService::OnUserChanged() {
  Unsettle();
  std::exchange(_user, {}).Cancel();
}

void SyncService::OnPlayerRepositoryUpdated(const RepositoryUpdateReason& reason) {
  if (reason.IsDelete) return OnUserChanged();  // the emptied record is the next user's
  _isPlayerDataDirty = true;
  if (reason.Sync == SyncBehaviourType::SyncImmediately) UploadChanges().Forget();
}

void SyncService::Unsettle() {
  _phase = Phase::Unsettled;
  _nextTry.reset();
  _receivedPlayerData = nullptr;
  _needReloadMainGameSession = false;
}

void SyncService::Postpone() {
  _phase = Phase::Postponed;
  TryAgainLater();
}

void SyncService::TryAgainLater() { _nextTry.emplace(kSecondsUntilNextTry, Clock::Real); }

void SyncService::ReportError() {
  _anyErrorOccurs = true;
  OnErrorOccurs.SafeInvoke();
}

// ---- the start of a session

Task<> SyncService::StartSession() {
  if (std::exchange(_isStartWaiting, true)) co_return;
  auto turn = co_await _turn.Enter();
  _isStartWaiting = false;
  _settledUser.reset();
  auto userId = _use.Device->Get()->UserID;
  auto token = _user.Token();
  std::exception_ptr failure;
  try {
    co_await ProceedStartSession(token);
  } catch (...) {
    failure = std::current_exception();
  }
  if (!failure || !token.IsCancelled()) _settledUser = userId;  // the next user's start follows a cancelled one
  if (failure) std::rethrow_exception(failure);
}

bool SyncService::MayReplaceRecord() const {
  auto device = _use.Device->Get();
  // After a sign-in that has failed here the former user goes on. An accepted upload changes the kind of login at once.
  bool isOfFormerUser =
      !device->PlayerDataUserId.empty() && !IsPlayerDataOfUser(*device) && !IsPlayerDataRelatesToUser(*device);
  return _settledUser != device->UserID || _phase == Phase::Asking || _phase == Phase::Choosing ||
         _phase == Phase::LocalWon || _phase == Phase::Postponed || _phase == Phase::Downloaded ||
         (_phase == Phase::Unsettled && isOfFormerUser);
}

Task<> SyncService::ProceedStartSession(CancellationToken token) {
  _anyErrorOccurs = false;
  bool isOfLogin = _phase == Phase::Unsettled && !_nextTry;
  // Another device may have uploaded since. A question or a download that waits stays until the answer comes.
  if (_phase == Phase::InStep || _phase == Phase::LocalWon) _phase = Phase::Unsettled;
  auto local = _use.Local->GetActualPlayerMetaData();
  auto answer = co_await _use.Requests->SendStartSession(local, _use.Device->Get()->PlayerDataUserId, token);
  auto hint = answer ? FromText<SyncHint>(answer->Hint) : std::nullopt;
  if (!hint || *hint < SyncHint::NO_SYNC || *hint > SyncHint::SYNC_POPUP) {
    if (answer) GetLogger<SyncService>()->Warning("The sync hint \"" + answer->Hint + "\" is unknown");
    ReportError();
    if (_phase != Phase::Unsettled) {  // what waited is given up, as another device may have gone on meanwhile
      Unsettle();
      _phase = Phase::Postponed;
    }
    TryAgainLater();
    if (isOfLogin) StartSessionFailed.SafeInvoke();  // a renewed session or a repeated try ends no login
    co_return;
  }
  _lastLocalMeta = std::move(local);
  _lastServerMeta = answer->CloudMetadata.value_or(PlayerMetaData());
  Unsettle();
  switch (WithRegardToDoubt(*hint)) {
    case SyncHint::NO_SYNC: ProceedNoSyncHint(); break;
    case SyncHint::USE_CLIENT: co_await ProceedUseClientHint(token); break;
    case SyncHint::USE_CLOUD: co_await ProceedUseCloudHint(token); break;
    case SyncHint::SYNC_POPUP: _phase = Phase::Asking; OnChangeNeedShowSyncPopup.SafeInvoke();
  }
}

SyncHint SyncService::WithRegardToDoubt(SyncHint hint) const {
  bool wouldReplaceCopy = hint == SyncHint::NO_SYNC || (hint == SyncHint::USE_CLIENT && HasCloudCopy());
  // The same pack, bought on each device, looks to the server like one purchase.
  auto shared = GetAdditionalField<std::optional<std::int64_t>>(*_use.Device->Get(), kSharedPurchases);
  bool areAlike = _lastLocalMeta.PurchaseCount == _lastServerMeta.PurchaseCount &&
                  _lastLocalMeta.Credits == _lastServerMeta.Credits;
  bool wouldLosePurchase = hint == SyncHint::USE_CLOUD && areAlike && shared && _lastLocalMeta.PurchaseCount > *shared;
  return wouldLosePurchase || (wouldReplaceCopy && _use.Local->IsInDoubt()) ? SyncHint::SYNC_POPUP : hint;
}

void SyncService::ProceedNoSyncHint() {
  std::string formerUser;
  Update(*_use.Device, [&](auto& device) { formerUser = std::exchange(device.PlayerDataUserId, device.UserID); });
  // The last run may have ended before its last upload.
  _isPlayerDataDirty |= HasCloudCopy() && _lastLocalMeta.Timestamp > _lastServerMeta.Timestamp;
  _phase = Phase::InStep;
  // What the services keep of the farm beside its record, such as gems, has come along from that user.
  if (!formerUser.empty() && formerUser != _use.Device->Get()->UserID) _use.PlayerChange->Happened.SafeInvoke();
  ProcessingHintCompleted.SafeInvoke(SyncHint::NO_SYNC, true);
}

Task<> SyncService::ProceedUseClientHint(CancellationToken token) {
  _use.Local->EndDoubt();
  bool isSent = co_await TrySendPlayerData(PushReason::UseClient, token);
  if (isSent) {
    _phase = Phase::InStep;
  } else if (_phase == Phase::Unsettled) {
    TryAgainLater();
  }
  ProcessingHintCompleted.SafeInvoke(SyncHint::USE_CLIENT, isSent);
}

Task<> SyncService::ProceedUseCloudHint(CancellationToken token) {
  auto record = co_await TryLoadPlayerData(token);
  if (record) {
    _receivedPlayerData = record;
    _phase = Phase::Downloaded;
    _needReloadMainGameSession = true;
    OnChangeReloadMainGameSession.SafeInvoke();  // a listener may apply the record at once
  }
  ProcessingHintCompleted.SafeInvoke(SyncHint::USE_CLOUD, record != nullptr);
}

// ---- the player's choice

Task<bool> SyncService::SetChooseFromSyncPopup(bool useClient) {
  if (_phase != Phase::Asking) co_return false;
  _phase = Phase::Choosing;
  auto shown = _lastServerMeta.Timestamp;
  auto token = _user.Token();
  try {
    auto turn = co_await _turn.Enter(token);
    // A session start that ran meanwhile may have settled it, or asked again.
    if (_phase != Phase::Choosing && _phase != Phase::Asking) co_return false;
    // Another device has gone on with the farm that would be given up.
    if (_phase == Phase::Asking && useClient && _lastServerMeta.Timestamp != shown) co_return false;
    _phase = Phase::Choosing;
    co_return co_await (useClient ? KeepLocal(token) : TakeCloud(token));
  } catch (const OperationCanceled&) {
    co_return false;
  }
}

Task<bool> SyncService::KeepLocal(CancellationToken token) {
  _use.Local->EndDoubt();
  bool isSent = co_await TrySendPlayerData(PushReason::SyncPopup, token);
  if (isSent) {
    SettleLocal();
  } else if (_phase == Phase::Choosing) {
    _phase = Phase::LocalWon;
    TryAgainLater();
  }
  SelectedLocalPlayerData.SafeInvoke(isSent, _lastLocalMeta.UUID, _lastServerMeta.UUID);
  ProcessingHintCompleted.SafeInvoke(SyncHint::SYNC_POPUP, isSent);
  co_return isSent;
}

void SyncService::SettleLocal() {
  _phase = Phase::InStep;
  _nextTry.reset();
  // A guest's very first session has named no user, so the next hint won't tell that the farm has changed its owner.
  if (_use.Device->Get()->PlayerDataUserId.empty()) _use.PlayerChange->Happened.SafeInvoke();
}

Task<bool> SyncService::TakeCloud(CancellationToken token) {
  constexpr double kLongestDownload = 20;  // seconds; the player waits for it
  auto download = CancellationSource::Linked({token});
  Ref<PlayerData> record;
  try {
    record = co_await WithTimeout(TryLoadPlayerData(download.Token()), kLongestDownload, Clock::Real, download);
  } catch (const TimedOut&) {
  }
  if (!record) {
    Postpone();
    co_return false;
  }
  _receivedPlayerData = record;
  ApplyServerPlayerData();
  SelectedCloudPlayerData.SafeInvoke(_lastLocalMeta.UUID, _lastServerMeta.UUID);
  ProcessingHintCompleted.SafeInvoke(SyncHint::SYNC_POPUP, true);
  co_return true;
}

// ---- the record's ways

void SyncService::ApplyServerPlayerData() {
  auto now = _use.Local->GetActualPlayerMetaData();
  bool hasGained = now.Level > _lastLocalMeta.Level || now.League > _lastLocalMeta.League ||
                   now.PurchaseCount > _lastLocalMeta.PurchaseCount;
  if (_phase == Phase::Downloaded && hasGained) {  // the server has decided without them; gifts come again
    Unsettle();
    Postpone();
    return StartSession().Forget();
  }
  auto record = std::exchange(_receivedPlayerData, nullptr);
  if (!record) return;
  AppliedCloudPlayerData.SafeInvoke(_lastLocalMeta, _lastServerMeta);
  // First the record: a device that names the user without holding the record would win the next session.
  _use.Local->Replace(std::move(record));
  auto purchases = _use.Local->GetActualPlayerMetaData().PurchaseCount;
  Update(*_use.Device, [=](UnsyncedData& device) {
    device.PlayerDataCredentialType = device.CredentialType;
    device.IsNewUser = false;
    device.PlayerDataUserId = device.UserID;
    device.AdditionalFields[kSharedPurchases] = std::to_string(purchases);
  });
  _use.Save->RequestSave(true);
  _phase = Phase::InStep;
}

Task<> SyncService::UploadChanges() {
  auto isDue = [this] { return _isPlayerDataDirty && (_phase == Phase::InStep || _phase == Phase::LocalWon); };
  if (!isDue() || std::exchange(_isUploadWaiting, true)) co_return;
  auto turn = co_await _turn.Enter();
  _isUploadWaiting = false;
  if (!isDue()) co_return;
  bool isChoice = _phase == Phase::LocalWon;
  bool isSent = co_await TrySendPlayerData(isChoice ? PushReason::SyncPopup : PushReason::Regular, _user.Token());
  if (isSent && isChoice) SettleLocal();
}

Task<bool> SyncService::TrySendPlayerData(PushReason reason, CancellationToken token) {
  _isPlayerDataDirty = false;
  PlayerDataUploadRequest request{.Reason = ReasonToString(reason)};
  request.PlayerMetadata = _use.Local->GetActualPlayerMetaData();
  auto purchases = request.PlayerMetadata.PurchaseCount;
  request.PlayerData = co_await _use.Local->Encode();
  token.ThrowIfCancelled();
  auto result = co_await _use.Requests->SendPlayerData(std::move(request), token);
  if (result != PushResult::Done) {
    _isPlayerDataDirty = true;
    if (result == PushResult::Outdated) Postpone();
    co_return false;
  }
  Update(*_use.Device, [=](UnsyncedData& device) {
    device.PlayerDataCredentialType = device.CredentialType;
    device.IsNewUser = false;
    device.AdditionalFields[kSharedPurchases] = std::to_string(purchases);
  });
  co_return true;
}

Task<Ref<PlayerData>> SyncService::TryLoadPlayerData(CancellationToken token) {
  Ref<PlayerData> record;
  auto encoded = co_await _use.Requests->GetPlayerData(token);
  if (encoded) {
    // A new user starts anew. The mark outlives a first upload whose answer was lost, so a copy goes before it.
    bool isNewUser = _use.Device->Get()->IsNewUser && !HasCloudCopy();
    try {
      record = co_await (isNewUser ? _use.Defaults->GetOrCreatePlayerData("") : _use.Local->Decode(*encoded));
    } catch (const Error& error) {
      _use.Analytics->LogPlayerDataDownloadFailEvent(error.what());
      GetLogger<SyncService>()->Warning("The downloaded player data can't be read", std::current_exception());
    }
  }
  token.ThrowIfCancelled();
  if (!encoded) Postpone();  // a copy that can't be read won't be better later
  if (!record) ReportError();
  co_return record;
}

}  // namespace Common::Sync
