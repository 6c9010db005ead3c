/*
 * Chooses the deal that a level plays, from the map's configuration and the player's record. A
 * lookup finds the level's entry, then a lesson, the main deal or the first alternative is taken,
 * and at last the dog's rewards are restored into it. Glades use the same lookup and the same
 * choice of an alternative, without the other two steps. The answers point into the shared
 * configuration, so what is written to them stays there for later calls.
 */
#include "map/data/MapLevelDataExtension.h"

#include "common/player/queries/CropQueries.h"
#include "playfield/data/LevelQueries.h"

namespace Features::Map::Data {

using Playfield::Data::LevelProperty;
namespace DealQueries = Playfield::Data::Extensions;

// Counts the crop from the first of its own map: if that map starts at crop 10, crop 12 is
// CropFields[2]. A negative number turns huge as std::size_t and fails the bounds check.
static Ref<LevelProperty> FindLevel(const Ref<MapLevelData>& levels, const Common::CropArrayIndex& level) {
  auto map = Common::MapIndex(Common::GetMapIndexByCropIndex(level.CropIndex));
  auto crop = std::size_t(level.CropIndex - Common::GetStartCropIndex(map)), index = std::size_t(level.Index);
  if (crop >= levels->CropFields.size() || index >= levels->CropFields[crop].Levels.size()) return nullptr;
  // Shares ownership of the whole configuration but points at one element, so the vectors must not
  // be resized while a result is held.
  return {levels, &levels->CropFields[crop].Levels[index]};
}

static Ref<Deal> OriginalOrAlternative(const Ref<LevelProperty>& level, const Common::PlayerLevelProperty* played,
                                       const Common::IUnmappedPlayerDataPart& player) {
  if (!ShouldUseAlternativeLevel(played, *level, player)) return {level, &level->Original};
  level->Alternatives.front().UsesAlternativeLevel = true;
  return {level, &level->Alternatives.front()};
}

Ref<Deal> TryGetLevelProperty(const MapLevelsNeeds& map, const PlayerProgress& progress, bool isWinStreakSupported,
                              const Common::CropLevelIndex& level) {
  auto entry = FindLevel(map.Levels, level);
  if (!entry) return nullptr;
  auto played = Common::TryGetPlayerLevelProperty(progress.Crops, level);
  auto type = GetTutorialLevelType(entry->Original, progress, *map.Tutorials, isWinStreakSupported);
  // The order of TutorialType decides the source: values other than None that come before
  // WinstreakProgress1 are looked up in Tutorials, that one and later ones in WinStreakTutorials.
  auto deal = type == TutorialType::None                ? OriginalOrAlternative(entry, played.get(), progress.Player)
              : type < TutorialType::WinstreakProgress1 ? TryGetTutorialLevelProperty(*map.Tutorials, type)
                                                        : TryGetTutorialLevelProperty(*map.WinStreakTutorials, type);
  if (deal) TryRestoreBoneRewardsProperty(*deal, played.get(), progress.Player.ZavAndBonesGroup);
  return deal;
}

Ref<Deal> TryGetOriginalLevelProperty(const MapLevelsNeeds& map, const PlayerProgress& progress,
                                      const Common::PlayerLevelProperty* played, bool isWinStreakSupported,
                                      const Common::CropLevelIndex& level) {
  auto entry = FindLevel(map.Levels, level);
  if (!entry) return nullptr;
  Ref<Deal> deal(entry, &entry->Original);
  auto type = isWinStreakSupported ? GetWinStreakTutorialType(*deal, progress, *map.Tutorials) : TutorialType::None;
  if (type != TutorialType::None) deal = TryGetTutorialLevelProperty(*map.WinStreakTutorials, type);
  if (deal) TryRestoreBoneRewardsProperty(*deal, played, progress.Player.ZavAndBonesGroup);
  return deal;
}

Ref<LevelProperty> TryGetLevelPropertyWithAlternatives(const Ref<MapLevelData>& levels,
                                                       Common::MainMapLevelNumber level) {
  // Numbers below the first or on no map are turned away before the conversion to a crop and
  // index.
  if (level < Common::MainMapLevelNumber::First || !Common::TryGetMapIndex(level)) return nullptr;
  return FindLevel(levels, Common::GetCropLevelIndex(level));
}

Ref<Deal> TryGetLevelPropertyOriginal(const Ref<MapLevelData>& levels, Common::MainMapLevelNumber level) {
  auto entry = TryGetLevelPropertyWithAlternatives(levels, level);
  return entry ? Ref<Deal>(entry, &entry->Original) : nullptr;
}

Ref<Deal> TryGetGoldenGladeLevel(const Ref<MapLevelData>& glade, const Common::IUnmappedPlayerDataPart& player,
                                 const Common::ICropDataPart& crops, const Common::CropGladeIndex& level) {
  auto entry = FindLevel(glade, level);
  if (!entry) return nullptr;
  return OriginalOrAlternative(entry, Common::TryGetPlayerGladeLevelProperty(crops, level).get(), player);
}

bool ShouldUseAlternativeLevel(const Common::PlayerLevelProperty* played, const LevelProperty& level,
                               const Common::IUnmappedPlayerDataPart& player) {
  if (!played || played->NumWon <= 0 || level.Alternatives.empty()) return false;
  // Without bones in the main deal one win is enough.
  if (!DealQueries::HasBones(level.Original)) return true;
  const Ref<Common::BoneRewardsProperty>& collected = played->BoneRewardsProperty;
  auto offered = DealQueries::GetBoneRewardByGroup(level.Original, int(player.ZavAndBonesGroup));
  // The record must match the present offer: with 3 bones on offer, a collected record of 5 keeps
  // the main deal, one of 3 opens the alternative.
  return collected && DealQueries::IsAllBoneRewardsCollected(collected.get()) &&
         DealQueries::EqualsWithoutCollected(collected.get(), offered.get());
}

void TryRestoreBoneRewardsProperty(Deal& deal, const Common::PlayerLevelProperty* played, std::int64_t group) {
  auto offered = DealQueries::GetBoneRewardByGroup(deal, int(group));
  if (!played || !offered) return;
  const Ref<Common::BoneRewardsProperty>& collected = played->BoneRewardsProperty;
  // On a match the deal shares the player's own object, with its collected marks; otherwise it
  // gets the offer as configured.
  deal.RestoredBoneRewards = DealQueries::EqualsWithoutCollected(offered.get(), collected.get()) ? collected : offered;
}

}  // namespace Features::Map::Data
