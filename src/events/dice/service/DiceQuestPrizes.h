#pragma once
#include "base/AsyncSemaphore.h"
#include "common/finance/FinanceProcessor.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/player/repositories/SaveNotifier.h"
#include "events/dice/service/DiceQuestDataProviderService.h"
#include "session/sync/api/WaitForSync.h"

namespace Features::DiceQuest {

/// Fetches what the player has won and pays it, once: each prize has its receipt in the player's record.
class DiceQuestPrizes : public Object {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<Common::IRepository<DiceQuestData>> Record;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<DiceQuestNetworkModule> Network;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::ILevelCostProvider> LevelCost;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::ISyncService> Sync;
    Ref<Common::PlayerChange> PlayerChange;
  };
  explicit DiceQuestPrizes(Needs needs)
      : _use(std::move(needs)),
        _playerChanged(_use.PlayerChange->Happened.Subscribe([this] { std::exchange(_player, {}).Cancel(); })) {}

  Common::RewardList Convert(const std::vector<Common::RewardListData>& rewards) const;
  /// Offline, or while the cloud's record may take the place of the player's, prizes stay where they are.
  bool IsOnline() const { return _use.Online->IsOnline(); }
  bool CanCollect() const { return IsOnline() && !_use.Sync->MayReplaceRecord(); }
  /// For a screen: a throw may have renewed the session, whose sync takes a moment.
  Task<bool> WaitToCollect(CancellationToken token) const {
    co_return IsOnline() && co_await Common::WaitForSync(_use.Sync, token);
  }

  struct Collected : NetworkResult {
    std::vector<CollectableReward> Paid;  ///< now, with what was paid
    bool HasPaidBefore = false;           ///< some were the player's already
  };
  /// Prizes without an answer are asked for again the next time, and paid then. One call runs at a time: two that cross
  /// would pay a prize twice.
  Task<Collected> Collect(std::vector<CollectableReward> prizes, Common::SkuChangeSource source,
                          CancellationToken token, bool shouldMetersCount = false);

 private:
  void Remember(const std::vector<CollectableReward>& prizes);
  void Forget(const std::vector<CollectableReward>& prizes, bool arePaid);
  void Pay(const std::vector<Common::RewardListData>& rewards, Common::SkuChangeSource source, bool shouldMetersCount);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<DiceQuestPrizes>();
  AsyncSemaphore _turn;
  CancellationSource _player;  ///< no answer is taken for the next one
  Subscription _playerChanged;
};

}  // namespace Features::DiceQuest
