/*
 * Registers the inventory's components with the engine and binds its state and a prewarm
 * controller to their interfaces. The controller loads the window's template while it initializes,
 * and those of the two power-up windows if that feature is on.
 */
#include "map/level-start/inventory/PlayerInventoryInstaller.h"

#include "map/level-start/inventory/PlayerInventoryStateImplementation.h"
#include "map/level-start/power-ups/PowerUpsInfoPopup.h"

namespace Features::PlayerInventory {

namespace {
/// Keeps the templates loaded, so that the windows open at once.
class InventoryPopupsPrewarmControllerImplementation : public InventoryPopupsPrewarmController,
                                                       public Common::OpensViews {
 public:
  explicit InventoryPopupsPrewarmControllerImplementation(Ref<PowerUps::IPowerUpsController> powerUps)
      : _powerUps(std::move(powerUps)) {}

 private:
  // The templates are loaded one after another, so initialization lasts until the last one is
  // there.
  Task<> OnInitialize(CancellationToken token) override {
    co_await Assets().LoadAsync<PlayerInventoryView>(PlayerInventoryView::TemplateKey, token);
    // This is asked once: if the feature is turned on later, this controller doesn't load the two
    // templates.
    if (!_powerUps->IsEnabledPowerUpsFeature()) co_return;
    co_await Assets().LoadAsync<PowerUps::PowerUpPurchaseView>(PowerUps::PowerUpPurchaseView::TemplateKey, token);
    co_await Assets().LoadAsync<PowerUps::PowerUpsInfoPopupView>(PowerUps::PowerUpsInfoPopupView::TemplateKey, token);
  }
  // All the work is done in OnInitialize.
  Task<> Running(CancellationToken) override { return {}; }

  Ref<PowerUps::IPowerUpsController> _powerUps;
};
}  // namespace

void InstallPlayerInventory(Container& container) {
  Engine::RegisterComponents<PlayerInventoryView, PlayerInventoryPowerUpView, PlayerVipInfoView>();
  container.Bind<PlayerInventoryStateImplementation>().As<PlayerInventoryState>();
  container.Bind<InventoryPopupsPrewarmControllerImplementation>().As<InventoryPopupsPrewarmController>();
}

}  // namespace Features::PlayerInventory
