#include "farm/season/popups/SeasonalTemplates.h"

#include "base/Log.h"

namespace Features::Farm {

Task<bool> IsOnDevice(Common::IAssetProvider& assets, std::string key, CancellationToken token) {
  try {
    if (co_await assets.GetAssetsDownloadSize(token, {key}) > 0) co_return false;
    co_await assets.LoadAsync<Engine::Node>(key, token);  // fails for an unknown key
    co_return true;
  } catch (const OperationCanceled&) {
    throw;
  } catch (const std::exception&) {
    co_return false;
  }
}

Task<std::string> SeasonalOr(Common::IAssetProvider& assets, std::string kind, std::string key, std::string fallback,
                             CancellationToken token) {
  if (co_await IsOnDevice(assets, key, token)) co_return key;
  GetLogger("Farm")->Warning(kind + " popup " + key + " failed to load, displaying fallback popup.");
  co_return fallback;
}

}  // namespace Features::Farm
