// For tests without the live features: what the goods of those need, as the features answer while no event runs.
#pragma once
#include "common/finance/FeatureGoods.h"
#include "common/player/records/PlayerData.h"

namespace Common::IdleFeatures {

template <class T>
struct NoRecord : Object, IRepository<T> {
  Ref<T> Get() override { return nullptr; }
  void Update(Ref<T>, RepositoryUpdateReason reason) override { this->OnUpdated(reason); }
};

/// Gems belong to a season; without one the balance is 0 and stays so.
struct NoGems : NoRecord<GemsData> {
  Ref<GemsData> Get() override { return std::make_shared<GemsData>(); }
};

struct LoggedFarmAlerts : Object, IFarmAlerts {
  void SendGemsAccumulationFarmInactive(const std::string& sourceType) override {
    GetLogger("Finance")->Information("Gems from " + sourceType + " came while no season runs");
  }
};

struct NoNarrative : Object, INarrativeEnergy {
  std::int32_t EnergyBalance() const override { return 0; }
  std::int32_t EnergyCap() const override { return 0; }
  void AddEnergy(std::int32_t) override {}
};

/// The multiplier stands in the player's record, so it is kept also without a daily harvest.
class StoredHarvestMultiplier : public Object, public IRepository<FarmHarvestMultiplierData>, public IHarvestReadiness {
 public:
  explicit StoredHarvestMultiplier(Ref<IRepository<IUnmappedPlayerDataPart>> player) : _player(std::move(player)) {}
  Ref<FarmHarvestMultiplierData> Get() override {
    auto player = _player->Get();
    return std::make_shared<FarmHarvestMultiplierData>(player->FarmHarvestMultiplier, player->FarmHarvestLastUsedTime);
  }
  void Update(Ref<FarmHarvestMultiplierData> data, RepositoryUpdateReason reason) override {
    Common::Update(*_player, [&](auto& player) {
      player.FarmHarvestMultiplier = data->Multiplier;
      player.FarmHarvestLastUsedTime = data->LastUsedTime;
    });
    OnUpdated(reason);
  }
  void SetHarvestReady() override {}

 private:
  Ref<IRepository<IUnmappedPlayerDataPart>> _player;
};

template <class... T>
void BindNoRecords(Container& container) {
  (container.Bind<NoRecord<T>>().template As<IRepository<T>>().Single(), ...);
}

/// No season, no deco store, no dice quest, no room for energy.
inline void Install(Container& container) {
  BindNoRecords<FarmSeasonProgressResponse, DecoCurrencyData, DecoStoreStateResponse, UserDiceState>(container);
  container.Bind<NoGems>().As<IRepository<GemsData>>().Single();
  container.Bind<LoggedFarmAlerts>().As<IFarmAlerts>().Single();
  container.Bind<NoNarrative>().As<INarrativeEnergy>().Single();
  container.Bind<StoredHarvestMultiplier>().As<IRepository<FarmHarvestMultiplierData>, IHarvestReadiness>().Single();
}

}  // namespace Common::IdleFeatures
