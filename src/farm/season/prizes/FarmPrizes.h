#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "farm/season/api/FarmProgress.h"

namespace Features::Farm {

/// Pays what the farm's server has handed out.
class FarmPrizes : public Object {
 public:
  struct Needs {
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRequestSaveNotifier> Save;
  };
  explicit FarmPrizes(Needs needs) : _use(std::move(needs)) {}

  Common::RewardList Convert(const std::vector<Common::RewardListData>& rewards) const;
  /// Names one prize of one run of a season.
  static std::string ReceiptOf(const SeasonProgress& season, std::string_view prize);
  bool IsPaid(const std::string& receipt) const;
  /// The rewards and the receipt are on the disk when it returns, so the caller may erase its record. False, and
  /// nothing is granted, for a receipt that the player has. No meter moves.
  bool GrantOnce(Common::RewardList rewards, const std::string& receipt);

 private:
  Needs _use;
};

}  // namespace Features::Farm
