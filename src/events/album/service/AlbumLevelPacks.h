#pragma once
#include "base/Random.h"
#include "common/data/GameModes.h"
#include "common/flags/Feature.h"
#include "common/flags/IUserOnlineStatusProvider.h"
#include "common/options/Options.h"
#include "common/player/configs/SegmentedConfig.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "events/album/model/CollectiblesModel.h"

namespace Features::Collectibles {

/// The packs stand from the worst to the best. The number is the lowest rarity that a pack's best loot box promises.
enum class AlbumPackType { None, Green, Blue, Purple, Silver, Gold };

struct AlbumLevelPackData : Common::JsonData {
  std::string PackId;
  std::int32_t Weight = 0;
  static void Describe(Fields<AlbumLevelPackData>& f);
};
struct AlbumModeLevelPackData : Common::JsonData {
  std::int32_t ModeType = 0;   ///< a GamePriceMode
  std::vector<float> Chances;  ///< of the first pack, the second, ...; each only after the former one came
  std::vector<AlbumLevelPackData> Packs;
  static void Describe(Fields<AlbumModeLevelPackData>& f);
};
/// Which packs a won level can give.
struct AlbumLevelPacksConfigData : Common::SegmentedConfig {
  static constexpr auto ConfigId = "album_level";
  std::vector<AlbumModeLevelPackData> ModePacks;

  /// Every price mode needs an entry, and every entry a pack that can come.
  bool IsValid() const;
  /// None without one.
  const AlbumModeLevelPackData* Of(Common::GamePriceMode mode) const;
  static void Describe(Fields<AlbumLevelPacksConfigData>& f);
};

struct PacksInLevelData {
  AlbumPackType BestType = AlbumPackType::None;
  std::vector<std::string> PackIds;
};

class AlbumLevelPacksProvider : public Object {
 public:
  using Config = Common::IOptionsMonitor<AlbumLevelPacksConfigData>;
  AlbumLevelPacksProvider(Ref<Config> config, Ref<CollectiblesDataContext> store, Ref<IRandom> random)
      : _config(std::move(config)), _store(std::move(store)), _random(std::move(random)) {}

  [[nodiscard]] Subscription OnConfigurationChanged(std::function<void()> listener) const;

  /// The services have sent it, valid or not.
  bool HasConfiguration() const { return !_config->CurrentValue()->GetHash().empty(); }
  // All are empty, and nothing is active, while the configuration isn't valid.
  bool IsActive() const { return _config->CurrentValue()->IsValid(); }
  std::map<Common::GamePriceMode, AlbumPackType> GetBestPackTypes() const;
  std::vector<std::string> GetPossiblePackIds() const;
  /// Draws as the services do when a level is won.
  PacksInLevelData GetPacks(Common::GamePriceMode mode) const;

  AlbumPackType GetAlbumPackTypeByPackId(const std::string& id) const;

 private:
  AlbumPackType BestOf(const AlbumModeLevelPackData& packs) const;

  Ref<Config> _config;
  Ref<CollectiblesDataContext> _store;
  Ref<IRandom> _random;
};

/// Packs are offered for levels of the newest crop only.
class LevelPacksFeature : public Common::FeatureBase {
 public:
  struct Needs {
    Ref<Common::ISegmentationProvider> Flags;
    Ref<AlbumLevelPacksProvider> Packs;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::IUserOnlineStatusProvider> Online;
  };
  explicit LevelPacksFeature(Needs needs) : FeatureBase(needs.Flags), _use(std::move(needs)) {}

  std::string GetName() const override;
  bool IsFeatureAvailable() const override;

 private:
  Needs _use;
};

}  // namespace Features::Collectibles
