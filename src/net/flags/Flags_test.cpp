#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/player/PlayerFixture.h"
#include "net/flags/ApptimLogger.h"
#include "net/flags/DefaultSegmentationProvider.h"
#include "net/http/ScriptedHttp.h"

using namespace Common;

namespace {
struct FlagsTest : PlayerFixture {
  FlagsTest() {
    Services->Unbind<ISegmentationProvider>();
    Services->Bind(Server).As<Http::IHttpService>().Id("authorized");
    Services->Bind(std::make_shared<ServerSideInfo>("https://game/"));
    Services->Bind(Session);
    Services->Bind(Lifecycle);
    InstallSegmentation(*Services);
    Start();
    Flags = Services->Resolve<DefaultSegmentationProvider>();
    RunToEnd(Flags->Initialize());
  }
  void LogIn(const std::string& userId, Http::HttpResponse answer) {
    Server->Answers = {std::move(answer)};
    Repository<UnsyncedData>()->Get()->UserID = userId;
    Session->SessionChanged("session");
    RunToEnd(DelayFrames(3));
  }
  bool IsOnAtNextStart(std::string_view key) {
    return Services->Make<DefaultSegmentationProvider>()->IsActiveFeature(key);
  }

  Ref<Http::ScriptedHttp> Server = std::make_shared<Http::ScriptedHttp>();
  Ref<IUserSessionNotifier> Session = std::make_shared<IUserSessionNotifier>();
  Ref<IApplicationLifecycleNotifier> Lifecycle = std::make_shared<IApplicationLifecycleNotifier>();
  Ref<DefaultSegmentationProvider> Flags;
};
constexpr std::string_view kEcho = "brm-common.echo-feature-enabled";
const Http::HttpResponse kEchoIsOn{200, {}, R"({"featureIds":["brm-common.echo-feature-enabled"]})"};
}  // namespace

TEST_CASE("flags change with an answer alone, and are stored for their user") {
  FlagsTest test;
  int changes = 0;
  auto changed = test.Flags->OnUpdateFeatures.Subscribe([&] { ++changes; });
  test.LogIn("1", kEchoIsOn);
  CHECK(test.Flags->HasServerAnswered());
  test.LogIn("1", {500});
  CHECK(!test.Flags->HasServerAnswered());
  CHECK(test.Flags->IsActiveFeature(kEcho));
  CHECK(test.IsOnAtNextStart(kEcho));

  test.LogIn("2", {0});
  CHECK(!test.IsOnAtNextStart(kEcho));
  test.LogIn("2", kEchoIsOn);  // the same as in memory
  CHECK(test.IsOnAtNextStart(kEcho));
  CHECK(changes == 1);

  test.Server->Answers = {{200, {}, "null"}};
  test.Lifecycle->ApplicationPauses(false);
  RunToEnd(DelayFrames(3));
  CHECK(!test.Flags->IsActiveFeature(kEcho));
  CHECK(changes == 2);
}

TEST_CASE("an answer that comes after the account's deletion switches nothing on") {
  FlagsTest test;
  test.LogIn("1", {200, {}, "{}"});
  test.Server->Answers = {kEchoIsOn};
  test.Lifecycle->ApplicationPauses(false);
  Update(*test.Repository<UnsyncedData>(), [](auto& device) { device.UserID.clear(); });
  RunToEnd(DelayFrames(3));
  CHECK(!test.Flags->IsActiveFeature(kEcho));
}

TEST_CASE("a session that begins during a request gets its own flags") {
  FlagsTest test;
  test.LogIn("1", {200, {}, "{}"});
  test.Server->Answers = {{200, {}, "{}"}, kEchoIsOn};
  test.Session->SessionChanged("second");
  test.Session->SessionChanged("third");
  RunToEnd(DelayFrames(6));
  CHECK(test.Flags->IsActiveFeature(kEcho));
}

TEST_CASE("a span is stopped as often as it was started, and a mark waits for its flag") {
  LogCapture log;
  ApptimLogger marks(std::make_shared<FeatureList>());
  marks.LogMark("HIDDEN", kEcho);
  marks.LogStart("OPEN");
  marks.LogStop("OPEN");
  marks.LogStop("OPEN");
  REQUIRE(log.Lines().size() == 3);
  CHECK(log.Lines()[1].ends_with("{APPTIM_EVENT}: OPEN, STOP"));
  CHECK(log.Lines()[2].ends_with("Apptim event OPEN not started"));
}
