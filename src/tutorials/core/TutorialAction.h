#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/IAssetProvider.h"
#include "framework/controllers/Controller.h"
#include "tutorials/core/views/TutorialView.h"

namespace Common::Tutorial {

/// One thing that a lesson shows. It is initialized with its configuration, its running ends when it is shown, and it
/// stays until it is stopped.
template <class TConfig>
class TutorialActionController : public Controller<TConfig> {
 public:
  /// Loads the view and keeps copies ready as long as the scope lives. Without it the action does so for itself.
  Task<> PrewarmActionPool(ControllerResources* externalResources, CancellationToken token) {
    co_await InitializeActionPool(externalResources, std::move(token));
    _isPoolReady = true;
  }

 protected:
  virtual Task<> InitializeActionPool(ControllerResources* externalResources, CancellationToken token) = 0;
  virtual Task<> OnInitializeAction(CancellationToken) { return {}; }
  virtual Task<> OnRunningAction(CancellationToken token) = 0;
  const TConfig& Config() const { return *_actionConfig; }

 private:
  Task<> OnInitialize(TConfig config, CancellationToken token) final {
    _actionConfig = std::move(config);
    if (!_isPoolReady) co_await PrewarmActionPool(&this->Resources(), token);
    co_await OnInitializeAction(token);
  }
  Task<> Running(CancellationToken token) final {
    try {
      co_await OnRunningAction(token);
    } catch (const OperationCanceled&) {  // the usual end of a button that nobody has tapped
    }
  }

  std::optional<TConfig> _actionConfig;
  bool _isPoolReady = false;
};

/// The usual action: one pooled view, which fades out and goes back when the action stops.
template <class TConfig, class TView>
class PooledTutorialAction : public TutorialActionController<TConfig> {
 public:
  void InjectBase(Ref<IAssetProvider> assets, Ref<PrefabsPool<TView>> pool) {
    _assetProvider = std::move(assets);
    _pool = std::move(pool);
  }

 protected:
  explicit PooledTutorialAction(const char* templateKey, int readyCopies = 1)
      : _templateKey(templateKey), _readyCopies(readyCopies) {}

  /// Takes a copy, which isn't seen yet.
  TView& TakeView(Engine::Node& parent) {
    _view = _poolReference->Get(parent);
    _view->Owner().SetScale(Engine::vec3(1));
    _view->CanvasGroup().SetAlpha(0);
    return *_view;
  }
  TView& View() const { return *_view; }
  IAssetProvider& Assets() const { return *_assetProvider; }
  virtual Task<> HideView(bool /*isForced*/) { return _view->FadeTo(0, TutorialView::HideDuration); }

  Task<> OnStop(bool isForced) override {
    if (!_view) co_return;
    co_await HideView(isForced);
    ReturnView();
  }
  void OnDispose() override { ReturnView(); }

 private:
  void ReturnView() {
    if (auto view = std::exchange(_view, nullptr)) _poolReference->Return(view);
  }
  Task<> InitializeActionPool(ControllerResources* externalResources, CancellationToken token) final {
    this->Resources().Attach(_assetProvider);
    auto loaded = co_await _assetProvider->template LoadAsync<TView>(_templateKey, token);
    token.ThrowIfCancelled();
    _poolReference = _pool->GetPoolReference(loaded, _readyCopies);
    externalResources->Attach(_poolReference);
    externalResources->Attach([action = Weak<PooledTutorialAction>(Self(this))] {
      if (auto self = action.lock()) self->_view = nullptr;  // the reference has taken it back
    });
  }

  const char* _templateKey;
  int _readyCopies;
  Ref<IAssetProvider> _assetProvider;
  Ref<PrefabsPool<TView>> _pool;
  Ref<typename PrefabsPool<TView>::PrefabPoolReference> _poolReference;
  Engine::Link<TView> _view;
};

}  // namespace Common::Tutorial
