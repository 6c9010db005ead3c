#pragma once
#include "events/tournaments/api/TournamentView.h"
#include "tutorials/core/TutorialStep.h"

// The lessons that the tournament's screens run. A lesson derives from one of these and is bound under it:
//
//   container.Bind<TutorialTournamentInfoTriggerControllerImplementation>().As<TutorialTournamentInfoTriggerController>();

namespace Features::Tournaments {

/// Runs beside the popup for as long as that is open, and answers its TournamentRequestDecoTutorialEvent.
class TournamentTutorialsController : public Controller<Engine::Link<TournamentView>> {};

/// Teaches on the rules, once they are shown with a lucky card.
class TutorialTournamentSwitchLuckyCardRulesPopupController
    : public Common::Tutorial::TutorialStepController<TournamentTutorialPayload<TournamentRulesPopupView>> {};
/// Teaches on the information, 2 seconds after that was opened. True: it was shown.
class TutorialTournamentSwitchLuckyCardInfoPopupTutorial
    : public Common::Tutorial::TutorialStepControllerWithResult<TournamentTutorialPayload<TournamentInfoPopupView>,
                                                                bool> {};
/// Teaches on the information 4 seconds later, if the lesson above wasn't shown.
class TutorialTournamentInfoTriggerController
    : public Common::Tutorial::TutorialStepController<TournamentTutorialPayload<TournamentInfoPopupView>> {};

/// Points at the badge on the map, when IsRequireShowLobbyBadgeTutorial says so.
class TournamentBadgeTutorialState : public State<> {};

}  // namespace Features::Tournaments
