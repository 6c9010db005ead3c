#pragma once
#include <filesystem>

#include "base/Cancellation.h"
#include "base/CompletionSource.h"
#include "base/Event.h"
#include "engine/content/Bundle.h"

namespace Engine {

/// A load that runs or has ended, shared by all who asked for it.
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

/// One use of an asset. The asset leaves the catalogue with its last use; who holds the result may keep it longer.
/// Await it to get the result or the failure; any number may wait.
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

/// A download of bundles. It goes on when nobody holds it.
class Download : public Object {
 public:
  DownloadStatus Status;  // changes on the main thread
  std::exception_ptr Failure;
  CompletionSource<> Done;
};

/// Where bundles are and where they come from.
struct ContentPlaces {
  /// The built content: the list "catalogue" and the bundles that were delivered with the game.
  std::filesystem::path Installed;
  /// Where downloaded bundles are kept.
  std::filesystem::path Cache;
  /// A folder that stands in for the server; used when there is no Fetch.
  std::filesystem::path Remote;
  /// Fetches the bundle of this name into the file and reports the bytes it has so far, from any thread.
  std::function<Task<>(std::string name, std::filesystem::path file, std::function<void(std::int64_t)> progress)> Fetch;
};

/// All content by key. A key names an asset ("Common_Cards"), a part of it ("Common_Cards[heart]") or a label that
/// several assets carry ("Map_3"). Main thread only; reading and unpacking happen on workers.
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

  /// Loads an asset, downloading its bundle when it has to. Uses of one key share the load; a failed one is forgotten,
  /// so the next call tries again. A label loads the first asset that carries it. T is what an AssetReader makes, or
  /// SpriteData for a key like "Common_Cards[heart]"; without a part that is the picture's only sprite.
  template <class T>
  AssetHandle<T> Load(std::string key) {
    if constexpr (std::is_same_v<T, SpriteData>) {
      return AssetHandle<T>(StartSprite(std::move(key)));
    } else {
      return AssetHandle<T>(Start(std::move(key), MakeAsset<T>));
    }
  }

  /// How much the keys' bundles still have to download, each bundle counted once. A key without content needs nothing:
  /// its screen is built without a file.
  std::int64_t DownloadSize(const std::vector<std::string>& keys) const;
  Ref<Download> StartDownload(const std::vector<std::string>& keys);

  // Of each bundle, with its place (a path or an address) and where that comes from.
  Event<std::string, std::string> BundleStartedLoading;
  Event<std::string> BundleLoaded;
  Event<std::string> BundleUnloaded;
  Event<std::string, std::string> DownloadStarted;
  Event<std::string> DownloadFinished;
  Event<std::string, std::string> DownloadFailed;  // with what went wrong

 private:
  struct BundleEntry;
  class LoadedBundle;
  struct Asset;
  Ref<AssetOperation> Start(std::string key, AssetMaker make);
  Ref<AssetOperation> StartSprite(std::string key);

  ContentPlaces _places;
  std::vector<BundleEntry> _bundles;
};

}  // namespace Engine
