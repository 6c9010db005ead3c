#pragma once
#include "events/tournaments/api/ITournamentService.h"
#include "events/tournaments/api/TournamentLessons.h"
#include "events/tournaments/info/TournamentSwitchLuckyCardPopupController.h"

namespace Features::Tournaments {

/// Tells how a trigger earns points.
class TournamentInfoTriggerTooltipView : public TournamentTooltipBase {
 public:
  void Init(std::string text) const { _text->Set(std::move(text)); }
  static void Describe(Fields<TournamentInfoTriggerTooltipView>& f);

 private:
  Engine::Link<Engine::Text> _text;
};

/// Loads what the rules or the information show of triggers.
Task<TournamentTriggerTemplates> LoadTriggers(Common::IAssetProvider& assets, const char* common, const char* luckyCard,
                                              const CancellationToken& token);

/// The back key was pressed over the information.
class TournamentInfoBackKeyEvent : public AnonymousControllerEvent {};

/// Explains the tournament; runs until the player closes it.
class TournamentInfoPopupController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<ITournamentService> Service;
    Ref<ITournamentInfoPopupAnalytics> Analytics;
    Factory<TournamentSwitchLuckyCardPopupController> SwitchLuckyCard;
    Optional<Factory<TutorialTournamentSwitchLuckyCardInfoPopupTutorial>> SwitchLesson;
    Optional<Factory<TutorialTournamentInfoTriggerController>> TriggerLesson;
  };
  explicit TournamentInfoPopupController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Task<> SetupLuckyCardTrigger(CancellationToken token);
  Task<> ShowInfoPopupTutorials(CancellationToken token);
  Task<> ShowTriggerTooltip(Engine::Link<TournamentTriggerView> trigger);
  Task<> HideTriggerTooltip();
  Task<> OnChangeLuckyCardClicked();

  Needs _use;
  const std::string _appearanceId = Common::NewUpperCaseGuid();
  Ref<TournamentInfoPopupView> _view;
  Ref<TournamentInfoTriggerTooltipView> _tooltip;
  bool _isTooltipOpening = false, _isSwitchCardPopupRunning = false;
};

}  // namespace Features::Tournaments
