/*
 * Declares the state behind the player's inventory window. What it works with comes in as one
 * Needs struct, which the constructor moves into place and the methods read from then on. The
 * Facebook parts are optional, and the window also opens without them.
 */
#pragma once
#include "common/player/records/UnsyncedData.h"
#include "engine/device/SocialSignIn.h"
#include "map/level-start/api/PlayerInventoryState.h"
#include "map/level-start/inventory/PlayerInventoryView.h"
#include "map/level-start/power-ups/PowerUpPurchaseState.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/canvas/MapCanvas.h"
#include "session/account/api/SignIn.h"

namespace Features::PlayerInventory {

class PlayerInventoryStateImplementation : public Common::WindowBehind<PlayerInventoryState, PlayerInventoryView> {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IRepository<Common::IWalletDataPart>> Wallet;
    Ref<PowerUps::IPowerUpsController> PowerUps;
    // Without it no picture is asked for; without either of the next two a tap on the portrait
    // does nothing.
    Optional<Map::IFacebookPictureService> Picture;
    Optional<Engine::IFacebookSdk> Facebook;
    Optional<Factory<Common::FacebookConnectState>> Connect;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    // Its owner is the parent of this window and is passed on to the next state.
    Ref<Map::Views::MapCanvas> Canvas;
    Factory<Common::StoreRootState> Store;
    Factory<PowerUps::PowerUpPurchaseState> Purchase;
  };
  explicit PlayerInventoryStateImplementation(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnOpen(CancellationToken token) override;

 private:
  Task<> ShowProgress(CancellationToken token);
  // Started without being awaited, so it may still run after OnOpen has ended.
  Task<> ShowPicture(CancellationToken token);
  void ShowPowerUps();
  void OnProfilePictureClicked();
  void OnShopClicked();
  void OnPowerUpPurchaseClicked(PowerUps::PowerUpsType type);

  Needs _use;
};

}  // namespace Features::PlayerInventory
