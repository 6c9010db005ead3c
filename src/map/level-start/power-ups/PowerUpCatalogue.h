#pragma once
#include "common/data/GameModes.h"
#include "common/localization/Localization.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/rewards/Transactions.h"
#include "map/level-start/api/PowerUps.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/data/StartLevelConfig.h"
#include "presentation/localization/Term.h"

// The six power-ups, and what each is called in the other vocabularies of the game.

namespace Features::PowerUps {

struct PowerUpConfig : Common::JsonData {
  PowerUpConfig() = default;
  explicit PowerUpConfig(double multiplier) : LevelStartCostMultiplier(multiplier) {}
  double LevelStartCostMultiplier = 1;  ///< only carried along: prices come from the level costs
  std::int32_t InitialAmount = 3;
  std::int32_t PackageSize = 3;
  static void Describe(Fields<PowerUpConfig>& f);
};

/// A power-up that the server leaves out keeps its default.
struct PowerUpsConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "booster_info";
  PowerUpConfig SliceCard{5}, Windmill{6}, WildDrop{8}, RemoveValueChanger{5}, RemoveCodeBreaker{6}, RemoveBombs{5};
  static void Describe(Fields<PowerUpsConfigData>& f);
};

struct PowerUpInfo {
  PowerUpsType Type;
  Common::RewardSkuId Item;
  PowerUpConfig PowerUpsConfigData::* Config;
  std::int32_t Map::Data::LevelCost::LevelCostByMode::* Cost;  ///< of one
  bool Playfield::Data::StartLevelConfig::* StartFlag;
  const char* AnalyticsField;
  Common::LocalizationTerm TutorialWithModes;
  std::optional<Common::LocalizationTerm> Tutorial = {};  ///< in the plain popup; the removers have none
};

/// In the order of the inventory, which is also that of their purchase sources.
std::span<const PowerUpInfo> AllPowerUps();
/// Fails with ArgumentOutOfRange for what is no power-up, and so does everything below.
const PowerUpInfo& InfoOf(PowerUpsType type);

Ref<Common::PriceWithAmount> GetPowerUpPrice(PowerUpsType type, int amount);
Ref<Common::RewardWithAmount> GetPowerUpReward(PowerUpsType type, int amount);
Common::SkuId ConvertFromPowerUpTypeToSku(PowerUpsType type);

/// Above 1000 it is rounded down to thousands.
int GetPowerUpByFullPackCost(int costOfOne, int packageSize);

/// The slice and the removers share the first button; the windmill and the wild drop have their own.
inline bool IsOnFirstButton(PowerUpsType type) {
  return type != PowerUpsType::ClearPlayables && type != PowerUpsType::WildDrop;
}

struct PowerUpTexts {
  std::string Name, Description;
};
Task<PowerUpTexts> GetPowerUpLocalization(PowerUpsType type);
Common::LocalizationConstantData GetPowerUpTutorialLocalization(PowerUpsType type, bool isPopupWithModes);

enum class PowerUpPurchaseOrigin { UNDEFINED, LEVEL_START_POPUP, PROFILE_POPUP };

/// The source with which the store is opened when a pack can't be paid; UNDEFINED where there is no such source.
Common::PurchaseSourceType GetForOutOfCreditsOnPowerUpPurchase(PowerUpPurchaseOrigin origin, Common::GameMapType map,
                                                               PowerUpsType type);

}  // namespace Features::PowerUps
