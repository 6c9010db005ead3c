/*
 * Finds the make-purchase bonus to hand over next and grants it. The lookup can itself change
 * state: a front bonus without SKUs is collected at once and answered with none, so a bonus behind
 * it has to wait for a later call. Granting turns the bonus into either one more wheel to show or
 * a reward container for finance.
 */
#include "store/shop/promo/MppService.h"

#include "map/level-start/api/LevelCostUtils.h"
#include "store/shop/api/StoreFlags.h"

namespace Features::Store {

std::optional<Common::Bonus> MppService::TryGetFirstAvailableBonus() {
  if (!_use.Flags->IsActiveFeature(Common::FeaturesID::Mpp)) return std::nullopt;
  auto bonuses = _use.Bonuses->GetBonusesByType(Common::BonusType::MakePurchasePromo);
  if (bonuses.empty()) {
    GetLogger<MppService>()->Debug("There's no MPP bonuses to collect");
    return std::nullopt;
  }
  if (!bonuses.front().SkuUnits.empty()) return bonuses.front();
  GetLogger<MppService>()->Debug("The bonus contains no SKUs to collect");
  _use.Bonuses->CollectBonus(bonuses.front().Id);
  return std::nullopt;
}

// A factor in this promo multiplies the default cost of a level, whatever the player's levels cost.
Common::RewardsData MppService::RewardsOf(const Common::Bonus& bonus) {
  return Common::GetRewardsData(Common::GetRewardsDto(bonus).Rewards, LevelCost::DefaultLevelCostInCredits, {});
}

void MppService::CollectBonuses(const Common::Bonus& bonus) {
  _use.Analytics->SendMppBonusEvent(bonus);
  if (IsLuckyWheelBonus(bonus)) {
    Update(*_use.Wheels, [](auto& wheels) { ++wheels.LuckyWheelsToShow; });
  } else {
    _use.Finance->Process(std::make_shared<Common::RewardContainer>(RewardsOf(bonus)),
                          Common::SkuChangeSource::InAppPurchase, false);
  }
  // The goods come first and the save last, so the request follows both the grant and the
  // collecting.
  _use.Bonuses->CollectBonus(bonus.Id);
  _use.Save->RequestSave();
}

}  // namespace Features::Store
