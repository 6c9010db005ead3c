#include <doctest/doctest.h>

#include "assets/features/AssetServiceHttpServiceDecoratorWithMockSupport.h"
#include "assets/features/AssetServiceInstaller.h"
#include "assets/features/AssetsServiceClient.h"
#include "assets/features/ConfigurableAssetServiceProvider.h"
#include "assets/features/FeaturePreload.h"
#include "base/FullDisk.h"
#include "base/LogCapture.h"
#include "common/player/PlayerFixture.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/localization/StringTables.h"
#include "framework/controllers/TestTree.h"
#include "net/http/ScriptedHttp.h"

using namespace Common;
using namespace Common::AssetService;
using enum FeatureLoadStatus;

namespace {

struct Greeting {
  std::string Text;
  static void Describe(Fields<Greeting>& f) { f("text", &Greeting::Text); }
};

struct CardAssets : FeatureAssets {
  Ref<const Greeting> Front, Extra;
  static void Declare(BundleItems<CardAssets>& items) {
    items.From("main").Item("front", &CardAssets::Front).FromOptional("extra").Item("extra", &CardAssets::Extra);
  }
};

struct PosterAssets : FeatureAssets {
  Ref<const Greeting> Front;
  static void Declare(BundleItems<PosterAssets>& items) { items.From("main").Item("front", &PosterAssets::Front); }
};

std::string BundleWith(const std::string& key, const std::string& text) {
  Engine::BundleWriter writer;
  writer.Add(key, Engine::AssetKind::File, {Engine::Pack(R"({"text": ")" + text + "\"}", Engine::Packing::Small)});
  return writer.Finish();
}

/// Has the bundle "main" of every asset but "GONE".
struct AssetServer : Object, Http::IHttpService {
  std::string Address = "https://cdn/one.bundle", Bytes = BundleWith("Card.front", "hello");
  bool IsDown = false;
  double Delay = 0;
  int Downloads = 0;
  std::string LastQuery;

  Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken token) override {
    co_await NextFrame(token);
    if (Delay > 0) co_await ::Delay(Delay, token);
    if (IsDown) throw Http::NoResponseException("No answer.");
    if (request.Url == Address) {
      ++Downloads;
      co_return Http::HttpResponse{200, {}, Bytes};
    }
    LastQuery = request.Url;
    auto id = Assets::ReadQuery(request.Url).at(0).second;
    auto asset = R"([{"id": ")" + id + R"(", "data": [{"name": "main", "type": 6, "data": ")" + Address + "\"}]}]";
    co_return Http::HttpResponse{200, {}, id == "GONE" ? "[]" : asset};
  }
};

struct LoggedInUser : Object, ILoginState, IUserSessionNotifier {
  bool IsLoggedIn() const override { return true; }
};

struct Downloads : PlayerFixture {
  Downloads() {
    Engine::Folders::SetData(Folder);
    Engine::StringTables::Current().Open({"en", "fi"}, [](std::string) -> Task<std::string> { co_return "{}"; });
    Services->Bind<AssetServer>(Server).As<Http::IHttpService>();
    Services->Bind<AssetServer>(Server).As<Http::IHttpService>().Id("authorized");
    Services->Bind<LoggedInUser>(User).As<ILoginState, IUserSessionNotifier>();
    Services->Bind(std::make_shared<ServerSideInfo>("https://services/"));
    InstallAssetService(*Services);
    SetupDynamicFeature<CardAssets>(*Services)
        .WithOfflineMode()
        .SetCacheCleanupOptions({std::chrono::days(2)})
        .Install();
    SetupDynamicFeature<PosterAssets>(*Services).WithOfflineMode().WithPreload("POSTER").Install();
    Start();
  }
  ~Downloads() { Workers::WaitUntilIdle(); }

  template <class T = CardAssets>
  FeatureLoadResult<T> Load(std::string key = "CARD") {
    return RunToEnd(Services->Resolve<IFeatureAssetsFacade>()->LoadFeature<T>(std::move(key), {}));
  }
  std::vector<std::string> Bundles() const { return Files::List(FeatureFolder(), "*.bundle"); }
  static std::string FeatureFolder() { return Engine::Folders::Persistent() / "FeatureAssets"; }
  static void Pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.25) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(0.25);
    }
  }

  Ref<AssetServer> Server = std::make_shared<AssetServer>();
  Ref<LoggedInUser> User = std::make_shared<LoggedInUser>();
};

}  // namespace

TEST_CASE("content is downloaded once, and serves offline until the game is updated") {
  Downloads game;
  auto loaded = game.Load();
  REQUIRE(loaded.Status == Completed);
  CHECK(loaded.Feature->Front->Text == "hello");
  CHECK(!loaded.Feature->Extra);
  CHECK(game.Analytics->Names() ==
        std::vector<std::string>{"asset_pkg_download_start", "asset_pkg_downloaded", "asset_pkg_used_from_cdn"});
  CHECK(game.Load().Status == Completed);
  CHECK(game.Server->Downloads == 1);
  CHECK(game.Load("GONE").Status == KeyNotFound);

  game.Server->IsDown = true;
  auto offline = game.Load();
  CHECK((offline.Status == Completed && offline.IsOffline));
  CHECK(game.Analytics->Names().back() == "asset_pkg_used_offline");
  auto version = std::exchange(Engine::Device().Facts.ApplicationVersion, "99.0.0");
  CHECK(game.Load().Status == Failed);
  CHECK(game.Analytics->Names().back() == "asset_pkg_not_loaded");
  Engine::Device().Facts.ApplicationVersion = version;
}

TEST_CASE("a screen doesn't wait for a slow server: it gets the offline copy or nothing, and the download goes on") {
  Downloads game;
  game.Load();
  game.Server->Delay = 60;
  auto loadInTime = [&](const char* key) {
    double start = FrameLoop::Main().Now(Clock::Real);
    auto loaded = RunToEnd(game.Services->Resolve<IFeatureAssetsFacade>()->LoadFeatureInTime<CardAssets>(key, {}));
    CHECK(FrameLoop::Main().Now(Clock::Real) - start < 5);
    return loaded;
  };
  auto known = loadInTime("CARD");
  CHECK((known.Status == Completed && known.IsOffline));
  CHECK(game.Analytics->Names().back() == "asset_pkg_used_offline");
  CHECK(!loadInTime("OTHER").Feature);
  game.Pass(200);
  game.Server->IsDown = true;
  CHECK(game.Load("OTHER").Status == Completed);
}

TEST_CASE("a bad download is never used, and the next load gets a good one") {
  Downloads game;
  auto good = game.Server->Bytes;
  SUBCASE("cut") { game.Server->Bytes.resize(good.size() - 3); }
  SUBCASE("damaged") { game.Server->Bytes.back() ^= 1; }
  SUBCASE("no bundle") { game.Server->Bytes = "<html>"; }
  SUBCASE("damaged on the device") {
    REQUIRE(game.Load().Status == Completed);
    Files::Replace(game.FeatureFolder() + "/" + game.Bundles().at(0), "rubbish");
  }
  CHECK(game.Load().Status != Completed);
  CHECK(game.Bundles().empty());
  game.Server->Bytes = good;
  CHECK(game.Load().Status == Completed);
}

TEST_CASE("content is released and loaded again on a full disk") {
  Downloads game;
  auto loaded = game.Load();
  REQUIRE(loaded.Status == Completed);
  LogCapture log;
  FullDisk full;
  loaded.Feature = nullptr;
  CHECK(game.Load().Status == Completed);
  CHECK(game.Load<PosterAssets>("POSTER").Status == Failed);
}

TEST_CASE("the server's address decides neither where a file lands nor which asset it serves") {
  Downloads game;
  game.Server->Address = "https://cdn/../../Save/..";
  CHECK(game.Load().Status == Completed);
  game.Server->Address = "https://other/..";
  game.Server->Bytes = BundleWith("front", "other");
  CHECK(game.Load("OTHER").Feature->Front->Text == "other");
  CHECK(game.Bundles().size() == 2);

  game.Server->Bytes = BundleWith("back", "");
  auto lacking = RunToEnd(game.Services->Resolve<IFeatureAssetsFacade>()->DownloadFeature<CardAssets>("THIRD", {}));
  CHECK(lacking == Assets::AssetStatus::Completed);
  LogCapture log;
  auto loaded = RunToEnd(game.Services->Resolve<IFeatureAssetsFacade>()->LoadFeatureFromCache<CardAssets>("THIRD", {}));
  CHECK(MessageOf(loaded.Exception).ends_with("CardAssets not contains config front"));
}

TEST_CASE("a file stays for the lifetime of its feature") {
  HandSetClock clock(IWallClock::Moment(std::chrono::days(20'000)));
  Downloads game;
  auto facade = game.Services->Resolve<FeatureAssetsFacade>();
  game.Load();
  RunToEnd(facade->DownloadFeature<PosterAssets>("POSTER", {}));
  for (auto [days, left] : {std::pair{2, 2u}, {1, 1u}, {47, 1u}, {1, 0u}}) {
    clock.Advance(std::chrono::days(days));
    RunToEnd(facade->CleanupCache({}));
    CHECK(game.Bundles().size() == left);
  }
}

TEST_CASE("a preload that failed is tried again after three minutes, and any for a new session or on request") {
  Downloads game;
  TestTree tree;
  game.Server->IsDown = true;
  tree.Children().InitAndRun(Factory<FeaturesPreloadStartController>(game.Services)).Forget();
  CHECK(game.Load<PosterAssets>("POSTER").Status == InProgress);
  game.Pass(2);
  CHECK(game.Analytics->Names().back() == "asset_pkg_not_preloaded");
  game.Server->IsDown = false;
  game.Pass(175);
  CHECK(game.Server->Downloads == 0);
  game.Pass(10);
  CHECK(game.Server->Downloads == 1);
  CHECK(game.Load<PosterAssets>("POSTER").Status == Completed);

  game.Server->Address = "https://cdn/two.bundle";
  game.Pass(400);
  CHECK(game.Server->Downloads == 1);
  game.User->SessionChanged("second");
  game.Pass(4);
  CHECK(game.Server->Downloads == 2);

  game.Server->Address = "https://cdn/three.bundle";
  CHECK(game.Load<PosterAssets>("POSTER").IsOffline);  // the former copy, while the new one is asked for
  game.Pass(3);
  CHECK(game.Server->Downloads == 3);
  CHECK(game.Bundles().size() == 1);
}

TEST_CASE("another language has content of its own; that of the first stays on the device, not in memory") {
  Downloads game;
  TestTree tree;
  tree.Children().InitAndRun(Factory<FeaturesPreloadStartController>(game.Services)).Forget();
  game.Pass(2);
  auto english = game.Load<PosterAssets>("POSTER");
  auto address = FeatureAssetsBundleInfo{"main", "1.0"}.AddressIn("POSTER", true);
  auto provider = game.Services->Resolve<ConfigurableAssetServiceProvider>();
  Weak<void> bundle = RunToEnd(provider->Load({address}, Assets::AssetForm::Bundle, {})).at(0).Asset;
  game.Server->Address = "https://cdn/fi.bundle";
  game.Server->Bytes = BundleWith("front", "hei");
  RunToEnd(Engine::StringTables::Current().Select("fi"));
  game.Pass(3);
  CHECK(game.Server->LastQuery.ends_with("language=fi"));
  auto textOfPoster = [&] {
    auto loaded = game.Load<PosterAssets>("POSTER");
    return loaded.Feature ? loaded.Feature->Front->Text : "";
  };
  CHECK(textOfPoster() == "hei");
  CHECK(!bundle.expired());
  english = {};
  CHECK(bundle.expired());
  game.Online->Online = false;
  RunToEnd(Engine::StringTables::Current().Select("en"));
  CHECK(textOfPoster() == "hello");
}

TEST_CASE("the client escapes what it puts into the query") {
  auto http = std::make_shared<Http::ScriptedHttp>();
  http->Answers = {{200, {}, "[]"}};
  auto client = std::make_shared<AssetsServiceClient>("https://s/", http);
  RunToEnd(client->GetAssetsAsync({"a", "b&c"}, {2, {}, "en"}, {}));
  CHECK(http->Requests.at(0).Url ==
        "https://s/assets-service/public/assets/?assetIds=a&assetIds=b%26c&platformId=2&language=en");
  CHECK_THROWS_AS(RunToEnd(client->GetAssetsAsync({}, {}, {})), ArgumentError);
}

TEST_CASE("mocked features come from the developer's files, all others from the services") {
  PlayerFixture folder;
  Files::Replace(folder.Folder + "/card.file", "bytes");
  auto http = std::make_shared<Http::ScriptedHttp>();
  http->Answers = {{200, {}, "[]"}};
  auto setup = std::make_shared<FeatureAssetMockSetup>(FeatureAssetMockSetup{"CARD", {{"main", "card.file"}}});
  auto mocks =
      std::make_shared<AssetServiceHttpServiceDecoratorWithMockSupport>(http, http, std::vector{setup}, folder.Folder);
  auto client = std::make_shared<NotAuthorizedAssetsService>("https://s/", mocks);
  auto assets = RunToEnd(client->GetAssetsAsync({"CARD", "B", "CARD"}, {}, {}));
  REQUIRE(assets.size() == 2);
  auto address = ParseJson<std::string>(assets[1].data.at(0).data.Text);
  CHECK(RunToEnd(mocks->SendRequestAsync({.Url = address}, {})).Content == "bytes");
  CHECK_THROWS_AS(RunToEnd(mocks->SendRequestAsync({.Url = "mocked://none"}, {})), Error);
  CHECK(http->Requests.empty());
  CHECK(RunToEnd(client->GetAssetsAsync({"B"}, {}, {})).empty());
}
