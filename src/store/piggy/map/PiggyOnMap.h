#pragma once
#include "common/lifecycle/ITickerProvider.h"
#include "presentation/windows/OpensViews.h"
#include "store/piggy/api/PiggyAssetsFacade.h"
#include "store/piggy/api/PiggyDoors.h"
#include "store/piggy/service/PiggyAnalytics.h"
#include "store/piggy/views/PiggyFigures.h"

namespace Features::Piggy {

/// How states and lessons reach the figure on the map. Without a figure its operations do nothing.
class PiggyOnMapViewModel : public Object {
 public:
  bool HasView() const { return bool(_view); }
  /// The spot that the figure stands on. Only while there is a figure.
  Engine::Node& HolderTransform() const { return *_view->Owner().Parent(); }

  /// Serves the view until the result is disposed.
  [[nodiscard]] Ref<IDisposable> SetView(PiggyOnMapView& view);
  void SetHolderTransformAndSetupScale(Engine::Node& holder);
  void Initialize(PiggyOnMapState state, bool isAnimationRandom);
  Task<> RunSlimToFatAnimation(CancellationToken token);

 private:
  Engine::Link<PiggyOnMapView> _view;
};

/// Puts the figure on its spot, where it falls asleep and wakes with the piggy. A tap asks the hub for the popup.
class PiggyOnMapControllerImplementation : public PiggyOnMapController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<IPiggyFacade> Facade;
    Ref<IPiggyProgress> Progress;
    Ref<PiggyAssetsFacade> Downloads;
    Ref<PiggyAnalytics> Analytics;
    Ref<PiggyOnMapViewModel> ViewModel;
    Ref<Common::ITickerProvider> Ticker;
  };
  explicit PiggyOnMapControllerImplementation(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(Engine::Link<Engine::Node> spot, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;
  void OnTick();

  Needs _use;
  Engine::Link<PiggyOnMapView> _view;
};

/// Keeps the templates of figure and popup loaded while the map is shown, so that both are there at once.
class PiggyPrewarmController : public Controller<>, public Common::OpensViews {
 public:
  PiggyPrewarmController(Ref<IPiggyFacade> facade, Ref<PiggyAssetsFacade> downloads)
      : _facade(std::move(facade)), _downloads(std::move(downloads)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

  Ref<IPiggyFacade> _facade;
  Ref<PiggyAssetsFacade> _downloads;
};

/// Downloads the piggy's bundle in the background when the map is shown.
class PiggyAssetsPreload : public Controller<> {
 public:
  explicit PiggyAssetsPreload(Ref<PiggyAssetsFacade> downloads) : _downloads(std::move(downloads)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

  Ref<PiggyAssetsFacade> _downloads;
};

}  // namespace Features::Piggy
