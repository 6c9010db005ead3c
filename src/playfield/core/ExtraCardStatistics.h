#pragma once

class PlayFieldContext;
namespace Common {
struct CropDataPart;
struct UnmappedPlayerDataPart;
}  // namespace Common

namespace Features::Playfield {

namespace Data {
struct StartLevelConfig;
}

namespace Extensions {
/// Called when the player buys a card because no other is left: the level counts as not won at the first try, once.
/// Storing the player's record is left to the caller.
void IncrementStatsLevelAlmostLostAndUsedExtra(PlayFieldContext& playField, const Data::StartLevelConfig& config,
                                               Common::UnmappedPlayerDataPart& playerData,
                                               const Common::CropDataPart& cropData);
}  // namespace Extensions
}  // namespace Features::Playfield
