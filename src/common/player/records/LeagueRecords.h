/*
 * Groups the player's league state under LeagueData: region, past results, and separate records
 * for the current league, the wheel, the club and the tournament. The history is held by value in
 * a vector, the other records through Ref, so code that uses one of those goes through the
 * reference first.
 */
#pragma once
#include "common/player/records/TournamentRecords.h"

namespace Common {

struct ClubMemberProperty : JsonData {
  std::int64_t LeagueScore = 0;
  static void Describe(Fields<ClubMemberProperty>& f);
};
struct LeagueInfoProperty : JsonData {
  std::int32_t Round = 0;
  bool FirstStartPerLeague = false;
  static void Describe(Fields<LeagueInfoProperty>& f);
};
struct MasterLeagueLuckyWheelProperty : JsonData {
  std::int32_t Progress = 0;
  // Clears the wheel's count in this record alone; the league's round and history are separate
  // records and stay.
  void ResetProgress() { Progress = 0; }
  static void Describe(Fields<MasterLeagueLuckyWheelProperty>& f);
};
struct LeagueHistoryProperty : JsonData {
  std::string LeagueUUID;
  std::int32_t Rank = 0;
  std::int64_t Score = 0;
  double CollectTime = 0;
  static void Describe(Fields<LeagueHistoryProperty>& f);
};
struct LeagueData : JsonData {
  std::string LeagueRegion;
  std::vector<LeagueHistoryProperty> LeagueHistory;
  Ref<LeagueInfoProperty> LeagueInfo;
  Ref<MasterLeagueLuckyWheelProperty> MasterLeagueLuckyWheelInfo;
  Ref<ClubMemberProperty> ClubMember;
  Ref<TournamentProperties> TournamentProperties;
  Ref<TournamentResultProperties> TournamentResultProperties;
  static void Describe(Fields<LeagueData>& f);
};

}  // namespace Common
