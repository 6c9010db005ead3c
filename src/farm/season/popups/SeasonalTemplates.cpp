#include "farm/season/popups/SeasonalTemplates.h"

#include "base/Log.h"

namespace Features::Farm {

Task<std::string> SeasonalOr(Common::IAssetProvider& assets, std::string kind, std::string key, std::string fallback,
                             CancellationToken token) {
  try {
    if (co_await assets.GetAssetsDownloadSize(token, {key}) == 0) {
      co_await assets.LoadAsync<Engine::Node>(key, token);  // fails for an unknown key, of which no download is left
      co_return key;
    }
  } catch (const OperationCanceled&) {
    throw;
  } catch (const std::exception&) {
  }
  GetLogger("Farm")->Warning(kind + " popup " + key + " failed to load, displaying fallback popup.");
  co_return fallback;
}

}  // namespace Features::Farm
