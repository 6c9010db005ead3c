#pragma once
#include "assets/provider/IAssetProvider.h"
#include "base/CompletionSource.h"
#include "engine/content/Catalogue.h"

namespace Common {

/// Loads from the game's bundles. What it loaded is released one frame after its disposal; copies in the scene keep
/// what they show.
class AddressablesAssetProvider : public Object, public IAssetProvider {
 public:
  AddressablesAssetProvider(Ref<Engine::Catalogue> content, Ref<Engine::Templates> templates, Weak<Container> views)
      : _content(std::move(content)), _templates(std::move(templates)), _views(std::move(views)) {}

  Task<> Initialize() override;
  Task<> PreloadAssetsAsync(Progress progress, CancellationToken token, std::vector<std::string> keys) override;
  Task<std::int64_t> GetAssetsDownloadSize(CancellationToken token, std::vector<std::string> keys) override;
  Task<Ref<const void>> Load(std::string key, const AssetType& type, CancellationToken token) override;
  void Dispose() override;

 private:
  struct Handle : Object {
    const AssetType* Type;
    CompletionSource<Ref<const void>> Asset;
    Ref<void> Use;  // of the content it is made from
  };
  Task<> Run(std::string key, Ref<Handle> handle);
  Task<Ref<const void>> Make(std::string key, Ref<Handle> handle);
  Task<> ReleaseAllAssetsWithFrameDelay();

  Ref<Engine::Catalogue> _content;
  Ref<Engine::Templates> _templates;
  Weak<Container> _views;
  std::map<std::string, Ref<Handle>> _handles;
};

}  // namespace Common
