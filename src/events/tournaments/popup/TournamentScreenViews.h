#pragma once
#include "events/tournaments/api/TournamentLeaderboardView.h"
#include "events/tournaments/api/TournamentTimers.h"
#include "presentation/rewards/RewardsView.h"

namespace Features::Tournaments {

/// Before the player is on the board: what that takes, or that it is too late.
class TournamentThresholdView : public TournamentStateBaseView {
 public:
  void SetIsJoinTimerReachedState(bool isJoinTimeReached) const;
  void UpdateThresholdLimitText(std::int64_t thresholdLimit) const;
  const TournamentUserRowView& PlayerRow() const { return *_playerRow; }
  const Engine::Link<TournamentTimerView>& Timer() const { return _timer; }
  static void Describe(Fields<TournamentThresholdView>& f);

 private:
  Engine::Link<Engine::Node> _afterJoinTimeReachedHolder, _beforeJoinTimeReachedHolder;
  Engine::Link<TournamentTimerView> _timer;
  Engine::Link<Engine::Text> _energyToJoinText;
  Engine::Link<TournamentUserRowView> _playerRow;
};

class TournamentOfflineView : public TournamentStateBaseView {
 public:
  void SetIsThresholdPassedState(bool isPassed) const;
  const TournamentUserRowView& PlayerRow() const { return *_playerRow; }
  static void Describe(Fields<TournamentOfflineView>& f);

 private:
  Engine::Link<Engine::Node> _afterJoinTimeReachedHolder, _beforeJoinTimeReachedHolder;
  Engine::Link<TournamentUserRowView> _playerRow;
};

class TournamentErrorView : public TournamentStateBaseView {
 public:
  /// Something went wrong, or the prize is still being worked out.
  void SetOopsActive(bool isOops) const;
  void SetButtonText(std::string text) const { _buttonText->Set(std::move(text)); }
  static void Describe(Fields<TournamentErrorView>& f);

 private:
  Engine::Link<Engine::Node> _oopsText, _bonusText;
  Engine::Link<Engine::Text> _buttonText;
};

/// The end of a run, above the whole popup.
class TournamentBaseFinalPopupView : public Common::UIWindow {
 public:
  void SetRankText(std::int64_t rank) const { _rankText->Set(std::to_string(rank)); }
  static void Describe(Fields<TournamentBaseFinalPopupView>& f);

 private:
  Engine::Link<Engine::Text> _rankText;
};

class TournamentLosePopupView : public TournamentBaseFinalPopupView {
 public:
  Event<> OkButtonClicked;
  void SetCongratsText(std::string text) const { _congratsText->Set(std::move(text)); }
  static void Describe(Fields<TournamentLosePopupView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _okButton;
  Engine::Link<Engine::Text> _congratsText;
};

class TournamentRewardsPopupView : public TournamentBaseFinalPopupView {
 public:
  /// The words and the cup that this place deserves.
  void SetPlace(std::int64_t rank) const;
  Common::CollectableRewardsView& RewardsView() const { return *_rewardsView; }
  static void Describe(Fields<TournamentRewardsPopupView>& f);

 private:
  Engine::Link<Common::CollectableRewardsView> _rewardsView;
  std::vector<Engine::Link<Engine::Node>> _places;  // of the first, the second, ...; the last is for all others
};

}  // namespace Features::Tournaments
