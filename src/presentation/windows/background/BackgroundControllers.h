/*
 * Declares the dark background and the controllers that put it behind popups.
 * BackgroundAtCustomPlaceController does the work for a given node, and
 * BackgroundControllerImplementation creates one as its child for the screen's background canvas.
 * BackgroundPool stands apart from both: it loads the same template and holds a pool reference for
 * as long as its result lives.
 */
#pragma once
#include "assets/pools/PrefabsPool.h"
#include "base/Container.h"
#include "presentation/flows/Background.h"
#include "presentation/windows/UIWindow.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Common {
struct IAssetProvider;

/// The dark background of popups.
class BackgroundView : public UIWindow {
 public:
  // Both the controller and BackgroundPool load by this key, so what is kept ready is the template
  // that popups ask for.
  static constexpr auto TemplateKey = "BlackBackgroundPopup";
  static void Describe(Fields<BackgroundView>& f) { f.Base<UIWindow>(); }
};

/// Darkens the node that it is started with, above its other children, while it runs. When that fails, what is shown
/// there goes on without.
class BackgroundAtCustomPlaceController : public Controller<Engine::Link<Engine::Node>> {
 public:
  BackgroundAtCustomPlaceController(Ref<IAssetProvider> assetProvider, Ref<PrefabsPool<BackgroundView>> pool)
      : _assetProvider(std::move(assetProvider)), _backgroundViewPool(std::move(pool)) {}

  // Read in OnStop, so it can be changed until then. When false, stopping doesn't wait for the
  // background to be hidden.
  bool IsAwaitingAnimationOnStop = true;

 protected:
  Task<> OnInitialize(Engine::Link<Engine::Node> target, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  // Throws when loading fails or is cancelled; OnInitialize sorts out which of the two is passed
  // on.
  Task<> MakeView(Engine::Link<Engine::Node> target, CancellationToken token);

  Ref<IAssetProvider> _assetProvider;
  Ref<PrefabsPool<BackgroundView>> _backgroundViewPool;
  // Stays empty after a failed load, and Running and OnStop then do nothing.
  Ref<BackgroundView> _backgroundView;
};

/// Darkens the background canvas of the screen: what machines show behind marked states.
class BackgroundControllerImplementation : public BackgroundController {
 public:
  BackgroundControllerImplementation(Ref<IBackgroundCanvasViewModel> canvas,
                                     Factory<BackgroundAtCustomPlaceController> show)
      : _backgroundCanvasViewModel(std::move(canvas)), _backgroundShowController(std::move(show)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<IBackgroundCanvasViewModel> _backgroundCanvasViewModel;
  Factory<BackgroundAtCustomPlaceController> _backgroundShowController;
  // Created in OnInitialize, which has to come before Running.
  Ref<BackgroundAtCustomPlaceController> _backController;
};

// Holds a background in readiness, so that a popup needn't wait for the first load.
class BackgroundPool : public Object, public IBackgroundPool {
 public:
  BackgroundPool(Factory<IAssetProvider> assets, Ref<PrefabsPool<BackgroundView>> pool)
      : _assets(std::move(assets)), _pool(std::move(pool)) {}
  Task<Ref<IDisposable>> KeepReady(CancellationToken token) override;

 private:
  // A factory, because each KeepReady takes a provider of its own and ties it to the result it
  // returns.
  Factory<IAssetProvider> _assets;
  Ref<PrefabsPool<BackgroundView>> _pool;
};

}  // namespace Common
