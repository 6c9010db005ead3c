/*
 * Checks the offers code from the outside in. The two clients run against a scripted HTTP server,
 * where the address of the last request and the parsed answer are compared with literals. The
 * remaining cases need no server: they feed values to the reward converter, the text and address
 * helpers, the login counter and the offer observer.
 */
#include "base/RunToEnd.h"
#include "net/http/ScriptedHttp.h"
#include "store/offers/clients/InAppsClient.h"
#include "store/offers/clients/PersonalOffersClient.h"
#include "store/offers/messages/InAppBonusConverter.h"
#include "store/offers/messages/states/ProcessInAppCtaActionState.h"
#include "store/offers/personal/LoginOffers.h"
#include "store/offers/personal/PersonalOfferObserver.h"

using namespace Features::Offers;

namespace {
// Sets up a client of either kind over a scripted server whose answers the test chooses.
template <class TClient>
struct ClientTest {
  // Must stay before Client: members are initialized in the order of their declaration, and
  // Client's initializer uses Server.
  Ref<Http::ScriptedHttp> Server = std::make_shared<Http::ScriptedHttp>();
  Ref<TClient> Client = std::make_shared<TClient>(std::make_shared<Common::ServerSideInfo>("https://s/"),
                                                  Http::AuthorizedHttpService{Server});

  // Runs the call to its end and reads the last recorded address, so the call must have sent a
  // request.
  template <class T>
  std::string UrlOf(Task<T> call) {
    RunToEnd(std::move(call));
    return Server->Requests.back().Url;
  }
};
}  // namespace

TEST_CASE("the offers' client writes its addresses, and takes an empty answer as none") {
  ClientTest<Zeb::PersonalOffers::PersonalOffersClient> test;
  auto& client = *test.Client;
  test.Server->Answers = {{204, {}, ""}};
  const std::string base = "https://s/OffersService/public/v3/";
  // Without offer types the question mark still stays; with several, the parameter is repeated for
  // each.
  CHECK(test.UrlOf(client.GetActiveOffersAsync({}, {})) == base + "activeOffers?");
  CHECK(test.UrlOf(client.GetActiveOffersAsync({{1, 3}}, {})) == base + "activeOffers?offerTypes=1&offerTypes=3");
  // The empty third argument leaves nothing in the query, and the space is written as %20.
  CHECK(test.UrlOf(client.TriggerOffersAsync(5, "a b", {}, 4, {})) ==
        base + "trigger/5?triggerParam=a%20b&activeOffersTriggerLimit=4");
  CHECK(test.UrlOf(client.PurchaseAsync("a b", 77, 80, {})) ==
        base + "purchase?offerId=a%20b&attributeId=77&transactionSourceTypeId=80");
  // The slash is encoded, so the id stays a single path segment.
  CHECK(test.UrlOf(client.IncrementImpressionCountAsync("../x", {})) == base + "incrementImpressionCount/..%2Fx");
  CHECK(test.UrlOf(client.IsTriggerOnCooldownAsync(5, {})) == base + "isTriggerOnCooldown?triggerId=5");
  CHECK(!RunToEnd(client.TriggerInstantOfferAsync(9, {})));

  // The number is 2^53 + 1, which a double can't hold, so this fails if the answer passes through
  // floating point.
  test.Server->Answers = {{201, {}, "9007199254740993"}};
  CHECK(RunToEnd(client.PurchaseAsync("a", 1, {}, {})) == 9007199254740993);
  // The same 201 that a purchase accepts makes this call throw, with the status text as its
  // message.
  CHECK_THROWS_WITH(RunToEnd(client.CancelTakeOrLeaveOfferAsync("a", {})), "Created");
  // An id of spaces counts as missing.
  CHECK_THROWS_AS(RunToEnd(client.IncrementImpressionCountAsync("  ", {})), ArgumentError);
}

TEST_CASE("the messages' client leaves out what it can't read") {
  ClientTest<Zeb::InApps::InAppsClient> test;
  auto& client = *test.Client;
  // Of the three entries, null and the one with a text as id are dropped without failing the rest;
  // only id 7 remains.
  test.Server->Answers = {
      {200,
       {},
       R"([null, {"id": "x"}, {"id": 7, "data": {"a":1}, "bonuses": {"3": {"0": {"skuUnits": [{"skuId": 130}]}}}}])"}};
  auto messages = RunToEnd(client.GetInAppsByIds({7, 9}, {}));
  REQUIRE(messages.size() == 1);
  // The data is kept as JSON text, not parsed into fields.
  CHECK(messages[0].DataJson.Text == R"({"a":1})");
  CHECK(messages[0].Bonuses["3"]["0"].SkuUnits.at(0).Id == 130);

  const std::string base = "https://s/inapps/public/client/";
  CHECK(test.Server->Requests.back().Url == base + "?id=7&id=9");
  CHECK(test.UrlOf(client.GetInApps({})) == base);
  CHECK(test.UrlOf(client.GetInAppsForEvent("a/b", "1&2", {})) == base + "events/a%2Fb/?eventValue=1%262");
  CHECK(test.UrlOf(client.LogUserReaction(42, 1, 2, "x", {})) == base + "42/userAction/");
}

TEST_CASE("a message's bonus becomes rewards, with its credits as one") {
  using enum Common::RewardSkuId;
  // Units are what the server sends; Rewards are the expected kinds and amounts, in order.
  struct Case {
    std::vector<Zeb::InApps::SkuUnit> Units;
    std::vector<std::pair<Common::RewardSkuId, int>> Rewards;
  };
  // In the first case two units end in one Credits reward of 5500, placed after the free rounds
  // although its units come first. In the second, a multiplier of 0.7 gives no reward at all. A
  // duration of 2 becomes 7,200,000, which is two hours in milliseconds. In the last, unit 99 and
  // the one with unreadable data are skipped, and 132 still counts.
  const Case cases[] = {
      {{{0, {R"({"amount": 1500})"}}, {253, {R"({"multiplier": 2.5})"}}, {139, {R"({"rounds": 2})"}}},
       {{FreeRoundsMode1, 2}, {Credits, 5500}}},
      {{{0, {R"({"multiplier": 0.7})"}}}, {}},
      {{{251, {R"({"duration": 2})"}}}, {{TurboHarvest, 7'200'000}}},
      {{{99, {R"({"amount": 1})"}}, {130, {R"("broken")"}}, {132, {R"({"amount": 3})"}}}, {{FreeUndo, 3}}},
  };
  for (auto& c : cases) {
    decltype(c.Rewards) rewards;
    for (auto& reward : GetInAppRewards({.SkuUnits = c.Units}, 1300)) {
      // The cast to a reference throws if a reward carries no amount, which fails the test.
      rewards.emplace_back(reward->Kind, dynamic_cast<Common::RewardWithAmount&>(*reward).Amount);
    }
    CHECK(rewards == c.Rewards);
  }
}

TEST_CASE("a message's texts get their line breaks and a place for the time") {
  // The literal holds a backslash and an n as two characters, which become one real line break.
  CHECK(InAppTextData{"a\\nb"}.Text() == "a\nb");
  CHECK(InAppTimerData{}.Template() == "[timer]");
  // The place for the time is appended only where the text has none, so the next text stays as it
  // is.
  CHECK(InAppTimerData{{"Left: "}}.Template() == "Left: [timer]");
  CHECK(InAppTimerData{{"[timer] left"}}.Template() == "[timer] left");
}

TEST_CASE("the player's id joins the query of a message's address") {
  CHECK(BuildUrlFromInApp("https://a/b", "7") == "https://a/b?zeb_uid=7");
  // The id joins with & when a query exists, goes before the fragment, and has its own & encoded
  // as %26.
  CHECK(BuildUrlFromInApp("https://a/b?c=d#e", "7&8") == "https://a/b?c=d&zeb_uid=7%268#e");
  CHECK(BuildUrlFromInApp("https://a/b", "") == "https://a/b");
}

TEST_CASE("logins are counted for each user, for 24 hours from the first") {
  PersonalOffersData data;
  CHECK(data.ProcessLoginCounter("ann", 1000) == 1);
  // One second before the 24 hours are over, this login still counts as the second. It doesn't
  // extend the window: at 86,400 seconds after the first, the count starts again at 1, and bob's
  // login in between changes nothing for ann.
  CHECK(data.ProcessLoginCounter("ann", 1000 + 86'399) == 2);
  CHECK(data.ProcessLoginCounter("bob", 2000) == 1);
  CHECK(data.ProcessLoginCounter("ann", 1000 + 86'400) == 1);
}

TEST_CASE("another offer ends the active one before it begins") {
  auto offers = std::make_shared<PersonalOfferObserver>();
  std::string told;
  auto activated = offers->OfferActivated.Subscribe([&](OfferRef offer) { told += "+" + offer->Id(); });
  auto updated = offers->OfferUpdated.Subscribe([&](OfferRef offer) { told += "=" + offer->Id(); });
  auto removed = offers->OfferRemoved.Subscribe([&](OfferRef offer) {
    told += "-" + offer->Id();
    // When a removal is told, the active offer is already gone; PersonalOfferBadgeController
    // relies on this.
    CHECK(!offers->ActiveOffer());
  });
  for (auto* id : {"a", "a", "b"}) offers->UpdateOffer(std::make_shared<ActivePersonalOfferInfo>(OfferInfo{id}));
  offers->RemoveActiveOffer();
  offers->RemoveActiveOffer();
  // The first "a" gives +a=a and the second only =a. Then "b" gives -a+b=b, and the first removal
  // -b; the second removal finds nothing and tells nothing.
  CHECK(told == "+a=a=a-a+b=b-b");
}
