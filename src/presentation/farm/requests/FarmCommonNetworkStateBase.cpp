/*
 * Carries one request through its loader, popups and repeats. SendRequestWithHandle loops:
 * AttemptWithLoader makes an attempt while ShowLoaderUntil runs beside it, and a failed attempt
 * goes to OnNoResponse or OnUnhandled, whose result decides whether the loop goes round again. The
 * loader is gone before a popup opens.
 */
#include "presentation/farm/requests/FarmCommonNetworkStateBase.h"

#include <fmt/format.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/WhenAll.h"
#include "framework/controllers/RunController.h"
#include "presentation/localization/Terms.h"

namespace Features::Farm {

Task<> AnyNetworkState::SendRequestWithHandle(CancellationToken token) {
  // Tests and sets the flag in one step, before the first await, so a second call made during the
  // flow returns here.
  if (std::exchange(_isConnectionFlowInProgress, true)) co_return;
  auto state = Self(&AsState());
  token = state->GetCancellationToken(token);
  try {
    for (bool isWanted = true; isWanted;) {
      auto package = co_await AttemptWithLoader(token);
      if (package.IsSuccess()) {
        co_await Succeed(token);
        break;
      }
      isWanted =
          co_await (package.IsNoResponseException() ? OnNoResponse(package, token) : OnUnhandled(package, token));
    }
    _isConnectionFlowInProgress = false;
    co_return;
  } catch (const OperationCanceled&) {
    co_return;
  } catch (...) {
    state->Logger().Error(fmt::format("Failed to SendRequest {} and handle errors", _requestName),
                          std::current_exception());
  }
  // Stands after the handlers because a coroutine can't await inside a catch block. Of the paths
  // above, only the logged exception leads here.
  co_await OnFail({}, token);
}

Task<Http::NetworkOutcome> AnyNetworkState::AttemptWithLoader(CancellationToken token) {
  // Ends with the answer or with the caller's token, whichever comes first; either one takes the
  // loader down.
  auto answered = CancellationSource::Linked({token});
  auto loader = IsNeedLoader() ? ShowLoaderUntil(answered.Token(), token) : Task<>();
  Outcome package;
  std::exception_ptr failure;
  try {
    package = co_await Attempt(token);
  } catch (...) {
    // Kept for later: the loader has to be hidden before the failure goes on, and that takes an
    // await.
    failure = std::current_exception();
  }
  answered.Cancel();
  co_await std::move(loader);
  if (failure) std::rethrow_exception(failure);
  token.ThrowIfCancelled();
  co_return package;
}

Task<> AnyNetworkState::ShowLoaderUntil(CancellationToken answered, CancellationToken token) {
  auto& state = AsState();
  auto overlay = _network.Overlay->Transform();
  std::vector<Ref<ControllerBase>> shown;
  try {
    // An answer after 1.5 seconds cancels this delay of 2, and no loader appears.
    co_await Delay(ShowLoaderAfterSec, answered);
    auto text = co_await Common::GetTranslation(Common::Localization::Farm::Clouds_Loading);
    answered.ThrowIfCancelled();
    if (IsNeedBlackBackground())
      shown.push_back(co_await state.Children().InitAndRun(_network.Background, overlay, token));
    // The openings take token rather than answered, so an answer doesn't cut one short; it is
    // noticed here, between them.
    answered.ThrowIfCancelled();
    auto payload = Common::ElasticLoaderPayload::Default(overlay, text);
    shown.push_back(co_await state.Children().InitAndRun(_network.Loader, payload, token));
    // The condition is never true: the wait lasts until answered is cancelled.
    co_await WaitUntil([] { return false; }, answered);
  } catch (const OperationCanceled&) {
  }
  std::vector<Task<>> hiding;
  for (auto& child : shown) hiding.push_back(Kill(child));
  co_await WhenAll(std::move(hiding));
}

Task<bool> AnyNetworkState::OnNoResponse(Outcome package, CancellationToken token) {
  auto answer = co_await ShowErrorPopup(ErrorPopupArgs::GetNoConnectionPopupArgs(), token);
  NoResponsePopupResult(answer);
  if (answer == ErrorPopupResult::Close) co_await OnFail(package, token);
  co_return answer == ErrorPopupResult::TryAgain;
}

Task<bool> AnyNetworkState::OnError(Outcome package, CancellationToken token) {
  auto answer = co_await ShowErrorPopup(ErrorPopupArgs::GetOopsPopupArgs(), token);
  UnhandledPopupResult(answer);
  if (answer == ErrorPopupResult::Close) co_await OnFail(package, token);
  co_return answer == ErrorPopupResult::TryAgain;
}

Task<ErrorPopupResult> AnyNetworkState::ShowErrorPopup(ErrorPopupArgs popupArgs, CancellationToken token) {
  auto answer = co_await AsState().Children().RunToDisposeForResult(
      _network.ErrorPopup, popupArgs.WithBackground(IsNeedBlackBackground()), {.Token = token});
  token.ThrowIfCancelled();
  co_return answer;
}

}  // namespace Features::Farm
