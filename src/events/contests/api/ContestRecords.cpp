#include "events/contests/api/ContestRecords.h"

namespace Common::Contests {

std::string TagName(ContestTag tag) {
  switch (tag) {
    case ContestTag::Tournament: return "Tournament";
    case ContestTag::MastersLeague: return "Masters";
    case ContestTag::MonthlyLeague: return "Monthly";
  }
  throw ArgumentOutOfRange("contestTag", std::to_string(int(tag)));
}

BonusType GetBonusTypeByLeague(ContestTag tag) {
  switch (tag) {
    case ContestTag::Tournament: return BonusType::Tournament;
    case ContestTag::MastersLeague: return BonusType::MasterLeague;
    case ContestTag::MonthlyLeague: return BonusType::MonthlyLeague;
  }
  throw ArgumentOutOfRange("tag", std::to_string(int(tag)));
}

void ContestUser::Describe(Fields<ContestUser>& f) {
  f("rank", &ContestUser::Rank);
  f("score", &ContestUser::Score);
}

void ContestRun::Describe(Fields<ContestRun>& f) {
  f("runId", &ContestRun::RunId);
  f("name", &ContestRun::Name);
  f("contestType", &ContestRun::ContestType);
  f("tags", &ContestRun::Tags);
  f("timeToStartMs", &ContestRun::TimeToStartMs);
  f("timeToFinishMs", &ContestRun::TimeToFinishMs);
  f("timeLeftToJoinRunMs", &ContestRun::TimeLeftToJoinRunMs);
  f("timeLeftToEnterBoardMs", &ContestRun::TimeLeftToEnterBoardMs);
  f("joined", &ContestRun::Joined);
  f("inBoard", &ContestRun::InBoard);
  f("durationMs", &ContestRun::DurationMs);
  f("scoreThreshold", &ContestRun::ScoreThreshold);
  f("additionalData", &ContestRun::AdditionalData);
  f("user", &ContestRun::User);
}

void UserInfo::Describe(Fields<UserInfo>& f) {
  f("contestPlayerName", &UserInfo::ContestName);
  f("firstName", &UserInfo::FacebookFirstName);
}

void ContestSkuReward::Describe(Fields<ContestSkuReward>& f) {
  f("skuId", &ContestSkuReward::SkuId);
  f("skuData", &ContestSkuReward::SkuData);
}

void RewardAdditionalData::Describe(Fields<RewardAdditionalData>& f) {
  f("leagueRewardViewType", &RewardAdditionalData::LeagueRewardViewType);
}

void ContestRewards::Describe(Fields<ContestRewards>& f) {
  f("skuList", &ContestRewards::SkuList);
  f("additionalData", &ContestRewards::AdditionalData);
}

void ContestPlayer::Describe(Fields<ContestPlayer>& f) {
  f("userId", &ContestPlayer::UserId);
  f("score", &ContestPlayer::Score);
  f("rank", &ContestPlayer::Rank);
  f("userInfo", &ContestPlayer::Info);
  f("rewards", &ContestPlayer::Rewards);
}

void ContestBoard::Describe(Fields<ContestBoard>& f) {
  f("runId", &ContestBoard::RunId);
  f("totalPlayersCount", &ContestBoard::TotalPlayersCount);
  f("players", &ContestBoard::Players);
}

// ---- bonuses

template <class T>
static T Extract(const BonusBase& bonus, const char* name) {
  auto found = bonus.AdditionalData.find(name);
  if (found == bonus.AdditionalData.end()) return {};
  try {
    return ParseJson<T>(found->second.Text);
  } catch (const JsonError&) {
    return {};
  }
}

std::string ExtractRunId(const BonusBase& bonus) { return Extract<std::string>(bonus, "runId"); }
std::int64_t ExtractRank(const BonusBase& bonus) { return Extract<std::int64_t>(bonus, "rank"); }
std::int64_t ExtractScore(const BonusBase& bonus) { return Extract<std::int64_t>(bonus, "score"); }
std::string ExtractLeagueRewardType(const BonusBase& bonus) {
  return Extract<std::string>(bonus, "leagueRewardViewType");
}

}  // namespace Common::Contests
