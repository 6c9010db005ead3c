/*
 * Ties the gold blast records to their JSON keys. GoldBlastData is the root and splits into two
 * branches: the configuration, with its moles, stones, milestones and rewards, and the state of
 * the running game. Since the branches have separate keys, progress can change without touching
 * the configuration.
 */
#include "common/player/records/GoldBlastRecords.h"

namespace Common {

void GoldBlastMoleData::Describe(Fields<GoldBlastMoleData>& f) {
  f("hole", &GoldBlastMoleData::Hole);
  f("time", &GoldBlastMoleData::Time);
  f("duration", &GoldBlastMoleData::Duration);
  f("type", &GoldBlastMoleData::Type);
}
void GoldBlastStoneData::Describe(Fields<GoldBlastStoneData>& f) {
  f("type", &GoldBlastStoneData::Type);
  // A stone has both a strength and an energy; the energy key also appears in a milestone, but in
  // another object.
  f("strength", &GoldBlastStoneData::Strength);
  f("energy", &GoldBlastStoneData::Energy);
}
void GoldBlastMilestoneData::Describe(Fields<GoldBlastMilestoneData>& f) {
  f("energy", &GoldBlastMilestoneData::Energy);
  f("prize", &GoldBlastMilestoneData::Prize);
}
void GoldBlastRewardData::Describe(Fields<GoldBlastRewardData>& f) { f("skuId", &GoldBlastRewardData::SkuId); }
void GoldBlastGameConfig::Describe(Fields<GoldBlastGameConfig>& f) {
  f("id", &GoldBlastGameConfig::Id);
  f("holes", &GoldBlastGameConfig::Holes);
  f("duration", &GoldBlastGameConfig::Duration);
  f("seedPrize", &GoldBlastGameConfig::SeedPrize);
  f("milestones", &GoldBlastGameConfig::Milestones);
  f("stones", &GoldBlastGameConfig::Stones);
  f("moles", &GoldBlastGameConfig::Moles);
  f("rewards", &GoldBlastGameConfig::Rewards);
}
void GoldBlastCurrentGameData::Describe(Fields<GoldBlastCurrentGameData>& f) {
  // The key leaves out the unit that the member's name states, so a value put under it must be in
  // milliseconds.
  f("currentGameTime", &GoldBlastCurrentGameData::CurrentGameTimeInMilliseconds);
  f("beatenMolesId", &GoldBlastCurrentGameData::BeatenMolesId);
}
void GoldBlastData::Describe(Fields<GoldBlastData>& f) {
  f("isGameActive", &GoldBlastData::IsGameActive);
  f("currentGameData", &GoldBlastData::CurrentGameData);
  // The key is the short gameConfig, not the member's name.
  f("gameConfig", &GoldBlastData::GoldBlastGameConfig);
}

}  // namespace Common
