/*
 * Stores what the player did by crop and level, and tracks which of it has changed. A crop asks
 * its levels, and a level asks its bone rewards, whether they are dirty; clearing goes down the
 * same way. A field that is tracked therefore has to appear in three places: Describe, IsDirty and
 * SetNoDirty. If it is left out of IsDirty, its change alone doesn't mark the record.
 */
#include "common/player/records/CropRecords.h"

namespace Common {

// Stops at the first dirty part.
template <class... T>
static bool AnyDirty(const T&... parts) {
  return (parts.IsDirty() || ...);
}
template <class... T>
static void ClearAll(T&... parts) {
  (parts.SetNoDirty(), ...);
}

// Kind is not described, so it is not part of the JSON: an index read as the plain base class has
// the plain kind.
void CropArrayIndex::Describe(Fields<CropArrayIndex>& f) {
  f("CropIndex", &CropArrayIndex::CropIndex);
  f("Index", &CropArrayIndex::Index);
}

// The new T gets its kind from its own constructor, and that is compared with the kind the index
// kept when it was copied as the base class. An index made as CropGladeIndex(3, 2) passes for
// CropGladeIndex and throws for CropLevelIndex; a plain CropArrayIndex throws for both.
template <class T>
static T CheckedCast(const CropArrayIndex& index) {
  T cast(index.CropIndex, index.Index);
  if (cast.Kind == index.Kind) return cast;
  throw ArgumentOutOfRange("cropArrayIndex", ToText(index.Kind),
                           "Expected type " + ToText(cast.Kind) + " but received Common." + ToText(index.Kind));
}
CropLevelIndex GetCropLevelIndex(const CropArrayIndex& cropArrayIndex) {
  return CheckedCast<CropLevelIndex>(cropArrayIndex);
}
CropGladeIndex GetCropGladeIndex(const CropArrayIndex& cropArrayIndex) {
  return CheckedCast<CropGladeIndex>(cropArrayIndex);
}

void BoneRewardsElementProperty::Describe(Fields<BoneRewardsElementProperty>& f) {
  f("RewardType", &BoneRewardsElementProperty::RewardType).As(FieldTypes::ByName<Common::RewardType>());
  f("BonesCount", &BoneRewardsElementProperty::BonesCount);
  // The key differs from the field's name and has to stay as stored records have it.
  f("mRewardsCount", &BoneRewardsElementProperty::RewardsCount);
  f("Collected", &BoneRewardsElementProperty::Collected);
}
bool BoneRewardsElementProperty::IsDirty() const { return AnyDirty(RewardType, BonesCount, RewardsCount, Collected); }
void BoneRewardsElementProperty::SetNoDirty() { ClearAll(RewardType, BonesCount, RewardsCount, Collected); }

void BoneRewardsProperty::Describe(Fields<BoneRewardsProperty>& f) {
  f("Rewards", &BoneRewardsProperty::Rewards, Write::NotNull);
}

void PlayerLevelProperty::Describe(Fields<PlayerLevelProperty>& f) {
  f("IsEnabled", &PlayerLevelProperty::IsEnabled);
  f("NumStarted", &PlayerLevelProperty::NumStarted);
  f("NumWon", &PlayerLevelProperty::NumWon);
  f("NumLost", &PlayerLevelProperty::NumLost);
  f("NumStars", &PlayerLevelProperty::NumStars);
  f("HighScore", &PlayerLevelProperty::HighScore);
  f("BoneRewardsProperty", &PlayerLevelProperty::BoneRewardsProperty, Write::NotNull);
  f("BoneRewardsPropertyAlternative", &PlayerLevelProperty::BoneRewardsPropertyAlternative, Write::NotNull);
}
bool PlayerLevelProperty::IsDirty() const {
  // The Dirty wrapper is asked separately from the object it holds, so that a change inside the
  // same bone rewards is noticed too. The reference may be null, hence the check before it is
  // followed.
  auto holdsDirty = [](auto& bones) { return bones.Value() && bones->IsDirty(); };
  return AnyDirty(IsEnabled, NumStarted, NumWon, NumLost, NumStars, HighScore, BoneRewardsProperty,
                  BoneRewardsPropertyAlternative) ||
         holdsDirty(BoneRewardsProperty) || holdsDirty(BoneRewardsPropertyAlternative);
}
void PlayerLevelProperty::SetNoDirty() {
  ClearAll(IsEnabled, NumStarted, NumWon, NumLost, NumStars, HighScore, BoneRewardsProperty,
           BoneRewardsPropertyAlternative);
  // Clears the held objects as well; otherwise IsDirty would still find their changes after this
  // call.
  for (auto* bones : {&BoneRewardsProperty, &BoneRewardsPropertyAlternative}) {
    if (bones->Value()) bones->Value()->SetNoDirty();
  }
}

// The lists are never null: even empty ones are written, as servers know them.
void PlayerCropProperty::Describe(Fields<PlayerCropProperty>& f) {
  f("Id", &PlayerCropProperty::Id);
  // Only Id is stored. SetCropType sets both, so use it rather than writing one of them alone.
  f.Memory(&PlayerCropProperty::CropType);
  f("LevelsPlayed", &PlayerCropProperty::LevelsPlayed);
  f("GladesPlayed", &PlayerCropProperty::GladesPlayed);
  f("GladeRowAwarded", &PlayerCropProperty::GladeRowAwarded);
  f("VipBonusAwarded", &PlayerCropProperty::VipBonusAwarded);
  f("WheelPlayed", &PlayerCropProperty::WheelPlayed);
  f("CropUnlockedShown", &PlayerCropProperty::CropUnlockedShown);
  f("StarChaseCollected", &PlayerCropProperty::StarChaseCollected);
  f("StarChaseCrateReady", &PlayerCropProperty::StarChaseCrateReady);
}
// Id and CropType are no part of this, which is why SetCropType leaves the record unchanged in
// this sense. The two lists of bool are asked like single fields, while the lists of levels go
// through IsListDirty because their elements have changes of their own.
bool PlayerCropProperty::IsDirty() const {
  return AnyDirty(WheelPlayed, CropUnlockedShown, StarChaseCollected, StarChaseCrateReady, GladeRowAwarded,
                  VipBonusAwarded) ||
         IsListDirty(LevelsPlayed) || IsListDirty(GladesPlayed);
}
void PlayerCropProperty::SetNoDirty() {
  ClearAll(WheelPlayed, CropUnlockedShown, StarChaseCollected, StarChaseCrateReady, GladeRowAwarded, VipBonusAwarded);
  SetListNoDirty(LevelsPlayed);
  SetListNoDirty(GladesPlayed);
}

void GladeData::Describe(Fields<GladeData>& f) {
  f("GladeMapIndex", &GladeData::GladeMapIndex);
  f("GladeScreenIndex", &GladeData::GladeScreenIndex);
  f("NumberOfGladeStarts", &GladeData::NumberOfGladeStarts);
  f("GladeIndex", &GladeData::GladeIndex);
}
// This record has no dirty state itself, though the crops in its list do.
void MapData::Describe(Fields<MapData>& f) {
  f("MapIndex", &MapData::MapIndex);
  f("MaxCropIndex", &MapData::MaxCropIndex);
  f("NumberOfCollects", &MapData::NumberOfCollects);
  f("LastPlayedLevelIndex", &MapData::LastPlayedLevelIndex);
  f("LevelIndex", &MapData::LevelIndex);
  f("CropsPlayed", &MapData::CropsPlayed);
}
void VipData::Describe(Fields<VipData>& f) {
  f("LastPlayedVipIndex", &VipData::LastPlayedVipIndex);
  f("VipIndex", &VipData::VipIndex);
  f("VipPlayed", &VipData::VipPlayed);
}

}  // namespace Common
