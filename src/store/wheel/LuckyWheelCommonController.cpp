/*
 * Runs the free wheel from the draw to the collected prize. OnInitialize chooses the wheel and
 * gives it to the rewards controller, which supplies the winning wedge to the popup and to
 * StoreSpin. Running must store the spin before the animation and remove it only once the prize is
 * paid.
 */
#include "store/wheel/LuckyWheelCommonController.h"

#include "common/data/AdditionalField.h"
#include "common/player/queries/CropQueries.h"
#include "store/wheel/views/LuckyWheelEdgeView.h"

namespace Features::LuckyWheel {

/// An additional member of the player's record: the wheel that was spun, with no chance left but for the wedge that
/// won.
static constexpr auto kSpunWheel = "SpunLuckyWheel";

Task<> LuckyWheelCommonController::OnInitialize(Ref<LuckyWheelStateData> visit, CancellationToken token) {
  _visit = std::move(visit);
  _wheel = Common::GetAdditionalField<Common::LuckyWheelConfigData>(*_use.Player->Get(), kSpunWheel);
  // A stored spin passes too, since one positive weight is enough for Validate. Otherwise the
  // configured wheel is drawn.
  if (!Validate(_wheel)) _wheel = _use.Configs->Free();
  _use.Rewards->UpdateData(_wheel);
  auto prize = co_await Assets().LoadAsync<LuckyWheelEdgeRewardsHolderView>(LuckyWheelConsts::LuckyWheelPrize, token);
  _view = co_await OpenView<LuckyWheelPopupView>(LuckyWheelConsts::LuckyWheelPopup, _visit->ParentTransform, token);
  _view->SetRewardsInfo(_use.Rewards->GetRewards(), _use.Rewards->WinIndex(), prize);
}

Task<> LuckyWheelCommonController::Running(CancellationToken token) {
  co_await _view->Show(token);
  co_await _view->WaitForSpinClick(token);
  StoreSpin();
  co_await _view->Spin(token);
  _use.Audio->StopAndCleanUpChannel(LuckyWheelConsts::DrumRollAroundChannelName);
  co_await _view->PlayWin(token);

  // Nothing is awaited from here to the save request, so a cancelled token cannot separate the
  // payment from the charge.
  _use.Rewards->CollectReward(_visit->CoinsWait);
  BubbleEvent(LuckyWheelRewardCollectedEvent());
  ChargeWheel();
  _use.Save->RequestSave();
  _use.Analytics->SendFreeWheelBonus(*_use.Rewards);

  co_await _view->WaitForCollectClick(token);
  // Asked only now, because the product may have come during the spin. The hiding is not awaited,
  // so the paid wheel can start meanwhile.
  if (_visit->ShouldTransitToSuperLuckyWheel()) co_return _view->HideWithTransition(GetCancellationToken()).Forget();
  _use.Analytics->SendTestGroup("control_group");
  co_await _view->Hide(token);
}

void LuckyWheelCommonController::StoreSpin() {
  // If wedge 3 won, wedges 0 to 2 and 4 to 7 get weight 0, and the next draw can only give 3.
  for (auto& wedge : _wheel.Wedges) {
    if (wedge.WedgeIndex != _use.Rewards->WinIndex()) wedge.Weight = 0;
  }
  Update(*_use.Player, [this](auto& player) { player.AdditionalFields[kSpunWheel] = ToJson(_wheel); });
  _use.Save->RequestSave();
}

void LuckyWheelCommonController::ChargeWheel() const {
  Update(*_use.Player, [](auto& player) { player.AdditionalFields.erase(kSpunWheel); });
  if (_visit->LuckyWheelSource == LuckyWheelRequestSource::BonusesAccount) {
    // Uses up all the wheels of the account at once, not one of them.
    Update(*_use.Wheels, [](auto& wheels) { wheels.LuckyWheelsToShow = 0; });
  } else if (_visit->LuckyWheelSource == LuckyWheelRequestSource::Map) {
    Update(*_use.Crops, [this](auto& crops) {
      TryGetPlayerCropProperty(crops, GetLatestLevelIndex(crops, *_use.Player->Get()))->WheelPlayed = true;
    });
  }
}

}  // namespace Features::LuckyWheel
