#pragma once
#include "events/tournaments/info/TournamentInfoPopupController.h"
#include "map/hub/api/VisitTouches.h"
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
    Ref<Hub::VisitTouches> Touches;
  };
  explicit TournamentRulesState(Needs needs) : _use(std::move(needs)) {}

  /// Who has played a tournament before may get the rules at a later visit: levels count without them.
  static bool IsDue(const ITournamentService& service, const Common::IUnmappedPlayerDataPart& player,
                    Hub::VisitTouches& touches);

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;
  StackInstruction AfterFailure() override;

 private:
  Task<> SetupCards(CancellationToken token);
  Task<> OnSwitchCardButtonClick();

  Needs _use;
  const std::string _appearanceId = Common::NewUpperCaseGuid();
  bool _isShown = false;
};

}  // namespace Features::Tournaments
