/*
 * Makes the missions popup known to the container and to the engine. States that code elsewhere
 * may ask for are bound to their abstract types, while inner states and controllers are bound as
 * themselves. Views are registered with the engine in groups: the popup with its missions tab, the
 * rewards tab, the dialogs and the tooltips. A new state, controller or view of the popup needs
 * its entry in the matching list.
 */
#include "events/pass/popup/MissionsPopupInstaller.h"

#include "events/pass/popup/MissionsPopupGoldenTicketPurchaseStateImplementation.h"
#include "events/pass/popup/MissionsPopupStateImplementation.h"

namespace Features::Missions {

// Binds each type to itself by a fold over the comma: for types A and B it runs
// container.Bind<A>() and then container.Bind<B>().
template <class... T>
static void BindInnerControllers(Container& container) {
  (container.Bind<T>(), ...);
}

void InstallMissionsPopup(Container& container) {
  // One instance serves both interfaces. The popup state puts the opened view into it, and the
  // purchase state takes its parent transform from it; with separate instances the latter would
  // not have that view.
  container.Bind<MissionsPopupViewModel>().As<IMissionsPopupViewModel, INarrativeButtonViewModel>().Single();
  // Bound to the abstract state, so a caller such as the purchase state can hold a factory for it
  // without knowing the implementation.
  container.Bind<MissionsPopupStateImplementation>().As<MissionsPopupState>();
  container.Bind<MissionsPopupListStateImplementation>().As<MissionsPopupListState>();
  container.Bind<MissionsPopupGoldenTicketPurchaseStateImplementation>().As<MissionsPopupGoldenTicketPurchaseState>();
  // These states reach one another through factories of their own classes, so no interface is
  // named for them.
  BindInnerControllers<MissionsPopupStateMachine, MissionsPopupProgressState, MissionsPopupBonusRewardsState,
                       MissionsPopupMissionsPointsState, MissionsPopupChangeCompletedMissionsState,
                       MissionsPopupListInputChoiceState, MissionsInfoPopupState, MissionsPopupMilestonesListState,
                       MissionsPopupMilestonesScrollState, MissionsPopupMilestonesRewardsState,
                       MilestonesPostCompletionState, GoldenTicketActivationState, MissionsPopupMilestonesUnlockState,
                       MissionsPopupFarmerPassTutorialState, MissionsPopupFarmerPremiumPassTutorialState,
                       MissionsPopupPremiumMilestoneTutorialState>(container);
  BindInnerControllers<MilestonesSetupController, MilestonesRewardsPopupController, MissionsPopupTooltipsController,
                       MilestoneTooltipController>(container);

  Engine::RegisterComponents<MissionsPopupView, NarrativeButtonView, MissionsGoldenTicketView, MissionPointsMeterView,
                             MissionsTabView, MissionCellView, MissionCellItemView, MissionRewardView,
                             MissionPointsParticles>();
  Engine::RegisterComponents<RewardsTabView, RegularMilestoneView, RegularTutorialPremiumMilestoneView,
                             MysteryDoorMilestoneView, MilestoneRewardView, MilestoneDoorView, MilestoneProgressBarView,
                             MilestoneLockView>();
  Engine::RegisterComponents<MissionsInfoPopupView, MissionsBonusRewardsPopupView, MilestonesRewardsPopupView,
                             MilestonePostCompletionPopupView, MissionsEnergyPopupView, CongratsGoldenTicketPopupView,
                             FarmerPassDynamicPurchasePopupView>();
  Engine::RegisterComponents<TooltipView, FarmerPassCommonTooltipView, MilestoneIndexTooltipView,
                             MilestoneRewardTooltipView, TooltipRewardView>();
}

}  // namespace Features::Missions
