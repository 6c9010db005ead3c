#pragma once
#include <deque>
#include <set>

#include "base/Log.h"
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/player/records/PlayerData.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/player/storage/DataProvider.h"
#include "common/session/SessionFollower.h"
#include "common/startup/Initialize.h"
#include "session/bonuses/BonusApiService.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "session/sync/api/Sync.h"

namespace Common::Bonuses {

/// Fetches and collects one command after the other. The id of a paid bonus is stored on the device until a fetch shows
/// that the server no longer holds the bonus; until then each fetch collects it instead of offering it. The same goes
/// for a bonus with a receipt in the player's record. Nothing is offered or given up while the sync may replace that
/// record: what was paid into it comes again with the new one.
class BonusService : public Object,
                     public IBonusService,
                     public IPostBaseInitialize,
                     public Features::Compliance::IPlayerTraces {
 public:
  struct Needs {
    Ref<BonusApiService> Api;
    Named<IDataProvider, DataProviderId::DravPlist> Store;
    Ref<IRepository<UnsyncedData>> Device;
    Ref<IRepository<PlayerData>> Player;
    Ref<ISyncService> Sync;
    Ref<IRequestSaveNotifier> Save;
    Ref<IApplicationLifecycleNotifier> Lifecycle;
    Ref<IUserSessionNotifier> Sessions;
  };
  explicit BonusService(Needs needs) : _use(std::move(needs)) {}
  Task<> Initialize() override;

  BonusServiceState ServiceState() const override { return _state; }
  std::vector<Bonus> GetBonusesByType(BonusType type) const override;
  bool HasBonusesByType(BonusType type) const override;
  std::vector<Bonus> PopBonusListByType(BonusType type) override;
  void CollectBonus(std::int64_t bonusId) override;
  void FetchBonuses() override;
  void Erase() override { StorePaidIds({}); }

 private:
  using Ids = std::vector<std::int64_t>;
  struct Command {
    std::optional<std::int64_t> BonusToCollect;  // none: a fetch
  };

  void Enqueue(Command command);
  Task<> ProcessCommands();
  Task<> ProcessCollectBonus(std::int64_t bonusId);
  Task<> ProcessFetchBonuses();
  Task<> SendFetchRequest();

  std::string GetPreferencesKey() const;
  static std::string ReceiptOf(std::int64_t bonusId);
  bool IsPlayerSaved() const;
  Ids LoadPaidIds() const;
  void StorePaidIds(const Ids& ids) const;

  Needs _use;
  Ref<ILogger> _logger = GetLogger<IBonusService>();
  BonusServiceState _state = BonusServiceState::Undefined;
  std::vector<Bonus> _bonuses;
  std::set<std::int64_t> _recentCollectedBonuses;  // confirmed since the last fetch, which may still list them
  std::deque<Command> _commands;                   // the first one is running
  std::optional<SessionFollower> _sessions;
  bool _areBonusesHeldBack = false;  // until it is certain which record stays
  Subscription _focus, _frames, _replaced;
};

}  // namespace Common::Bonuses
