#include <doctest/doctest.h>

#include "common/configurations/SegmentConfigsInstaller.h"
#include "common/configurations/SegmentedConfigsRequestSender.h"
#include "common/configurations/SegmentedConfigsServiceController.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/player/PlayerFixture.h"
#include "engine/app/Lifecycle.h"
#include "framework/controllers/TestTree.h"

using namespace Common;

namespace {
struct AdsConfig : SegmentedConfig {
  static constexpr const char* ConfigId = "ads";
  std::int32_t PerDay = 3;
  static void Describe(Fields<AdsConfig>& f) { f("perDay", &AdsConfig::PerDay); }
};

struct Server : Object, Http::IHttpService {
  Http::HttpResponse Answer{.StatusCode = 200};
  std::function<void()> Meanwhile = [] {};
  std::vector<Http::HttpRequest> Requests;
  Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken) override {
    Requests.push_back(request);
    Meanwhile();
    co_return Answer;
  }
  void Queue(const std::string& variants) {
    Answer.Content = R"({"simpleVariations":{"ads":{"queue":[)" + variants + R"(],"queueHash":"q1","modified":true}}})";
  }
};
struct Login : Object, ILoginState, IUserSessionNotifier {
  bool IsLoggedIn() const override { return true; }
};

struct Game : PlayerFixture {
  explicit Game(const std::string& folder = "", const std::string& user = "first") : PlayerFixture(folder) {
    Services->Bind<Server>(Http).As<Http::IHttpService>().Id("authorized");
    Services->Bind<Login>(User).As<ILoginState, IUserSessionNotifier>();
    Services->Bind(std::make_shared<ServerSideInfo>("https://game/"));
    InstallSegmentConfigs(*Services);
    Services->Bind<SegmentedOptionProvider<AdsConfig>>().As<IOptionsRegistrator>().Single();
    Start();
    Repository<UnsyncedData>()->Get()->UserID = user;
    for (auto& service : Services->ResolveAll<IBootstrapInitialize>()) RunToEnd(service->Initialize());
    Ads = Services->Resolve<IOptionsMonitor<AdsConfig>>();
    _changes = Ads->OnChange([this](const AdsConfig&) { ++Changes; });
    RunToEnd(Tree.Children().InitAndRun([this] { return Services->Resolve<SegmentedConfigsServiceController>(); }));
  }
  ~Game() {
    Workers::WaitUntilIdle();  // they write into the folder
    Engine::Lifecycle::Current().Reset();
  }
  void Play(double seconds) {
    for (int i = 0; i < seconds * 10; ++i) FrameLoop::Main().Step(0.1);
  }

  Ref<Server> Http = std::make_shared<Server>();
  Ref<Login> User = std::make_shared<Login>();
  Ref<IOptionsMonitor<AdsConfig>> Ads;
  int Changes = 0;
  TestTree Tree;

 private:
  Subscription _changes;
};
}  // namespace

TEST_CASE("a configuration is the default until the server has chosen one, and again after its time") {
  Game game;
  CHECK(game.Ads->CurrentValue()->PerDay == 3);
  CHECK(game.Ads->CurrentValue()->IsActive(game.Clock->Now));

  game.Http->Queue(R"({"value":{"perDay":9},"startTimestamp":1000000000,"endTimestamp":1000100000,"configHash":"h"},
                      {"value":{"perDay":5},"startTimestamp":1000200000,"endTimestamp":1000300000,"configHash":"i"})");
  game.Play(0.5);
  CHECK(game.Http->Requests.empty());  // features may still register
  game.Play(1);
  REQUIRE(game.Http->Requests.size() == 1);
  auto& request = game.Http->Requests[0];
  CHECK(request.Url == "https://game/brm-segmented-configs/public/v3/variations/queue");
  CHECK(request.Content->Content ==
        R"({"simpleVariations":[{"id":"ads","unstick":false,"queueHash":null}],"compositeVariations":null})");
  CHECK(game.Ads->CurrentValue()->PerDay == 9);
  CHECK(game.Ads->CurrentValue()->GetHash() == "h");
  CHECK(game.Changes == 1);
  CHECK(game.Analytics->Names() == std::vector<std::string>{"segmented_config_started", "segmented_config_success"});

  SUBCASE("a restart finds the variants") {
    Game again(game.Folder);
    CHECK(again.Ads->CurrentValue()->PerDay == 9);
  }
  SUBCASE("variants follow each other") {
    game.Clock->Now += 150;
    game.Play(0.1);
    CHECK(game.Ads->CurrentValue()->PerDay == 5);
    CHECK(game.Ads->CurrentValue()->IsInFuture(game.Clock->Now));
    game.Clock->Now += 200;
    game.Play(0.1);
    CHECK(game.Ads->CurrentValue()->PerDay == 3);
    CHECK(game.Ads->CurrentValue()->IsActive(game.Clock->Now));
  }
  SUBCASE("a clock that was wrong ends nothing for good") {
    game.Clock->Now += 1000;
    game.Play(0.1);
    CHECK(game.Ads->CurrentValue()->PerDay == 3);
    game.Clock->Now -= 1000;
    game.Clock->TimeSynchronizedWithServer();
    CHECK(game.Ads->CurrentValue()->PerDay == 9);
  }
  SUBCASE("a return to the game asks anew, and what the answer doesn't replace stays") {
    auto* answer = R"({"simpleVariations":{"ads":{"queueHash":"q1","modified":false}}})";
    SUBCASE("") { answer = R"({"simpleVariations":{"ads":{"queue":null,"queueHash":"q1","modified":true}}})"; }
    SUBCASE("") { answer = R"({"simpleVariations":{"ads":{"queue":[],"queueHash":"q2","modified":true}}})"; }
    game.Http->Answer.Content = answer;
    Engine::Lifecycle::Current().SetPaused(true);
    Engine::Lifecycle::Current().SetPaused(false);
    game.Play(3);
    REQUIRE(game.Http->Requests.size() == 2);
    CHECK(game.Http->Requests[1].Content->Content.find(R"("queueHash":"q1")") != std::string::npos);
    CHECK(game.Ads->CurrentValue()->PerDay == 9);
  }
  SUBCASE("another user starts without them, also after a restart") {
    game.Http->Answer.StatusCode = 500;
    game.Repository<UnsyncedData>()->Get()->UserID = "other";
    game.User->UserChanged("other");
    CHECK(game.Ads->CurrentValue()->PerDay == 3);
    Game again(game.Folder, "other");
    CHECK(again.Ads->CurrentValue()->PerDay == 3);
  }
  SUBCASE("a user who comes back before the other one has asked gets them again") {
    for (auto* user : {"other", "first"}) {
      game.Repository<UnsyncedData>()->Get()->UserID = user;
      game.User->UserChanged(user);
    }
    game.Play(1.5);
    CHECK(game.Ads->CurrentValue()->PerDay == 9);
  }
}

TEST_CASE("what the server did not answer is asked for again") {
  Game game;
  std::string status;
  auto failed =
      game.Services->Resolve<ISegmentedConfigsServiceRequestResultsNotifier>()->SegmentedConfigLoadingFailed.Subscribe(
          [&](const SegmentedConfigsFailure& failure) { status = failure.Status; });
  size_t requests = 2;
  SUBCASE("an error") { game.Http->Answer = {.StatusCode = 503}; }
  SUBCASE("no JSON") { game.Http->Answer.Content = "<html>"; }
  SUBCASE("a list without the configuration counts as its answer") {
    game.Http->Answer.Content = R"({"simpleVariations":{}})";
    requests = 1;
  }
  game.Play(2.5);
  CHECK(game.Http->Requests.size() == requests);
  CHECK(status == (requests == 1 ? "SUCCESS" : "FAILED"));
  CHECK(game.Ads->CurrentValue()->PerDay == 3);
}

TEST_CASE("an answer for a user who has left meanwhile is dropped, and the new one's is asked for") {
  Game game;
  game.Http->Queue(R"({"value":{"perDay":9},"configHash":"h"})");
  game.Http->Meanwhile = [&] {
    if (game.Http->Requests.size() > 1) return;
    game.Repository<UnsyncedData>()->Get()->UserID = "second";
    game.User->UserChanged("second");
  };
  game.Play(1.5);
  CHECK(game.Http->Requests.size() == 1);
  CHECK(game.Ads->CurrentValue()->PerDay == 3);
  game.Play(1.5);
  CHECK(game.Http->Requests.size() == 2);
  CHECK(game.Ads->CurrentValue()->PerDay == 9);
}
