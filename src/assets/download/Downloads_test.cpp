/*
 * Tests the download side of the assets with content that arrives by hand: the preload controller,
 * the facade on top of it, the bundle telemetry and the picture cache. The fake provider holds
 * each download open until the test completes it, so the state between start and end can be
 * examined. Most steps depend on the ones before them, as downloads are addressed by their running
 * index.
 */
#include <doctest/doctest.h>

#include "assets/download/AssetsFacade.h"
#include "assets/images/ImageCacheService.h"
#include "assets/provider/AssetProviderFixture.h"
#include "assets/telemetry/BundleTelemetry.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/WallClock.h"
#include "common/analytics/EventLog.h"
#include "engine/device/Folders.h"

using namespace Common;

namespace {
/// Content that has to be downloaded; by hand.
struct Remote : AssetProviderFixture {
  // Bytes that the size query reports. Above 0 a preload is needed; 0 makes the assets count as
  // present.
  std::int64_t Missing = 100;
  int Downloads = 0;
  // One source for each download in order of its start; completing it ends that download.
  std::vector<CompletionSource<>> Running;
  Progress Tell;

  Task<> PreloadAssetsAsync(Progress progress, CancellationToken token, std::vector<std::string>) override {
    ++Downloads;
    Tell = progress;
    // This copy shares its state with the one in the vector, so it stays usable when the vector
    // grows.
    auto done = Running.emplace_back();
    // Has to live until the wait is over, since it turns a cancelled token into a cancelled
    // download.
    auto cancelled = token.Register([done] { done.TrySetCanceled(); });
    co_await done;
  }
  Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string>) override {
    token.ThrowIfCancelled();
    co_return Missing;
  }
};
struct Online : Object, IUserOnlineStatusProvider {
  bool Is = true;
  bool IsOnline() const override { return Is; }
  void Set(bool online) {
    Is = online;
    // Fires even if the value is the same as before, which lets a test start a preload by
    // reporting online again.
    StatusChanged(online);
  }
};
class PiggyAssets : public AssetsFacade {
 public:
  using AssetsFacade::AssetsFacade;

 protected:
  bool ShouldPreloadAssets() const override { return !AreAssetsReady(); }
  std::optional<std::string> FeatureAssetKey() const override { return "PiggyOnTheMap"; }
};
// The order of the members matters: the preloader is built from Net, and Piggy from the preloader
// and Status.
struct Game {
  Ref<Remote> Net = std::make_shared<Remote>();
  Ref<Online> Status = std::make_shared<Online>();
  Ref<ShadowPreloadAssetsController> Preloader = std::make_shared<ShadowPreloadAssetsController>(Net);
  Ref<PiggyAssets> Piggy = std::make_shared<PiggyAssets>(Preloader, Status);
};
}  // namespace

TEST_CASE("one preload at a time for each name; who waits goes on however it ends") {
  Game game;
  LogCapture log;
  // Runs up to the open download without being awaited, so the next call finds "Farm" taken and
  // ends at once.
  SharedTask first = game.Preloader->PreloadAsset("Farm", {});
  CHECK(game.Preloader->PreloadAsset("Farm", {}).IsDone());
  CHECK(game.Net->Downloads == 1);
  std::int64_t seen = 0;
  auto listening = game.Preloader->GetCurrentProgressStatus("Farm")->ProgressChanged.Subscribe(
      [&](const Engine::DownloadStatus& status) { seen = status.DownloadedBytes; });
  game.Net->Tell({30, 100});
  CHECK(seen == 30);
  SharedTask waiting = game.Preloader->WaitForPreloadComplete("Farm");
  CHECK(!waiting.IsDone());
  // PreloadAsset logs the error and keeps it to itself, so both the caller and the waiting task
  // end normally.
  game.Net->Running[0].TrySetException(std::make_exception_ptr(Error("no net")));
  CHECK(waiting.IsDone());
  CHECK(first.IsDone());
  CHECK(!game.Preloader->IsPreloadInProcess("Farm"));
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  game.Preloader->PreloadAsset("", {}).Forget();
  // Index 1, because the failed download above wrote the first error line.
  CHECK(log.Lines(LogLevel::Error)[1].ends_with("Empty prefab name tried to be loaded"));
}

TEST_CASE("a feature's assets are tried twice, stop offline and come again online") {
  Game game;
  LogCapture log;
  RunToEnd(game.Piggy->Initialize());
  CHECK(!game.Piggy->AreAssetsReady());
  SharedTask tried = game.Piggy->TryPreloadAssets({});
  // The first failure leads straight into the second attempt, so Running[1] exists by the next
  // line.
  game.Net->Running[0].TrySetException(std::make_exception_ptr(Error("no net")));
  game.Net->Running[1].TrySetException(std::make_exception_ptr(Error("no net")));
  CHECK(!RunToEnd(tried));
  CHECK(game.Net->Downloads == 2);

  // The status was online already; the event alone brings the third download, as the assets are
  // still not ready.
  game.Status->Set(true);
  CHECK(game.Net->Downloads == 3);
  // Cancels the third download. The second attempt of that loop meets the cancelled token in the
  // size query, so no fourth download starts.
  game.Status->Set(false);
  CHECK(!game.Piggy->IsAssetsPreloadInProgress());
  CHECK(!RunToEnd(game.Piggy->TryPreloadAssets({})));
  CHECK(game.Net->Downloads == 3);

  SharedTask ready = game.Piggy->WaitUntilAssetsReady({});
  game.Status->Set(true);
  // Set before the download ends, because the check that follows it asks for the size again.
  game.Net->Missing = 0;
  game.Net->Running[3].TrySetResult();
  CHECK(ready.IsDone());
  CHECK(game.Piggy->AreAssetsReady());
  game.Piggy->Dispose();
}

TEST_CASE("a bundle's way is reported") {
  auto content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{});
  auto stream = std::make_shared<EventLog>();
  auto facts = std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); });
  BundleTelemetry telemetry(content, stream, facts);
  // The clock moves only by hand, which makes the measured times exact: 250 ms from the start of
  // loading to loaded, then 2000 ms until unloaded.
  HandSetClock clock(IWallClock::Moment(std::chrono::hours(24)));
  std::string id = "http://cdn/farm.bundle";
  content->DownloadStarted(id, id);
  content->BundleStartedLoading(id, id);
  clock.Advance(std::chrono::milliseconds(250));
  content->DownloadFinished(id);
  content->BundleLoaded(id);
  clock.Advance(std::chrono::seconds(2));
  content->BundleUnloaded(id);
  content->DownloadFailed("sea.bundle", "no net");
  // Six calls give five events, as the start of loading only sets the time from which the duration
  // counts.
  CHECK(stream->Names() == std::vector<std::string>{"bundle_download_started", "bundle_download_finish",
                                                    "bundle_loaded", "bundle_unloaded", "bundle_download_failed"});
  // The field holds JSON text, hence the inner quotes, and only the last part of the address is
  // the name.
  CHECK(stream->Events[2].Fields["bundle_name"].Text == "\"farm.bundle\"");
  CHECK(ParseJson<double>(stream->Events[2].Fields["duration_ms"].Text) == 250);
  CHECK(ParseJson<double>(stream->Events[3].Fields["lifetime_ms"].Text) == 2000);
}

TEST_CASE("pictures stay from run to run") {
  struct Saves : Object, IDataProvider {
    std::map<std::string, std::string> Texts;
    std::string GetText(const std::string& key) override { return Texts[key]; }
    void SetText(const std::string& key, std::string text) override { Texts[key] = text; }
    Task<> SetTextAsync(std::string key, std::string text) override { co_return SetText(key, text); }
  };
  auto saves = std::make_shared<Saves>();
  // A new service on the same saves stands for the next run of the game.
  auto start = [&] {
    return std::make_shared<ImageCacheService>(Named<IDataProvider, DataProviderId::DravPlist>{saves});
  };
  auto images = start();
  auto face = std::make_shared<const Engine::Picture>(Engine::Picture{1, 2, {1, 2, 3, 4, 5, 6, 7, 8}});
  // The process id keeps test runs that share the folder apart; the slash makes the key differ
  // from its file name.
  std::string key = "Facebook_/test" + std::to_string(getpid());
  RunToEnd(images->CacheImage(face, key, {}));
  CHECK(RunToEnd(images->GetImage(key, {})) == face);
  images = start();
  auto read = RunToEnd(images->GetImage(key, {}));
  CHECK(read->Pixels == face->Pixels);
  // The first read after a start builds a new picture; the second gives back the same object from
  // memory.
  CHECK(RunToEnd(images->GetImage(key, {})) == read);
  CHECK(images->ContainImage(key));
  // Doctest runs the whole case once for each subcase, so the checks at the end hold for both ways
  // of losing the picture.
  SUBCASE("until they are deleted") { images->Delete(key); }
  SUBCASE("unless they are damaged") {
    auto name = key;
    std::ranges::replace(name, '/', '_');
    std::filesystem::resize_file(Engine::Folders::Persistent() / "images" / name, 3);
    // Without a new start the picture would still come from memory and the cut file would go
    // unnoticed.
    images = start();
    CHECK(!RunToEnd(images->GetImage(key, {})));
  }
  CHECK(!images->ContainImage(key));
  CHECK(!RunToEnd(images->GetImage(key, {})));
}
