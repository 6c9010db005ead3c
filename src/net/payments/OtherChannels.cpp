/*
 * Calls the services of two further payment channels. The first inherits its transaction update
 * and adds a request for a token, whose answer is unwrapped from an envelope and checked before it
 * is handed out. The second reads its answers directly into the result types, and sends its update
 * as a JSON body.
 */
#include "net/payments/OtherChannels.h"

#include "net/payments/PaymentsServicesConfiguration.h"

namespace Zeb::Payments {

namespace {

struct VodraTokenResponseResultDto {
  // Optional, so that a token that is absent can be told from an empty one.
  std::optional<std::string> AuthToken;
  static void Describe(Fields<VodraTokenResponseResultDto>& f) {
    f("authToken", &VodraTokenResponseResultDto::AuthToken);
  }
};

struct VodraTokenResponseDto {
  VodraTokenResponseResultDto Result;
  static void Describe(Fields<VodraTokenResponseDto>& f) { f("result", &VodraTokenResponseDto::Result); }
};

}  // namespace

EPaymentsApiService::EPaymentsApiService(const std::string& gatewayUrl, Ref<Http::IHttpService> http)
    : UpdateTransactionApiService(gatewayUrl, PaymentsServicesConfiguration::VodraUpdateTransactionApiServicePath,
                                  std::move(http)),
      _tokenUrl(Http::UriUtil::Combine(gatewayUrl, "epayments-api/public/vodra-token")) {}

Task<VodraToken> EPaymentsApiService::GetVodraTokenAsync(CancellationToken token) {
  auto response = co_await GetAcceptedResponse({Http::HttpMethod::Post, _tokenUrl}, std::move(token));
  auto authToken = ParseStringResponse<VodraTokenResponseDto>(response).Result.AuthToken;
  // A result that is null ends here as well, since it leaves the token unset. The exception
  // carries the response, so a caller can still look at it.
  if (!authToken) throw Http::InvalidApiResponseException(response, "Invalid response Data");
  co_return VodraToken{*authToken};
}

void WindowsAccessToken::Describe(Fields<WindowsAccessToken>& f) { f("accessToken", &WindowsAccessToken::AccessToken); }

void WindowsUpdateTransactionParameters::Describe(Fields<WindowsUpdateTransactionParameters>& f) {
  using T = WindowsUpdateTransactionParameters;
  f("storeIdKey", &T::StoreIdKey);
  f("purchaseApiStoreIdKey", &T::PurchaseApiStoreIdKey);
  // A missing ticket is still written, as null, unlike in a query, where it would be left out.
  f("transactionTicket", &T::TransactionTicket);
  f("productStoreId", &T::ProductStoreId);
}

Task<WindowsAccessToken> WindowsPaymentsApiService::GetAccessTokenAsync(CancellationToken token) {
  return Get<WindowsAccessToken>(CompleteUrl("windows-payments/public/access-token"), std::move(token));
}

Task<TransactionStatus> WindowsPaymentsApiService::UpdateTransactionAsync(
    const WindowsUpdateTransactionParameters& parameters, CancellationToken token) {
  // The version travels in the query, apart from the parameters in the body.
  auto url = Http::UriQueryBuilder(CompleteUrl("windows-payments/public/transaction/update"))
                 .AppendArgument("apiVersion", PaymentsServicesConfiguration::ApiVersion)
                 .Build();
  return Post<TransactionStatus>(url, parameters, std::move(token));
}

}  // namespace Zeb::Payments
