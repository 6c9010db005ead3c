/*
 * Builds the names by which the farm's assets are loaded. Fixed names are constants, and those
 * that depend on a season, chapter, area, task or skin are formatted from the ids. The compiler
 * can't check any of them against the assets: a changed letter shows only when loading fails.
 * Names must therefore change together with the assets they point to.
 */
#pragma once
#include <fmt/format.h>

#include <string>

/// The keys and labels of the farm's assets.
namespace Features::Farm::FarmAddressablesNames {

// Has no season number, unlike the result of GetFarmSeasonLabel, so the two labels select
// different sets of assets.
inline constexpr auto FarmCommonLabel = "Farm_Feature";

inline constexpr auto OutOfGemsPopupAssetsKey = "OutOfGemsPopup";
inline constexpr auto IntroduceGemsPopupAssetsKey = "IntroducingGemsPopup";
// The counterpart without a season number of GetSeasonEndPrefabName, which gives
// Farm_7_SeasonEndPopup for season 7.
inline constexpr auto SeasonEndFallbackPopupAssetName = "SeasonEndPopupFallback";
inline constexpr auto InfoPopupAssetsKey = "FarmInfoPopup";
inline constexpr auto StartOverPopupAssetsKey = "StartOverPopup";
inline constexpr auto RecompletionPopupAssetsKey = "RecompletionPopup";
inline constexpr auto ChapterRewardPopupFallbackAssetsKey = "FarmChapterRewardPopupFallback";
// The constant says popup and the asset says tooltip. Search for the text, not the constant, when
// looking for the asset.
inline constexpr auto ChooseSkinPopupAssetsKey = "SkinChoiceTooltip";
inline constexpr auto DecoCollectionCompletePopup = "DecoCollectionCompletePopup";

inline constexpr auto FarmCanvasAssetsKey = "FarmCanvas";
inline constexpr auto TaskIndicatorAssetsKey = "TaskIndicator";
inline constexpr auto ProgressBarAssetsKey = "ProgressBar";
inline constexpr auto BigPrizeBadgeAssetsKey = "BigPrizeBadge";
inline constexpr auto RecompleteButtonAssetsKey = "RecompleteButton";

// Two choices make four names: first completion or recompletion, and ordinary or final chapter.
// The final ones add FinalChapter to the ordinary name.
inline constexpr auto SnapshotViewDefault = "HallOfFarmsSnapshotFarmDefault";
inline constexpr auto SnapshotViewDefaultFinal = "HallOfFarmsSnapshotFarmDefaultFinalChapter";
inline constexpr auto SnapshotViewRecompletion = "HallOfFarmsSnapshotFarmRecompletion";
inline constexpr auto SnapshotViewRecompletionFinal = "HallOfFarmsSnapshotFarmRecompletionFinalChapter";
inline constexpr auto HallOfFarmSeasonComplete = "HallOfFarmsSnapshotSpine";

// Capitals differ between these names, as in building_sound and Building_sound. Keep them as they
// are, since keys are compared as text.
inline constexpr auto BuildingSoundAudioConfigName = "SFX_Unique_building_sound_AudioConfig";
inline constexpr auto GenericBuildingSoundAudioConfigName = "SFX_Unique_Generic_Building_sound_AudioConfig";
inline constexpr auto LastOneBuildingSoundAudioConfigName = "SFX_Unique_Building_sound_last_one_AudioConfig";
inline constexpr auto PoofWinMConfigName = "SFX_Unique_poof_win_m_AudioConfig";
inline constexpr auto FillConfigName = "SFX_Unique_fill_AudioConfig";
inline constexpr auto ProgressBarCompletedConfigName = "SFX_Unique_completed_AudioConfig";
inline constexpr auto DecoPlacementConfigName = "SFX_Unique_placement_AudioConfig";

// ---- of one season

inline std::string GetFarmSeasonLabel(int seasonId) { return fmt::format("Farm_{}", seasonId); }
inline std::string GetFarmLobbyBadgeKey(int seasonId) { return fmt::format("Farm_{}_LobbyBadge", seasonId); }
inline std::string GetSeasonPrefabKey(int seasonId) { return fmt::format("Farm_{}_SeasonPrefab", seasonId); }
// Holds only the season, so one string serves all its chapters: season 7 gives
// Farm_7_ChapterRewardPopup.
inline std::string GetChapterRewardPopupAssetsMask(int seasonId) {
  return fmt::format("Farm_{}_ChapterRewardPopup", seasonId);
}
inline std::string GetSeasonEndPrefabName(int seasonId) { return fmt::format("Farm_{}_SeasonEndPopup", seasonId); }
// The same name stands before and inside the brackets, so each index is used twice: season 7,
// chapter 2 gives Farm_7_Chapter_2_icon[Farm_7_Chapter_2_icon].
inline std::string GetChapterIconName(int seasonId, int chapterId) {
  return fmt::format("Farm_{0}_Chapter_{1}_icon[Farm_{0}_Chapter_{1}_icon]", seasonId, chapterId);
}
// The skin appears only inside the brackets. Season 7, chapter 2, task 3, skin 1 gives
// Farm_7_TaskIcon_2_3[Farm_7_TaskIcon_2_3_1], so all skins of a task share the part before them.
inline std::string GetTaskIconName(int seasonId, int chapterId, int taskId, int skinId) {
  return fmt::format("Farm_{0}_TaskIcon_{1}_{2}[Farm_{0}_TaskIcon_{1}_{2}_{3}]", seasonId, chapterId, taskId, skinId);
}
inline std::string GetAreaSpineAssetName(int seasonId, int areaId) {
  return fmt::format("Farm_{}_Area_{}", seasonId, areaId);
}
// Both music names put the season in the middle, after Music_My_Farm, so they don't begin with the
// season's label as the other names do.
inline std::string GetFarmMusicMainThemeAudioConfigName(int seasonId) {
  return fmt::format("Music_My_Farm_{}_Main_Theme_AudioConfig", seasonId);
}
inline std::string GetFarmMusicAmbientAudioConfigName(int seasonId) {
  return fmt::format("Music_My_Farm_{}_Ambient_AudioConfig", seasonId);
}

/// The look of a view while the season is played again.
inline std::string WithRecompletion(const std::string& key) { return key + "Recompletion"; }

}  // namespace Features::Farm::FarmAddressablesNames
