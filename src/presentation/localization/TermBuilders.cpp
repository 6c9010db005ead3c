/*
 * Builds a translation key and table name from run-time data such as a number or a name, where a
 * fixed constant would not do. It only joins strings: no number is range-checked and no entry is
 * looked up, so an unknown value goes unnoticed here.
 */
#include "presentation/localization/TermBuilders.h"

namespace Common::Localization {
using Data = LocalizationConstantData;

static std::string Chapter(std::string before, int season, std::string between, int chapter) {
  return before + std::to_string(season) + between + std::to_string(chapter);
}

Data DecoItems::GetDecoName(int decoId) { return {"Deco_" + std::to_string(decoId), "DecoCollection_Items"}; }
Data DecoMonths::GetDecoMonthData(int monthNum) {
  return {"Month_" + std::to_string(monthNum), "DecoCollection_Months"};
}
Data FarmChaptersInfo::GetLocalizedChapterName(int season, int chapter) {
  // Season 2, chapter 3 gives "Chapter/Name/Season_2/Number_3"; the numbers are not padded with
  // zeros.
  return {Chapter("Chapter/Name/Season_", season, "/Number_", chapter), "Farm_Chapters"};
}
Data FarmChaptersInfo::GetLocalizedChapterIntroDescription(int season, int chapter) {
  return {Chapter("Chapter/IntroDescription/Season_", season, "/Number_", chapter), "Farm_Chapters"};
}
Data HallOfFarms::GetLocalizedChapterName(int season, int chapter) {
  return {Chapter("name_season_", season, "_chapter_", chapter), "HallOfFarms_Seasons"};
}
Data MapCrops::GetCropNameStruct(int mapIndex, std::string cropType) {
  // Here the number picks the table and the crop is the whole key: map 1 reads from "Map1_Crops".
  return {std::move(cropType), "Map" + std::to_string(mapIndex) + "_Crops"};
}
Data MissionTypes::GetLocalizedMissionName(std::string missionType) {
  return {"Popup/MissionType/" + missionType, "Missions"};
}
Data PowerUpsExtension::GetPowerUpLocalizationName(std::string name) { return {name + "/Name", "PowerUps"}; }
Data PowerUpsExtension::GetPowerUpLocalizationDescription(std::string name) {
  return {name + "/Description", "PowerUps"};
}
Data Rank::GetLocalizationData(std::string rank) { return {std::move(rank), "Rank"}; }
Data VipRank::GetLocalizationData(std::string rank) { return {std::move(rank), "VipRank"}; }

}  // namespace Common::Localization
