#include "tutorials/tournaments/TournamentTutorialsInstaller.h"

#include "map/hub/api/MapChain.h"
#include "tutorials/tournaments/TournamentBadgeLesson.h"
#include "tutorials/tournaments/TournamentPopupLessons.h"

namespace Common::Tutorial {

void InstallTournamentTutorials(Container& container) {
  using namespace Features::Tournaments;
  container.Bind<TournamentLeaderboardLessons>().As<TournamentTutorialsController>();
  container.Bind<TutorialTournamentSwitchLuckyCardRulesPopupController>().As<RulesPopupLesson>();
  container.Bind<TutorialTournamentSwitchLuckyCardInfoPopupTutorial>().As<InfoPopupLesson>();
  container.Bind<TutorialTournamentInfoTriggerController>().As<InfoTriggerLesson>();
  container.Bind<TournamentBadgeLessonState>().As<TournamentBadgeTutorialState>();
  Features::Hub::JoinMapChain<TournamentBadgeTutorialState>(container, "TournamentBadgeTutorialState");
}

}  // namespace Common::Tutorial
