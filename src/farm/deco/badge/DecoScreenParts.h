#pragma once
#include "common/flags/IUserOnlineStatusProvider.h"
#include "farm/deco/api/DecoCurrencyMeter.h"
#include "farm/deco/badge/DecoCollectionBadgeNotificationService.h"
#include "farm/deco/service/DecoPrizes.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"
#include "farm/season/api/FarmCanvas.h"
#include "farm/season/api/FarmScreen.h"
#include "framework/states/RootStateSwitcherNotifier.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/farm/requests/ErrorPopup.h"
#include "tutorials/core/TargetedPrompt.h"
#include "tutorials/map/api/MapTutorials.h"

// What the deco store adds to the map and to the farm.

namespace Features::Deco {

/// Asks for the store or the exchange when the event has ended. It asks once for each visit to a screen: a player who
/// gives up there isn't led back at once.
class DecoStoreEndEventTracker : public Object {
 public:
  struct Needs {
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreObserver> Requests;
    Ref<StoreStateRepository> State;
    Ref<DecoPrizes> Prizes;
    Ref<RootStateSwitcherNotifier> Screens;
  };
  explicit DecoStoreEndEventTracker(Needs needs);
  void Check();

 private:
  Needs _use;
  std::optional<DecoStoreFeatureStatus> _answered;  // on this screen
  Subscription _switches;
};

/// Opens the store from the idle map or the idle farm.
class DecoHubPart : public Hub::HubPart {
 public:
  struct Needs {
    Ref<IDecoStoreFeature> Store;
    Ref<DecoStoreObserver> Requests;
    Ref<DecoStoreEndEventTracker> Tracker;
    Ref<DecoCollectionBadgeNotificationService> Notifications;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Factory<DecoStoreRootState> Root;
    Factory<DecoStoreExchangePrizeCollectionState> Exchange;
    Factory<Farm::ErrorPopupControllerWithResult> NoConnection;
  };
  explicit DecoHubPart(Needs needs) : _use(std::move(needs)) {}

  void Subscribe() override;
  void Launch() override;

 protected:
  Needs _use;

 private:
  void OnOpenRequested(bool showNoInternetPopup);
  Task<> ShowNoInternetPopup();
};
class DecoMapHubPart : public DecoHubPart {
 public:
  explicit DecoMapHubPart(Needs needs) : DecoHubPart(std::move(needs)) {}
  void OnRun() override { _use.Notifications->TryShowTooltipOnMap(); }
};
class DecoFarmHubPart : public DecoHubPart {
 public:
  explicit DecoFarmHubPart(Needs needs) : DecoHubPart(std::move(needs)) {}
  void OnRun() override { _use.Notifications->TryShowTooltipOnFarm(); }
};

/// Opens the store for the lesson on the map, which waits for that.
class DecoLessonAnswer : public Hub::HubPart {
 public:
  DecoLessonAnswer(Ref<DecoStoreObserver> requests, Factory<DecoStoreRootState> store)
      : _requests(std::move(requests)), _store(std::move(store)) {}
  void OnInitialize() override {
    Listen(_requests->OpenRequested,
           [this](bool) { Complete(StateMachineTools::GoTo(_store).IgnoreInHistory().WithPayload(Canvas())); });
  }

 private:
  Ref<DecoStoreObserver> _requests;
  Factory<DecoStoreRootState> _store;
};

class MapDecoMeter : public Controller<> {
 public:
  MapDecoMeter(Ref<Map::Views::MapCanvas> canvas, Factory<DecoCurrencyMeterController> meter)
      : _canvas(std::move(canvas)), _meter(std::move(meter)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    co_await Children().Run(_meter, {true, _canvas->DecoCurrencyMeterRoot}, {.Token = token});
  }
  Ref<Map::Views::MapCanvas> _canvas;
  Factory<DecoCurrencyMeterController> _meter;
};

/// The farm's meter, and the report of the first way there with a bought decoration.
class FarmDecoMeter : public Controller<> {
 public:
  struct Needs {
    Ref<Farm::FarmCanvas> Canvas;
    Factory<DecoCurrencyMeterController> Meter;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<DecoCollectionAnalytics> Analytics;
  };
  explicit FarmDecoMeter(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    if (_use.Tutorials->ShouldShowDecoStoreIntroInFarm())
      _use.Analytics->SendTutorialImpression(DecoCollectionEventNames::MoveToFarmTutorial);
    if (_use.Canvas->DecoCurrencyMeterRoot)
      co_await Children().Run(_use.Meter, {true, _use.Canvas->DecoCurrencyMeterRoot}, {.Token = token});
  }
  Needs _use;
};

}  // namespace Features::Deco
