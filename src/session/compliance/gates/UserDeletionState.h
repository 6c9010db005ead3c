#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/defaults/DefaultPlayerDataPurifier.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/SocialRecords.h"
#include "common/player/repositories/RuntimeData.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/storage/DataStores.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "net/user/ISecureStorage.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "session/account/api/Account.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "session/sync/api/Sync.h"

namespace Features::Compliance {

/// Takes a deleted account off the device. The device's record with the mark `IsUserDeleted` is replaced last, so
/// whenever the program stops before, the next start finishes the work.
class AccountEraser : public Object {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IRepository<Common::RuntimeData>> Runtime;
    Ref<Common::IRepository<Common::DailyData>> Daily;
    Ref<Common::IRepository<Common::SocialData>> Social;
    Ref<Common::IDefaultPlayerDataPurifier> Purifier;
    Ref<Common::DefaultUnsyncedDataProvider> DefaultUnsynced;
    Ref<Common::IRequestSaveNotifier> Saves;
    Named<Common::SaveStore, Common::DataProviderId::DravPlist> MainStore;
    Named<Common::FileStore, Common::DataProviderId::TemporaryFile> FeatureStore;
    Named<Common::FileStore, Common::DataProviderId::SegmentConfig> ConfigurationStore;
    Many<Common::ISocialAccount> SocialAccounts;
    Ref<UserService::ISecureStorage> SecureStorage;
    Ref<UserService::IInstallationTokenProvider> InstallationToken;
    Ref<UserService::IAuthorizationContextProvider> Authorization;
    Many<IPlayerTraces> Traces;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
    Ref<EventStream::IZebEventStream> ClientEvents;
    Named<EventStream::IZebEventStream, EventStream::EventStreamId::GameEventStream> GameEvents;
  };
  explicit AccountEraser(Needs needs) : _use(std::move(needs)) {}

  /// False after a failure: the player's record and the mark are then as they were.
  Task<bool> DeleteData();

 private:
  Task<> EmptyPlayerRecord();
  Task<> ReportDeletion();
  void DeleteCredentials();
  void DeleteTraces(const std::string& userId);

  Needs _use;
};

/// Stands in the map's chain: when the login has reported the account as deleted, erases it behind a loader and begins
/// anew.
class UserDeletionState : public State<> {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Factory<AccountEraser> Eraser;
    Factory<Common::LoaderState> Loader;
    Factory<Common::SyncReloadState> Reload;
  };
  explicit UserDeletionState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Needs _use;
};

}  // namespace Features::Compliance
