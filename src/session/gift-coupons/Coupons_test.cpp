/*
 * Checks the amounts and kinds that GetReward derives from coupons, and the request and errors of
 * the coupon client. The rewards run through a table of cases at one level cost, while the client
 * talks to scripted HTTP answers, so no server is needed.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "net/http/ScriptedHttp.h"
#include "session/gift-coupons/CouponRewards.h"

using namespace Common;
using namespace Common::GiftCoupons;

TEST_CASE("a coupon's reward follows from its kind and quantity") {
  using enum RewardSkuId;
  // The level cost is 2500 throughout: 13 of kind 253 make 32,500 credits, rounded to 35,000. For
  // kind 251, 600 hours are 2,160,000,000 ms, which is beyond 32 bits and so becomes INT32_MAX.
  const struct {
    const char* Sku;
    std::int64_t Quantity;
    RewardSkuId Kind;
    std::int32_t Amount;
  } cases[] = {
      {"0", 700, Credits, 700},     {"\"139\"", 2, FreeRoundsMode1, 2},
      {"253", 3, Credits, 8000},    {"253", 12, Credits, 30'000},
      {"253", 13, Credits, 35'000}, {"251", 2, TurboHarvest, 7'200'000},
      {"0", -5, Credits, 0},        {"251", 600, TurboHarvest, INT32_MAX},
      {"131", 5, Undefined, 0},     {"\"credits\"", 5, Undefined, 0},
  };
  for (auto& given : cases) {
    CAPTURE(std::string(given.Sku));
    auto reward = GetReward({.Quantity = given.Quantity, .Payload = {{"skuId", {given.Sku}}}}, 2500);
    CHECK(reward->Kind == given.Kind);
    CHECK(reward->Amount == given.Amount);
  }
}

TEST_CASE("the coupon client escapes the code and tells the server's refusals from empty answers") {
  auto http = std::make_shared<Http::ScriptedHttp>();
  auto api = std::make_shared<CouponsApiService>(std::make_shared<ServerSideInfo>("https://host/"),
                                                 Http::AuthorizedHttpService{http});
  // Folds each outcome into one number: the service's code, the negated HTTP status where there is
  // no such code, or 0 for success.
  auto codeOf = [&](Http::HttpResponse answer) {
    http->Answers = {answer};
    try {
      RunToEnd(api->CollectAsync("a&b c", "id", {}));
    } catch (const CouponServiceException& error) {
      return int(error.ErrorCode);
    } catch (const Http::ApiResponseException& error) {
      return -error.Response.StatusCode;
    }
    return 0;
  };
  CHECK(codeOf({500, {}, ""}) == 10);
  CHECK(codeOf({400, {}, R"({"code":3000,"message":"new"})"}) == 3000);
  CHECK(codeOf({404, {}, "gone"}) == -404);
  CHECK(http->Requests[0].Url == "https://host/CouponServer/coupons/collect?token=a%26b%20c");
}
