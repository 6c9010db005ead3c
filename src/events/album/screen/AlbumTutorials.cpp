#include "events/album/screen/AlbumTutorials.h"

namespace Features::Collectibles::Album {

using namespace Common::Tutorial;

void AlbumTutorialDataProvider::SetAlbumInfoAsCompleted() const {
  Update(*_tutorials, [](auto& shown) { shown.TutorialFlags->TutorialCollectiblesAlbumInfoCompleted = true; });
}
void AlbumTutorialDataProvider::SetInfoPopupAsCompleted() const {
  Update(*_tutorials, [](auto& shown) { shown.TutorialFlags->TutorialCollectiblesInfoPopupCompleted = true; });
}

static PromptLayout LayoutOf(HoleLayout hole, PromptTap tap) {
  constexpr float kMaskAlpha = 0.82f;
  hole.Alpha = kMaskAlpha;
  hole.Mask = TutorialHighlighterMaskType::Square;
  return {.Hole = hole, .ArrowKey = TutorialArrowKey::SemiStraightArrowKey, .Tap = tap};
}

static constexpr HandLayout kLateHand{{140, -100}, 45, 1, TutorialHandAnimationType::FadeLong, 5};

PromptLayout SetButtonLayout() {
  auto layout =
      LayoutOf({.Offset = {0, -23}, .StartSize = {700, 700}, .EndSize = {380, 500}}, PromptTap::TargetWithClick);
  layout.Hand = kLateHand;
  return layout;
}

PromptLayout SetPrizeLayout() {
  return LayoutOf({.StartSize = {1100, 800}, .EndSize = {420, 390}}, PromptTap::Anywhere);
}

PromptLayout GrandPrizeLayout() {
  return LayoutOf({.StartSize = {1300, 700}, .EndSize = {1000, 260}}, PromptTap::Anywhere);
}

PromptLayout AlbumBadgeLayout() {
  auto layout = LayoutOf({}, PromptTap::TargetWithClick);
  layout.Hand = kLateHand;
  return layout;
}

Task<> AlbumLesson::Running(CancellationToken token) {
  auto text = co_await Common::GetTranslation(_text);
  token.ThrowIfCancelled();
  if (!Payload()) co_return;
  LaidOutPrompt prompt(*this, _prompts, *Payload(), _layout, text);
  if (!prompt.IsTargetOnScreen()) co_return;
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
}

}  // namespace Features::Collectibles::Album
