#pragma once

#include "assets/features/FeatureSetup.h"
#include "base/Event.h"
#include "net/http/HttpService.h"

namespace Common::AssetService {

/// For development: answers for the mocked features in place of the assets service and of its files. It stands for
/// both HTTP services of the asset manager; what isn't mocked goes on to them.
class AssetServiceHttpServiceDecoratorWithMockSupport : public Object, public Http::IHttpService {
 public:
  AssetServiceHttpServiceDecoratorWithMockSupport(Ref<IHttpService> http, Ref<IHttpService> authorizedHttp,
                                                  std::vector<Ref<FeatureAssetMockSetup>> mockSetups,
                                                  std::string bundlesPath)
      : _httpService(std::move(http)),
        _authorizedHttpService(std::move(authorizedHttp)),
        _mockSetups(std::move(mockSetups)),
        _rootFolder(std::move(bundlesPath)) {}

  Event<> MockedAssetServiceRequestComplete, MockedCdnRequestComplete;

  Task<Http::HttpResponse> SendRequestAsync(Http::HttpRequest request, CancellationToken token) override;
  void SetResponseStatusCode(int service, int cdn) {
    _statusCodeService = service;
    _statusCodeCdn = cdn;
  }
  /// Every mocked bundle is this file from now on.
  void OverrideAssetServiceResponseUrl(std::string file) { _overrideAssetServiceResponseUrl = std::move(file); }

 private:
  std::optional<Http::HttpResponse> MockAssets(const std::string& url) const;
  std::optional<Http::HttpResponse> MockDownload(const std::string& url) const;

  Ref<IHttpService> _httpService, _authorizedHttpService;
  std::vector<Ref<FeatureAssetMockSetup>> _mockSetups;
  std::string _rootFolder, _overrideAssetServiceResponseUrl;
  int _statusCodeService = 200, _statusCodeCdn = 200;
};

}  // namespace Common::AssetService
