/*
 * Plays the paid wheel from the point where the player's record says it stands. OnInitialize
 * settles the configuration, the winning wedge and the view; if it leaves _view empty, Running
 * ends at once. Running goes through offer, purchase, spin, win and collection, but a wheel
 * recorded as SPINNED starts at the win, and a PURCHASED one passes Sell without a question. The
 * configuration is copied into _config, so the draw, the view and the stored spin all rest on the
 * same wedges.
 */
#include "store/wheel/SuperLuckyWheelController.h"

#include "common/player/records/PurchaseRecords.h"
#include "common/player/records/WheelRecords.h"
#include "common/rewards/SkuChange.h"
#include "common/rewards/Transactions.h"
#include "store/purchase/api/PaymentRecords.h"
#include "store/retention/api/RateUs.h"
#include "store/wheel/api/LuckyWheelFlags.h"
#include "store/wheel/views/LuckyWheelEdgeView.h"

namespace Features::LuckyWheel {

using RestoreState = Common::SuperLuckyWheelRestoreState;

Task<> SuperLuckyWheelController::OnInitialize(Ref<LuckyWheelStateData> visit, CancellationToken token) {
  _visit = std::move(visit);
  _config = _use.Configs->SuperOf(*_use.Record.Wheels->Get());
  bool isWanted = _use.Record.IsPaid() || _use.Flags->IsActiveFeature(Common::FeaturesID::SuperLuckyWheel);
  // DropOffer touches only an unpaid offer, so a paid wheel whose configuration fails Validate
  // shows nothing now but keeps its place in the record.
  if (!isWanted || !Validate(_config)) co_return _use.Record.DropOffer();

  _use.Analytics->SendTestGroup(_config.GetHash());
  DrawOrRestoreWedge();
  auto prize = co_await Assets().LoadAsync<LuckyWheelEdgeRewardsHolderView>(LuckyWheelConsts::LuckyWheelPrize, token);
  _view =
      co_await OpenView<SuperLuckyWheelView>(LuckyWheelConsts::SuperLuckyWheelPopup, _visit->ParentTransform, token);
  _view->SetRewardsInfo(_use.Rewards->GetRewards(), _use.Rewards->WinIndex(), prize);
}

void SuperLuckyWheelController::DrawOrRestoreWedge() {
  if (!_use.Record.Has(RestoreState::SPINNED)) return _use.Rewards->UpdateData(_config);
  int stored = _use.Record.Wheels->Get()->SuperLuckyWheelRestoreData->SuperLuckyWheelRespinWinIndex;
  // UpdateData finds the prize by this index, and one outside the wheel would match no wedge and
  // leave the prize empty. A stored -1, for example, becomes 0.
  _use.Rewards->UpdateData(_config, std::clamp(stored, 0, LuckyWheelConsts::EdgesCount - 1));
}

Task<> SuperLuckyWheelController::Running(CancellationToken token) {
  if (!_view) co_return;
  if (_use.Record.Has(RestoreState::SPINNED)) {
    _use.InApps->Reached(Offers::InAppMoment::AfterPurchase);
    co_await _view->ShowSpinned(token);
  } else {
    // Product is read only while the wheel is unpaid, so a paid one can be resumed without it.
    if (!_use.Record.IsPaid()) co_await _view->SetPurchaseInfo(_visit->Product->StoreCost);
    co_await _view->Show(_use.Record.IsPaid(), token);
    if (!co_await Sell(token)) {
      _use.Record.DropOffer();
      co_return co_await _view->Hide(token);
    }
    _use.InApps->Reached(Offers::InAppMoment::AfterPurchase);
    _view->PrepareForSpin();
    co_await _view->WaitForSpinClick(token);
    // The drawn wedge is on record before the wheel turns towards it.
    StoreSpin();
    co_await _view->Spin(token);
  }
  co_await _view->PlayWin(token);
  // Paid before the click is awaited, so the prize doesn't depend on the player pressing the
  // button.
  GrantPrize();
  co_await _view->WaitForCollectClick(token);
  co_await _view->Hide(token);
}

/// An undecided payment may go through while the offer stands, so the record decides and not the store's answer.
Task<bool> SuperLuckyWheelController::Sell(CancellationToken token) {
  while (!_use.Record.IsPaid()) {
    bool wantsToBuy = co_await _view->WaitForPurchaseChoice(token);
    if (_use.Record.IsPaid()) break;
    if (!wantsToBuy) co_return false;
    // Gives no result back: the loop reads the record again, so a failed purchase or a lost
    // connection leads back to the offer.
    co_await TryToBuy(token);
    token.ThrowIfCancelled();
  }
  co_return true;
}

Task<> SuperLuckyWheelController::TryToBuy(CancellationToken token) {
  if (!_use.Online->IsOnline()) {
    co_return co_await Children().RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(), {.Token = token});
  }
  auto result = co_await Children().RunToDisposeForResult(
      _use.Purchase, {{_visit->Product, {Common::PurchaseSourceType::SUPER_LUCKY_WHEEL}}}, {.Token = token});
  if (result.Result == Payments::PurchasingResult::Rewarded) co_return;
  token.ThrowIfCancelled();
  co_await Children().RunToDispose(_use.ResultPopups, {_view->OwnerLink(), result}, {.Token = token});
}

void SuperLuckyWheelController::StoreSpin() const {
  _use.Finance->Process(Ref<Common::IPrice>(std::make_shared<Common::SuperLuckyWheelPrice>(1)),
                        Common::SkuChangeSource::LuckyWheel);
  // The index means little without the wedges it was drawn from, so both are saved in one change.
  _use.Record.Change([this](auto& wheel) {
    wheel.SuperLuckyWheelRespinWinIndex = _use.Rewards->WinIndex();
    wheel.SuperLuckyWheelLastValidConfigV2 = std::make_shared<Common::SuperLuckyWheelConfigData>(_config);
  });
}

void SuperLuckyWheelController::GrantPrize() const {
  _use.Rewards->CollectReward(_visit->CoinsWait);
  _use.Record.SetState(RestoreState::NONE);
  // SetState goes through Change, which creates the restore data when there is none, so it can be
  // dereferenced here. Only the state was reset; the stored index and configuration are still in
  // it.
  _use.Analytics->SendSuperWheelBonus(*_use.Rewards, *_use.Record.Wheels->Get()->SuperLuckyWheelRestoreData);
}

bool SuperLuckyWheelController::HandleEvent(const ControllerEvent& event) {
  // While no view is open, the back key is left unhandled.
  if (!event.As<RateUs::BackKeyEvent>() || !_view) return false;
  _view->PressClose();
  return true;
}

}  // namespace Features::LuckyWheel
