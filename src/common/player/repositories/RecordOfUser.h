#pragma once
#include "base/Container.h"
#include "common/player/queries/UserQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Session.h"

namespace Common {

/// Empties a feature's record when another user signs in, also before the feature has begun and while it is off.
///
///   container.Bind<RecordOfUser<IRepository<PiggyData>>>().Eager();
template <class TRepository>
class RecordOfUser : public Object {
 public:
  RecordOfUser(Ref<IUserSessionNotifier> session, Lazy<TRepository> record)
      : _userChanged(session->UserChanged.Subscribe(
            [record](const std::string&) { record->Update(nullptr, UpdateReasonType::ResetProgress); })) {}

 private:
  Subscription _userChanged;
};

/// Empties a record of prizes that the farm is still owed when another user's farm takes its place. A mere change of
/// user leaves them alone: the device may bring its farm to the new account.
template <class TRepository>
class PrizesOfFarm : public Object {
 public:
  PrizesOfFarm(Ref<IRepository<PlayerData>> player, Ref<IRepository<UnsyncedData>> device, Lazy<TRepository> record)
      : _updates(player->OnUpdated.Subscribe([device, record](const RepositoryUpdateReason& reason) {
          // Until this record is in place, the device still names the former one's user.
          if (reason.Type != UpdateReasonType::Remote || IsPlayerDataOfUser(*device->Get())) return;
          record->Update(nullptr, UpdateReasonType::ResetProgress);
        })) {}

 private:
  Subscription _updates;
};

}  // namespace Common
