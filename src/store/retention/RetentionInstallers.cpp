/*
 * Binds the retention features into the container and ties them to the moments when they run.
 * Daily goodies, recognition and what's-new join the map's chain, the daily streak joins the start
 * of the services, and rate-us joins nothing and waits to be asked for. The three small classes
 * serve daily goodies alone: two of them read GiftsSwitch before they act, and the third turns an
 * event on the hub into the board's state.
 */
#include "store/retention/RetentionInstallers.h"

#include "base/Cancellation.h"
#include "base/Container.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/options/Options.h"
#include "engine/scene/ComponentType.h"
#include "framework/controllers/ControllerEvent.h"
#include "framework/states/StackedControllerInfo.h"
#include "framework/states/StateMachineTools.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"
#include "map/scene/api/MapEntry.h"
#include "session/login/api/ServicesStart.h"
#include "store/retention/api/DailyGoodiesEvent.h"
#include "store/retention/api/GiftsSwitch.h"
#include "store/retention/api/RateUs.h"
#include "store/retention/goodies/DailyGoodiesAnalytics.h"
#include "store/retention/goodies/DailyGoodiesConfigs.h"
#include "store/retention/goodies/DailyGoodiesController.h"
#include "store/retention/goodies/DailyGoodiesCrateView.h"
#include "store/retention/goodies/DailyGoodiesMainPopupView.h"
#include "store/retention/goodies/DailyGoodiesMainPopupWeeksPartView.h"
#include "store/retention/goodies/DailyGoodiesRewardsController.h"
#include "store/retention/goodies/DailyGoodiesState.h"
#include "store/retention/rate-us/RateUsAnalytics.h"
#include "store/retention/rate-us/RateUsControllerImplementation.h"
#include "store/retention/rate-us/RateUsPopupController.h"
#include "store/retention/rate-us/RateUsViews.h"
#include "store/retention/recognition/RecognitionFacade.h"
#include "store/retention/recognition/RecognitionState.h"
#include "store/retention/streak/DailyStreakController.h"
#include "store/retention/whats-new/WhatsNewPopupState.h"

namespace Features {

using Common::IOptionsRegistrator;
using Common::SegmentedOptionProvider;

namespace {
/// The board's row, in the map's chain and in the one after the background.
class DailyGoodiesEntry : public Hub::IMapChainEntry {
 public:
  DailyGoodiesEntry(Ref<GiftsSwitch> gifts, Factory<DailyGoodies::DailyGoodiesState> state)
      : _gifts(std::move(gifts)), _state(std::move(state)) {}
  StackEntry Make(const Hub::MapArrival&) override {
    // The switch is read at each call, so it may change between two arrivals at the map. An empty
    // entry means that there is no state to open.
    if (!_gifts->IsOn) return {};
    return StateMachineTools::GoTo(_state, "").WithoutPayload();
  }

 private:
  Ref<GiftsSwitch> _gifts;
  Factory<DailyGoodies::DailyGoodiesState> _state;
};

class DailyGoodiesHubPart : public Hub::HubPart {
 public:
  explicit DailyGoodiesHubPart(Factory<DailyGoodies::DailyGoodiesState> state) : _state(std::move(state)) {}
  bool HandleEvent(const ControllerEvent& event) override {
    // False leaves other events to other handlers. Unlike DailyGoodiesEntry, this part reads no
    // switch, so whoever raises the event decides that the board opens.
    if (!event.As<Common::DailyGoodiesEvent>()) return false;
    Complete(StateMachineTools::GoTo(_state).WithoutPayload());
    return true;
  }

 private:
  Factory<DailyGoodies::DailyGoodiesState> _state;
};

/// Draws the board's gifts anew at each entry to the map.
class DailyGoodiesUpdateController : public Map::SingleTimeActionBaseController {
 public:
  DailyGoodiesUpdateController(Ref<GiftsSwitch> gifts, Lazy<DailyGoodies::DailyGoodiesController> goodies)
      : _gifts(std::move(gifts)), _goodies(std::move(goodies)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken) override {
    // The Lazy is touched only while the switch is on; with it off, this class doesn't cause the
    // controller to be created.
    if (_gifts->IsOn) _goodies->UpdateConfigs();
    return {};
  }
  Ref<GiftsSwitch> _gifts;
  Lazy<DailyGoodies::DailyGoodiesController> _goodies;
};
}  // namespace

void InstallDailyGoodies(Container& container) {
  using namespace DailyGoodies;
  Engine::RegisterComponents<DailyGoodiesMainPopupView, DailyGoodiesMainPopupWeeksPartView, DailyGoodiesWeekNumberView,
                             DailyGoodiesCrateView, DailyGoodiesCollectedRewardsView>();
  // The three configs share one interface, so code that gathers option registrators finds them
  // without knowing their types.
  container.Bind<SegmentedOptionProvider<DailyGoodiesConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<BareArrayProvider<DailyGoodiesLevelCostConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<BareArrayProvider<DailyGoodiesMultiplierConfigData>>().As<IOptionsRegistrator>().Single();
  // Bound by its interface, which is what lets the tests give the controller gifts of their own.
  container.Bind<DailyGoodiesRewardsController>().As<IDailyGoodiesRewardsController>().Single();
  container.Bind<DailyGoodiesController>().Single();
  container.Bind<DailyGoodiesAnalytics>().Single();
  // This ties UpdateConfigs to the entry to the map; neither the chain entry nor the hub part
  // calls it.
  container.Bind<DailyGoodiesUpdateController>().Joins<Map::MapEntryUpdates>();
  container.Bind<DailyGoodiesState>();
  // One class serves both chains, so the switch is checked in the same way in each.
  container.Bind<DailyGoodiesEntry>()
      .Transient()
      .Joins<Hub::MapChain>("DailyGoodiesState")
      .Joins<Hub::MapResumeChain>("DailyGoodiesState");
  container.Bind<DailyGoodiesHubPart>().Transient().Joins<Hub::MapHub>();
}

void InstallDailyStreak(Container& container) {
  using Common::DailyStreak::DailyStreakController;
  container.Bind<DailyStreakController>().Single();
  // InitializeDailyStreak is a plain call without waiting, so the lambda has no use for the token.
  Common::JoinServicesStart<DailyStreakController>(
      container, "DailyStreak",
      [](DailyStreakController& streak, CancellationToken) { streak.InitializeDailyStreak(); });
}

void InstallRateUs(Container& container) {
  using namespace RateUs;
  Engine::RegisterComponents<RateUsRootView, RateUsMainPopupView, RateUsFeedbackPopupView>();
  // Bound by its base, so that callers need to know only RateUsController. The popup is in no
  // chain and no hub: it opens when other code asks for it.
  container.Bind<RateUsControllerImplementation>().As<RateUsController>();
  container.Bind<RateUsPopupController>();
  container.Bind<RateUsAnalytics>().Transient();
}

void InstallRecognition(Container& container) {
  using namespace Recognition;
  Engine::RegisterComponents<RecognitionPopupView>();
  container.Bind<SegmentedOptionProvider<RecognitionConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<RecognitionFacade>().Single();
  container.Bind<RecognitionState>();
  // No class like DailyGoodiesEntry is needed, as this installer adds no switch. The lambda picks
  // from the arrival the canvas that the state is given.
  Hub::JoinMapChain<RecognitionState>(container, "RecognitionState", [](auto& arrival) { return arrival.Canvas; });
}

void InstallWhatsNew(Container& container) {
  using namespace WhatsNew;
  Engine::RegisterComponents<WhatsNewPopupView>();
  container.Bind<SegmentedOptionProvider<WhatsNewConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<WhatsNewPopupState>();
  // Joined like recognition, with the arrival's canvas for the popup.
  Hub::JoinMapChain<WhatsNewPopupState>(container, "WhatsNewPopupState", [](auto& arrival) { return arrival.Canvas; });
}

}  // namespace Features
