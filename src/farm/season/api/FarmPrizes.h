#pragma once
#include "common/finance/FinanceProcessor.h"
#include "common/finance/RewardConversion.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "farm/season/api/FarmProgress.h"
#include "session/sync/api/WaitForSync.h"

namespace Features::Farm {

/// Pays what the servers of the farm and of the deco store have handed out.
class FarmPrizes : public Object {
 public:
  struct Needs {
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::ISyncService> Sync;
  };
  explicit FarmPrizes(Needs needs) : _use(std::move(needs)) {}

  Common::RewardList Convert(const std::vector<Common::RewardListData>& rewards) const;
  /// Names one prize of one run of a season.
  static std::string ReceiptOf(const SeasonProgress& season, std::string_view prize);
  /// None unless the season's chapter is built, be it without its last look, and its reward not claimed.
  static Ref<FarmEndChapterRewardData> UnclaimedRewardOf(const SeasonProgress& season);
  bool IsPaid(const std::string& receipt) const;
  /// False while the prize has to stay in its record.
  Task<bool> WaitForSync(CancellationToken token) const { return Common::WaitForSync(_use.Sync, std::move(token)); }
  /// The rewards and the receipt are on the disk when it returns, so the caller may erase its record. False, and
  /// nothing is granted, for a receipt that the player has. No meter moves.
  bool GrantOnce(Common::RewardList rewards, const std::string& receipt,
                 Common::SkuChangeSource source = Common::SkuChangeSource::FarmReward);

 private:
  Needs _use;
};

}  // namespace Features::Farm
