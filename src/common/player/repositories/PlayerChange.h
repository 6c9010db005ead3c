#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"

namespace Common {

/// Another game goes on from here: another user has signed in, or another record has taken the place of the player's.
/// Whoever keeps in memory what it has learnt of the player forgets it then, also what is still on its way.
class PlayerChange : public Object {
 public:
  PlayerChange(Ref<IUserSessionNotifier> sessions, Ref<IRepository<PlayerData>> player)
      : _users(sessions->UserChanged.Subscribe([this](const std::string&) { Happened.SafeInvoke(); })),
        _records(player->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
          if (reason.IsReplacement()) Happened.SafeInvoke();
        })) {}

  Event<> Happened;

 private:
  Subscription _users, _records;
};

}  // namespace Common
