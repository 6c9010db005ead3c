/*
 * Leads the player from the idle map or farm into the store or the exchange. The tracker turns an
 * ended event into a request, the requests go through the observer, and the hub part answers them
 * by completing its screen with the next state.
 */
#include "farm/deco/badge/DecoScreenParts.h"

namespace Features::Deco {

DecoStoreEndEventTracker::DecoStoreEndEventTracker(Needs needs) : _use(std::move(needs)) {
  _switches = _use.Screens->RootStateSwitched.Subscribe([this](const Ref<ControllerBase>&) { _answered.reset(); });
}

void DecoStoreEndEventTracker::Check() {
  using enum DecoStoreFeatureStatus;
  // An owed prize outranks whatever status the store reports.
  auto status = _use.Prizes->IsOwed() ? Exchange : _use.Store->Status();
  if (status != Ended && status != Exchange) return _answered.reset();
  // The new status is remembered before the comparison, so Ended followed by Exchange asks twice,
  // but Ended followed by Ended asks once.
  if (std::exchange(_answered, status) == status) return;
  auto state = _use.State->Get();
  if (status == Ended) {
    _use.Requests->RequestOpen(false);
  } else if (_use.Prizes->IsOwed() || (state && HasExchangePrize(*state))) {
    _use.Requests->RequestExchange();
  } else {
    _use.Store->SilentExchange();
  }
}

void DecoHubPart::Subscribe() {
  Listen(_use.Requests->OpenRequested, [this](bool showNoInternetPopup) { OnOpenRequested(showNoInternetPopup); });
  Listen(_use.Requests->ExchangeRequested,
         [this] { Complete(StateMachineTools::GoTo(_use.Exchange).IgnoreInHistory().WithPayload(Canvas())); });
}

void DecoHubPart::Launch() {
  Listen(_use.Store->StateChanged, [this] { _use.Tracker->Check(); });
  // The status may have changed before the subscription existed.
  _use.Tracker->Check();
}

void DecoHubPart::OnOpenRequested(bool showNoInternetPopup) {
  if (!CanOpenDecoStore(*_use.Store)) return;
  if (_use.Online->IsOnline()) {
    Complete(StateMachineTools::GoTo(_use.Root).IgnoreInHistory().WithPayload(Canvas()));
  } else if (showNoInternetPopup) {
    ShowNoInternetPopup().Forget();
  }
}

Task<> DecoHubPart::ShowNoInternetPopup() {
  auto& hub = Hub();
  auto answer = co_await hub.Children().RunToDisposeForResult(
      _use.NoConnection, Farm::ErrorPopupArgs::GetNoConnectionPopupArgs().WithBackground(),
      {.Token = hub.GetCancellationToken()});
  // Trying again repeats the availability and connection checks, so the popup returns while the
  // player stays offline.
  if (answer == Farm::ErrorPopupResult::TryAgain) OnOpenRequested(true);
}

}  // namespace Features::Deco
