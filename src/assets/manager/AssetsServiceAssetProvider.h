#pragma once
#include "assets/manager/AssetKeys.h"
#include "assets/manager/AssetProvider.h"
#include "base/Fields.h"

namespace Assets {

enum class ContentType { Unknown, Text, Image, Video, Sound, Object, Resource };

struct AssetDataDto {
  std::string name;
  ContentType type = ContentType::Unknown;
  JsonText data;  ///< of something to download: its address
  std::map<std::string, JsonText, std::less<>> meta;
  static void Describe(Fields<AssetDataDto>& f);
};
struct AssetDto {
  std::string id;
  std::vector<AssetDataDto> data;
  static void Describe(Fields<AssetDto>& f);
};

/// What the assets service is asked for.
struct AssetsServiceAssetProviderOptions {
  std::optional<std::int32_t> PlatformId, Resolution;
  std::string Language;
  std::optional<double> AspectRatio = {};
};

/// The catalogue on the server: which items an asset has and where they are.
struct IAssetsService {
  virtual ~IAssetsService() = default;
  virtual Task<std::vector<AssetDto>> GetAssetsAsync(std::vector<std::string> assetIds,
                                                     AssetsServiceAssetProviderOptions options,
                                                     CancellationToken token) = 0;
};

/// Serves keys that name an item of the assets service. It asks the service once a call and leaves the files to the
/// asset loader.
class AssetsServiceAssetProvider : public Object, public IAssetProvider {
 public:
  AssetsServiceAssetProvider(Ref<IAssetProvider> assetLoader, Ref<IAssetsService> assetsService,
                             AssetsServiceAssetProviderOptions options,
                             std::string instanceKey = std::string(kDefaultInstance))
      : _assetLoader(std::move(assetLoader)),
        _assetsService(std::move(assetsService)),
        _options(std::move(options)),
        _instanceKey(std::move(instanceKey)) {}

  Task<> Initialize() override { return {}; }
  Task<AssetResults> Load(Keys keys, AssetForm form, CancellationToken token) override;
  Task<AssetResults> CheckDownloaded(Keys keys, CancellationToken token) override;
  Task<AssetResults> Download(Keys keys, CancellationToken token, Progress progress) override;
  bool Unload(const Keys& keys) override;
  Task<bool> CheckUpdateAvailable(CancellationToken) override { co_return false; }
  Task<> ProcessUpdate(CancellationToken) override { return {}; }

 private:
  using Forward = std::function<Task<AssetResults>(Keys)>;
  struct Item {
    AssetServiceKey Key;
    AssetResult Result;
    std::string LoaderKey;
  };
  Task<AssetResults> Handle(Keys keys, CancellationToken token, Forward forward);
  Task<> FindAddresses(std::vector<Item*> items, CancellationToken token);

  Ref<IAssetProvider> _assetLoader;
  Ref<IAssetsService> _assetsService;
  AssetsServiceAssetProviderOptions _options;
  std::string _instanceKey;
};

}  // namespace Assets
