#include "playfield/tutorial/PlayfieldPrompt.h"

#include "base/WhenAll.h"
#include "common/scene/DravSpace.h"
#include "common/scene/ScreenRatio.h"
#include "tutorials/core/LabelPlace.h"

namespace Common::Tutorial {
using Engine::vec2;
using Engine::vec3;

PlayfieldPrompt::PlayfieldPrompt(PlayfieldTutorialStep& step, Engine::Node& anchor, Scale scale)
    : TutorialPrompt(step), _lesson(step), _overlay(step._step.Overlay), _anchor(anchor) {
  _overlay->PointAt(anchor, step._step.Canvas->Camera());
  if (_overlay->OpenPrompts++ > 0) return;  // another scale would move what is shown already
  _overlay->SetTutorialObjectsScale(scale == Scale::AsBoard ? CanvasExtension::GetPlayfieldScaleFactor() : vec3(1));
}

PlayfieldPrompt::~PlayfieldPrompt() {
  [](Task<> killing, Engine::Link<TutorialCanvas> overlay) -> Task<> {
    co_await std::move(killing);
    if (--overlay->OpenPrompts == 0) overlay->SetTutorialObjectsScale(vec3(1));
  }(Kill(), _overlay)
                                                                  .Forget();
}

vec2 PlayfieldPrompt::Project(Engine::Node& otherAnchor, vec2 offset) const {
  return SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(otherAnchor, _overlay->Owner(), vec3(offset, 0),
                                                                      _lesson._step.Canvas->Camera());
}

void PlayfieldPrompt::AddSound() { Add(_lesson.Actions().PlayAudio, {}); }

void PlayfieldPrompt::AddHighlighter(const std::vector<Engine::Node*>& others) {
  auto* camera = _lesson._step.Canvas->Camera();
  auto area = AreaOnScreen(*_anchor, camera);
  for (auto* other : others) {
    auto more = AreaOnScreen(*other, camera);
    area = {glm::min(area.Min, more.Min), glm::max(area.Max, more.Max)};
  }
  Add(_lesson.Actions().Highlighter, HoleAround(area, _overlay->HighlighterLocation()));
}

void PlayfieldPrompt::AddGlow() { Add(_lesson.Actions().Glow, {_overlay->BackgroundLocation(), Project()}); }

void PlayfieldPrompt::AddText(std::string text, float delay) {
  Add(_lesson.Actions().Text,
      {.TargetTransform = _overlay->ForegroundLocation(), .TargetPosition = Project(), .Text = std::move(text)}, delay);
}

void PlayfieldPrompt::AddHand(vec2 offset, float angle, TutorialHandAnimationType animation, float delay, float scale) {
  Add(_lesson.Actions().Hand,
      {_overlay->ForegroundLocation(), Project(offset), {0, 0, angle}, vec3(scale, scale, 1), animation, delay});
}

void PlayfieldPrompt::AddArrow(const char* key) {
  Add(_lesson.Actions().StaticArrow, {.TargetTransform = _overlay->ForegroundLocation(),
                                      .TargetPosition = Project(),
                                      .SpriteKey = TutorialArrowKey::GetArrowSpriteKey(key),
                                      .LeadsFromLabel = true});
}

void PlayfieldPrompt::AddAnimatedArrow(vec2 offset, vec3 rotation, float delay) {
  Add(_lesson.Actions().AnimatedArrow, {_overlay->ForegroundLocation(), Project(offset), rotation}, delay);
}

void PlayfieldPrompt::AddThreeArrows(vec2 offset) {
  Add(_lesson.Actions().ThreeArrows, {_overlay->ForegroundLocation(), Project(offset)});
}

void PlayfieldPrompt::AddScreenButton() {
  AddButton(_lesson.Actions().ScreenButton, {_overlay->Owner()});
  _taps.push_back(Tap::Screen);
}

void PlayfieldPrompt::AddCloneButton(vec2 size, Engine::Link<Engine::Button> target, vec2 offset) {
  AddButton(_lesson.Actions().CloneButton, {_overlay->Owner(), Project(offset), size, target});
  _taps.push_back(Tap::Clone);
}

void PlayfieldPrompt::AddExplanation(std::string text) {
  AddGlow();
  AddText(std::move(text));
  AddArrow();
  AddScreenButton();
}

Task<PlayfieldPrompt::Tap> PlayfieldPrompt::WaitForTapOrFinish(CancellationToken token) {
  auto tapped = WaitForTap(token);
  co_await WaitUntil([&] { return tapped.IsDone() || _lesson.World().isRequestFinish(); }, token);
  if (!tapped.IsDone()) co_return Tap::None;
  size_t button = co_await std::move(tapped);
  co_return _taps[button];
}

Task<PlayfieldPrompt::Tap> PlayfieldPrompt::Present(CancellationToken token) {
  co_await Show(token);
  co_return co_await WaitForTapOrFinish(token);
}

Task<PlayfieldPrompt::Tap> PlayfieldPrompt::Run(CancellationToken token) {
  co_await Initialize(token);
  auto tap = co_await Present(token);
  co_await Kill();
  co_return tap;
}

Task<> PlayfieldPrompt::RunFor(PlayFieldEntity& card, CancellationToken token) {
  Ecs::EntityRef<PlayFieldEntity> held(card);
  co_await Initialize(token);
  if (co_await Present(token) == Tap::Clone) {
    auto& world = _lesson.World();
    auto isBusy = [&] { return world.isDisallowPlayerInput() || held->hasCardAnimationType(); };
    if (isBusy()) co_await WaitUntil([&] { return !isBusy() || world.isRequestFinish(); }, token);
    held->isTap(true);
  }
  co_await Kill();
}

}  // namespace Common::Tutorial
