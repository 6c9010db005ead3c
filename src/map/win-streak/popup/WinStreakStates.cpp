/*
 * Runs the popup from loading to its buttons, and decides on the way into the map whether it opens
 * at all. The root state loads the view and the sounds first, then plays the entrance, then the
 * lesson that is due, and only then listens to the buttons. WinStreakState goes back when there is
 * neither a transition nor a lesson; the hub part opens the same popup from a click on the badge.
 */
#include "map/win-streak/popup/WinStreakStates.h"

#include "base/RaisedFlag.h"
#include "engine/input/Input.h"
#include "tutorials/core/RunLesson.h"

namespace Features::WinStreak {

// ---- the popup

Task<> WinStreakPopupRootState::OnInitialize(CancellationToken token) {
  auto type = _use.Status->WinStreakType();
  // Read before the grant below, since the number depends on the carrots held and would differ
  // afterwards.
  _freeCarrots = _use.Facade->FreeCarrotsCount();
  _view = co_await OpenView<WinStreakPopupView>(WinStreakAssetsFacade::PopupKey, _use.Canvas->Owner(), token);
  co_await _view->Init(type, _use.Progress->CarrotsCount());
  auto& bar = _view->ProgressBars();
  co_await PlayOn(bar.ProgressBarMoveStarted, "SFX_Universal_win_streak_main_popup_movment_of_arrow_AudioConfig",
                  token);
  co_await PlayOn(bar.ProgressBarMoveFinished, "SFX_Universal_win_streak_main_popup_shine_AudioConfig", token);
  // The grant is made as soon as the explanation has hidden, before the bar fills, so it does not
  // depend on the animation being played to its end.
  Listen(_view->Transition().TransitionAnimationFinished, [this] {
    _use.Status->SetTransitionFinished();
    _use.Progress->IncreaseCarrots(_freeCarrots);
  });
}

Task<> WinStreakPopupRootState::PlayOn(Event<>& event, std::string soundKey, CancellationToken token) {
  auto sound = co_await Assets().LoadAsync<Common::AudioConfig>(soundKey, token);
  // Loading may end after the cancellation; this keeps a cancelled state from subscribing.
  token.ThrowIfCancelled();
  Listen(event, [this, sound] {
    // Played under the state's own token, as the one passed in belongs to the initialization. Both
    // sounds share one channel.
    _use.Audio
        ->PlayAudio(sound, GetCancellationToken(),
                    {.Channel = "WinStreakMainPopupProgressFillingAudioConfigKeyChannel"})
        .Forget();
  });
}

Task<StackInstruction> WinStreakPopupRootState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  if (IsTimed(_use.Status->WinStreakType())) {
    // The countdown runs beside the entrance, the lesson and the buttons, so it is not awaited.
    Children().RunToDispose(_use.Timer, CountdownOf(_use.Status, _view->TimerView()), {.Token = token}).Forget();
  }
  _use.Analytics->SendImpressionEvent();
  co_await Present(token);
  co_await Common::Tutorial::HoweverItEnds(RunLesson(token), token);
  // Subscribed last, so clicks during the entrance or the lesson start nothing.
  Listen(_view->PlayClicked, &WinStreakPopupRootState::OnPlay);
  Listen(_view->CloseClicked, &WinStreakPopupRootState::OnClose);
  Listen(_view->InfoPopupClicked, &WinStreakPopupRootState::OnInfo);
  co_return co_await State::RunningForResult(token);
}

Task<> WinStreakPopupRootState::Present(CancellationToken token) {
  // The subscription lives as long as this coroutine, so taps reach the view only during the
  // entrance. Returning the view's task without awaiting it here would drop the subscription at
  // once.
  auto taps =
      Engine::Input::Current().PointerPressed.Subscribe([this](Engine::PointerEvent&) { _view->TapAnywhere(); });
  co_await _view->Present(_freeCarrots, token);
}

Task<> WinStreakPopupRootState::RunLesson(CancellationToken token) {
  auto run = [&](auto& lesson) { return Children().RunToDispose(lesson, _view->OwnerLink(), {.Token = token}); };
  switch (_use.Lessons->GetPendingTutorialType()) {
    case WinStreakTutorialType::FirstImpression: return run(_use.FirstImpression);
    case WinStreakTutorialType::AfterFirstWin: return run(_use.AfterFirstWin);
    case WinStreakTutorialType::CarrotWin: return run(_use.CarrotWin);
    case WinStreakTutorialType::AfterFifthWin: return run(_use.AfterFifthWin);
    // With no lesson due, the empty task lets the buttons follow directly.
    default: return {};
  }
}

void WinStreakPopupRootState::OnPlay() {
  // The flag is never lowered after Play or Close, as both leave the state. A second click, or one
  // on another button, is ignored.
  if (std::exchange(_isBusy, true)) return;
  Complete(_use.Way->Take());
}

Task<> WinStreakPopupRootState::OnClose() {
  if (std::exchange(_isBusy, true)) co_return;
  co_await _view->Hide();
  GoToPreviousState();
}

Task<> WinStreakPopupRootState::OnInfo() {
  if (_isBusy) co_return;
  // Raised only while the info popup is open, so the buttons work again afterwards.
  RaisedFlag busy(_isBusy);
  auto token = GetCancellationToken();
  co_await Common::Tutorial::HoweverItEnds(
      Children().RunToDispose(_use.Info, _use.Overlay->OwnerLink(), {.Token = token}), token);
}

// ---- the ways to it

Task<StackInstruction> WinStreakState::RunningForResult(CancellationToken token) {
  if (!IsTransition(_use.Status->WinStreakType()) && !_use.Lessons->IsAnyTutorialAvailable()) co_return GoBack();
  if (_use.Lessons->GetPendingTutorialType() == WinStreakTutorialType::FirstImpression) co_await PointAtBadge(token);
  // The popup takes this state's place: a popup or lesson that fails must not be opened again and again.
  co_return GoTo(_use.Popup).Forward().IgnoreInHistory().WithPayload({});
}

Task<> WinStreakState::PointAtBadge(CancellationToken token) {
  Deadline loading(1, Clock::Scaled);  // the badge of a streak that has just begun
  auto find = [this] { return _use.Badges->GetAlignedBadge(Common::BadgeType::Winstreak); };
  // Ends as soon as the badge is found, or after one second without it. In the latter case an
  // error is logged and the popup still opens, only without the pointing lesson.
  co_await WaitUntil([&] { return find() || loading.IsOver(); }, token);
  if (!find()) co_return Logger().Error("WinStreak. Impression tutorial - no badgeView");
  co_await Common::Tutorial::HoweverItEnds(Children().RunToDispose(_use.BadgeLesson, *find(), {.Token = token}), token);
}

void WinStreakHubPart::OnInitialize() {
  Listen(_badge->Clicked, [this] { Complete(StateMachineTools::GoTo(_popup).IgnoreInHistory().WithPayload({})); });
}

}  // namespace Features::WinStreak
