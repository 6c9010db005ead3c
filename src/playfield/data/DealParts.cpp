/*
 * Maps the members of several deal records to the keys of their stored form, one static Describe
 * for each record. Each call hands the Fields object a key and a member pointer, and enum members
 * go through AddByName so that they are stored as names, such as "ON", not as numbers. Nothing is
 * read or written here; the shared field machinery uses these lists for that. Keys are part of the
 * stored format, so a member may be renamed freely while its key must stay.
 */
#include "playfield/data/Groups.h"
#include "playfield/data/LevelText.h"
#include "playfield/data/SpecialCards.h"
#include "playfield/data/Streaks.h"

namespace Features::Playfield::Data {

void Groups::GroupProperty::Describe(Fields<GroupProperty>& f) {
  AddByName(f, "OffsetType", &GroupProperty::OffsetType);
  f("OffsetStart", &GroupProperty::OffsetStart);
  f("OffsetEnd", &GroupProperty::OffsetEnd);
  // Key and member differ here and in the next two entries: stored "DrawnOffset" fills
  // GenerateOffset, "DrawType" fills GenerateType.
  f("DrawnOffset", &GroupProperty::GenerateOffset);
  AddByName(f, "DrawType", &GroupProperty::GenerateType);
  AddByName(f, "ReplacementType", &GroupProperty::DeckReplacementType);
  f("GroupIndex", &GroupProperty::GroupIndex);
  f("Priority", &GroupProperty::Priority);
  f("NumberOfCards", &GroupProperty::NumberOfCards);
}

void Streaks::StreakBoneProperty::Describe(Fields<StreakBoneProperty>& f) {
  AddByName(f, "Type", &StreakBoneProperty::Type);
  f("Count", &StreakBoneProperty::Count);
}
void Streaks::StreakElementProperty::Describe(Fields<StreakElementProperty>& f) {
  AddByName(f, "StreakType", &StreakElementProperty::StreakType);
  // May be null after reading, so users have to check it, as IsSame does for streak elements.
  f("BoneProperty", &StreakElementProperty::BoneProperty);
  f("StarPoints", &StreakElementProperty::StarPoints);
}
void Streaks::StreakProperty::Describe(Fields<StreakProperty>& f) {
  f("StreakPropertiesList", &StreakProperty::StreakList);
}

void Frog::FrogProperty::Describe(Fields<FrogProperty>& f) {
  AddByName(f, "StrategyType", &FrogProperty::StrategyType);
  AddByName(f, "PrizeType", &FrogProperty::PrizeType);
  f("StackCardPoints", &FrogProperty::StackCardPoints);
  f("PlayfieldCardPoints", &FrogProperty::PlayfieldCardPoints);
  f("ThresholdJumpPointsMin", &FrogProperty::ThresholdJumpPointsMin);
  f("ThresholdJumpPointsMax", &FrogProperty::ThresholdJumpPointsMax);
  f("UseNonPlayable", &FrogProperty::UseNonPlayable);
  f("UseSimulatedParams", &FrogProperty::UseSimulatedParams);
}
void Surprise::SurpriseCards::Describe(Fields<SurpriseCards>& f) {
  f("PositiveRatio", &SurpriseCards::PositiveRatio);
  f("MinBombMoves", &SurpriseCards::MinBombMoves);
  f("MaxBombMoves", &SurpriseCards::MaxBombMoves);
  f("MinCardsToAdd", &SurpriseCards::MinCardsToAdd);
  f("MaxCardsToAdd", &SurpriseCards::MaxCardsToAdd);
}
void CodeBreaker::CodeBreakerProperty::Describe(Fields<CodeBreakerProperty>& f) {
  AddByName(f, "Direction", &CodeBreakerProperty::Direction);
  // PositionText replaces the usual form of a vector for this member, as it does for UnfoldCenter
  // of a deal.
  f("Position", &CodeBreakerProperty::Position).As(PositionText());
  f("CardValues", &CodeBreakerProperty::CardValues);
}
void Challange::ChallengeProperty::Describe(Fields<ChallengeProperty>& f) {
  f("CardValues", &ChallengeProperty::CardValues);
  AddByName(f, "ChallengeType", &ChallengeProperty::ChallengeType);
}

}  // namespace Features::Playfield::Data
