/*
 * Lets balances that live in different player records be read, paid from and granted through one
 * common interface. Each processor names its kinds in Kinds, and the counted ones supply Balance
 * and Add as protected hooks, with which their base class works. The Balance bodies given here go
 * through the repository on each call and keep no copy, so the record stays the one place where
 * the number stands. Processors whose result depends on the moment take a time service too. The
 * lucky wheel is a state and no count, so it implements the processor interface directly.
 */
#pragma once
#include "common/finance/SkuProcessor.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/MissionRecords.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/time/ITimeService.h"

// Goods whose balances stand in the player's record.

namespace Common {

/// Credits, VIP points, free boosters and power-ups.
class FinanceProcessorWallet : public CountedGoods {
 public:
  // Static, so a kind can be tested without a wallet or a repository at hand.
  static bool Has(RewardSkuId kind);

  explicit FinanceProcessorWallet(Ref<IRepository<IWalletDataPart>> repository) : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override;

 protected:
  // Reads the current record each time; a number kept between calls could differ from what the
  // record holds.
  std::int64_t Balance(RewardSkuId kind) const override { return _repository->Get()->Get(kind); }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<IWalletDataPart>> _repository;
};

/// Goods of one kind that stand in one record.
template <class TRecord, RewardSkuId kKind>
class GoodsOf : public CountedGoods {
 public:
  explicit GoodsOf(Ref<IRepository<TRecord>> repository) : _repository(std::move(repository)) {}
  // There is exactly one kind, which is why the Balance overrides below leave their argument
  // unnamed.
  std::vector<RewardSkuId> Kinds() const override { return {kKind}; }

 protected:
  // The reference is fixed for the life of the processor, while the record behind it can still
  // change. Derived classes reach their data through it.
  const Ref<IRepository<TRecord>> _repository;
};

class MissionPointsFinanceProcessor : public GoodsOf<FarmerPassData, RewardSkuId::MissionPoints> {
 public:
  using GoodsOf::GoodsOf;

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
};

class GoldenTicketFinanceProcessor : public GoodsOf<FarmerPassData, RewardSkuId::GoldenTicket> {
 public:
  // Needs the time besides the record, so it can't inherit the constructor as its neighbour does.
  GoldenTicketFinanceProcessor(Ref<IRepository<FarmerPassData>> repository, Ref<ITimeService> time)
      : GoodsOf(std::move(repository)), _time(std::move(time)) {}

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<ITimeService> _time;
};

class CropMasterExtraPicksFinanceProcessor
    : public GoodsOf<IUnmappedPlayerDataPart, RewardSkuId::CropMasterExtraPicks> {
 public:
  using GoodsOf::GoodsOf;

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
};

// The same record type also serves the extra picks and the turbo harvest. Only the kind in the
// template argument tells these bases apart, so it must differ for each.
class DiceEnergyFinanceProcessor : public GoodsOf<IUnmappedPlayerDataPart, RewardSkuId::DiceQuestEnergy> {
 public:
  using GoodsOf::GoodsOf;

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
};

/// Counted in milliseconds of a faster harvest, from now or from the end of what runs.
class TurboHarvestFinanceProcessor : public GoodsOf<IUnmappedPlayerDataPart, RewardSkuId::TurboHarvest> {
 public:
  TurboHarvestFinanceProcessor(Ref<IRepository<IUnmappedPlayerDataPart>> repository, Ref<ITimeService> time)
      : GoodsOf(std::move(repository)), _time(std::move(time)) {}

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<ITimeService> _time;
};

/// Counted in rounds.
class DoubleHarvestFinanceProcessor : public GoodsOf<HarvestData, RewardSkuId::DoubleHarvest> {
 public:
  using GoodsOf::GoodsOf;

 protected:
  // A plain count in the record, so unlike the turbo harvest this needs no time service.
  std::int64_t Balance(RewardSkuId) const override { return _repository->Get()->HarvestMultiplierRounds; }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
};

/// The carrots of the streak: none is ever taken, and there are at most five.
class WinStreakFinanceProcessor : public GoodsOf<WinStreakPlayerData, RewardSkuId::WinStreakCarrot> {
 public:
  using GoodsOf::GoodsOf;
  // Pay and Grant are both replaced here, not just Add, since the streak has rules of its own for
  // taking and for the upper limit.
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 protected:
  std::int64_t Balance(RewardSkuId) const override { return _repository->Get()->CurrentProgress; }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;
};

/// One paid wheel: granted, then spun.
class SuperLuckyWheelFinanceProcessor : public Object, public ISkuProcessor {
 public:
  explicit SuperLuckyWheelFinanceProcessor(Ref<IRepository<LuckyWheelData>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::SuperLuckyWheel}; }
  // The price is ignored: a wheel has either been purchased or not, so there is no amount to
  // compare.
  bool IsEnough(const IPrice&) const override { return _repository->Get()->HasPurchasedSuperLuckyWheel(); }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 private:
  void SetState(SuperLuckyWheelRestoreState state);
  Ref<IRepository<LuckyWheelData>> _repository;
};

}  // namespace Common
