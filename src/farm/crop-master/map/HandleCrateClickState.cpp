/*
 * Reads the feature's status once and turns it into the one popup or game that answers a tap on
 * the crate.
 */
#include "farm/crop-master/map/HandleCrateClickState.h"

#include "farm/crop-master/mini-game/CropMasterExitFromMapToMiniGameState.h"
#include "farm/crop-master/popups/CompleteCropPopupState.h"
#include "farm/crop-master/popups/InfoPopupStates.h"

namespace Features::CropMaster {

Task<StackInstruction> HandleCrateClickState::RunningForResult(CancellationToken) {
  using enum FeatureStatus;
  auto status = _use.Facade->Status();
  switch (status) {
    case Locked: co_return GoTo(_use.Preview).Forward().WithoutPayload();
    case Introduction:
    case CropInProgress:
    // These three share the info popup, which is told that it was opened from the map.
    case AllLevelsFinished: co_return GoTo(_use.Info).Forward().WithPayload(InfoPopupOpening::FromMap);
    case CropCompletion: co_return GoTo(_use.Completion).Forward().WithPayload(CompleteCropPopupOrigin::PlayerClick);
    case MiniGame: co_return GoTo(_use.MiniGame).Forward().WithoutPayload();
    // Disabled and MiniGamePlayed land here, as would a status added later without a case: the tap
    // is logged and the map stays.
    default:
      Logger().Warning("There is no action for a current Crop Master feature status " + ToText(status));
      co_return GoBack();
  }
}

}  // namespace Features::CropMaster
