#pragma once
#include "assets/provider/AssetType.h"
#include "assets/provider/ViewTemplate.h"
#include "base/WhenAll.h"

namespace Engine {
struct DownloadStatus;
}

namespace Common {

/// Loads content by its plain key and keeps it loaded until it is disposed. Every class that takes one gets a new one:
/// attach it to your resources.
///
///   auto popup = co_await _assets->LoadAsync<StockPopupView>("StockPopup", token);
///   auto& view = popup.MakeUnder(*parent);
///
/// A view (or Engine::Node, for a template without one) comes as a ViewTemplate, Engine::Sprite as it is, a described
/// record as Ref<const T>, everything else that has an Engine::AssetReader as Ref<T>.
struct IAssetProvider : IDisposable {
  /// Makes the content known. The loading does it once, before anything else.
  virtual Task<> Initialize() = 0;

  /// Fails when the key is empty or unknown. A view without a file becomes a grey box.
  template <class T>
  Task<LoadedAs<T>> LoadAsync(std::string key, CancellationToken token = {}) {
    auto loaded = co_await Load(std::move(key), AssetTypeOf<T>(), std::move(token));
    if constexpr (SourceOf<T> == AssetType::Source::Template) {
      co_return ViewTemplate<T>(std::static_pointer_cast<const AnyView>(loaded));
    } else if constexpr (SourceOf<T> == AssetType::Source::Atlas) {
      co_return *static_cast<const T*>(loaded.get());
    } else if constexpr (SourceOf<T> == AssetType::Source::Record) {
      co_return std::static_pointer_cast<const T>(loaded);
    } else {
      co_return std::const_pointer_cast<T>(std::static_pointer_cast<const T>(loaded));
    }
  }
  /// All at once; the results stand in the order of the keys. The first failure fails it.
  template <class T>
  Task<std::vector<LoadedAs<T>>> LoadAsync(std::vector<std::string> keys, CancellationToken token = {}) {
    std::vector<Task<LoadedAs<T>>> loads;
    for (auto& key : keys) loads.push_back(LoadAsync<T>(std::move(key), token));
    return WhenAllOrFirstFailure(std::move(loads));
  }

  using Progress = std::function<void(const Engine::DownloadStatus&)>;
  /// Downloads what the keys need. While it runs, progress is told once a frame; it may be none.
  virtual Task<> PreloadAssetsAsync(Progress progress, CancellationToken token, std::vector<std::string> keys) = 0;
  /// The bytes that are still to be downloaded.
  virtual Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string> keys) = 0;

  /// For code that knows the type only at run time.
  virtual Task<Ref<const void>> Load(std::string key, const AssetType& type, CancellationToken token) = 0;
};

}  // namespace Common
