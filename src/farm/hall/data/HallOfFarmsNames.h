#pragma once
#include <fmt/format.h>

#include "presentation/localization/TermBuilders.h"

// The keys of the book's assets and texts.

namespace Features::HallOfFarms {

namespace HallOfFarmsAssetNames {
inline constexpr auto Badge = "HallOfFarmsBadge", Background = "HallOfFarmsBG", Canvas = "HallOfFarmsCanvas",
                      FeatureLabel = "HallOfFarms_Feature";

inline std::string GetSeasonBookKey(int seasonId) { return fmt::format("SpineMainBook{}", seasonId); }
/// The small book that takes a season's last picture on the farm.
inline std::string GetSnapshotBookKey(int seasonId) {
  return fmt::format("HallOfFarms_{}_SnapshotSpineBook", seasonId);
}
inline std::string GetChapterSnapshotKey(int seasonId, int chapterId) {
  return fmt::format("hof_{}_chapter_{}_texture", seasonId, chapterId);
}
/// Without a season it names nothing, so nothing is missing.
inline std::string GetSeasonLabel(std::optional<int> seasonId) {
  return "HallOfFarms_" + (seasonId ? std::to_string(*seasonId) : "");
}
}  // namespace HallOfFarmsAssetNames

namespace HallOfFarmsLocalizationNames {
inline constexpr auto HallOfFarmsSeasons = "HallOfFarms_Seasons";

inline Common::LocalizationConstantData OfChapter(const char* what, int seasonId, int chapterId) {
  return {fmt::format("{}_season_{}_chapter_{}", what, seasonId, chapterId), HallOfFarmsSeasons};
}
inline auto GetChapterTitleTranslation(int seasonId, int chapterId) {
  return OfChapter("book_title", seasonId, chapterId);
}
inline auto GetChapterNameTranslation(int seasonId, int chapterId) {
  return Common::Localization::HallOfFarms::GetLocalizedChapterName(seasonId, chapterId);
}
inline auto GetChapterDescriptionTranslation(int seasonId, int chapterId) {
  return OfChapter("description", seasonId, chapterId);
}
}  // namespace HallOfFarmsLocalizationNames

}  // namespace Features::HallOfFarms
