#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "common/time/RealTime.h"
#include "engine/device/DesktopKits.h"
#include "session/device/ApplicationMetrics.h"
#include "session/device/AttributionData.h"
#include "session/device/NotificationsScheduler.h"
#include "session/device/PushNotifications.h"
#include "session/device/QuillfenManager.h"

using namespace Features::Device;

TEST_CASE("conversion data tell how the player came") {
  struct Case {
    const char* Json;
    bool IsOrganic, IsFailed, IsFirstLaunch;
    const char* Campaign;
  };
  for (auto& test : std::initializer_list<Case>{
           {R"({"af_status":"Organic","campaign":"c","is_first_launch":" True "})", true, false, true, ""},
           {R"({"af_status":"organic","campaign":"c","is_first_launch":true})", false, false, false, "c"},
           {R"({"af_status":"other","campaign":"c"})", false, true, false, ""},
           {"{}", false, true, false, ""}}) {
    CAPTURE(test.Json);
    QuillfenData data;
    DeserializeConversionData(test.Json, data);
    CHECK(data.IsOrganic == test.IsOrganic);
    CHECK(data.IsStatusGetFailed == test.IsFailed);
    CHECK(data.IsFirstLaunch == test.IsFirstLaunch);
    CHECK(data.CampaignId == test.Campaign);
  }
}

TEST_CASE("a deep link is put together from its entries, and each coupon code is heard once") {
  QuillfenData data;
  std::vector<std::string> codes;
  auto heard = data.CouponCodeChanged.Subscribe([&](const std::string& code) { codes.push_back(code); });
  for (int i = 0; i < 2; ++i)
    DeserializeAttributionData(R"({"af_dp":"farm://gift","link":"x","pid":7,"af_coupon_code":"C"})", data);
  CHECK(data.DeepLink() == "farm://gift?pid=7&af_coupon_code=C");
  DeserializeAttributionData(R"({"af_dp":"farm://gift?af_coupon_code=&b=1"})", data);
  CHECK(codes == std::vector<std::string>{"C", ""});
}

TEST_CASE("purchases are validated one at a time, and one that can't be doesn't hold up the next") {
  auto kit = std::make_shared<Engine::DesktopAttribution>();
  auto manager = std::make_shared<QuillfenManager>(kit);
  std::string answers;
  auto heard =
      manager->ReceiptValidationFinished.Subscribe([&](bool isValid, const ValidatedProductDescription& product) {
        answers += product.PurchaseId + (isValid ? "+" : "-");
      });
  auto validate = [&](const char* id, const char* json, const char* signature) {
    manager->ValidatePurchase({{id}, "key", json, signature, 1234.5, "USD"});
  };
  validate("early", "{}", "signed");
  kit->Start({});
  validate("a", "{}", "signed");
  validate("unread", "", "");
  validate("b", "{}", "");
  CHECK(kit->Receipts.size() == 1);
  RunToEnd(DelayFrames(4));
  CHECK(answers == "early-a+unread-b-");
  CHECK(kit->Receipts.front().Price == "1234.5");
}

TEST_CASE("the reminders of an absence spread over half a year") {
  auto plan = PlanReminders(Common::RealTime::UtcStringToTimestamp("2025-12-31T23:30:00"), 0);
  REQUIRE(plan.size() == 26);
  auto timeOf = [&](int id) { return std::ranges::find(plan, id, &GameNotification::Id)->DeliveryTime; };
  CHECK(timeOf(1001) == "2026-01-01T09:00:00");
  CHECK(timeOf(1) == "2026-01-03T09:00:00");
  CHECK(timeOf(2) == "2026-01-06T21:00:00");
  CHECK(timeOf(16) == "2026-02-28T09:00:00");
  CHECK(timeOf(25) == "2026-07-04T21:00:00");

  auto harvest = PlanReminders(1'772'445'600, 600).front();
  CHECK(harvest.Id == 1000);
  CHECK(harvest.Timestamp() == 1'772'446'200);
}

TEST_CASE("all who ask for the push token share one registration, and a failed one is tried again") {
  struct Kit : Engine::IPushKit {
    int Registrations = 0;
    void RegisterForRemoteNotifications() override { ++Registrations; }
    void ProcessLaunchOptions() override { MessageOpened(R"({"rawData":"hello","rawDataType":"text"})"); }
  };
  auto kit = std::make_shared<Kit>();
  auto push = std::make_shared<PushNotificationsController>(kit);
  auto failed = push->InitializeAsync();
  kit->TokenReceived("", "no service");
  CHECK_THROWS_WITH(RunToEnd(std::move(failed)), "no service");

  auto first = push->InitializeAsync(), second = push->InitializeAsync();
  kit->TokenReceived("token", "");
  CHECK(RunToEnd(std::move(first)) == "token");
  CHECK(RunToEnd(std::move(second)) == "token");
  CHECK(RunToEnd(push->InitializeAsync()) == "token");
  CHECK(kit->Registrations == 2);
  CHECK(push->LastOpenedMessage()->RawData == "hello");
}

TEST_CASE("the metrics cover the latest 512 samples") {
  ApplicationMetricsTracker tracker;
  tracker.IsTrackingActive = true;
  auto sample = [&](double frameSeconds) {
    FrameLoop::Main().Step(frameSeconds);
    tracker.UpdateMetrics();
  };
  sample(0.02);
  tracker.ClearMetricsMeasure();
  sample(0.1);
  for (int i = 0; i < 511; ++i) sample(0.02);
  CHECK(tracker.GetMetricsMeasure().MinFPS == doctest::Approx(10));
  sample(0.02);
  CHECK(tracker.GetMetricsMeasure().MinFPS == doctest::Approx(50));
  CHECK(tracker.GetMetricsMeasure().AvgRAM > 1000);
}
