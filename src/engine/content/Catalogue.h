#pragma once
#include <filesystem>

#include "base/Cancellation.h"
#include "base/CompletionSource.h"
#include "base/Event.h"
#include "engine/content/Bundle.h"

namespace Engine {

/// A load that runs or has ended, shared by all calls that asked for it.
class AssetOperation : public Object {
 public:
  std::string Key;
  Ref<void> Result;
  std::exception_ptr Failure;
  CompletionSource<> Done;  // completed in both cases
  Ref<Object> Source;       // the bundle, or the atlas of a sprite: stays loaded as long as something of it is in use

  const Ref<void>& Take() const {
    if (Failure) std::rethrow_exception(Failure);
    return Result;
  }
};

/// One use of an asset. The asset leaves the catalogue with its last use; code that holds the result may keep it
/// longer. Await it to get the result or the failure; any number may wait.
template <class T>
class AssetHandle {
 public:
  AssetHandle() = default;
  explicit AssetHandle(Ref<AssetOperation> operation) : _operation(std::move(operation)) {}
  AssetHandle(AssetHandle&&) = default;
  AssetHandle& operator=(AssetHandle&&) = default;

  /// False for an empty handle and after Release.
  bool IsValid() const { return _operation != nullptr; }
  bool IsDone() const { return _operation && _operation->Done.IsDone(); }
  bool IsFailed() const { return _operation && _operation->Failure; }
  std::exception_ptr Failure() const { return _operation ? _operation->Failure : nullptr; }
  /// None until it is done.
  Ref<T> Result() const { return _operation ? std::static_pointer_cast<T>(_operation->Result) : nullptr; }
  void Release() { _operation = nullptr; }

  auto operator co_await() const {
    if (!_operation) throw InvalidOperation("The handle was released.");
    using Inner = decltype(_operation->Done.operator co_await());
    struct Awaiter : Inner {
      Ref<AssetOperation> Operation;
      Ref<T> await_resume() const { return std::static_pointer_cast<T>(Operation->Take()); }
    };
    return Awaiter{_operation->Done.operator co_await(), _operation};
  }

 private:
  Ref<AssetOperation> _operation;
};

struct DownloadStatus {
  std::int64_t DownloadedBytes = 0, TotalBytes = 0;
  bool IsDone = false;
};

/// The download of one bundle, shared by all loads that need it.
struct BundleDownload {
  std::int64_t Size = 0;
  std::atomic<std::int64_t> Arrived = 0;
  std::exception_ptr Failure;
  CompletionSource<> Done;  // completed in both cases
};

/// A download of all that some keys need. It goes on when nobody holds it.
class Download : public Object {
 public:
  DownloadStatus Status() const;
  /// The failure of the first bundle that failed, once all have ended.
  std::exception_ptr Failure;
  CompletionSource<> Done;  // completed in both cases

 private:
  friend class Catalogue;
  std::vector<Ref<BundleDownload>> _bundles;
};

/// Where bundles are and where they come from.
struct ContentPlaces {
  /// The built content: the list "catalogue" and the bundles that were delivered with the game.
  std::filesystem::path Installed;
  /// Where downloaded bundles are kept.
  std::filesystem::path Cache = {};
  /// Where downloads come from: an address, or a folder that stands in for the server when there is no Fetch.
  std::string Remote = {};
  /// Fetches this address into the file and tells, from any thread, how many bytes of it have arrived.
  std::function<Task<>(std::string address, std::filesystem::path file, std::function<void(std::int64_t)> arrived)>
      Fetch = {};
};

/// The folder "content" that was built with this program: beside it or beside a folder that it lies in. Fails without.
std::filesystem::path FindInstalledContent();

/// All content by key. A key names an asset ("Common_Cards"), a part of it ("Common_Cards[heart]") or a label that
/// several assets carry ("Map_3"). Main thread only; reading and unpacking happen on workers. docs/content.md lists the
/// keys. All texts of a language are one file, "Texts_en": {"Table": {"Term": "text in ICU message format"}}.
class Catalogue : public Object {
 public:
  explicit Catalogue(ContentPlaces places);
  ~Catalogue() override;

  /// Reads the list of content. Fails without one.
  Task<> Initialize();

  /// Whether there is something under the key. Of a part only the asset is looked at.
  bool Has(std::string_view key) const;
  /// The assets that carry the label, sorted.
  std::vector<std::string> KeysOf(std::string_view label) const;

  /// Loads an asset, downloading its bundle when that is missing or damaged. Uses of one key share the load; a failed
  /// one is forgotten, so the next call tries again. A label loads the first asset that carries it. T is what an
  /// AssetReader makes, or SpriteData for a key like "Common_Cards[heart]"; without a part that is the picture's first
  /// sprite.
  template <class T>
  AssetHandle<T> Load(std::string key) {
    if constexpr (std::is_same_v<T, SpriteData>) {
      return AssetHandle<T>(StartSprite(std::move(key)));
    } else {
      return AssetHandle<T>(Start(std::move(key), MakeAsset<T>));
    }
  }
  /// Serves code that knows the type only at run time.
  AssetHandle<void> Load(std::string key, AssetMaker make) { return AssetHandle<void>(Start(std::move(key), make)); }

  /// How much the keys' bundles still have to download, each bundle counted once. A key without content needs nothing:
  /// its screen is built without a file.
  std::int64_t DownloadSize(const std::vector<std::string>& keys) const;
  Ref<Download> StartDownload(const std::vector<std::string>& keys);

  /// The latest bundle that was found damaged or missing and couldn't be fetched anew; empty without one.
  const std::string& DamagedBundle() const { return _damagedBundle; }

  // These tell each bundle's place (a file, or the address that it was downloaded from), and where it is read or loaded
  // from.
  Event<std::string, std::string> BundleStartedLoading;  // of a download: right after that has started
  Event<std::string> BundleLoaded;
  Event<std::string> BundleUnloaded;
  Event<std::string, std::string> DownloadStarted;
  Event<std::string> DownloadFinished;
  Event<std::string, std::string> DownloadFailed;  // with what went wrong

 private:
  struct Listed;
  class LoadedBundle;
  struct OpeningBundle;
  using LoadId = std::pair<std::string, AssetMaker>;

  const std::string* Locate(std::string_view key) const;
  Ref<AssetOperation> Start(std::string key, AssetMaker make);
  Ref<AssetOperation> StartSprite(std::string key);
  Task<> Run(Ref<AssetOperation> operation, AssetMaker make);
  static Task<> Read(AssetOperation& operation, Ref<LoadedBundle> bundle, AssetMaker make);
  Task<> RunSprite(Ref<AssetOperation> operation, Ref<AssetOperation> image, std::string name);
  Task<Ref<LoadedBundle>> Open(Listed& bundle);
  Task<> RunOpen(Listed& bundle, Ref<OpeningBundle> opening);
  /// After damage was found: the next Open reads a copy that is fetched anew. Where none can be had it reads the same
  /// file again, for most of it may be sound.
  Task<> Mend(Listed& bundle, Ref<LoadedBundle> damaged);
  /// For some seconds in each run: offline the game mustn't stand still for it. The download goes on, and serves a
  /// later load.
  static Task<> WaitFor(Ref<BundleDownload> download, Listed& bundle);
  void NoteDamage(const Listed& bundle, bool isDamaged);
  std::filesystem::path CacheFile(const Listed& bundle) const;
  std::filesystem::path FileOf(const Listed& bundle) const;
  std::string PlaceOf(const Listed& bundle) const;
  std::string AddressOf(const Listed& bundle) const;
  std::vector<Listed*> BundlesToFetch(const std::vector<std::string>& keys) const;
  Ref<BundleDownload> Fetch(Listed& bundle);
  void RemoveOlder(const Listed& bundle) const;
  Task<> RunFetch(Listed& bundle, Ref<BundleDownload> download);
  Task<> RunDownload(Ref<Download> download);

  ContentPlaces _places;
  std::string _damagedBundle;
  std::vector<std::unique_ptr<Listed>> _bundles;
  std::map<std::string, Listed*, std::less<>> _assets;
  std::map<std::string, std::vector<std::string>, std::less<>> _labels;
  std::map<LoadId, Weak<AssetOperation>> _loads;
};

}  // namespace Engine
