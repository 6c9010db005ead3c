#pragma once
#include "common/finance/RewardConversion.h"
#include "common/player/records/TournamentRecords.h"
#include "events/contests/api/ContestRecords.h"

// The lucky card tournament as the game shows it.

namespace Features::Tournaments {

/// Seconds of the game's clock; 0: not set.
struct TournamentTimeRange : Common::Contests::ContestTimeRange {
  double TimeLeftToEnterBoard = 0;  ///< when the board closes for those who aren't on it yet
  double GetTimeToEndJoin(double now) const {
    return StartTime != 0 && TimeLeftToEnterBoard != 0 ? std::max(0., TimeLeftToEnterBoard - now) : 0;
  }
  bool IsTimeToJoin(double now) const { return GetTimeToEndJoin(now) > 0; }
};

/// What a place wins: up to three kinds in the order in which they are shown. For a decoration the amount is its
/// number.
struct TournamentCompetitorReward {
  Common::SkuAmounts Rewards;
};
bool IsDecoSku(Common::SkuId sku);

struct TournamentCompetitor : Common::Contests::ContestCompetitorBase {
  Tournaments::TournamentCompetitorReward TournamentCompetitorReward;
};
using TournamentCompetitors = Common::Contests::ContestCompetitorsBase<TournamentCompetitor>;

struct TournamentBonus : Common::Contests::ContestBonusBase {
  Tournaments::TournamentCompetitorReward TournamentCompetitorReward;
};

/// The run that the player takes part in.
struct TournamentRun {
  std::string RunId;
  bool IsJoined = false, IsInBoard = false;
  std::optional<Common::Contests::ContestUser> ContestUser;
  std::int64_t ScoreThreshold = 0;  ///< what the player needs for a place on the board
  TournamentTimeRange TimeRange;
  Ref<const Common::TournamentAdditionalData> TournamentAdditionalData;  ///< may be none

  /// The times of the answer count from `now`, in seconds.
  static TournamentRun From(const Common::Contests::ContestRun& run, double now,
                            Ref<const Common::TournamentAdditionalData> additionalData);
  bool IsThresholdPassed() const { return (ContestUser ? ContestUser->Score : 0) >= ScoreThreshold; }
};

enum class TournamentDataState {
  Absent,       ///< no tournament runs
  Loading,      ///< it is being asked for
  Threshold,    ///< the player has joined, with too few points for the board
  Leaderboard,  ///< the player is on the board
  Reward,       ///< the run is over and a prize waits
  Lose,         ///< the run is over without a prize
  Error,
  Offline,  ///< what was known last
};
enum class TournamentErrorType {
  General,
  WrongConfiguration,      ///< nothing in the run earns points
  PlayerNotFound,          ///< the board lacks the player
  CalculatingResultError,  ///< the run is over, its prize hasn't come yet
};

/// All that the screens know of the tournament. Replaced as a whole at each change.
struct TournamentData {
  TournamentDataState State = TournamentDataState::Absent;
  std::optional<Tournaments::TournamentRun> TournamentRun;                  ///< Threshold, Leaderboard
  std::optional<Tournaments::TournamentCompetitors> TournamentCompetitors;  ///< at the end it may be none
  std::optional<Tournaments::TournamentBonus> TournamentBonus;              ///< Reward
  std::optional<TournamentErrorType> ErrorType;                             ///< Error
  std::int32_t FinalRank = -1;                                              ///< Lose

  const TournamentCompetitor* SelfCompetitor() const {
    return TournamentCompetitors ? TournamentCompetitors->SelfCompetitor() : nullptr;
  }
  /// Over, with a result that the player hasn't taken note of.
  bool IsFinal() const { return State == TournamentDataState::Reward || State == TournamentDataState::Lose; }
};

namespace TournamentDataHelper {
Ref<TournamentData> CreateThresholdTournamentData(TournamentRun run);
/// Keeps what the present data tell; there may be none.
Ref<TournamentData> CreateOfflineTournamentData(const TournamentData* current);
/// None when the player isn't on the board.
std::optional<TournamentCompetitors> CreateTournamentCompetitors(
    const std::string& userId, const std::vector<Common::Contests::ContestPlayer>& players);
}  // namespace TournamentDataHelper

// Of what a place or a bonus brings, the first three kinds that tournaments know. A unit without an amount is left out,
// and of a kind that stands there twice the first one counts.
TournamentCompetitorReward CreateTournamentReward(const std::vector<Common::Contests::ContestSkuReward>& rewards);
TournamentBonus CreateTournamentBonus(const Common::Bonus& bonus);

}  // namespace Features::Tournaments
