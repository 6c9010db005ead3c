/*
 * Runs the hub's decorators in a state machine with fake popups and services, and checks which
 * states they bring up and in what order. Each case binds its services, starts the machine, and
 * then raises events, lets time pass with Step and ends states with Answer. The states and some of
 * the fakes write to a shared trace; TakeTrace gives what was added since it was last called, so
 * each check depends on the ones before it.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/repositories/HeldRecord.h"
#include "map/hub/decorators/FacebookFirstLoginStateMachineDecorator.h"
#include "map/hub/decorators/ForceLinkStateMachineDecorator.h"
#include "map/hub/decorators/ForceUpdateStateMachineDecorator.h"
#include "map/hub/decorators/PurchaseRestoreStateMachineDecorator.h"
#include "map/hub/decorators/SyncStateMachineDecorator.h"
#include "presentation/flows/DecoratorFixture.h"

using namespace Common;
using namespace Common::StandIns;

namespace {
/// Stands for popups of the shared UI; each has a state of its own.
class UpdatePopup : public State<> {};
class ReloadPopup : public State<> {};
struct Popups : IStockPopups {
  Factory<UpdatePopup> Update;
  Factory<ReloadPopup> Reload;
  Popups(Factory<UpdatePopup> update, Factory<ReloadPopup> reload) : Update(update), Reload(reload) {}
  StackEntry ForceUpdate(Texts) override { return StateMachineTools::GoTo(Update).WithoutPayload(); }
  // Drops the entry that would follow the popup, so in these tests a reload is seen as ReloadPopup
  // alone, without SyncReloadState.
  StackEntry SyncStarted(Texts, StackEntry) override { return StateMachineTools::GoTo(Reload).WithoutPayload(); }
};

// Binds all five decorators, while each test binds the services of just the one that it names in
// MachineWith.
struct FlowWithPopups : Flow {
  LogCapture Log;
  FlowWithPopups() {
    // A table without any terms is enough: the sync decorator asks for translations as soon as it
    // starts, but no test looks at the texts.
    Engine::StringTables::Current().Open({"en"}, [](std::string) -> Task<std::string> { co_return "{}"; });
    In->Bind<SyncStateMachineDecorator>();
    In->Bind<FacebookFirstLoginStateMachineDecorator>();
    In->Bind<PurchaseRestoreStateMachineDecorator>();
    In->Bind<ForceUpdateStateMachineDecorator>();
    In->Bind<ForceLinkStateMachineDecorator>();
    In->Bind<ShownPlain<UpdatePopup>>().As<UpdatePopup>();
    In->Bind<ShownPlain<ReloadPopup>>().As<ReloadPopup>();
    In->Bind<Popups>().As<IStockPopups>().Single();
  }
};
}  // namespace

TEST_CASE("restored products are shown one after the other, when the hub is alone; none is lost") {
  struct Queue : IRestoredProducts {
    int Count = 0;
    bool HasRestoredProductInQueue() const override { return Count > 0; }
    Ref<ShopProduct> DequeueRestoredProduct() override {
      --Count;
      return std::make_shared<ShopProduct>();
    }
  };
  FlowWithPopups flow;
  auto queue = std::make_shared<Queue>();
  flow.In->Bind(queue).As<IRestoredProducts>();
  flow.In->Bind<ShownWith<PurchaseRestoredState>>().As<PurchaseRestoredState>();
  flow.Start<MachineWith<PurchaseRestoreStateMachineDecorator>>();
  auto restore = [&] {
    // The count goes up before the event, because the decorator looks into the queue while the
    // event is being raised.
    ++queue->Count;
    queue->ProductTransactionRestored();
  };
  restore();
  restore();  // while the first one's state is still on its way
  flow.Step();
  CHECK(TakeTrace() == "Hub, PurchaseRestoredState");
  // Two products were added and one was taken: the second event came while a switch was pending
  // and left its product in the queue.
  CHECK(queue->Count == 1);
  flow.Answer<PurchaseRestoredState>();
  // No Hub stands between the two, since the next product is taken as soon as the first one's
  // state has stopped.
  CHECK(TakeTrace() == "PurchaseRestoredState");
  flow.Answer<PurchaseRestoredState>();
  CHECK(TakeTrace() == "Hub");

  flow.Answer<Hub>(flow.To<Popup>());
  // While the popup is open the event takes nothing. The product stays in the queue until the try
  // that follows the popup's end.
  restore();
  flow.Step();
  CHECK(TakeTrace() == "Popup");
  flow.Answer<Popup>();
  CHECK(TakeTrace() == "PurchaseRestoredState");

  flow.Answer<PurchaseRestoredState>();
  flow.Answer<Hub>(flow.To<Popup>());
  flow.Answer<Popup>(StateMachineTools::Exit());  // as to a level, which begins behind a loader
  restore();
  // The machine is being left, so no state would run to grant the product. It has to stay in the
  // queue.
  CHECK(queue->Count == 1);
}

TEST_CASE("the first login's credits are shown once, also when they were there before the hub ran") {
  struct Bonus : IFacebookFirstLoginBonusController {
    Ref<RewardWithAmount> Reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, 5);
    Ref<RewardWithAmount> AvailableRewardData() const override { return Reward; }
    // The reward is gone once its showing has begun, so after the popup there is only the hub to
    // show, until the test sets a new reward.
    void OnRewardStarted() override { Reward = nullptr; }
  };
  FlowWithPopups flow;
  auto bonus = std::make_shared<Bonus>();
  flow.In->Bind(bonus).As<IFacebookFirstLoginBonusController>();
  flow.In->Bind<ShownWith<AddCreditsPopupState>>().As<AddCreditsPopupState>();
  flow.Start<MachineWith<FacebookFirstLoginStateMachineDecorator>>();
  // No event was raised: the reward that was there at the start is enough, and its popup comes
  // even before the hub is traced.
  CHECK(TakeTrace() == "AddCreditsPopupState");
  flow.Answer<AddCreditsPopupState>();
  CHECK(TakeTrace() == "Hub");
  bonus->Reward = std::make_shared<RewardWithAmount>(RewardSkuId::Credits, 5);
  bonus->RewardReceived();
  flow.Step();
  CHECK(TakeTrace() == "AddCreditsPopupState");
}

TEST_CASE("an old version is told once that it needs an update") {
  struct Config : Object, IOptionsMonitor<ForceUpdateConfigData> {
    Ref<ForceUpdateConfigData> Value = std::make_shared<ForceUpdateConfigData>();
    Event<const ForceUpdateConfigData&> Changed;
    Ref<const ForceUpdateConfigData> CurrentValue() override { return Value; }
    Subscription OnChange(std::function<void(const ForceUpdateConfigData&)> listener) override {
      return Changed.Subscribe(std::move(listener));
    }
  };
  // The device's facts outlive this test, so the former version is kept here and put back at the
  // end.
  auto version = std::exchange(Engine::Device().Facts.ApplicationVersion, "1.15.0");
  FlowWithPopups flow;
  auto config = std::make_shared<Config>();
  // The same version as the application's: the minimum itself is still good enough, so no popup
  // may come.
  config->Value->MinVersion = "1.15.0";
  flow.In->Bind(config).As<IOptionsMonitor<ForceUpdateConfigData>>();
  flow.Start<MachineWith<ForceUpdateStateMachineDecorator>>();
  config->Changed(*config->Value);
  flow.Step();
  CHECK(TakeTrace() == "Hub");
  // Two parts against the three of 1.15.0. The second part decides, 16 against 15, so the
  // application is too old.
  config->Value->MinVersion = "1.16";
  // The change is announced twice before the machine goes on, yet the trace below may hold just
  // one UpdatePopup.
  for (int i = 0; i < 2; ++i) config->Changed(*config->Value);
  flow.Step();
  flow.Answer<UpdatePopup>();
  CHECK(TakeTrace() == "UpdatePopup, Hub");
  Engine::Device().Facts.ApplicationVersion = version;
}

TEST_CASE("progress from the server interrupts the hub, other states only when they end") {
  struct Sync : ISyncService {
    bool MayReplaceRecord() const override { return false; }
    bool IsInStep() const override { return true; }
    bool Popup = false, Reload = false;
    bool NeedShowSyncPopup() const override { return Popup; }
    bool NeedReloadMainGameSession() const override { return Reload; }
    // Leaves a mark in the trace, which shows that the server's data is applied before the popup
    // comes up.
    void ApplyServerPlayerData() override { gTrace.push_back("apply"); }
    // Ends the need for a reload. If it stayed, the decorator would begin another one after the
    // next state that stops.
    void NotifyAccomplishSessionReloading() override { Reload = false; }
    Task<> InitiateStartSession() override { return {}; }
    std::pair<PlayerMetaData, PlayerMetaData> GetPlayerMeta() const override { return {}; }
    Task<bool> SetChooseFromSyncPopup(bool) override { co_return false; }
  };
  // The second base is what counts: the decorator looks for IAccountChangingState on the stack and
  // then lets sync come next instead of at once.
  class Connect : public Popup, public IAccountChangingState {};
  FlowWithPopups flow;
  auto sync = std::make_shared<Sync>();
  flow.In->Bind(sync).As<ISyncService>();
  flow.In->Bind<ShownPlain<SyncState>>().As<SyncState>();
  flow.In->Bind<ShownPlain<SyncReloadState>>().As<SyncReloadState>();
  flow.In->Bind<ShownPlain<Connect>>().As<Connect>();
  flow.Start<MachineWith<SyncStateMachineDecorator>>();

  sync->Reload = true;
  sync->OnChangeReloadMainGameSession();
  flow.Step();
  CHECK(TakeTrace() == "Hub, apply, ReloadPopup");
  flow.Answer<ReloadPopup>();

  flow.Answer<Hub>(flow.To<Connect>());
  sync->Popup = true;
  // The handler passes this over because Connect is open. The flag stays set, and the decorator
  // reads it again when a state stops.
  sync->OnChangeNeedShowSyncPopup();
  flow.Step();
  CHECK(TakeTrace() == "Hub, Connect");
  flow.Answer<Connect>(flow.To<Connect>());  // the account's states end first
  CHECK(TakeTrace() == "Connect");
  flow.Answer<Connect>();
  // Sync has waited for both account states, but still comes before the hub is shown again.
  CHECK(TakeTrace() == "SyncState");
}

TEST_CASE("a social account whose sync failed is logged out") {
  // One object plays four services, so the test can raise events and set errors in one place.
  struct Notifier : ISyncServiceNotifier,
                    ISyncServiceFailNotifier,
                    IUserOnlineStatusProvider,
                    IPlayerDataMigratorNotifier {
    bool Errors = false;
    bool AnyErrorsOccurs() const override { return Errors; }
    void ResetErrors() override { Errors = false; }
    bool IsOnline() const override { return true; }
    bool WasPlayerDataFixed() const override { return false; }
    bool WasApplicationUpdated() const override { return false; }
  };
  struct Account : ISocialAccount {
    void SignOut() override { gTrace.push_back("signed out"); }
  };
  // The empty OnInitialize replaces the controller's own, so the test sees that it is shown
  // without any of its work. Logout below does the same.
  class Link : public Shows<ForceLinkController> {
    Task<> OnInitialize(CancellationToken) override { return {}; }
  };
  class Logout : public Shows<LogoutController> {
    Task<> OnInitialize(CancellationToken) override { return {}; }
  };
  FlowWithPopups flow;
  auto device = std::make_shared<HeldRecord<UnsyncedData>>();
  auto notifier = std::make_shared<Notifier>();
  auto session = std::make_shared<RuntimeDataRepository>();
  // Must have run before the test reaches for the session's data through Get() further down.
  RunToEnd(session->Initialize());
  flow.In->Bind(device).As<IRepository<UnsyncedData>>();
  flow.In->Bind(session).As<IRepository<RuntimeData>>();
  flow.In->Bind(notifier)
      .As<ISyncServiceNotifier, ISyncServiceFailNotifier, IUserOnlineStatusProvider, IPlayerDataMigratorNotifier>();
  flow.In->Bind<Account>().As<ISocialAccount>().Transient();
  flow.In->Bind<Link>().As<ForceLinkController>();
  flow.In->Bind<Logout>().As<LogoutController>();
  flow.In->Bind<ShownPlain<LoginFailedState>>().As<LoginFailedState>();
  flow.Start<MachineWith<ForceLinkStateMachineDecorator>>();
  // Throws away what the start has traced, so that the checks below see only what the events
  // cause.
  TakeTrace();

  notifier->StartSessionFailed();
  flow.Step();
  CHECK(TakeTrace() == "");  // a guest
  // The player is still a guest here, and this hint brings up the offer to link an account.
  notifier->ProcessingHintCompleted(SyncHint::NO_SYNC, true);
  flow.Step();
  CHECK(TakeTrace() == "show Link");

  // With a credential type the player counts as having a social account. The same event that did
  // nothing for the guest now leads to a logout.
  device->Data->CredentialType = "facebookId";
  notifier->StartSessionFailed();
  flow.Step();
  CHECK(device->Data->IsLoginFailed);
  CHECK(TakeTrace() == "show Logout, signed out, LoginFailedState");
  flow.Answer<LoginFailedState>();
  CHECK(TakeTrace() == "Hub");

  notifier->Errors = true;
  session->Get()->IsUnderLoginFlow = true;
  // No event is raised this time: the errors are noticed when the hub's state ends, and the trace
  // has the failed login but not the Popup that was asked for.
  flow.Answer<Hub>(flow.To<Popup>());
  CHECK(TakeTrace() == "show Logout, signed out, LoginFailedState");
  // The errors were reset on the way, so they aren't left for a later state to find.
  CHECK(!notifier->Errors);
}
