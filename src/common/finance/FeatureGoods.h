/*
 * Declares the processors that pay and grant the goods of these features, and the small interfaces
 * through which they reach the features. Gems, deco currency, dice and narrative energy derive
 * from CountedGoods and fill in how a balance is read, changed and reported. Decorations, coupons
 * and the harvest multiplier implement ISkuProcessor directly, as they are states or fractions
 * rather than counts. A processor names its kind in Kinds, holds no balance of its own and reads
 * it anew from the shared repository or interface, so changes made elsewhere are seen.
 */
#pragma once
#include "base/Container.h"
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IGameEventStream.h"
#include "common/finance/SkuProcessor.h"
#include "common/player/records/DecoRecords.h"
#include "common/player/records/DiceRecords.h"
#include "common/player/records/FarmRecords.h"
#include "common/player/repositories/IRepository.h"

// Goods whose balances live features keep: the farm, the deco store, the dice quest, the narrative, the daily harvest.
// Each feature binds its repositories; without a running event there is nothing to grant.

namespace Common {

// ---- what the features offer for it

class IFarmAlerts {
 public:
  virtual ~IFarmAlerts() = default;
  /// Gems came while no season takes them.
  virtual void SendGemsAccumulationFarmInactive(const std::string& sourceType) = 0;
};
// The narrative's energy as the finance code needs it. The cap is not enforced through this
// interface's users in Add; NarrativeFinanceProcessor::Grant compares balance and cap beforehand.
class INarrativeEnergy {
 public:
  virtual ~INarrativeEnergy() = default;
  virtual std::int32_t EnergyBalance() const = 0;
  virtual std::int32_t EnergyCap() const = 0;
  // Takes a difference, not a new balance.
  virtual void AddEnergy(std::int32_t change) = 0;
};
// The stored multiplier of the daily harvest. Both fields start at -1, which stands for "none" and
// is not a number to reckon with: whoever adds to Multiplier must first raise it to 0.
// LastUsedTime goes back to EmptyTime when a multiplier is granted.
struct FarmHarvestMultiplierData {
  static constexpr double EmptyTime = -1, EmptyMultiplier = -1;
  double Multiplier = EmptyMultiplier, LastUsedTime = EmptyTime;
};
// Lets a granted multiplier open the daily harvest without the finance code knowing how readiness
// is kept.
class IHarvestReadiness {
 public:
  virtual ~IHarvestReadiness() = default;
  /// The daily harvest can be collected at once.
  virtual void SetHarvestReady() = 0;
};

/// Sends the events by which the services count these goods.
class GoodsAnalytics : public Object {
 public:
  GoodsAnalytics(Lazy<IGameEventStream> stream, Lazy<CommonEventFactory> events)
      : _stream(std::move(stream)), _events(std::move(events)) {}
  // Create only makes the event; the caller adds its fields and passes it to Send, without which
  // nothing goes out.
  EventStream::Event Create(const std::string& name) const { return _events->Create(name); }
  // The event is moved on, so one event serves for one sending.
  void Send(EventStream::Event event) const { _stream->SendAuthorized(std::move(event)); }

 private:
  Lazy<IGameEventStream> _stream;
  Lazy<CommonEventFactory> _events;
};

// ---- the goods

/// The farm's server takes the gems that are paid; here they are only added.
class GemsFinanceProcessor : public CountedGoods {
 public:
  // The season decides whether granted gems are reported as an event or raise an alert; it may be
  // absent, while the gems' record is read without a check.
  struct Needs {
    Ref<IRepository<GemsData>> Gems;
    Ref<IRepository<FarmSeasonProgressResponse>> Season;
    Ref<IFarmAlerts> Alerts;
    Ref<GoodsAnalytics> Analytics;
  };
  explicit GemsFinanceProcessor(Needs needs) : _use(std::move(needs)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::Gems}; }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;

 protected:
  // Expects the gems' record to exist, unlike the deco currency and the dice, whose missing record
  // counts as 0.
  std::int64_t Balance(RewardSkuId) const override { return _use.Gems->Get()->Gems; }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
  void ReportGranted(std::int32_t amount, const SkuChangeInfo& info) override;

 private:
  Needs _use;
};

// The deco store's currency. Pay and Grant are overridden only to refuse when there is no record;
// past that check the work is done by CountedGoods, which the protected methods serve.
class DecoCurrencyFinanceProcessor : public CountedGoods {
 public:
  DecoCurrencyFinanceProcessor(Ref<IRepository<DecoCurrencyData>> currency, Ref<GoodsAnalytics> analytics)
      : _currency(std::move(currency)), _analytics(std::move(analytics)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::DecoCurrency}; }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  // Changes the balance through the repository; a negative change lowers it. The record has to
  // exist, which Pay and Grant make sure of.
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
  void ReportGranted(std::int32_t amount, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<DecoCurrencyData>> _currency;
  Ref<GoodsAnalytics> _analytics;
};

// Dice of the dice quest, guarded like the deco currency: without a record the balance is 0 and
// both paying and granting give an empty result.
class DiceFinanceProcessor : public CountedGoods {
 public:
  DiceFinanceProcessor(Ref<IRepository<UserDiceState>> dice, Ref<GoodsAnalytics> analytics)
      : _dice(std::move(dice)), _analytics(std::move(analytics)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::DiceQuestDice}; }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  // Looks at the source in info too, as the repository is told whether a cheat caused the update.
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
  void ReportGranted(std::int32_t amount, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<UserDiceState>> _dice;
  Ref<GoodsAnalytics> _analytics;
};

/// Never more than the narrative's cap.
class NarrativeFinanceProcessor : public CountedGoods {
 public:
  explicit NarrativeFinanceProcessor(Ref<INarrativeEnergy> energy) : _energy(std::move(energy)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::NarrativeEnergy}; }
  // May replace the reward by a smaller one, so callers should read the amount from the reference
  // after the call, not before.
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 protected:
  std::int64_t Balance(RewardSkuId) const override { return _energy->EnergyBalance(); }
  void Add(RewardSkuId, std::int64_t change, const SkuChangeInfo&) override {
    // The cast cuts change to 32 bits without a limit of its own, so it has to fit already; a
    // grant is held to the room below the cap before it gets here.
    _energy->AddEnergy(std::int32_t(change));
  }

 private:
  Ref<INarrativeEnergy> _energy;
};

/// Decorations can be won for the farm's season, not bought.
class DecoItemFinanceProcessor : public Object, public ISkuProcessor {
 public:
  DecoItemFinanceProcessor(Ref<IRepository<FarmSeasonProgressResponse>> season, Ref<GoodsAnalytics> analytics)
      : _season(std::move(season)), _analytics(std::move(analytics)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::DecoItem}; }
  // Answers by the decoration's state, not by an amount, and says nothing about Pay, which gives
  // an empty result in any case.
  bool IsEnough(const IPrice& price) const override;
  std::optional<std::string> Pay(const IPrice&, const SkuChangeInfo&) override { return std::nullopt; }
  // Needs a season whose number matches the decoration's identifier; marks the decoration as
  // claimed and adds it to the season if necessary.
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<FarmSeasonProgressResponse>> _season;
  Ref<GoodsAnalytics> _analytics;
};

/// A coupon makes an item of the deco store claimable.
class DecoCouponFinanceProcessor : public Object, public ISkuProcessor {
 public:
  DecoCouponFinanceProcessor(Ref<IRepository<DecoStoreStateResponse>> store, Ref<GoodsAnalytics> analytics)
      : _store(std::move(store)), _analytics(std::move(analytics)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::DecoCoupon}; }
  // True while the item named by the price is in the state InMetaEvent; false without a store or
  // item.
  bool IsEnough(const IPrice& price) const override;
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  // Refuses with an empty result when the store or the item is absent. The coupon itself is not
  // kept anywhere: its whole effect is the item's new state.
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<DecoStoreStateResponse>> _store;
  Ref<GoodsAnalytics> _analytics;
};

// A fraction rather than a count, hence not derived from CountedGoods. Pay and Grant both go
// through the private Add, with a negative or a positive change.
class FarmHarvestMultiplierFinanceProcessor : public Object, public ISkuProcessor {
 public:
  FarmHarvestMultiplierFinanceProcessor(Ref<IRepository<FarmHarvestMultiplierData>> multiplier,
                                        Ref<IHarvestReadiness> harvest)
      : _multiplier(std::move(multiplier)), _harvest(std::move(harvest)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::FarmHarvestMultiplier}; }
  // A payment is never turned down for want of balance, since Add stops at 0: paying 3 out of 2
  // leaves 0.
  bool IsEnough(const IPrice&) const override { return true; }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 private:
  // The one place where the stored multiplier is changed; a positive change also resets the time
  // of last use and readies the harvest.
  void Add(double change);
  Ref<IRepository<FarmHarvestMultiplierData>> _multiplier;
  Ref<IHarvestReadiness> _harvest;
};

}  // namespace Common
