/*
 * Turns the seconds left of a run into one of a few states and shows them on the quest's badge.
 * The timer view picks the state, triggers its animation and raises StateChanged. The badge
 * subscribes to that event when it is created, and switches its state objects, its dice count and
 * its response to presses from it.
 */
#include "events/dice/canvas/DiceQuestTimerView.h"

#include "engine/scene/LinkFields.h"
#include "events/dice/DiceQuestTerms.h"

namespace Features::DiceQuest {

using enum DiceQuestTimerState;

void DiceQuestTimerView::Describe(Fields<DiceQuestTimerView>& f) {
  f.Base<TimerView>();
  f("_animator", &DiceQuestTimerView::_animator);
}

Task<> DiceQuestTimerView::LoadTimerTextsTranslation() {
  co_await LoadUnitTranslations();
  EndedTranslation = co_await Common::GetTranslation(Common::Localization::DiceQuest::DiceQuestBadge_Ended);
}

void DiceQuestTimerView::UpdateTimer(double seconds) {
  TimerView::UpdateTimer(seconds);
  // The border is strict: 18000 seconds is still InProgress, 17999 is TimeBorder, and zero or less
  // is Ended.
  auto state = seconds <= 0 ? Ended : seconds < kRedHours * 3600 ? TimeBorder : InProgress;
  // Triggers and the event go out on a change only, not on each update.
  if (std::exchange(_currentState, state) == state) return;
  _animator->SetTrigger(state == Ended ? "Ended" : state == TimeBorder ? "Red" : "Default");
  StateChanged(state);
}

void DiceQuestBadgeView::Describe(Fields<DiceQuestBadgeView>& f) {
  f.Base<BadgeView>();
  f("_timerView", &DiceQuestBadgeView::_timerView);
  f("_diceTextContainer", &DiceQuestBadgeView::_diceTextContainer);
  f("_diceText", &DiceQuestBadgeView::_diceText);
  f("_diceStatesObjects", &DiceQuestBadgeView::_diceStatesObjects);
}

void DiceQuestBadgeView::OnCreated() {
  BadgeView::OnCreated();
  _states = _timerView->StateChanged.Subscribe(this, &DiceQuestBadgeView::ShowState);
}

void DiceQuestBadgeView::ShowState(DiceQuestTimerState state) {
  // A state without an entry in the map leaves all these objects hidden.
  for (auto& [each, object] : _diceStatesObjects) object->SetActive(each == state);
  _isOver = state == Ended;
  _diceTextContainer->SetActive(!_isOver);
}

}  // namespace Features::DiceQuest
