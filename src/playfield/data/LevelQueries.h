#pragma once
#include "playfield/data/LevelProperty.h"
#include "playfield/data/StarLogicConfiguration.h"

namespace Common {
struct CropDataPart;
struct UnmappedPlayerDataPart;
}  // namespace Common

namespace Features::Playfield::Data {

/// What the cards on a deal's board need; it decides which systems run, and which lessons and boosters apply.
struct LevelFeatures {
  bool HasCodeBreaker = false;
  bool HasChallenge = false;
  bool HasExtraAddCards = false;
  bool HasExtraWildCards = false;
  bool HasConnectedCards = false;
  bool HasAddonSuicide = false;
  bool HasAddonChanger = false;
  bool HasScrolling = false;
  bool HasBigCards = false;
  bool HasColorCards = false;
  bool HasLadder = false;
  bool HasSquirrel = false;
  bool HasMouse = false;
  bool HasFrog = false;
  bool HasReflectionCard = false;
  bool HasSurpriseCards = false;
  bool HasWinStreak = false;
  bool operator==(const LevelFeatures&) const = default;
  bool HasAnyFeature() const { return *this != LevelFeatures(); }
};

namespace Extensions {

/// Nothing for a deal without board cards.
LevelFeatures GetLevelFeatures(const LevelPropertyBase& deal);

// Main-map levels, counted from 1, from which the boosters are offered.
constexpr int EnableUndoLevel = 2, EnablePlus5Level = 3, EnableCornerWildCardLevel = 6;
/// Withholds the boosters that the player cannot know yet.
void SetupUnusedLevelFeatures(LevelPropertyBase& deal, const Common::UnmappedPlayerDataPart& playerData,
                              const Common::CropDataPart& cropData);
inline void InitializeLootCardProperty(LevelPropertyBase& deal, bool isGemsAccumulationAvailable) {
  deal.HasLootCard = isGemsAccumulationAvailable;
}
/// Puts the cards of a win streak into the stored stack, so that they are drawn after the player's own.
void AddNewStackCards(LevelPropertyBase& stored);
/// Before play, once: the stack card that comes first stands first from now on.
void PrepareLevel(LevelPropertyBase& deal);

inline bool HasBones(const LevelPropertyBase& deal) { return !deal.BoneRewards.empty(); }
/// None when the deal has none for this group of players.
Ref<Bones::BoneRewardsProperty> GetBoneRewardByGroup(const LevelPropertyBase& deal, int group);
/// Looks at the board alone, not at the stack.
bool HasWildCard(const LevelPropertyBase& deal);
bool HasGoldenGlade(const LevelPropertyBase& deal);
/// A rope on the part of the board that is seen first.
bool HasConnectedCardsInViewport(const LevelPropertyBase& deal);
/// How many pages of a ladder lie below a card of this height.
int GetScrollLadderPageIndex(float maxPosY);

/// Also true when there is no reward at all.
bool IsAllBoneRewardsCollected(const Bones::BoneRewardsProperty* rewards);
/// The same rewards, whether collected or not. Without rewards they are equal to none.
bool EqualsWithoutCollected(const Bones::BoneRewardsProperty* a, const Bones::BoneRewardsProperty* b);

/// How many cards in a row earn it. Where the level has no streaks they still have a length.
int GetStreakNumberOfCards(const Streaks::StreakElementProperty* streak);
int GetStreakStarPointByStreakType(const Stars::StarLogicConfiguration& rules, int streakLength);

}  // namespace Extensions
}  // namespace Features::Playfield::Data
