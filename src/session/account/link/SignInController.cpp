/*
 * Runs one login while waiting in up to two rounds, with the age question between them. The login
 * is shared, so it keeps running and is awaited again for its result.
 */
#include "session/account/link/SignInController.h"

#include "base/SharedTask.h"

namespace Common::Account {

Task<UserServiceResponse> SignInController::RunningForResult(CancellationToken token) {
  SharedTask<UserServiceResponse> login(Children().RunForQuickResult(_use.Login, Payload(), token));
  auto wait = [&]() -> Task<> {
    ConnectingLoader loader(*this, _use.Loader);
    Deadline patience(kLongestStep, Clock::Real);
    // Once the service has let the player in, the rest of the login is short.
    auto isLate = [&] { return patience.IsOver() && _use.Runtime->Get()->IsUnderLoginWork; };
    co_await WaitUntil([&] { return login.IsDone() || _use.Age->IsAgeRequired() || isLate(); }, token);
  };
  co_await wait();
  if (!login.IsDone() && _use.Age->IsAgeRequired()) {
    co_await Children().RunToDispose(_use.AgeQuestion, {}, {.Token = token});
    token.ThrowIfCancelled();
    // Starts a new deadline, so time spent on the age question doesn't count.
    co_await wait();
  }
  if (!login.IsDone()) throw TimedOut();
  co_return co_await login;
}

}  // namespace Common::Account
