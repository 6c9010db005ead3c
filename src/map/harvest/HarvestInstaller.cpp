/*
 * Binds the harvest feature into the container and defines the small classes that tie it to the
 * map. A tap travels from the button to the canvas's OnHarvestClick, from there to the hub part,
 * and on to the popup state if the harvest is ready. Services bound as Single are shared, which is
 * how the timer, the dispatcher and the button's view model link the controllers with the map
 * systems.
 */
#include "map/harvest/HarvestInstaller.h"

#include "common/startup/Initialize.h"
#include "framework/systems/EcsInstaller.h"
#include "map/harvest/HarvestCollectStateImplementation.h"
#include "map/harvest/HarvestEventSenderControllerImplementation.h"
#include "map/harvest/HarvestPopupStateImplementation.h"
#include "map/harvest/HarvestSequenceSystems.h"
#include "map/harvest/HarvestYieldSystems.h"
#include "map/hub/api/HubPart.h"
#include "map/scene/api/MapEntry.h"
#include "store/purchase/api/IPurchaseConsumeHandler.h"

namespace Features::Harvest {
namespace {

// Fills the shared duration data from its asset at startup.
class HarvestDurationLoader : public Object, public Common::IBaseInitialize {
 public:
  HarvestDurationLoader(Ref<HarvestDurationData> durations, Ref<Common::IAssetProvider> assets)
      : _durations(std::move(durations)), _assets(std::move(assets)) {}
  Task<> Initialize() override {
    // The loaded values are copied into the existing object, not swapped in by pointer, so whoever
    // already holds the shared data sees them too. Until the load ends, holders see default
    // values.
    auto loaded = co_await _assets->LoadAsync<HarvestDurationData>("HarvestDurationConfig");
    *_durations = *loaded;
  }

 private:
  Ref<HarvestDurationData> _durations;
  Ref<Common::IAssetProvider> _assets;
};

/// Puts the button on the map's canvas.
class HarvestButtonController : public Controller<>, public Common::OpensViews {
 public:
  HarvestButtonController(Ref<Map::Views::MapCanvas> canvas, Ref<HarvestAreaViewModel> area)
      : _canvas(std::move(canvas)), _area(std::move(area)) {}

 private:
  // The button is published to the shared view model before its clicks are listened to. The click
  // is only passed on to the canvas, so this controller needs to know nothing of popups or timers.
  Task<> OnInitialize(CancellationToken token) override {
    auto button = co_await OpenView<HarvestButtonView>("HarvestButton", _canvas->HarvestArea, token);
    _area->Button = *button;
    Listen(button->HarvestButtonClicked, [this] { _canvas->OnHarvestClick(); });
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<Map::Views::MapCanvas> _canvas;
  Ref<HarvestAreaViewModel> _area;
};

/// Keeps both popups loaded while the map is shown.
class HarvestPopupPools : public Controller<>, public Common::OpensViews {
  Task<> OnInitialize(CancellationToken token) override {
    co_await Assets().LoadAsync<RegularHarvestPopupView>(HarvestPopupStateImplementation::RegularPopupName, token);
    co_await Assets().LoadAsync<DailyHarvestPopupView>(HarvestPopupStateImplementation::DailyPopupName, token);
  }
  Task<> Running(CancellationToken) override { return {}; }
};

// Turns a tap on the map's harvest area into the popup flow.
class HarvestHubPart : public Hub::HubPart {
 public:
  HarvestHubPart(Ref<Map::Views::MapCanvas> canvas, Ref<IHarvestTimerController> timer,
                 Factory<HarvestPopupState> popup)
      : _canvas(std::move(canvas)), _timer(std::move(timer)), _popup(std::move(popup)) {}
  void OnInitialize() override {
    Listen(_canvas->OnHarvestClick, [this] {
      if (!_timer->IsHarvestReady()) return;  // the button learns it a frame later
      // Completes the hub part with an instruction to enter the popup state; the payload tells the
      // popup which canvas it was called from.
      Complete(StateMachineTools::GoTo(_popup).WithPayload(Common::RequestHarvestPopupStateEvent(Canvas())));
    });
  }

 private:
  Ref<Map::Views::MapCanvas> _canvas;
  Ref<IHarvestTimerController> _timer;
  Factory<HarvestPopupState> _popup;
};

/// A purchase with turbo harvest begins with a harvest.
class TurboHarvestConsumeListener : public Object, public Payments::IRewardConsumeListener {
 public:
  explicit TurboHarvestConsumeListener(Lazy<IHarvestTimerController> timer) : _timer(std::move(timer)) {}
  // Called for consumed rewards of other kinds as well, which are ignored. Setting the timer ready
  // changes the same timer that HarvestHubPart asks before opening the popup.
  void NotifyAboutConsuming(Common::SkuId skuId) override {
    if (skuId == Common::SkuId::TurboHarvest) _timer->SetHarvestReady();
  }

 private:
  Lazy<IHarvestTimerController> _timer;
};

// Registers the map systems in groups: state checks, button views, the harvest sequence, and the
// flying particles and texts.
void BindHarvestSystems(Container& container) {
  using Common::Ecs::Installer::BindEcsSystems;
  using namespace Features::Map;
  BindEcsSystems<CheckHarvestReadySystem, CheckDailyHarvestReadySystem, CheckTurboHarvestActiveSystem,
                 UpdateHarvestTimeLeftSystem, UpdateDailyHarvestBonusSystem>(container);
  BindEcsSystems<UpdateHarvestButtonViewSystem, UpdateHarvestButtonViewStateSystem, UpdateTurboHarvestViewSystem,
                 UpdateHarvestButtonParticlesViewSystem, TurboHarvestVideoAdRewardViewSystem,
                 DoubleHarvestVideoAdRewardViewSystem>(container);
  // These pass work along through map components: the start system stores a request, the duration
  // system turns it into a duration and crop lists, and the animation and audio systems react to
  // those. Leaving one out silently stops the ones after it.
  BindEcsSystems<StartHarvestAnimationSystem, StartTurboHarvestVideoAdRewardAnimationSystem,
                 CalculateHarvestDurationSystem, SetHarvestAnimationReadyViewSystem,
                 PlayCurrentMapCropsHarvestAnimationViewSystem, PlayHarvestAudioViewSystem,
                 CleanUpRequestHarvestAnimationSystem, CleanUpTurboHarvestVideoAdRewardSystem>(container);
  BindEcsSystems<PlayOutOfScreenParticlesAnimationViewSystem, PlayHarvestCreditsTextAnimationViewSystem>(container);
}
}  // namespace

void InstallHarvest(Container& container) {
  Engine::RegisterComponents<HarvestButtonView, TurboHarvestView, HarvestButtonParticlesView, HarvestCreditsView,
                             HarvestOutsideScreenParticlesView, DoubleHarvestParticlesView>();
  Engine::RegisterComponents<RegularHarvestPopupView, DailyHarvestPopupView, HarvestPopupFruitsView,
                             TurboHarvestVideoAdView, DoubleHarvestVideoAdView>();
  BindHarvestSystems(container);

  // One instance bound up front. HarvestDurationLoader receives this very object and writes the
  // configuration into it.
  container.Bind(std::make_shared<HarvestDurationData>());
  container.Bind<HarvestDurationLoader>().As<Common::IBaseInitialize>().Transient();
  container.Bind<HarvestRewardsController>().As<IHarvestRewardsController>().Single();
  // One timer behind both interfaces, so a harvest made ready through either is seen through the
  // other.
  container.Bind<HarvestTimerController>().As<IHarvestTimerController, Common::IHarvestReadiness>().Single();
  container.Bind<TurboHarvestTimer>().As<ITurboHarvestTimer>().Single();
  container.Bind<TurboHarvestConsumeListener>().As<Payments::IRewardConsumeListener>().Single();
  container.Bind<IHarvestDispatcher>().Single();
  container.Bind<IHarvestNotifier>().Single();
  // Must be shared: HarvestButtonController writes the opened button into it for others to read.
  container.Bind<HarvestAreaViewModel>().Single();

  // Joined to the map entry, so the button and the popup pools come and go with the map and not
  // with the application.
  container.Bind<HarvestButtonController>().Joins<Map::MapEntry>("HarvestButtonController");
  container.Bind<HarvestPopupPools>().Joins<Map::MapEntry>("HarvestPopupPools");
  container.Bind<HarvestHubPart>().Transient().Joins<Hub::MapHub>();
  container.Bind<HarvestPopupStateImplementation>().As<HarvestPopupState>();
  container.Bind<HarvestCollectStateImplementation>().As<HarvestCollectState>();
  container.Bind<HarvestEventSenderControllerImplementation>().As<HarvestEventSenderController>();
}

// Binds the daily service and the multiplier repository, which the popup state, the collect state
// and HarvestRewardsController ask for. A container that resolves those types needs these bindings
// as well as InstallHarvest's.
void InstallDailyHarvest(Container& container) {
  container.Bind<FarmHarvestMultiplierRepository>().As<MultiplierRepository>().Single();
  container.Bind<DailyHarvestService>().As<IDailyHarvestService>().Single().Joins<Common::GameServices>("DailyHarvest");
  container.Bind<DailyHarvestAnalytics>().As<IDailyHarvestAnalytics>().Single();
}

}  // namespace Features::Harvest
