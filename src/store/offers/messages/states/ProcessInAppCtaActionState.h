#pragma once
#include "base/JoinTable.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "events/pass/api/MissionsPopupState.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "store/offers/messages/states/InAppQueueStates.h"
#include "store/offers/messages/states/RootInAppStateImplementation.h"

namespace Features::Offers {

/// The address with the player's id as one more argument; unchanged without an id.
std::string BuildUrlFromInApp(const std::string& address, const std::string& userId);

/// Does what a message's button or link says, and goes on with the queue.
class ProcessInAppCtaActionState : public KeepsPayload<State<InAppCtaButtonData>> {
 public:
  struct Needs {
    Factory<ValidationInAppState> Validation;
    Factory<Common::StoreRootState> Store;
    Factory<Missions::MissionsPopupState> Missions;
    Factory<Features::Missions::MissionsPopupGoldenTicketPurchaseState> GoldenTicket;
    Joined<InAppActions> Actions;
    Ref<InAppsService> InApps;
    Ref<InAppChangeStateNotifier> Notifier;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<Common::IBackgroundCanvasViewModel> Background;
  };
  explicit ProcessInAppCtaActionState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  /// None for an action that opens no screen.
  StackEntry ScreenOf(InAppActionType action);

  Needs _use;
};

}  // namespace Features::Offers
