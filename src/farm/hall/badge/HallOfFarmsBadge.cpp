#include "farm/hall/badge/HallOfFarmsBadge.h"

#include "farm/hall/data/HallOfFarmsNames.h"

namespace Features::HallOfFarms {

Task<> HallOfFarmsBadgeController::OnInitialize(CancellationToken token) {
  _token = GetCancellationToken(token);
  Listen(_use.Service->FarmUpdateStatus(), [this](Farm::FarmStatus) { UpdateBadge().Forget(); });
  Listen(_use.Service->AssetsLoaded, &HallOfFarmsBadgeController::OnAssetsLoaded);
  return UpdateBadge();
}

Task<> HallOfFarmsBadgeController::UpdateOnce() {
  bool hasRoom = true;
  while (hasRoom && ShouldShowBadge() != _badgeView.IsAlive()) {
    if (_badgeView) {
      co_await RemoveBadge();
    } else {
      hasRoom = co_await PlaceBadge();
    }
    _token.ThrowIfCancelled();
  }
}

Task<bool> HallOfFarmsBadgeController::PlaceBadge() {
  auto badge = co_await Assets().LoadAsync<HallOfFarmsBadgeView>(HallOfFarmsAssetNames::Badge, _token);
  _token.ThrowIfCancelled();
  if (!ShouldShowBadge()) co_return true;
  auto* view = _use.Aligner->AddBadge(badge, Common::BadgeType::HallOfFarms);
  if (!view) co_return false;
  _badgeView = *view;
  view->Initialize(_token, _assetsLoaded);
  Listen(view->OnBadgeClick, &HallOfFarmsBadgeController::OnBadgeClick);
  view->Show().Forget();
  co_return true;
}

Task<> HallOfFarmsBadgeController::RemoveBadge() {
  auto view = std::exchange(_badgeView, nullptr);
  if (!view) co_return;
  try {
    co_await view->Hide();
  } catch (const OperationCanceled&) {  // the screen closes: it goes at once
  }
  if (view) _use.Aligner->RemoveBadge(view->OwnerLink(), Common::BadgeType::HallOfFarms);
}

void HallOfFarmsBadgeController::OnAssetsLoaded() {
  _assetsLoaded = true;
  if (_badgeView) _badgeView->SetLoadingStatus(true);
}

void HallOfFarmsBadgeController::OnBadgeClick() {
  if (!_assetsLoaded) return;
  _use.Observer->NotifyAboutClick();
  _use.Analytics->SendClickOnBadge();
}

Task<> HallOfFarmsBadgeController::OnStop(bool) { return RemoveBadge(); }

void HallOfFarmsMapPart::OnInitialize() {
  Listen(_observer->BadgeClicked, [this] {
    Complete(StateMachineTools::Exit(_hall).WithPayload(
        Common::HallOfFarmsTriggerPayload::FromMap(_costs->HasValue() ? _costs->CurrentValue() : nullptr)));
  });
}

void HallOfFarmsFarmPart::OnInitialize() {
  Listen(_observer->BadgeClicked,
         [this] { Hub().BubbleEvent(Common::CloseFarmStateEvent(Common::FarmExitType::HallOfFarms)); });
}

}  // namespace Features::HallOfFarms
