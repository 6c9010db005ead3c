#pragma once
#include "base/Container.h"
#include "common/session/Session.h"
#include "session/sync/api/WaitForSync.h"

namespace Features::Payments {

/// Whether the player's record stays the one it is. Goods that are paid into a record which the cloud's then replaces
/// are lost.
class LastingRecord : public Object {
 public:
  LastingRecord(Ref<Common::ILoginState> login, Lazy<Common::ISyncService> sync)
      : _login(std::move(login)), _sync(std::move(sync)) {}

  /// The player is logged in, and the synchronisation has ended.
  bool IsCertain() const { return _login->IsLoggedIn() && !_sync->MayReplaceRecord(); }
  bool IsInDoubt() const { return _login->IsLoggedIn() && _sync->MayReplaceRecord(); }
  /// For a screen that shows the goods. False when the doubt stays, see Common::WaitForSync.
  Task<bool> WaitForSync(CancellationToken token) const {
    co_return !IsInDoubt() || co_await Common::WaitForSync(_sync.Get(), token);
  }

 private:
  Ref<Common::ILoginState> _login;
  Lazy<Common::ISyncService> _sync;
};

}  // namespace Features::Payments
