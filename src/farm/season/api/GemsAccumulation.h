#pragma once
#include <cmath>

#include "base/Event.h"
#include "common/data/GameModes.h"

// How many gems levels give.

namespace Features::GemsAccumulation {

struct LootCardConfig {
  std::int32_t Weight = 0, GemsAmount = 0;
};

/// The loot of one price mode.
struct GemsAccumulationConfig {
  std::int32_t MinGemsLootCards = 0, MaxGemsLootCards = 0;  ///< both included
  float NoStarsMultiplier = 0, OneStarMultiplier = 0, TwoStarsMultiplier = 0, ThreeStarsMultiplier = 0;
  std::vector<LootCardConfig> LootCards;

  /// The share of the collected gems that the level's end adds.
  float GetStarsMultiplier(int stars) const {
    const float byStars[] = {NoStarsMultiplier, OneStarMultiplier, TwoStarsMultiplier, ThreeStarsMultiplier};
    return stars >= 0 && stars <= 3 ? byStars[stars] : 0;
  }
};

class IGemsAccumulationConfigService {
 public:
  virtual ~IGemsAccumulationConfigService() = default;
  /// A valid configuration has come.
  Event<> OnConfigUpdated;
  /// Only the first call does something.
  virtual void Initialize() = 0;
  virtual bool IsValid() const = 0;
  /// None without a valid configuration.
  virtual Ref<const GemsAccumulationConfig> GetConfig(Common::GamePriceMode mode) const = 0;
};

/// A promotion raises the gems of a won level by a percentage.
class IGemsPromotionService {
 public:
  virtual ~IGemsPromotionService() = default;
  virtual std::int32_t GetPromotionPercentage(Common::GamePriceMode gameModePrice) const = 0;

  static float GetPromotedValue(std::int32_t promotionPercentage, float originalValue) {
    return promotionPercentage < 1 ? originalValue : (1 + float(promotionPercentage) / 100) * originalValue;
  }
  static float GetOriginalValue(std::int32_t promotionPercentage, float promotedValue) {
    return promotionPercentage < 1 ? promotedValue : promotedValue / (1 + float(promotionPercentage) / 100);
  }
};

/// What the end of a level adds to the gems collected in it.
struct GemsBonus {
  float Multiplier = 0;
  int Plain = 0;
  int PromotionPercentage = 0;  ///< 0 where no promotion applied
  int Granted = 0;              ///< Plain, and what the promotion adds
};

/// A lost level counts as one without stars, and has no promotion.
inline GemsBonus CalculateGemsBonus(const GemsAccumulationConfig& config, int collectedGems, bool isWon, int stars,
                                    int promotionPercentage) {
  float gems = float(collectedGems), multiplier = config.GetStarsMultiplier(isWon ? stars : 0);
  int plain = int(std::ceil(multiplier * gems));
  if (!isWon || promotionPercentage <= 0) return {multiplier, plain, 0, plain};
  float promoted = IGemsPromotionService::GetPromotedValue(promotionPercentage, multiplier * gems + gems);
  return {multiplier, plain, promotionPercentage, int(std::ceil(promoted - gems))};
}

}  // namespace Features::GemsAccumulation
