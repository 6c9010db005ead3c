/*
 * Declares the countdown of the quest and the map badge that follows it. The badge holds a link to
 * its timer and learns of the run's end through StateChanged; it doesn't look at the time itself.
 * The dice count is set from outside and is independent of the timer.
 */
#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/timers/TimerView.h"

namespace Features::DiceQuest {

enum class DiceQuestTimerState { Inactive, InProgress, TimeBorder, Ended };

/// Counts the run down, in red in its last hours.
class DiceQuestTimerView : public Common::TimerView {
 public:
  Event<DiceQuestTimerState> StateChanged;
  Task<> LoadTimerTextsTranslation() override;
  void UpdateTimer(double seconds) override;
  static void Describe(Fields<DiceQuestTimerView>& f);

 private:
  static constexpr double kRedHours = 5;
  Engine::Link<Engine::Animator> _animator;
  // UpdateTimer doesn't produce Inactive, so the first update counts as a change and raises
  // StateChanged, even for a run already over.
  DiceQuestTimerState _currentState = DiceQuestTimerState::Inactive;
};

/// The quest's badge on the map. Once the run has ended it can't be pressed.
class DiceQuestBadgeView : public Common::BadgeView {
 public:
  DiceQuestTimerView& TimerView() const { return *_timerView; }
  void SetDiceCount(int diceCount) { _diceText->Set(std::to_string(diceCount)); }
  static void Describe(Fields<DiceQuestBadgeView>& f);

 protected:
  void OnCreated() override;

 private:
  void ShowState(DiceQuestTimerState state);
  Engine::Link<DiceQuestTimerView> _timerView;
  Engine::Link<Engine::Node> _diceTextContainer;
  Engine::Link<Engine::Text> _diceText;
  std::map<DiceQuestTimerState, Engine::Link<Engine::Node>> _diceStatesObjects;
  // Follows the latest state, so a timer that goes back above zero makes the badge respond to
  // presses again.
  bool _isOver = false;
  Subscription _states;
  void BadgeClicked() override {
    if (!_isOver) BadgeView::BadgeClicked();
  }
};

}  // namespace Features::DiceQuest
