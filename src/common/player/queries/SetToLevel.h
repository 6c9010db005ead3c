#pragma once
#include "common/player/queries/CropQueries.h"

namespace Common {

/// Moves the player's progress to this level, forward or back: all levels before it are won with these stars, it is
/// open and not played, later ones are gone. Fails with ArgumentOutOfRange below the first level; the level must not
/// lie beyond the one after the last. After a failure the records are half changed: don't store them.
void SetProgressToLevel(ICropDataPart& cropData, IUnmappedPlayerDataPart& playerData, MainMapLevelNumber targetLevel,
                        int starsPerLevel);

}  // namespace Common
