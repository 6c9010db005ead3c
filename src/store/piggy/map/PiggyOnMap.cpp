#include "store/piggy/map/PiggyOnMap.h"

#include "framework/states/StateMirrorEvent.h"

namespace Features::Piggy {

Ref<IDisposable> PiggyOnMapViewModel::SetView(PiggyOnMapView& view) {
  _view = view;
  return std::make_shared<Disposable>([self = Self(this), own = _view] {
    if (self->_view == own) self->_view = nullptr;
  });
}

void PiggyOnMapViewModel::SetHolderTransformAndSetupScale(Engine::Node& holder) {
  if (!_view) return;
  _view->Owner().SetParent(holder, Engine::Keep::LocalPlace);
  _view->Owner().SetScale(holder.Scale());
}

void PiggyOnMapViewModel::Initialize(PiggyOnMapState state, bool isAnimationRandom) {
  if (_view) _view->Initialize(state, isAnimationRandom);
}

Task<> PiggyOnMapViewModel::RunSlimToFatAnimation(CancellationToken token) {
  return _view ? _view->RunSlimToFatAnimation(std::move(token)) : Task<>();
}

Task<> PiggyOnMapControllerImplementation::OnInitialize(Engine::Link<Engine::Node> spot, CancellationToken token) {
  token = GetCancellationToken(token);
  if (!_use.Downloads->AreAssetsReady()) {
    Logger().Debug("Piggy assets are not ready. Waiting...");
    co_await _use.Downloads->WaitUntilAssetsReady(token);
  }
  _view = co_await OpenView<PiggyOnMapView>(PiggyAssetKeys::OnTheMap, spot, token);
  Resources().Attach(_use.ViewModel->SetView(*_view));
  _use.ViewModel->SetHolderTransformAndSetupScale(*spot);
  _view->Initialize(LookOnMap(*_use.Facade, *_use.Progress->Get()), true);
}

Task<> PiggyOnMapControllerImplementation::Running(CancellationToken) {
  Listen(_view->Clicked,
         [this] { BubbleEvent(StateMirrorEvent(*this, RequestPiggyState(PiggyPopupRequestSource::Click))); });
  Listen(_use.Ticker->TickElapsed, &PiggyOnMapControllerImplementation::OnTick);
  _use.Analytics->SendPiggyOnMapShowEvent();
  return {};
}

void PiggyOnMapControllerImplementation::OnTick() {
  auto look = LookOnMap(*_use.Facade, *_use.Progress->Get());
  bool isAsleep = look == PiggyOnMapState::Sleeping, wasAsleep = _view->Look() == PiggyOnMapState::Sleeping;
  if (isAsleep != wasAsleep) _view->Initialize(look, true);
}

Task<> PiggyOnMapControllerImplementation::OnStop(bool) {
  _use.Analytics->SendPiggyOnMapHideEvent();
  return {};
}

Task<> PiggyPrewarmController::Running(CancellationToken token) {
  if (!_facade->IsPiggyFeatureEnabled() || !_downloads->AreAssetsReady()) co_return;
  co_await Assets().LoadAsync<Engine::Node>(
      std::vector<std::string>{PiggyAssetKeys::OnTheMap, PiggyAssetKeys::MainPopup}, token);
}

Task<> PiggyAssetsPreload::Running(CancellationToken) {
  if (_downloads->ShouldPreloadAssets()) _downloads->RequestStartPreloadAssets();
  return {};
}

}  // namespace Features::Piggy
