#pragma once
#include "common/player/queries/CropQueries.h"
#include "common/player/repositories/IRepository.h"
#include "map/win-streak/api/SkipWinStreakLessons.h"
#include "tests/GameTest.h"

/// Writes into the record that the player has won all levels before this crop and stands on its first one. The
/// unlock of the last crop is still to be shown, unless the test says otherwise.
inline void FinishCropsBefore(GameTest& game, int nextCrop, bool isUnlockShown = false) {
  using namespace Common;
  Update(*game.Resolve<IRepository<ICropDataPart>>(), [&](ICropDataPart& crops) {
    ExpandCropsPlayed(crops, CropLevelIndex{nextCrop, 0});
    for (int crop = 0; crop < nextCrop; ++crop) {
      auto& played = *crops.CropsPlayed[size_t(crop)];
      played.CropUnlockedShown = isUnlockShown || crop < nextCrop - 1;
      played.WheelPlayed = true;
      for (auto& level : played.LevelsPlayed) {
        level->IsEnabled = true;
        level->NumStarted = 1;
        level->NumWon = 1;
        level->NumStars = 2;
      }
    }
    GetPlayerLevelProperty(crops, CropLevelIndex{nextCrop, 0})->IsEnabled = true;
  });
  Update(*game.Resolve<IRepository<ITutorialDataPart>>(),
         [](auto& tutorials) { Features::WinStreak::SkipWinStreakLessons(*tutorials.TutorialFlags); });
  Update(*game.Resolve<IRepository<IUnmappedPlayerDataPart>>(),
         [&](auto& player) { player.LevelIndex = CropLevelIndex{nextCrop, 0}; });
}
