/*
 * Runs the lessons on the badge and in the streak's popup, built from prompts such as a dark mask
 * with a hole, words, and a hand that comes late. The prompts are filled, initialized together,
 * shown and, after a tap, killed. Explain does this for the lessons that are only read and lets
 * them end by themselves too, while the two first-impression lessons wait for the tap however long
 * it takes.
 */
#include "map/win-streak/lessons/WinStreakLessons.h"

#include "base/WhenAll.h"
#include "map/win-streak/api/WinStreakTerms.h"
#include "tutorials/core/LaidOutPrompt.h"

namespace Features::WinStreak {

namespace StreakTerms = Common::Localization::WinStreak;
using Common::GetTranslation;

// The hand waits 5 seconds on top of the delay given, so a player who taps sooner doesn't see it.
// With the popup's 2 seconds it comes after 7.
static Common::Tutorial::HandLayout LateHand(Engine::vec2 offset, float delay = 0) {
  return {.Offset = offset,
          .Angle = 45,
          .Animation = Common::Tutorial::TutorialHandAnimationType::Fade,
          .Delay = delay + 5};
}

Task<> WinStreakLesson::Explain(Prompt& mask, Prompt& words, CancellationToken token) {
  constexpr double kAutoResumeDelay = 7;
  words.AddScreenButton();
  co_await WhenAll(TaskList(mask.Initialize(token), words.Initialize(token)));
  co_await mask.Show(token);
  co_await words.Show(token);
  auto tapped = words.WaitForTap(token);
  // Counted from the moment the words are up, so a slow start takes none of the reading time.
  Deadline resume(kAutoResumeDelay, Clock::Scaled);
  co_await WaitUntil([&] { return tapped.IsDone() || resume.IsOver(); }, token);
  // Stored before the prompts go, so the lesson counts as shown even if the wait for them is
  // broken off.
  FinishTutorial();
  co_await WhenAll(TaskList(mask.Kill(), words.Kill()));
}

Task<> WinStreakTutorialFirstImpressionBadgeController::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(StreakTerms::WinStreakTutorials_FirstImpression_BadgeText);
  auto mask = MakePrompt(), words = MakePrompt(), hand = MakePrompt();
  mask.AddHighlighter({.Alpha = kDark});
  words.AddText(text, true);
  words.AddArrow();
  words.AddCloneButton(Payload()->Size());
  hand.AddHand(LateHand({110, -130}));
  co_await WhenAll(TaskList(mask.Initialize(token), words.Initialize(token), hand.Initialize(token)));
  _analytics->SendTutorialImpressionEvent();
  // Keeps the mask on the badge while it moves. It is cancelled on the tap, before the mask it
  // works on is killed.
  auto following = CancellationSource::Linked({token});
  Common::Tutorial::FollowTarget(*_base.Prompts.Overlay, Payload(), mask.Project(), following.Token()).Forget();
  co_await mask.Show(token);
  co_await words.Show(token);
  // Not awaited: the hand's 5 seconds would hold up the wait for the tap.
  hand.Show(token).Forget();
  co_await words.WaitForTap(token);
  following.Cancel();
  co_await WhenAll(TaskList(mask.Kill(), words.Kill(), hand.Kill()));
}

Task<> WinStreakTutorialFirstImpressionPopupController::OnRunningTutorial(CancellationToken token) {
  constexpr float kSoundDelay = 0.6f, kPopupOpeningTime = 2;
  auto sound = MakePrompt(), panel = MakePrompt(), hand = MakePrompt();
  sound.Add(_base.Prompts.Actions.PlayAudio, {.InitDelay = kSoundDelay});
  panel.AddHighlighter({.StartSize = Engine::vec2(1), .EndSize = Engine::vec2(1)});  // all is dark behind the panel
  panel.AddButton(_info, {_base.Prompts.Overlay->ForegroundLocation()});
  hand.AddHand(LateHand({850, 230}, kPopupOpeningTime));
  co_await WhenAll(TaskList(sound.Initialize(token), panel.Initialize(token), hand.Initialize(token)));
  sound.Show(token).Forget();
  co_await panel.Show(token);
  hand.Show(token).Forget();
  co_await panel.WaitForTap(token);
  FinishTutorial();
  // Needs the flag that FinishTutorial has just stored, as the first easy level becomes available
  // only with it. SetShown doesn't make this call itself.
  _levels->ProcessProgress();
  co_await WhenAll(TaskList(panel.Kill(), hand.Kill()));
}

Task<> WinStreakStageLesson::OnRunningTutorial(CancellationToken token) {
  auto text = co_await GetTranslation(_layout.Text);
  auto mask = MakePrompt(), words = MakePrompt();
  // One stage, without the buttons.
  mask.AddHighlighter({_layout.HoleOffset, {1500, 3500}, {304, 580}, kDark, Mask::Square});
  words.AddText(text, true);
  words.AddArrow();
  co_await Explain(mask, words, token);
}

WinStreakTutorialAfterFirstWinController::WinStreakTutorialAfterFirstWinController()
    : WinStreakStageLesson(WinStreakTutorialType::AfterFirstWin,
                           {StreakTerms::WinStreakTutorials_AfterFirstWin_Text, {-575, 14}}) {}

WinStreakTutorialCarrotWinController::WinStreakTutorialCarrotWinController()
    : WinStreakStageLesson(WinStreakTutorialType::CarrotWin,
                           {StreakTerms::WinStreakTutorials_CarrotWin_Text, {285, 14}}) {}

Task<> WinStreakTutorialAfterFifthWinController::OnRunningTutorial(CancellationToken token) {
  auto header = co_await GetTranslation(StreakTerms::WinStreakTutorials_AfterFifthWin_HeaderText);
  auto text = co_await GetTranslation(StreakTerms::WinStreakTutorials_AfterFifthWin_Text);
  // Explain shows two prompts one after the other; the first stays empty so that mask and text
  // come up together.
  auto nothingFirst = MakePrompt(), all = MakePrompt();
  all.AddHighlighter({{0, 0}, {2400, 960}, {1500, 560}, kDark, Mask::Square});  // below the popup's title
  all.AddText("<size=130%>" + header + "</size>\n" + text, true);
  co_await Explain(nothingFirst, all, token);
}

}  // namespace Features::WinStreak
