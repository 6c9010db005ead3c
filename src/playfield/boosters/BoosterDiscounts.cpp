/*
 * Works out what percentage each booster is reduced by in the level's price mode, and applies such
 * a percentage to an amount. At the start of a level the system looks up all three boosters and
 * stores the result on the playfield, where it exists only if at least one discount is above 0.
 */
#include "playfield/boosters/BoosterDiscounts.h"

#include "base/Errors.h"
#include "ecs/components/Boosters.h"
#include "playfield/data/LevelCostByMode.h"

namespace Features::BoosterDiscount {

BoosterDiscountMode ToBoosterMode(Common::GamePriceMode priceMode) {
  // Booster modes count from 1 and price modes from 0: price mode 0 gives MODE1 and 2 gives MODE3,
  // while 3 would give 4 and throws.
  int mode = int(priceMode) + 1;
  if (mode < 1 || mode > 3) throw ArgumentOutOfRange("priceMode", std::to_string(int(priceMode)));
  return BoosterDiscountMode(mode);
}

void BoosterDiscountDto::Describe(Fields<BoosterDiscountDto>& f) { f("discount", &BoosterDiscountDto::Discount); }
void BoosterDiscountsPerMode::Describe(Fields<BoosterDiscountsPerMode>& f) {
  f("mode", &BoosterDiscountsPerMode::DiscountMode);
  f("plus5", &BoosterDiscountsPerMode::Plus5);
  f("undo", &BoosterDiscountsPerMode::Undo);
  f("wild", &BoosterDiscountsPerMode::Wild);
}
void BoosterDiscountsConfig::Describe(Fields<BoosterDiscountsConfig>& f) {
  f("discounts", &BoosterDiscountsConfig::Discounts);
}

int GetDiscount(const BoosterDiscountsConfig& config, Common::GamePriceMode priceMode, DiscountOf booster) {
  auto mode = ToBoosterMode(priceMode);
  // An entry without a mode is an empty optional, which equals no mode and is passed over.
  auto entry = std::ranges::find(config.Discounts, mode, &BoosterDiscountsPerMode::DiscountMode);
  if (entry == config.Discounts.end() || !((*entry).*booster)) return 0;
  int discount = ((*entry).*booster)->Discount;
  return discount >= 0 && discount <= 100 ? discount : 0;
}

int ApplyDiscount(int amount, int discount) {
  if (discount < 0 || discount > 100) throw ArgumentOutOfRange("discount", std::to_string(discount));
  // With an amount of 25 and a discount of 50, 12.5 becomes 13. A discount of 100 gives 0.
  return int(std::round((discount * -0.01 + 1) * amount));
}

Playfield::Systems::InitializeBoosterDiscountsConfigSystem::InitializeBoosterDiscountsConfigSystem(
    Ref<PlayFieldContext> playField, Ref<Common::IOptionsMonitor<BoosterDiscountsConfig>> discounts,
    Ref<Common::IOptionsMonitor<Features::Map::Data::LevelCost::LevelCostByMode>> costs)
    : _playField(std::move(playField)), _discounts(std::move(discounts)), _mode(costs->CurrentValue()->Mode) {}

void Playfield::Systems::InitializeBoosterDiscountsConfigSystem::Initialize() {
  // Held for all three lookups, so they read the same config even if the monitor's value changes.
  auto config = _discounts->CurrentValue();
  int wild = GetDiscount(*config, _mode, &BoosterDiscountsPerMode::Wild);
  int undo = GetDiscount(*config, _mode, &BoosterDiscountsPerMode::Undo);
  int plus5 = GetDiscount(*config, _mode, &BoosterDiscountsPerMode::Plus5);
  if (wild || undo || plus5) {
    _playField->ReplaceBoosterDiscountsConfig(wild, undo, plus5);
  } else if (_playField->hasBoosterDiscountsConfig()) {
    // Drops a component left from before, so that old percentages don't outlive a config without
    // discounts.
    _playField->RemoveBoosterDiscountsConfig();
  }
}

}  // namespace Features::BoosterDiscount
