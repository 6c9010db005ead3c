#pragma once
#include "net/payments/TransactionServices.h"

// The payment channels of the services platform beside the mobile stores. This game sells through neither.
namespace Zeb::Payments {

struct VodraToken {
  std::string AuthToken;
};

class EPaymentsApiService : public UpdateTransactionApiService {
 public:
  EPaymentsApiService(const std::string& gatewayUrl, Ref<Http::IHttpService> http);
  /// The token opens the channel's own payment page.
  Task<VodraToken> GetVodraTokenAsync(CancellationToken token);

 private:
  std::string _tokenUrl;
};

struct WindowsAccessToken {
  std::string AccessToken;
  static void Describe(Fields<WindowsAccessToken>& f);
};

struct WindowsUpdateTransactionParameters {
  std::string StoreIdKey, PurchaseApiStoreIdKey;
  std::optional<std::int64_t> TransactionTicket;
  std::string ProductStoreId;
  static void Describe(Fields<WindowsUpdateTransactionParameters>& f);
};

class WindowsPaymentsApiService : public Http::ApiServiceBase {
 public:
  WindowsPaymentsApiService(std::string gatewayUrl, Ref<Http::IHttpService> http)
      : ApiServiceBase(std::move(gatewayUrl), std::move(http)) {}

  Task<WindowsAccessToken> GetAccessTokenAsync(CancellationToken token);
  /// This service answers without an envelope.
  Task<TransactionStatus> UpdateTransactionAsync(const WindowsUpdateTransactionParameters& parameters,
                                                 CancellationToken token);
};

}  // namespace Zeb::Payments
