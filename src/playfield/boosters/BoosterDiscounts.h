#pragma once
#include "common/data/GameModes.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsSystemController.h"

namespace Features::Map::Data::LevelCost {
struct LevelCostByMode;
}

// Percents off the credits that boosters cost in a level.

namespace Features::BoosterDiscount {

enum class BoosterDiscountMode { MODE1 = 1, MODE2, MODE3 };
BoosterDiscountMode ToBoosterMode(Common::GamePriceMode priceMode);

struct BoosterDiscountDto {
  std::int32_t Discount = 0;
  static void Describe(Fields<BoosterDiscountDto>& f);
};
struct BoosterDiscountsPerMode {
  std::optional<BoosterDiscountMode> DiscountMode;
  std::optional<BoosterDiscountDto> Plus5, Undo, Wild;
  static void Describe(Fields<BoosterDiscountsPerMode>& f);
};
struct BoosterDiscountsConfig : Common::SegmentedConfig {
  static constexpr auto ConfigId = "boosters_discount";
  std::vector<BoosterDiscountsPerMode> Discounts;
  static void Describe(Fields<BoosterDiscountsConfig>& f);
};

using DiscountOf = std::optional<BoosterDiscountDto> BoosterDiscountsPerMode::*;
/// Reads the first entry of the mode. What lies outside 0 to 100 counts as 0.
int GetDiscount(const BoosterDiscountsConfig& config, Common::GamePriceMode priceMode, DiscountOf booster);
/// Fails with ArgumentOutOfRange outside 0 to 100. A half is rounded up.
int ApplyDiscount(int amount, int discount);

namespace Playfield::Systems {
/// What holds at the start of a level holds to its end.
class InitializeBoosterDiscountsConfigSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                                               public Common::Ecs::IInitializeSystem {
 public:
  InitializeBoosterDiscountsConfigSystem(
      Ref<PlayFieldContext> playField, Ref<Common::IOptionsMonitor<BoosterDiscountsConfig>> discounts,
      Ref<Common::IOptionsMonitor<Features::Map::Data::LevelCost::LevelCostByMode>> costs);
  void Initialize() override;

 private:
  Ref<PlayFieldContext> _playField;
  Ref<Common::IOptionsMonitor<BoosterDiscountsConfig>> _discounts;
  Common::GamePriceMode _mode;
};
}  // namespace Playfield::Systems

}  // namespace Features::BoosterDiscount
