#pragma once
#include <filesystem>

#include "base/Task.h"
#include "engine/content/AssetData.h"

namespace Engine {

struct BundleAsset;

/// A file with assets. What was taken from it lives on without it. All operations may be called from any thread.
class Bundle : public Object {
 public:
  /// Reads its list of assets. None when there is no such file, or when it is damaged or no bundle.
  static Ref<Bundle> Open(const std::filesystem::path& file);
  ~Bundle() override;

  const std::filesystem::path& File() const { return _file; }
  std::vector<std::string> Keys() const;
  bool Has(std::string_view key) const { return Find(key) != nullptr; }
  /// Reads and unpacks an asset now. Throws when it is absent or damaged. On small displays a picture's pages stay
  /// packed: the code that makes the picture halves them while unpacking.
  AssetData Read(std::string_view key) const;
  /// The same on a worker; goes on on the main thread. None when it is absent; throws when it is damaged or no T.
  template <class T>
  Task<Ref<T>> Load(std::string key) {
    auto made = co_await Make(std::move(key), MakeAsset<T>);
    co_return std::static_pointer_cast<T>(made);
  }

 private:
  explicit Bundle(std::filesystem::path file);
  void ReadList();
  const BundleAsset* Find(std::string_view key) const;
  Task<Ref<void>> Make(std::string key, AssetMaker make);

  std::filesystem::path _file;
  Ref<const OpenFile> _bytes;
  std::uint64_t _start = 0;          // of the blocks
  std::vector<BundleAsset> _assets;  // sorted by key
};

/// Writes the bundle once more with the fast packing that the game reads best, as a download may come packed tighter.
/// Runs on a worker. False when the source is no sound bundle; then nothing is written.
Task<bool> RepackBundle(std::filesystem::path from, std::filesystem::path to);

}  // namespace Engine
