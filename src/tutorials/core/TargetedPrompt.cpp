/*
 * Places the parts of a lesson's prompt around a target that lives on another canvas or in the
 * world. The constructor measures the target once, as a middle, a screen area and two scales; the
 * Add methods use these to turn offsets and sizes in the target's units into configurations for
 * the tutorial actions. The measurements are not renewed here when the target moves.
 */
#include "tutorials/core/TargetedPrompt.h"

#include "common/scene/DravSpace.h"
#include "engine/graphics/Screen.h"
#include "tutorials/core/LabelPlace.h"

namespace Common::Tutorial {

// Keeps a reference to the needs, not a copy, so they must outlive the prompt.
TargetedPrompt::TargetedPrompt(ControllerBase& step, const PromptNeeds& needs, Engine::Node& target,
                               const Engine::Camera* camera)
    : TutorialPrompt(step), _use(needs) {
  constexpr Engine::vec3 kYardstick(100, 0, 0);
  auto& overlay = needs.Overlay->Owner();
  auto project = [&](Engine::vec3 offset) {
    offset += Engine::vec3(target.Bounds().Center(), 0);
    return SpaceExtension::GetPositionOnTargetParentByScreenCoordinates(target, overlay, offset, camera);
  };
  // Two projected points give both scales: if they land 150 apart, a unit is 1.5 pixels. Only x is
  // measured, and the result serves for y too.
  auto middle = project(Engine::vec3(0)), beside = project(kYardstick);
  _middle = middle;
  _area = AreaOnScreen(target, camera);
  _pixelsPerUnit = (beside.x - middle.x) / kYardstick.x;
  _scale = (overlay.ToLocal(beside).x - overlay.ToLocal(middle).x) / kYardstick.x;

  needs.Overlay->SetTutorialObjectsScale(Engine::vec3(_scale));
  needs.Overlay->PointAt(target, camera);
  // The canvas is shared, so the scale set above has to be undone with the step's resources. The
  // link is tested because the canvas may be gone by then.
  step.Resources().Attach([canvas = Engine::Link(*needs.Overlay)] {
    if (canvas) canvas->SetTutorialObjectsScale(Engine::vec3(1));
  });
}

// Only the middle counts: a target half outside still passes, while one centred exactly on the
// screen's edge does not.
bool TargetedPrompt::IsTargetOnScreen() const {
  auto screen = Engine::Screen::Size();
  return _middle.x > 0 && _middle.y > 0 && _middle.x < screen.x && _middle.y < screen.y;
}

void TargetedPrompt::AddHighlighter(const HoleLayout& hole) {
  // In this case only Alpha is taken from the layout; its offset, start size and mask are ignored.
  if (hole.EndSize == Engine::vec2(0)) {
    auto around = HoleAround(_area, _use.Overlay->HighlighterLocation());
    around.TargetAlpha = hole.Alpha;
    return Add(_use.Actions.Highlighter, around);
  }
  // Positions go through Project, sizes through _scale: an end size of 300 at a scale of 1.5
  // becomes 450.
  Add(_use.Actions.Highlighter, {.TargetTransform = _use.Overlay->HighlighterLocation(),
                                 .TargetPosition = Project(hole.Offset),
                                 .StartRectSize = hole.StartSize * _scale,
                                 .EndRectSize = hole.EndSize * _scale,
                                 .MaskType = hole.Mask,
                                 .TargetAlpha = hole.Alpha});
}

// The hand's scale is passed on without _scale, which the canvas was given in the constructor.
void TargetedPrompt::AddHand(const HandLayout& hand) {
  Add(_use.Actions.Hand, {.TargetTransform = _use.Overlay->ForegroundLocation(),
                          .TargetPosition = Project(hand.Offset),
                          .TargetRotation = {0, 0, hand.Angle},
                          .TargetScale = Engine::vec3(hand.Scale),
                          .HandAnimationType = hand.Animation,
                          .DelayBeforeShow = hand.Delay});
}

void TargetedPrompt::AddText(std::string text, bool slides) {
  Add(_use.Actions.Text, {.TargetTransform = _use.Overlay->ForegroundLocation(),
                          .TargetPosition = Project(),
                          .Text = std::move(text),
                          .NeedSlideAnimation = slides});
}

void TargetedPrompt::AddArrow(const char* key) {
  Add(_use.Actions.StaticArrow, {.TargetTransform = _use.Overlay->ForegroundLocation(),
                                 .TargetPosition = Project(),
                                 .SpriteKey = TutorialArrowKey::GetArrowSpriteKey(key),
                                 .LeadsFromLabel = true});
}

// Goes to the background location, whereas text, hand and arrow go to the foreground.
void TargetedPrompt::AddGlow() { Add(_use.Actions.Glow, {_use.Overlay->BackgroundLocation(), Project()}); }

void TargetedPrompt::AddCloneButton(Engine::vec2 size, Engine::Link<Engine::Button> button, Engine::vec2 offset) {
  AddButton(_use.Actions.CloneButton, {_use.Overlay->Owner(), Project(offset), size * _scale, button});
}

void TargetedPrompt::AddAudibleCloneButton(Engine::vec2 size) {
  AddButton(_use.Actions.CloneButton, {_use.Overlay->Owner(), Project(), size * _scale, nullptr, true});
}

// Needs neither position nor size, so the target's measurements play no part.
void TargetedPrompt::AddScreenButton() { AddButton(_use.Actions.ScreenButton, {_use.Overlay->Owner()}); }

}  // namespace Common::Tutorial
