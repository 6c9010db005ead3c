#pragma once
#include "base/Container.h"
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

}  // namespace Common
