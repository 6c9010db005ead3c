/*
 * Answers requests for mocked features from local files and hands the rest to the real services. A
 * mocked answer to an asset query lists addresses with a prefix of its own; when one of these is
 * requested later, the prefix leads it to the file in the root folder. Both steps raise an event
 * once their answer is ready.
 */
#include "assets/features/AssetServiceHttpServiceDecoratorWithMockSupport.h"

#include <ranges>

#include "assets/manager/AssetKeys.h"
#include "assets/manager/AssetsServiceAssetProvider.h"
#include "base/Files.h"
#include "base/Log.h"

namespace Common::AssetService {

using MockingDecorator = AssetServiceHttpServiceDecoratorWithMockSupport;

// Links the two steps: MockAssets writes it and MockDownload recognises it, so both must use the
// same text.
static const std::string kMockedUrlPrefix = "mocked://";

// Collects the ids in order and without repeats, across several assetIds parameters too: "a,b,a"
// gives a and b.
static std::vector<std::string> AskedAssetIds(const std::string& url) {
  std::vector<std::string> ids;
  for (auto& [name, value] : Assets::ReadQuery(url)) {
    if (name != "assetIds") continue;
    for (auto piece : value | std::views::split(',')) {
      std::string id(piece.begin(), piece.end());
      if (!std::ranges::count(ids, id)) ids.push_back(id);
    }
  }
  return ids;
}

std::optional<Http::HttpResponse> MockingDecorator::MockAssets(const std::string& url) const {
  auto ids = AskedAssetIds(url);
  // The first setup whose name is contained in one of the ids wins, so the order of the setups
  // decides when several fit.
  auto mock = std::ranges::find_if(_mockSetups, [&](auto& setup) {
    return std::ranges::any_of(ids, [&](auto& id) { return id.contains(setup->FeatureAssetName); });
  });
  if (mock == _mockSetups.end()) return std::nullopt;

  std::vector<Assets::AssetDto> assets;
  // Each id of the request is answered with the bundles of that one setup.
  for (auto& id : ids) {
    auto& items = assets.emplace_back(id).data;
    for (auto& [bundle, file] : (*mock)->Bundles) {
      // The override changes only the file; the bundle keeps its own name.
      auto& served = _overrideAssetServiceResponseUrl.empty() ? file : _overrideAssetServiceResponseUrl;
      items.push_back({bundle, Assets::ContentType::Resource, {ToJson(kMockedUrlPrefix + served)}, {}});
    }
  }
  Http::HttpResponse response{_statusCodeService, {}, ToJson(assets)};
  GetLogger<MockingDecorator>()->Information("Mocked request to asset service: " + url + " dto: " + response.Content);
  MockedAssetServiceRequestComplete();
  return response;
}

std::optional<Http::HttpResponse> MockingDecorator::MockDownload(const std::string& url) const {
  // The bare prefix names no file and is passed on like a foreign address.
  if (!url.starts_with(kMockedUrlPrefix) || url == kMockedUrlPrefix) return std::nullopt;
  auto name = url.substr(kMockedUrlPrefix.size());
  GetLogger<MockingDecorator>()->Information("Mocked request to cdn: " + name);
  // A name with ".." is not read and ends in the same error as a missing file.
  auto bytes = name.contains("..") ? std::nullopt : Files::Read(_rootFolder + "/" + name);
  if (!bytes) throw Error("There is no mock file " + name + " in " + _rootFolder + ".");
  MockedCdnRequestComplete();
  return Http::HttpResponse{_statusCodeCdn, {{"Content-Length", {std::to_string(bytes->size())}}}, *bytes};
}

Task<Http::HttpResponse> MockingDecorator::SendRequestAsync(Http::HttpRequest request, CancellationToken token) {
  // WantsText separates the two kinds: text requests are asset queries and use the authorized
  // service, the others are file downloads.
  if (auto mocked = request.WantsText ? MockAssets(request.Url) : MockDownload(request.Url)) co_return *mocked;
  auto service = request.WantsText ? _authorizedHttpService : _httpService;
  co_return co_await service->SendRequestAsync(std::move(request), token);
}

}  // namespace Common::AssetService
