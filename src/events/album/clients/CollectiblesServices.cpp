/*
 * Sends the requests of the collectibles clients and turns refused answers into exceptions. Each
 * public method builds its whole request first and hands it to Call with its own name, for use in
 * the exceptions. Call awaits the answer, passes it to ValidateResponse and then parses the result
 * if there is one. The public methods aren't coroutines, so they are done with their arguments
 * when they return the task. Call still uses the service after the wait, so the service must
 * outlive its tasks.
 */
#include "events/album/clients/CollectiblesServices.h"

namespace Zeb::Collectibles {

using Http::HttpMethod;

void CollectiblesApiBase::ValidateResponse(const Http::HttpResponse& response, const std::string& methodName) const {
  if (response.StatusCode < 201) return;
  std::optional<CollectiblesErrorResponse> error;
  try {
    error = Http::DtoFormatter::Deserialize<std::optional<CollectiblesErrorResponse>>(response.Content);
  } catch (const Http::DtoFormatterException&) {  // the status alone has to do
  }
  // Still empty when the body could not be parsed, so the exception carries the response alone.
  // The lines below rely on error having a value.
  if (!error) throw Http::ApiResponseException(response);
  // Codes are compared as text with the numbers of the service at hand. "4105" means not found for
  // CollectiblesRewardService, but matches nothing in CollectiblesStateService and ends in the
  // general CollectiblesApiException. That class is the base of the other three, so one handler
  // can catch them all.
  if (error->Code == _codes.EntityNotFound) throw CollectiblesEntityNotFoundException(methodName, *error, response);
  if (error->Code == _codes.MissingOrInvalidRequestParameters)
    throw MissingOrInvalidRequestParametersException(methodName, *error, response);
  if (error->Code == _codes.NoValidRequestArgument) throw NoValidRequestArgumentException(methodName, *error, response);
  throw CollectiblesApiException(methodName, *error, response);
}

/// Ids come from the server, and must not change what the path means.
static std::string Joined(const std::vector<std::string>& texts, std::string_view separator) {
  std::string joined;
  for (auto& text : texts) {
    // Compares addresses and not texts, so a repeated id still gets its separator: {"a","a"} with
    // "," gives "a,a". The separator itself is not encoded, and an empty list gives empty text.
    if (&text != &texts.front()) joined += separator;
    joined += Http::UriUtil::Encode(text);
  }
  return joined;
}

Task<std::optional<BriefCollectiblesResponse>> CollectiblesStateService::GetBriefAsync(CancellationToken token) {
  return Call<std::optional<BriefCollectiblesResponse>>(
      "GetBriefAsync", {HttpMethod::Get, CompleteUrl("/collectibles-api/public/state/v1/collectibles/brief")}, token);
}

Task<std::optional<UserFullCollectible>> CollectiblesStateService::GetFullAsync(std::string collectibleId,
                                                                                CancellationToken token) {
  // Comes before the path is built, which without an id would read "collectible//full".
  Require(collectibleId, "collectibleId", "GetFull");
  auto path = "/collectibles-api/public/state/v1/collectible/" + Http::UriUtil::Encode(collectibleId) + "/full";
  return Call<std::optional<UserFullCollectible>>("GetFullAsync", {HttpMethod::Get, CompleteUrl(path)}, token);
}

Task<> CollectiblesStateService::PostAsync(PostViewsRequest body, CancellationToken token) {
  auto url = CompleteUrl("/collectibles-api/public/state/v1/views");
  return Call<void>("PostAsync", WithJson(HttpMethod::Post, url, body), token);
}

// Path has to end in a slash, as the ids follow it directly: "pack/by-ids/" with p1 and p2 ends in
// "pack/by-ids/p1,p2".
Http::HttpRequest CollectiblesRewardService::RequestOf(std::string_view path, const Ids& ids) const {
  return {HttpMethod::Get, CompleteUrl("/collectibles-api/public/reward/v1/" + std::string(path) + Joined(ids, ","))};
}
Task<std::optional<PublicPacksResponse>> CollectiblesRewardService::GetPacksAsync(Ids packIds,
                                                                                  CancellationToken token) {
  return Call<std::optional<PublicPacksResponse>>("GetPacksAsync", RequestOf("pack/by-ids/", packIds), token);
}
Task<std::optional<PublicLootBoxesResponse>> CollectiblesRewardService::GetLootBoxesAsync(Ids lootBoxIds,
                                                                                          CancellationToken token) {
  return Call<std::optional<PublicLootBoxesResponse>>("GetLootBoxesAsync", RequestOf("loot-box/by-ids/", lootBoxIds),
                                                      token);
}
Task<std::optional<PublicPacksResponse>> CollectiblesRewardService::GetPacksByConfigIdsAsync(Ids configIds,
                                                                                             CancellationToken token) {
  // The routes are easily mixed up: "pack/ids/" takes config ids, "pack/by-ids/" takes pack ids.
  return Call<std::optional<PublicPacksResponse>>("GetPacksByConfigIdsAsync", RequestOf("pack/ids/", configIds), token);
}
Task<std::optional<PublicLootBoxesResponse>> CollectiblesRewardService::GetLootBoxesByConfigIdsAsync(
    Ids configIds, CancellationToken token) {
  return Call<std::optional<PublicLootBoxesResponse>>("GetLootBoxesByConfigIdsAsync",
                                                      RequestOf("loot-box/ids/", configIds), token);
}

Task<std::optional<PublicRewardRulesResponse>> CollectiblesRewardRulesService::GetAsync(
    std::vector<std::string> triggerTypes, CancellationToken token) {
  // The key is repeated for each type, and the first one is written here because Joined puts
  // separators only between texts: a and b give "?triggerTypes=a&triggerTypes=b".
  auto path = "/collectibles-api/public/reward-rules?triggerTypes=" + Joined(triggerTypes, "&triggerTypes=");
  return Call<std::optional<PublicRewardRulesResponse>>("GetAsync", {HttpMethod::Get, CompleteUrl(path)}, token);
}

}  // namespace Zeb::Collectibles
