/*
 * Shows the currency's balance on a screen and hides it when the currency or the store goes away.
 * Events from the screen and state changes of the two features both lead to ShowDecoCurrencyMeter,
 * which makes the view on first use and then shows it. _isWanted keeps the latest wish while the
 * view is still being made.
 */
#include "farm/deco/api/DecoCurrencyMeter.h"

#include "base/Log.h"
#include "farm/deco/api/DecoAddressableNames.h"

namespace Features::Deco {

Task<Engine::Sprite> GetDecoCurrencyIcon(Common::IAssetProvider& assets, int collectionId, CancellationToken token) {
  try {
    if (auto icon = co_await assets.LoadAsync<Engine::Sprite>(
            DecoAddressableNames::GetDecoCurrencyIconKey(collectionId), token)) {
      co_return icon;
    }
  } catch (const Error&) {  // answered below
  }
  // Reached after an error as well as after an empty result, so the caller just has to test the
  // sprite.
  GetLogger<DecoCurrencyMeterController>()->Error(
      fmt::format("Failed to load DecoCurrency icon for collection {}.", collectionId));
  co_return Engine::Sprite();
}

Task<> DecoCurrencyMeterController::OnInitialize(DecoCurrencyMeterArgs args, CancellationToken token) {
  Resources().Attach(_use.ParticleAssets);
  _arguments = args;
  _isWanted = _arguments.IsVisible;
  if (IsFeatureAvailable()) co_await MakeOnce();
  // Making the view can take a while. If the controller was cancelled meanwhile, it must neither
  // show the meter nor start listening.
  GetCancellationToken(token).ThrowIfCancelled();
  SetVisibility(_isWanted && IsFeatureAvailable());
  Listen(_use.CurrencyFeature->StateChanged, &DecoCurrencyMeterController::OnFeatureStateChanged);
  Listen(_use.Store->StateChanged, &DecoCurrencyMeterController::OnFeatureStateChanged);
}

bool DecoCurrencyMeterController::HandleEvent(const ControllerEvent& event) {
  if (event.As<ShowDecoCurrencyMeterEvent>()) {
    ShowDecoCurrencyMeter().Forget();
  } else if (event.As<HideDecoCurrencyMeterEvent>()) {
    SetVisibility(_isWanted = false);
  } else {
    return false;
  }
  return true;
}

void DecoCurrencyMeterController::OnFeatureStateChanged() {
  if (!IsFeatureAvailable()) return SetVisibility(false);
  // A meter that waits for an event isn't opened by a state change, and one already on show isn't
  // animated again.
  if (!_arguments.IsVisible || (_view && _view->Owner().IsActive())) return;
  _use.Transactions->Update(Common::RewardSkuId::DecoCurrency, {.Deceleration = 0});  // each event has its own
  ShowDecoCurrencyMeter().Forget();
}

Task<> DecoCurrencyMeterController::MakeOnce() {
  if (_view) co_return;
  if (!_making) _making.emplace(Make());
  // A copy, because whoever finishes first resets _making while others may still wait for the same
  // task.
  auto making = *_making;
  struct Ended {
    std::optional<SharedTask<>>& Making;
    ~Ended() { Making.reset(); }  // without a state, an icon or the view the next show tries again
  } ended{_making};
  co_await making;
}

Task<> DecoCurrencyMeterController::Make() {
  auto token = GetCancellationToken();
  auto currency = _use.Currency->Get();
  if (!currency) co_return;
  auto icon = co_await GetDecoCurrencyIcon(Assets(), currency->CollectionId, token);
  if (!icon) co_return;
  auto view = co_await OpenView<DecoCurrencyMeterView>("DecoCurrencyMeter", _arguments.Parent, token);
  view->SetDecoCurrencyMeterVisible(false);
  view->SetIcon(icon);
  Resources().Attach(_use.Transactions->AddTransactionMeter(Common::RewardSkuId::DecoCurrency, *view));
  co_await _use.Particles->Initialize(_use.ParticleAssets, "DecoCurrencyParticlesEffectDefault",
                                      Common::RewardSkuId::DecoCurrency, view->OwnerLink(), 1);
  Listen(view->Clicked, [this] { _use.Requests->RequestOpen(true); });
  // Set last, so that _view never points to a half prepared meter and an early return leaves it
  // empty.
  _view = *view;
}

Task<> DecoCurrencyMeterController::ShowDecoCurrencyMeter() {
  _isWanted = true;
  co_await MakeOnce();
  // A hide event may have come during the wait, or the view couldn't be made.
  if (!_isWanted || !_view) co_return;
  SetVisibility(true);
  _view->PlayShowAnim();
}

void DecoCurrencyMeterController::SetVisibility(bool isVisible) {
  // Without a view the meter counts as hidden, and the notifier is told so.
  isVisible = isVisible && _view;
  _use.Notifiers->Of(Common::Meters::MeterViewNotifierId::DecoCurrency)->NotifyAboutVisibilityChange(isVisible);
  if (_view) _view->SetDecoCurrencyMeterVisible(isVisible);
}

}  // namespace Features::Deco
