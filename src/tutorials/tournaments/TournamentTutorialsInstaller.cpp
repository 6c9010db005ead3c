#include "tutorials/tournaments/TournamentTutorialsInstaller.h"

#include "map/hub/api/MapChain.h"
#include "tutorials/tournaments/TournamentBadgeTutorialStateImplementation.h"
#include "tutorials/tournaments/TournamentPopupLessons.h"

namespace Common::Tutorial {

void InstallTournamentTutorials(Container& container) {
  using namespace Features::Tournaments;
  container.Bind<TournamentTutorialsControllerImplementation>().As<TournamentTutorialsController>();
  container.Bind<TutorialTournamentSwitchLuckyCardRulesPopupControllerImplementation>()
      .As<TutorialTournamentSwitchLuckyCardRulesPopupController>();
  container.Bind<TutorialTournamentSwitchLuckyCardInfoPopupTutorialImplementation>()
      .As<TutorialTournamentSwitchLuckyCardInfoPopupTutorial>();
  container.Bind<TutorialTournamentInfoTriggerControllerImplementation>().As<TutorialTournamentInfoTriggerController>();
  container.Bind<TournamentBadgeTutorialStateImplementation>().As<TournamentBadgeTutorialState>();
  Features::Hub::JoinMapChain<TournamentBadgeTutorialState>(container, "TournamentBadgeTutorialState");
}

}  // namespace Common::Tutorial
