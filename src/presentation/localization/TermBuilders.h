#pragma once
#include "common/localization/Localization.h"

// Texts whose term or table depends on data. Names of enumeration values are passed as ToText gives them.

namespace Common::Localization {

namespace DecoItems {
LocalizationConstantData GetDecoName(int decoId);
}
namespace DecoMonths {
LocalizationConstantData GetDecoMonthData(int monthNum);  ///< 1: January
}
namespace FarmChaptersInfo {
LocalizationConstantData GetLocalizedChapterName(int seasonNumber, int chapterNumber);
LocalizationConstantData GetLocalizedChapterIntroDescription(int seasonNumber, int chapterNumber);
}  // namespace FarmChaptersInfo
namespace HallOfFarms {
LocalizationConstantData GetLocalizedChapterName(int seasonNumber, int chapterNumber);
}
namespace MapCrops {
LocalizationConstantData GetCropNameStruct(int mapIndex, std::string cropType);  ///< 1: the first map
}
namespace MissionTypes {
LocalizationConstantData GetLocalizedMissionName(std::string missionType);
}
namespace PowerUpsExtension {
LocalizationConstantData GetPowerUpLocalizationName(std::string powerUpTypeName);
LocalizationConstantData GetPowerUpLocalizationDescription(std::string powerUpTypeName);
}  // namespace PowerUpsExtension
namespace Rank {
LocalizationConstantData GetLocalizationData(std::string rank);
}
namespace VipRank {
LocalizationConstantData GetLocalizationData(std::string rank);
}

}  // namespace Common::Localization
