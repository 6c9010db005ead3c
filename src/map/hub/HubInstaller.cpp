/*
 * Binds the hub's states, controllers and services in the container, and joins its rows to the map
 * chain and to the map's entry. InstallMapHub is the way in; the classes above it are local and
 * are reached through the interface or list they are bound to. A chain row names a state and,
 * where the state needs a request, a function that makes one from the arrival. Those functions run
 * later than the installation, so they look up what they need only then.
 */
#include "map/hub/HubInstaller.h"

#include "framework/states/ManyStatesAFrame.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/hub/ChangeLevelState.h"
#include "map/hub/CoreMapStateImplementation.h"
#include "map/hub/MapMenuState.h"
#include "map/hub/UnlockCropState.h"
#include "map/hub/api/GiftCouponBonusEventSender.h"
#include "map/hub/api/GiftCouponPopupView.h"
#include "map/hub/api/MapDecorators.h"
#include "map/hub/api/OutOfCreditsEvent.h"
#include "map/scene/api/MapEntry.h"
#include "store/offers/api/InAppTriggerNotifier.h"

namespace Features::Hub {
namespace {

/// Most of its chain has nothing to show, and the player can touch the map only after it.
class MapStateMachineImplementation : public Common::MapStateMachine, public ManyStatesAFrame {
 public:
  struct Needs {
    Factory<Common::BackgroundStateMachineDecorator> Background;
    Factory<LoggerStateMachineDecorator> Log;
    Factory<Common::BackButtonStateMachineDecorator> BackButton;
    Joined<MapDecorators> Others;
  };
  // The order of the calls is the order of decoration: background, log and back button, then the
  // joined ones as their list has them. The bundle is used up here and not kept.
  explicit MapStateMachineImplementation(Needs needs) {
    Decorate(needs.Background);
    Decorate(needs.Log);
    Decorate(needs.BackButton);
    for (auto& decorator : needs.Others) Decorate(decorator);
  }
};

/// Sends the events that belong to entering the map.
class MapEventSenderController : public Controller<> {
 public:
  MapEventSenderController(Ref<OutOfCreditsEvent> outOfCredits, Factory<Harvest::HarvestEventSenderController> harvest)
      : _outOfCredits(std::move(outOfCredits)), _harvest(std::move(harvest)) {}

 private:
  // Credits are reported while the controller initializes, so before the harvest's sender is
  // started in Running.
  Task<> OnInitialize(CancellationToken) override {
    _outOfCredits->TrySendEvent();
    return {};
  }
  // Awaits the harvest's sender, so this controller runs for as long as that one does.
  Task<> Running(CancellationToken token) override { co_await Children().Run(_harvest, {}, {.Token = token}); }

  Ref<OutOfCreditsEvent> _outOfCredits;
  Factory<Harvest::HarvestEventSenderController> _harvest;
};

/// Keeps the popup of a finished crop loaded, from the map's loading on.
class UnlockCropPrefabPoolController : public Controller<>, public Common::OpensViews {
 public:
  UnlockCropPrefabPoolController(Ref<PlayerRepository> player, Ref<CropRepository> crops)
      : _player(std::move(player)), _crops(std::move(crops)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override {
    // Asked once, when the map is entered: without a finished crop to show, the popup's template
    // isn't loaded at all.
    if (!IsCropUnlockPopupDue(*_crops->Get(), *_player->Get())) co_return;
    // The result is dropped on purpose, as the aim is only to have the template loaded. Because it
    // is awaited, initialization lasts until the loading is over.
    co_await Assets().LoadAsync<UnlockCropPopupView>(UnlockCropPopupView::TemplateKey, token);
  }
  Task<> Running(CancellationToken) override { return {}; }

  Ref<PlayerRepository> _player;
  Ref<CropRepository> _crops;
};

void JoinOwnRows(Container& container) {
  // A function instead of the object: MapPlaces is bound as transient, so each call gets a new
  // one, and nothing is resolved while bindings are still being added. The container is captured
  // by reference and has to outlive the rows.
  auto places = [&container] { return container.Resolve<MapPlaces>(); };
  // Without a function, as this state takes no request.
  JoinMapChain<Common::CoreMapState>(container, "CoreMapState");
  JoinMapChain<LevelProposal::LevelProposalChoiceState>(container, "LevelProposalChoiceState", [places](auto& arrival) {
    return places()->GetLevelProposal(arrival.Payload->CropLevelIndex, true).Copy();
  });
  JoinMapChain<PlayerMarkerState>(container, "PlayerMarkerState", [places](auto& arrival) {
    return places()->GetLevelProposal(arrival.Payload->CropLevelIndex, false);
  });
  // The payload is dereferenced here, so an arrival at this state has to carry one; the row below
  // merely hands its payload on.
  JoinMapChain<UnlockCropState>(container, "UnlockCropState",
                                [places](auto& arrival) { return places()->GetCropUnlockRequest(*arrival.Payload); });
  JoinMapChain<FinishLevelMapState>(container, "FinishLevelMapState", [](auto& arrival) { return arrival.Payload; });
  // No button led to the store on this way, so the source is undefined. The hub's own way there
  // names the credits button instead.
  JoinMapChain<Common::StoreRootState>(container, "StoreRootState", [](auto& arrival) {
    return Common::RequestStoreStateEvent(Common::PurchaseSourceType::UNDEFINED, arrival.Canvas);
  });
}
}  // namespace

// A type bound with As is found by that interface, and one bound with Joins through its list.
// Single gives everyone the same object, Transient a new one for each request.
void InstallMapHub(Container& container) {
  Engine::RegisterComponents<UnlockCropPopupView, MapCompletedPopupView, GiftCouponPopupView>();

  container.Bind<MapStateMachineImplementation>().As<Common::MapStateMachine>();
  container.Bind<RootMapStateMachineStackBuilder>().As<Common::IMapInitializeStateMachineStack>().Transient();
  container.Bind<MapPlaces>().Transient();
  JoinOwnRows(container);

  // The chain's row names this state by its interface, so the binding needs the As to be found.
  // The same holds for PlayerMarkerState below.
  container.Bind<CoreMapStateImplementation>().As<Common::CoreMapState>();
  container.Bind<MapMenuState>();
  container.Bind<QuitQuestion>().Transient();
  container.Bind<QuitQuestionState>();
  container.Bind<QuitState>();
  container.Bind<ChangeLevelState>();
  container.Bind<FinishLevelMapState>();
  container.Bind<PlayerMarkerStateImplementation>().As<PlayerMarkerState>();
  container.Bind<PlayerMarkerAndLevelProposalStateImplementation>().As<Common::PlayerMarkerAndLevelProposalState>();

  // One object for all: the hub checks and listens to this notifier, and a request made on another
  // instance wouldn't reach it.
  container.Bind<MapResumeNotifier>().As<Common::IBootstrapInitialize>().Single();
  container.Bind<MapResumeState>();
  container.Bind<CoreMapResumeStateMachine>();

  container.Bind<UnlockCropState>();
  container.Bind<MapCompletedController>();
  // The row's name is a string of its own, so renaming the class leaves it as it is. The same goes
  // for the event sender's row below.
  container.Bind<UnlockCropPrefabPoolController>().Joins<Map::MapEntry>("UnlockCropPrefabPoolController");

  container.Bind<OutOfCreditsEvent>().Single();
  container.Bind<MapEventSenderController>().Joins<Map::MapEntry>("MapEventSenderController");
  container.Bind<GiftCouponBonusEventSenderController>();
  container.Bind<Offers::InAppTriggerNotifier>().Single();
}

}  // namespace Features::Hub
