#pragma once
#include "common/session/Session.h"
#include "net/http/ApiServiceBase.h"
#include "store/offers/clients/OfferRecords.h"

namespace Zeb::PersonalOffers {

/// The client of the offers service.
class PersonalOffersClient : public Http::ApiServiceBase {
 public:
  /// None asks for all types.
  using OfferTypes = std::optional<std::vector<std::optional<std::int32_t>>>;

  PersonalOffersClient(Ref<Common::ServerSideInfo> server, Http::AuthorizedHttpService http)
      : ApiServiceBase(server->SelectedBaseUrl + "OffersService/public/v3", std::move(http)) {}

  Task<> CancelTakeOrLeaveOfferAsync(std::string offerId, CancellationToken token);
  Task<std::vector<OfferInfo>> GetActiveOffersAsync(const OfferTypes& offerTypes, CancellationToken token);
  Task<std::optional<std::int32_t>> IncrementImpressionCountAsync(std::string offerId, CancellationToken token);
  Task<std::optional<bool>> IsTriggerOnCooldownAsync(std::int32_t triggerId, CancellationToken token);
  /// Opens the transaction of an option, and gives its ticket.
  Task<std::optional<std::int64_t>> PurchaseAsync(std::string offerId, std::int64_t attributeId,
                                                  std::optional<std::int32_t> transactionSourceTypeId,
                                                  CancellationToken token);
  Task<std::optional<OfferInfo>> TriggerInstantOfferAsync(std::int64_t templateId, CancellationToken token);
  Task<std::vector<OfferInfo>> TriggerOffersAsync(std::int32_t triggerId, std::string_view triggerParam,
                                                  const OfferTypes& offerTypes,
                                                  std::optional<std::int32_t> activeOffersTriggerLimit,
                                                  CancellationToken token);

 private:
  void CheckStatus(const Http::HttpResponse& response) const override;
  Task<std::vector<OfferInfo>> AskForOffers(Http::HttpMethod method, std::string path, CancellationToken token);
};

}  // namespace Zeb::PersonalOffers
