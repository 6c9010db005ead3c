/*
 * Fills the tournament's countdowns: the controllers read the seconds left from the service,
 * choose the look of the timer view and then hand it the time. The view's texts are loaded before
 * the first update, as the base controller awaits them before it listens to the ticker.
 */
#include "events/tournaments/api/TournamentTimers.h"

#include "common/localization/Localization.h"
#include "engine/scene/LinkFields.h"
#include "engine/scene/Node.h"
#include "events/tournaments/api/TournamentTerms.h"

namespace Features::Tournaments {

Task<> TournamentTimerView::LoadTimerTextsTranslation() {
  namespace Terms = Common::Localization::Tournament;
  co_await LoadUnitTranslations();
  EndedTranslation = co_await Common::GetTranslation(_setEndedTextToUppercase ? Terms::TournamentEndedUppercase
                                                                              : Terms::TournamentEnded);
}

void TournamentTimerViewWithBackground::Describe(Fields<TournamentTimerViewWithBackground>& f) {
  f.Base<TournamentTimerView>();
  f("_background", &TournamentTimerViewWithBackground::_background);
  f("_backgroundEndedSoon", &TournamentTimerViewWithBackground::_backgroundEndedSoon);
}

void TournamentTimerViewWithBackground::SetRedBackground(bool isEndedSoon) const {
  _background->SetActive(!isEndedSoon);
  _backgroundEndedSoon->SetActive(isEndedSoon);
}

// Red covers the last 5 hours, 18000 s included. At zero the timer goes back to the plain look, so
// the ended text isn't shown on red.
void TournamentTimerEndController::UpdateTimer() {
  double time = TournamentService->GetSecondsTillFinish();
  if (time > 0 && time <= kEndedSoonTimeBorder) {
    TimerView->SetEndedSoonTimerFormat();
  } else {
    TimerView->SetShortTimerFormat();
  }
  TimerView->UpdateTimer(time);
}

void TournamentTimerToJoinController::UpdateTimer() {
  double time = TournamentService->GetSecondsTillJoinTimeEnd();
  if (time > kEndedSoonTimeBorder) {
    TimerView->SetSimpleText();
  } else if (time > 0) {
    TimerView->SetMonoSpaceText();
  }
  TimerView->UpdateTimer(time);
  // Passes only on the step from running to over, so the service is asked once and not on each
  // tick. When new data brings time left again, _isOver falls back to false and the next end asks
  // anew.
  if (std::exchange(_isOver, time <= 0) || !_isOver) return;
  TournamentService->StartFetchTournamentData(false).Forget();
}

}  // namespace Features::Tournaments
