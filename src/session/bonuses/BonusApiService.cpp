#include "session/bonuses/BonusApiService.h"

namespace Common::Bonuses {

using Http::HttpMethod;

void RewardResult::Describe(Fields<RewardResult>& f) {
  f("result", &RewardResult::Result);
  f("statusCode", &RewardResult::StatusCode);
  f("status", &RewardResult::Status);
}
void SkuUnitResult::Describe(Fields<SkuUnitResult>& f) {
  f("skuUnit", &SkuUnitResult::Unit);
  f("rewardResult", &SkuUnitResult::Reward);
}
void CollectedBonus::Describe(Fields<CollectedBonus>& f) {
  f.Base<BonusBase>();
  f("status", &CollectedBonus::Status);
  f("skuUnitResults", &CollectedBonus::SkuUnitResults);
}
void CollectedBonusRecord::Describe(Fields<CollectedBonusRecord>& f) {
  f("status", &CollectedBonusRecord::Status);
  f("id", &CollectedBonusRecord::Id);
  f("collectDetails", &CollectedBonusRecord::CollectDetails);
}
void CollectedBonusBatch::Describe(Fields<CollectedBonusBatch>& f) {
  f("status", &CollectedBonusBatch::Status);
  f("collectResults", &CollectedBonusBatch::CollectResults);
}

std::string BonusApiService::UrlOf(const std::string& operation, const std::vector<std::int64_t>& bonusIds) const {
  auto url = CompleteUrl("bonus-frontend/v3/bonus" + operation);
  return Http::UriQueryBuilder(url).AppendArgument("bonusId", bonusIds).Build();
}

Task<std::vector<Bonus>> BonusApiService::GetUserBonusesAsync(CancellationToken token) {
  using Listed = std::optional<std::vector<Bonus>>;
  auto bonuses = co_await Call<Listed>("GetUserBonusesAsync", HttpMethod::Get, UrlOf(""), token);
  co_return std::move(bonuses).value_or(std::vector<Bonus>());
}

Task<std::optional<CollectedBonus>> BonusApiService::CollectBonusAsync(std::int64_t bonusId, CancellationToken token) {
  return Call<std::optional<CollectedBonus>>("CollectBonusAsync", HttpMethod::Post, UrlOf("/collect", {bonusId}),
                                             token);
}

Task<std::optional<CollectedBonusBatch>> BonusApiService::CollectBonusesAsync(std::vector<std::int64_t> bonusIds,
                                                                              CancellationToken token) {
  if (bonusIds.empty()) throw ArgumentError("bonusIds cannot be empty!", "bonusIds");
  co_return co_await Call<std::optional<CollectedBonusBatch>>("CollectBonusesAsync", HttpMethod::Post,
                                                              UrlOf("/batch-collect", bonusIds), token);
}

Task<> BonusApiService::DeleteBonusAsync(std::int64_t bonusId, CancellationToken token) {
  return Call<void>("DeleteBonusAsync", HttpMethod::Delete, UrlOf("", {bonusId}), token);
}

}  // namespace Common::Bonuses
