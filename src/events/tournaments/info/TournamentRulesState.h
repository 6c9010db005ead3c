#pragma once
#include "events/tournaments/info/TournamentInfoPopupController.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/WindowState.h"

namespace Features::Tournaments {

/// Greets the player once in each new tournament: how points are earned, and the lucky card that chance has chosen.
class TournamentRulesState : public Common::WindowState<TournamentRulesPopupView> {
 public:
  struct Needs {
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<ITournamentService> Service;
    Ref<ITournamentRulePopupAnalytics> Analytics;
    Factory<Common::BackgroundController> Background;
    Factory<TournamentTimerEndController> Timer;
    Factory<TournamentSwitchLuckyCardPopupController> SwitchLuckyCard;
    Optional<Factory<TutorialTournamentSwitchLuckyCardRulesPopupController>> Lesson;
  };
  explicit TournamentRulesState(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;

 private:
  Task<> SetupCards(CancellationToken token);
  Task<> OnSwitchCardButtonClick();

  Needs _use;
  const std::string _appearanceId = Common::NewUpperCaseGuid();
};

}  // namespace Features::Tournaments
