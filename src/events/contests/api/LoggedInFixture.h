#pragma once
#include "common/player/repositories/PlayerChange.h"
#include "net/user/IAuthorizationContextProvider.h"
#include "session/sync/api/Sync.h"

/// For tests: a player who has logged in.
struct LoggedIn : Object, UserService::IAuthorizationContextProvider {
  bool IsDone = true;
  Context AuthorizationContext() override { return std::make_shared<UserService::AuthorizationContext>(); }
  bool IsLoggedIn(bool) const override { return IsDone; }
  bool IsLoggedIn(const UserService::IAuthenticator&, bool) const override { return IsDone; }
  void CreateContext(UserService::AuthorizationContext) override {}
  void ResetSessionToken() override {}
  void RemoveContext() override {}
  bool TryUpdateContext(const Context&, UserService::Token, UserService::Token, UserService::OptionalText) override {
    return false;
  }
  bool TryRemoveContext(const Context&) override { return false; }
};

/// For tests: whether it is certain which farm stays.
struct SettledSync : Object, Common::ISyncService {
  bool IsSettled = true;
  bool NeedShowSyncPopup() const override { return false; }
  bool NeedReloadMainGameSession() const override { return false; }
  bool MayReplaceRecord() const override { return !IsSettled; }
  bool IsInStep() const override { return IsSettled; }
  void ApplyServerPlayerData() override {}
  void NotifyAccomplishSessionReloading() override {}
  Task<> InitiateStartSession() override { return {}; }
  std::pair<Common::PlayerMetaData, Common::PlayerMetaData> GetPlayerMeta() const override { return {}; }
  Task<bool> SetChooseFromSyncPopup(bool) override { co_return true; }
};

/// For tests: raises Happened only when it is asked to.
inline Ref<Common::PlayerChange> SamePlayer() {
  struct NoRecord : Common::IRepository<Common::PlayerData> {
    Ref<Common::PlayerData> Get() override { return nullptr; }
    void Update(Ref<Common::PlayerData>, Common::RepositoryUpdateReason) override {}
  };
  return std::make_shared<Common::PlayerChange>(std::make_shared<Common::IUserSessionNotifier>(),
                                                std::make_shared<NoRecord>());
}
