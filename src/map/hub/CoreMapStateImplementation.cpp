/*
 * Waits on the idle map and turns what happens there into the next state. Taps, resume requests,
 * the back key and events each end in a stack instruction given to Complete. The hub's parts are
 * driven alongside, through Initialize, Run and Watch in this order, and get the events that the
 * state doesn't answer itself.
 */
#include "map/hub/CoreMapStateImplementation.h"

#include "map/hub/ChangeLevelState.h"
#include "map/hub/MapMenuState.h"
#include "map/scene/canvas/MapArrowViews.h"
#include "map/scene/canvas/MapCanvasScrollView.h"
#include "map/scene/download/MapAssetStatusState.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "presentation/farm/requests/ErrorPopup.h"

namespace Features::Hub {

Task<> CoreMapStateImplementation::OnInitialize(CancellationToken) {
  auto& canvas = *_use.Canvas;
  Listen(_use.Field->PlayerMarkerView->OnClick, [this] { Complete(GoTo(_use.Inventory).WithoutPayload()); });
  Listen(canvas.OnMenuClick, [this] {
    Complete(GoTo(_use.Menu).WithPayload(Common::RequestMenuStateEvent::QuitFromApplicationRequest(Canvas())));
  });
  Listen(canvas.Arrows->NextMap, [this] { OpenNeighbouringMap(+1); });
  Listen(canvas.Arrows->PrevMap, [this] { OpenNeighbouringMap(-1); });
  _parts.Initialize(Canvas());
  canvas.ScrollView->UnlockScroll();
  // Tied to the subscriptions, so that the scroll is locked again when they are released,
  // whichever exit was taken. The view may be gone by then, hence the test.
  Subscriptions().Attach([scroll = canvas.ScrollView] {
    if (scroll) scroll->LockScroll();
  });
  _use.PowerUps->ResetSelectedPowerUpList();
  return {};
}

Task<StackInstruction> CoreMapStateImplementation::RunningForResult(CancellationToken token) {
  _parts.Run();
  // A request made before this hub began raises no further event, so it is looked for first. If
  // there is one, the hub leaves at once and neither listens for the credits button nor lets the
  // parts watch.
  if (_use.Resume->IsMapResumeRequested()) {
    GoToMapResumeState();
  } else {
    Listen(_use.Resume->MapResumeRequested, &CoreMapStateImplementation::GoToMapResumeState);
    Listen(_use.Canvas->CreditsClicked, [this] {
      Complete(
          GoTo(_use.Store)
              .WithPayload({Common::PurchaseSourceType::SHOP_BUTTON_OF_CREDITS_METER_ON_PROGRESSION_MAP, Canvas()}));
    });
    _parts.Watch();
  }
  return CoreMapState::RunningForResult(std::move(token));
}

// The state's own answers come first. An empty instruction means that the event isn't one of them,
// and only then do the parts get it.
bool CoreMapStateImplementation::HandleEvent(const ControllerEvent& event) {
  auto answer = AnswerTo(event);
  if (!answer.HasValue()) return _parts.HandleEvent(event);
  Complete(std::move(answer));
  return true;
}

StackInstruction CoreMapStateImplementation::AnswerTo(const ControllerEvent& event) {
  if (auto* level = event.As<LevelProposal::MainMapLevelProposalStateEvent>()) {
    return ManyStates().GoTo(_use.Marker).WithPayload(*level).GoTo(_use.Proposal).WithPayload(level->Copy()).Done();
  }
  if (auto* change = event.As<Common::ChangeStateEvent>()) return change->StackedControllerInfo;
  if (auto* map = event.As<Common::GoToMapEvent>()) return ToMap(map->RootMapStatePayload);
  if (auto* status = event.As<Common::RequestMapAssetStatusStateEvent>()) {
    return GoTo(_use.AssetStatus).WithPayload(status->Payload);
  }
  if (auto* level = event.As<Common::RequestChangeLevelStateEvent>()) return GoTo(_use.ChangeLevel).WithPayload(*level);
  return {};
}

StackInstruction CoreMapStateImplementation::ToMap(Ref<Common::RootMapStatePayload> payload) {
  return GoTo(_use.AssetStatus).WithPayload({Common::MapSwitchType::Button, std::move(payload)});
}

void CoreMapStateImplementation::OpenNeighbouringMap(int step) {
  using Payload = Common::RootMapStatePayload;
  auto make = step > 0 ? &Payload::ToNextMap : &Payload::ToPrevMap;
  // From map 3 a step of +1 asks ToNextMap for 4, and a step of -1 asks ToPrevMap for 2.
  int map = int(_use.Player->Get()->MapIndex) + step;
  Complete(ToMap(std::make_shared<Payload>(make(map, Common::GoToMapFlowType::Default))));
}

// Reached from the check at the start and from the notifier's event, so a tap may already have
// decided the next state. That is tested before ProcessResumeRequest, which would otherwise use up
// a request that can't be followed.
void CoreMapStateImplementation::GoToMapResumeState() {
  if (Answer.IsDone()) return;  // the request waits for the next hub
  _use.Resume->ProcessResumeRequest();
  Complete(GoTo(_use.ResumeState).WithoutPayload());
}

void CoreMapStateImplementation::OnBackKeyPressed() {
  // An open error popup takes the key for itself; the question about quitting comes only if none
  // was closed.
  if (!Farm::ErrorPopupControllerWithResult::CloseBelow(*this)) Complete(_use.Quit->Ask(Canvas()));
}

}  // namespace Features::Hub
