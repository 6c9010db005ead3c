/*
 * Registers the compliance features with the container, one function to a feature. The consent,
 * age, ban, self-exclusion and deletion installers each join an entry state to the map's chain,
 * and the popup states or controllers that such a state leads to are bound beside it. Support
 * joins the map's decorators instead. Services that hold state between calls or listen to events
 * are bound as single instances, because the login, the popups and the startup code must meet in
 * the same object.
 */
#include "session/compliance/ComplianceInstallers.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "common/player/repositories/FeatureRepositories.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapDecorators.h"
#include "map/scene/api/MapEntry.h"
#include "session/compliance/consent/ConsentControllers.h"
#include "session/compliance/gates/AgeGateStates.h"
#include "session/compliance/gates/UserDeletionState.h"
#include "session/compliance/restore/RestoreStates.h"
#include "session/compliance/support/ContactSupport.h"

namespace Features::Compliance {

using Common::IBootstrapInitialize;
using Hub::JoinMapChain;

void InstallConsent(Container& container) {
  using Common::VideoAdPlayerData;
  Engine::RegisterComponents<ConsentPopupView>();
  container.Bind<Common::PartMemberRepository<VideoAdPlayerData, &Common::UnmappedPlayerDataPart::VideoAd, false>>()
      .As<Common::IRepository<VideoAdPlayerData>>()
      .Single();
  container.Bind<Common::SegmentedOptionProvider<ConsentShowConfigData>>().As<Common::IOptionsRegistrator>().Single();
  // Reports a device that never asks for tracking, so IsPreparationEnable is false with it and the
  // consent popup depends on its own flag, level and spin checks.
  container.Bind<IdfaServiceMock>().As<IIdfaService>().Single();
  // The controllers and the restore state take this service by its own type, since
  // IsPreparationEnable and IsConsentUnanswered are not part of IConsentService.
  container.Bind<ConsentService>().As<IConsentService>().Single();
  container.Bind<ConsentPreparationLogicControllerImplementation>().As<ConsentPreparationLogicController>();
  container.Bind<ConsentControllerImplementation>().As<ConsentController>();
  container.Bind<PreparationController>();
  container.Bind<IdfaController>();
  container.Bind<ConsentPreparationPrefabPoolController>().Joins<Map::MapEntry>(
      "ConsentPreparationPrefabPoolController");
  container.Bind<ConsentRestoreState>();
  // The popup needs a parent node, so this link turns the arrival's canvas into the state's
  // payload; the other chain states here take none.
  JoinMapChain<ConsentRestoreState>(container, "ConsentRestoreState",
                                    [](const Hub::MapArrival& arrival) { return ConsentPopupRequest{arrival.Canvas}; });
}

void InstallAgeGate(Container& container) {
  Engine::RegisterComponents<AgeGatePopupView, BarredPopupView>();
  // One object has to serve both interfaces: the login leaves its question in it and the popup
  // answers through NotifyAgeInputted. With two instances the answer would miss the waiting
  // request.
  container.Bind<AgeGateUserInfoProvider>().As<IAgeGateUserInfoProvider, UserService::IUserInfoProvider>().Single();
  // Startup subscribes this handler to the logins, and the age popup waits for the verdict on the
  // same instance.
  container.Bind<AgeGateLoginResponseHandler>().As<IBootstrapInitialize>().Single();
  container.Bind<AgeGateState>();
  container.Bind<AgeGatePopupState>();
  container.Bind<AgeQuestionControllerImplementation>().As<AgeQuestionController>();
  container.Bind<TooYoungPopupState>();
  JoinMapChain<AgeGateState>(container, "AgeGateState");
}

void InstallUserBan(Container& container) {
  container.Bind<CheckUserBanState>();
  container.Bind<BanPopupState>();
  JoinMapChain<CheckUserBanState>(container, "CheckUserBanState");
}

void InstallSelfExclusion(Container& container) {
  container.Bind<CheckSelfExclusionState>();
  container.Bind<SelfExclusionPopupState>();
  JoinMapChain<CheckSelfExclusionState>(container, "CheckSelfExclusionState");
}

void InstallUserDeletion(Container& container) {
  container.Bind<AccountEraser>().Transient();
  container.Bind<UserDeletionState>();
  JoinMapChain<UserDeletionState>(container, "UserDeletionState");
}

void InstallSupportService(Container& container) {
  Engine::RegisterComponents<SupportRestorePopupView>();
  // Bound as IPlayerTraces too, so that what it keeps of the player is erased along with a deleted
  // account.
  container.Bind<SupportServiceEventsLogger>()
      .As<Common::ISupportServiceEventsLogger, IBootstrapInitialize, IPlayerTraces>()
      .Single();
  container.Bind<SupportServiceLogsSender>().Single();
  container.Bind<LastIncidentIdUpdater>().As<IBootstrapInitialize>().Single();
  container.Bind<ServiceNowRequestUrlBuilder>().Single();
  container.Bind<ServiceNowRequestService>().As<IServiceNowRequestService>().Single();
  container.Bind<ContactSupportControllerImplementation>().As<ContactSupportController>();

  container.Bind<SupportServiceRestoreProcessor>().Single();
  container.Bind<SupportServiceRewardsController>().As<IBootstrapInitialize>().Single();
  container.Bind<SupportServiceRestorePopupState>();
  container.Bind<SupportServiceRestoreReloadState>();
  container.Bind<RestoreStateMachineDecorator>().Joins<Hub::MapDecorators>("Restore");
}

}  // namespace Features::Compliance
