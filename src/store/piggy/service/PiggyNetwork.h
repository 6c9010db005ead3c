#pragma once
#include "common/data/JsonData.h"
#include "net/http/INetworkHttpClient.h"

// What goes between the client and the piggy bank's service. Times are Unix milliseconds.

namespace Features::Piggy {

/// A pushed balance.
struct PiggyMessageData : Common::JsonData {
  std::int64_t StartTimestamp = 0, EndTimestamp = 0;
  std::int32_t Balance = 0;
  bool IsCapReached = false;
  std::optional<std::string> AppearanceId;
  static void Describe(Fields<PiggyMessageData>& f);
};

struct PiggyFreemiumStatus {
  bool Available = false;
  static void Describe(Fields<PiggyFreemiumStatus>& f);
};

struct PiggyStatusResponse : PiggyMessageData {
  bool HadActive = false;
  std::int32_t PaymentPageTypeId = 0;
  std::optional<PiggyFreemiumStatus> FreemiumStatus;
  bool IsValid() const { return FreemiumStatus.has_value(); }
  static void Describe(Fields<PiggyStatusResponse>& f);
};

struct PiggyPromotionResponse : Common::JsonData {
  std::string AssetBannerId;
  bool IsGoodDeal = false;
  static void Describe(Fields<PiggyPromotionResponse>& f);
};

struct PiggyFreemiumCollectResponse : Common::JsonData {
  std::int64_t CreditAmount = 0;
  static void Describe(Fields<PiggyFreemiumCollectResponse>& f);
};

struct PiggyCalculateBalanceRequest {
  std::string LevelEndedId;
  std::int32_t Level = 0;
  std::int64_t Payout = 0;
  std::int32_t Mode = 0;
  static void Describe(Fields<PiggyCalculateBalanceRequest>& f);
};

struct PiggyCalculateBalanceResponse : Common::JsonData {
  std::int32_t Balance = 0;
  static void Describe(Fields<PiggyCalculateBalanceResponse>& f);
};

namespace PiggyServiceErrorCode {
inline constexpr std::int32_t ConfigurationIsMissing = 101;  ///< there is no promotion
}

class PiggyStatusNetworkModule : public Http::NetworkModuleBase {
 public:
  PiggyStatusNetworkModule(Ref<Http::INetworkHttpClient> client, Ref<Common::ServerSideInfo> server)
      : NetworkModuleBase(std::move(client), server, "brm-piggy-bank-service/public/v1") {}

  auto GetStatus(CancellationToken token) { return Get<PiggyStatusResponse>("piggy", token); }
  auto CalculateBalance(PiggyCalculateBalanceRequest request, CancellationToken token) {
    return Post<PiggyCalculateBalanceResponse>("piggy/new-balance", std::move(request), token);
  }
  auto GetPromotionDetails(CancellationToken token) { return Get<PiggyPromotionResponse>("piggy/promotion", token); }
  auto CollectFreemium(CancellationToken token) {
    return Post<PiggyFreemiumCollectResponse>("freemium/collect", token);
  }
};

}  // namespace Features::Piggy
