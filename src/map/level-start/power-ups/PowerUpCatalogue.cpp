/*
 * Holds one table that ties each power-up to its item, pack config, level cost, start flag,
 * analytics field and tutorial terms, and answers lookups from it. InfoOf finds the row of a type,
 * and prices, rewards and tutorial texts are built from that row. Config and cost are pointers to
 * members, so a caller applies them to whichever config or cost table it holds. The position of a
 * row matters too: the purchase source for a player short of credits is computed from it.
 */
#include "map/level-start/power-ups/PowerUpCatalogue.h"

#include "common/analytics/EventFields.h"
#include "map/level-start/api/LevelStartTerms.h"
#include "presentation/localization/TermBuilders.h"

namespace Features::PowerUps {

using namespace Common;

void PowerUpConfig::Describe(Fields<PowerUpConfig>& f) {
  f("levelStartCostMultiplier", &PowerUpConfig::LevelStartCostMultiplier);
  f("initialAmount", &PowerUpConfig::InitialAmount);
  f("packageSize", &PowerUpConfig::PackageSize);
}

// The keys of the config differ from the member names: REMOVE_CARDS_AT_START fills SliceCard,
// CLEAR_PLAYABLES fills Windmill and REMOVE_SUICIDE fills RemoveBombs.
void PowerUpsConfigData::Describe(Fields<PowerUpsConfigData>& f) {
  f("REMOVE_CARDS_AT_START", &PowerUpsConfigData::SliceCard);
  f("CLEAR_PLAYABLES", &PowerUpsConfigData::Windmill);
  f("WILD_DROP", &PowerUpsConfigData::WildDrop);
  f("REMOVE_VALUE_CHANGER", &PowerUpsConfigData::RemoveValueChanger);
  f("REMOVE_CODE_BREAKER", &PowerUpsConfigData::RemoveCodeBreaker);
  f("REMOVE_SUICIDE", &PowerUpsConfigData::RemoveBombs);
}

std::span<const PowerUpInfo> AllPowerUps() {
  using Config = PowerUpsConfigData;
  using Costs = Map::Data::LevelCost::LevelCostByMode;
  using Start = Playfield::Data::StartLevelConfig;
  namespace Terms = Localization::PowerUps;
  // Don't reorder the rows or insert one in between: GetForOutOfCreditsOnPowerUpPurchase adds the
  // index of a row to a source number. The table is static, so the returned span and the
  // references from InfoOf stay valid for the whole run.
  static constexpr PowerUpInfo kAll[] = {
      {PowerUpsType::RemoveCardsAtStart, RewardSkuId::PowerUpRemoveCards, &Config::SliceCard, &Costs::RemoveCardsCost,
       &Start::PowerUpRemoveCardsAtStart, PowerUpEventFields::SliceCards, Terms::Tutorials_Mode_SliceCard,
       Terms::Tutorials_LevelProposal_SliceCard},
      {PowerUpsType::ClearPlayables, RewardSkuId::PowerUpClearPlayables, &Config::Windmill, &Costs::ClearPlayablesCost,
       &Start::PowerUpClearPlayables, PowerUpEventFields::Windmill, Terms::Tutorials_Mode_Windmill,
       Terms::Tutorials_LevelProposal_Windmill},
      {PowerUpsType::WildDrop, RewardSkuId::PowerUpWildDrop, &Config::WildDrop, &Costs::WildDropCost,
       &Start::PowerUpWildDrop, PowerUpEventFields::WildDrop, Terms::Tutorials_Mode_WildDrop,
       Terms::Tutorials_LevelProposal_WildDrop},
      {PowerUpsType::RemoveCodeBreaker, RewardSkuId::PowerUpRemoveCodeBreakers, &Config::RemoveCodeBreaker,
       &Costs::RemoveCodeBreakersCost, &Start::PowerUpRemoveCodeBreaker, PowerUpEventFields::RemoveCodeBreaker,
       Terms::Tutorials_Mode_RemoveCodeBreaker},
      {PowerUpsType::RemoveSuicide, RewardSkuId::PowerUpRemoveBombs, &Config::RemoveBombs, &Costs::RemoveBombsCost,
       &Start::PowerUpRemoveSuicide, PowerUpEventFields::RemoveBombs, Terms::Tutorials_Mode_RemoveBombs},
      {PowerUpsType::RemoveValueChanger, RewardSkuId::PowerUpRemoveValueChangers, &Config::RemoveValueChanger,
       &Costs::RemoveValueChangersCost, &Start::PowerUpRemoveValueChanger, PowerUpEventFields::RemoveValueChanger,
       Terms::Tutorials_Mode_RemoveValueChanger},
  };
  return kAll;
}

// A linear search, which is enough for so short a table. The result is a reference into the table
// and is never null, since an unknown type throws.
const PowerUpInfo& InfoOf(PowerUpsType type) {
  auto all = AllPowerUps();
  auto found = std::ranges::find(all, type, &PowerUpInfo::Type);
  if (found == all.end()) throw ArgumentOutOfRange("powerUpType", ToText(type));
  return *found;
}

Ref<PriceWithAmount> GetPowerUpPrice(PowerUpsType type, int amount) {
  return std::make_shared<PriceWithAmount>(InfoOf(type).Item, amount);
}

Ref<RewardWithAmount> GetPowerUpReward(PowerUpsType type, int amount) {
  return std::make_shared<RewardWithAmount>(InfoOf(type).Item, amount);
}

SkuId ConvertFromPowerUpTypeToSku(PowerUpsType type) { return ToSkuId(InfoOf(type).Item); }

// The price of a pack, rounded in the player's favour. Three at 2750 make 8250 and cost 8000,
// three at 500 make 1500 and cost 1000, while three at 300 stay at 900 because totals up to 1000
// are left as they are.
int GetPowerUpByFullPackCost(int costOfOne, int packageSize) {
  constexpr int kPowerUpRoundingValue = 1000;
  // Multiplied in 64 bits so that an overflow can be detected instead of wrapping. The check comes
  // before the rounding, so a total of 2147483648 throws although 2147483000 would fit.
  auto total = std::int64_t(costOfOne) * packageSize;
  if (!std::in_range<int>(total)) throw OverflowError();
  return int(total > kPowerUpRoundingValue ? total - total % kPowerUpRoundingValue : total);
}

Task<PowerUpTexts> GetPowerUpLocalization(PowerUpsType type) {
  auto name = co_await GetTranslation(Localization::PowerUpsExtension::GetPowerUpLocalizationName(ToText(type)));
  auto description =
      co_await GetTranslation(Localization::PowerUpsExtension::GetPowerUpLocalizationDescription(ToText(type)));
  co_return PowerUpTexts{name, description};
}

// The popup with modes has a term for each power-up. The plain popup has one for the first three
// rows only, so asking there for a remover throws, just as an unknown type does.
LocalizationConstantData GetPowerUpTutorialLocalization(PowerUpsType type, bool isPopupWithModes) {
  auto& info = InfoOf(type);
  if (isPopupWithModes) return info.TutorialWithModes;
  if (!info.Tutorial) throw ArgumentOutOfRange("powerUpType", ToText(type));
  return *info.Tutorial;
}

// Finds the first source for the origin and map, then steps on by the row of the power-up. Unlike
// InfoOf it doesn't throw for an unknown type, so a missing source can't keep the store from
// opening.
PurchaseSourceType GetForOutOfCreditsOnPowerUpPurchase(PowerUpPurchaseOrigin origin, GameMapType map,
                                                       PowerUpsType type) {
  using enum PurchaseSourceType;
  constexpr auto kLevelStart = PowerUpPurchaseOrigin::LEVEL_START_POPUP,
                 kProfile = PowerUpPurchaseOrigin::PROFILE_POPUP;
  // The six sources of a place are numbered in a row.
  static constexpr struct {
    PowerUpPurchaseOrigin Origin;
    GameMapType Map;
    // The source of RemoveCardsAtStart, the first row of the catalogue; the other five are counted
    // from it.
    PurchaseSourceType First;
  } kPlaces[] = {
      {kLevelStart, GameMapType::MAP_PROGRESSION,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_LEVEL_START_ON_PROGRESSION_MAP},
      {kLevelStart, GameMapType::MAP_GLADE,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_LEVEL_START_ON_GLADE_MAP},
      {kLevelStart, GameMapType::MAP_VIP,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_LEVEL_START_ON_VIP_MAP},
      {kLevelStart, GameMapType::MASTERS_LEAGUE,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_LEVEL_START_IN_MASTER_LEAGUE},
      {kLevelStart, GameMapType::MAP_BENEFITS_ARENA,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_LEVEL_START_ON_BENEFITS_ARENA_MAP},
      {kProfile, GameMapType::MAP_PROGRESSION,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_PROFILE_ON_PROGRESSION_MAP},
      {kProfile, GameMapType::MAP_VIP, OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_PROFILE_ON_VIP_MAP},
      {kProfile, GameMapType::MAP_BENEFITS_ARENA,
       OUT_OF_CREDITS_WHEN_PURCHASING_REMOVE_CARDS_AT_START_FROM_PROFILE_ON_BENEFITS_ARENA_MAP},
  };
  auto all = AllPowerUps();
  auto powerUp = std::ranges::find(all, type, &PowerUpInfo::Type);
  auto* place = std::ranges::find_if(kPlaces, [&](auto& p) { return p.Origin == origin && p.Map == map; });
  // Not every pair has a place: the profile popup has none for the glade map or the masters
  // league, so these give UNDEFINED.
  if (powerUp == all.end() || place == std::end(kPlaces)) return UNDEFINED;
  // WildDrop is at index 2, so its source is First + 2, and RemoveValueChanger at index 5 takes
  // the last of the six. The enumerators of a place must therefore keep the order of the
  // catalogue.
  return PurchaseSourceType(int(place->First) + int(powerUp - all.begin()));
}

}  // namespace Features::PowerUps
