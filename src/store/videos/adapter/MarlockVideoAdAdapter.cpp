/*
 * Drives one video at a time through the kit and turns its callbacks, a cancellation or an
 * exception into a single result. A show goes from Ready to Showing and back; if the kit stays
 * silent, a timer moves it to ForceUnlocked, where the next show may cancel it and take over. The
 * started placement is stored before the kit is called and cleared at the end, so that a later
 * start can tell that a video was cut short.
 */
#include "store/videos/adapter/MarlockVideoAdAdapter.h"

#include <fmt/format.h>

#include <array>

#include "base/CompletionSource.h"
#include "base/FrameLoop.h"
#include "common/player/queries/VideoAdQueries.h"
#include "engine/graphics/SortKey.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Common::VideoAdService {

// The names are picked by the enum's number, so their order must follow that of its values.
static const char* NameOf(MarlockVideoAdState state) {
  return std::array{"Initializing", "Ready", "Showing", "ForceUnlocked", "WaitingForCanceling"}[size_t(state)];
}

static const char* NameOf(VideoAdShowResult result) {
  return std::array{"None", "Completed", "Closed", "Failed", "Canceled", "Busy"}[size_t(result)];
}

void MarlockVideoAdAdapter::OnMarlockInitialize(const MarlockVideoAdSettings& settings) {
  _forceUnlockTimeout = settings.ForceUnlockTimeout;
  SetState(MarlockVideoAdState::Ready);
}

void MarlockVideoAdAdapter::Dispose() {
  // Set before the cancellation, because the show may run to its end inside Cancel and must by
  // then see it. The started placement then stays in the record.
  _isDisposed = true;
  _show.Cancel();
}

bool MarlockVideoAdAdapter::IsRewardedVideoAvailable(VideoAdPlacement placement) const {
  return MayShow() && _use.Sdk->IsRewardedVideoReady(GetName(placement));
}

Task<VideoAdShowResult> MarlockVideoAdAdapter::ShowRewardedVideo(VideoAdPlacement placement, CancellationToken token) {
  _logger->Debug("Request to show rewarded video");
  if (!MayShow()) {
    _logger->Debug(fmt::format("Request failed, cause adapter is not in allowed state: {}", NameOf(_state)));
    co_return VideoAdShowResult::Busy;
  }
  if (_state == MarlockVideoAdState::ForceUnlocked) {
    // The cancelled show sets Ready and clears the record on its way out. That has to happen
    // before the new show writes its own state and placement below.
    SetState(MarlockVideoAdState::WaitingForCanceling);
    _show.Cancel();  // the silent show runs to its end inside this call
  }

  // The local copy keeps this show's own source, even when a later show replaces _show.
  auto show = _show = CancellationSource::Linked({token});
  SetState(MarlockVideoAdState::Showing);
  UnlockAfterTimeout(show.Token()).Forget();
  auto result = VideoAdShowResult::Failed;
  try {
    Update(*_use.Record, [&](auto& record) { SaveStartedPlacement(record, placement, *_use.Time); });
    _use.Save->RequestSave();
    result = co_await ShowAndWait(placement, show.Token());
  } catch (const std::exception&) {
    _logger->Error("The video could not be shown", std::current_exception());
  }
  // Also stops the timer, which would otherwise mark a later state as ForceUnlocked.
  show.Cancel();
  _logger->Debug(fmt::format("Rewarded video is shown with result: {}", NameOf(result)));
  SetState(MarlockVideoAdState::Ready);
  if (!_isDisposed) {
    Update(*_use.Record, ResetStartedPlacement);
    _use.Save->RequestSave();
  }
  co_return result;
}

Task<VideoAdShowResult> MarlockVideoAdAdapter::ShowAndWait(VideoAdPlacement placement, CancellationToken token) {
  using enum VideoAdShowResult;
  CompletionSource<VideoAdShowResult> result;
  // The first result wins: a closing after a reward finds Completed already set and is ignored.
  auto endWith = [result](VideoAdShowResult value) {
    return [result, value](auto&&...) { result.TrySetResult(value); };
  };
  auto cancellation = token.Register(endWith(Canceled));
  auto rewarded = _use.Results->Rewarded.Subscribe(endWith(Completed));
  auto closed = _use.Results->Closed.Subscribe(endWith(Closed));
  auto failed = _use.Results->FailedToShow.Subscribe(endWith(Failed));
  // A token cancelled beforehand has already given its result at Register, and then no video is
  // started.
  if (!result.IsDone()) _use.Sdk->ShowRewardedVideo(GetName(placement));
  co_return co_await result;
}

Task<> MarlockVideoAdAdapter::UnlockAfterTimeout(CancellationToken token) {
  co_await Delay(_forceUnlockTimeout, token);
  _logger->Debug("State is force unlocked after timeout");
  // The show itself goes on waiting, and a late callback can still end it until another show
  // cancels it.
  SetState(MarlockVideoAdState::ForceUnlocked);
}

void MarlockVideoAdAdapter::SetState(MarlockVideoAdState state) {
  _state = state;
  _logger->Debug(fmt::format("State is changed to {}", NameOf(state)));
}

}  // namespace Common::VideoAdService
