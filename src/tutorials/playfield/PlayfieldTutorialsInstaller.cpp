#include "tutorials/playfield/PlayfieldTutorialsInstaller.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/tutorial/TutorialsInitializeSystem.h"
#include "tutorials/playfield/TutorialBigCardIntroController.h"
#include "tutorials/playfield/TutorialColorCardIntroController.h"
#include "tutorials/playfield/TutorialForcedUndoController.h"
#include "tutorials/playfield/TutorialHighlightCardController.h"
#include "tutorials/playfield/TutorialLevel1Controller.h"
#include "tutorials/playfield/TutorialStackIntroController.h"
#include "tutorials/playfield/TutorialStreakIntroController.h"
#include "tutorials/playfield/TutorialStreakPureIntroController.h"
#include "tutorials/playfield/TutorialWildIntroController.h"
#include "tutorials/playfield/TutorialWildOnStackController.h"

namespace Common::Tutorial {

void InstallPlayfieldTutorials(Container& container) {
  using namespace Features::Playfield::Tutorial;
  Ecs::Installer::BindEcsSystems<Systems::TutorialsInitializeSystem>(container);
  container.Bind<TutorialWildOnStackController>().Joins<PlayfieldTutorials>("WildOnStack");
  container.Bind<TutorialBigCardIntroController>().Joins<PlayfieldTutorials>("BigCardIntro");
  container.Bind<TutorialLevel1Controller>().Joins<PlayfieldTutorials>("Level1");
  container.Bind<TutorialHighlightCardController>().Joins<PlayfieldTutorials>("HighlightCard");
  container.Bind<TutorialStreakIntroController>().Joins<PlayfieldTutorials>("StreakIntro");
  container.Bind<TutorialForcedUndoController>().Joins<PlayfieldTutorials>("ForcedUndo");
  container.Bind<TutorialStackIntroController>().Joins<PlayfieldTutorials>("StackIntro");
  container.Bind<TutorialWildIntroController>().Joins<PlayfieldTutorials>("WildIntro");
  container.Bind<TutorialStreakPureIntroController>().Joins<PlayfieldTutorials>("StreakPureIntro");
  container.Bind<TutorialColorCardIntroController>().Joins<PlayfieldTutorials>("ColorCardIntro");
}

}  // namespace Common::Tutorial
