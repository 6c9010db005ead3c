/*
 * Runs two checks after a level. The first counts the newly earned stars into a bar at the stone
 * of the level and passes every step on to the crate on the map, the second leads to a popup if
 * the stars brought a new crate. Both work out the change afresh from the facade, the crops and
 * the arrival's payload, so neither depends on a result of the other. When there is nothing to
 * show they simply go back.
 */
#include "farm/crop-master/map/CheckCrateStates.h"

#include "ecs/Map.h"
#include "ecs/components/Map.h"
#include "farm/crop-master/map/LevelStars.h"
#include "farm/crop-master/popups/CrateUpdatePopupState.h"
#include "map/scene/stones/LevelStoneView.h"

namespace Features::CropMaster {

using Map::Views::LevelStone::LevelStoneView;

Task<> CropMasterCheckStarsProgressionState::OnInitialize(Hub::MapArrival arrival, CancellationToken) {
  _arrival = std::move(arrival);
  return {};
}

Task<StackInstruction> CropMasterCheckStarsProgressionState::RunningForResult(CancellationToken token) {
  auto change = GetCrateChange(*_use.Facade, *_use.Crops->Get(), *_arrival->Payload);
  if (change.EarnedStars == 0) co_return GoBack();
  auto progression = _use.Facade->ProgressionData();
  auto& ladder = progression.ProgressionConfig;
  // If the stars brought a new crate, the bar still starts from the old one, so that it can be
  // seen to fill up. Otherwise it starts from the present crate.
  auto start = change.PreviousCrate.value_or(GetVisualCrateType(progression.Crate));
  auto next = GetNextVisualCrate(start);
  // The total already includes the new stars, so the count before is found by subtraction. With
  // thresholds 0 and 14, a total of 15 and 2 earned, the bar runs from 13 to 15 and ends full.
  // From the diamond crate on, the next crate is the same one, so both thresholds are equal.
  co_await ShowBar({.StarsBefore = progression.TotalEarnedStars - change.EarnedStars,
                    .StarsNow = progression.TotalEarnedStars,
                    .PreviousStarsThreshold = ladder.StarsFor(start),
                    .NextStarsThreshold = ladder.StarsFor(next),
                    .NextCrateType = next},
                   token);
  co_return GoBack();
}

// Searches the stones of the crops on the map for the level and returns null if none carries it.
static LevelStoneView* FindStone(MapContext& map, const Common::CropLevelIndex& level) {
  for (auto& stone : map.GetGroup(MapMatcher::AllOf(MapMatcher::LevelView, MapMatcher::Crop))) {
    if (*stone.crop().CropLevelIndex == level) return stone.levelView().View.Get();
  }
  return nullptr;
}

Task<> CropMasterCheckStarsProgressionState::ShowBar(CropMasterStarsProgressBarPayload progress,
                                                     CancellationToken token) {
  constexpr int kProgressBarAnimationDepthOrder = 2303;
  Engine::Link<LevelStoneView> stone = FindStone(*_arrival->Context, _arrival->Payload->OldCropLevelIndex);
  // The crate was put on the map without the new stars, so without a stone for the bar its count
  // is set to the final number at once.
  if (!stone) co_return _use.Crate->SetStars(progress.StarsNow);
  auto bar = co_await OpenView<CropMasterStarsProgressBarView>("LevelStoneStarChase", stone->OwnerLink(), token);
  bar->Initialize(progress);
  // Connected before the bar starts to move, so that the crate's count follows from the first
  // step.
  Listen(bar->CurrentStarsUpdated, [this](int stars) { _use.Crate->SetStars(stars); });

  // Remembered before the order is raised, because the stone has to get its old sorting back.
  auto sorting = stone->SortingGroup().Sorting();
  stone->SortingGroup().SetOrder(kProgressBarAnimationDepthOrder);
  // Attached before the animation, so the sorting is also restored when the state ends early. The
  // stone may be gone by then, hence the check.
  Subscriptions().Attach([stone, sorting] {
    if (stone) stone->SortingGroup().SetSorting(sorting);
  });
  co_await bar->Show(progress, GetCancellationToken(token));
}

Task<StackInstruction> CropMasterCheckCrateUnlockOrUpgrade::RunningForResult(CancellationToken) {
  // A previous crate is reported only if the crate has changed. Earning stars alone, say from 15
  // to 17 with the next threshold at 23, leads to no popup.
  auto previous = GetCrateChange(*_facade, *_crops->Get(), *Payload()).PreviousCrate;
  if (!previous) co_return GoBack();
  auto progression = _facade->ProgressionData();
  auto& ladder = progression.ProgressionConfig;
  // The current crate is passed as it is, not as its visual type, so the popup can tell the
  // perfect crate from the diamond one.
  co_return GoTo(_popup).Forward().WithPayload({.PreviousCrate = *previous,
                                                .CurrentCrate = progression.Crate,
                                                .PreviousCrateStarsThreshold = ladder.StarsFor(*previous),
                                                .CurrentCrateStarsThreshold = ladder.StarsFor(progression.Crate),
                                                .IsCropCompleted = progression.IsCropCompleted});
}

}  // namespace Features::CropMaster
