/*
 * Maps the tournament state, its rules and its result to JSON. The records nest: the properties
 * lead to the additional data, which leads to the scope and the list of triggers, and each level
 * names just its own keys. Ref, string and container fields are registered with Write::NotNull,
 * while numbers, flags and enums are not.
 */
#include "common/player/records/TournamentRecords.h"

namespace Common {

// The three members come from the CardValue base, so these pointers to member have a base class
// type; the keys are the tournament's own.
void TournamentLuckyCard::Describe(Fields<TournamentLuckyCard>& f) {
  f("tournament_lucky_card_face_type", &TournamentLuckyCard::CardFace);
  f("tournament_lucky_card_suit_type", &TournamentLuckyCard::CardSuit);
  f("tournament_lucky_card_color_type", &TournamentLuckyCard::CardColor);
}
void TriggerConfiguration::Describe(Fields<TriggerConfiguration>& f) {
  f("triggerType", &TriggerConfiguration::TriggerType);
  f("points", &TriggerConfiguration::Points);
}
void TournamentScope::Describe(Fields<TournamentScope>& f) {
  f("levelTypes", &TournamentScope::LevelTypes, Write::NotNull);
  f("replay", &TournamentScope::Replay);
}
void TournamentAdditionalData::Describe(Fields<TournamentAdditionalData>& f) {
  f("scope", &TournamentAdditionalData::Scope, Write::NotNull);
  f("triggers", &TournamentAdditionalData::Triggers, Write::NotNull);
  f("modeMultipliers", &TournamentAdditionalData::ModeMultipliers, Write::NotNull);
}
void TournamentProperties::Describe(Fields<TournamentProperties>& f) {
  f("remainingCardTutorialRequired", &TournamentProperties::RemainingCardTutorialRequired);
  f("goldenGladeRemainingCardTutorialRequired", &TournamentProperties::GoldenGladeRemainingCardTutorialRequired);
  f("isRulesPopupRequired", &TournamentProperties::IsRulesPopupRequired);
  f("isLeaderboardPopupRequired", &TournamentProperties::IsLeaderboardPopupRequired);
  f("isBadgeTutorialRequired", &TournamentProperties::IsBadgeTutorialRequired);
  // Key and member differ in wording here and on several lines below, so look up a stored name in
  // this list and don't derive it from the member.
  f("isLuckyCardRulePopupTutorialRequired", &TournamentProperties::IsFirstLuckyCardRulePopupTutorial);
  f("isLuckyCardLevelTutorialRequired", &TournamentProperties::IsFirstLuckyCardLevelTutorial);
  f("additionalData", &TournamentProperties::AdditionalData, Write::NotNull);
  f("endTime", &TournamentProperties::EndTime);
  f("tournamentLuckyCard", &TournamentProperties::TournamentLuckyCard, Write::NotNull);
  f("isTooltipInfoPopupTutorialRequired", &TournamentProperties::IsTooltipInfoPopupTutorial);
  // The key lacks the "Open" of the member name.
  f("tooltipCounter", &TournamentProperties::OpenTooltipCounter);
  f("isInfoButtonLeaderboardTutorialRequired", &TournamentProperties::IsInfoButtonLeaderboardPopupTutorial);
  f("isLuckyCardInfoPopupTutorialRequired", &TournamentProperties::IsSelectLuckyCardButtonInfoPopupTutorial);
  // The leading "m" is part of the stored key; dropping it would name a different field.
  f("mIsDecoItemTutorialRequired", &TournamentProperties::IsDecoItemTutorialRequired);
}
void TournamentResultProperties::Describe(Fields<TournamentResultProperties>& f) {
  f("rank", &TournamentResultProperties::Rank);
  f("runId", &TournamentResultProperties::RunId, Write::NotNull);
  // Same "m" prefix in the key, while "rank" and "runId" have none.
  f("mProcessRequired", &TournamentResultProperties::ProcessRequired);
}

}  // namespace Common
