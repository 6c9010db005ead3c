/*
 * Registers the map's tutorial state and the lessons of three places: the map itself, the harvest
 * popup and the level-start popup. Map steps join a table by name, while the popups' lessons are
 * bound on their own and reach their popup through a ranked part.
 */
#include "tutorials/map/MapTutorialsInstaller.h"

#include "map/hub/api/MapChain.h"
#include "tutorials/map/MapTutorialState.h"
#include "tutorials/map/level-start/LevelProposalTutorialsPart.h"
#include "tutorials/map/steps/DailyHarvestTutorials.h"
#include "tutorials/map/steps/TutorialHarvestController.h"
#include "tutorials/map/steps/TutorialInventoryController.h"
#include "tutorials/map/steps/TutorialLevel5HelpController.h"
#include "tutorials/map/steps/TutorialWelcomeController.h"
#include "tutorials/map/videos/HarvestVideoAdTutorials.h"
#include "tutorials/map/videos/LevelStartVideoAdTutorials.h"

namespace Common::Tutorial {

void InstallMapTutorials(Container& container) {
  constexpr int kRankInLevelStart = 20, kRankInHarvest = 20;
  container.Bind<MapTutorialState>();
  // The state's payload is a map context, so the lambda picks just that out of the arrival.
  Features::Hub::JoinMapChain<MapTutorialState>(container, "MapTutorialState",
                                                [](auto& arrival) { return arrival.Context; });
  // The string must be one of MapTutorials::Rows. Those rows set the order, not the order of these
  // lines: DailyHarvestButton is bound fifth here but stands twelfth there.
  container.Bind<TutorialWelcomeController>().Joins<MapTutorials>("Welcome");
  container.Bind<TutorialHarvestController>().Joins<MapTutorials>("Harvest");
  container.Bind<TutorialLevel5HelpController>().Joins<MapTutorials>("Level5Help");
  container.Bind<TutorialInventoryController>().Joins<MapTutorials>("Inventory");
  container.Bind<TutorialDailyHarvestButtonController>().Joins<MapTutorials>("DailyHarvestButton");

  // Bound without a row, so MapTutorialState doesn't pick it up as a step.
  container.Bind<TutorialDailyHarvestPopupController>();
  container.Bind<DailyHarvestTutorialPart>().Joins<Features::Harvest::HarvestPopupParts>(kRankInHarvest);

  // LevelProposalTutorialsPart creates these four through its factories, so each needs a binding
  // though none joins a table.
  container.Bind<TutorialLevelProposalPowerUpsController>();
  container.Bind<TutorialPowerUpsWithModeController>();
  container.Bind<TutorialMode2Controller>();
  container.Bind<TutorialMode3Controller>();
  container.Bind<LevelProposalTutorialsPart>().Joins<Features::LevelProposal::LevelProposalParts>(kRankInLevelStart);

  // Ranks must be told apart within one popup: harvest has 20 and 30, level start 20 and 40.
  constexpr int kVideosInHarvest = 30, kVideosInLevelStart = 40;
  container.Bind<TurboHarvestVideoAdTutorialController>();
  container.Bind<DoubleHarvestVideoAdTutorialController>();
  container.Bind<HarvestVideoAdTutorialsPart>().Joins<Features::Harvest::HarvestPopupParts>(kVideosInHarvest);
  container.Bind<LevelStartVideoAdTutorialController>();
  container.Bind<LevelStartFrozenVideoAdTutorialController>();
  container.Bind<LevelStartVideoAdTutorialsPart>().Joins<Features::LevelProposal::LevelProposalParts>(
      kVideosInLevelStart);
}

}  // namespace Common::Tutorial
