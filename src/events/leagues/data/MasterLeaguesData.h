#pragma once
#include "base/Random.h"
#include "events/contests/api/ContestRecords.h"

// What the game knows of a league. A league's data is replaced whole with each change, and never edited.

namespace Features::MasterLeagues {

using Common::Contests::ContestTag;

enum class MasterLeaguesDataState {
  Undefined,
  Fetching,
  Absent,    ///< no league to show, or none that the player has joined
  Active,    ///< the player is on the board
  Finished,  ///< the prize is on its way
  Future,
  Reward,        ///< the prize waits to be collected
  BlockByLevel,  ///< the player has levels of the map left to win
  Error
};

enum class MasterLeaguesErrorType {
  ContactSupportError,
  ReopenPopupError,
  CalculatingResultError,
  NewLeagueLoadingError,  ///< marks a prize whose board could not be loaded
  NoRecentLeague,
  NoFinishedActiveLeague,
  NoPlayerInRecentLeague,
  NoPlayerInFinishedActiveLeague
};

/// How good a place was; the first is gold.
enum class MasterLeaguesRewardType { None = -1, First, Second, Third, Fourth, Fifth, Sixth };
MasterLeaguesRewardType GetLeagueRewardTypeByString(std::string_view text);

struct MasterLeaguesCompetitorReward {
  MasterLeaguesRewardType RewardType = MasterLeaguesRewardType::None;
  std::int64_t Amount = 0;
};
struct MasterLeaguesCompetitor : Common::Contests::ContestCompetitorBase {
  std::optional<MasterLeaguesCompetitorReward> Reward;  ///< of this place
};
using MasterLeaguesCompetitors = Common::Contests::ContestCompetitorsBase<MasterLeaguesCompetitor>;

struct MasterLeaguesRun {
  std::string RunId;
  Common::Contests::ContestTimeRange TimeRange;
};

/// What a chest gives of one kind.
struct ChestWin {
  std::vector<std::int32_t> OtherRewardsAmount;  ///< what it could have held; two in the masters league
  std::int32_t WinRewardAmount = 0;
};

struct MasterLeaguesBonus : Common::Contests::ContestBonusBase {
  std::int32_t Score = 0;
  MasterLeaguesRewardType LeaguesRewardType = MasterLeaguesRewardType::None;
  std::map<Common::SkuId, ChestWin> Rewards;

  bool HasRewards() const;
  /// An empty one for a kind that the bonus lacks.
  ChestWin GetRewardBySku(Common::SkuId sku) const;
};

struct MasterLeaguesData {
  MasterLeaguesDataState State = MasterLeaguesDataState::Undefined;
  MasterLeaguesCompetitors Competitors;
  std::optional<MasterLeaguesErrorType> Error;  ///< in Error, and in Reward without a board
  std::optional<MasterLeaguesBonus> Bonus;      ///< in Reward
  std::optional<MasterLeaguesRun> Run;          ///< in Active and Future
  std::int32_t Round = 0;                       ///< the player's, in Active

  bool IsActive() const { return State == MasterLeaguesDataState::Active; }
  bool IsReward() const { return State == MasterLeaguesDataState::Reward; }
  bool ContainsReward() const { return IsReward() && Bonus && Bonus->HasRewards(); }
  /// Such a place of the monthly league gives loose coins, and no safe.
  bool IsRankLowerThanRequiredForReward() const { return Bonus && Bonus->Rank > kMaxRankWithReward; }

  static constexpr int kMaxRankWithReward = 5;
};
using LeagueDataRef = Ref<const MasterLeaguesData>;

/// The board of a league that is still to come: all its players have this name.
MasterLeaguesCompetitors CreateComingSoonCompetitors(ContestTag tag, const std::string& name);
MasterLeaguesCompetitors CreateMasterLeaguesCompetitors(const std::string& userId,
                                                        const std::vector<Common::Contests::ContestPlayer>& players);
/// What the player has won is drawn here. A unit that can't be read is left out; of two of a kind the first one counts.
MasterLeaguesBonus CreateLeagueBonus(ContestTag tag, const Common::Bonus& bonus, IRandom& random);

/// The boosters among them, in the order in which they are picked.
std::vector<Common::SkuId> GetSortedMasterLeagueRewardsSkuIds(const std::map<Common::SkuId, ChestWin>& rewards);

}  // namespace Features::MasterLeagues
