#include "store/piggy/popup/PiggyPopupData.h"

#include "presentation/rewards/RewardOrder.h"

namespace Features::Piggy {

PiggyProductData PiggyProductData::From(const Payments::ShopProductsReceivedResultDescription& page) {
  auto& promotion = page.AdditionalData;
  auto product = page.ShopProducts.empty() ? nullptr : page.ShopProducts.front();
  bool hasGoods = product && std::ranges::any_of(Common::GetRewardsDictionary(*product), [](auto& reward) {
                    return reward.first != Common::SkuId::Credits && reward.second > 0;
                  });
  return {.Product = product,
          .HasExtraRewards = promotion.ExtraCreditAmount != 0 || hasGoods,
          .IsGoodDeal = promotion.IsGoodDeal,
          .SavingsCreditsAmount = promotion.SavingsAmount,
          .ExtraCreditsAmount = promotion.ExtraCreditAmount,
          .BannerAssetId = promotion.AssetBannerId};
}

Common::SkuAmounts PiggyProductData::ExtraRewardsForColumn() const {
  Common::SkuAmounts extras;
  for (auto [sku, amount] : Common::GetRewardsDictionary(*Product)) {
    if (sku == Common::SkuId::Credits) amount -= SavingsCreditsAmount;
    if (amount > 0) extras[sku] = amount;
  }
  return Common::GetSortedRewardsData(extras);
}

Common::RewardList PiggyProductData::ExtraRewardsToCollect() const {
  constexpr auto kCredits = Common::RewardSkuId::Credits;
  Common::RewardList extras;
  for (auto& reward : Common::GetRewardsList(*Product)) {
    if (reward->Kind != kCredits) {
      extras.push_back(reward);
    } else if (ExtraCreditsAmount > 0) {
      extras.push_back(std::make_shared<Common::RewardWithAmount>(kCredits, ExtraCreditsAmount));
    }
  }
  return extras;
}

Task<PiggyPopupStateData> PiggyPopupStateDataLoaderController::RunningForResult(CancellationToken token) {
  if (!_facade->IsPiggyActive()) co_return {};
  auto page = co_await _payments->GetShopProducts(Common::ShopProductsGroupType::PIGGY, token);
  token.ThrowIfCancelled();
  if (page.Result != Payments::ShopProductsReceivedResult::Ok) {
    Logger().Error("Piggy: Can't receive product from payment service");
    co_return {.IsActive = true};
  }
  Logger().Information("Piggy: Successfully loaded product");
  auto product = PiggyProductData::From(page);
  co_return {true, product.Product && _online->IsOnline(), product};
}

Task<Common::AssetService::FeatureAssetNameResolveResult> PiggyAssetNameResolver::ResolveFeatureAssetName(
    CancellationToken token) {
  using Result = Common::AssetService::FeatureAssetNameResolveResult;
  auto promotion = co_await _service->GetPromotionDetails(token);
  if (!promotion.Response || promotion.Response->AssetBannerId.empty()) {
    co_return Result::FromError(promotion.Result == PiggyServiceRequestResult::Failed);
  }
  co_return Result::FromSuccess({promotion.Response->AssetBannerId});
}

}  // namespace Features::Piggy
