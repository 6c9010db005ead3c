#pragma once
#include "common/player/records/DecoRecords.h"
#include "common/player/repositories/StoredRecordRepository.h"
#include "farm/deco/api/DecoStoreProgress.h"
#include "net/http/NetworkPackage.h"

// What goes to the deco store's service, and what the device keeps. The state itself is
// Common::DecoStoreStateResponse.

namespace Features::Deco {

struct DecoStoreClaimPrizeRequest {
  std::optional<std::int32_t> Id;  ///< none closes the ended event without a prize
  std::int32_t EventId = 0;
  static void Describe(Fields<DecoStoreClaimPrizeRequest>& f);
};
struct DecoStorePurchaseRequest {
  std::int32_t DecoId = 0;
  static void Describe(Fields<DecoStorePurchaseRequest>& f);
};

using StatePackage = Http::NetworkPackage<Http::NetworkEmptyRequest, StoreState>;
using ClaimPackage = Http::NetworkPackage<DecoStoreClaimPrizeRequest, Http::NetworkEmptyResponse>;
using PurchasePackage = Http::NetworkPackage<DecoStorePurchaseRequest, StoreState>;

namespace DecoStoreServiceErrorCodes {
inline constexpr std::int32_t TestErrorCode = -1, InvalidConfigCode = -102, InvalidItemCode = -103,
                              LowBalanceCode = -104, PurchaseForbiddenCode = -105, BonusAlreadyCollectedCode = -106;
}

// ---- items that the server granted at the event's end

enum class DecoCouponAutoClaimStatus { Pending, Claimed };
struct DecoCouponAutoClaimData : Common::JsonData {
  std::int32_t DecoId = 0;
  DecoCouponAutoClaimStatus Status{};
  static void Describe(Fields<DecoCouponAutoClaimData>& f);
};
/// What the server granted at one event's end, and what of it the player has seen.
struct DecoAutoClaimInfo : Common::JsonData {
  std::int32_t EventId = 0;
  std::vector<DecoCouponAutoClaimData> Coupons;
  static void Describe(Fields<DecoAutoClaimInfo>& f);
};

// ---- prizes on their way to the player

/// A prize from before its claim until it is granted, so that a lost answer loses nothing.
struct DecoClaimedPrize : Common::JsonData {
  Common::DecoStorePendingPrizeData Prize;
  bool IsExchange = false;
  bool IsHandedOut = false;  ///< the server has said so: it needn't be asked again
  std::int32_t EventId = 0, CollectionId = 0, DecoCurrency = 0;
  std::string SourceUid;
  static void Describe(Fields<DecoClaimedPrize>& f);
};
struct DecoClaimedPrizes : Common::JsonData {
  std::vector<DecoClaimedPrize> Prizes;
  static void Describe(Fields<DecoClaimedPrizes>& f);
};

inline constexpr char kDecoCollectionKey[] = "deco-collection", kDecoAutoClaimKey[] = "deco-auto-claim",
                      kDecoClaimedPrizesKey[] = "deco-claimed-prizes";
using StoreStateRepository = Common::IRepository<StoreState>;
using DecoStoreRepository = Common::StoredRecordRepository<StoreState, kDecoCollectionKey>;
using DecoAutoClaimRepository = Common::StoredRecordRepository<DecoAutoClaimInfo, kDecoAutoClaimKey>;
using DecoClaimedPrizesRepository = Common::StoredRecordRepository<DecoClaimedPrizes, kDecoClaimedPrizesKey>;

/// The balance of the stored event; none without an event. A change of the event doesn't raise OnUpdated here.
class DecoCurrencyRepository : public Object, public Common::IRepository<Common::DecoCurrencyData> {
 public:
  explicit DecoCurrencyRepository(Ref<StoreStateRepository> state) : _state(std::move(state)) {}
  Ref<Common::DecoCurrencyData> Get() override;
  void Update(Ref<Common::DecoCurrencyData> data, Common::RepositoryUpdateReason reason) override;

 private:
  Ref<StoreStateRepository> _state;
};

}  // namespace Features::Deco
