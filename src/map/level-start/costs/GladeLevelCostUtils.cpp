/*
 * Looks up the costs and row prizes of a glade level in the cached tables. The crop picks the
 * glade map, then the first entry whose crop bound reaches it, and the row picks the value in that
 * entry. A crop beyond the last entry is an error for a cost but gives an empty list for prizes.
 */
#include "map/level-start/costs/GladeLevelCostUtils.h"

#include "farm/glade/api/GladeLayout.h"

namespace Features::Map::Data::LevelCost {

using namespace Common;

// byRow must not be empty, since size() - 1 would wrap; both callers test that first. With three
// values, row 5 reads index 2.
template <class T>
static const T& OfRow(const std::vector<T>& byRow, const CropGladeIndex& index) {
  return byRow[std::min(size_t(GoldenGlade::GetRowIndexForGladeIndex(index)), byRow.size() - 1)];
}

template <class T>
static const auto& OfGladeMap(const ByMap<T>& byMap, const CropGladeIndex& index) {
  int map = GoldenGlade::GetGladeMapIndexByCropIndex(index.CropIndex);
  auto* found = byMap.Find(map);
  if (!found) throw LevelCostException("No level costs are cached for glade map " + std::to_string(map));
  return found->BaseConfig;
}

int GetGladeValueFromNodeRange(std::span<const GladeLevelValueEntry> range, const CropGladeIndex& index) {
  if (range.empty()) return DefaultLevelCostInCredits;
  // Takes the first match, so entries must ascend by Crop: with bounds 10 and 20, crop 11 gets the
  // second.
  auto entry = std::ranges::find_if(range, [&](auto& e) { return e.Crop >= index.CropIndex; });
  if (entry == range.end()) throw LevelCostException("No glade cost reaches crop " + std::to_string(index.CropIndex));
  return entry->Value.empty() ? DefaultLevelCostInCredits : ToWholeCost(OfRow(entry->Value, index));
}

std::optional<LevelCostByMode> TryGetGladeLevelCost(const GladeLevelsCostConfig& cached, const CropGladeIndex& index,
                                                    GamePriceMode mode, bool isModeActive) {
  auto* tables = OfGladeMap(cached.GladeLevelCosts, index).GetLevelCostByModes(mode);
  if (!tables) return std::nullopt;
  return ReadLevelCost(*tables, index.Index, mode, isModeActive,
                       [&](auto& table) { return GetGladeValueFromNodeRange(table, index); });
}

std::vector<Sku> GetGladeRowCompletedPrizes(const GladeLevelsCostConfig& cached, const CropGladeIndex& index) {
  auto& entries = OfGladeMap(cached.GladeRowPrizes, index);
  auto entry = std::ranges::find_if(entries, [&](auto& e) { return e.CropId >= index.CropIndex; });
  if (entry == entries.end() || entry->Prizes.empty()) return {};
  return OfRow(entry->Prizes, index);
}

}  // namespace Features::Map::Data::LevelCost
