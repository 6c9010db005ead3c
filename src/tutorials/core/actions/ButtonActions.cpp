#include "tutorials/core/actions/ButtonActions.h"

#include "base/NextOf.h"

namespace Common::Tutorial {

Task<> TutorialCloneButtonAction::OnRunningAction(CancellationToken token) {
  auto& view = TakeView(*Config().TargetTransform);
  view.CanvasGroup().SetAlpha(1);
  view.Place(Config().TargetPosition);
  view.Owner().SetSize(Config().RectSize);
  view.CopyEvents(Config().TargetButton, Config().PlayClickAudio);
  co_await NextOf(view.ButtonClicked, GetLinkedToken(token, view.Destroyed()));
  co_await NextFrame(token);  // the view isn't taken away inside its own click
}

Task<> TutorialCloneButtonAction::HideView(bool) {
  View().ClearEvents();
  return {};
}

Task<> TutorialScreenButtonAction::OnInitializeAction(CancellationToken) {
  auto& view = TakeView(*Config().TargetTransform);
  view.CanvasGroup().SetAlpha(1);
  view.Owner().SetAnchoredPosition({0, 0});
  return {};
}

Task<> TutorialScreenButtonAction::OnRunningAction(CancellationToken token) {
  struct LiftedLock {
    Engine::Link<CanvasLocker> Locker;
    ~LiftedLock() {
      if (Locker) Locker->Lock();
    }
  } lifted{_canvasLocker->IsLocked() ? _canvasLocker : nullptr};
  _canvasLocker->Unlock();
  co_await NextOf(View().Button().Clicked, token);
  if (Config().PlayClickAudio) View().PlayAudio();
}

}  // namespace Common::Tutorial
