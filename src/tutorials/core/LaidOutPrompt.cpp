/*
 * Turns a PromptLayout into calls of the Add methods of TargetedPrompt, then shows the result and
 * keeps it on its target until a tap. Showing and following run beside the wait for the tap, so
 * neither delays it.
 */
#include "tutorials/core/LaidOutPrompt.h"

#include "base/FrameLoop.h"
#include "engine/ui/Canvas.h"

namespace Common::Tutorial {

static const Engine::Camera* CameraOfCanvasAround(const Engine::Node& target) {
  auto* canvas = Engine::Canvas::Around(target);
  return canvas ? canvas->ViewCamera() : nullptr;
}

LaidOutPrompt::LaidOutPrompt(ControllerBase& step, const PromptNeeds& needs, Engine::Node& target,
                             const PromptLayout& layout, std::string text)
    : TargetedPrompt(step, needs, target, CameraOfCanvasAround(target)), _overlay(*needs.Overlay), _target(target) {
  if (layout.Hole) AddHighlighter(*layout.Hole);
  // A glow needs words and no hole; a layout with neither hole nor text gets no highlight at all.
  if (!layout.Hole && !text.empty()) AddGlow();
  if (!text.empty()) AddText(std::move(text));
  if (layout.ArrowKey) AddArrow(layout.ArrowKey);
  if (layout.Hand) AddHand(*layout.Hand);
  switch (layout.Tap) {
    case PromptTap::Target: AddCloneButton(target.Size()); break;
    case PromptTap::TargetWithClick: AddAudibleCloneButton(target.Size()); break;
    case PromptTap::Anywhere: AddScreenButton(); break;
    case PromptTap::None: break;
  }
}

Task<> LaidOutPrompt::ShowUntilTapped(CancellationToken token) {
  // Linked to the token, so that cancelling it ends the following even when the wait throws and
  // the Cancel below is skipped.
  auto following = CancellationSource::Linked({token});
  FollowTarget(_overlay, _target, Project(), following.Token()).Forget();
  Show(token).Forget();
  co_await WaitForTap(token);
  following.Cancel();
}

Task<> FollowTarget(Engine::Link<TutorialCanvas> overlay, Engine::Link<Engine::Node> target, Engine::vec2 middle,
                    CancellationToken token) {
  if (!overlay || !target) co_return;
  overlay->PointAt(*target, CameraOfCanvasAround(*target), middle);  // a late hand still has the whole way to go
  for (;;) {
    co_await NextFrame(token);
    // Either node may have been destroyed during the frame, so both links are tested after every
    // wait.
    if (!overlay || !target) co_return;
    overlay->CatchUp();
  }
}

}  // namespace Common::Tutorial
