#pragma once
#include "map/level-start/api/ICostOptionProvider.h"
#include "map/level-start/api/IModesFacade.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "map/level-start/power-ups/PowerUpEvents.h"
#include "map/level-start/power-ups/PowerUpPurchaseView.h"
#include "presentation/flows/MenuDoors.h"
#include "presentation/windows/WindowState.h"

namespace Features::PowerUps {

struct PowerUpPurchaseEvent {
  Link<Engine::Node> PopupParent;
  PowerUpPurchaseOrigin Origin;
  Common::GameMapType GameMapType;
  PowerUpsType PowerUpType;
};

/// Sells one pack of a power-up, at the price of the player's latest level in the current mode. The store opens when
/// the credits are short.
class PowerUpPurchaseState : public Common::WindowState<PowerUpPurchaseView, PowerUpPurchaseEvent> {
 public:
  struct Needs {
    PlayerProgressNeeds Progress;
    Ref<Common::IOptionsMonitor<PowerUpsConfigData>> Config;
    Ref<LevelCost::ICostOptionProvider<LevelCost::ProgressLevelsCostConfig>> Costs;
    Ref<Modes::IModesFacade> Modes;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<IPowerUpsController> PowerUps;
    Ref<ISelectPurchasedPowerUp> Selection;
    Ref<RefundPowerUpController> Refunds;
    Ref<PowerUpEvents> Events;
    Ref<Common::IRequestSaveNotifier> Saves;
    Factory<Common::StoreRootState> Store;
  };
  explicit PowerUpPurchaseState(Needs needs) : _use(std::move(needs)) {}

  void OnBackKeyPressed() override {}

 protected:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  int GetPowerUpCostByOne(PowerUpsType type) const;
  void BuyPowerUp();
  void OpenShop();

  Needs _use;
  PowerUpBoughtCostData _pack{};  // as it is shown
};

}  // namespace Features::PowerUps
