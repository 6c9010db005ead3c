/*
 * Holds the two ways in which the narrative lessons talk to the player, and the flags that record
 * what has been taught. PointAt waits for a tap on one button, while Explain lights an area and
 * also goes on by itself after a time. Both fetch the text first, build prompts around a target,
 * show them, wait, and take the prompts down before they report a cancellation. Neither stores a
 * flag: the calling lesson decides when something counts as known.
 */
#include "events/narrative/lessons/NarrativeLesson.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "engine/ui/Canvas.h"
#include "tutorials/core/LaidOutPrompt.h"

namespace Features::Narrative {

using namespace Common;
using Common::Tutorial::TargetedPrompt;

void NarrativeLesson::MarkPuzzleKnown() const {
  Update(*_base.Tutorials,
         [](auto& shown) { shown.TutorialFlags->TutorialMissionsV4NarrativesPuzzleCompleted = true; });
}

void NarrativeLesson::MarkCollectionKnown() const {
  Update(*_base.Tutorials, [](auto& shown) {
    shown.TutorialFlags->TutorialMissionsV4NarrativesFirstCollectionCompleted = true;
    shown.TutorialFlags->TutorialMissionsV4NarrativesPuzzleCompleted = true;
  });
}

Task<bool> NarrativeLesson::PointAt(Engine::Link<Engine::Node> button, ButtonLessonLayout layout,
                                    LocalizationConstantData text, CancellationToken token) {
  using namespace Common::Tutorial;
  constexpr float kHandDelay = 5, kHandAngle = 45;
  constexpr Engine::vec2 kHandOffset(140, -100);
  // Holds the step across the awaits below, since the prompts are built on it. NarrativeLesson is
  // no controller itself, so Step() reaches the controller by a cast across the base classes.
  auto keep = Self(&Step());
  auto words = co_await GetTranslation(text);
  token.ThrowIfCancelled();
  // The button may have gone while the text was being fetched, so the link is tested only now,
  // just before its first use.
  if (!button) co_return false;
  auto* camera = Engine::Canvas::Around(*button)->ViewCamera();
  // Three prompts on one target, so that the mask, the words and the hand can be shown one after
  // another.
  TargetedPrompt mask(*keep, _base.Prompts, *button, camera), hints(*keep, _base.Prompts, *button, camera),
      hand(*keep, _base.Prompts, *button, camera);
  if (!mask.IsTargetOnScreen()) co_return false;
  // Overrides the alpha in the caller's layout; callers supply only the shape.
  layout.Hole.Alpha = kMaskAlpha;
  mask.AddHighlighter(layout.Hole);
  hints.AddText(words);
  hints.AddArrow();
  hand.AddHand({kHandOffset, kHandAngle, 1, TutorialHandAnimationType::FadeLong, kHandDelay});
  hand.AddAudibleCloneButton(button->Size());
  co_await WhenAll(TaskList(mask.Initialize(token), hints.Initialize(token), hand.Initialize(token)));

  // Linked to the caller's token, so the following stops with the lesson, and can also be stopped
  // alone once the tap has come.
  auto following = CancellationSource::Linked({token});
  Tutorial::FollowTarget(*_base.Prompts.Overlay, button, mask.Project(), following.Token()).Forget();
  if (layout.IsShownAtOnce) {
    mask.Show(token).Forget();
    hints.Show(token).Forget();
  } else {
    co_await mask.Show(token);
    co_await hints.Show(token);
  }
  // Not awaited, so a tap counts even while the hand is still appearing.
  hand.Show(token).Forget();
  co_await hand.WaitForTap(token);
  following.Cancel();
  // Kill takes no token: the prompts are removed first, and a cancellation is reported only after
  // that.
  co_await WhenAll(TaskList(mask.Kill(), hints.Kill(), hand.Kill()));
  token.ThrowIfCancelled();
  co_return true;
}

static Task<> TapOn(TargetedPrompt* prompt, CancellationToken token) { co_await prompt->WaitForTap(token); }
static Task<> Pause(double seconds, CancellationToken token) { co_await Delay(seconds, token); }

Task<> NarrativeLesson::Explain(Engine::Link<Engine::Node> target, Common::Tutorial::HoleLayout hole,
                                LocalizationConstantData text, CancellationToken token, std::function<void()> onDark) {
  constexpr double kAutoResumeDelay = 10;
  auto keep = Self(&Step());
  auto translated = co_await GetTranslation(text);
  token.ThrowIfCancelled();
  auto* camera = Engine::Canvas::Around(*target)->ViewCamera();
  TargetedPrompt mask(*keep, _base.Prompts, *target, camera), hints(*keep, _base.Prompts, *target, camera);
  hole.Alpha = kMaskAlpha;
  hole.Mask = Common::Tutorial::TutorialHighlighterMaskType::Square;
  mask.AddHighlighter(hole);
  mask.AddScreenButton();
  hints.AddText(translated);
  co_await mask.Initialize(token);
  co_await mask.Show(token);
  // Runs once the mask is up and before the words are prepared, so the place is being cleared when
  // they appear.
  if (onDark) {
    onDark();
    co_await Delay(0.5, token);
  }
  co_await hints.Initialize(token);
  co_await hints.Show(token);

  auto waiting = CancellationSource::Linked({token});
  // Whichever comes first ends the wait: a tap after 3 seconds ends it at 3, no tap ends it at 10.
  // The cancel that follows stops the one still waiting.
  co_await WhenAny(TaskList(TapOn(&mask, waiting.Token()), Pause(kAutoResumeDelay, waiting.Token())));
  waiting.Cancel();
  co_await WhenAll(TaskList(mask.Kill(), hints.Kill()));
  token.ThrowIfCancelled();
}

}  // namespace Features::Narrative
