/*
 * Runs one farm prompt from its checks to the player's tap. The payload names the lesson and its
 * target, and a static table supplies the text, the layout and the flag policy. Checks that refuse
 * the lesson return false before anything is shown; true means that the prompt was tapped.
 */
#include "tutorials/farm/FarmLessonControllerImplementation.h"

#include "tutorials/core/LaidOutPrompt.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

using Features::Farm::FarmLesson;

namespace {

struct FarmPrompt {
  FarmLesson Lesson;
  // None for a lesson without words, such as SecondTask: the prompt then gets an empty string.
  std::optional<LocalizationConstantData> Text;
  PromptLayout Layout;
  bool IsInPopup = false;  // such a lesson comes in any status of the farm, and stores its own flag
};

// Throws for a lesson without a row, such as LobbyBadge, so a new prompt needs its row before it
// is requested.
const FarmPrompt& PromptOf(FarmLesson lesson) {
  namespace Terms = Localization::Tutorial;
  constexpr float kMaskAlpha = 0.82f;
  constexpr HoleLayout kTaskHole{.StartSize{1600}, .EndSize{620}, .Alpha = kMaskAlpha};
  constexpr HandLayout kTaskHand{{170, -110}, 55, 0.8f};
  static const PromptLayout kHarvest{
      .Hole = {{.Alpha = 0.9f}}, .ArrowKey = TutorialArrowKey::RoundArrowKey, .Tap = PromptTap::Anywhere};

  static const FarmPrompt kPrompts[] = {
      {FarmLesson::FirstTask, Terms::FarmTutorialFirstTaskText, {.Hole = kTaskHole, .Hand = kTaskHand}},
      {FarmLesson::SecondTask, std::nullopt, {.Hole = kTaskHole, .Hand = kTaskHand}},
      {FarmLesson::ProgressBar,
       Terms::FarmTutorialProgressBarText,
       {.ArrowKey = TutorialArrowKey::RoundArrowKey, .Tap = PromptTap::Anywhere}},
      {FarmLesson::FinalPrize,
       Terms::FarmTutorialFinalPrizeText,
       {.Hole = {{.Alpha = kMaskAlpha}}, .Tap = PromptTap::Anywhere}},
      {FarmLesson::DailyHarvestChapterIntro, Terms::DailyHarvestChapterIntro, kHarvest, true},
      {FarmLesson::DailyHarvestChapterReward, Terms::DailyHarvestChapterReward, kHarvest, true},
  };
  auto found = std::ranges::find(kPrompts, lesson, &FarmPrompt::Lesson);
  if (found == std::end(kPrompts)) throw ArgumentError("This lesson is no prompt on the farm.", "lesson");
  return *found;
}

}  // namespace

Task<bool> FarmLessonControllerImplementation::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  auto [lesson, target] = Payload();
  // The table is static, so this reference stays valid across the awaits below.
  auto& row = PromptOf(lesson);
  if (!_use.Flags->IsDue(lesson)) co_return false;
  if (!row.IsInPopup && _use.Farm->FarmStatus() != Features::Farm::FarmStatus::Active) co_return false;

  std::string text;
  if (row.Text) text = co_await GetTranslation(*row.Text);
  token.ThrowIfCancelled();
  // Tested after the translation's await, because the target may have been hidden or destroyed in
  // the meantime, and it is dereferenced next.
  if (!target || !target->IsActiveInTree()) co_return false;
  LaidOutPrompt prompt(*this, _use.Prompts, *target, row.Layout, text);
  if (!prompt.IsTargetOnScreen()) co_return false;

  co_await prompt.Initialize(token);
  if (lesson == FarmLesson::FirstTask) _use.Analytics->SendFirstTaskTutorialImpression();
  co_await prompt.ShowUntilTapped(token);
  if (lesson == FarmLesson::FirstTask) _use.Analytics->SendFirstTaskTutorialClickImpression();
  // Stored after the tap but before the await on Kill, so a cancellation there can't lose it.
  // Other lessons return true with their flag untouched.
  if (row.IsInPopup) _use.Flags->Finish(lesson);
  co_await prompt.Kill();
  co_return true;
}

}  // namespace Common::Tutorial
