/*
 * Binds the level-cost services in the container. The caches, the cost provider, the queues, the
 * sender and the discount handler are single, so the classes that ask for them share their state;
 * the controllers and loaders are bound without that. The two request queues have the same type
 * and differ only by id, which has to match the id that each controller names. A small listener
 * links finished levels to the discount.
 */
#include "map/level-start/costs/LevelCostInstaller.h"

#include "map/level-start/costs/CachedCostLoaders.h"
#include "map/level-start/costs/LevelCostControllers.h"
#include "map/level-start/costs/LevelCostDiscountHandler.h"
#include "map/level-start/costs/LevelCostProvider.h"
#include "playfield/requests/ILevelListener.h"

namespace Features::Map::Data::LevelCost {

namespace {
// Only finished levels reach the discount; an abandoned one doesn't use up its level count.
class DiscountLevelListener : public Object, public Playfield::ILevelListener {
 public:
  explicit DiscountLevelListener(Ref<ILevelDiscount> discount) : _discount(std::move(discount)) {}
  void OnLevelFinished(const Playfield::FinishPlayfieldEvent&) override { _discount->TryToActivateLevelDiscount(); }
  void OnLevelAbandoned(const Playfield::FinishPlayfieldEvent&) override {}

 private:
  Ref<ILevelDiscount> _discount;
};

struct LevelCostNotifier : Object, ILevelCostNotifier {};

// One provider serves both interfaces, so the options system sees what SaveConfig keeps.
template <class... T>
void BindCaches(Container& container) {
  (container.Bind<CostOptionProvider<T>>().template As<ICostOptionProvider<T>, Common::IOptionsRegistrator>().Single(),
   ...);
}
}  // namespace

void InstallLevelCosts(Container& container) {
  BindCaches<ProgressLevelsCostConfig, GladeLevelsCostConfig, VipLevelsCostConfig, HarvestCostConfig,
             ShopFactorCostConfig>(container);
  container.Bind<SetUpProgressLevelCostDataControllerImplementation>().As<SetUpProgressLevelCostDataController>();
  container.Bind<LevelCostProvider>().As<Common::ILevelCostProvider>().Single();

  // Single matters here: a loader has to queue into the same object on which the controller
  // listens.
  container.Bind<LevelCostRequestHandler>().Id(LevelCostRequestHandlerType::Progress).Single();
  container.Bind<LevelCostRequestHandler>().Id(LevelCostRequestHandlerType::Glade).Single();
  container.Bind<LevelCostSender>().Single();
  container.Bind<ProgressLevelCostControllerImplementation>().As<ProgressLevelCostController>();
  container.Bind<GladeLevelCostControllerImplementation>().As<GladeLevelCostController>();
  container.Bind<GetProgressLevelCostDataControllerImplementation>().As<GetProgressLevelCostDataController>();
  container.Bind<GetGladeLevelCostDataControllerImplementation>().As<GetGladeLevelCostDataController>();

  container.Bind<LevelCostDiscountHandler>()
      .As<ILevelDiscount, ILevelDiscountTimer, Common::IPostBaseInitialize>()
      .Single();
  container.Bind<DiscountLevelListener>().As<Playfield::ILevelListener>().Single();
  container.Bind<LevelCostNotifier>().As<ILevelCostNotifier>().Single();
}

}  // namespace Features::Map::Data::LevelCost
