#include "store/offers/clients/PersonalOffersClient.h"

namespace Zeb::PersonalOffers {

using Http::HttpMethod;
using Http::UriUtil::Encode;

static std::string QueryOf(const std::vector<std::optional<std::int32_t>>& offerTypes) {
  std::string query = "offerTypes=";
  for (const char* separator = ""; auto& type : offerTypes) {
    query += std::exchange(separator, "&offerTypes=") + (type ? std::to_string(*type) : "");
  }
  return query;
}

void PersonalOffersClient::CheckStatus(const Http::HttpResponse& response) const {
  if (response.StatusCode != 201 && response.StatusCode != 204) ApiServiceBase::CheckStatus(response);
}

Task<std::vector<OfferInfo>> PersonalOffersClient::AskForOffers(HttpMethod method, std::string path,
                                                                CancellationToken token) {
  auto offers = co_await Send<std::optional<std::vector<OfferInfo>>>({method, CompleteUrl(path)}, std::move(token));
  co_return offers.value_or(std::vector<OfferInfo>());
}

Task<> PersonalOffersClient::CancelTakeOrLeaveOfferAsync(std::string offerId, CancellationToken token) {
  Require(offerId, "offerId", "CancelTakeOrLeaveOffer2");
  auto url = CompleteUrl("cancelTakeOrLeaveOffer/" + Encode(offerId));
  auto response = co_await GetAcceptedResponse({HttpMethod::Post, url}, std::move(token));
  ApiServiceBase::CheckStatus(response);
}

Task<std::vector<OfferInfo>> PersonalOffersClient::GetActiveOffersAsync(const OfferTypes& offerTypes,
                                                                        CancellationToken token) {
  return AskForOffers(HttpMethod::Get, "activeOffers?" + (offerTypes ? QueryOf(*offerTypes) : ""), std::move(token));
}

Task<std::optional<std::int32_t>> PersonalOffersClient::IncrementImpressionCountAsync(std::string offerId,
                                                                                      CancellationToken token) {
  Require(offerId, "offerId", "IncrementImpressionCount");
  auto url = CompleteUrl("incrementImpressionCount/" + Encode(offerId));
  co_return co_await Send<std::optional<std::int32_t>>({HttpMethod::Put, url}, std::move(token));
}

Task<std::optional<bool>> PersonalOffersClient::IsTriggerOnCooldownAsync(std::int32_t triggerId,
                                                                         CancellationToken token) {
  return Get<std::optional<bool>>(CompleteUrl("isTriggerOnCooldown?triggerId=" + std::to_string(triggerId)),
                                  std::move(token));
}

Task<std::optional<std::int64_t>> PersonalOffersClient::PurchaseAsync(
    std::string offerId, std::int64_t attributeId, std::optional<std::int32_t> transactionSourceTypeId,
    CancellationToken token) {
  Require(offerId, "offerId", "Purchase2");
  auto url = Http::UriQueryBuilder(CompleteUrl("purchase"))
                 .AppendArgument("offerId", offerId)
                 .AppendArgument("attributeId", attributeId)
                 .AppendArgument("transactionSourceTypeId", transactionSourceTypeId)
                 .Build();
  co_return co_await Send<std::optional<std::int64_t>>({HttpMethod::Post, url}, std::move(token));
}

Task<std::optional<OfferInfo>> PersonalOffersClient::TriggerInstantOfferAsync(std::int64_t templateId,
                                                                              CancellationToken token) {
  return Send<std::optional<OfferInfo>>(
      {HttpMethod::Post, CompleteUrl("triggerInstantOffer/" + std::to_string(templateId))}, std::move(token));
}

Task<std::vector<OfferInfo>> PersonalOffersClient::TriggerOffersAsync(
    std::int32_t triggerId, std::string_view triggerParam, const OfferTypes& offerTypes,
    std::optional<std::int32_t> activeOffersTriggerLimit, CancellationToken token) {
  auto path = "trigger/" + std::to_string(triggerId) + "?";
  if (!triggerParam.empty()) path += "triggerParam=" + Encode(triggerParam);
  if (offerTypes) path += "&" + QueryOf(*offerTypes);
  if (activeOffersTriggerLimit) path += "&activeOffersTriggerLimit=" + std::to_string(*activeOffersTriggerLimit);
  return AskForOffers(HttpMethod::Post, std::move(path), std::move(token));
}

}  // namespace Zeb::PersonalOffers
