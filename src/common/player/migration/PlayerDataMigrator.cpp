#include "common/player/migration/PlayerDataMigrator.h"

#include "common/player/migration/FarmProgressLegacy.h"
#include "common/player/queries/PlayerQueries.h"
#include "common/regions/ISOCountryCodes.h"
#include "common/texts/Versions.h"
#include "engine/device/Device.h"

namespace Common {
namespace {

// Texts may hold null in place of a crop or a level.
void FillGaps(std::vector<Ref<PlayerCropProperty>>& crops) {
  for (auto& crop : crops) {
    if (!crop) crop = std::make_shared<PlayerCropProperty>();
    for (auto* levels : {&crop->LevelsPlayed, &crop->GladesPlayed}) {
      for (auto& level : *levels) {
        if (!level) level = std::make_shared<PlayerLevelProperty>();
      }
    }
  }
}

void ChooseTestGroup(PlayerData& data, IRandom& random) {
  constexpr auto& kGroups = GameConstants::TestGroups;
  if (std::ranges::find(kGroups, data.TestGroupValue) == std::end(kGroups)) {
    data.TestGroupValue = kGroups[random.Next(0, std::size(kGroups))];
  }
}

// "region" and then a digit from 1 to 3, which is the first of these.
bool IsLeagueRegion(std::string_view region) {
  constexpr std::string_view kStart = "region";
  auto same = [](char a, char b) { return (a | 32) == b; };
  return region.size() > kStart.size() && std::ranges::equal(region.substr(0, kStart.size()), kStart, same) &&
         region.find_first_of("123") == kStart.size();
}
std::string RegionOf(std::string_view country) {
  if (ISOCountryCodes::IsInNorthAmerica(country) || ISOCountryCodes::IsInSouthAmerica(country)) return "region1";
  return ISOCountryCodes::IsInEurope(country) ? "region2" : "region3";
}

/// Whether another version wrote the record.
bool UpdateVersion(PlayerData& data, const std::string& current) {
  using namespace VersionUtils;
  if (data.AppVersion == current) return false;
  if (ConvertVersionStringToBugfixInt(data.AppVersion) >= ConvertVersionStringToBugfixInt(current)) return true;
  int stored = ConvertVersionStringToMinorInt(data.AppVersion);
  if (stored < ConvertVersionStringToMinorInt(current)) {
    data.ShowWhatsNewPopup = true;
    if (stored < ConvertVersionStringToMinorInt("1.19.0")) data.ShowNewShopBadge = true;
    if (stored < ConvertVersionStringToMinorInt("1.28.0")) {
      for (auto* powerUps :
           {&data.PowerUpRemoveCardsAtStart, &data.PowerUpClearPlayables, &data.PowerUpWildDrop,
            &data.PowerUpRemoveCodeBreaker, &data.PowerUpRemoveSuicide, &data.PowerUpRemoveValueChanger}) {
        *powerUps = 3;
      }
    }
  }
  data.AppVersion = current;
  return true;
}

// Beyond the last crop stands one level that can't be played.
CropLevelIndex Corrected(const CropLevelIndex& index) {
  int next = GameConstants::GetLastIntegratedCrop() + 1;
  if (!index.IsValid()) return {0, 0};
  if (index.CropIndex > next) return {next, 0};
  return {index.CropIndex, index.Index % GameConstants::ProgressLevelsPerCrop()[size_t(index.CropIndex)]};
}
CropGladeIndex Corrected(const CropGladeIndex& index) {
  auto levels = GameConstants::GladeLevelsPerCrop();
  int crop = std::max(0, index.CropIndex % int(levels.size()));
  return {crop, std::max(0, index.Index % levels[size_t(crop)])};
}

/// What lies before the latest level was won. Whether something was mended.
bool MendWonLevels(PlayerData& data) {
  auto latest = GetLatestLevelIndex(data, data);
  bool mended = false;
  auto mend = [&](auto& count) {
    if (count < 1) {
      count = 1;
      mended = true;
    }
  };
  for (int crop = 0; crop <= latest.CropIndex; ++crop) {
    int index = 0;
    for (auto& level : data.CropsPlayed[size_t(crop)]->LevelsPlayed) {
      if (!(CropArrayIndex(crop, index++) < latest)) break;
      mend(level->NumWon);
      mend(level->NumStars);
    }
  }
  return mended;
}
}  // namespace

void PlayerDataMigrator::UpdateAfterImport(PlayerData& data, const ITimeService& time) {
  auto& device = Engine::Device().Facts;
  FillGaps(data.CropsPlayed);
  FillGaps(data.VipPlayed);

  ChooseTestGroup(data, *_random);
  data.ArePowerUpsEnabled = true;
  if (!IsLeagueRegion(data.LeagueRegion)) data.LeagueRegion = RegionOf(device.Region);
  _wasApplicationUpdated = UpdateVersion(data, device.ApplicationVersion);
  if (data.Version == 1 && GetLatestLevelIndex(data, data).CropIndex >= 4) data.OutOfCreditsFirstEvent = true;
  data.Version = 2;

  data.MaxCropIndex = 0;
  data.LastPlayedLevelIndex = Corrected(data.LastPlayedLevelIndex);
  UpdateIsTurboHarvestActive(data, time);
  GetVerificationCode(data, *_random);
  _wasPlayerDataFixed = MendWonLevels(data);

  data.MapIndex = std::clamp(data.MapIndex, 0, static_cast<int>(kLastMapIndex));
  data.LevelIndex = Corrected(data.LevelIndex);
  ExpandCropsPlayed(data, data.LevelIndex);
  data.GladeIndex = Corrected(data.GladeIndex);
  ExpandCropsPlayed(data, data.GladeIndex);
  if (auto latest = GetLatestLevelIndex(data, data); latest < data.LevelIndex) data.LevelIndex = latest;

  if (!data.IsMigratedToTarnu) {
    if (data.FarmProgressLegacy) ConvertFarmProgress(*data.FarmProgressLegacy, data);
    data.IsMigratedToTarnu = true;
  }
  UpdateAfterImportCompleted();
}

}  // namespace Common
