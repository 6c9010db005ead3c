/*
 * Decides how the player gets to a map: straight in, back, or through a download. OnInitialize
 * asks the validator and completes at once with the next step, so the state shows nothing itself.
 * Download builds the chain of later states, with the hub as the way out.
 */
#include "map/scene/download/MapAssetStatusState.h"

#include "base/Log.h"
#include "common/player/world/MapIndex.h"
#include "map/hub/api/MapMachine.h"
#include "map/scene/download/AssetDownloadStates.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::Map {

using Common::MapSwitchType;

Task<> MapAssetStatusState::OnInitialize(Common::RequestMapAssetStatusPayload payload, CancellationToken) {
  // Stays true if the check fails, so a switch other than by Button then goes on to the download.
  bool needsDownload = true;
  try {
    needsDownload = co_await _use.Validator->NeedToLoadResourcesForMap(payload.RootMapStatePayload->MapIndex);
  } catch (const OperationCanceled&) {
    // Cancellation is passed on, so it is neither logged as a failure nor answered with a
    // download.
    throw;
  } catch (const std::exception& failure) {
    Logger().Error("Loading Map from MapAssetStatusState: " + std::string(failure.what()));
    if (payload.MapSwitchType == MapSwitchType::Button) co_return GoToPreviousState();
  }
  if (needsDownload) co_return Complete(Download(payload));
  // Nothing to download: Default returns to where it came from, other switches enter the map.
  Complete(payload.MapSwitchType == MapSwitchType::Default ? GoBack() : EnterMap(payload));
}

StackEntry MapAssetStatusState::EnterMap(const Common::RequestMapAssetStatusPayload& payload) const {
  return StateMachineTools::Exit(_use.Map).WithPayload(payload.RootMapStatePayload);
}

/// Question and download take this state's place: one that fails goes back past it, not into another try.
StackEntry MapAssetStatusState::Download(const Common::RequestMapAssetStatusPayload& payload) const {
  namespace Terms = Common::Localization::Map;
  // Must match how often the counter moves: once in DownloadPackage and once in AfterPackage of
  // the map's download state.
  constexpr int kPackagesOfMap = 2;  // its assets and its level costs
  int mapIndex = payload.RootMapStatePayload->MapIndex;
  // Serves as the exit for a closed or failed download and for two of the question's three
  // outcomes.
  auto toHub = StateMachineTools::GoBackTo<Common::CoreMapState>();
  auto download = StateMachineTools::GoTo(_use.Download)
                      .Forward()
                      .WithPayload({.TargetTransform = _use.Canvas->OwnerLink(),
                                    .StateAfterClose = toHub,
                                    .StateAfterSuccess = EnterMap(payload),
                                    .DownloadData = {Common::MapDownloadData(mapIndex)},
                                    .MaxPackages = kPackagesOfMap});
  // Only a Button switch asks first.
  if (payload.MapSwitchType != MapSwitchType::Button) return download;

  auto map = Common::MapIndex(mapIndex);
  // Indexes are shifted by one for display: 0 is shown as crop 1.
  std::int64_t firstCrop = GetStartCropIndex(map) + 1, lastCrop = GetEndCropIndexFromAssets(map) + 1;
  // The finished download entry travels inside the question's payload, so it runs only if that
  // outcome is chosen.
  return StateMachineTools::GoTo(_use.Question)
      .Forward()
      .WithPayload(Common::GenericPopupRequest::GetAreYouSureDownloadPopup(
          _use.Canvas->OwnerLink(), Common::GetTranslation(Terms::AreYouSureDownloadPopup_Title, {firstCrop, lastCrop}),
          Common::GetTranslation(Terms::AreYouSureDownloadPopup_Text), toHub, download, toHub));
}

}  // namespace Features::Map
