/*
 * Runs one visit to the Hall of Farms, from loading to the way back. OnInitialize() switches the
 * cameras, fetches the season data, starts the interface and the downloads and prepares the state
 * machine. RunningForResult() then starts the machine and waits for Answer, which comes from the
 * close event or, if the machine ends by itself, after a popup. _seasonInfo and _hasFailed carry
 * the result of the first part into the second, where they decide which popup is shown.
 */
#include "farm/hall/states/HallOfFarmsScreenState.h"

#include "engine/scene/Scene.h"
#include "farm/hall/data/HallOfFarmsNames.h"
#include "farm/hall/data/HallOfFarmsTerms.h"
#include "framework/controllers/RunController.h"
#include "presentation/windows/popups/GenericPopupRequest.h"

namespace Features::HallOfFarms {

Task<> HallOfFarmsScreenState::OnInitialize(Common::HallOfFarmsTriggerPayload payload, CancellationToken token) {
  _payload = payload;
  try {
    co_await Start(GetCancellationToken(token));
  } catch (const OperationCanceled&) {
    // Cancellation has to reach the caller; without this clause the catch-all below would count it
    // as a failure.
    throw;
  } catch (...) {
    // The error goes no further, so the state can still run and lead the player back. ExplainEnd()
    // reads the flag to choose its popup.
    _hasFailed = true;
    Logger().Error("The Hall of Farms could not be opened", std::current_exception());
  }
}

Task<> HallOfFarmsScreenState::Start(CancellationToken token) {
  _use.Cameras->SwitchCameraTo({Common::CameraId::HallOfFarms, Common::CameraId::HallOfFarmsUI});
  co_await GetSeasonInfo(token);
  // Without seasons no machine is created, and RunMachine() goes straight on to the message.
  if (!_seasonInfo) co_return;
  co_await Children().InitAndRun(_use.Interface, *_seasonInfo, token);
  // Checked after each child, so that a cancelled visit does not start the next one.
  token.ThrowIfCancelled();
  co_await Children().InitAndRun(_use.Downloads, *_seasonInfo, token);
  token.ThrowIfCancelled();
  _machine = Children().Create(_use.Machine);
  co_await _machine->Initialize({GoTo(_use.FirstBook).WithPayload(*_seasonInfo)}, token);
}

Task<> HallOfFarmsScreenState::GetSeasonInfo(CancellationToken token) {
  auto outcome = std::make_shared<Farm::ResponseResultStorage>();
  auto progress = co_await _use.Progress->GetSeasonProgress(token, outcome);
  auto history = co_await _use.Progress->GetSeasonsHistory(token);
  // A missing history and one without seasons count alike. The event also needs an error from the
  // progress request; an empty history alone sends nothing.
  bool isEmpty = !history || history->Seasons.empty();
  if (isEmpty && outcome->ResponseResult == Farm::ResponseResultStorage::Result::Error)
    _use.Analytics->SendHallOfFarmsEmptyHistory();
  _seasonInfo = HallOfFarmsSeasonInfo::Create(progress.get(), history ? history->Seasons : SeasonHistory());
}

Task<StackInstruction> HallOfFarmsScreenState::RunningForResult(CancellationToken token) {
  // Not awaited, because the answer may come from HandleEvent() while the machine is still
  // running.
  RunMachine(GetCancellationToken(token)).Forget();
  return WaitForAnswer(Answer, std::move(token));
}

Task<> HallOfFarmsScreenState::RunMachine(CancellationToken token) {
  try {
    if (_machine) co_await _machine->Execute(token);
  } catch (const std::exception&) {  // the controller has logged it
    _hasFailed = true;
  }
  // After the close event the answer is already there, and a cancelled visit needs none, so
  // neither gets a popup.
  if (token.IsCancelled() || Answer.IsDone()) co_return;
  // The machine only ends by itself when its states fail.
  try {
    co_await ExplainEnd(token);
  } catch (const OperationCanceled&) {
  } catch (const std::exception&) {  // the way back stays open without words
    Logger().Error("The end of the visit could not be explained", std::current_exception());
  }
  // Reached even if the popup failed, so the player is still led back. The token is asked again
  // because it may have been cancelled while the popup was open.
  if (!token.IsCancelled()) Complete(GoToTriggerState());
}

Task<> HallOfFarmsScreenState::ExplainEnd(CancellationToken token) {
  // With season data, a machine that ended by itself has failed, even if no exception was caught.
  // Without the data, the flag tells a failed start from a player who has no farms.
  if (_seasonInfo || _hasFailed) co_return co_await Children().RunToDispose(_use.FailurePopup, {}, {.Token = token});
  // Start() returned before the interface was run, so the background for the message is opened
  // here.
  co_await OpenView<Engine::Node>(HallOfFarmsAssetNames::Background, Engine::Scene::Current().Root(), token);
  using Common::GetTranslation;
  Common::GenericPopupRequest request(_use.Overlay->Transform(), GetTranslation(HallOfFarmsTerms::NoFarms_Title),
                                      GetTranslation(HallOfFarmsTerms::NoFarms_Text),
                                      {Common::PopupButtonConfiguration::Ok()}, Common::PopupClosing::Backdrop);
  co_await Children().RunToDispose(_use.Message, request, {.Token = token});
}

bool HallOfFarmsScreenState::HandleEvent(const ControllerEvent& event) {
  if (!event.As<HallOfFarmsCloseEvent>()) return RootHallOfFarmsState::HandleEvent(event);
  TryStop(_machine).Forget();
  Complete(GoToTriggerState());
  return true;
}

StackInstruction HallOfFarmsScreenState::GoToTriggerState() {
  using Common::RootMapStatePayload;
  // Any source other than the farm leads to the map. The farm gets back the cost data that came
  // with the payload.
  if (_payload.Source == Common::HallOfFarmsTriggerSource::Farm)
    return GoTo(_use.Farm).WithPayload(Common::RequestFarmStateEvent(_payload.ProgressLevelCostData));
  return GoTo(_use.Map).WithPayload(
      std::make_shared<RootMapStatePayload>(RootMapStatePayload::Entering(Common::GoToMapFlowType::GoToMap)));
}

Task<> HallOfFarmsScreenState::OnStop(bool isForced) {
  // There is no machine if the start failed early or found no seasons.
  if (_machine) co_await TryStop(_machine, isForced);
}

}  // namespace Features::HallOfFarms
