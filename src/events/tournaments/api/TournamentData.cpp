/*
 * Converts what the contest service tells about runs, players and bonuses into the records that
 * the tournament screens read. Times become seconds on the game's clock, and prizes of places and
 * bonuses pass through one filter, so that both follow the same order and limit. The helpers build
 * whole new data objects for the threshold and offline states instead of changing the present one.
 */
#include "events/tournaments/api/TournamentData.h"

namespace Features::Tournaments {

using namespace Common;
using namespace Common::Contests;

/// What a tournament can give, in the order in which it is shown.
static constexpr SkuId kOrderedListOfSkuRewards[] = {
    SkuId::Credits,
    SkuId::DecoItem,
    SkuId::DecoCoupon,
    SkuId::FreeRound,
    SkuId::FreeWild,
    SkuId::FreePlus5,
    SkuId::FreeUndo,
    SkuId::PowerUpRemoveCards,
    SkuId::PowerUpClearPlayables,
    SkuId::PowerUpWildDrop,
    SkuId::PowerUpRemoveValueChangers,
    SkuId::PowerUpRemoveCodeBreakers,
    SkuId::PowerUpRemoveBombs,
};
// Counts kinds, not units: 500 credits take one of the three places.
static constexpr size_t kMaxAllowedRewardsCount = 3;

// For these two the amount is the decoration's number, so it must not be shown or summed as a
// quantity.
bool IsDecoSku(SkuId sku) { return sku == SkuId::DecoItem || sku == SkuId::DecoCoupon; }

// ---- the run

TournamentRun TournamentRun::From(const Contests::ContestRun& run, double now,
                                  Ref<const Common::TournamentAdditionalData> additionalData) {
  TournamentTimeRange times;
  // The cast comes before the division to keep fractions: with now = 100 and 1500 ms to go, the
  // start is 101.5.
  times.StartTime = now + double(run.TimeToStartMs) / 1000;
  times.EndTime = now + double(run.TimeToFinishMs) / 1000;
  times.TimeLeftToEnterBoard = now + double(run.TimeLeftToEnterBoardMs) / 1000;
  return {.RunId = run.RunId,
          .IsJoined = run.Joined,
          .IsInBoard = run.InBoard,
          .ContestUser = run.User,
          .ScoreThreshold = run.ScoreThreshold,
          .TimeRange = times,
          .TournamentAdditionalData = std::move(additionalData)};
}

namespace TournamentDataHelper {

// Makes a board of one row, the player's own, so that SelfCompetitor works as it does on a real
// board. Without a contest user the row keeps its default rank and score.
Ref<TournamentData> CreateThresholdTournamentData(TournamentRun run) {
  auto data = std::make_shared<TournamentData>(TournamentDataState::Threshold);
  TournamentCompetitor player;
  player.ContestName = "contestPlayerName";  // screens take the profile's
  player.FacebookName = "facebookName";
  if (run.ContestUser) {
    player.Rank = run.ContestUser->Rank;
    player.Score = run.ContestUser->Score;
  }
  data->TournamentCompetitors.emplace().CompetitorsHolder.push_back(std::move(player));
  data->TournamentCompetitors->SelfIndex = 0;
  // Has to come after the reads of ContestUser above, since the move empties the run.
  data->TournamentRun = std::move(run);
  return data;
}

Ref<TournamentData> CreateOfflineTournamentData(const TournamentData* current) {
  // Works on a copy, so whoever still holds the present data sees no change. With no present data
  // it starts from an empty record.
  auto data = std::make_shared<TournamentData>(current ? *current : TournamentData());
  data->State = TournamentDataState::Offline;
  data->FinalRank = -1;
  return data;
}

std::optional<TournamentCompetitors> CreateTournamentCompetitors(const std::string& userId,
                                                                 const std::vector<ContestPlayer>& players) {
  auto board = CreateCompetitors<TournamentCompetitors>(
      userId, players, [](TournamentCompetitor& row, const ContestPlayer& player) {
        if (player.Rewards) row.TournamentCompetitorReward = CreateTournamentReward(player.Rewards->SkuList);
      });
  // A board without the player is treated as no board at all, so callers need not handle a missing
  // own row.
  if (!board.SelfCompetitor()) return {};
  return board;
}

}  // namespace TournamentDataHelper

// ---- rewards

namespace {

using RewardUnits = std::vector<std::pair<SkuId, std::optional<std::int64_t>>>;

TournamentCompetitorReward TakeMaximumOfAllowed(const RewardUnits& units) {
  TournamentCompetitorReward reward;
  // Walks the fixed order, not the units. Undo 2, credits 500, credits 900, wild 1 and decoration
  // 12 become credits 500, decoration 12, wild 1: the second credits lose to the first, and undo
  // comes fourth.
  for (auto sku : kOrderedListOfSkuRewards) {
    if (reward.Rewards.size() == kMaxAllowedRewardsCount) break;
    // Tests whether an amount is there, not its value: an amount of 0 is taken and uses up a
    // place. A unit without one is passed over for a later unit of the same kind.
    auto unit = std::ranges::find_if(units, [sku](auto& any) { return any.first == sku && any.second; });
    if (unit != units.end()) reward.Rewards[sku] = *unit->second;
  }
  return reward;
}

/// The deco's number, or how many; none where the unit doesn't tell.
template <class Map>
std::optional<std::int64_t> AmountIn(const Map& data, SkuId sku) {
  auto found = data.find(IsDecoSku(sku) ? BonusDataNames::DecoKey : BonusDataNames::AmountKey);
  if (found == data.end()) return {};
  try {
    // Read as a double, so that 500.0 is accepted too; the cast cuts a fraction off, 2.7 to 2.
    return std::int64_t(ParseJson<double>(found->second.Text));
  } catch (const JsonError&) {
    return {};
  }
}

}  // namespace

TournamentCompetitorReward CreateTournamentReward(const std::vector<ContestSkuReward>& rewards) {
  RewardUnits units;
  for (auto& reward : rewards) {
    auto sku = SkuId(reward.SkuId);
    // Caught for each reward separately, so one that can't be read doesn't cost the place its
    // others.
    try {
      auto data = ParseJson<std::map<std::string, JsonText, std::less<>>>(reward.SkuData.Text);
      units.emplace_back(sku, AmountIn(data, sku));
    } catch (const JsonError&) {  // no object: it tells no amount
    }
  }
  return TakeMaximumOfAllowed(units);
}

TournamentBonus CreateTournamentBonus(const Bonus& bonus) {
  RewardUnits units;
  for (auto& unit : bonus.SkuUnits) units.emplace_back(SkuId(unit.SkuId), AmountIn(unit.SkuData, SkuId(unit.SkuId)));
  TournamentBonus made;
  made.TournamentCompetitorReward = TakeMaximumOfAllowed(units);
  made.BonusId = bonus.Id;
  made.RunId = ExtractRunId(bonus);
  made.Rank = std::int32_t(ExtractRank(bonus));
  // Looks only at what the filter let through. A bonus of unknown kinds alone, or with nothing but
  // zeros, ends as None.
  bool hasAny = std::ranges::any_of(made.TournamentCompetitorReward.Rewards, [](auto& any) { return any.second > 0; });
  made.BonusState = hasAny ? ContestBonusState::Reward : ContestBonusState::None;
  return made;
}

}  // namespace Features::Tournaments
