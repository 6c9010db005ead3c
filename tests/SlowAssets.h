#pragma once
#include "assets/provider/AssetProviderFixture.h"
#include "base/Container.h"
#include "base/FrameLoop.h"

/// Takes the place of the game's asset provider for what is made from now on: each load takes some frames, as on a slow
/// device. With a word, only those of assets with it in their keys.
class SlowAssets : public AssetProviderFixture {
 public:
  static void Install(Container& container, int frames = 4, std::string word = {}) {
    auto slow = std::make_shared<SlowAssets>();
    slow->_inner = container.Resolve<Common::IAssetProvider>();
    slow->_frames = frames;
    slow->_word = std::move(word);
    container.Unbind<Common::IAssetProvider>();
    container.Bind<Common::IAssetProvider>(slow);
  }
  Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string> keys) override {
    return _inner->GetAssetsDownloadSize(token, keys);
  }
  Task<> PreloadAssetsAsync(Progress progress, CancellationToken token, std::vector<std::string> keys) override {
    return _inner->PreloadAssetsAsync(progress, token, keys);
  }
  Task<Ref<const void>> Load(std::string key, const Common::AssetType& type, CancellationToken token) override {
    for (int frame = 0; frame < _frames && key.contains(_word); ++frame) co_await NextFrame(token);
    co_return co_await _inner->Load(key, type, token);
  }

 private:
  Ref<Common::IAssetProvider> _inner;
  int _frames = 0;
  std::string _word;
};
