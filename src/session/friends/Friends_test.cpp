/*
 * Tests the friends services together, with scripted HTTP answers below them and a log of
 * analytics events beside them. One case covers the limit on lists and the reading of their
 * entries, the other the two ways in which a call can fail.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "common/analytics/EventLog.h"
#include "net/http/ScriptedHttp.h"
#include "session/friends/FriendsService.h"

using namespace Common;
using namespace Common::Friends;

namespace {
struct FriendsFixture {
  LogCapture Log;
  Ref<Http::ScriptedHttp> Line = std::make_shared<Http::ScriptedHttp>();
  Ref<EventLog> Events = std::make_shared<EventLog>();
  Ref<FriendsService> Service = std::make_shared<FriendsService>(
      std::make_shared<FriendsApiService>(std::make_shared<ServerSideInfo>("https://host/"),
                                          Http::AuthorizedHttpService{Line}),
      std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); }), Events);

  void AnswerWithFriends(int count, const std::string& members) {
    // Beginning with this entry lets each friend bring its own leading comma, and makes each list
    // one entry longer than count.
    std::string list = "{}";  // an entry without a user
    for (int i = 0; i < count; ++i) list += R"(,{"user":{"userId":"u)" + std::to_string(i) + "\"}," + members + "}";
    Line->Answers = {{200, {}, R"({"friends":[)" + list + "]}"}};
  }
};
}  // namespace

TEST_CASE_FIXTURE(FriendsFixture, "a list of more than ten friends is cut and reported") {
  // Eleven entries come, but the one without a user is dropped before counting, so the ten left
  // are within the limit and no event is sent.
  AnswerWithFriends(10, R"("tiers":[{"tierId":2,"levelId":5},{"tierId":1,"levelId":9}])");
  auto vip = RunToEnd(Service->GetFriendsForVip({}));
  REQUIRE(vip.Value.size() == 10);
  CHECK(vip.Value[0].CurrentLevel == 5);
  CHECK(Events->Events.empty());

  AnswerWithFriends(11, R"("levelId":7,"masterLeague":true)");
  auto map = RunToEnd(Service->GetFriendsForMap(3, true, {}));
  // Index 1, since the vip call above made the first request.
  CHECK(Line->Requests[1].Url.ends_with("/public/v1/crop?mapId=3&showMasterLeagueFriends=True"));
  REQUIRE(map.Value.size() == 10);
  // The list is cut at its end: u0 to u9 stay and u10 goes.
  CHECK(map.Value[9].UserId == "u9");
  REQUIRE(Events->Events.size() == 1);
  CHECK(Events->Events[0].Name == "fom_limit_exceeded");
  CHECK(Events->Events[0].Fields["count"].Text == "11");
}

TEST_CASE_FIXTURE(FriendsFixture, "a refusal is reported and answered with a failure; a lost line is thrown") {
  // The first answer serves the profile call, the second the vip call; status 0 plays the lost
  // line.
  Line->Answers = {{403, {}, R"({"code":7})"}, {0}};
  CHECK(!RunToEnd(Service->GetFriendProfile("../me", {})).IsSuccess);
  CHECK(Line->Requests[0].Url.ends_with("/friendProfile/..%2Fme"));
  CHECK_THROWS_AS(RunToEnd(Service->GetFriendsForVip({})), Http::NoApiResponseException);
  // Only the refusal left an event; the lost line was thrown without one.
  REQUIRE(Events->Events.size() == 1);
  CHECK(Events->Events[0].Name == "fom_get_friend_profile_error");
  CHECK(Events->Events[0].Fields["status"].Text == "403");
}
