/*
 * Translates between reward kinds, the platform's SKU numbers, pictures and names with the help of
 * two constant tables. kKinds is indexed by a kind's value, kNumbers is searched by SKU number,
 * and the two Find overloads lead the public lookups to a row. A value without a row gives
 * Undefined, false or an empty optional, except in ToSkuId, which throws. Neither table is derived
 * from the other, so a reward known by both kind and number needs a row in each, at its proper
 * place.
 */
#include "common/rewards/Sku.h"

#include "base/Errors.h"

namespace Common {
namespace {
// How a reward of the kind is measured. IsRewardWithAmount and IsRewardWithMultiplier answer from
// it, and No makes both false.
enum class Counted { No, Amount, Multiplier };
struct Kind {
  RewardSkuId Id;
  // Empty for kinds without a platform number, such as Pack; ToSkuId throws for them.
  std::optional<SkuId> Sku;
  SkuGraphicId Picture;
  Counted As;
};
using R = RewardSkuId;
using S = SkuId;
using G = SkuGraphicId;

// A kind's value is the index of its row, so the rows must follow the enum's values from 0 without
// a gap. Find doesn't compare Id: a row put in or left out in the middle would silently give the
// later kinds a neighbour's number, picture and measure. The 42 rows cover the values 0 to 41.
constexpr Kind kKinds[] = {
    {R::Undefined, std::nullopt, G::Undefined, Counted::No},
    {R::Container, std::nullopt, G::Undefined, Counted::No},
    {R::Credits, S::Credits, G::Credits, Counted::Amount},
    {R::FreeWild, S::FreeWild, G::FreeWild, Counted::Amount},
    {R::VipPoints, S::VipPoints, G::VipPoints, Counted::Amount},
    {R::FreeUndo, S::FreeUndo, G::FreeUndo, Counted::Amount},
    {R::FreeRoundsMode1, S::FreeRound, G::FreeRound, Counted::Amount},
    {R::FreePlus5, S::FreePlus5, G::FreePlus5, Counted::Amount},
    {R::SuperLuckyWheel, S::SuperLuckyWheel, G::SuperLuckyWheel, Counted::No},
    {R::PowerUpRemoveCards, S::PowerUpRemoveCards, G::PowerUpRemoveCards, Counted::Amount},
    {R::PowerUpClearPlayables, S::PowerUpClearPlayables, G::PowerUpClearPlayables, Counted::Amount},
    {R::PowerUpWildDrop, S::PowerUpWildDrop, G::PowerUpWildDrop, Counted::Amount},
    {R::PowerUpRemoveValueChangers, S::PowerUpRemoveValueChangers, G::PowerUpRemoveValueChangers, Counted::Amount},
    {R::PowerUpRemoveCodeBreakers, S::PowerUpRemoveCodeBreakers, G::PowerUpRemoveCodeBreakers, Counted::Amount},
    {R::PowerUpRemoveBombs, S::PowerUpRemoveBombs, G::PowerUpRemoveBombs, Counted::Amount},
    {R::TurboHarvest, S::TurboHarvest, G::TurboHarvest, Counted::Amount},
    {R::DoubleCredits, S::DoubleCredits, G::DoubleCredits, Counted::Amount},
    {R::CreditsFactor, S::CreditsFactor, G::Undefined, Counted::No},
    {R::FreeWildArray, S::FreeWildArray, G::Undefined, Counted::No},
    {R::FreeUndoArray, S::FreeUndoArray, G::Undefined, Counted::No},
    {R::FreePlus5Array, std::nullopt, G::Undefined, Counted::No},
    {R::FreeRoundArray, S::FreeRoundArray, G::Undefined, Counted::No},
    {R::Gems, S::Gems, G::Gems, Counted::Amount},
    {R::LuckyWheelSpin, S::LuckyWheelSpin, G::Undefined, Counted::No},
    {R::Pinata, S::Pinata, G::Undefined, Counted::No},
    {R::FreeRoundsMode2, S::FreeRoundsMode2, G::FreeRoundsMode2, Counted::Amount},
    {R::FreeRoundsMode3, S::FreeRoundsMode3, G::FreeRoundsMode3, Counted::Amount},
    {R::DynamicIconEnergy, std::nullopt, G::Undefined, Counted::No},
    {R::Pack, std::nullopt, G::Undefined, Counted::No},
    {R::DecoCurrency, S::DecoCurrency, G::DecoCommon, Counted::Amount},
    {R::MissionPoints, S::MissionPoints, G::MissionPoints, Counted::Amount},
    {R::DiceQuestDice, S::DiceQuestDice, G::DiceQuestDice, Counted::Amount},
    {R::NarrativeEnergy, S::NarrativeEnergy, G::Undefined, Counted::Amount},
    {R::DecoItem, S::DecoItem, G::DecoRare, Counted::No},
    {R::CropMasterExtraPicks, S::CropMasterExtraPicks, G::CropMasterExtraPicks, Counted::Amount},
    {R::DecoCoupon, S::DecoCoupon, G::DecoRare, Counted::No},
    {R::FarmHarvestMultiplier, S::FarmHarvestMultiplier, G::Undefined, Counted::Multiplier},
    {R::DoubleHarvest, S::DoubleHarvest, G::Undefined, Counted::No},
    {R::WinStreakCarrot, S::WinStreakCarrot, G::WinStreakCarrot, Counted::Amount},
    {R::GoldenTicket, S::GoldenTicket, G::GoldenTicket, Counted::Amount},
    {R::DiceQuestEnergy, S::DiceQuestEnergy, G::DiceQuestEnergy, Counted::No},
    {R::DiceQuestKey, S::DiceQuestKey, G::DiceQuestKey, Counted::No},
};

struct Number {
  // Find does a binary search on this, so the rows must stand in ascending order of the number,
  // not of the name; a row out of place could make itself or others impossible to find.
  SkuId Id;
  // NamesOf takes this as the number's text, so a changed name changes what FromText<SkuId>
  // accepts.
  std::string_view Name;
  // Undefined for numbers that stand for no reward kind, such as PiggyBank. Where there is a kind,
  // it leads back to the same number, but the reverse can fail: the kind CreditsFactor gives
  // SkuId::CreditsFactor, whose row has Undefined.
  RewardSkuId Kind;
  SkuGraphicId Picture;
};
// Not the reverse of the table above: some kinds have a number that is never taken for them.
constexpr Number kNumbers[] = {
    {S::Credits, "Credits", R::Credits, G::Credits},
    {S::FreeWild, "FreeWild", R::FreeWild, G::FreeWild},
    {S::VipPoints, "VipPoints", R::VipPoints, G::VipPoints},
    {S::FreeUndo, "FreeUndo", R::FreeUndo, G::FreeUndo},
    {S::FreeRound, "FreeRound", R::FreeRoundsMode1, G::FreeRound},
    {S::FreePlus5, "FreePlus5", R::FreePlus5, G::FreePlus5},
    {S::SuperLuckyWheel, "SuperLuckyWheel", R::SuperLuckyWheel, G::SuperLuckyWheel},
    {S::PiggyBank, "PiggyBank", R::Undefined, G::Undefined},
    {S::PowerUpRemoveCards, "PowerUpRemoveCards", R::PowerUpRemoveCards, G::PowerUpRemoveCards},
    {S::PowerUpClearPlayables, "PowerUpClearPlayables", R::PowerUpClearPlayables, G::PowerUpClearPlayables},
    {S::PowerUpWildDrop, "PowerUpWildDrop", R::PowerUpWildDrop, G::PowerUpWildDrop},
    {S::PowerUpRemoveValueChangers, "PowerUpRemoveValueChangers", R::PowerUpRemoveValueChangers,
     G::PowerUpRemoveValueChangers},
    {S::PowerUpRemoveCodeBreakers, "PowerUpRemoveCodeBreakers", R::PowerUpRemoveCodeBreakers,
     G::PowerUpRemoveCodeBreakers},
    {S::PowerUpRemoveBombs, "PowerUpRemoveBombs", R::PowerUpRemoveBombs, G::PowerUpRemoveBombs},
    {S::Payback, "Payback", R::Undefined, G::Undefined},
    {S::TurboHarvest, "TurboHarvest", R::TurboHarvest, G::TurboHarvest},
    {S::DoubleCredits, "DoubleCredits", R::DoubleCredits, G::DoubleCredits},
    {S::CreditsFactor, "CreditsFactor", R::Undefined, G::Undefined},
    {S::CropMasterExtraPicks, "CropMasterExtraPicks", R::CropMasterExtraPicks, G::CropMasterExtraPicks},
    {S::DiceQuestEnergy, "DiceQuestEnergy", R::DiceQuestEnergy, G::DiceQuestEnergy},
    {S::DiceQuestDice, "DiceQuestDice", R::DiceQuestDice, G::DiceQuestDice},
    {S::PromoCode, "PromoCode", R::Undefined, G::Undefined},
    {S::FreeWildArray, "FreeWildArray", R::Undefined, G::Undefined},
    {S::FreeUndoArray, "FreeUndoArray", R::Undefined, G::Undefined},
    {S::FreePlus5Array, "FreePlus5Array", R::Undefined, G::Undefined},
    {S::FreeRoundArray, "FreeRoundArray", R::Undefined, G::Undefined},
    {S::LevelDiscount, "LevelDiscount", R::Undefined, G::Undefined},
    {S::MiniGame, "MiniGame", R::Undefined, G::Undefined},
    {S::Gems, "Gems", R::Gems, G::Gems},
    {S::LuckyWheelSpin, "LuckyWheelSpin", R::Undefined, G::Undefined},
    {S::Pinata, "Pinata", R::Undefined, G::Undefined},
    {S::DoubleHarvest, "DoubleHarvest", R::Undefined, G::Undefined},
    {S::HelpingHand, "HelpingHand", R::Undefined, G::Undefined},
    {S::DecoItem, "DecoItem", R::DecoItem, G::DecoRare},
    {S::FreeRoundsMode2, "FreeRoundsMode2", R::FreeRoundsMode2, G::FreeRoundsMode2},
    {S::FreeRoundsMode3, "FreeRoundsMode3", R::FreeRoundsMode3, G::FreeRoundsMode3},
    {S::PromoCodeList, "PromoCodeList", R::Undefined, G::Undefined},
    {S::DiceQuestKey, "DiceQuestKey", R::DiceQuestKey, G::Undefined},
    {S::DiceQuestJP, "DiceQuestJP", R::Undefined, G::Undefined},
    {S::BenefitPoints, "BenefitPoints", R::Undefined, G::Undefined},
    {S::FarmHarvestMultiplier, "FarmHarvestMultiplier", R::FarmHarvestMultiplier, G::Undefined},
    {S::NarrativeEnergy, "NarrativeEnergy", R::NarrativeEnergy, G::MissionPoints},
    {S::MemoryEnergy, "MemoryEnergy", R::Undefined, G::Undefined},
    {S::MemoryExtraMoves, "MemoryExtraMoves", R::Undefined, G::Undefined},
    {S::MemoryHint, "MemoryHint", R::Undefined, G::Undefined},
    {S::WinStreakCarrot, "WinStreakCarrot", R::WinStreakCarrot, G::WinStreakCarrot},
    {S::DecoCurrency, "DecoCurrency", R::DecoCurrency, G::DecoCommon},
    {S::DecoCoupon, "DecoCoupon", R::DecoCoupon, G::DecoRare},
    {S::MissionPoints, "MissionPoints", R::MissionPoints, G::MissionPoints},
    {S::GoldenTicket, "GoldenTicket", R::GoldenTicket, G::GoldenTicket},
};

const Kind* Find(RewardSkuId kind) {
  // The cast would make a negative value huge, so one comparison refuses values on either side of
  // the table.
  auto index = static_cast<size_t>(kind);
  return index < std::size(kKinds) ? &kKinds[index] : nullptr;
}
const Number* Find(SkuId sku) {
  // lower_bound stops at the first number not below sku, which may be the end or a larger number,
  // so both are ruled out before the row counts as found.
  auto* found = std::ranges::lower_bound(kNumbers, sku, {}, &Number::Id);
  return found != std::end(kNumbers) && found->Id == sku ? found : nullptr;
}
}  // namespace

bool IsRewardWithAmount(RewardSkuId kind) {
  auto* found = Find(kind);
  return found && found->As == Counted::Amount;
}
bool IsRewardWithMultiplier(RewardSkuId kind) {
  auto* found = Find(kind);
  return found && found->As == Counted::Multiplier;
}

// Undefined can mean an unlisted number or a listed one without a kind, such as PiggyBank;
// IsDefined tells the two apart.
RewardSkuId ToRewardSkuId(SkuId sku) {
  auto* found = Find(sku);
  return found ? found->Kind : RewardSkuId::Undefined;
}
// Empty both for a value outside kKinds and for a row without a number, such as FreePlus5Array.
std::optional<SkuId> ToSkuIdSafe(RewardSkuId kind) {
  auto* found = Find(kind);
  return found ? found->Sku : std::nullopt;
}
// Callers whose kind may lack a number need ToSkuIdSafe; here that case throws ArgumentOutOfRange
// with the kind's text.
SkuId ToSkuId(RewardSkuId kind) {
  if (auto sku = ToSkuIdSafe(kind)) return *sku;
  throw ArgumentOutOfRange("skuId", ToText(kind));
}
bool IsDefined(SkuId sku) { return Find(sku) != nullptr; }

SkuGraphicId ToItemViewSKU(RewardSkuId kind) {
  auto* found = Find(kind);
  return found ? found->Picture : SkuGraphicId::Undefined;
}
// Reads the picture in the number's own row instead of going through its kind, and the two can
// differ: NarrativeEnergy has MissionPoints here but Undefined as a kind.
SkuGraphicId ToItemViewSKU(SkuId sku) {
  auto* found = Find(sku);
  return found ? found->Picture : SkuGraphicId::Undefined;
}

}  // namespace Common

// Its numbers lie too far apart to be listed by the compiler.
template <>
const EnumTable& NamesOf<Common::SkuId>() {
  // Built on the first call and kept for the rest of the program, so the returned reference stays
  // valid. The language runs the initializer just once, even when several threads call at the same
  // time.
  static const EnumTable names = [] {
    EnumTable made;
    // Rows without a reward kind go in as well, so a SkuId has a name here exactly when IsDefined
    // holds for it.
    for (auto& number : Common::kNumbers) made.push_back({static_cast<std::int64_t>(number.Id), number.Name});
    return made;
  }();
  return names;
}
