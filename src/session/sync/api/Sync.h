#pragma once
#include "base/Event.h"
#include "framework/states/State.h"
#include "presentation/flows/Background.h"
#include "session/sync/api/PlayerMetaData.h"

namespace Common {

/// The player's progress here and on the server, as far as the flow has to do with it.
struct ISyncService {
  virtual ~ISyncService() = default;
  /// The player has to choose between the two.
  virtual bool NeedShowSyncPopup() const = 0;
  Event<> OnChangeNeedShowSyncPopup;
  /// The server's has been downloaded and waits.
  virtual bool NeedReloadMainGameSession() const = 0;
  Event<> OnChangeReloadMainGameSession;
  /// It isn't known yet that the device's record stays.
  virtual bool MayReplaceRecord() const = 0;
  /// The server keeps the device's record. After a failed start it doesn't, though nothing waits for it any more.
  virtual bool IsInStep() const = 0;
  /// The server's takes the place of the player's record here; the game has to begin anew.
  virtual void ApplyServerPlayerData() = 0;
  virtual void NotifyAccomplishSessionReloading() = 0;
  /// Belongs to the start of the services, after the login. Later sessions are followed by the service itself.
  virtual Task<> InitiateStartSession() = 0;
  /// The summary of the device's record as it is now, and the server's of the last session start.
  virtual std::pair<PlayerMetaData, PlayerMetaData> GetPlayerMeta() const = 0;
  /// The player's choice; true when that side has won. Does nothing while no choice is asked for.
  virtual Task<bool> SetChooseFromSyncPopup(bool useClient) = 0;
};

enum class SyncHint { NO_SYNC, USE_CLOUD, USE_CLIENT, SYNC_POPUP };

struct ISyncServiceNotifier {
  virtual ~ISyncServiceNotifier() = default;
  Event<> LoadPlayerDataFailed;
  Event<> StartSessionFailed;
  Event<SyncHint, bool> ProcessingHintCompleted;  ///< and whether it went well
  // The player has chosen. The texts are the UUIDs of the local and of the server's summary.
  Event<const std::string&, const std::string&> SelectedCloudPlayerData;
  Event<bool, const std::string&, const std::string&> SelectedLocalPlayerData;  ///< first whether it was uploaded
  Event<const PlayerMetaData&, const PlayerMetaData&> AppliedCloudPlayerData;   ///< local, server's
};

struct ISyncServiceFailNotifier {
  virtual ~ISyncServiceFailNotifier() = default;
  virtual bool AnyErrorsOccurs() const = 0;
  virtual void ResetErrors() = 0;
  Event<> OnErrorOccurs;
};

/// Lets the player choose.
class SyncState : public State<>, public UseBackgroundAttribute {};
/// Begins the game anew.
class SyncReloadState : public State<> {};

}  // namespace Common
