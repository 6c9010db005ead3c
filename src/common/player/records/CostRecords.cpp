/*
 * Maps the table of costs and prizes to JSON. Every amount has the same nested form: an element
 * holds a list under "Pairs", and each pair has a level under "L" and a value under "V". A value
 * of 100 at level 1 thus stands as L 1 and V 100 inside Pairs.
 */
#include "common/player/records/CostRecords.h"

namespace Common {

void CostElementPair::Describe(Fields<CostElementPair>& f) {
  f("L", &CostElementPair::Level);
  f("V", &CostElementPair::Value);
}
void CostElement::Describe(Fields<CostElement>& f) { f("Pairs", &CostElement::Pairs, Write::NotNull); }
void Costs::Describe(Fields<Costs>& f) {
  f("Version", &Costs::Version);
  f("InitialCredits", &Costs::InitialCredits, Write::NotNull);
  f("HarvestBaseCredits", &Costs::HarvestBaseCredits, Write::NotNull);
  f("LevelStartCosts", &Costs::LevelStartCosts, Write::NotNull);
  f("WildCardCosts", &Costs::WildCardCosts, Write::NotNull);
  f("StreakPlusCosts", &Costs::StreakPlusCosts, Write::NotNull);
  f("UndoCosts", &Costs::UndoCosts, Write::NotNull);
  f("Additional5CardsCosts", &Costs::Additional5CardsCosts, Write::NotNull);
  f("LevelWonPrize", &Costs::LevelWonPrize, Write::NotNull);
  f("CropHarvestPrize", &Costs::CropHarvestPrize, Write::NotNull);
  // The factor and the prizes use the same level and value pairs as the costs.
  f("ShopFactor", &Costs::ShopFactor, Write::NotNull);
  f("GladeStartCosts", &Costs::GladeStartCosts, Write::NotNull);
  f("GladeWonPrize", &Costs::GladeWonPrize, Write::NotNull);
  f("GladeRowComplete", &Costs::GladeRowComplete, Write::NotNull);
  f("GladeWildCardCosts", &Costs::GladeWildCardCosts, Write::NotNull);
  f("GladeUndoCosts", &Costs::GladeUndoCosts, Write::NotNull);
  f("GladeAdditional5CardsCosts", &Costs::GladeAdditional5CardsCosts, Write::NotNull);
  // Unlike the entries above, this is a list of elements, each with its own pairs.
  f("VipCosts", &Costs::VipCosts, Write::NotNull);
}

}  // namespace Common
