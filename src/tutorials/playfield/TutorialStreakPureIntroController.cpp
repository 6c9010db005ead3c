/*
 * Explains the raised streak reward while time stands still. A subscription made at initialization
 * sets a flag, and the running lesson waits for that flag, so the two meet only in one bool.
 */
#include "tutorials/playfield/TutorialStreakPureIntroController.h"

#include "ecs/components/Boosters.h"
#include "playfield/tutorial/PlayfieldPrompt.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "tutorials/core/TutorialTerms.h"

namespace Common::Tutorial {

bool TutorialStreakPureIntroController::IsEnabledTutorial() {
  return !_step.Tutorials->Get()->TutorialStreakPureShown && !_step.Deal->Streaks.empty() &&
         !_step.Deal->UsesAlternativeLevel;
}

Task<> TutorialStreakPureIntroController::OnInitializeTutorial(Ref<PlayFieldContext> playField, CancellationToken) {
  Subscriptions().Attach(
      playField->GetGroup(PlayFieldMatcher::StreakCardReward).OnAdded([this](PlayFieldEntity& reward, const auto&) {
        // The bool stays set even if the reward is gone again before the lesson looks. A
        // multiplier of 1 does not count, 2 does.
        if (reward.hasStreakCardReward() && reward.streakCardReward().Multiplier > 1) _isPureStreakCompleted = true;
      }));
  return {};
}

Task<> TutorialStreakPureIntroController::OnRunningTutorial(CancellationToken token) {
  // After the last card the lesson waits for a level that goes on.
  if (!co_await WaitForMoment([this] { return _isPureStreakCompleted; }, token)) co_return;
  auto text = co_await GetTranslation(Localization::Tutorial::StreakPureIntroTutorialText);

  PlayfieldPrompt prompt(*this, _step.Canvas->StreakMeter().Panel(), PlayfieldPrompt::Scale::AsMeters);
  prompt.AddExplanation(text);
  // A prompt of its own, because it is shown later than the text: the tray card has to land before
  // time stops.
  TutorialPrompt timeStop(*this);
  timeStop.Add(Actions().TimeStop, {});
  co_await prompt.Initialize(token);
  co_await timeStop.Initialize(token);
  co_await prompt.Show(token);
  co_await WaitUntil([this] { return IsTrayCardPlaced(); }, token);  // or it would hang in the air behind the text
  co_await timeStop.Show(token);
  // An end without a tap stores nothing, so the lesson can come back.
  if (co_await prompt.WaitForTapOrFinish(token) == PlayfieldPrompt::Tap::None) co_return;
  Store(&ITutorialDataPart::TutorialStreakPureShown);
}

}  // namespace Common::Tutorial
