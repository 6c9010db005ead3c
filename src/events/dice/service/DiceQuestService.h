#pragma once
#include "common/lifecycle/IApplicationLifecycleNotifier.h"
#include "common/lifecycle/ILiveEvent.h"
#include "common/session/Session.h"
#include "events/dice/service/DiceQuestPrizes.h"
#include "events/dice/service/DiceQuestServiceMessagingListener.h"

namespace Features::DiceQuest {

/// Turns energy into dice. The services are told of the dice at once, so the energy that they cost is saved too.
class DiceQuestEnergyToDiceConverter : public Object {
 public:
  DiceQuestEnergyToDiceConverter(Ref<IDiceQuestDataProviderService> data, Ref<Common::IFinanceProcessor> finance,
                                 Ref<Common::IRequestSaveNotifier> save)
      : _data(std::move(data)), _finance(std::move(finance)), _save(std::move(save)) {}
  /// One full bar; false when there is none.
  bool Convert();
  void ConvertAllExtraEnergy() {
    while (Convert()) {
    }
  }

 private:
  Ref<IDiceQuestDataProviderService> _data;
  Ref<Common::IFinanceProcessor> _finance;
  Ref<Common::IRequestSaveNotifier> _save;
};

/// Keeps the record in step with the server while the feature is on: it asks at its start, when the device comes
/// online, when the game is in front again, for another player and when the run is over, and lets the player take part
/// in a run that has begun. Each time it first asks for the prizes that are owed an answer, as the next run would make
/// them forgotten.
class DiceQuestService : public Object, public IDisposable, public Common::ILiveEvent {
 public:
  enum class DiceQuestServiceState { Inactive, Active };
  struct Needs {
    Ref<Common::IRepository<DiceQuestData>> Record;
    Ref<Common::IRepository<Common::UserDiceState>> Dice;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::UnsyncedData>> Device;
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestNetworkModule> Network;
    Ref<DiceQuestServiceMessagingListener> Pushes;
    Ref<DiceQuestPrizes> Prizes;
    Ref<DiceQuestEnergyToDiceConverter> Energy;
    Ref<IDiceQuestAnalytics> Analytics;
    Ref<Common::IFinanceProcessor> Finance;
    Ref<Common::IApplicationLifecycleNotifier> Lifecycle;
    Ref<Common::IUserOnlineStatusProvider> Online;
    Ref<Common::PlayerChange> PlayerChange;
    Ref<Common::ITimeService> Time;
  };
  explicit DiceQuestService(Needs needs) : _use(std::move(needs)) {}

  Event<> StateChanged;
  DiceQuestServiceState State() const { return _state; }

  void Initialize();
  void Dispose() override;
  void LookForNextRun() override;

  /// A newer refresh takes the place of one that runs. Between a sign-in and the sync it waits: the services hold
  /// another farm of the user's, whose rewards have the same numbers as the device's.
  Task<NetworkResult> UpdateDiceQuestStatus(CancellationToken token);
  /// Takes one die. A throw without an answer may count: the record is then asked for, and the throw is completed when
  /// the token stands elsewhere there.
  Task<NetworkResult> ThrowDice(CancellationToken token);
  /// The last throw has no answer, and neither has the question what became of it.
  bool IsPlaceUnknown() const { return _isPlaceUnknown; }

 private:
  void SetState(DiceQuestServiceState state);
  void ResetRecord() { _use.Record->Update(nullptr, Common::UpdateReasonType::ResetProgress); }
  void OnBalancePushed(const DiceQuestMessageData& message);
  /// Those without an answer; once the run is over also those that the player hasn't fetched on the board.
  std::vector<CollectableReward> OwedPrizes() const;
  Task<> UpdateAndActivateDiceQuest();
  /// Whatever became of their run; the meters on the screen count them. False while some have no answer.
  Task<bool> CollectOwedPrizes(CancellationToken token);
  /// Once for each run, also when the answer to the activation was lost.
  void WelcomeToRun();
  NetworkResult TakeAnswer(const DiceQuestNetworkModule::StatePackage& package);

  Needs _use;
  Ref<ILogger> _logger = GetLogger<DiceQuestService>();
  DiceQuestServiceState _state = DiceQuestServiceState::Inactive;
  std::optional<CancellationSource> _refresh;
  CancellationSource _stopped;
  bool _isCollecting = false;
  int _refusals = 0;  // one after the other, of the prizes that are owed
  bool _isPlaceUnknown = false;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::DiceQuest
