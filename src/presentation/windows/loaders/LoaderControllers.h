/*
 * Declares the controllers that show a loader for a while: one places a loader under a given node,
 * one adds a background to it, and two open a loader window on the overlay canvas. Dependencies
 * come through the constructor, what to show comes with OnInitialize. The view and child fields
 * are empty until then, so Running, RunningForResult and OnStop rely on it having finished.
 */
#pragma once
#include "base/Container.h"
#include "framework/states/State.h"
#include "presentation/flows/CommonRequests.h"
#include "presentation/flows/Loader.h"
#include "presentation/windows/loaders/LoaderViews.h"

namespace Common {
class BackgroundAtCustomPlaceController;
struct IAssetProvider;

/// Shows any loader below a node.
class ElasticLoaderControllerImplementation : public ElasticLoaderController {
 public:
  explicit ElasticLoaderControllerImplementation(Ref<IAssetProvider> assets) : _assets(std::move(assets)) {}

 protected:
  Task<> OnInitialize(ElasticLoaderPayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Ref<IAssetProvider> _assets;
  // Keeps hold of the view as a component, since the plain pointer below owns nothing. Both are
  // set together in OnInitialize.
  Ref<Engine::Component> _view;
  IElasticLoaderView* _elasticLoaderView = nullptr;  // the same
};

struct ElasticLoaderWithBackgroundPayload {
  // Parent of the background and the loader alike.
  Engine::Link<Engine::Node> TargetTransform;
  std::string LoadingText;
};
/// The usual loader over the dark background.
class ElasticLoaderWithBackgroundController : public Controller<ElasticLoaderWithBackgroundPayload> {
 public:
  ElasticLoaderWithBackgroundController(Factory<BackgroundAtCustomPlaceController> background,
                                        Factory<ElasticLoaderController> loader)
      : _backgroundFactory(std::move(background)), _loaderFactory(std::move(loader)) {}

 protected:
  Task<> OnInitialize(ElasticLoaderWithBackgroundPayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Factory<BackgroundAtCustomPlaceController> _backgroundFactory;
  Factory<ElasticLoaderController> _loaderFactory;
  // Made from the factories in OnInitialize, then initialized, run and stopped side by side.
  Ref<BackgroundAtCustomPlaceController> _background;
  Ref<ElasticLoaderController> _loader;
};

/// A loader window: there when it is initialized, gone when it has been executed.
class LoaderController : public Controller<LoaderType> {
 public:
  LoaderController(Ref<IAssetProvider> assets, Ref<IOverlayCanvas> canvas)
      : _assets(std::move(assets)), _canvas(std::move(canvas)) {}

 protected:
  Task<> OnInitialize(LoaderType type, CancellationToken token) override;
  // Only hides the window, so the caller does its work between initializing and executing.
  Task<> Running(CancellationToken token) override;

 private:
  Ref<IAssetProvider> _assets;
  Ref<IOverlayCanvas> _canvas;
  Ref<LoaderView> _loaderView;
};

/// The same while a task runs; what that says decides where to go.
class LoaderState : public State<RequestLoaderStateEvent> {
 public:
  LoaderState(Ref<IAssetProvider> assets, Ref<IOverlayCanvas> canvas)
      : _assets(std::move(assets)), _canvas(std::move(canvas)) {}

 protected:
  Task<> OnInitialize(RequestLoaderStateEvent request, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Ref<IAssetProvider> _assets;
  Ref<IOverlayCanvas> _canvas;
  Ref<LoaderView> _loaderView;
  // Optional because the request arrives with OnInitialize; it is kept for its task and the two
  // ways on, which are needed later.
  std::optional<RequestLoaderStateEvent> _requestLoaderStateEvent;
};

}  // namespace Common
