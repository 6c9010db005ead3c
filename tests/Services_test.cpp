// Seconds: 90
#include <doctest/doctest.h>

#include <fstream>

#include "LevelPlayer.h"
#include "base/LogCapture.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IGameEventStream.h"
#include "common/flags/FeaturesID.h"
#include "common/flags/ISegmentationProvider.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/Availability.h"
#include "common/session/IAuthorizationFacade.h"
#include "common/session/Session.h"
#include "common/time/ITimeService.h"
#include "common/time/RealTime.h"
#include "farm/v2/api/FarmV2Flags.h"
#include "localservices/Backend.h"
#include "net/http/INetworkHttpClient.h"
#include "presentation/windows/popups/PopupStates.h"

using namespace Common;
using Fault = LocalServices::Fault;

namespace {
/// Plays until the player is logged in and the first answers have come.
void Connect(GameTest& game) {
  auto isLoggedIn = [&] {
    return game.Runner->Game()->Has<ILoginState>() && game.Resolve<ILoginState>()->IsLoggedIn();
  };
  for (int tries = 0; tries < 100 && !isLoggedIn(); ++tries) game.Play(0.2);
  REQUIRE(isLoggedIn());
  game.Play(2);
}
bool IsOn(GameTest& game, std::string_view flag) {
  return game.Resolve<ISegmentationProvider>()->IsActiveFeature(flag);
}
EventStream::Event NewEvent(GameTest& game, const std::string& type) {
  return game.Resolve<CommonEventFactory>()->Create(type);
}
auto CallTyped(GameTest& game) {
  auto url = game.Resolve<ServerSideInfo>()->SelectedBaseUrl + "probe/public/state";
  return RunToEnd(
      game.Resolve<Http::INetworkHttpClient>()->MakeRequest(url, Http::HttpMethod::Get, {}, {{2000, 5000}}));
}
}  // namespace

TEST_CASE("flags and configurations come after the login, and are known at the next start without a network") {
  TestFolder folder;
  {
    GameTest game(folder.Path, {.Flags = {{"Echo", true}}});
    Connect(game);
    CHECK(IsOn(game, FeaturesID::Echo));
    CHECK(!IsOn(game, FeaturesID::MyFarmV2));
    CHECK(game.Services.Noted().CountCalls("variations/queue") == 1);
  }
  GameTest game(folder.Path, {.Faults = {"offline"}});
  game.Play(4);
  CHECK(IsOn(game, FeaturesID::Echo));
  CHECK(!game.Find("SplashScreen"));
  CHECK(game.Services.Noted().Calls.empty());
}

TEST_CASE("a service that refuses every token isn't called over and over") {
  GameTest game;
  game.Services.Faults = {
      {.Path = "segmentation-api", .Count = Fault::kAlways, .Status = 401, .Body = R"({"resultCode":-1106})"}};
  Connect(game);
  game.Play(5);
  CHECK(game.Services.Noted().CountCalls("segmentation-api") == 2);
}

TEST_CASE("the services ask for a newer version of the game") {
  LevelPlayer game;
  game.Services.Faults = {{.Path = "brm-segmented-configs", .Status = 200, .Body = R"({"simpleVariations":{
      "version_force_update_v2":{"modified":true,"queueHash":"q","queue":[
      {"value":{"min_version":"999.0.0"},"startTimestamp":0,"endTimestamp":0,"configHash":"c"}]}}})"}};
  Connect(game);
  game.Play(10);
  CHECK(FindRunning<ForceUpdateGenericPopupState>(*RootController::Instance()));
}

TEST_CASE("a new player starts as quickly where the services are silent or broken") {
  LogCapture refusedLogins;
  auto secondsToStart = [](std::vector<Fault> faults) {
    GameTest game;
    game.Services.Faults = std::move(faults);
    double seconds = 0;
    for (; seconds < 30 && (seconds < 0.5 || game.Find("SplashScreen")); seconds += 0.1) game.Play(0.1);
    game.Play(2);  // calls fail and are repeated
    return seconds;
  };
  double usual = secondsToStart({});
  CHECK(usual < 10);
  for (auto kind : {Fault::Kind::Delay, Fault::Kind::NoAnswer, Fault::Kind::Answer}) {
    CHECK(secondsToStart({{.Is = kind, .Count = Fault::kAlways, .Delay = LocalServices::kDay}}) < usual + 0.3);
  }
}

TEST_CASE("no session token reaches the log, also when calls fail") {
  LogCapture log;
  GameTest game;
  Connect(game);
  auto token = game.Resolve<IAuthorizationFacade>()->HeldSessionToken();
  for (int status : {200, 400, 500}) {
    game.Services.Faults = {{.Path = "probe", .Status = status, .Body = R"({"cut":")" + token}};
    Http::LogNetworkPackage(*GetLogger("Probe"), CallTyped(game));
  }
  for (auto& line : log.Lines()) CHECK(!line.contains(token));
}

TEST_CASE("a tester starts at a level") {
  GameTest game({.Level = 12});
  Connect(game);
  auto player = game.Resolve<IRepository<PlayerData>>()->Get();
  CHECK(GetLatestLevel(*player, *player).Number() == 12);
}

TEST_CASE("the game's time follows the services' date, and not the device's clock") {
  GameTest game({.Days = 3});
  Connect(game);
  auto time = game.Resolve<ITimeService>();
  auto error = [&] { return std::abs(time->GetCurrentTime() - double(game.Services.Now()) / 1000 - 3 * 86'400); };
  CHECK(error() < 2);
  game.Services.Clock.Advance(std::chrono::hours(5));
  game.Play(0.5);
  CHECK(error() < 2);
  game.Services.Skip(1);
  game.Resolve<IAnalyticsStream>()->Flush();  // the token has expired meanwhile
  game.Play(2);
  CHECK(error() < 2);
  CHECK(game.Services.Noted().EventsOf("received_server_time_offset").size() >= 1);
}

TEST_CASE("a typed call ends in time with its error, whatever goes wrong") {
  GameTest game;
  Connect(game);
  struct Case {
    Fault Is;
    int Status, Attempts;
    bool HasServerError, HasClientError;
  };
  using enum Fault::Kind;
  for (auto& [fault, status, attempts, hasServerError, hasClientError] : std::vector<Case>{
           {{.Status = 400, .Body = R"({"code":-2,"incidentId":"i"})"}, 400, 1, true, false},
           {{.Status = 404, .Body = R"({"code":-2})"}, 404, 1, false, false},
           {{.Status = 200, .Body = ""}, 200, 1, false, false},
           {{.Status = 200, .Body = R"({"cut":)"}, 200, 1, false, true},
           {{.Status = 200, .Body = "[1]"}, 200, 1, false, true},
           {{.Status = 500, .Body = "<html>"}, 500, 1, false, true},
           {{.Status = 523, .Body = R"({"code":1})"}, 523, 1, false, false},
           {{.Is = NoAnswer, .Count = Fault::kAlways}, 0, 3, false, true},
       }) {
    INFO(fault.Status, " ", fault.Body);
    game.Services.Faults = {fault};
    game.Services.Faults[0].Path = "probe";
    auto package = CallTyped(game);
    CHECK(!package.IsSuccess());
    CHECK(package.HttpStatusCode == status);
    CHECK(package.Meta.RequestAttemptsCount == attempts);
    CHECK(package.HasServerError(-2) == hasServerError);
    CHECK(bool(package.ClientError) == hasClientError);
    CHECK(package.Meta.RoundtripTime < 5.1);
  }
  game.Services.Faults = {{.Path = "probe", .Is = NoAnswer}, {.Path = "probe", .Status = 200}};
  CHECK(CallTyped(game).IsSuccess());
}

TEST_CASE("a feature waits until the services have its event, and is told when they don't") {
  GameTest game;
  Connect(game);
  auto stream = game.Resolve<IGameEventStream>();
  stream->SendAuthorized(NewEvent(game, "probe"));
  CHECK(stream->HasUnsyncedEvent());
  game.Play(2 / 60.);
  stream->SendAuthorized(NewEvent(game, "probe"));  // while the first is on its way
  CHECK(RunToEnd(WaitUntilSync(stream, {"probe"}, {})));
  CHECK(game.Services.Noted().EventsOf("probe").size() == 2);

  game.Services.Faults = {{.Path = "game-event-stream", .Status = 503}};
  stream->SendAuthorized(NewEvent(game, "probe"));
  CHECK(!RunToEnd(WaitUntilSync(stream, {"probe"}, {})));
  game.Play(10);
  CHECK(game.Services.Noted().EventsOf("probe").size() == 3);
}

TEST_CASE("calls are measured where the flags ask for it") {
  GameTest game({.Flags = {{"HttpErrorMetrics", true}}});
  Connect(game);
  game.Services.Faults = {{.Path = "probe", .Status = 404}};
  CallTyped(game);
  game.Resolve<IAnalyticsStream>()->Flush();
  game.Play(1);
  auto errors = game.Services.Noted().EventsOf("http_call_error");
  REQUIRE(errors.size() == 1);
  CHECK(errors[0].Json.contains(R"("request_url":"probe/public/state","response_status":404,"service_name":"probe")"));
  CHECK(game.Services.Noted().EventsOf("http_call_timing").empty());
}

TEST_CASE("with answers refused and lost and the game killed in between, every stored event arrives once") {
  constexpr int kRuns = 4, kEventsInRun = 40;
  std::vector<std::unique_ptr<TestFolder>> folders;
  folders.push_back(std::make_unique<TestFolder>());
  std::minstd_rand random(7);
  std::multiset<std::string> arrived;
  int sent = 0;
  for (int run = 0; run <= kRuns; ++run) {
    auto folder = folders.back()->Path;
    GameTest game(folder);
    Connect(game);
    for (int i = 0; i < (run < kRuns ? kEventsInRun : 0); ++i) {
      auto luck = random() % 10;
      game.Services.Faults = {{.Path = "game-event-stream",
                               .Is = luck < 2 ? Fault::Kind::Answer : Fault::Kind::AnswerLost,
                               .Count = luck < 3 ? 1 : 0}};
      game.Resolve<IGameEventStream>()->SendAuthorized(NewEvent(game, "probe").With("number", ++sent));
      game.Play(double(1 + random() % 12) / 60);
    }
    if (run == kRuns) game.Play(11);
    for (auto& event : game.Services.Noted().EventsOf("probe")) arrived.insert(event.Json);

    // The next run finds the files as they are at this moment, with a line that was being written.
    Workers::WaitUntilIdle();
    auto& next = folders.emplace_back(std::make_unique<TestFolder>())->Path;
    std::filesystem::copy(folder, next, std::filesystem::copy_options::recursive);
    for (auto& file : std::filesystem::recursive_directory_iterator(next)) {
      if (file.path().parent_path().filename() != "es0") continue;
      std::ofstream(file.path() / "current.txt", std::ios::app) << R"({"eventType":"pro)";
    }
  }
  CHECK(arrived.size() == kRuns * kEventsInRun);
  CHECK(std::set(arrived.begin(), arrived.end()).size() == arrived.size());
}

TEST_CASE("during maintenance a popup covers the game and no call leaves, until a later start finds it over") {
  TestFolder folder;
  for (int start = 0; start < 2; ++start) {
    GameTest game(folder.Path, {.Faults = {"maintenance"}});
    game.Play(20);
    CHECK(game.Find("BlackoutMaintenancePopup"));
    CHECK(game.Services.Noted().Calls.size() == (start ? 1 : 2));  // at first the login and its events leave together
    if (!start) game.WritePictures("maintenance");
  }
  GameTest game(folder.Path);
  // The first call has found out nothing.
  game.Services.Faults.push_back({.Is = LocalServices::Fault::Kind::NoAnswer, .Count = 5});
  Connect(game);
  CHECK(!game.Find("BlackoutMaintenancePopup"));
  CHECK(!game.Resolve<IBlackoutMaintenanceActivityProvider>()->IsBlackoutMaintenanceActive());
}

TEST_CASE("a session that another device has taken stops all calls, until the player takes it back") {
  LevelPlayer game({.Flags = {{"Echo", true}}, .Faults = {"other-device"}});
  Connect(game);
  auto calls = game.Services.Noted().Calls.size();
  game.Play(12);
  REQUIRE(game.Find("MultipleTabsPopup"));
  CHECK(game.Services.Noted().Calls.size() == calls);
  game.WritePictures("multiple_tabs");
  game.Input.KeyDown(Engine::Key::Back);
  game.Play(1);
  CHECK(game.IsOnMap());  // the map below doesn't ask whether to quit

  game.Services.Faults = {{.Path = "segmentation-api", .Status = 401, .Body = R"({"service":{"code":-1101}})"}};
  game.Tap("MultipleTabsPopup/Window/_okButton");
  game.Play(2);
  REQUIRE(game.Find("MultipleTabsPopup"));  // the other device has taken it again
  game.Tap("MultipleTabsPopup/Window/_okButton");
  game.Play(2);
  CHECK(!game.Find("MultipleTabsPopup"));
  CHECK(IsOn(game, FeaturesID::Echo));
  game.Resolve<IAnalyticsStream>()->Flush();
  game.Play(1);
  auto reports = game.Services.Noted().EventsOf("session_validation_status");
  REQUIRE(!reports.empty());
  CHECK(reports[0].Json.contains(R"("error_name":"Session multi tabs","can_process":true)"));
}

TEST_CASE("the game asks once for each flag that the services know") {
  std::ifstream file(Engine::FindInstalledContent().parent_path() / "services/flags.json");
  std::vector<std::string> known;
  for (auto& flag : LocalServices::Json::parse(file)) known.push_back(flag.at("key"));
  auto asked = FeaturesID::AllFeatures();
  std::ranges::sort(known);
  std::ranges::sort(asked);
  CHECK(std::ranges::equal(asked, known));
}
