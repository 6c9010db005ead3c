#pragma once
#include "events/tournaments/api/TournamentTimers.h"
#include "events/tournaments/api/TournamentTriggerViews.h"

namespace Features::Tournaments {

/// The frame of the tournament's popup, with the lucky card. One screen at a time lies in it. OkClicked is its close
/// button, and the dark around it.
class TournamentView : public TournamentStateBaseView {
 public:
  Event<> InfoClicked;

  const Engine::Link<Engine::Button>& InfoButton() const { return _infoButton; }
  Engine::Link<Engine::Node> StatesHolder() const { return _statesHolder; }
  const Engine::Link<TournamentTimerViewWithBackground>& Timer() const { return _timer; }

  void SetTimerActive(bool isActive) const { _timer->Owner().SetActive(isActive); }
  void SetInfoButtonActive(bool isActive) const { _infoButton->Owner().SetActive(isActive); }
  void SetCloseButtonActive(bool isActive) const { SetOkButtonActive(isActive); }
  void EnableRewardsGlitterObject() const { _rewardsGlitterObject->SetActive(true); }

  /// Without a call the popup shows none.
  void SetLuckyCard(const LuckyCardSpritesConfig& sprites, std::int32_t points) const;
  static void Describe(Fields<TournamentView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _fadeButton, _infoButton;
  Engine::Link<Engine::Node> _statesHolder, _rewardsGlitterObject, _luckyCardHolder;
  Engine::Link<TournamentTimerViewWithBackground> _timer;
  Engine::Link<TournamentLuckyCardView> _blackCard, _redCard;
  Engine::Link<Engine::Text> _luckyCardPoints;
};

}  // namespace Features::Tournaments
