/*
 * Takes the player from the map to the mini-game. The assets are fetched while the marker jumps to
 * the crate, and the result of Download decides between leaving the map and a popup about the
 * failure.
 */
#include "farm/crop-master/mini-game/CropMasterExitFromMapToMiniGameState.h"

#include "base/Timeout.h"
#include "farm/crop-master/mini-game/CropMasterMiniGameRootState.h"
#include "map/scene/loading/MapAssets.h"
#include "presentation/localization/Terms.h"

namespace Features::CropMaster {

static Common::GenericPopupRequest GetDownloadFailedPopupRequest(Engine::Link<Engine::Node> canvas) {
  namespace Terms = Common::Localization;
  constexpr int kTextWidth = 1120, kButtonsSpacing = 10;
  return {canvas,
          Common::GetTranslation(Terms::Map::DownloadErrorMessage_Attention),
          Common::GetTranslation(Terms::CommonTerms::NoInternetPopup_Text),
          {Common::PopupButtonConfiguration::Ok()},
          Common::PopupClosing::ButtonsOnly,
          kTextWidth,
          kButtonsSpacing};
}

Task<StackInstruction> CropMasterExitFromMapToMiniGameState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  // Started before the jump and awaited after it, so the jump hides part of the wait.
  auto download = Download(token);
  // With no crate in view there is nowhere to jump, but the download still counts.
  if (_use.Crate->View()) co_await Children().Run(_use.Jump, _use.Crate->Position(), {.Token = token});
  // The map is left only once the assets are there. Otherwise the popup opens over it.
  if (co_await std::move(download)) co_return StateMachineTools::Exit(_use.MiniGame).WithoutPayload();
  co_return GoTo(_use.DownloadFailedPopup)
      .Forward()
      .WithPayload(GetDownloadFailedPopupRequest(_use.Canvas->OwnerLink()));
}

Task<bool> CropMasterExitFromMapToMiniGameState::Download(CancellationToken token) {
  const std::string key = CropMasterMiniGameAddressableKeys::MiniGame;
  try {
    // Assets already on the device skip the preload and its time limit.
    if (!co_await Features::Map::IsAssetDownloaded(_use.Assets, key, token)) {
      co_await WithTimeout(_use.Assets->PreloadAssetsAsync({}, token, {key}));
    }
    co_return true;
  } catch (const OperationCanceled&) {
    // Cancelling is no failed download. It has to be caught ahead of the general case, or it would
    // end in the popup.
    throw;
  } catch (...) {
    // Other errors become a plain false: the caller needs only yes or no, and the cause is kept in
    // the log.
    Logger().Log(LogLevel::Information, "Failed to download crop master mini game assets", std::current_exception());
    co_return false;
  }
}

}  // namespace Features::CropMaster
