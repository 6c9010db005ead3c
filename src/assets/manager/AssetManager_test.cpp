/*
 * Exercises the asset manager from key to file against a server and a catalogue held in memory,
 * with real files in a test folder. Most cases make a Store, run one of its manager's tasks to the
 * end, and then compare the results with what the server was asked and what lies on the disk.
 * Building another manager from the same Setup plays a restart, since the storage and the files
 * carry over. The path formatter, the cache, the download queue and the list of files also have
 * cases that use them directly.
 */
#include "assets/manager/AssetManager.h"

#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>

#include "assets/manager/AssetLoaderAssetProvider.h"
#include "base/Files.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/content/Bundle.h"
#include "engine/content/BundleFormat.h"

using namespace Assets;
namespace fs = std::filesystem;

namespace {
using Keys = Assets::IAssetProvider::Keys;

// Plays the web server and the assets service at once. Asked keeps the addresses in the order of
// the requests, Running those still without an answer, so that a test can tell how many downloads
// are under way and which came last.
struct Server : Object, Http::IHttpService, IAssetsService {
  std::map<std::string, std::string> Files;
  std::vector<std::string> Asked;
  std::vector<std::string> Running;
  bool Answers = true;
  int Queries = 0;
  std::vector<AssetDto> Catalogue;

  Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken token) override {
    Asked.push_back(request.Url);
    Running.push_back(request.Url);
    // With Answers off, a request hangs until a test takes its address out of Running. That lets
    // one chosen download finish while its neighbours go on.
    co_await WaitUntil([&] { return Answers || std::ranges::count(Running, request.Url) == 0; }, token);
    std::erase(Running, request.Url);
    auto file = Files.find(request.Url);
    if (file == Files.end()) co_return Http::HttpResponse{404};
    co_return Http::HttpResponse{200, {}, file->second};
  }
  Task<std::vector<AssetDto>> GetAssetsAsync(std::vector<std::string> ids, AssetsServiceAssetProviderOptions,
                                             CancellationToken) override {
    // Counted before the failure below, so a question that fails counts as well.
    ++Queries;
    if (ids.front() == "broken") throw Error("no answer");
    co_return Catalogue;
  }
};

// A manager with one bundle and one text to download. Root is initialised from Folder and has to
// stand after it. Setup is kept so that a case can change it and build again.
struct Store {
  TestFolder Folder;
  fs::path Root = Folder.Path;
  Ref<Server> Net = std::make_shared<Server>();
  AssetManagerSetup Setup;
  Ref<AssetManager> Manager;

  Store() {
    Engine::BundleWriter writer;
    writer.Add("Song", Engine::AssetKind::File, {Engine::Pack("moo", Engine::Packing::Small)});
    Net->Files["http://x/farm.bundle"] = writer.Finish();
    Net->Files["http://x/text"] = "hello";
    // Without a cleanup strategy and a fallback provider, files stay and a key without a known
    // scheme gets the status None.
    Setup = {.HttpService = Net,
             .Storage = std::make_shared<Common::CacheStorage>((Root / "store").string()),
             .Folder = Root,
             .AssetsService = Net,
             .Instances = {{"fr", {}}},
             .PathFormatter = std::make_shared<AssetLoaderDefaultPathFormatter>((Root / "files").string()),
             .Postprocessors = {std::make_shared<AssetBundleConverterPostprocessor>((Root / "tmp").string())}};
    Manager = BuildAssetManager(Setup);
  }

  static std::string Key(std::string key, std::string url, std::string hash = "") {
    return AssetLoaderKey{.Key = std::move(key), .Url = std::move(url), .Hash = std::move(hash)}.ToString();
  }
  AssetResult Get(const std::string& key) { return RunToEnd(Manager->Download({key}, {}, nullptr))[0]; }
};
}  // namespace

TEST_CASE("keys are written as addresses and read back") {
  // The address inside the key has its own slash, question mark and equals sign. They are escaped
  // as %2f, %3f and %3d, or they would mix with the parts of the key around them.
  AssetLoaderKey key{"a b", "a/b?c=1", "h", false, 5};
  CHECK(key.ToString() == "assetloader://asset-loader?url=a%2fb%3fc%3d1&key=a+b&priority=5&hash=h&ignore-hash=0");
  CHECK(AssetLoaderKey::FromString(key.ToString()) == key);
  // The flag is written as a digit; the word "true" leaves it off.
  CHECK(!AssetLoaderKey::FromString("assetloader://x?priority=1&ignore-hash=true").IgnoreHash);
  CHECK_THROWS_WITH(AssetLoaderKey::FromString("assetloader://x?priority=high"),
                    doctest::Contains("priority has incorrect format, expecting Long value"));
  CHECK_THROWS_AS(AssetLoaderKey::FromString("plain"), ArgumentError);

  AssetServiceKey item{.AssetId = "a", .ItemId = "b", .Version = "3", .InstanceId = "fr"};
  CHECK(item.ToString().starts_with("assetsservice-fr://assets-service?assetid=a"));
  // The instance is part of the scheme and isn't read back, so the two keys differ. The provider
  // puts its own instance in when it names the file: "fr" with a, b and 3 gives "fr-a-b-3".
  auto read = AssetServiceKey::FromString(item.ToString());
  CHECK(read.InstanceId == "default");
  CHECK(!(read == item));
  CHECK(read.GetKeyInCache("fr").Key == "fr-a-b-3");
}

TEST_CASE("a file is downloaded once, in the version that is asked for") {
  Store store;
  auto text = Store::Key("greeting", "http://x/text", "1");
  CHECK(RunToEnd(store.Manager->CheckDownloaded({text}, {}))[0].Status == AssetStatus::None);
  // The same key twice in one call makes one request. The second result has the file too, but
  // isn't marked as just downloaded.
  auto both = RunToEnd(store.Manager->Download({text, text}, {}, nullptr));
  CHECK(both[0].IsAssetJustDownloaded);
  CHECK(!both[1].IsAssetJustDownloaded);
  CHECK(store.Net->Asked.size() == 1);
  CHECK(Files::Read(both[1].PathOnDisk) == "hello");

  store.Manager = BuildAssetManager(store.Setup);  // the next run
  CHECK(store.Get(text).Status == AssetStatus::Completed);
  CHECK(store.Net->Asked.size() == 1);
  // Key and address are the same as before; the other hash alone makes the file out of date.
  CHECK(store.Get(Store::Key("greeting", "http://x/text", "2")).IsAssetJustDownloaded);

  auto missing = store.Get(Store::Key("none", "http://x/none"));
  CHECK(missing.Status == AssetStatus::Failed);
  CHECK(MessageOf(missing.Exception) == "DownloadManager error response.StatusCode:404");
  // Without an address there is nothing to download from. The key still completes, because a file
  // of that name is there and its hash is ignored; "other" has no file and fails.
  AssetLoaderKey offline{.Key = "greeting", .IgnoreHash = true};
  CHECK(store.Get(offline.ToString()).Status == AssetStatus::Completed);
  offline.Key = "other";
  CHECK(store.Get(offline.ToString()).Status == AssetStatus::Failed);
  CHECK(store.Get("BaseCard").Status == AssetStatus::None);  // nobody's
}

TEST_CASE("no key leads out of the download folder") {
  AssetLoaderDefaultPathFormatter formatter("/data/files");
  // These would climb out of the folder, start at the root or name no file at all. Each becomes a
  // single name with "_" in front, directly in the folder, while "farm/cow" below keeps its
  // subfolder.
  for (auto* key : {"../../saves", "/etc/passwd", "a/../../b", "..", ".", "", "a/.."}) {
    auto path = formatter.GetPath({.Key = key});
    CHECK_MESSAGE(fs::path(path).parent_path() == "/data/files", key);
    CHECK(fs::path(path).filename().string().starts_with("_"));
  }
  CHECK(formatter.GetPath({.Key = "farm/cow"}) == "/data/files/farm/cow");
}

TEST_CASE("bundles are packed anew, loaded once and let go with their last key") {
  Store store;
  auto a = Store::Key("farm.bundle", "http://x/farm.bundle"), b = a;
  auto loaded = RunToEnd(store.Manager->Load({a}, AssetForm::Bundle, {}))[0];
  auto bundle = AssetOf<Engine::Bundle>(loaded);
  REQUIRE(bundle);
  CHECK(bundle->Has("Song"));
  // The repacked file was written here and then moved over the download, so nothing may be left.
  CHECK(fs::is_empty(store.Root / "tmp"));
  CHECK(AssetOf<Engine::Bundle>(RunToEnd(store.Manager->Load({b}, AssetForm::Bundle, {}))[0]) == bundle);

  auto scope = std::make_shared<AssetProviderScope>(store.Manager);
  RunToEnd(scope->Load({a}, AssetForm::Bundle, {}));
  Weak<Engine::Bundle> held = bundle;
  // The test lets go of its own references first. What keeps the bundle alive after that is the
  // cache, and the scope's Dispose has to end it.
  bundle = nullptr;
  loaded.Asset = nullptr;
  CHECK(!held.expired());
  scope->Dispose();
  // The key was loaded three times, twice directly and once through the scope, yet one unloading
  // frees the bundle: loads of the same key aren't counted.
  CHECK(held.expired());
  CHECK(!store.Manager->Unload({a}));

  store.Net->Files["http://x/bad.bundle"] = "no bundle";
  auto bad = Store::Key("bad.bundle", "http://x/bad.bundle");
  CHECK(store.Get(bad).Status == AssetStatus::Failed);
  // The postprocessor deletes a download that can't be repacked. If it stayed, this check would
  // find it and take it for a good one.
  CHECK(RunToEnd(store.Manager->CheckDownloaded({bad}, {}))[0].Status == AssetStatus::None);
}

TEST_CASE("a load that fails late doesn't forget the newer one of the same file") {
  Store store;
  auto paths = std::make_shared<AssetLoaderDefaultPathFormatter>((store.Root / "files").string());
  auto cache =
      std::make_shared<AssetCache>(std::make_shared<KeyFileMap>(store.Setup.Storage, store.Root, nullptr), paths);
  AssetLoaderKey key{.Key = "farm.bundle", .IgnoreHash = true};
  Files::Replace(paths->GetPath(key), "damaged");
  auto former = cache->LoadAsset(key, AssetForm::Bundle, false);
  // The worker has to read the damaged bytes before the file is replaced. The outcome of that load
  // is collected further down, after the newer load has finished.
  Workers::WaitUntilIdle();
  Files::Replace(paths->GetPath(key), store.Net->Files["http://x/farm.bundle"]);
  auto bundle = RunToEnd(cache->LoadAsset(key, AssetForm::Bundle, true));
  CHECK(bundle);
  CHECK(!RunToEnd(std::move(former)));
  // Had the late failure removed the entry of its file, this call would load again and return a
  // different object.
  CHECK(RunToEnd(cache->LoadAsset(key, AssetForm::Bundle, false)) == bundle);
}

TEST_CASE("items of the assets service are found with one question") {
  Store store;
  store.Net->Catalogue = ParseJson<std::vector<AssetDto>>(
      R"([{"id": "songs", "data": [{"name": "hello", "data": "http://x/text"}, {"name": "none", "data": null}]}])");
  auto key = [](std::string id, std::string item, bool cached = false) {
    return AssetServiceKey{.AssetId = id, .ItemId = item, .ReadFromCache = cached}.ToString();
  };
  // Three of the four keys need the catalogue, and one question serves them. A null address and an
  // unknown asset each fail their own key and leave "hello" to complete.
  Keys keys{key("songs", "hello", true), key("songs", "hello"), key("songs", "none"), key("poems", "a")};
  auto results = RunToEnd(store.Manager->Download(keys, {}, nullptr));
  CHECK(store.Net->Queries == 1);
  CHECK(results[1].Key == keys[1]);
  CHECK(results[1].Status == AssetStatus::Completed);
  CHECK(MessageOf(results[2].Exception) == "data of songs/none is null");
  CHECK(results[3].Status == AssetStatus::Failed);
  // The file is there by now, so the key that reads from the cache completes without another
  // question.
  CHECK(store.Get(keys[0]).Status == AssetStatus::Completed);
  CHECK(store.Net->Queries == 1);

  // Cutting the 13 letters of "assetsservice" leaves the rest of the key for a new scheme. The
  // capital letters still find the provider "fr".
  CHECK(store.Get("assetsservice-FR" + keys[1].substr(13)).IsAssetJustDownloaded);  // another language, another file
  CHECK(MessageOf(store.Get(key("broken", "a")).Exception) == "no answer");
}

TEST_CASE("ten downloads at a time; those that wait go by their priority") {
  Store store;
  auto downloads = std::make_shared<DownloadManager>(store.Net, std::vector<Ref<IFilePostprocessor>>());
  store.Net->Answers = false;
  std::vector<SharedTask<std::string>> tasks;
  CancellationSource gaveUp;
  for (int i = 0; i < 25; ++i) {
    std::string url = "http://x/" + std::to_string(i);
    store.Net->Files[url] = "x";
    // Number 24 can be cancelled and number 20 is the urgent one; the rest have priority 0 and an
    // empty token.
    auto token = i == 24 ? gaveUp.Token() : CancellationToken();
    tasks.emplace_back(downloads->LoadAsset({url, i == 20 ? 5 : 0, (store.Root / std::to_string(i)).string()}, token));
  }
  // LoadAsset runs up to its first wait when it is called, so ten requests are out already and
  // fifteen calls wait.
  CHECK(store.Net->Running.size() == 10);
  gaveUp.Cancel();
  // Lets one request be answered. Saving happens on a worker and goes on in the frame loop, so the
  // two take turns a few times until the next download has started.
  auto finish = [&](const std::string& url) {
    std::erase(store.Net->Running, url);
    for (int i = 0; i < 4; ++i) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(0);
    }
  };
  finish("http://x/3");
  CHECK(store.Net->Running.size() == 10);
  // The free place went to number 20 with priority 5, ahead of numbers 10 to 19, which asked
  // earlier.
  CHECK(store.Net->Asked.back() == "http://x/20");
  store.Net->Answers = true;
  for (int i = 0; i < 24; ++i) CHECK(RunToEnd(tasks[size_t(i)]) == (store.Root / std::to_string(i)).string());
  CHECK_THROWS_AS(RunToEnd(tasks[24]), OperationCanceled);
  RunToEnd(downloads->LoadAsset({"http://x/24", 0, (store.Root / "24").string()}, {}));  // it didn't stay in the way
}

TEST_CASE("a file goes when no key has it, or when the strategy says so") {
  Store store;
  // Picks files that weren't used for more than 24 hours by the clock that the test sets.
  struct Old : ICleanupStrategy {
    std::vector<std::string> GetFiles(const std::vector<FileCleanupInfo>& infos) override {
      std::vector<std::string> files;
      for (auto& info : infos) {
        if (WallClock().UtcNow() - info.LastAccessTime > std::chrono::hours(24)) files.push_back(info.Path);
      }
      return files;
    }
  };
  HandSetClock clock(IWallClock::Moment(std::chrono::hours(24 * 20000)));
  CHECK(FromTicks(ToTicks(clock.UtcNow())) == clock.UtcNow());
  KeyFileMap files(store.Setup.Storage, store.Root, std::make_shared<Old>());
  auto write = [&](const char* name) {
    auto path = (store.Root / name).string();
    Files::Replace(path, name);
    return path;
  };
  auto one = write("one"), two = write("two");
  files.AddOrUpdate("a", one, "h", "");
  files.AddOrUpdate("b", one, "h", "");
  // A file that doesn't exist isn't taken into the list.
  CHECK(!files.AddOrUpdate("c", "/nowhere", "", ""));
  // Hashes are compared with regard to capital letters.
  CHECK(!files.Validate("a", "H", ""));
  files.AddOrUpdate("a", two, "h", "");
  // Key "b" still has the first file. It is deleted when "b" moves on as well.
  CHECK(fs::exists(one));
  files.AddOrUpdate("b", two, "h", "");
  CHECK(!fs::exists(one));

  clock.Advance(std::chrono::hours(20));
  // Looking a file up counts as use. At 40 hours it was last used 20 hours ago and stays; at 60
  // hours it is 40 and due.
  CHECK(files.TryGet("a") == two);
  clock.Advance(std::chrono::hours(20));
  CHECK(!files.CheckCleanupFiles());
  clock.Advance(std::chrono::hours(20));
  fs::remove(two);
  // A folder in place of the file makes the deletion fail. That costs one line in the log, and the
  // entry stays for the next attempt.
  fs::create_directory(two);
  {
    LogCapture log;
    files.CleanupFiles();
    CHECK(log.Lines().size() == 1);  // it can't be deleted, and is tried again
  }
  fs::remove(two);
  write("two");
  CHECK(files.CheckCleanupFiles());
  SetMinimumLogLevel(LogLevel::Trace);
  LogCapture log;
  files.CleanupFiles();
  // Set back before REQUIRE, which leaves the case when it fails.
  SetMinimumLogLevel(LogLevel::Debug);
  REQUIRE(log.Lines().size() == 1);
  CHECK(log.Lines()[0].ends_with("The following files will be cleaned up:\n- " + two));
  CHECK(!fs::exists(two));
  CHECK(!files.TryGet("a"));
}

TEST_CASE("a copied folder keeps to its own files") {
  Store store;
  auto original = store.Get(Store::Key("greeting", "http://x/text", "1")).PathOnDisk;
  auto copied = store.Root / "copy";
  fs::create_directories(copied);
  fs::copy(store.Root / "store", copied / "store");
  store.Setup.Folder = copied;
  store.Setup.Storage = std::make_shared<Common::CacheStorage>(copied / "store");
  store.Setup.PathFormatter = std::make_shared<AssetLoaderDefaultPathFormatter>(copied / "files");
  store.Manager = BuildAssetManager(store.Setup);
  // The copied list knows "greeting" with hash 1, so hash 2 replaces that entry. The new file has
  // to go to the copy, and the original mustn't be deleted as the one replaced.
  CHECK(store.Get(Store::Key("greeting", "http://x/text", "2")).PathOnDisk == copied / "files/greeting");
  CHECK(Files::Read(original) == "hello");
}

TEST_CASE("a link in the folder leads to no file that is deleted") {
  Store store;
  auto letter = store.Root / "letter", folder = store.Root / "folder";
  fs::create_directories(folder);
  fs::create_directory_symlink(store.Root, folder / "link");
  Files::Replace(letter.string(), "Dear aunt");
  Files::Replace((folder / "new").string(), "new");
  KeyFileMap files(store.Setup.Storage, folder, nullptr);
  // By its text this path lies in the folder, but the link leads to the letter outside. When "a"
  // moves to "new", no key has the letter any more, which would delete a file of the folder
  // itself.
  CHECK(files.AddOrUpdate("a", (folder / "link/letter").string(), "", ""));
  CHECK(files.AddOrUpdate("a", (folder / "new").string(), "", ""));
  CHECK(Files::Read(letter.string()) == "Dear aunt");
}
