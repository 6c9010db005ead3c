/*
 * Turns a list of asset ids and the provider's options into one GET request and returns the asset
 * descriptions that the assets service answers with.
 */
#include "assets/features/AssetsServiceClient.h"

#include "net/http/Uri.h"

namespace Common::AssetService {

Task<std::vector<Assets::AssetDto>> AssetsServiceBase::GetAssetsAsync(std::vector<std::string> assetIds,
                                                                      Assets::AssetsServiceAssetProviderOptions options,
                                                                      CancellationToken token) {
  // A request without ids is refused before any address is built or sent.
  if (assetIds.empty()) throw ArgumentError("minimum one assetId must be passed", "assetIds");
  Http::UriQueryBuilder address(CompleteUrl(_servicePath));
  // An empty language leaves the argument out altogether; the other arguments are sent each time.
  address.AppendArgument("assetIds", assetIds)
      .AppendArgument("platformId", options.PlatformId)
      .AppendArgument("resolution", options.Resolution)
      .AppendArgument("aspectRatio", options.AspectRatio)
      .AppendArgumentIf(!options.Language.empty(), "language", options.Language);
  co_return co_await Get<std::vector<Assets::AssetDto>>(address.Build(), token);
}

}  // namespace Common::AssetService
