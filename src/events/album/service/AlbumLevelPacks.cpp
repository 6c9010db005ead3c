#include "events/album/service/AlbumLevelPacks.h"

#include <fmt/format.h>

#include "common/player/queries/CropQueries.h"
#include "common/random/WeightedPick.h"
#include "events/album/api/AlbumFlags.h"

namespace Features::Collectibles {

using Common::GamePriceMode;

static constexpr GamePriceMode kPriceModes[] = {GamePriceMode::Mode1, GamePriceMode::Mode2, GamePriceMode::Mode3};

void AlbumLevelPackData::Describe(Fields<AlbumLevelPackData>& f) {
  f("packId", &AlbumLevelPackData::PackId);
  f("weight", &AlbumLevelPackData::Weight);
}
void AlbumModeLevelPackData::Describe(Fields<AlbumModeLevelPackData>& f) {
  f("type", &AlbumModeLevelPackData::ModeType);
  f("chances", &AlbumModeLevelPackData::Chances);
  f("packs", &AlbumModeLevelPackData::Packs);
}
void AlbumLevelPacksConfigData::Describe(Fields<AlbumLevelPacksConfigData>& f) {
  f("modes", &AlbumLevelPacksConfigData::ModePacks);
}

const AlbumModeLevelPackData* AlbumLevelPacksConfigData::Of(GamePriceMode mode) const {
  auto found = std::ranges::find(ModePacks, int(mode), &AlbumModeLevelPackData::ModeType);
  return found == ModePacks.end() ? nullptr : &*found;
}

bool AlbumLevelPacksConfigData::IsValid() const {
  auto canCome = [](auto& pack) { return pack.Weight > 0 && !pack.PackId.empty(); };
  auto givesPacks = [&](auto& mode) {
    return std::ranges::any_of(mode.Packs, canCome) &&
           std::ranges::any_of(mode.Chances, [](float chance) { return chance > 0; });
  };
  return std::ranges::all_of(kPriceModes, [this](auto mode) { return Of(mode) != nullptr; }) &&
         std::ranges::all_of(ModePacks, givesPacks);
}

Subscription AlbumLevelPacksProvider::OnConfigurationChanged(std::function<void()> listener) const {
  return _config->OnChange([listener](const AlbumLevelPacksConfigData&) { listener(); });
}

AlbumPackType AlbumLevelPacksProvider::GetAlbumPackTypeByPackId(const std::string& id) const {
  auto pack = _store->Get<Pack>(id);
  if (!pack) return AlbumPackType::None;
  int best = 0;
  for (auto& box : _store->GetAllByIds<LootBox>(pack->LootBoxIds)) {
    for (auto& rule : box.RarenessRules) best = std::max(best, rule.RarenessFrom);
  }
  if (best <= int(AlbumPackType::Gold)) return AlbumPackType(best);
  GetLogger("Collectibles")->Error(fmt::format("LootBox.RarenessRule={} is not defined in AlbumPackType enum", best));
  return AlbumPackType::None;
}

AlbumPackType AlbumLevelPacksProvider::BestOf(const AlbumModeLevelPackData& packs) const {
  auto best = AlbumPackType::None;
  for (auto& pack : packs.Packs) best = std::max(best, GetAlbumPackTypeByPackId(pack.PackId));
  return best;
}

std::map<GamePriceMode, AlbumPackType> AlbumLevelPacksProvider::GetBestPackTypes() const {
  std::map<GamePriceMode, AlbumPackType> types;
  auto config = _config->CurrentValue();
  if (!config->IsValid()) return types;
  for (auto mode : kPriceModes) types[mode] = BestOf(*config->Of(mode));
  return types;
}

std::vector<std::string> AlbumLevelPacksProvider::GetPossiblePackIds() const {
  std::vector<std::string> ids;
  auto config = _config->CurrentValue();
  if (!config->IsValid()) return ids;
  for (auto& mode : config->ModePacks) {
    for (auto& pack : mode.Packs) {
      if (std::ranges::find(ids, pack.PackId) == ids.end()) ids.push_back(pack.PackId);
    }
  }
  return ids;
}

PacksInLevelData AlbumLevelPacksProvider::GetPacks(GamePriceMode mode) const {
  auto config = _config->CurrentValue();
  if (!config->IsValid()) return {};
  auto& packs = *config->Of(mode);
  PacksInLevelData drawn{BestOf(packs)};
  std::vector<int> weights;
  for (auto& pack : packs.Packs) weights.push_back(std::max(pack.Weight, 0));
  for (float chance : packs.Chances) {
    if (_random->NextDouble() > double(chance)) break;
    int place = Common::GetRandomPositiveIndex(*_random, weights);
    drawn.PackIds.push_back(packs.Packs[size_t(place)].PackId);
  }
  return drawn;
}

std::string LevelPacksFeature::GetName() const { return std::string(Common::FeaturesID::CollectiblesAlbumLevelPacks); }

bool LevelPacksFeature::IsFeatureAvailable() const {
  if (!IsFeatureFlagEnabled() || !_use.Online->IsOnline()) return false;
  auto player = _use.Player->Get();
  return player->LevelIndex.CropIndex == Common::GetLatestLevelIndex(*_use.Crops->Get(), *player).CropIndex &&
         _use.Packs->IsActive();
}

}  // namespace Features::Collectibles
