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
  static bool Has(RewardSkuId kind);

  explicit FinanceProcessorWallet(Ref<IRepository<IWalletDataPart>> repository) : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override;

 protected:
  std::int64_t Balance(RewardSkuId kind) const override { return _repository->Get()->Get(kind); }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<IWalletDataPart>> _repository;
};

class MissionPointsFinanceProcessor : public CountedGoods {
 public:
  explicit MissionPointsFinanceProcessor(Ref<IRepository<FarmerPassData>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::MissionPoints}; }

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<FarmerPassData>> _repository;
};

class GoldenTicketFinanceProcessor : public CountedGoods {
 public:
  GoldenTicketFinanceProcessor(Ref<IRepository<FarmerPassData>> repository, Ref<ITimeService> time)
      : _repository(std::move(repository)), _time(std::move(time)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::GoldenTicket}; }

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<FarmerPassData>> _repository;
  Ref<ITimeService> _time;
};

class CropMasterExtraPicksFinanceProcessor : public CountedGoods {
 public:
  explicit CropMasterExtraPicksFinanceProcessor(Ref<IRepository<IUnmappedPlayerDataPart>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::CropMasterExtraPicks}; }

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<IUnmappedPlayerDataPart>> _repository;
};

class DiceEnergyFinanceProcessor : public CountedGoods {
 public:
  explicit DiceEnergyFinanceProcessor(Ref<IRepository<IUnmappedPlayerDataPart>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::DiceQuestEnergy}; }

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<IUnmappedPlayerDataPart>> _repository;
};

/// Counted in milliseconds of a faster harvest, from now or from the end of what runs.
class TurboHarvestFinanceProcessor : public CountedGoods {
 public:
  TurboHarvestFinanceProcessor(Ref<IRepository<IUnmappedPlayerDataPart>> repository, Ref<ITimeService> time)
      : _repository(std::move(repository)), _time(std::move(time)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::TurboHarvest}; }

 protected:
  std::int64_t Balance(RewardSkuId) const override;
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<IUnmappedPlayerDataPart>> _repository;
  Ref<ITimeService> _time;
};

/// Counted in rounds.
class DoubleHarvestFinanceProcessor : public CountedGoods {
 public:
  explicit DoubleHarvestFinanceProcessor(Ref<IRepository<HarvestData>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::DoubleHarvest}; }

 protected:
  std::int64_t Balance(RewardSkuId) const override { return _repository->Get()->HarvestMultiplierRounds; }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<HarvestData>> _repository;
};

/// The carrots of the streak: none is ever taken, and there are at most five.
class WinStreakFinanceProcessor : public CountedGoods {
 public:
  explicit WinStreakFinanceProcessor(Ref<IRepository<WinStreakPlayerData>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::WinStreakCarrot}; }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 protected:
  std::int64_t Balance(RewardSkuId) const override { return _repository->Get()->CurrentProgress; }
  void Add(RewardSkuId kind, std::int64_t change, const SkuChangeInfo& info) override;

 private:
  Ref<IRepository<WinStreakPlayerData>> _repository;
};

/// One paid wheel: granted, then spun.
class SuperLuckyWheelFinanceProcessor : public Object, public ISkuProcessor {
 public:
  explicit SuperLuckyWheelFinanceProcessor(Ref<IRepository<LuckyWheelData>> repository)
      : _repository(std::move(repository)) {}
  std::vector<RewardSkuId> Kinds() const override { return {RewardSkuId::SuperLuckyWheel}; }
  bool IsEnough(const IPrice&) const override { return _repository->Get()->HasPurchasedSuperLuckyWheel(); }
  std::optional<std::string> Pay(const IPrice& price, const SkuChangeInfo& info) override;
  std::optional<std::string> Grant(Ref<IReward>& reward, const SkuChangeInfo& info) override;

 private:
  void SetState(SuperLuckyWheelRestoreState state);
  Ref<IRepository<LuckyWheelData>> _repository;
};

}  // namespace Common
