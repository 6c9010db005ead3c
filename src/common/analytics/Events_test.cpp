/*
 * Checks the exact JSON of created events, the helpers that add groups of fields, and the path of
 * an error report into both the log and the stream. Comparing serialized text pins the order of
 * the fields as well as their values. A clock set by hand and facts supplied by a lambda make the
 * results repeatable.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/WallClock.h"
#include "common/analytics/CommonAnalytics.h"
#include "common/analytics/EventExtensions.h"
#include "engine/device/Device.h"

using namespace Common;

namespace {
// Keeps just what arrives through SendAuthorized. An event sent by another method leaves Names
// empty, so the check on Names also proves which method was used.
struct SentEvents : IAnalyticsStream {
  void SendAsync(EventStream::Event, bool) override {}
  void SendAuthorized(EventStream::Event event, bool saveToLogs) override {
    // A plus marks events sent with saveToLogs. This has to run before the move below, which
    // empties the event.
    Names += event.Name + (saveToLogs ? "+ " : " ");
    Last = std::move(event);
  }
  void SendUnauthorized(EventStream::Event, bool) override {}
  void SendAsyncByLogin(EventStream::Event, bool) override {}
  void Flush() override {}
  std::string Names;
  EventStream::Event Last;
};
}  // namespace

TEST_CASE("every event begins with the same fields") {
  HandSetClock clock(IWallClock::Moment(std::chrono::milliseconds(1'700'000'000'123)));
  Engine::Device().Facts.ApplicationVersion = "1.28.0";
  CommonEventFacts facts;
  // The lambda captures facts by reference, so the assignment further down affects later events
  // without a new factory.
  CommonEventFactory events([&] { return facts; });
  // Given in lower case on purpose: the expected JSON has it in upper case.
  const std::string kUid = "0f8fad5b-d9cb-469f-a165-70867728950e";
  CHECK(
      ToJson(events.Create("start", kUid).Fields) ==
      R"({"eventType":"start","client_session_id":null,"es_client_version":"1.28.0","es_current_time":"1700000000123",)"
      R"("es_zeb_id":null,"es_session_id":null,"es_level_id":null,"is_online":0,"credit_balance":null,)"
      R"("event_uid":"0F8FAD5B-D9CB-469F-A165-70867728950E"})");
  // Five billion doesn't fit into 32 bits, so a narrowed balance would fail the check below.
  facts = {.ClientSessionId = "s", .UserId = "u", .LatestLevel = 12, .Credits = 5'000'000'000, .IsOnline = true};
  CHECK(
      ToJson(events.CreateImpression("shop", "open").Fields)
          .find(R"("es_zeb_id":"u","es_session_id":"s","es_level_id":12,"is_online":1,"credit_balance":5000000000)") !=
      std::string::npos);
  CHECK(events.Create("a").Fields["event_uid"] != events.Create("a").Fields["event_uid"]);
}

TEST_CASE("groups of fields") {
  EventStream::Event event{"e", {}};
  // The second call replaces 5 and turns 0 into -1, leaving one field.
  CHECK(ToJson(AddSegmentId(AddSegmentId(event, 5), 0).Fields) == R"({"segment_id":-1})");
  DeviceTexts phone{"Ann's", "P9", "Android", "android", "14"};
  for (auto [launch, first] : {std::pair(0, "0"), {1, "1"}, {2, "0"}}) {
    CHECK(AddLoadingFunnelDataEvent(event, launch, phone, "f").Fields["first_run"].Text == first);
  }
  // The second call must parse the map written by the first and keep its entry. The number stays a
  // number and the text stays quoted.
  auto more = AddImpressionAdditionalData(AddImpressionAdditionalData(event, "a", 1), "b", "two");
  CHECK(ToJson(more.Fields) == R"({"additional_data":{"a":1,"b":"two"}})");
}

TEST_CASE("an error report is logged and sent") {
  LogCapture log;
  auto stream = std::make_shared<SentEvents>();
  CommonAnalytics analytics(stream, std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); }));
  analytics.SendAndLogErrorReport(ErrorCode::IAP_START_PURCHASING_FAILED, "m", "c", LogLevel::Warning);
  CHECK(log.Lines(LogLevel::Warning) ==
        std::vector<std::string>{"[Global] ERROR REPORT: code=IAP_START_PURCHASING_FAILED, context=c, message = m"});
  CHECK(stream->Names == "error_report+ ");
  // The stream gets the code as a number, while the log line has its name.
  CHECK(stream->Last.Fields["error_code"].Text == "17");
}
