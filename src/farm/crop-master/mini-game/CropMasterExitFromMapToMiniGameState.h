#pragma once
#include "assets/download/AssetsFacade.h"
#include "farm/crop-master/map/CrateOnMapView.h"
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "framework/states/State.h"
#include "map/scene/marker/MapPlayerMoveControllers.h"
#include "presentation/windows/popups/PopupStates.h"

namespace Features::CropMaster {
class CropMasterMiniGameRootState;

namespace CropMasterMiniGameAddressableKeys {
inline constexpr auto MiniGame = "CropMasterMiniGame", MiniGameUI = "CropMasterMiniGameUI";
}

/// Leaves the map for the game of picking prizes. The player's marker jumps to the crate while the game's pictures are
/// looked for; without them the player stays on the map, and can try again.
class CropMasterExitFromMapToMiniGameState : public State<> {
 public:
  struct Needs {
    Ref<Common::IAssetProvider> Assets;
    Ref<CrateOnMapViewModel> Crate;
    Ref<Map::Views::MapCanvas> Canvas;
    Factory<Map::MapPlayerJumpIndicatorController> Jump;
    Factory<CropMasterMiniGameRootState> MiniGame;
    Factory<Common::GenericPopupStateWithBackground> DownloadFailedPopup;
  };
  explicit CropMasterExitFromMapToMiniGameState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override {
    Resources().Attach(_use.Assets);
    return {};
  }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<bool> Download(CancellationToken token);

  Needs _use;
};

/// Whether the game is on the device.
class CropMasterMiniGameAssetsFacade : public Common::AssetsFacade {
 public:
  CropMasterMiniGameAssetsFacade(Ref<Common::IShadowPreloadAssetsController> preload,
                                 Ref<Common::IUserOnlineStatusProvider> online, Ref<CropMasterFacade> feature)
      : AssetsFacade(std::move(preload), std::move(online)), _feature(std::move(feature)) {}
  bool IsPreloadNeeded() const { return ShouldPreloadAssets(); }

 protected:
  bool ShouldPreloadAssets() const override {
    return !AreAssetsReady() && _feature->Status() != FeatureStatus::Disabled;
  }
  std::optional<std::string> FeatureAssetKey() const override { return CropMasterMiniGameAddressableKeys::MiniGame; }

 private:
  Ref<CropMasterFacade> _feature;
};

}  // namespace Features::CropMaster
