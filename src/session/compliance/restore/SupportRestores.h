#pragma once
#include <deque>

#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/finance/FinanceProcessor.h"
#include "common/player/records/DecoRecords.h"
#include "common/player/records/DiceRecords.h"
#include "common/player/records/FarmRecords.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/repositories/PlayerChange.h"
#include "common/player/repositories/SaveNotifier.h"
#include "common/startup/Initialize.h"
#include "common/time/ITimeService.h"
#include "events/pass/api/IFarmerPassFacade.h"
#include "events/pass/api/IMilestones.h"
#include "session/bonuses/api/IBonusService.h"
#include "session/compliance/restore/RestoreConversion.h"

namespace Features::Compliance {

class SupportServiceRestoreProcessor {
 public:
  struct Needs {
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Unsynced;
    Ref<Common::IRepository<Common::FarmSeasonProgressResponse>> Season;
    Ref<Common::IRepository<Common::DecoCurrencyData>> DecoCurrency;
    Ref<Common::IRepository<Common::UserDiceState>> Dice;
    Ref<Missions::IFarmerPassFacade> Pass;
    Ref<Missions::IMilestonesDataProvider> Milestones;
    Ref<Common::ITimeService> Time;
    Ref<Common::IAnalyticsStream> Stream;
    Ref<Common::CommonEventFactory> Events;
  };
  explicit SupportServiceRestoreProcessor(Needs needs) : _use(std::move(needs)) {}

  /// Weighed against the balances of this moment.
  RestoreData GetRestoreData(const Common::Bonus& bonus) const;
  void ApplyRestore(const RestoreData& restore) const;

 private:
  Needs _use;
};

/// Queues the restores that the bonus service brings, and applies each once.
class SupportServiceRewardsController : public Object, public Common::IBootstrapInitialize {
 public:
  SupportServiceRewardsController(Ref<Common::IBonusService> bonuses, Ref<Common::PlayerChange> player,
                                  Ref<SupportServiceRestoreProcessor> processor)
      : _bonuses(std::move(bonuses)), _player(std::move(player)), _processor(std::move(processor)) {}

  Task<> Initialize() override;

  /// Raised after an update of the bonuses that has left a restore waiting.
  Event<> RestoreReceived;
  /// The oldest that waits; may be none. It is weighed now and not when it came, for a level may lie between. One that
  /// can't be read is passed over until the next update.
  Ref<const RestoreData> GetRestoreData();
  /// Nothing happens when the restore no longer waits: it was applied, or another game goes on.
  void ApplyRestore(const RestoreData& restore);

 private:
  void UpdateRewards();

  Ref<Common::IBonusService> _bonuses;
  Ref<Common::PlayerChange> _player;
  Ref<SupportServiceRestoreProcessor> _processor;
  std::deque<Common::Bonus> _availableBonuses;
  Subscription _updated, _playerChanged;
};

}  // namespace Features::Compliance
