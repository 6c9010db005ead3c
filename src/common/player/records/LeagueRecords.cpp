/*
 * Ties the league records to JSON keys that equal the member names, capitals included. LeagueData
 * is the root and combines the league's own records with two tournament records. Because key and
 * member share a name, renaming a member must leave the key string as it is, or data saved under
 * the old key no longer matches.
 */
#include "common/player/records/LeagueRecords.h"

namespace Common {

void ClubMemberProperty::Describe(Fields<ClubMemberProperty>& f) { f("LeagueScore", &ClubMemberProperty::LeagueScore); }
void LeagueInfoProperty::Describe(Fields<LeagueInfoProperty>& f) {
  f("Round", &LeagueInfoProperty::Round);
  f("FirstStartPerLeague", &LeagueInfoProperty::FirstStartPerLeague);
}
void MasterLeagueLuckyWheelProperty::Describe(Fields<MasterLeagueLuckyWheelProperty>& f) {
  f("Progress", &MasterLeagueLuckyWheelProperty::Progress);
}
void LeagueHistoryProperty::Describe(Fields<LeagueHistoryProperty>& f) {
  f("LeagueUUID", &LeagueHistoryProperty::LeagueUUID);
  f("Rank", &LeagueHistoryProperty::Rank);
  f("Score", &LeagueHistoryProperty::Score);
  f("CollectTime", &LeagueHistoryProperty::CollectTime);
}
void LeagueData::Describe(Fields<LeagueData>& f) {
  f("LeagueRegion", &LeagueData::LeagueRegion);
  // The list of past results; its entries are described by LeagueHistoryProperty above.
  f("LeagueHistory", &LeagueData::LeagueHistory);
  f("LeagueInfo", &LeagueData::LeagueInfo);
  f("MasterLeagueLuckyWheelInfo", &LeagueData::MasterLeagueLuckyWheelInfo);
  f("ClubMember", &LeagueData::ClubMember);
  f("TournamentProperties", &LeagueData::TournamentProperties);
  f("TournamentResultProperties", &LeagueData::TournamentResultProperties);
}

}  // namespace Common
