#include "map/levels/StoneSignSystems.h"

#include "common/player/world/GameConstants.h"
#include "map/levels/StoneViewSystems.h"
#include "playfield/data/LevelQueries.h"

namespace Features::Map {

static constexpr auto kShownStones = MapMatcher::AllOf(MapMatcher::Crop, MapMatcher::LevelView);

SetLevelStoneUpperIconSystem::SetLevelStoneUpperIconSystem(Needs needs)
    : ReactiveMapSystem(needs.Map, {kShownStones.Added()}), _use(std::move(needs)) {}

Task<> SetLevelStoneUpperIconSystem::OnInitialize(CancellationToken token) {
  constexpr int kReady = 5;
  co_await _bones.Load(*this, *_use.Map, "LevelStoneBone", kReady, token);
  co_await _nuts.Load(*this, *_use.Map, "LevelStoneNut", kReady, token);
  co_await _lilies.Load(*this, *_use.Map, "LevelStoneLily", kReady, token);
  co_await _cheeses.Load(*this, *_use.Map, "LevelStoneCheese", kReady, token);
}

void SetLevelStoneUpperIconSystem::Initialize() {
  if (_use.WinStreak) Listen(_use.WinStreak->LevelTutorialStatusChanged, [this] { UpdateLevelStonesIndicators(); });
}

void SetLevelStoneUpperIconSystem::UpdateLevelStonesIndicators() {
  Data::PlayerProgress progress{*_use.Player->Get(), *_use.Crops->Get(), *_use.Tutorials->Get()};
  bool isWinStreakActive = _use.WinStreak && _use.WinStreak->IsActiveOnMainMap();
  Announced announced;
  for (auto& stone : _use.Map->GetGroup(kShownStones)) {
    if (!stone.hasLevel() || stone.levelView().View->Millennium.View) continue;
    auto deal = TryGetLevelProperty(_use.Levels, progress, isWinStreakActive, *stone.crop().CropLevelIndex);
    if (deal) UpdateLevelStoneIndicator(stone, *deal, announced);
  }
}

void SetLevelStoneUpperIconSystem::UpdateLevelStoneIndicator(MapEntity& stone, const Data::Deal& deal,
                                                             Announced& announced) {
  auto& view = *stone.levelView().View;
  if (deal.IsLevelReplacedByWinStreakTutorialLevel) {
    _bones.Detach(view);
    _nuts.Detach(view);
    _lilies.Detach(view);
    _cheeses.Detach(view);
    return;
  }
  auto show = [&](auto& icons, bool hasFriend, bool& isAnnounced) {
    if (!hasFriend || (stone.isClosed() && std::exchange(isAnnounced, true))) return false;
    if (auto* icon = icons.Attach(view)) icon->SetStoneType(StoneLevelViewSystem::ColorOf(stone));
    return true;
  };
  auto features = Playfield::Data::Extensions::GetLevelFeatures(deal);
  if (show(_bones, Playfield::Data::Extensions::HasBones(deal), announced.Bone)) return;
  if (show(_nuts, features.HasSquirrel, announced.Nut)) return;
  if (show(_lilies, features.HasFrog, announced.Lily)) return;
  show(_cheeses, features.HasMouse, announced.Cheese);
}

Task<> SetupLevelHarvestViewSystem::OnInitialize(CancellationToken token) {
  return _markers.Load(*this, *_use.Map, "LevelStoneHarvest", 10, std::move(token));
}

void SetupLevelHarvestViewSystem::Initialize() {
  using M = MapMatcher;
  auto crops = _use.Crops->Get();
  auto& first = _use.Canvas->FirstLevelStoneWithHarvest;
  for (auto& stone : _use.Map->GetGroup(M::AllOf(M::Level, M::LevelView).NoneOf(M::LevelComingSoon))) {
    if (!HasHarvestMarker(*crops, *stone.crop().CropLevelIndex)) continue;
    _markers.Attach(*stone.levelView().View);
    if (!first) first = stone.levelView().View;
  }
}

bool SetupLevelHarvestViewSystem::HasHarvestMarker(const Common::ICropDataPart& crops,
                                                   const Common::CropLevelIndex& level) {
  int lastCrop = Common::GetEndCropIndexFromAssets(Common::kLastMapIndex);
  bool isLastOfGame = level.CropIndex == lastCrop &&
                      level.Index == Common::GameConstants::ProgressLevelsPerCrop()[std::size_t(lastCrop)] - 1;
  if (!isLastOfGame && (level.Index != 0 || level.CropIndex < 1)) return false;
  auto toUnlock = std::size_t(isLastOfGame ? level.CropIndex : level.CropIndex - 1);
  return toUnlock >= crops.CropsPlayed.size() || !crops.CropsPlayed[toUnlock]->CropUnlockedShown;
}

}  // namespace Features::Map
