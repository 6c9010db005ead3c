#pragma once
#include "tutorials/core/TargetedPrompt.h"

namespace Common::Tutorial {

/// What ends a prompt.
enum class PromptTap { Target, TargetWithClick, Anywhere, None };

/// What a lesson shows around one badge, button or picture, beside its words. What is left out isn't shown.
struct PromptLayout {
  std::optional<HoleLayout> Hole;  ///< without it a glow lies around the target of a text
  const char* ArrowKey = nullptr;  ///< a TutorialArrowKey
  std::optional<HandLayout> Hand;
  PromptTap Tap = PromptTap::Target;  ///< the target itself is not pressed
};

/// A whole prompt from a table of values.
///
///   LaidOutPrompt prompt(*this, _use.Prompts, *badge, kLayout, text);
///   if (!prompt.IsTargetOnScreen()) co_return false;
///   co_await prompt.Initialize(token);
///   co_await prompt.ShowUntilTapped(token);
///   co_await prompt.Kill();
class LaidOutPrompt : public TargetedPrompt {
 public:
  /// The target stands on a canvas, whose camera places the prompt.
  LaidOutPrompt(ControllerBase& step, const PromptNeeds& needs, Engine::Node& target, const PromptLayout& layout,
                std::string text = {});

  /// A tap counts once the hole has closed in, also while a late hand is still to come. Meanwhile the prompt follows
  /// its target.
  Task<> ShowUntilTapped(CancellationToken token);

 protected:
  const Engine::Link<TutorialCanvas> _overlay;
  const Engine::Link<Engine::Node> _target;
};

/// Until the token is cancelled, all that lessons show goes along with the target: badges make room for each other,
/// also while a lesson points at one. `middle` is where the prompts found the target's, in the world of the lessons'
/// canvas.
Task<> FollowTarget(Engine::Link<TutorialCanvas> overlay, Engine::Link<Engine::Node> target, Engine::vec2 middle,
                    CancellationToken token);

}  // namespace Common::Tutorial
