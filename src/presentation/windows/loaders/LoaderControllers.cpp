/*
 * Loads loader views, puts them under a node and plays their coming and going. What OnInitialize
 * creates is used without a check afterwards, so initializing has to finish first. The elastic
 * loaders come in Running and leave in OnStop; the window loaders already come while initializing,
 * through ShowLoader. LoaderState also waits for a task and turns its answer into the next step.
 */
#include "presentation/windows/loaders/LoaderControllers.h"

#include "assets/provider/IAssetProvider.h"
#include "base/WhenAll.h"
#include "framework/controllers/RunController.h"
#include "presentation/windows/background/BackgroundControllers.h"

namespace Common {

Task<> ElasticLoaderControllerImplementation::OnInitialize(ElasticLoaderPayload payload, CancellationToken token) {
  Resources().Attach(_assets);
  auto loader = co_await _assets->LoadAsync<IElasticLoaderView>(payload.PrefabKey, std::move(token));
  _elasticLoaderView = &loader.MakeUnder(*payload.TargetTransform);
  // IElasticLoaderView knows no node, so the cast reaches the component that has one; a view has
  // to be both.
  _view = Self(dynamic_cast<Engine::Component*>(_elasticLoaderView));
  Resources().AttachGameObject(_view->Owner());
  _elasticLoaderView->InitView(payload.LoadingText);
}
Task<> ElasticLoaderControllerImplementation::Running(CancellationToken token) {
  return _elasticLoaderView->Show(std::move(token));
}
// The empty token lets the hiding run even when the token given to Running is cancelled.
Task<> ElasticLoaderControllerImplementation::OnStop(bool) { return _elasticLoaderView->Hide({}); }

Task<> ElasticLoaderWithBackgroundController::OnInitialize(ElasticLoaderWithBackgroundPayload payload,
                                                           CancellationToken token) {
  _background = Children().Create(_backgroundFactory, "");
  _loader = Children().Create(_loaderFactory, "");
  auto loader = ElasticLoaderPayload::Default(payload.TargetTransform, payload.LoadingText);
  return WhenAll(TaskList(_background->Initialize(payload.TargetTransform, token), _loader->Initialize(loader, token)));
}
Task<> ElasticLoaderWithBackgroundController::Running(CancellationToken token) {
  return WhenAll(TaskList(_background->Execute(token), _loader->Execute(token)));
}
Task<> ElasticLoaderWithBackgroundController::OnStop(bool) {
  // Turns each stop into the plain Task that the list takes. The lambda captures nothing and holds
  // the child by value, so its tasks may outlast this function.
  auto stop = [](Ref<ControllerBase> child) -> Task<> { co_await TryStop(child); };
  return WhenAll(TaskList(stop(_background), stop(_loader)));
}

// The window, shown and attached to the controller that asked for it.
static Task<Ref<LoaderView>> ShowLoader(Ref<IAssetProvider> assets, LoaderType type, Ref<IOverlayCanvas> canvas,
                                        Ref<ControllerBase> owner, CancellationToken token) {
  owner->Resources().Attach(assets);
  auto loader = co_await assets->LoadAsync<LoaderView>(type.PrefabKey, token);
  auto view = Self(&loader.MakeUnder(*canvas->Transform()));
  // Attached before the next wait, so a cancel there leaves the node with its owner.
  owner->Resources().AttachGameObject(view->Owner());
  co_await NextFrame(token);
  co_await view->Show();
  co_return view;
}

Task<> LoaderController::OnInitialize(LoaderType type, CancellationToken token) {
  _loaderView = co_await ShowLoader(_assets, std::move(type), _canvas, Self(this), std::move(token));
}
Task<> LoaderController::Running(CancellationToken) { return _loaderView->Hide(); }

Task<> LoaderState::OnInitialize(RequestLoaderStateEvent request, CancellationToken token) {
  // Taken before the request is moved from in the next line.
  auto type = request.LoaderType;
  _requestLoaderStateEvent.emplace(std::move(request));
  _loaderView = co_await ShowLoader(_assets, std::move(type), _canvas, Self(this), std::move(token));
}

Task<StackInstruction> LoaderState::RunningForResult(CancellationToken token) {
  // An exception from the task leaves here, before Complete has chosen a step.
  bool isComplete = co_await _requestLoaderStateEvent->WaitingTask;
  Complete(isComplete ? StackInstruction(_requestLoaderStateEvent->ControllerAfterComplete)
                      : _requestLoaderStateEvent->ControllerAfterError);
  co_return co_await State::RunningForResult(std::move(token));
}

Task<> LoaderState::OnStop(bool isForced) { return _loaderView->Hide(isForced); }

}  // namespace Common
