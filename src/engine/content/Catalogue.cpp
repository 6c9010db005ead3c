/*
 * Finds assets by key or label, loads them from their bundles, and downloads bundles that are
 * missing or damaged. Initialize has to fill the tables first. A load goes from Start to Run,
 * which opens the bundle, reads the asset on a worker, and after damage mends the bundle and tries
 * once more. Calls for the same thing join through _loads, Opening and Fetching. These tables are
 * changed outside the worker lambdas and have no lock. Weak references let a bundle go with its
 * last use.
 */
#include "engine/content/Catalogue.h"

#include <fstream>

#include "base/FrameLoop.h"
#include "base/Workers.h"
#include "engine/content/BundleFormat.h"
#include "engine/content/ReadAhead.h"
#include "engine/content/WaitingPages.h"

namespace fs = std::filesystem;

namespace Engine {

/// A failing listener must not make a load fail.
template <class E, class... Args>
static void Tell(const E& event, const Args&... args) {
  // This also runs inside a destructor, where an escaping exception would end the program.
  try {
    event(args...);
  } catch (...) {
    TaskDetail::ReportUnobserved(std::current_exception());
  }
}

/// A bundle in use. Its end is the end of the last use of something in it.
class Catalogue::LoadedBundle : public Object {
 public:
  LoadedBundle(Ref<Bundle> file, std::string place, Weak<Object> catalogue)
      : File(std::move(file)), _place(std::move(place)), _catalogue(std::move(catalogue)) {}
  ~LoadedBundle() override {
    // Something loaded may outlive the catalogue; then there is nobody left to tell.
    if (auto catalogue = std::static_pointer_cast<Catalogue>(_catalogue.lock())) {
      Tell(catalogue->BundleUnloaded, _place);
    }
  }
  const Ref<Bundle> File;

 private:
  std::string _place;
  Weak<Object> _catalogue;
};

/// All calls that come while a bundle is being opened wait for the same one.
struct Catalogue::OpeningBundle {
  Ref<LoadedBundle> Result;
  std::exception_ptr Failure;
  CompletionSource<> Done;
};

struct Catalogue::Listed : ListedBundle {
  explicit Listed(ListedBundle bundle) : ListedBundle(std::move(bundle)) {}
  // Weak, so that the list itself doesn't keep a bundle open. Opening and Fetching are set just
  // while that work runs.
  Weak<LoadedBundle> Loaded;
  Ref<OpeningBundle> Opening;
  Ref<BundleDownload> Fetching;
  bool IsReplaced = false;  // the installed file is damaged, and a sound copy lies in the cache
  std::optional<Deadline> Patience;
};

static bool HasSize(const fs::path& file, std::uint64_t size) {
  std::error_code missing;
  // This compares no content; damage at the right size shows when the file is opened or read.
  return fs::file_size(file, missing) == size && !missing;
}

static std::vector<std::uint8_t> ReadAll(const fs::path& file) {
  std::ifstream in(file, std::ios::binary | std::ios::ate);
  if (!in) throw ContentError("Can't read " + file.string() + ".");
  std::vector<std::uint8_t> bytes(std::size_t(in.tellg()));
  in.seekg(0).read(reinterpret_cast<char*>(bytes.data()), std::streamsize(bytes.size()));
  if (!in) throw ContentError("Can't read " + file.string() + ".");
  return bytes;
}

// "farm[cow]" gives "farm"; without a bracket find returns npos and the key stays whole.
static std::string_view WithoutPart(std::string_view key) { return key.substr(0, key.find('[')); }

DownloadStatus Download::Status() const {
  DownloadStatus status{0, 0, Done.IsDone()};
  for (auto& bundle : _bundles) {
    status.DownloadedBytes += bundle->Arrived;
    status.TotalBytes += bundle->Size;
  }
  return status;
}

fs::path FindInstalledContent() {
  fs::path program = fs::read_symlink("/proc/self/exe");
  // For /opt/farm/bin/game it looks in /opt/farm/bin, /opt/farm and /opt; the root itself isn't
  // tried.
  for (fs::path folder = program.parent_path(); folder != folder.root_path(); folder = folder.parent_path()) {
    if (fs::exists(folder / "content" / "catalogue")) return folder / "content";
  }
  throw ContentError("There is no content beside " + program.string() + ".");
}

Catalogue::Catalogue(ContentPlaces places) : _places(std::move(places)) {}
Catalogue::~Catalogue() = default;

Task<> Catalogue::Initialize() {
  fs::path file = _places.Installed / "catalogue";
  auto bundles = co_await RunOnWorker([&] { return ReadCatalogue(ReadAll(file)); });
  // Another call may have filled the tables while this one waited for the worker.
  if (!_bundles.empty()) co_return;
  for (auto& bundle : bundles) {
    // _assets keeps plain pointers to the entries, so each has its own allocation and stays put
    // while _bundles grows.
    Listed* listed = _bundles.emplace_back(std::make_unique<Listed>(std::move(bundle))).get();
    for (auto& key : listed->Keys) _assets.emplace(key, listed);
    for (auto& label : listed->Labels) {
      auto& keys = _labels[label];
      keys.insert(keys.end(), listed->Keys.begin(), listed->Keys.end());
      // A label may span several bundles. Locate takes the first key, which is thus the smallest
      // of them all.
      std::ranges::sort(keys);
    }
  }
}

const std::string* Catalogue::Locate(std::string_view key) const {
  // An exact key goes before the key without its bracket, and that before a label, which stands
  // for its first asset.
  if (auto asset = _assets.find(key); asset != _assets.end()) return &asset->first;
  if (auto asset = _assets.find(WithoutPart(key)); asset != _assets.end()) return &asset->first;
  if (auto label = _labels.find(key); label != _labels.end()) return &label->second.front();
  return nullptr;
}

bool Catalogue::Has(std::string_view key) const { return Locate(key) != nullptr; }

std::vector<std::string> Catalogue::KeysOf(std::string_view label) const {
  auto found = _labels.find(label);
  return found == _labels.end() ? std::vector<std::string>() : found->second;
}

// ---- Loading

/// The waiting tasks go on inside, and may release the last use: the load itself must not hold it any more.
template <class T>
static void Complete(Ref<T> operation) {
  // Callers must move their Ref in; a copy left with them would still hold the operation while the
  // waiting tasks run.
  auto done = operation->Done;
  operation = nullptr;
  done.TrySetResult();
}

Ref<AssetOperation> Catalogue::Start(std::string key, AssetMaker make) {
  // With the key made plain, "farm[cow]" and "farm" share one load. The maker belongs to the key
  // of _loads too, since the same asset made as another type is another result.
  if (auto* located = Locate(key)) key = *located;
  auto& known = _loads[{key, make}];
  if (auto running = known.lock()) return running;
  auto operation = std::make_shared<AssetOperation>();
  operation->Key = std::move(key);
  // The entry must stand before Run starts, which erases it on failure. The reference isn't used
  // after that.
  known = operation;
  Run(operation, make).Forget();
  return operation;
}

Task<> Catalogue::Run(Ref<AssetOperation> operation, AssetMaker make) {
  try {
    auto asset = _assets.find(operation->Key);
    if (asset == _assets.end()) throw ContentError("There is no asset " + operation->Key + ".");
    auto bundle = co_await Open(*asset->second);
    // A catch block can't contain co_await, so the exception is noted and the mending happens
    // after it.
    std::exception_ptr damage;
    try {
      co_await Read(*operation, bundle, make);
    } catch (const DamagedAsset&) {
      damage = std::current_exception();
    }
    if (damage) {
      co_await Mend(*asset->second, bundle);
      co_await Read(*operation, co_await Open(*asset->second), make);
    }
  } catch (...) {
    // Without the erase, later calls would get this failed operation for as long as somebody holds
    // it; so they try anew. Clearing Source lets go of the bundle.
    operation->Failure = std::current_exception();
    operation->Source = nullptr;
    _loads.erase({operation->Key, make});
  }
  Complete(std::move(operation));
}

Task<> Catalogue::Read(AssetOperation& operation, Ref<LoadedBundle> bundle, AssetMaker make) {
  // The operation holds the bundle from here on, so the bundle stays in use as long as the
  // result's operation lives.
  operation.Source = bundle;
  operation.Result = co_await RunOnWorker([&] {
    bool isPicture = make == MakeAsset<ImageData>;
    if (auto early = isPicture ? TakeReadAhead(operation.Key) : nullptr) return Ref<void>(early);
    auto made = make(bundle->File->Read(operation.Key));
    if (isPicture) PackWhileWaiting(*static_cast<ImageData*>(made.get()));
    return made;
  });
}

Ref<AssetOperation> Catalogue::StartSprite(std::string key) {
  auto operation = std::make_shared<AssetOperation>();
  operation->Key = key;
  auto bracket = key.find('[');
  // For "farm[cow]" the brackets are at 4 and 8, so 3 characters from 5 on give "cow". Without a
  // closing bracket the count is huge and substr takes the rest.
  std::string name = bracket == key.npos ? "" : key.substr(bracket + 1, key.rfind(']') - bracket - 1);
  RunSprite(operation, Start(std::move(key), MakeAsset<ImageData>), std::move(name)).Forget();
  return operation;
}

Task<> Catalogue::RunSprite(Ref<AssetOperation> operation, Ref<AssetOperation> image, std::string name) {
  co_await image->Done;
  try {
    auto atlas = std::static_pointer_cast<ImageData>(image->Take());
    // Without a name the picture's first sprite is meant.
    const SpriteInfo* info = name.empty() && !atlas->Sprites.empty() ? &atlas->Sprites[0] : atlas->Find(name);
    if (!info) throw ContentError(image->Key + " has no sprite " + name + ".");
    operation->Result = std::make_shared<SpriteData>(atlas, info);
    // The sprite holds the picture's operation, and through it the bundle.
    operation->Source = image;
  } catch (...) {
    operation->Failure = std::current_exception();
  }
  // The parameter would live until the task ends and keep the picture in use while the waiting
  // tasks run.
  image = nullptr;
  Complete(std::move(operation));
}

Task<Ref<Catalogue::LoadedBundle>> Catalogue::Open(Listed& bundle) {
  // A bundle in use is handed out at once; otherwise the call joins the opening under way or
  // starts one. The local Ref is needed because RunOpen clears bundle.Opening before the waiting
  // tasks go on. It also holds the result until they have taken it, as bundle.Loaded is weak.
  if (auto loaded = bundle.Loaded.lock()) co_return loaded;
  auto opening = bundle.Opening;
  if (!opening) {
    opening = bundle.Opening = std::make_shared<OpeningBundle>();
    RunOpen(bundle, opening).Forget();
  }
  co_await opening->Done;
  if (opening->Failure) std::rethrow_exception(opening->Failure);
  co_return opening->Result;
}

Task<> Catalogue::RunOpen(Listed& bundle, Ref<OpeningBundle> opening) {
  try {
    std::string place = PlaceOf(bundle);
    fs::path file = FileOf(bundle);
    if (file.empty()) {  // it is missing, or a part of it is
      auto download = Fetch(bundle);
      Tell(BundleStartedLoading, place, place);
      co_await WaitFor(download, bundle);
      // The wait may have ended by time alone, so the file decides and not the download.
      file = FileOf(bundle);
      NoteDamage(bundle, file.empty());
      if (file.empty()) {
        throw DamagedAsset("The bundle " + bundle.Name + " is not whole. " +
                           (download->Failure ? MessageOf(download->Failure) : "Its download takes long."));
      }
    } else {
      Tell(BundleStartedLoading, place, file.string());
    }
    auto opened = co_await RunOnWorker([&] { return Bundle::Open(file); });
    if (!opened) {
      // Nothing is loaded yet, so nullptr is what Mend finds in bundle.Loaded, unless another load
      // was quicker.
      co_await Mend(bundle, nullptr);
      opened = co_await RunOnWorker([sound = FileOf(bundle)] { return Bundle::Open(sound); });
    }
    if (!opened) throw DamagedAsset("The bundle " + file.string() + " is damaged.");
    opening->Result = std::make_shared<LoadedBundle>(opened, place, weak_from_this());
    bundle.Loaded = opening->Result;
    Tell(BundleLoaded, place);
  } catch (...) {
    opening->Failure = std::current_exception();
  }
  // Cleared before the waiting tasks go on, so that after a failure one of them can start a new
  // opening.
  bundle.Opening = nullptr;
  Complete(std::move(opening));
}

Task<> Catalogue::WaitFor(Ref<BundleDownload> download, Listed& bundle) {
  constexpr double kPatience = 5;
  // The deadline begins with the first wait for this bundle and isn't renewed: when that begins at
  // second 10, a wait from second 13 ends at 15, and a later one has no patience left. The
  // download itself goes on and may serve a later load.
  if (!bundle.Patience) bundle.Patience.emplace(kPatience, Clock::Real);
  co_await WaitUntil([&] { return download->Done.IsDone() || bundle.Patience->IsOver(); });
}

void Catalogue::NoteDamage(const Listed& bundle, bool isDamaged) {
  if (isDamaged) {
    _damagedBundle = bundle.Name;
  } else if (_damagedBundle == bundle.Name) {
    // Just one name is kept, and a sound bundle mustn't clear the note about another.
    _damagedBundle.clear();
  }
}

Task<> Catalogue::Mend(Listed& bundle, Ref<LoadedBundle> damaged) {
  if (bundle.Loaded.lock() != damaged) co_return;  // another load has found it too
  fs::path cached = CacheFile(bundle);
  // When the damaged file is the cached copy itself, its right size proves nothing and it is
  // fetched again. Otherwise a copy of the right size is taken without a download.
  bool isCopy = FileOf(bundle) == cached;
  if (isCopy || !HasSize(cached, bundle.Size)) co_await WaitFor(Fetch(bundle), bundle);
  bundle.IsReplaced = HasSize(cached, bundle.Size);
  NoteDamage(bundle, !bundle.IsReplaced);
  // The next Open must not get the damaged bundle again. Those who still hold it keep it until
  // they let go.
  bundle.Loaded.reset();
}

// ---- Downloading

fs::path Catalogue::CacheFile(const Listed& bundle) const {  // a newer bundle of this name is another file
  char hash[20];
  // Padding gives 16 digits: "farm.bundle" with hash 0xab becomes "farm-00000000000000ab.bundle".
  std::snprintf(hash, sizeof hash, "%016llx", static_cast<unsigned long long>(bundle.Hash));
  return _places.Cache / (fs::path(bundle.Name).stem().string() + "-" + hash + ".bundle");
}

/// The file to read the bundle from; empty when it has to be downloaded.
fs::path Catalogue::FileOf(const Listed& bundle) const {
  fs::path installed = _places.Installed / bundle.Name, cached = CacheFile(bundle);
  if (!bundle.IsReplaced && HasSize(installed, bundle.Size)) return installed;
  return !_places.Cache.empty() && HasSize(cached, bundle.Size) ? cached : fs::path();
}

std::string Catalogue::PlaceOf(const Listed& bundle) const {
  fs::path installed = _places.Installed / bundle.Name;
  // A bundle in the cache goes by its address, like one still to be downloaded.
  return FileOf(bundle) == installed ? installed.string() : AddressOf(bundle);
}

std::string Catalogue::AddressOf(const Listed& bundle) const {
  return _places.Remote + (_places.Remote.ends_with('/') ? "" : "/") + bundle.Name;
}

std::vector<Catalogue::Listed*> Catalogue::BundlesToFetch(const std::vector<std::string>& keys) const {
  std::vector<Listed*> bundles;
  for (auto& key : keys) {
    auto label = _labels.find(key);
    std::vector<std::string> one{std::string(WithoutPart(key))};
    for (auto& asset : label != _labels.end() ? label->second : one) {
      auto found = _assets.find(asset);
      // Each bundle is taken once: three keys in one bundle of 40 MB make a download of 40, not
      // 120. Unknown keys are passed over.
      if (found == _assets.end() || std::ranges::count(bundles, found->second)) continue;
      if (FileOf(*found->second).empty()) bundles.push_back(found->second);
    }
  }
  return bundles;
}

std::int64_t Catalogue::DownloadSize(const std::vector<std::string>& keys) const {
  std::int64_t size = 0;
  for (auto* bundle : BundlesToFetch(keys)) size += std::int64_t(bundle->Size);
  return size;
}

Ref<Download> Catalogue::StartDownload(const std::vector<std::string>& keys) {
  auto download = std::make_shared<Download>();
  for (auto* bundle : BundlesToFetch(keys)) download->_bundles.push_back(Fetch(*bundle));
  RunDownload(download).Forget();
  return download;
}

Task<> Catalogue::RunDownload(Ref<Download> download) {
  for (auto& bundle : download->_bundles) {
    // All downloads run already, so waiting in turn costs no time. The first failure in this order
    // is kept, and the rest are still awaited.
    co_await bundle->Done;
    if (!download->Failure) download->Failure = bundle->Failure;
  }
  download->Done.TrySetResult();
}

Ref<BundleDownload> Catalogue::Fetch(Listed& bundle) {
  if (bundle.Fetching) return bundle.Fetching;
  auto download = std::make_shared<BundleDownload>();
  download->Size = std::int64_t(bundle.Size);
  // This must come before RunFetch, which clears it at the end; set later, it could keep a
  // finished download.
  bundle.Fetching = download;
  RunFetch(bundle, download).Forget();
  return download;
}

/// Copies from the folder that stands in for the server.
static void CopyFile(const fs::path& from, const fs::path& to, std::atomic<std::int64_t>& arrived) {
  std::ifstream in(from, std::ios::binary);
  if (!in) throw ContentError("Can't read " + from.string() + ".");
  std::ofstream out(to, std::ios::binary);
  std::vector<char> piece(1 << 18);
  // The last, short piece makes read fail, so gcount decides: 600000 bytes come as 262144, 262144
  // and 75712, then 0 ends the loop.
  while (in.read(piece.data(), std::streamsize(piece.size())), in.gcount() > 0) {
    out.write(piece.data(), in.gcount());
    arrived += in.gcount();
  }
  if (!out.flush()) throw ContentError("Can't write " + to.string() + ".");
}

void Catalogue::RemoveOlder(const Listed& bundle) const {
  std::string name = fs::path(bundle.Name).stem().string() + "-";
  fs::path newest = CacheFile(bundle);
  std::error_code ignored;  // what can't be removed now only takes room
  for (auto& file : fs::directory_iterator(_places.Cache, ignored)) {
    bool isOlder = file.path().filename().string().starts_with(name) && file.path() != newest;
    // The extension test leaves out .part files, which may belong to a running download.
    if (isOlder && file.path().extension() == ".bundle") fs::remove(file.path(), ignored);
  }
}

Task<> Catalogue::RunFetch(Listed& bundle, Ref<BundleDownload> download) {
  std::string place = AddressOf(bundle);
  fs::path file = CacheFile(bundle), part = file;
  part += ".part";
  Tell(DownloadStarted, place, place);
  try {
    // Thrown inside the try, this reaches those who wait as Failure; nobody awaits the task
    // itself.
    if (_places.Remote.empty() || _places.Cache.empty()) {
      throw ContentError("The file " + bundle.Name +
                         " is missing or damaged, and there is no place to download it from.");
    }
    fs::create_directories(_places.Cache);
    if (_places.Fetch) {
      co_await _places.Fetch(place, part, [download](std::int64_t bytes) { download->Arrived = bytes; });
    } else {
      co_await RunOnWorker([&] { CopyFile(place, part, download->Arrived); });
    }
    co_await RunOnWorker([&] {  // the file appears whole or not at all
      // The hash is compared before the rename, because FileOf accepts whatever has the cached
      // name and the right size.
      auto bytes = ReadAll(part);
      if (HashBytes(bytes.data(), bytes.size()) != bundle.Hash) {
        throw ContentError("The download of " + place + " is damaged.");
      }
      fs::rename(part, file);
    });
    download->Arrived = download->Size;
    RemoveOlder(bundle);
  } catch (...) {
    download->Failure = std::current_exception();
    std::error_code ignored;
    fs::remove(part, ignored);
  }
  // Cleared before listeners and waiting tasks run, so that a new Fetch from them starts afresh.
  // Done comes last, when Failure is settled.
  bundle.Fetching = nullptr;
  if (download->Failure) {
    Tell(DownloadFailed, place, MessageOf(download->Failure));
  } else {
    Tell(DownloadFinished, place);
  }
  download->Done.TrySetResult();
}

}  // namespace Engine
