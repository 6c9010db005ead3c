/*
 * Supplies the parts of a side screen that are special to the Hall of Farms. Start() loads the
 * seasons, runs the interface and the downloads and returns the first state for the machine, or an
 * empty list if there are no seasons. A close event completes the visit with WayBack(), which goes
 * by the source in the payload. AfterFailure() uses the base's handling for real failures and has
 * its own message for a player without farms.
 */
#include "farm/hall/states/RootHallOfFarmsStateImplementation.h"

#include "engine/scene/Scene.h"
#include "farm/hall/data/HallOfFarmsNames.h"
#include "farm/hall/data/HallOfFarmsTerms.h"
#include "presentation/windows/popups/GenericPopupRequest.h"

namespace Features::HallOfFarms {

Task<> RootHallOfFarmsStateImplementation::OnInitialize(Common::HallOfFarmsTriggerPayload payload,
                                                        CancellationToken token) {
  // Stored before anything can fail, because WayBack() needs the source in any case.
  _payload = payload;
  return Open(Start(GetCancellationToken(token)));
}

Task<std::vector<StackEntry>> RootHallOfFarmsStateImplementation::Start(CancellationToken token) {
  _use.Cameras->SwitchCameraTo({Common::CameraId::HallOfFarms, Common::CameraId::HallOfFarmsUI});
  co_await GetSeasonInfo(token);
  // An empty list means that there is no book to open; it is not reported as an error.
  if (!_seasonInfo) co_return {};
  co_await Children().InitAndRun(_use.Interface, *_seasonInfo, token);
  // A cancelled visit must not go on to start the downloads.
  token.ThrowIfCancelled();
  co_await Children().InitAndRun(_use.Downloads, *_seasonInfo, token);
  token.ThrowIfCancelled();
  co_return {GoTo(_use.FirstBook).WithPayload(*_seasonInfo)};
}

Task<> RootHallOfFarmsStateImplementation::GetSeasonInfo(CancellationToken token) {
  auto outcome = std::make_shared<Farm::ResponseResultStorage>();
  // The history is requested before the progress is awaited and collected afterwards, so the
  // second request need not wait for the first answer.
  auto seasons = _use.Progress->GetSeasonsHistory(token);
  auto progress = co_await _use.Progress->GetSeasonProgress(token, outcome);
  auto history = co_await std::move(seasons);
  // The event needs both an empty history and an error from the progress request.
  bool isEmpty = !history || history->Seasons.empty();
  if (isEmpty && outcome->ResponseResult == Farm::ResponseResultStorage::Result::Error)
    _use.Analytics->SendHallOfFarmsEmptyHistory();
  _seasonInfo = HallOfFarmsSeasonInfo::Create(progress.get(), history ? history->Seasons : SeasonHistory());
}

Task<> RootHallOfFarmsStateImplementation::AfterFailure(CancellationToken token) {
  // What remains after this line is a visit that ended without an error because no seasons were
  // found.
  if (HasFailed()) co_return co_await SideScreenState::AfterFailure(token);
  co_await OpenView<Engine::Node>(HallOfFarmsAssetNames::Background, Engine::Scene::Current().Root(), token);
  using Common::GetTranslation;
  Common::GenericPopupRequest request(_use.Overlay->Transform(), GetTranslation(HallOfFarmsTerms::NoFarms_Title),
                                      GetTranslation(HallOfFarmsTerms::NoFarms_Text),
                                      {Common::PopupButtonConfiguration::Ok()}, Common::PopupClosing::Backdrop);
  co_await Children().RunToDispose(_use.Message, request, {.Token = token});
}

bool RootHallOfFarmsStateImplementation::HandleEvent(const ControllerEvent& event) {
  if (!event.As<HallOfFarmsCloseEvent>()) return SideScreenState::HandleEvent(event);
  // This class holds no machine of its own, so it only has to give the answer.
  Complete(WayBack());
  return true;
}

StackInstruction RootHallOfFarmsStateImplementation::WayBack() {
  // The base already knows the way to the map; any other source leads to the farm, with the cost
  // data from the payload.
  if (_payload.Source == Common::HallOfFarmsTriggerSource::Map) return SideScreenState::WayBack();
  return GoTo(_use.Farm).WithPayload(Common::RequestFarmStateEvent(_payload.ProgressLevelCostData));
}

}  // namespace Features::HallOfFarms
