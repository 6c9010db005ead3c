/*
 * Answers questions about a deal and makes the changes it needs before play. GetLevelFeatures
 * walks the board once, collecting card traits as flags and card outlines in a box, from which
 * scrolling and ladder follow. SetupUnusedLevelFeatures, AddNewStackCards and PrepareLevel change
 * the deal they are given, while the others only read. AddNewStackCards inserts at the front and
 * PrepareLevel reverses the stack, so the order of these two decides at which end the carrot cards
 * lie.
 */
#include "playfield/data/LevelQueries.h"

#include "common/player/queries/CropQueries.h"
#include "playfield/data/CardQueries.h"

namespace Features::Playfield::Data::Extensions {

using namespace Cards;
using Constants::PlayfieldConstants;
using Streaks::StreakType;

// Flags are raised here and not lowered, so one card with a trait is enough and the order of the
// cards does not matter.
static void AddFeaturesOf(const CardProperty& card, LevelFeatures& features) {
  if (card.IsSurpriseCard()) {  // whatever else it says is hidden until it turns into something
    features.HasSurpriseCards = true;
    return;
  }
  features.HasExtraWildCards |= card.ExtraType == CardExtraType::WILD;
  features.HasExtraAddCards |= card.ExtraType == CardExtraType::ADD_CARDS;
  features.HasAddonChanger |= card.AddonType == CardAddonType::CHANGER;
  features.HasAddonSuicide |= card.AddonType == CardAddonType::SUICIDE;
  // The animal or its food alone is enough, here and in the next two lines.
  features.HasSquirrel |= card.HasSquirrel() || card.HasNut();
  features.HasMouse |= card.HasMouse() || card.HasCheese();
  features.HasFrog |= card.HasFrog() || card.HasLily();
  features.HasReflectionCard |= card.HasReflectionCard();
  features.HasBigCards |= card.IsBigCard();
  features.HasColorCards |= card.IsColorCard();
  features.HasConnectedCards |= card.ConnectedCardIndex != -1;
}

LevelFeatures GetLevelFeatures(const LevelPropertyBase& deal) {
  LevelFeatures features;
  // Without board cards even the flags that belong to the whole deal, such as code breakers and
  // win streak, stay false.
  if (deal.Playfield.empty()) return features;
  features.HasCodeBreaker = !deal.CodeBreakers.empty();
  // HasGoldenGlade must come first, as it makes sure that Challenge exists before it is
  // dereferenced.
  features.HasChallenge = HasGoldenGlade(deal) && deal.Challenge->ChallengeType != Challange::ChallengeType::NONE;
  features.HasWinStreak = deal.HasWinStreak;
  CardCorners box;
  for (auto& card : deal.Playfield) {
    Include(box, CalcCorners(card));
    AddFeaturesOf(card, features);
  }
  features.HasScrolling = box.MaxPosX - box.MinPosX > Scroll::ScrollPlayfieldData::PlayfieldSize;
  // The upper edge of the outline counts, not the card's position, so a card at y 600 already
  // needs a ladder.
  features.HasLadder = box.MaxPosY > PlayfieldConstants::LadderScrollThresholdY;
  return features;
}

void SetupUnusedLevelFeatures(LevelPropertyBase& deal, const Common::UnmappedPlayerDataPart& playerData,
                              const Common::CropDataPart& cropData) {
  int latest = Common::GetLatestLevel(cropData, playerData).Number();
  int current = Common::GetCurrentLevel(playerData).Number();
  // The corner wild card also depends on the furthest level: replaying level 2 after reaching 9
  // keeps it, while current 4 with latest 5 loses it. This stands before the return below, so it
  // holds for alternative levels too.
  if (current < EnableCornerWildCardLevel && latest <= EnableCornerWildCardLevel) deal.HasCornerWildCard = false;
  if (deal.UsesAlternativeLevel) return;
  if (current < EnablePlus5Level) deal.HasPlus5 = false;
  if (current < EnableUndoLevel) deal.HasUndo = false;
}

void AddNewStackCards(LevelPropertyBase& stored) {
  CardProperty carrot;
  carrot.CardBack = CardBackType::CARROT;
  carrot.GroupIndex = 1;
  // The amount must not be negative, since as size_t it would become a huge count; 0 inserts
  // nothing.
  stored.Stack.insert(stored.Stack.begin(), size_t(stored.CarrotCardsAmount), carrot);
}
// With two carrot cards in front, c c a b becomes b a c c. A second call would undo the first.
void PrepareLevel(LevelPropertyBase& deal) { std::ranges::reverse(deal.Stack); }

Ref<Bones::BoneRewardsProperty> GetBoneRewardByGroup(const LevelPropertyBase& deal, int group) {
  // A negative group becomes a huge number in the conversion, so this one comparison rejects both
  // ends of the range.
  return size_t(group) < deal.BoneRewards.size() ? deal.BoneRewards[size_t(group)] : nullptr;
}
bool HasWildCard(const LevelPropertyBase& deal) {
  return std::ranges::count(deal.Playfield, CardExtraType::WILD, &CardProperty::ExtraType) > 0;
}
bool HasGoldenGlade(const LevelPropertyBase& deal) { return deal.Challenge && !deal.Challenge->CardValues.empty(); }
bool HasConnectedCardsInViewport(const LevelPropertyBase& deal) {
  return std::ranges::any_of(deal.Playfield, [](auto& card) {
    return card.ConnectedCardIndex >= 0 && card.Position.y < PlayfieldConstants::LadderScrollThresholdY;
  });
}
int GetScrollLadderPageIndex(float maxPosY) {
  if (maxPosY <= PlayfieldConstants::LadderScrollThresholdY) return 0;
  // Rounds to the nearest page: 1784 / 1190 + 0.5 is just under 2 and gives 1, while 1785 gives 2.
  // Heights just above 700 are already past half a page, so they give 1 and not 0.
  return int(maxPosY / PlayfieldConstants::ScrollLadderPageSizeY + 0.5f);
}

bool IsAllBoneRewardsCollected(const Bones::BoneRewardsProperty* rewards) {
  return !rewards || std::ranges::all_of(rewards->Rewards, [](auto& reward) { return bool(reward->Collected); });
}
bool EqualsWithoutCollected(const Bones::BoneRewardsProperty* a, const Bones::BoneRewardsProperty* b) {
  // A null pointer is compared as an empty list. The comparison goes pair by pair, so order and
  // number of rewards matter.
  static const Bones::BoneRewardsProperty kNone;
  return std::ranges::equal((a ? a : &kNone)->Rewards, (b ? b : &kNone)->Rewards, [](auto& x, auto& y) {
    return x->RewardType.Value() == y->RewardType.Value() && x->BonesCount.Value() == y->BonesCount.Value() &&
           x->RewardsCount.Value() == y->RewardsCount.Value();
  });
}

int GetStreakNumberOfCards(const Streaks::StreakElementProperty* streak) {
  // No streak at all differs from a streak of type NONE, which leaves the switch and gives 0.
  if (!streak) return 5;
  switch (streak->StreakType) {
    case StreakType::COINS_SMALL:
    case StreakType::COINS_MEDIUM:
    case StreakType::COINS_LARGE: return 4;
    case StreakType::CARD:
    case StreakType::COLOR_BLACK:
    case StreakType::COLOR_RED: return 5;
    case StreakType::WILD: return 6;
    case StreakType::NONE: break;
  }
  return 0;
}
int GetStreakStarPointByStreakType(const Stars::StarLogicConfiguration& rules, int streakLength) {
  if (streakLength == 6) return rules.ScoreForStreakType6;
  // Any length other than 5 and 6, even 0, earns the points of a streak of 4.
  return streakLength == 5 ? rules.ScoreForStreakType5 : rules.ScoreForStreakType4;
}

}  // namespace Features::Playfield::Data::Extensions
