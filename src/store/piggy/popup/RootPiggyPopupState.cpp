#include "store/piggy/popup/RootPiggyPopupState.h"

#include "common/localization/Localization.h"
#include "store/piggy/PiggyTerms.h"
#include "store/piggy/api/PiggyAssetsFacade.h"

namespace Features::Piggy {

Task<> RootPiggyPopupState::OnInitialize(PiggyPopupRequestSource source, CancellationToken token) {
  _source = source;
  co_await _use.Service->UpdatePiggyStatus(token);
  auto view =
      co_await OpenView<PiggyPopupView>(PiggyAssetKeys::MainPopup, _use.Canvas->BackgroundCanvasTransform(), token);
  _view = view;
  Resources().Attach(_use.ViewHolder->GetDisposableFromBindObject(view));

  if (_use.Facade->IsPiggyActive()) {
    auto record = *_use.Progress->Get();
    co_await _view->SetupActiveLayout(record.IsCapReached, record.Balance);
    _view->SetupPiggyInPopup(record.IsCapReached ? PiggyOnMapState::Fat : PiggyOnMapState::Slim,
                             record.IsFreemiumReady);
    UpdateTimer();
  } else {
    _view->SetupSleepingLayout();
    _view->SetupPiggyInPopup(PiggyOnMapState::Sleeping, false);
  }
  Listen(_use.Ticker->TickElapsed, &RootPiggyPopupState::UpdateTimer);
  Listen(_view->CloseButtonClicked, &RootPiggyPopupState::OnBackKeyPressed);
}

void RootPiggyPopupState::UpdateTimer() {
  if (double left = _use.Facade->GetEventTimeLeft(); left >= 0 && _view) _view->PiggyProgress().UpdateTimer(left);
}

void RootPiggyPopupState::OnBackKeyPressed() {
  if (!_areInnerStatesRunning) GoToPreviousState();
}

Task<StackInstruction> RootPiggyPopupState::RunningForResult(CancellationToken token) {
  _use.Analytics->SendMainPopupShowEvent();
  _use.Analytics->SendPiggyImpressionEvent(_source);
  _view->Show().Forget();
  FillAndRun(token).Forget();
  return State::RunningForResult(std::move(token));
}

Task<> RootPiggyPopupState::FillAndRun(CancellationToken token) {
  StackInstruction next = GoBack();
  try {
    auto data = co_await Children().RunToDisposeForResult(_use.Loader, {}, {.Token = token});
    token.ThrowIfCancelled();
    Resources().Attach(_use.DataHolder->GetDisposableFromBindObject(std::make_shared<PiggyPopupStateData>(data)));
    if (data.IsActive) co_await ShowPurchaseElements(data, token);
    token.ThrowIfCancelled();
    if (!Answer.IsDone()) next = co_await RunInnerMachine(token);
  } catch (const std::exception&) {
    if (!token.IsCancelled()) {
      Logger().Error("The piggy bank's popup failed", std::current_exception());
      BubbleEvent(ControllerFailedEvent(*this));
    }
  }
  Complete(std::move(next));
}

Task<> RootPiggyPopupState::ShowPurchaseElements(PiggyPopupStateData data, CancellationToken token) {
  auto& product = data.ProductData;
  // The page is newer than the status, and it says what the purchase pays.
  if (product.Product && product.SavingsCreditsAmount > 0) {
    _view->PiggyProgress().SetCurrentSavings(product.SavingsCreditsAmount);
  }
  if (data.NeedShowExtraRewards()) {
    _view->ExtraRewardsView().InitView(product.ExtraRewardsForColumn());
    co_await ApplyBanner(product.BannerAssetId, token);
  }

  std::string price = product.Product ? product.Product->StoreCost : "";
  if (!product.Product) {
    price = co_await Common::GetTranslation(Common::Localization::Piggy::PiggyMainPopup_PurchaseButtonInactiveText);
  }
  token.ThrowIfCancelled();
  auto& button = _view->PiggyPurchaseButtonView();
  button.SetupButtonSprite(data.IsPurchaseAvailable);
  button.SetupButtonText(price);
  button.Show().Forget();

  if (!data.NeedShowExtraRewards()) co_return;
  co_await _view->Widen();
  token.ThrowIfCancelled();
  co_await WhenAll(TaskList(ShowBanner(), _view->ExtraRewardsView().Show()));
}

Task<> RootPiggyPopupState::ApplyBanner(std::string assetName, CancellationToken token) {
  auto loaded = co_await _use.Downloads->LoadFeatureInTime<PiggyFeatureAssets>(assetName, token);
  token.ThrowIfCancelled();
  if (!loaded.Feature) {
    co_return Logger().Warning("Piggy feature assets not loaded! Dynamic view is not applied. \n", loaded.Exception);
  }
  Resources().Attach(loaded.Feature);
  _use.Skins->ApplyDynamicView(loaded.Feature->PiggySkinConfig.get(), _view->DynamicView());
}

Task<> RootPiggyPopupState::ShowBanner() {
  if (co_await _view->BannerView().TryShow()) {
    Logger().Debug("Piggy banner image was successfully applied");
  } else {
    Logger().Warning("Piggy banner image wasn't applied");
  }
}

Task<StackInstruction> RootPiggyPopupState::RunInnerMachine(CancellationToken token) {
  _areInnerStatesRunning = true;
  auto machine = Children().Create(_use.Machine);
  co_await machine->Initialize({GoTo(_use.Core).WithoutPayload(), GoTo(_use.Tutorials).WithoutPayload()}, token);
  auto last = co_await ExecuteForQuickResult(machine, token);
  co_return last.Entry && !last.Entry->IsExitControllerInfo() ? last : StackInstruction(GoBack());
}

Task<> RootPiggyPopupState::OnStop(bool isForced) {
  _use.Analytics->SendMainPopupHideEvent();
  if (isForced || !_view) return {};
  _view->PiggyPurchaseButtonView().Hide().Forget();
  return WhenAll(TaskList(_view->ExtraRewardsView().Hide(), _view->Hide()));
}

}  // namespace Features::Piggy
