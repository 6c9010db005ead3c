#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Cancellation.h"
#include "base/Task.h"

// Content that isn't delivered with the game: files by address, and the items of the assets service. Each is named by a
// key in the form of an address, "assetloader://..." or "assetsservice://...".

namespace Engine {
class Bundle;
}  // namespace Engine

namespace Assets {

enum class AssetStatus {
  None,  ///< nothing happened, or it isn't on the device
  Completed,
  Canceled,
  Failed,
};

/// The assets service, or the device, has no such item.
class AssetNotFound : public Error {
  using Error::Error;
};

/// What became of one key.
struct AssetResult {
  explicit AssetResult(std::string key) : Key(std::move(key)) {}
  void Complete() { Become(AssetStatus::Completed, nullptr); }
  void Cancel() { Become(AssetStatus::Canceled, nullptr); }
  void Fail(std::exception_ptr failure) { Become(AssetStatus::Failed, std::move(failure)); }
  /// All but the key.
  void TakeFrom(const AssetResult& other);

  std::string Key;
  AssetStatus Status = AssetStatus::None;
  std::exception_ptr Exception;
  std::string PathOnDisk;              ///< of a completed file
  bool IsAssetJustDownloaded = false;  ///< by this very call
  Ref<void> Asset;                     ///< of a load

 private:
  void Become(AssetStatus status, std::exception_ptr failure) {
    Status = status;
    Exception = std::move(failure);
  }
};
using AssetResults = std::vector<AssetResult>;

/// What a file is made into.
enum class AssetForm { Bundle, Picture };
template <class T>
Ref<T> AssetOf(const AssetResult& result) {
  return std::static_pointer_cast<T>(result.Asset);
}

struct AssetDownloadingInfo {
  std::string Key;  ///< an address, or the name of a whole call
  std::optional<std::int64_t> DownloadedBytes, TotalBytes;
  bool IsDone = false;
};

/// Serves some kinds of keys. Every call answers one result for each key; what goes wrong with one stands there. All
/// runs on the main thread.
struct IAssetProvider {
  using Keys = std::vector<std::string>;
  using Progress = std::function<void(const AssetDownloadingInfo&)>;  // or none

  virtual ~IAssetProvider() = default;
  virtual Task<> Initialize() = 0;
  /// Downloads what is missing and loads it; the form says what it becomes.
  virtual Task<AssetResults> Load(Keys keys, AssetForm form, CancellationToken token) = 0;
  virtual Task<AssetResults> CheckDownloaded(Keys keys, CancellationToken token) = 0;
  virtual Task<AssetResults> Download(Keys keys, CancellationToken token, Progress progress) = 0;
  virtual bool Unload(const Keys& keys) = 0;
  virtual Task<bool> CheckUpdateAvailable(CancellationToken token) = 0;
  virtual Task<> ProcessUpdate(CancellationToken token) = 0;
};

/// Has nothing.
class NullAssetProvider : public IAssetProvider {
 public:
  Task<> Initialize() override { return {}; }
  Task<AssetResults> Load(Keys keys, AssetForm, CancellationToken) override { co_return Nothing(keys); }
  Task<AssetResults> CheckDownloaded(Keys keys, CancellationToken) override { co_return Nothing(keys); }
  Task<AssetResults> Download(Keys keys, CancellationToken, Progress) override { co_return Nothing(keys); }
  bool Unload(const Keys&) override { return false; }
  Task<bool> CheckUpdateAvailable(CancellationToken) override { co_return false; }
  Task<> ProcessUpdate(CancellationToken) override { return {}; }

 private:
  static AssetResults Nothing(const Keys& keys) { return {keys.begin(), keys.end()}; }
};

}  // namespace Assets
