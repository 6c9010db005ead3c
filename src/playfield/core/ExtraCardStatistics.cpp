/*
 * Counts a level as not won at the first try when the first extra card is used, with a flag on the
 * playfield to keep later cards from counting again.
 */
#include "playfield/core/ExtraCardStatistics.h"

#include "common/player/queries/CropQueries.h"
#include "ecs/PlayField.h"
#include "playfield/data/StartLevelConfig.h"

namespace Features::Playfield::Extensions {

void IncrementStatsLevelAlmostLostAndUsedExtra(PlayFieldContext& playField, const Data::StartLevelConfig& config,
                                               Common::UnmappedPlayerDataPart& playerData,
                                               const Common::CropDataPart& cropData) {
  if (playField.isUsedAnyExtraCard()) return;
  // Set before the checks below, so it also marks levels for which no statistics are kept.
  playField.isUsedAnyExtraCard(true);
  if (!config.IsProgressLevel()) return;
  auto level = Common::TryGetPlayerLevelProperty(cropData, playerData.LevelIndex);
  if (!level) return;
  ++playerData.ProgressLevelsNotWonOnFirstTryCounter;
  // Only a level in its first play counts here; with NumStarted at 2 just the counter above goes
  // up.
  if (level->NumStarted == 1) ++playerData.ProgressLevelsLostOnFirstPlaySinceLastWonOnFirstPlay;
}

}  // namespace Features::Playfield::Extensions
