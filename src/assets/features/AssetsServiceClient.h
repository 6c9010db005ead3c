/*
 * Declares the clients of the assets service. The base class makes the request, and its two
 * subclasses differ only in the path they hand to it.
 */
#pragma once

#include "assets/manager/AssetsServiceAssetProvider.h"
#include "net/http/ApiServiceBase.h"

namespace Common::AssetService {

class AssetsServiceBase : public Http::ApiServiceBase, public Assets::IAssetsService {
 public:
  Task<std::vector<Assets::AssetDto>> GetAssetsAsync(std::vector<std::string> assetIds,
                                                     Assets::AssetsServiceAssetProviderOptions options,
                                                     CancellationToken token) override;

 protected:
  // Protected, so that a client is made through a subclass that fixes the path.
  AssetsServiceBase(std::string baseUrl, Ref<Http::IHttpService> http, std::string servicePath)
      : ApiServiceBase(std::move(baseUrl), std::move(http)), _servicePath(std::move(servicePath)) {}

 private:
  // Completed to a full URL by CompleteUrl on each request.
  std::string _servicePath;
};

// The installer gives this client the authorized HTTP service.
class AssetsServiceClient : public AssetsServiceBase {
 public:
  AssetsServiceClient(std::string baseUrl, Ref<Http::IHttpService> http)
      : AssetsServiceBase(std::move(baseUrl), std::move(http), "/assets-service/public/assets/") {}
};

// Sends the same query as AssetsServiceClient to the path that needs no authentication.
class NotAuthorizedAssetsService : public AssetsServiceBase {
 public:
  NotAuthorizedAssetsService(std::string baseUrl, Ref<Http::IHttpService> http)
      : AssetsServiceBase(std::move(baseUrl), std::move(http), "/assets-service/public/non-authenticated/assets/") {}
};

}  // namespace Common::AssetService
