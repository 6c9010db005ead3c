/*
 * Puts the crate on the stone after its crop and keeps its look in step with the facade. Every
 * update runs through the same refresh: it sets the visibility, then either updates a crate that
 * stands already or opens it once. A fresh crate first shows its state before the last level, so
 * that the states which run later can count the new stars up through the shared view model.
 */
#include "farm/crop-master/map/CrateOnMapController.h"

#include "common/player/world/GameConstants.h"
#include "common/player/world/MapIndex.h"
#include "farm/crop-master/map/LevelStars.h"
#include "presentation/flows/CommonRequests.h"

namespace Features::CropMaster {

std::optional<CrateLevelStone> GetCrateLevelStone(const Map::Data::MapViewData& view, int mapIndex,
                                                  Common::CropType crop) {
  int first = Common::GetStartCropIndex(Common::MapIndex(mapIndex));
  int last = Common::GetEndCropIndexFromAssets(Common::MapIndex(mapIndex));
  if (int(crop) < first || int(crop) > last) return {};
  // The view lists only the crops of its own map, so the index counts from the map's first crop.
  auto place = size_t(int(crop) - first);
  if (int(crop) == last && place < view.Crops.size()) {  // an extra stone may stand behind the last level
    auto& levels = view.Crops[place].Levels;
    auto count = size_t(Common::GameConstants::ProgressLevelsPerCrop()[size_t(crop)]);
    // Levels are counted from 0, so levels[count] is the first stone behind the real ones. It
    // belongs to no level and keeps the default 0.
    if (levels.size() > count) return CrateLevelStone{levels[count].Position()};
  }
  // Covers both a crop with no successor in the view and a successor without stones.
  if (place + 1 >= view.Crops.size() || view.Crops[place + 1].Levels.empty()) return {};
  auto& stone = view.Crops[place + 1].Levels.front();
  // In the middle of a map the stone is the first level of the next crop, so crop 2 of a map that
  // starts at 0 takes the front of Crops[3]. After the last crop the stone has no level to report.
  return CrateLevelStone{stone.Position(), int(crop) == last ? 0 : stone.Number()};
}

Task<> CrateOnMapController::OnInitialize(CancellationToken token) {
  // Connected before the first refresh, so that a change that comes while the crate is being
  // opened is not missed.
  Listen(_use.Facade->Updated, [this] { Refresh(GetCancellationToken()).Forget(); });
  return Refresh(std::move(token));
}

// Also called for changes of the record that have nothing to do with the crate, while the stars still count up. On a
// new device the feature is switched on only when the map stands already.
Task<> CrateOnMapController::Refresh(CancellationToken token) {
  bool isOnMap = _use.Facade->IsCrateOnMap(_use.Payload->MapIndex);
  _use.Crate->SetVisible(isOnMap);
  if (!isOnMap) co_return;
  if (_use.Crate->View()) co_return ShowProgress();
  if (_isPut) co_return;
  // Set before the wait: a second refresh during the opening finds no view yet and would otherwise
  // open another crate. It stays set after a failure, so a failed crate is not tried again.
  _isPut = true;
  try {
    co_await PutCrate(token);
  } catch (const OperationCanceled&) {
    // Cancellation has to reach the caller. Any other error is logged below, and the map goes on
    // without a crate.
    throw;
  } catch (...) {
    Logger().Error("The map is shown without its crate", std::current_exception());
  }
}

Task<> CrateOnMapController::PutCrate(CancellationToken token) {
  auto stone = GetCrateLevelStone(*_use.View, _use.Payload->MapIndex, _use.Facade->GetCrateCrop());
  if (!stone) throw InvalidOperation("There is neither fake level stone in last crop nor coming soon crop.");
  auto crate = co_await OpenView<CrateOnMapView>("Crate", *_use.Field->Crops, token);
  // Has to come before ShowProgress, which gets the view from the view model and does nothing
  // without one.
  _use.Crate->Place(*crate, stone->Position, stone->Level);
  ShowProgress();
  auto change = GetCrateChange(*_use.Facade, *_use.Crops->Get(), *_use.Payload);
  // Takes the look back to before the level. With a total of 15 and 2 earned, ShowProgress has set
  // 15 and the crate now shows 13. The remembered look remains that of the record, so a later
  // refresh without changes does not jump ahead.
  if (change.PreviousCrate) crate->SetCrateType(*change.PreviousCrate);
  crate->SetStars(crate->Stars() - change.EarnedStars);

  Listen(crate->OnClick, [this] {
    BubbleEvent(
        StateMirrorEvent(*this, Common::ChangeStateEvent(StateMachineTools::GoTo(_use.Click).WithoutPayload())));
  });
}

CrateOnMapController::CrateLook CrateOnMapController::GetLook() const {
  auto status = _use.Facade->Status();
  if (status == FeatureStatus::MiniGame) {
    auto game = _use.Facade->MiniGameData();
    // While the mini-game is on, the crate and stars come from its own data, and the crate always
    // counts as completed.
    return {game.Crate, game.TotalEarnedStars, true};
  }
  if (status == FeatureStatus::Locked) return {};
  auto progression = _use.Facade->ProgressionData();
  return {progression.Crate, progression.TotalEarnedStars, progression.IsCropCompleted};
}

void CrateOnMapController::ShowProgress() {
  auto look = GetLook();
  auto* crate = _use.Crate->View();
  // Compares with the look last applied, not with what the view shows at the moment. That is what
  // leaves a running count of stars alone.
  if (!crate || look == _shown) return;
  _shown = look;
  crate->SetStarsVisible(look.Stars.has_value());
  crate->SetStars(look.Stars.value_or(0));
  crate->SetCompleted(look.IsCompleted);
  crate->SetCrateType(look.Crate);
}

}  // namespace Features::CropMaster
