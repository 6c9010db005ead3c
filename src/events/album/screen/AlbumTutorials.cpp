#include "events/album/screen/AlbumTutorials.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"

namespace Features::Collectibles::Album {

using namespace Common::Tutorial;

void AlbumTutorialDataProvider::SetAlbumInfoAsCompleted() const {
  Update(*_tutorials, [](auto& shown) { shown.TutorialFlags->TutorialCollectiblesAlbumInfoCompleted = true; });
}
void AlbumTutorialDataProvider::SetInfoPopupAsCompleted() const {
  Update(*_tutorials, [](auto& shown) { shown.TutorialFlags->TutorialCollectiblesInfoPopupCompleted = true; });
}

static PromptLayout LayoutOf(HoleLayout hole, TextLayout text, ArrowLayout arrow, PromptTap tap) {
  constexpr float kMaskAlpha = 0.82f;
  hole.Alpha = kMaskAlpha;
  hole.Mask = TutorialHighlighterMaskType::Square;
  text.Alignment = Engine::TextAlign::Center | Engine::TextAlign::Middle;
  return {.Hole = hole, .Text = text, .Arrow = arrow, .Tap = tap};
}

static constexpr HandLayout kLateHand{{140, -100}, 45, 1, TutorialHandAnimationType::FadeLong, 5};

/// Unturned, the arrow points to the left.
static ArrowLayout ArrowTo(Engine::vec2 offset, float angle, float scale = 1.5f, bool isMirrored = false) {
  return {.Key = TutorialArrowKey::SemiStraightArrowKey,
          .Offset = offset,
          .Rotation = {0, 0, angle},
          .Scale = scale,
          .IsMirrored = isMirrored};
}

PromptLayout SetButtonLayout(bool isOnTheRight, bool isBelow) {
  float across = isOnTheRight ? -1 : 1, up = isBelow ? -1 : 1;
  auto layout =
      LayoutOf({.Offset = {0, -23}, .StartSize = {700, 700}, .EndSize = {380, 500}},
               {.Offset = {590 * across, -360 * up}, .FontSize = 66},
               ArrowTo({280 * across, -200 * up}, -40 * across * up, 1.7f, isOnTheRight), PromptTap::TargetWithClick);
  layout.Hand = kLateHand;
  return layout;
}

PromptLayout SetPrizeLayout() {
  return LayoutOf({.StartSize = {1100, 800}, .EndSize = {420, 390}}, {.Offset = {990, 0}, .FontSize = 52},
                  ArrowTo({330, 0}, 0), PromptTap::Anywhere);
}

PromptLayout GrandPrizeLayout() {
  return LayoutOf({.StartSize = {1300, 700}, .EndSize = {1000, 260}}, {.Offset = {0, -430}, .FontSize = 66},
                  ArrowTo({0, -250}, -90), PromptTap::Anywhere);
}

PromptLayout AlbumBadgeLayout() {
  auto layout = LayoutOf({.StartSize = {700, 700}, .EndSize = {270, 270}},
                         {.Offset = {-575, -330}, .FontSize = 54, .Pivot = Common::PivotPreset::BottomCenter},
                         ArrowTo({-172, -152}, 40, 1.1f, true), PromptTap::TargetWithClick);
  layout.Hand = kLateHand;
  return layout;
}

Task<> AlbumLesson::OnInitialize(Engine::Link<Engine::Node> target, CancellationToken) {
  _target = target;
  return {};
}

Task<> AlbumLesson::Running(CancellationToken token) {
  auto text = co_await Common::GetTranslation(_text);
  token.ThrowIfCancelled();
  if (!_target) co_return;
  LaidOutPrompt prompt(*this, _prompts, *_target, Layout(*_target), text);
  if (!prompt.IsTargetOnScreen()) co_return;
  co_await prompt.Initialize(token);
  co_await prompt.ShowUntilTapped(token);
  co_await prompt.Kill();
}

PromptLayout AlbumSetButtonTutorialController::Layout(const Engine::Node& target) const {
  auto* camera = Engine::Canvas::Around(target)->Root().ViewCamera();
  auto world = target.ToWorld({target.Bounds().Center(), 0});
  auto place = (camera ? camera->WorldToScreen(world) : Engine::vec2(world)) / Engine::Screen::Size();
  return SetButtonLayout(place.x > 0.5f, place.y < 0.5f);
}

}  // namespace Features::Collectibles::Album
