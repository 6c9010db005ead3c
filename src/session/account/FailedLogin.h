#pragma once
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "session/account/api/Account.h"

namespace Common::Account {

/// Marks the login as failed, without which LoginFailedState shows nothing, and gives that state's entry.
inline StackEntry GoToFailedLogin(IRepository<UnsyncedData>& device, const Factory<LoginFailedState>& state) {
  Update(device, [](UnsyncedData& data) { data.IsLoginFailed = true; });
  return StateMachineTools::GoTo(state).IgnoreInHistory().WithoutPayload();
}

}  // namespace Common::Account
