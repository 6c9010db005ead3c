#pragma once
#include "common/session/Session.h"
#include "events/album/clients/CollectiblesRecords.h"
#include "net/http/ApiRefusal.h"

// The clients of the collectibles services.

namespace Zeb::Collectibles {

using CollectiblesErrorResponse = Http::ApiErrorRecord;  ///< the code is a number as text

class CollectiblesApiException : public Http::ApiRefusalException {
  using ApiRefusalException::ApiRefusalException;
};
class CollectiblesEntityNotFoundException : public CollectiblesApiException {
  using CollectiblesApiException::CollectiblesApiException;
};
class MissingOrInvalidRequestParametersException : public CollectiblesApiException {
  using CollectiblesApiException::CollectiblesApiException;
};
class NoValidRequestArgumentException : public CollectiblesApiException {
  using CollectiblesApiException::CollectiblesApiException;
};

class CollectiblesApiBase : public Http::ApiServiceBase {
 protected:
  /// Each service has its own numbers for the same refusals.
  struct ErrorCodes {
    std::string_view EntityNotFound, MissingOrInvalidRequestParameters, NoValidRequestArgument;
  };
  CollectiblesApiBase(const Common::ServerSideInfo& server, Ref<Http::IHttpService> http, ErrorCodes codes)
      : ApiServiceBase(server.SelectedBaseUrl, std::move(http)), _codes(codes) {}

  /// Without a result every status below 201 is a success, with one only 200.
  template <class T>
  Task<T> Call(std::string methodName, Http::HttpRequest request, CancellationToken token) {
    auto response = co_await GetAcceptedResponse(std::move(request), std::move(token));
    ValidateResponse(response, methodName);
    if constexpr (!std::is_void_v<T>) {
      ApiServiceBase::CheckStatus(response);
      co_return ParseStringResponse<T>(response);
    }
  }

 private:
  void CheckStatus(const Http::HttpResponse&) const final {}
  void ValidateResponse(const Http::HttpResponse& response, const std::string& methodName) const;

  ErrorCodes _codes;
};

/// What the player has collected. An answer without content gives none.
class CollectiblesStateService : public CollectiblesApiBase {
 public:
  CollectiblesStateService(Ref<Common::ServerSideInfo> server, Http::AuthorizedHttpService http)
      : CollectiblesApiBase(*server, std::move(http), {"4040", "4104", "4102"}) {}

  Task<std::optional<BriefCollectiblesResponse>> GetBriefAsync(CancellationToken token);
  Task<std::optional<UserFullCollectible>> GetFullAsync(std::string collectibleId, CancellationToken token);
  /// Tells which items the player has seen.
  Task<> PostAsync(PostViewsRequest body, CancellationToken token);
};

/// What packs and loot boxes hold.
class CollectiblesRewardService : public CollectiblesApiBase {
 public:
  using Ids = std::vector<std::string>;
  CollectiblesRewardService(Ref<Common::ServerSideInfo> server, Http::AuthorizedHttpService http)
      : CollectiblesApiBase(*server, std::move(http), {"4105", "4104", "4102"}) {}

  Task<std::optional<PublicPacksResponse>> GetPacksAsync(Ids packIds, CancellationToken token);
  Task<std::optional<PublicLootBoxesResponse>> GetLootBoxesAsync(Ids lootBoxIds, CancellationToken token);
  Task<std::optional<PublicPacksResponse>> GetPacksByConfigIdsAsync(Ids configIds, CancellationToken token);
  Task<std::optional<PublicLootBoxesResponse>> GetLootBoxesByConfigIdsAsync(Ids configIds, CancellationToken token);

 private:
  Http::HttpRequest RequestOf(std::string_view path, const Ids& ids) const;
};

/// Which events are rewarded with collectibles, by the types of the events.
class CollectiblesRewardRulesService : public CollectiblesApiBase {
 public:
  CollectiblesRewardRulesService(Ref<Common::ServerSideInfo> server, Http::AuthorizedHttpService http)
      : CollectiblesApiBase(*server, std::move(http), {"4040", "41049", "41029"}) {}

  Task<std::optional<PublicRewardRulesResponse>> GetAsync(std::vector<std::string> triggerTypes,
                                                          CancellationToken token);
};

}  // namespace Zeb::Collectibles
