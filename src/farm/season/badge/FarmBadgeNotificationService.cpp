/*
 * Works the bell out anew from the stored progress at each question, and gathers decoration ids
 * from processed transactions. The ids wait here until TryShowTooltip finds the farm active.
 */
#include "farm/season/badge/FarmBadgeNotificationService.h"

namespace Features::Farm {

void FarmBadgeNotificationService::Initialize() {
  _transactions = _financeProcessor->TransactionProcessed.Subscribe(this, &FarmBadgeNotificationService::OnTransaction);
}

bool FarmBadgeNotificationService::HasNotification() const {
  auto progress = _progress->Get();
  if (!progress) return false;
  auto canBeBought = [this](const Common::FarmTaskData& task) {
    // A task with price 0 does not ring the bell, even when it is active.
    return task.State == Common::FarmTaskState::Active && task.Price > 0 &&
           _financeProcessor->IsEnough(Common::PriceWithAmount(Common::RewardSkuId::Gems, task.Price));
  };
  return (progress->CurrentChapter && std::ranges::any_of(progress->CurrentChapter->Tasks, canBeBought)) ||
         std::ranges::count(progress->Decorations, Common::DecorationState::Claimed, &Common::DecorationData::State);
}

void FarmBadgeNotificationService::OnTransaction(const Common::ITransaction& transaction) {
  auto* decoration = dynamic_cast<const Common::DecoItemReward*>(&transaction);
  if (decoration && !std::ranges::count(_tooltipDecoIds, decoration->DecoId))
    _tooltipDecoIds.push_back(decoration->DecoId);
  // Sent even when the answer is the same as before; the listener has to filter repeats.
  if (decoration || transaction.Kind == Common::RewardSkuId::Gems) ChangeNotificationState(HasNotification());
}

void FarmBadgeNotificationService::TryShowTooltip() {
  if (_farmService->FarmStatus() != FarmStatus::Active || _tooltipDecoIds.empty()) return;
  // The list is emptied before the listeners run, so each collected id is handed over once.
  ShowTooltipRequested(std::exchange(_tooltipDecoIds, {}));
}

}  // namespace Features::Farm
