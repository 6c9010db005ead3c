/*
 * Registers the playfield lessons in the container, along with the ECS system that belongs to
 * them. Each controller is bound as its own type and joins the PlayfieldTutorials collection under
 * a string key. The controllers decide for themselves, in IsEnabledTutorial, whether they apply to
 * a level, so the bindings carry no conditions. A new lesson needs its include, one binding and a
 * key of its own.
 */
#include "tutorials/playfield/PlayfieldTutorialsInstaller.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/tutorial/TutorialsInitializeSystem.h"
#include "tutorials/playfield/TutorialBigCardIntroController.h"
#include "tutorials/playfield/TutorialColorCardIntroController.h"
#include "tutorials/playfield/TutorialForcedUndoController.h"
#include "tutorials/playfield/TutorialFrogIntroController.h"
#include "tutorials/playfield/TutorialHighlightCardController.h"
#include "tutorials/playfield/TutorialLadderIntroController.h"
#include "tutorials/playfield/TutorialLevel1Controller.h"
#include "tutorials/playfield/TutorialMouseIntroController.h"
#include "tutorials/playfield/TutorialReflectionCardIntroController.h"
#include "tutorials/playfield/TutorialRopesIntroController.h"
#include "tutorials/playfield/TutorialScrollingIntroController.h"
#include "tutorials/playfield/TutorialSquirrelIntroController.h"
#include "tutorials/playfield/TutorialStackIntroController.h"
#include "tutorials/playfield/TutorialStreakIntroController.h"
#include "tutorials/playfield/TutorialStreakPureIntroController.h"
#include "tutorials/playfield/TutorialSurpriseCardController.h"
#include "tutorials/playfield/TutorialValueChangerController.h"
#include "tutorials/playfield/TutorialWildIntroController.h"
#include "tutorials/playfield/TutorialWildOnStackController.h"
#include "tutorials/playfield/TutorialZavAndBonesIntroController.h"

namespace Common::Tutorial {

void InstallPlayfieldTutorials(Container& container) {
  using namespace Features::Playfield::Tutorial;
  // The system is bound through the ECS installer and not as a member of PlayfieldTutorials, since
  // it is no lesson itself.
  Ecs::Installer::BindEcsSystems<Systems::TutorialsInitializeSystem>(container);
  // A key is the class name without Tutorial in front and Controller at the end:
  // TutorialWildOnStackController becomes WildOnStack. Keys are plain strings, so the compiler
  // does not notice a misspelt or repeated one.
  container.Bind<TutorialWildOnStackController>().Joins<PlayfieldTutorials>("WildOnStack");
  container.Bind<TutorialBigCardIntroController>().Joins<PlayfieldTutorials>("BigCardIntro");
  // Level1 and HighlightCard do not exclude each other: on the first level both can be enabled,
  // one with a text and the other with an arrow.
  container.Bind<TutorialLevel1Controller>().Joins<PlayfieldTutorials>("Level1");
  container.Bind<TutorialHighlightCardController>().Joins<PlayfieldTutorials>("HighlightCard");
  container.Bind<TutorialStreakIntroController>().Joins<PlayfieldTutorials>("StreakIntro");
  // Its constructor takes the wallet repository and the LevelCostByMode options, so the container
  // must be able to supply both.
  container.Bind<TutorialForcedUndoController>().Joins<PlayfieldTutorials>("ForcedUndo");
  container.Bind<TutorialStackIntroController>().Joins<PlayfieldTutorials>("StackIntro");
  container.Bind<TutorialWildIntroController>().Joins<PlayfieldTutorials>("WildIntro");
  container.Bind<TutorialStreakPureIntroController>().Joins<PlayfieldTutorials>("StreakPureIntro");
  // Like BigCardIntro, LadderIntro and FrogIntro, this one asks for a feature of the deal and an
  // unset flag, so the binding alone does not bring it up.
  container.Bind<TutorialColorCardIntroController>().Joins<PlayfieldTutorials>("ColorCardIntro");
  container.Bind<TutorialRopesIntroController>().Joins<PlayfieldTutorials>("RopesIntro");
  container.Bind<TutorialValueChangerController>().Joins<PlayfieldTutorials>("ValueChanger");
  container.Bind<TutorialScrollingIntroController>().Joins<PlayfieldTutorials>("ScrollingIntro");
  container.Bind<TutorialSurpriseCardController>().Joins<PlayfieldTutorials>("SurpriseCard");
  container.Bind<TutorialReflectionCardIntroController>().Joins<PlayfieldTutorials>("ReflectionCardIntro");
  container.Bind<TutorialLadderIntroController>().Joins<PlayfieldTutorials>("LadderIntro");
  container.Bind<TutorialFrogIntroController>().Joins<PlayfieldTutorials>("FrogIntro");
  container.Bind<TutorialMouseIntroController>().Joins<PlayfieldTutorials>("MouseIntro");
  container.Bind<TutorialSquirrelIntroController>().Joins<PlayfieldTutorials>("SquirrelIntro");
  container.Bind<TutorialZavAndBonesIntroController>().Joins<PlayfieldTutorials>("ZavAndBonesIntro");
}

}  // namespace Common::Tutorial
