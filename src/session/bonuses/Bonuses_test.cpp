#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "net/http/ScriptedHttp.h"
#include "session/bonuses/BonusApiService.h"

using namespace Common;

TEST_CASE("the bonus client names ids in the query and the operation in a refusal") {
  auto http = std::make_shared<Http::ScriptedHttp>();
  auto api = std::make_shared<Bonuses::BonusApiService>(std::make_shared<ServerSideInfo>("https://host/"),
                                                        Http::AuthorizedHttpService{http});
  RunToEnd(api->CollectBonusesAsync({5, 7, 9}, {}));
  CHECK(http->Requests[0].Url == "https://host/bonus-frontend/v3/bonus/batch-collect?bonusId=5&bonusId=7&bonusId=9");
  CHECK_THROWS_AS(RunToEnd(api->CollectBonusesAsync({}, {})), ArgumentError);

  http->Answers = {
      {200, {}, ""}, {204}, {404, {}, R"({"message":"no bonus","incidentId":"i-1","code":17})"}, {500, {}, "<"}};
  CHECK(RunToEnd(api->GetUserBonusesAsync({})).empty());
  CHECK_NOTHROW(RunToEnd(api->DeleteBonusAsync(5, {})));
  CHECK_THROWS_WITH(RunToEnd(api->CollectBonusAsync(5, {})),
                    "API response status code: 404, endpoint method name: CollectBonusAsync, error code: 17, error "
                    "description: no bonus, incident id: i-1");
  CHECK_THROWS_WITH(RunToEnd(api->CollectBonusAsync(5, {})), "Internal server error");
}

TEST_CASE("a bonus's units become rewards") {
  auto bonus = ParseJson<Bonus>(R"({"skuUnits":[{"skuId":0,"skuData":{"amount":"2.5"}},{"skuId":145},{"skuId":243}]})");
  auto rewards = GetRewardsList(bonus);
  REQUIRE(rewards.size() == 2);
  CHECK(dynamic_cast<RewardWithAmount&>(*rewards[0]).Amount == 2);
  CHECK(rewards[1]->Kind == RewardSkuId::SuperLuckyWheel);

  bonus.SkuUnits.insert(bonus.SkuUnits.begin(), SkuUnit{int(SkuId::Pinata)});
  CHECK(GetRewardsDto(bonus).Rewards.empty());
  CHECK_THROWS_AS(GetSkuAmount(bonus, SkuId::Pinata), Error);
}
