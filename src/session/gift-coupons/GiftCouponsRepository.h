#pragma once
#include "base/Container.h"
#include "common/player/repositories/IStoredRecord.h"
#include "common/player/storage/DataProvider.h"
#include "session/compliance/api/IPlayerTraces.h"
#include "session/gift-coupons/CouponsApiService.h"

namespace Common::GiftCoupons {

struct GiftCouponsData {
  std::string CouponCode;                 ///< waits to be collected on the server
  std::optional<Coupon> CollectedCoupon;  ///< waits to be paid
  std::string RequestId;                  ///< the same for each try of the code
  std::string Receipt;                    ///< of the collected coupon
  static void Describe(Fields<GiftCouponsData>& f) {
    f("CouponCode", &GiftCouponsData::CouponCode);
    f("CollectedCoupon", &GiftCouponsData::CollectedCoupon);
    f("RequestId", &GiftCouponsData::RequestId);
    f("Receipt", &GiftCouponsData::Receipt);
  }
};

/// A record of the device. Each update is on the disk before it is told.
class GiftCouponsRepository : public Object,
                              public IRepository<GiftCouponsData>,
                              public IStoredRecord,
                              public Features::Compliance::IPlayerTraces {
 public:
  static constexpr auto Key = "gift_coupons";
  explicit GiftCouponsRepository(Named<IDataProvider, DataProviderId::DravPlist> store)
      : _store(std::move(store)),
        _data(std::make_shared<GiftCouponsData>(_store->Get<GiftCouponsData>(Key).value_or(GiftCouponsData()))) {}

  Ref<GiftCouponsData> Get() override { return _data; }
  void Update(Ref<GiftCouponsData> data, RepositoryUpdateReason reason) override {
    _data = std::move(data);
    _store->Set(Key, *_data);
    OnUpdated(reason);
  }
  bool IsStored() const override { return !_store->FailureOf(Key); }
  void Erase() override {
    _data = std::make_shared<GiftCouponsData>();
    _store->Remove(Key);
  }

 private:
  Ref<IDataProvider> _store;
  Ref<GiftCouponsData> _data;
};

}  // namespace Common::GiftCoupons
