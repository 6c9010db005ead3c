/*
 * Binds the classes that preload, load and cache feature assets, and builds the asset provider
 * behind them. The container supplies the factory's needs. The factory then sets up an asset
 * manager with one instance per locale and wraps it in a provider that picks the instance by
 * language.
 */
#include "assets/features/AssetServiceInstaller.h"

#include "assets/features/AssetsServiceClient.h"
#include "assets/features/ConfigurableAssetServiceProvider.h"
#include "assets/features/FeaturePreload.h"
#include "assets/manager/AssetManager.h"
#include "engine/device/Folders.h"
#include "engine/localization/StringTables.h"

namespace Common::AssetService {

namespace {

// The plain HTTP service goes to the asset manager itself, the authorized one to the client that
// queries the assets service.
struct AssetManagerNeeds {
  Ref<Http::IHttpService> PlainHttp;
  Http::AuthorizedHttpService AuthorizedHttp;
  Ref<ServerSideInfo> Server;
  Ref<FeatureSpecificCacheCleanupStrategy> Cleanup;
};

Ref<ConfigurableAssetServiceProvider> MakeFeatureAssetProvider(const AssetManagerNeeds& use) {
  static constexpr int kServerPlatform = 18, kResolution = 1;
  auto optionsOf = [](const std::string& language) {
    return Assets::AssetsServiceAssetProviderOptions{kServerPlatform, kResolution, language};
  };
  // The storage, the manager and the path formatter all take this one folder, so it has to change
  // for all three together.
  std::string folder = Engine::Folders::Persistent() / "FeatureAssets";
  auto& languages = Engine::StringTables::Current().Locales();
  Assets::AssetManagerSetup setup{
      .HttpService = use.PlainHttp,
      .Storage = std::make_shared<CacheStorage>(folder),
      .Folder = folder,
      .AssetsService = std::make_shared<AssetsServiceClient>(use.Server->SelectedBaseUrl, use.AuthorizedHttp),
      .ServiceOptions = optionsOf(languages.at(0)),
      .PathFormatter = std::make_shared<CdnUrlPathFormatter>(folder),
      .Postprocessors = {std::make_shared<Assets::AssetBundleConverterPostprocessor>(Engine::Folders::Temporary())},
      .CleanupStrategy = use.Cleanup};
  // ServiceOptions already serve the first locale. With the locales en, de and fr the loop adds
  // the instances de and fr, named by the InstanceId that InLanguage writes into keys.
  for (auto& language : languages) {
    if (language != languages[0]) setup.Instances.emplace_back(language, optionsOf(language));
  }
  // The default language has to be the locale given to ServiceOptions, because InLanguage leaves
  // keys unchanged for it. An empty list can't get here: at(0) above throws.
  return std::make_shared<ConfigurableAssetServiceProvider>(Assets::BuildAssetManager(std::move(setup)), languages[0]);
}

}  // namespace

void InstallAssetService(Container& container) {
  container.Bind<FeaturesPreloadStartController>();
  container.Bind<FeaturePreloadController>();
  container.Bind<FeatureSpecificCacheCleanupStrategy>().Single();
  container.Bind<OfflineModeCacheFeatureValidator>().As<ICachedFeatureValidator>().Single();
  container.Bind<DefaultFeatureRetryStrategy>().As<IFeaturePreloadRetryStrategy>().Transient();
  container.Bind<FeatureAssetsFacade>().As<IFeatureAssetsFacade>().Single();
  container.Bind<PreloadAssetsNotifier>().Single();
  container.Bind<FeatureCacheMap>().Single();
  container.Bind<AssetServiceAnalytics>().As<IAssetServiceAnalytics>().Single();
  container
      .Bind<ConfigurableAssetServiceProvider>(
          [](InjectContext& context) { return MakeFeatureAssetProvider(context.In.Supply<AssetManagerNeeds>()); })
      .As<Assets::IAssetProvider>()
      .Single();
}

}  // namespace Common::AssetService
