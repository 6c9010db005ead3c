/*
 * Registers the wheels' views, configurations and controllers, and the ways into the wheel state.
 * InstallLuckyWheel binds the map's part through BindWheelsOnMap, then the services and
 * controllers, and last joins LuckyWheelState to the map chain twice and to the store chain once.
 * Each join turns the chain's own data into the payload that the state is requested with. Two
 * small controllers join the map's entry to load the popups ahead of their use.
 */
#include "store/wheel/LuckyWheelInstaller.h"

#include "assets/download/ShadowPreloadAssetsController.h"
#include "base/Cancellation.h"
#include "base/Container.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/LuckyWheelConfig.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "engine/scene/ComponentType.h"
#include "framework/controllers/Controller.h"
#include "framework/systems/EcsInstaller.h"
#include "map/hub/api/MapChain.h"
#include "map/scene/api/MapEntry.h"
#include "presentation/windows/OpensViews.h"
#include "store/shop/api/StoreChain.h"
#include "store/wheel/LuckyWheelAnalytics.h"
#include "store/wheel/LuckyWheelCommonController.h"
#include "store/wheel/LuckyWheelConfigs.h"
#include "store/wheel/LuckyWheelMainController.h"
#include "store/wheel/LuckyWheelRewardsController.h"
#include "store/wheel/LuckyWheelStateImplementation.h"
#include "store/wheel/SuperLuckyWheelController.h"
#include "store/wheel/api/LuckyWheelFlags.h"
#include "store/wheel/api/LuckyWheelState.h"
#include "store/wheel/map/LuckyWheelStartAnimationController.h"
#include "store/wheel/map/LuckyWheelSystems.h"
#include "store/wheel/map/LuckyWheelView.h"
#include "store/wheel/views/LuckyWheelEdgeView.h"
#include "store/wheel/views/LuckyWheelPopupView.h"
#include "store/wheel/views/LuckyWheelSpinWheelAnimator.h"
#include "store/wheel/views/SuperLuckyWheelView.h"

namespace Features::LuckyWheel {

namespace {
/// Keeps the free wheel's popup loaded while the map is shown.
class LuckyWheelPopupPools : public Controller<>, public Common::OpensViews {
  Task<> OnInitialize(CancellationToken token) override {
    // The same asset name that LuckyWheelCommonController opens, so the popup need not be loaded
    // first when the wheel is entered.
    co_await Assets().LoadAsync<LuckyWheelPopupView>(LuckyWheelConsts::LuckyWheelPopup, token);
  }
  // There is nothing left to run, since loading the popup was the whole task.
  Task<> Running(CancellationToken) override { return {}; }
};

// Loads the paid wheel's popup in advance, because LuckyWheelMainController rules that wheel out
// for a visit while any bytes of its popup are missing. Players up to level 8, and players without
// the feature, are left out.
class SuperLuckyWheelPreload : public Controller<> {
 public:
  SuperLuckyWheelPreload(Ref<Common::IShadowPreloadAssetsController> preloader,
                         Ref<Common::ISegmentationProvider> flags, Ref<Common::IRepository<Common::PlayerData>> player)
      : _preloader(std::move(preloader)), _flags(std::move(flags)), _player(std::move(player)) {}

 private:
  // The checks and the loading are left to Running, so there is nothing to prepare.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    // The comparison below includes this level, so a player at 8 gets no preload and a player at 9
    // is the first who can.
    constexpr Common::MainMapLevelNumber kLastLevelWithout(8);
    auto player = _player->Get();
    if (Common::GetLatestLevel(*player, *player) <= kLastLevelWithout) co_return;
    // The same feature that the main controller asks for before it offers the paid wheel. The two
    // checks have to agree, or a popup is loaded that is not offered, or an offer waits for a
    // popup that was not loaded here.
    if (!_flags->IsActiveFeature(Common::FeaturesID::SuperLuckyWheel)) co_return;
    co_await _preloader->PreloadAsset(LuckyWheelConsts::SuperLuckyWheelPopup, token);
  }
  Ref<Common::IShadowPreloadAssetsController> _preloader;
  Ref<Common::ISegmentationProvider> _flags;
  Ref<Common::IRepository<Common::PlayerData>> _player;
};

// Binds what the wheel needs on the map itself, apart from the popups' views, which
// InstallLuckyWheel registers.
void BindWheelsOnMap(Container& container) {
  using namespace Features::Map;
  Engine::RegisterComponents<Views::LuckyWheel::LuckyWheelView, Views::LuckyWheel::LuckyWheelOpeningAnimationView>();
  Common::Ecs::Installer::BindEcsSystems<InitializeLuckyWheelsSystem, CreateLuckyWheelsViewSystem,
                                         UpdateLuckyWheelsViewSystem, CloseLuckyWheelsViewSystem,
                                         OpenLuckyWheelsViewSystem, OpeningLuckyWheelsViewSystem,
                                         PositionLuckyWheelsViewSystem, CleanupLuckyWheelsViewSystem>(container);
  container.Bind<LuckyWheelStartAnimationController>();
  // Both preloading controllers join the map's entry under names of their own.
  container.Bind<LuckyWheelPopupPools>().Joins<MapEntry>("LuckyWheelPopupPools");
  container.Bind<SuperLuckyWheelPreload>().Joins<MapEntry>("SuperLuckyWheelPreload");
}
}  // namespace

void InstallLuckyWheel(Container& container) {
  using Common::IOptionsRegistrator;
  using Payload = RequestLuckyWheelStatePayload;
  Engine::RegisterComponents<LuckyWheelPopupView, LuckyWheelSpinWheelAnimator, LuckyWheelEdgeView,
                             LuckyWheelEdgeRewardsHolderView, SuperLuckyWheelView, SuperLuckyWheelSpinWheelAnimator,
                             SuperLuckyWheelEdgeView>();
  BindWheelsOnMap(container);

  // The free wheel has a provider of its own because it falls back to GetDefaultWheel. The paid
  // wheel takes the plain provider, as there is no built-in wheel for it.
  container.Bind<LuckyWheelConfigProvider>().As<IOptionsRegistrator>().Single();
  container.Bind<Common::SegmentedOptionProvider<Common::SuperLuckyWheelConfigData>>()
      .As<IOptionsRegistrator>()
      .Single();
  // Shared, because it remembers the last valid wheels. A second instance would begin with the
  // default again and could disagree with the first.
  container.Bind<LuckyWheelConfigs>().Single();
  // Not shared, because it holds the wheel it was last given and the winning wedge. One instance
  // for two wheels would mix up their draws.
  container.Bind<LuckyWheelRewardsController>().Transient();
  container.Bind<LuckyWheelAnalytics>().Single();
  container.Bind<SuperLuckyWheelDownload>().Single();
  // The controllers of the free wheel and of the visit keep one visit's data in their fields, so
  // they are not bound as Single.
  container.Bind<LuckyWheelCommonController>();
  container.Bind<SuperLuckyWheelController>();
  container.Bind<LuckyWheelMainController>();
  container.Bind<LuckyWheelStateImplementation>().As<LuckyWheelState>();

  // Gives only the canvas and leaves the source to the payload's default.
  Hub::JoinMapChain<LuckyWheelState>(container, "BonusLuckyWheel",
                                     [](auto& arrival) { return Payload{arrival.Canvas}; });
  // The Map source matters later: for it, ChargeWheel marks the wheel of the player's latest crop
  // as played. This join also passes on the position of the latest level.
  Hub::JoinMapChain<LuckyWheelState>(container, "MapLuckyWheel", [](auto& arrival) {
    return Payload{arrival.Canvas, LuckyWheelRequestSource::Map, arrival.LatestLevelPosition};
  });
  // In the store, the wheel opens on the node that the visitor's request names, and the source is
  // again the default.
  Store::JoinStoreChain<LuckyWheelState>(container, "LuckyWheelState",
                                         [](auto& visit) { return Payload{visit.Request.TargetTransform}; });
}

}  // namespace Features::LuckyWheel
