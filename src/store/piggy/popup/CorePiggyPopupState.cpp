#include "store/piggy/popup/CorePiggyPopupState.h"

#include <fmt/format.h>

#include "store/piggy/api/PiggyAssetsFacade.h"

namespace Features::Piggy {

Task<> PiggyInfoPopupState::OnOpen(CancellationToken token) {
  _analytics->SendInfoPopupEvent();
  return OpenWindow(PiggyAssetKeys::InfoPopup, _overlay->Transform(), std::move(token));
}

Task<StackInstruction> PiggyPopupTutorialsState::RunningForResult(CancellationToken token) {
  co_await RunPiggyLesson(*this, _use.MaxedOut, token);
  co_await RunPiggyLesson(*this, _use.FirstTime, token);
  bool hasTappedPiggy = co_await RunPiggyLesson(*this, _use.Freemium, token);
  co_return hasTappedPiggy ? GoTo(_use.Collect).WithoutPayload() : GoBack();
}

Task<> CorePiggyPopupState::OnInitialize(CancellationToken) {
  auto& view = *_use.View;
  if (_use.Data->IsActive) {
    Listen(view.Figure().Clicked, &CorePiggyPopupState::OnPiggyInPopupClicked);
    Listen(view.PiggyPurchaseButtonView().ButtonClicked, &CorePiggyPopupState::OnPurchaseButtonClicked);
  } else {
    Listen(view.ShopRedirectButtonClicked, &CorePiggyPopupState::OnShopRedirectButtonClicked);
  }
  Listen(view.CloseButtonClicked, [this] { GoToPreviousState(); });
  Listen(view.InfoButtonClicked, [this] { Complete(GoTo(_use.Info).WithoutPayload()); });
  return {};
}

Task<StackInstruction> CorePiggyPopupState::RunningForResult(CancellationToken token) {
  RunPiggyLesson(*this, _use.Hand, token).Forget();
  return State::RunningForResult(std::move(token));
}

void CorePiggyPopupState::OnPiggyInPopupClicked() {
  bool isEnabled = _use.Facade->IsPiggyFreemiumFeatureEnabled(), isReady = _use.Facade->IsPiggyFreemiumReady();
  if (isEnabled && isReady) return Complete(GoTo(_use.Collect).WithoutPayload());
  auto word = [](bool value) { return value ? "True" : "False"; };
  Logger().Debug(fmt::format("Freemium is not available.\nFeature flag: {}\nReady to collect: {}", word(isEnabled),
                             word(isReady)));
}

void CorePiggyPopupState::OnPurchaseButtonClicked() {
  if (_use.Data->IsPurchaseAvailable) return Complete(GoTo(_use.Purchase).WithoutPayload());
  Complete(GoTo(_use.NoInternet).WithPayload(GetPiggyNoInternetPopupRequest(_use.Overlay->Transform())));
}

void CorePiggyPopupState::OnShopRedirectButtonClicked() {
  auto endOfVisit = StateMachineTools::Exit();
  Complete(StateMachineTools::Exit(_use.Store)
               .WithPayload({Common::PurchaseSourceType::PIGGY_POPUP, _use.Canvas->BackgroundCanvasTransform(),
                             endOfVisit, endOfVisit}));
}

}  // namespace Features::Piggy
