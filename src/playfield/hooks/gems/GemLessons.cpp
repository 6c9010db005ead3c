/*
 * Runs the gem lessons of a level, which wait until a gem card has been collected. One then points
 * at the basket in the level itself; the other hands its prompt to a hook, which calls it later.
 * Each ends by setting its own flag in the farm's tutorial record, and a set flag keeps the lesson
 * from being enabled.
 */
#include "playfield/hooks/gems/GemLessons.h"

#include "playfield/data/LevelProperty.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

// A missing farm record turns the lesson off. FinishTutorial relies on this, as it uses the record
// without a test.
bool GemsLesson::IsEnabledTutorial() {
  auto& farm = _step.Tutorials->Get()->TutorialFlags->Farm;
  return _step.Deal->HasLootCard && farm && !((*farm).*_isComplete);
}

Task<> GemsLesson::WaitForFirstGem(CancellationToken token) {
  auto collected = World().GetGroup(PlayFieldMatcher::LootCardCollected);
  co_await WaitUntil([&] { return !collected.IsEmpty(); }, token);
}

void GemsLesson::FinishTutorial() {
  Update(*_step.Tutorials, [this](auto& tutorials) { (*tutorials.TutorialFlags->Farm).*_isComplete = true; });
}

Task<> TutorialGemsInLevelController::OnRunningTutorial(CancellationToken token) {
  co_await WaitForFirstGem(token);
  // The condition adds nothing, so only WaitForMoment's own rules count. If it gives false, the
  // lesson ends with its flag unset.
  if (!co_await WaitForMoment([] { return true; }, token)) co_return;
  _analytics->SendInLevelGemsTutorialImpression();
  auto text = co_await GetTranslation(Localization::Tutorial::GemsInLevelTutorialText);
  PlayfieldPrompt prompt(*this, _step.Canvas->GemsBasketRoot());
  prompt.AddGlow();
  prompt.AddText(text);
  prompt.AddArrow();
  prompt.AddScreenButton();
  // Another outcome than a tap on the screen button leaves the flag unset, so the lesson stays
  // due.
  if (co_await prompt.Run(token) == PlayfieldPrompt::Tap::Screen) FinishTutorial();
}

Task<> TutorialGemsFinishLevelWithWinController::OnRunningTutorial(CancellationToken token) {
  co_await WaitForFirstGem(token);
  _analytics->SendEndLevelGemsTutorialImpression();
  Subscriptions().Attach(_hook->SetTask([this](CancellationToken counting) {
    return ProcessTutorialActions(GetCancellationToken(std::move(counting)));
  }));
}

Task<> TutorialGemsFinishLevelWithWinController::ProcessTutorialActions(CancellationToken token) {
  auto text = co_await GetTranslation(Localization::Tutorial::GemsFinishLevelTutorialText);
  auto& front = _step.Overlay->ForegroundLocation();
  auto things = _step.Overlay->ShownThings();  // the window has pointed at its gems
  // With nothing to point at, the lesson ends before its flag is set.
  if (things.empty()) co_return;
  auto gems = things.front().Center();
  TutorialPrompt prompt(*this);
  prompt.Add(Actions().Highlighter, HoleAround(things.front(), _step.Overlay->HighlighterLocation()));
  prompt.Add(Actions().Text, {.TargetTransform = front, .TargetPosition = gems, .Text = text});
  prompt.Add(Actions().StaticArrow, {.TargetTransform = front, .TargetPosition = gems, .LeadsFromLabel = true});
  prompt.AddButton(Actions().ScreenButton, {_step.Overlay->Owner()});
  co_await prompt.Initialize(token);
  co_await prompt.Show(token);
  co_await prompt.WaitForTap(token);
  // Stored before the prompt is taken down, so the lesson counts as done even if the closing is
  // cut short.
  FinishTutorial();
  co_await prompt.Kill();
}

}  // namespace Common::Tutorial
