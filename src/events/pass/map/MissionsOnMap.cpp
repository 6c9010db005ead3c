/*
 * Connects the farmer pass to the map through parts that join the map's own collections. Requests
 * and automatic triggers on the hub turn into instructions that lead to the popup or a lesson, the
 * daily harvest gets the popup as its follow-up, and a decorator adds the auto-open state after a
 * restore. The install function also puts four states into the map chain and binds what the
 * lessons and the progress display need.
 */
#include "events/pass/map/MissionsOnMap.h"

#include "events/pass/map/MissionsChainStates.h"
#include "events/pass/map/MissionsProgressController.h"
#include "events/pass/tutorials/MissionsAutoShowTutorialState.h"
#include "events/pass/views/MissionsProgressView.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapDecorators.h"
#include "session/compliance/api/ISupportRestorePopupState.h"
#include "tutorials/map/api/MapTutorials.h"

namespace Features::Missions {
namespace {

// Turns a request for the popup into the completion of whatever this part belongs to, with the
// source handed through unchanged as the popup's payload.
class MissionsPopupRequestPart : public Hub::HubPart {
 public:
  MissionsPopupRequestPart(Ref<MissionsShowPopupObserver> requests, Factory<MissionsPopupState> popup)
      : _requests(std::move(requests)), _popup(std::move(popup)) {}

  void OnInitialize() override {
    Listen(_requests->MissionsPopupRequested, [this](MissionsPopupRequestSource source) {
      Complete(StateMachineTools::GoTo(_popup).WithPayload(source));
    });
  }

 private:
  Ref<MissionsShowPopupObserver> _requests;
  Factory<MissionsPopupState> _popup;
};

/// What opens the popup by itself on the idle map: a lesson, or rewards that have waited too long.
class MissionsAutoShowPart : public Hub::HubPart {
 public:
  struct Needs {
    Ref<IFarmerPassFacade> Pass;
    Ref<MissionsTutorialStatusProvider> Status;
    Factory<MissionsAutoShowTutorialState> Lesson;
    Factory<MissionsAutoShowPopupController> Watcher;
  };
  explicit MissionsAutoShowPart(Needs needs) : _use(std::move(needs)) {}

  void Subscribe() override {
    // The event's argument is ignored: AutomaticPopup reads the tutorial type afresh, so the
    // status provider stays the one source of it.
    Listen(_use.Status->TutorialRequested, [this](auto) { CheckAutomaticPopups(); });
  }
  StackInstruction AutomaticPopup() override {
    auto type = _use.Status->TutorialType();
    // An empty instruction means that this part has nothing to open.
    if (type == FarmerPassTutorialType::None || !MayOpen()) return {};
    return StateMachineTools::GoTo(_use.Lesson).WithPayload(type);
  }
  void Launch() override {
    // The watcher runs as a child of the hub and isn't awaited, so launching goes on at once.
    if (MayOpen()) Hub().Children().InitAndRun(_use.Watcher).Forget();
  }

 private:
  // Besides a ready trail, this asks that the popup hasn't failed before; otherwise the idle map
  // could keep trying to open it by itself.
  bool MayOpen() const { return _use.Pass->IsMyTrailReady() && !HasFailed(ClassId::Of<MissionsPopupState>()); }
  Needs _use;
};

class MissionsAfterDailyHarvest : public Object, public Harvest::IHarvestCollectPart {
 public:
  MissionsAfterDailyHarvest(Ref<IFarmerPassFacade> pass, Factory<MissionsPopupState> popup)
      : _pass(std::move(pass)), _popup(std::move(popup)) {}

  StackEntry AfterDailyHarvest() override {
    // Null stands for no follow-up to the harvest.
    if (!_pass->IsMyTrailReady()) return nullptr;
    return StateMachineTools::GoTo(_popup).WithPayload(MissionsPopupRequestSource::AutoOpen);
  }

 private:
  Ref<IFarmerPassFacade> _pass;
  Factory<MissionsPopupState> _popup;
};

/// Opens the popup after the support's restore, where that has brought a milestone or a golden ticket.
class FarmerPassDataUpdateByRestoreStateMachineDecorator : public BaseStateMachineDecorator {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::FarmerPassData>> Record;
    Ref<IMissionsDataProvider> Missions;
    Ref<IMilestonesDataProvider> Trail;
    Factory<MissionsAutoOpenPopupState> AutoOpen;
  };
  explicit FarmerPassDataUpdateByRestoreStateMachineDecorator(Needs needs) : _use(std::move(needs)) {}

  Task<> OnAfterStop(Ref<ControllerBase> state, const StateStack&) override {
    // Two things must meet: the last update of the record came from a restore, and the state that
    // has just stopped is the restore popup.
    if (!_isUpdatedByRestore || !dynamic_cast<Compliance::ISupportRestorePopupState*>(state.get())) return {};
    // A popup already on the stack must not be opened a second time. The flag stays set here.
    if (_stackController->ContainsKindOf<MissionsPopupState>()) return {};
    // A completed milestone counts only while missions are active, whereas a waiting golden ticket
    // is enough by itself.
    if ((_use.Missions->HasActiveMissions() && _use.Trail->HasCompletedMilestones()) ||
        _use.Trail->NeedToActivateGoldenTrail()) {
      _stackController->AddState({StateMachineTools::GoTo(_use.AutoOpen).WithoutPayload()});
      // Cleared once the state has been added, so one restore leads to one opening. If nothing was
      // due, the flag stays set until the next update decides it anew.
      _isUpdatedByRestore = false;
    }
    return {};
  }

 private:
  Task<> OnInitialize(IStackController* machine, CancellationToken token) override {
    Listen(_use.Record->OnUpdated, [this](const Common::RepositoryUpdateReason& reason) {
      // Assigned on each update, not just set: a restore followed by an update for another reason
      // leaves this false.
      _isUpdatedByRestore = reason.Type == Common::UpdateReasonType::Restore;
    });
    return BaseStateMachineDecorator::OnInitialize(machine, std::move(token));
  }

  Needs _use;
  bool _isUpdatedByRestore = false;
};

}  // namespace

// The implementations are bound to their doors before the chain is joined, and the chain names the
// doors, so that it doesn't depend on the concrete classes.
void InstallMissionsOnMap(Container& container) {
  container.Bind<MissionsAutoOpenPopupStateImplementation>().As<MissionsAutoOpenPopupState>();
  container.Bind<MissionsRewardsCollectionRecoveryState>();
  container.Bind<MissionsNotificationState>();
  container.Bind<MissionsProgressStateImplementation>().As<MissionsProgressState>();
  Hub::JoinMapChain<MissionsAutoOpenPopupState>(container, "MissionsAutoOpenPopupState");
  Hub::JoinMapChain<MissionsRewardsCollectionRecoveryState>(container, "MissionsRewardsCollectionRecoveryState");
  Hub::JoinMapChain<MissionsNotificationState>(container, "MissionsNotificationState");
  Hub::JoinMapChain<MissionsProgressState>(container, "MissionsProgressState");

  // The same part serves the hub and the map tutorials, so a request is also heard while a
  // tutorial is waiting for an answer. Being transient, it is made anew for its users.
  container.Bind<MissionsPopupRequestPart>()
      .Transient()
      .Joins<Hub::MapHub>()
      .Joins<Common::Tutorial::MapTutorialAnswers>();
  container.Bind<MissionsAutoShowPart>().Transient().Joins<Hub::MapHub>(20);
  container.Bind<MissionsAfterDailyHarvest>().Transient().Joins<Harvest::HarvestCollectParts>();
  container.Bind<FarmerPassDataUpdateByRestoreStateMachineDecorator>().Joins<Hub::MapDecorators>(
      "FarmerPassDataUpdateByRestore");

  container.Bind<MissionsTutorialStatusProvider>().Joins<FarmerPassSteps>("MissionsTutorialStatusProvider").Single();
  container.Bind<MissionsAutoShowTutorialState>();
  container.Bind<MissionsProgressController>();
  container.Bind<MissionsHorizontalProgressController>();
  Engine::RegisterComponents<MissionsProgressView, MissionsProgressBarView>();
}

}  // namespace Features::Missions
