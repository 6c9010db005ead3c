#pragma once
#include "common/finance/FinanceProcessor.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/IFarmService.h"

namespace Features::Farm {

/// Decides whether the bell of the farm's badge rings, and collects the decorations for the badge's tooltip.
class FarmBadgeNotificationService : public Object {
 public:
  FarmBadgeNotificationService(Ref<IFarmService> farm, Ref<SeasonProgressRepository> progress,
                               Ref<Common::IFinanceProcessor> finance)
      : _farmService(std::move(farm)), _progress(std::move(progress)), _financeProcessor(std::move(finance)) {}

  Event<bool> ChangeNotificationState;
  Event<const std::vector<int>&> ShowTooltipRequested;  ///< with the ids of decorations

  // It follows what the player gets between these two.
  void Initialize();
  void Dispose() { _transactions.Dispose(); }

  /// A task can be paid for, or a decoration waits to be placed.
  bool HasNotification() const;
  void TryShowTooltip();

 private:
  void OnTransaction(const Common::ITransaction& transaction);

  Ref<IFarmService> _farmService;
  Ref<SeasonProgressRepository> _progress;
  Ref<Common::IFinanceProcessor> _financeProcessor;
  std::vector<int> _tooltipDecoIds;
  Subscription _transactions;
};

}  // namespace Features::Farm
