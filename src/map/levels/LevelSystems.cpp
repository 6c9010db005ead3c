#include "map/levels/LevelSystems.h"

#include "common/player/queries/CropQueries.h"
#include "engine/graphics/Camera.h"
#include "framework/states/StateMirrorEvent.h"
#include "map/level-start/api/LevelProposalRequests.h"

namespace Features::Map {

void InitializeLevelsSystem::Initialize() {
  auto player = _use.Player->Get();
  auto crops = _use.Crops->Get();
  auto latest = GetLatestLevelIndex(*crops, *player);
  auto lastReachable = GetMaxNumberOfProgressLevels(*player);
  int beyondLastCrop = Common::GameConstants::GetLastIntegratedCrop() + 1;

  for (auto& crop : _use.ViewData->Crops) {
    for (int index = 0; auto& stone : crop.Levels) {
      Common::MainMapLevelNumber number(stone.Number());
      bool isReachable = number.Number() > 0 && number <= lastReachable;
      Common::CropLevelIndex level(isReachable ? int(GetCropType(number)) : beyondLastCrop, index++);
      auto played = TryGetPlayerLevelProperty(*crops, level);
      bool isEnabled = played && played->IsEnabled;
      CreateEntity(stone, level, isEnabled ? int(played->NumStars) : 0, isEnabled || level == latest);
    }
  }
}

void InitializeLevelsSystem::CreateEntity(const Data::LevelViewData& stone, const Common::CropLevelIndex& level,
                                          int stars, bool isOpen) {
  auto& entity = _use.Map->CreateEntity();
  entity.AddCrop(std::make_shared<const Common::CropLevelIndex>(level));
  entity.AddLevelPosition(stone.Position());
  entity.isLevelStone(stone.IsComingSoon || stone.Number() != 0);
  if (stone.IsComingSoon) return entity.isLevelComingSoon(true);

  if (stone.Number() != 0) entity.AddLevel(stone.Number());
  int oldStars = _use.Payload->OldStarsCount;
  if (level == _use.Payload->OldCropLevelIndex && oldStars != -1 && oldStars < stars) {
    entity.AddOldLevelProgress(oldStars);
  }
  isOpen ? entity.AddLevelProgress(stars) : entity.isClosed(true);
}

void LevelViewTapSystem::Execute() {
  if (_tapped.IsEmpty()) return;
  auto& stone = *_tapped.begin();
  stone.isTap(false);
  if (!stone.hasLevelProgress()) return;
  auto level = *stone.crop().CropLevelIndex;
  Update(*_player, [&](auto& player) { player.LevelIndex = level; });
  BubbleEvent(StateMirrorEvent(*this, LevelProposal::MainMapLevelProposalStateEvent(
                                          level, stone.levelProgress().CountStars, stone.levelPosition().Position,
                                          _canvas->OwnerLink(), _canvas->UICamera())));
}

void RemoveTapMapSystem::Cleanup() {
  for (auto& entity : _tapped) entity.isTap(false);
}

}  // namespace Features::Map
