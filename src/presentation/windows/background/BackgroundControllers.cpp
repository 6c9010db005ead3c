/*
 * Loads the dark background, takes a view of it from a pool and shows and hides it along with a
 * controller. BackgroundControllerImplementation leaves the work to a child controller aimed at
 * the current screen's container, and BackgroundPool keeps a pool reference ahead of need. A
 * failed load is logged and the rest goes on without darkness, while cancelling is passed on.
 */
#include "presentation/windows/background/BackgroundControllers.h"

#include "assets/provider/IAssetProvider.h"
#include "base/Log.h"

namespace Common {

Task<> BackgroundAtCustomPlaceController::OnInitialize(Engine::Link<Engine::Node> target, CancellationToken token) {
  Resources().Attach(_assetProvider);
  try {
    co_await MakeView(target, token);
  } catch (const OperationCanceled&) {
    // Cancelling must reach the caller, or it would take the controller for initialized.
    throw;
  } catch (const std::exception&) {
    Logger().Error("What is shown has no background", std::current_exception());
  }
}

Task<> BackgroundAtCustomPlaceController::MakeView(Engine::Link<Engine::Node> target, CancellationToken token) {
  auto background = co_await _assetProvider->LoadAsync<BackgroundView>(BackgroundView::TemplateKey, std::move(token));
  auto pool = _backgroundViewPool->GetPoolReference(background, 1);
  Resources().Attach(pool);
  _backgroundView = Self(&pool->Get(*target));
  _backgroundView->Owner().SetSiblingIndex(int(target->Children().size()));
  _backgroundView->Hide(true).Forget();  // its last user may have gone without hiding it
  _backgroundView->Owner().SetActive(false);
}

Task<> BackgroundAtCustomPlaceController::Running(CancellationToken) {
  // Empty when loading has failed.
  if (!_backgroundView) return {};
  _backgroundView->Owner().SetActive(true);
  return _backgroundView->Show();
}

Task<> BackgroundAtCustomPlaceController::OnStop(bool isForced) {
  if (!_backgroundView) return {};
  // Hide is called in either case; the flag only decides whether stopping waits for it.
  auto hidden = _backgroundView->Hide(isForced);
  return IsAwaitingAnimationOnStop ? std::move(hidden) : Task<>();
}

Task<> BackgroundControllerImplementation::OnInitialize(CancellationToken token) {
  _backController = Children().Create(_backgroundShowController, "");
  // A canvas must be registered by now, since the container is reached through the current one.
  return _backController->Initialize(_backgroundCanvasViewModel->BackgroundContainer(), std::move(token));
}

Task<> BackgroundControllerImplementation::Running(CancellationToken token) {
  return _backController->Execute(std::move(token));
}

// The background stays ready until the result is disposed. After a failed load the result is still
// a valid disposable, holding only the asset provider.
Task<Ref<IDisposable>> BackgroundPool::KeepReady(CancellationToken token) {
  auto kept = std::make_shared<CompositeDisposable>();
  auto assets = _assets.Create();
  kept->Attach(assets);
  try {
    auto background = co_await assets->LoadAsync<BackgroundView>(BackgroundView::TemplateKey, token);
    kept->Attach(_pool->GetPoolReference(background, 1));
  } catch (const std::exception&) {
    if (token.IsCancelled()) throw;
    GetLogger<BackgroundPool>()->Error("No background is ready", std::current_exception());
  }
  co_return kept;
}

}  // namespace Common
