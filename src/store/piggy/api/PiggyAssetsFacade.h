#pragma once
#include "assets/download/AssetsFacade.h"
#include "store/piggy/api/IPiggyFacade.h"

namespace Features::Piggy {

namespace PiggyAssetKeys {
inline constexpr auto OnTheMap = "PiggyOnTheMap", MainPopup = "PiggyMainPopup", InfoPopup = "PiggyInfoPopup",
                      PurchaseRewardsPopup = "PiggyPurchaseRewardsPopup";

// The end of a level.
inline constexpr auto CardFX = "PiggyCardFX", CardPositions = "PiggyEndLevelCardPosition",
                      CreditBoard = "PiggyEndLevelCreditBoard", EndLevelView = "PiggyEndLevelView",
                      CoinTarget = "PiggyCoinTarget";
inline constexpr auto CardTransitionSound = "SFX_Universal_PiggyLevelEndCardTransition_AudioConfig",
                      CardsScatterSound = "SFX_Unique_PiggyLevelEndLoseCardsScatter_AudioConfig",
                      CardFlewSound = "SFX_Universal_PiggyLevelEndCardFlew_AudioConfig";
}  // namespace PiggyAssetKeys

/// Whether the piggy's bundle is on the device.
class PiggyAssetsFacade : public Common::AssetsFacade {
 public:
  PiggyAssetsFacade(Ref<Common::IShadowPreloadAssetsController> preloader,
                    Ref<Common::IUserOnlineStatusProvider> online, Ref<IPiggyFacade> piggy)
      : AssetsFacade(std::move(preloader), std::move(online)), _piggy(std::move(piggy)) {}

  bool ShouldPreloadAssets() const override { return _piggy->IsPiggyFeatureEnabled() && !AreAssetsReady(); }

 private:
  std::optional<std::string> FeatureAssetKey() const override { return PiggyAssetKeys::OnTheMap; }

  Ref<IPiggyFacade> _piggy;
};

}  // namespace Features::Piggy
