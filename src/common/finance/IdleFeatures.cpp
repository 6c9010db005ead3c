/*
 * Supplies fallback records and services for live features, so that the goods can be built and
 * asked while no feature has bound its own. Most of them hold nothing and ignore what is written
 * to them. The harvest multiplier is the exception: it is read from and written to the player's
 * record.
 */
#include "common/finance/IdleFeatures.h"

#include "common/finance/FeatureGoods.h"
#include "common/player/records/PlayerData.h"

namespace Common {
namespace {

template <class T>
struct NoRecord : Object, IRepository<T> {
  // The data is dropped, yet listeners are still told; whoever then calls Get receives null.
  Ref<T> Get() override { return nullptr; }
  void Update(Ref<T>, RepositoryUpdateReason reason) override { this->OnUpdated(reason); }
};

/// Gems belong to a season; without one the balance is 0 and stays so.
struct NoGems : NoRecord<GemsData> {
  // Makes a new record on each call, so changes to a returned one are lost and the next call
  // starts from the defaults.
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
  // Returns a copy of the two fields. Changing it has no effect on the player until it is passed
  // to Update.
  Ref<FarmHarvestMultiplierData> Get() override {
    auto player = _player->Get();
    return std::make_shared<FarmHarvestMultiplierData>(player->FarmHarvestMultiplier, player->FarmHarvestLastUsedTime);
  }
  void Update(Ref<FarmHarvestMultiplierData> data, RepositoryUpdateReason reason) override {
    // Needs the qualified name, because the member Update hides the free function. The player is
    // written before OnUpdated, so listeners that call Get see the new multiplier.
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

// With several interfaces one object serves them all, so users of either interface share its
// state.
template <class T, class... Interfaces>
void BindFallback(Container& container) {
  container.Bind<T>().template As<Interfaces...>().Single().Fallback();
}
template <class... T>
void BindNoRecords(Container& container) {
  (BindFallback<NoRecord<T>, IRepository<T>>(container), ...);
}

}  // namespace

void InstallIdleFeatures(Container& container) {
  BindNoRecords<FarmSeasonProgressResponse, DecoCurrencyData, DecoStoreStateResponse>(container);
  BindFallback<NoGems, IRepository<GemsData>>(container);
  BindFallback<LoggedFarmAlerts, IFarmAlerts>(container);
  BindFallback<NoNarrative, INarrativeEnergy>(container);
  BindFallback<StoredHarvestMultiplier, IRepository<FarmHarvestMultiplierData>, IHarvestReadiness>(container);
}

}  // namespace Common
