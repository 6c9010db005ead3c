#include "events/tournaments/popup/TournamentScreenViews.h"

#include "engine/scene/LinkFields.h"

namespace Features::Tournaments {

void TournamentThresholdView::Describe(Fields<TournamentThresholdView>& f) {
  using T = TournamentThresholdView;
  f.Base<TournamentStateBaseView>();
  f("_afterJoinTimeReachedHolder", &T::_afterJoinTimeReachedHolder);
  f("_beforeJoinTimeReachedHolder", &T::_beforeJoinTimeReachedHolder);
  f("_timer", &T::_timer);
  f("_energyToJoinText", &T::_energyToJoinText);
  f("_playerRow", &T::_playerRow);
}

void TournamentThresholdView::SetIsJoinTimerReachedState(bool isJoinTimeReached) const {
  _afterJoinTimeReachedHolder->SetActive(isJoinTimeReached);
  _beforeJoinTimeReachedHolder->SetActive(!isJoinTimeReached);
}

void TournamentThresholdView::UpdateThresholdLimitText(std::int64_t thresholdLimit) const {
  _energyToJoinText->Set(std::to_string(thresholdLimit));
}

void TournamentOfflineView::Describe(Fields<TournamentOfflineView>& f) {
  using T = TournamentOfflineView;
  f.Base<TournamentStateBaseView>();
  f("_afterJoinTimeReachedHolder", &T::_afterJoinTimeReachedHolder);
  f("_beforeJoinTimeReachedHolder", &T::_beforeJoinTimeReachedHolder);
  f("_playerRow", &T::_playerRow);
}

void TournamentOfflineView::SetIsThresholdPassedState(bool isPassed) const {
  _afterJoinTimeReachedHolder->SetActive(isPassed);
  _beforeJoinTimeReachedHolder->SetActive(!isPassed);
}

void TournamentErrorView::Describe(Fields<TournamentErrorView>& f) {
  f.Base<TournamentStateBaseView>();
  f("_oopsText", &TournamentErrorView::_oopsText);
  f("_bonusText", &TournamentErrorView::_bonusText);
  f("_buttonText", &TournamentErrorView::_buttonText);
}

void TournamentErrorView::SetOopsActive(bool isOops) const {
  _oopsText->SetActive(isOops);
  _bonusText->SetActive(!isOops);
}

// ---- the end of a run

void TournamentBaseFinalPopupView::Describe(Fields<TournamentBaseFinalPopupView>& f) {
  f.Base<UIWindow>();
  f("_rankText", &TournamentBaseFinalPopupView::_rankText);
}

void TournamentLosePopupView::Describe(Fields<TournamentLosePopupView>& f) {
  f.Base<TournamentBaseFinalPopupView>();
  f("_okButton", &TournamentLosePopupView::_okButton);
  f("_congratsText", &TournamentLosePopupView::_congratsText);
}

void TournamentLosePopupView::OnCreated() {
  TournamentBaseFinalPopupView::OnCreated();
  Bind(_okButton, OkButtonClicked);
}

void TournamentRewardsPopupView::Describe(Fields<TournamentRewardsPopupView>& f) {
  f.Base<TournamentBaseFinalPopupView>();
  f("_rewardsView", &TournamentRewardsPopupView::_rewardsView);
  f("_places", &TournamentRewardsPopupView::_places);
}

void TournamentRewardsPopupView::SetPlace(std::int64_t rank) const {
  SetRankText(rank);
  auto last = std::int64_t(_places.size());
  _places[size_t((rank >= 1 && rank < last ? rank : last) - 1)]->SetActive(true);
}

}  // namespace Features::Tournaments
