#pragma once
#include "common/data/Dirty.h"
#include "common/data/JsonData.h"
#include "common/player/world/CropType.h"
#include "common/rewards/RewardRecords.h"

// What the player did, by crop and level. A crop's place in its list is its number.

namespace Common {

/// A level within a crop; -1 marks none.
struct CropArrayIndex : JsonData {
  enum class Kinds : std::uint8_t { CropArrayIndex, CropLevelIndex, CropGladeIndex, CropVipIndex };

  CropArrayIndex() = default;
  CropArrayIndex(std::int32_t cropIndex, std::int32_t index) : CropIndex(cropIndex), Index(index) {}
  std::int32_t CropIndex = 0, Index = 0;
  Kinds Kind = Kinds::CropArrayIndex;  ///< the class that it was made as; a copy as the base class keeps it

  bool IsValid() const { return CropIndex >= 0 && Index >= 0; }
  /// Whether it lies behind the first level of the first crop.
  bool HasProgress() const { return CropIndex > 0 || Index > 0; }
  bool operator==(const CropArrayIndex& other) const { return CropIndex == other.CropIndex && Index == other.Index; }
  /// Earlier on the map.
  bool operator<(const CropArrayIndex& other) const {
    return std::pair(CropIndex, Index) < std::pair(other.CropIndex, other.Index);
  }
  static void Describe(Fields<CropArrayIndex>& f);
};
/// A level of the main map.
struct CropLevelIndex : CropArrayIndex {
  CropLevelIndex() : CropLevelIndex(0, 0) {}
  CropLevelIndex(std::int32_t cropIndex, std::int32_t index) : CropArrayIndex(cropIndex, index) {
    Kind = Kinds::CropLevelIndex;
  }
  static void Describe(Fields<CropLevelIndex>& f) { f.Base<CropArrayIndex>(); }
};
/// A level of the crop's Golden Glade.
struct CropGladeIndex : CropArrayIndex {
  CropGladeIndex() : CropGladeIndex(0, 0) {}
  CropGladeIndex(std::int32_t cropIndex, std::int32_t index) : CropArrayIndex(cropIndex, index) {
    Kind = Kinds::CropGladeIndex;
  }
  static void Describe(Fields<CropGladeIndex>& f) { f.Base<CropArrayIndex>(); }
};
/// A level of the VIP map.
struct CropVipIndex : CropArrayIndex {
  CropVipIndex() : CropVipIndex(0, 0) {}
  CropVipIndex(std::int32_t cropIndex, std::int32_t index) : CropArrayIndex(cropIndex, index) {
    Kind = Kinds::CropVipIndex;
  }
  static void Describe(Fields<CropVipIndex>& f) { f.Base<CropArrayIndex>(); }
};

/// The index as the class that it was made as. Both fail with ArgumentOutOfRange for one of another class.
CropLevelIndex GetCropLevelIndex(const CropArrayIndex& cropArrayIndex);
CropGladeIndex GetCropGladeIndex(const CropArrayIndex& cropArrayIndex);

/// A reward for a number of the dog's bones.
struct BoneRewardsElementProperty {
  Dirty<RewardType> RewardType;
  Dirty<std::int32_t> BonesCount, RewardsCount;
  Dirty<bool> Collected;
  bool IsDirty() const;
  void SetNoDirty();
  static void Describe(Fields<BoneRewardsElementProperty>& f);
};
/// The bone rewards of one deal.
struct BoneRewardsProperty : JsonData {
  DirtyList<Ref<BoneRewardsElementProperty>> Rewards;
  bool IsDirty() const { return IsListDirty(Rewards); }
  void SetNoDirty() { SetListNoDirty(Rewards); }
  static void Describe(Fields<BoneRewardsProperty>& f);
};

struct PlayerLevelProperty : JsonData {
  Dirty<bool> IsEnabled;
  Dirty<std::int64_t> NumStarted, NumWon, NumLost;
  Dirty<std::int32_t> NumStars;
  Dirty<std::int64_t> HighScore;
  Dirty<Ref<BoneRewardsProperty>> BoneRewardsProperty, BoneRewardsPropertyAlternative;  ///< of either deal
  bool IsDirty() const;
  void SetNoDirty();
  static void Describe(Fields<PlayerLevelProperty>& f);
};

struct PlayerCropProperty : JsonData {
  std::int64_t Id = 0;
  Common::CropType CropType{};  ///< in memory only
  DirtyList<Ref<PlayerLevelProperty>> LevelsPlayed, GladesPlayed;
  DirtyList<bool> GladeRowAwarded, VipBonusAwarded;
  Dirty<bool> WheelPlayed, CropUnlockedShown, StarChaseCollected, StarChaseCrateReady;
  /// It counts as no change of the record.
  void SetCropType(Common::CropType type) {
    CropType = type;
    Id = static_cast<std::int64_t>(type);
  }
  bool IsDirty() const;
  void SetNoDirty();
  static void Describe(Fields<PlayerCropProperty>& f);
};

struct GladeData : JsonData {
  std::int64_t GladeMapIndex = 0, GladeScreenIndex = 0, NumberOfGladeStarts = 0;
  CropGladeIndex GladeIndex;
  static void Describe(Fields<GladeData>& f);
};
struct MapData : JsonData {
  std::int64_t MapIndex = 0, MaxCropIndex = 0, NumberOfCollects = 0;
  CropLevelIndex LastPlayedLevelIndex, LevelIndex;
  std::vector<Ref<PlayerCropProperty>> CropsPlayed;
  static void Describe(Fields<MapData>& f);
};
struct VipData : JsonData {
  CropVipIndex LastPlayedVipIndex, VipIndex;
  std::vector<Ref<PlayerCropProperty>> VipPlayed;
  static void Describe(Fields<VipData>& f);
};

}  // namespace Common
