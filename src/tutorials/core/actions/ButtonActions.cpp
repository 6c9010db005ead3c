/*
 * Waits for the player's tap, either on one placed area or on the view's own button. Both actions
 * take a view under the configured node, and later steps reach it again through View(). The area's
 * wait also gives up when nothing can be touched; the other lasts until a click or a cancellation.
 */
#include "tutorials/core/actions/ButtonActions.h"

#include "base/NextOf.h"
#include "engine/graphics/Screen.h"
#include "tutorials/core/LabelPlace.h"

namespace Common::Tutorial {

/// What has no size, or lies beside the screen, can't be touched.
static bool IsInReach(const Engine::Node& area) {
  constexpr float kFinger = 10;  // pixels
  auto own = AreaOnScreen(area, nullptr);
  // The size of the overlap with the screen, negative on an axis where they don't meet. An area
  // from x = -30 to 6 shows 6 pixels, too few for a finger.
  auto seen = glm::min(own.Max, Engine::Screen::Size()) - glm::max(own.Min, Engine::vec2(0));
  return seen.x > kFinger && seen.y > kFinger;
}

Task<> TutorialCloneButtonAction::OnRunningAction(CancellationToken token) {
  auto& view = TakeView(*Config().TargetTransform);
  view.CanvasGroup().SetAlpha(1);
  view.Place(Config().TargetPosition);
  view.Owner().SetSize(Config().RectSize);
  view.CopyEvents(Config().TargetButton, Config().PlayClickAudio);
  bool isTapped = false;
  auto taps = view.ButtonClicked.Subscribe([&isTapped] { isTapped = true; });
  constexpr double kPatience = 2;  // seconds; then the lesson leads on by itself
  Deadline patience(kPatience, Clock::Unscaled);
  // Each check that finds the area in reach renews the deadline, so the two seconds run only while
  // it can't be touched.
  auto isOver = [&] {
    if (IsInReach(view.Owner())) patience = Deadline(kPatience, Clock::Unscaled);
    return isTapped || patience.IsOver();
  };
  co_await WaitUntil(isOver, GetLinkedToken(token, view.Destroyed()));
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
  bool wasLocked = _canvasLocker->IsLocked();
  if (wasLocked) _canvasLocker->Unlock();
  co_await NextOf(View().Button().Clicked, token);
  // Only a lock found at the start is put back; a free screen stays free.
  if (wasLocked) _canvasLocker->Lock();
  if (Config().PlayClickAudio) View().PlayAudio();
}

}  // namespace Common::Tutorial
