#pragma once
#include <algorithm>

#include "common/rewards/Sku.h"
#include "session/bonuses/api/Bonus.h"

// What the tournament and the two leagues have in common.

namespace Common::Contests {

/// The kinds of contests.
enum class ContestTag { Tournament, MastersLeague, MonthlyLeague };
/// How the services name the kind.
std::string TagName(ContestTag tag);
/// The kind of the bonus that closes a run.
BonusType GetBonusTypeByLeague(ContestTag tag);

// ---- as the services send it

struct ContestUser {
  std::optional<std::int32_t> Rank;
  std::int64_t Score = 0;
  static void Describe(Fields<ContestUser>& f);
};
/// One round of a contest. Its times are milliseconds from the moment of the answer.
struct ContestRun {
  std::string RunId, Name, ContestType;
  std::vector<std::string> Tags;
  std::int64_t TimeToStartMs = 0, TimeToFinishMs = 0, TimeLeftToJoinRunMs = 0, TimeLeftToEnterBoardMs = 0;
  bool Joined = false, InBoard = false;
  std::int64_t DurationMs = 0, ScoreThreshold = 0;
  JsonText AdditionalData;  ///< the contest's own settings
  std::optional<ContestUser> User;
  static void Describe(Fields<ContestRun>& f);
};

struct UserInfo {
  std::string ContestName, FacebookFirstName;
  static void Describe(Fields<UserInfo>& f);
};
struct ContestSkuReward {
  std::int32_t SkuId = 0;
  JsonText SkuData;
  static void Describe(Fields<ContestSkuReward>& f);
};
struct RewardAdditionalData {
  std::string LeagueRewardViewType;
  static void Describe(Fields<RewardAdditionalData>& f);
};
struct ContestRewards {
  std::vector<ContestSkuReward> SkuList;
  RewardAdditionalData AdditionalData;
  static void Describe(Fields<ContestRewards>& f);
};
struct ContestPlayer {
  std::string UserId;
  std::int64_t Score = 0;
  std::int32_t Rank = 0;
  std::optional<UserInfo> Info;
  std::optional<ContestRewards> Rewards;  ///< of the player's place
  static void Describe(Fields<ContestPlayer>& f);
};
struct ContestBoard {
  std::string RunId;
  std::int64_t TotalPlayersCount = 0;
  std::vector<ContestPlayer> Players;
  static void Describe(Fields<ContestBoard>& f);
};

// ---- as the game holds it

/// One row of a board.
struct ContestCompetitorBase {
  std::string FacebookName, ContestName;
  std::optional<std::int32_t> Rank;
  std::int64_t Score = 0;
};

template <class TCompetitor>
struct ContestCompetitorsBase {
  static constexpr int DefaultSelfIndex = -1;
  int SelfIndex = DefaultSelfIndex;  ///< the player's own row
  std::vector<TCompetitor> CompetitorsHolder;

  const TCompetitor* SelfCompetitor() const {
    return SelfIndex >= 0 && SelfIndex < int(CompetitorsHolder.size()) ? &CompetitorsHolder[SelfIndex] : nullptr;
  }
};

/// As boards show them: by rank, those without one first, equal ones as they came.
template <class TCompetitors>
TCompetitors InRankOrder(const TCompetitors& competitors) {
  auto& all = competitors.CompetitorsHolder;
  std::vector<int> order(all.size());
  for (int i = 0; i < int(order.size()); ++i) order[i] = i;
  std::ranges::sort(order, {}, [&](int index) { return std::pair(all[index].Rank, index); });
  TCompetitors ordered;
  for (int index : order) {
    if (index == competitors.SelfIndex) ordered.SelfIndex = int(ordered.CompetitorsHolder.size());
    ordered.CompetitorsHolder.push_back(all[index]);
  }
  return ordered;
}

/// Makes the board's rows; the feature adds what a place wins: (TCompetitor&, const ContestPlayer&). SelfIndex stays -1
/// when the player isn't on the board.
template <class TCompetitors, class F>
TCompetitors CreateCompetitors(const std::string& userId, const std::vector<ContestPlayer>& players, F addReward) {
  TCompetitors made;
  for (auto& player : players) {
    if (player.UserId == userId) made.SelfIndex = int(made.CompetitorsHolder.size());
    auto& row = made.CompetitorsHolder.emplace_back();
    auto info = player.Info.value_or(UserInfo{"Farmer", ""});
    row.FacebookName = info.FacebookFirstName;
    row.ContestName = info.ContestName;
    row.Rank = player.Rank;
    row.Score = player.Score;
    addReward(row, player);
  }
  return made;
}

enum class ContestBonusState { None, Reward };
/// What a run has brought the player.
struct ContestBonusBase {
  std::int32_t Rank = 0;
  std::int64_t BonusId = 0;
  std::string RunId;
  ContestBonusState BonusState = ContestBonusState::None;
};

// Read from a bonus's additional data. Without such a value: empty, and 0.
std::string ExtractRunId(const BonusBase& bonus);
std::int64_t ExtractRank(const BonusBase& bonus);
std::int64_t ExtractScore(const BonusBase& bonus);
std::string ExtractLeagueRewardType(const BonusBase& bonus);

/// Seconds of the game's clock; 0: not set.
struct ContestTimeRange {
  double StartTime = 0, EndTime = 0;
  bool IsInRange(double time) const { return StartTime < time && time < EndTime; }
  bool IsValid() const { return StartTime != 0 && EndTime != 0; }
  double GetTimeTillFinish(double now) const { return IsValid() ? std::max(0., EndTime - now) : 0; }
};

}  // namespace Common::Contests
