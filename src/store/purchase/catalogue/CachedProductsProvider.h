#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/player/storage/DataProvider.h"
#include "map/level-start/api/ICostOptionProvider.h"
#include "map/level-start/api/LevelCostRecords.h"
#include "store/purchase/api/PaymentRecords.h"

namespace Features::Payments {

/// A payment page as the client sees it.
struct PaymentPageDescription {
  Payments::ShopProducts ShopProducts;
  AdditionalDataDto AdditionalData;
  std::int32_t PageId = 0;
  ShopProductsGroupType GroupType = ShopProductsGroupType::UNDEFINED;
  static void Describe(Fields<PaymentPageDescription>& f);
};

/// What the shop sells while the payment service gives nothing. Other groups have no such products. They are bought
/// without a transaction on the server.
class CachedProductsProvider : public Object {
 public:
  struct Needs {
    Named<Common::IDataProvider, Common::DataProviderId::TemporaryFile> Store;
    Ref<Common::IRepository<Common::PlayerData>> Player;
    Ref<LevelCost::ICostOptionProvider<LevelCost::ShopFactorCostConfig>> ShopFactor;
  };
  explicit CachedProductsProvider(Needs needs) : _use(std::move(needs)) {}

  void Update(ShopProductsGroupType groupType, const PaymentPageDescription& page);
  /// The last page that was shown.
  PaymentPageDescription GetPaymentPageFromCache(ShopProductsGroupType groupType) const;
  /// The client's own packs, with the credits of the player's level; none while those aren't known.
  PaymentPageDescription GetLocalProducts(ShopProductsGroupType groupType) const;

 private:
  Needs _use;
};

}  // namespace Features::Payments
