#include "events/dice/DiceQuestInstaller.h"

#include "common/player/repositories/RecordOfUser.h"
#include "events/dice/badge/DiceQuestLobbyBadge.h"
#include "events/dice/service/DiceQuestAnalytics.h"
#include "events/dice/service/DiceQuestFeature.h"
#include "events/dice/states/RootDiceQuestState.h"
#include "map/hub/api/MapChain.h"

namespace Features::DiceQuest {

using Common::IRepository;

static void InstallServices(Container& container) {
  container.Bind<DiceQuestRepository>().As<IRepository<DiceQuestData>>().Single();
  container.Bind<DiceQuestOfUser>().Eager();
  container.Bind<Common::PrizesOfFarm<IRepository<DiceQuestData>>>().Eager();
  container.Bind<DiceQuestStateRepository>().As<IRepository<Common::UserDiceState>>().Single();
  container.Bind<DiceQuestDataUpdatedMonitor>().Single();
  container.Bind<DiceQuestDataProviderService>().As<IDiceQuestDataProviderService>().Single();
  container.Bind<Common::SegmentedOptionProvider<DiceQuestRequestConfig>>().As<Common::IOptionsRegistrator>().Single();
  container.Bind<DiceQuestNetworkModule>().Single();
  container.Bind<DiceQuestServiceMessagingListener>().Single();
  container.Bind<DiceQuestAnalytics>().As<IDiceQuestAnalytics>().Single();
  container.Bind<DiceQuestEnergyToDiceConverter>().Single();
  container.Bind<DiceQuestService>().As<Common::ILiveEvent>().Single();
  container.Bind<DiceQuestPrizes>().Single();
  container.Bind<DiceQuestTutorialService>().Single();
  container.Bind<DiceQuestInAppService>().Single();
  container.Bind<DiceQuestFeature>().As<IDiceQuestFeature, Common::IFeature, Common::IFeatureInitialize>().Single();
}

static void InstallScreen(Container& container) {
  Engine::RegisterComponents<DiceQuestBoardView, DiceQuestBoardTileView, DiceQuestBoardReward, DiceQuestBoardLapsSign,
                             DiceQuestPlayerMarkerView, RollingDiceView, DiceQuestCanvasView,
                             DiceQuestRollDiceButtonView, DiceQuestProgressBarView, DiceQuestTaskPanelView,
                             DiceQuestTaskRewardItemView, DiceQuestJackpotView, JackPotKeyTaskView, DiceQuestTimerView,
                             DiceQuestTemporaryRewardView, DiceQuestGiftPopupView, DiceQuestInfoPopupView,
                             DiceQuestLastChancePopupView, DiceQuestOutOfRollsPopupView,
                             DiceQuestTaskCompletionPopupView>();
  container.Bind<DiceQuestAssetService>().Single();
  container.Bind<DiceQuestSounds>().Single();
  container.Bind<DiceQuestCanvasViewModel>().Single();
  container.Bind<DiceQuestBoardViewModel>().Single();
  container.Bind<DiceQuestNetworkEventAggregator>().Single();
  container.Bind<DiceQuestTaskPrizes>().Single();
  container.Bind<DiceQuestInitController>();
  container.Bind<DiceQuestMusicController>();
  container.Bind<DiceQuestBoardCounterController>();
  container.Bind<DiceQuestErrorHandlingController>();
  Common::AssetService::SetupDynamicFeature<DiceQuestAssets>(container)
      .WithOfflineMode()
      .WithPreload(DiceQuestAssets::AssetKey)
      .DownloadAssetsOnLoad()
      .Install();
}

static void InstallStates(Container& container) {
  container.Bind<RootDiceQuestState>().As<RootDiceQuestStateBase>();
  container.Bind<DiceQuestStateMachine>();
  container.Bind<CoreDiceQuestState>();
  container.Bind<DiceQuestRollDiceState>();
  container.Bind<DiceQuestPlayerMarkerState>();
  container.Bind<DiceQuestTaskRewardState>();
  container.Bind<DiceQuestTaskCompletionState>();
  container.Bind<DiceQuestStartBonusTaskState>();
  container.Bind<DiceQuestGrandPrizeState>();
  container.Bind<DiceQuestStarterKitState>();
  container.Bind<DiceQuestOutOfDiceState>();
  container.Bind<DiceQuestPurchaseState>();
  container.Bind<DiceQuestInfoPopupState>();
  container.Bind<DiceQuestLastChancePopupState>();
  container.Bind<TutorialDiceQuestBoardController>();
  container.Bind<DiceQuestJPKeyTutorialController>();
  container.Bind<DiceQuestJPTooltipTutorialController>();
}

static void JoinMap(Container& container) {
  Engine::RegisterComponents<DiceQuestBadgeView>();
  Common::BindBadgeController<DiceQuestLobbyBadgeController>(
      container, {{Common::BadgeType::DiceQuest, Common::BadgeRegion::MapTopRight, 2}});
  container.Bind<TutorialDiceQuestLobbyBadgeController>();
  container.Bind<DiceQuestBadgeTutorialState>();
  container.Bind<DiceQuestHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<OpenDiceQuestAction>().Transient().Joins<Offers::InAppActions>("OpenDiceQuest");
  Hub::JoinMapChain<DiceQuestBadgeTutorialState>(container, "DiceQuestBadgeTutorialState");
}

void InstallDiceQuest(Container& container) {
  InstallServices(container);
  InstallScreen(container);
  InstallStates(container);
  JoinMap(container);
}

}  // namespace Features::DiceQuest
