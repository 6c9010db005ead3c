#include "map/hub/MapChainBuilder.h"

#include "common/player/queries/CropQueries.h"
#include "engine/graphics/Camera.h"
#include "map/scene/canvas/MapCanvasScrollView.h"

namespace Features::Hub {

Common::CropLevelIndex MapPlaces::LatestLevel() const {
  return Common::GetLatestLevelIndex(*_use.Crops->Get(), *_use.Player->Get());
}

Engine::vec2 MapPlaces::GetLevelStonePosition(const Common::CropLevelIndex& level) const {
  if (auto* stone = GetLevelViewDataByIndex(*_use.View, int(ShownMap()), level)) return stone->Position();
  int mapCrop = level.CropIndex - Common::GetStartCropIndex(ShownMap());
  if (CheckIsComingSoon(*_use.View, level.Index, mapCrop)) {
    return _use.View->Crops[size_t(mapCrop)].Levels[size_t(level.Index)].Position();
  }
  return {_use.Canvas->ScrollView->Width() + _use.Canvas->ScreenHalfWidth(), 0};
}

LevelProposal::MainMapLevelProposalStateEvent MapPlaces::GetLevelProposal(const Common::CropLevelIndex& level,
                                                                          bool shouldRefreshSkipOption) const {
  auto crops = _use.Crops->Get();
  auto played = Common::TryGetPlayerLevelProperty(*crops, level);
  return {level,
          played ? int(played->NumStars) : 0,
          GetLevelStonePosition(level),
          Canvas(),
          _use.Canvas->UICamera(),
          Common::ShouldSkipLevelProposal(*crops, *_use.Tutorials->Get(), *_use.Player->Get()),
          shouldRefreshSkipOption};
}

Common::RequestCropUnlockStateEvent MapPlaces::GetCropUnlockRequest(const Common::RootMapStatePayload& payload) const {
  auto latest = LatestLevel();
  int first = Common::GetStartCropIndex(ShownMap());
  bool isOnMap = latest.CropIndex >= first && latest.CropIndex <= Common::GetEndCropIndexFromAssets(ShownMap());
  bool isBeforeEndOfView = latest.CropIndex - first < int(_use.View->Crops.size());
  auto old = GetLevelStonePosition(payload.OldCropLevelIndex);
  // The marker stays for a level of an earlier map and for the stone of the levels to come.
  return {isOnMap == isBeforeEndOfView ? GetLevelStonePosition(latest) : old, old, payload.GoToMapType};
}

std::vector<StackEntry> RootMapStateMachineStackBuilder::GetChainOfStates(Ref<MapContext> context,
                                                                          Ref<Common::RootMapStatePayload> payload) {
  MapArrival arrival{payload, std::move(context), _places->Canvas(),
                     _places->GetLevelStonePosition(_places->LatestLevel())};
  std::vector<StackEntry> chain;
  for (auto& row : _rows) {
    if (!(row.Row().Chains & ChainOf(payload->GoToMapType))) continue;
    if (auto state = row.Create()->Make(arrival)) chain.push_back(std::move(state));
  }
  return chain;
}

}  // namespace Features::Hub
