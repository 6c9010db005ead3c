/*
 * Loads assets by key and shares the work: a key has one handle in a map, and whoever asks for it
 * awaits the same result. Load finds or makes the handle, Run settles it with a value or a
 * failure, and Make does the loading in the way the asset's type calls for. Handles can also hold
 * the bundle content in use, so clearing the map after disposal lets go of it. Preloading and the
 * download size go straight to the catalogue and leave the map alone.
 */
#include "assets/provider/AddressablesAssetProvider.h"

#include "base/Container.h"
#include "base/Timeout.h"
#include "engine/graphics/Sprite.h"
#include "engine/templates/TemplateSources.h"

namespace Common {

Engine::Node& AnyView::MakeUnder(Engine::Node& parent, Engine::Template::Start start) const {
  // The locked pointer lives until the call ends, so the container can't vanish while the copy is
  // made. If it has already gone, null is passed.
  return What->MakeUnder(parent, In.lock().get(), start);
}

void AnyView::ThrowMissing(const Engine::Template& what, std::string_view type) {
  throw InvalidOperation("The template \"" + what.Key() + "\" has no " + DottedName(type) + ".");
}

Task<> AddressablesAssetProvider::Initialize() { return _content->Initialize(); }

// Not a coroutine: an empty key, an unknown key or a wrong type throws from the call itself,
// before there is a task.
Task<Ref<const void>> AddressablesAssetProvider::Load(std::string key, const AssetType& type, CancellationToken token) {
  if (key.empty()) throw ArgumentNull("key");
  Ref<Handle> handle;
  if (auto known = _handles.find(key); known != _handles.end()) {
    handle = known->second;
  } else {
    if (!type.View && !_content->Has(key)) throw Error("Key doesn't exist in addressables: " + key);
    handle = std::make_shared<Handle>();
    handle->Type = &type;
    // The handle must be in the map before Run starts, because a Run that fails at once looks for
    // it there to remove it.
    _handles[key] = handle;
    Run(key, handle).Forget();
  }
  // Types are compared by address, as AssetTypeOf keeps one object for each T. Two template types
  // also fit each other, since both are stored as an AnyView.
  bool fits = handle->Type == &type || (handle->Type->From == type.From && type.From == AssetType::Source::Template);
  if (!fits) {
    throw InvalidCast("The asset " + key + " was loaded as " + DottedName(handle->Type->Name) + ", not as " +
                      DottedName(type.Name) + ".");
  }
  // The token goes no further than this caller's wait. The shared load doesn't get it, so others
  // can still await the result.
  return WithToken(handle->Asset, std::move(token));
}

// On failure it removes the key only if the map still has this very handle; after a disposal a
// newer one may stand there.
Task<> AddressablesAssetProvider::Run(std::string key, Ref<Handle> handle) {
  std::exception_ptr failure;
  try {
    auto asset = co_await Make(key, handle);
    handle->Asset.TrySetResult(std::move(asset));
  } catch (...) {
    failure = std::current_exception();
  }
  if (!failure) co_return;
  // The next call tries again.
  if (auto known = _handles.find(key); known != _handles.end() && known->second == handle) _handles.erase(known);
  // Set after the removal, so that code woken by the failure can ask again and get a fresh load.
  handle->Asset.TrySetException(failure);
}

/// Keeps the content in use as long as the result is held.
template <class T>
static Ref<void> Hold(Engine::AssetHandle<T>& handle) {
  return std::make_shared<Engine::AssetHandle<T>>(std::move(handle));
}

Task<Ref<const void>> AddressablesAssetProvider::Make(std::string key, Ref<Handle> handle) {
  auto& type = *handle->Type;
  switch (type.From) {
    case AssetType::Source::Template: {
      auto loaded = co_await _templates->LoadAsync(key, type.View);
      co_return std::make_shared<AnyView>(loaded, _views);
    }
    case AssetType::Source::Atlas: {
      auto loading = _content->Load<Engine::SpriteData>(key);
      auto data = co_await loading;
      handle->Use = Hold(loading);
      // The atlas is registered under the key without its sprite part: "Food[cake]" gives "Food",
      // and a key without a bracket stays whole.
      Engine::Sprites::Add(key.substr(0, key.find('[')), data->Image);
      co_return std::make_shared<Engine::Sprite>(*data);
    }
    case AssetType::Source::Record: {
      if (auto known = type.Find(key)) co_return known;
      auto file = co_await _content->Load<Engine::FileData>(key);
      std::vector<Ref<Engine::ImageData>> atlases;  // its sprites are found only while these are there
      for (auto& atlas : Engine::AtlasesIn(file->Text)) {
        if (!_content->Has(atlas)) continue;
        atlases.push_back(co_await _content->Load<Engine::ImageData>(atlas));
        Engine::Sprites::Add(atlas, atlases.back());
      }
      co_return type.Parse(key, file->Text);
    }
    case AssetType::Source::Content: {
      auto loading = _content->Load(key, type.Make);
      auto content = co_await loading;
      handle->Use = Hold(loading);
      // The maker tells which content is an image; its sprites can then be found by the atlas key.
      if (type.Make == &Engine::MakeAsset<Engine::ImageData>) {
        Engine::Sprites::Add(key, std::static_pointer_cast<Engine::ImageData>(content));
      }
      co_return content;
    }
  }
  co_return nullptr;
}

Task<> AddressablesAssetProvider::PreloadAssetsAsync(Progress progress, CancellationToken token,
                                                     std::vector<std::string> keys) {
  if (keys.empty()) co_return;
  token.ThrowIfCancelled();
  auto download = _content->StartDownload(keys);
  while (!download->Done.IsDone()) {
    co_await NextFrame(token);
    // Asked again because the download may have ended during the frame just waited for.
    if (progress && !download->Done.IsDone()) progress(download->Status());
  }
  if (download->Failure) std::rethrow_exception(download->Failure);
}

Task<std::int64_t> AddressablesAssetProvider::GetAssetsDownloadSize(CancellationToken token,
                                                                    std::vector<std::string> keys) {
  token.ThrowIfCancelled();
  co_return _content->DownloadSize(keys);
}

void AddressablesAssetProvider::Dispose() { ReleaseAllAssetsWithFrameDelay().Forget(); }

Task<> AddressablesAssetProvider::ReleaseAllAssetsWithFrameDelay() {
  co_await NextFrame({}, FramePoint::LastPostLateUpdate);
  _handles.clear();
}

}  // namespace Common
