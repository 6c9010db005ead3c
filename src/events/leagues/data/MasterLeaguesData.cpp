/*
 * Turns contest records and bonuses into the league data that the badge and the boards read.
 * Competitor rows are built by the shared contest code, which calls back here to add each place's
 * prize. A bonus is built unit by unit: the masters league draws every win at random from a list
 * of amounts, other leagues read one fixed amount. Parsing is lenient: text that can't be read
 * becomes an empty optional, and the reward or unit it belongs to is left out.
 */
#include "events/leagues/data/MasterLeaguesData.h"

namespace Features::MasterLeagues {

using Common::SkuId;

// Exactly one character may follow the prefix, and it is the enum's number:
// "LEAGUE_REWARD_VIEW_TYPE_0" gives First and "LEAGUE_REWARD_VIEW_TYPE_5" gives Sixth. A 6, a
// letter, a second digit or another prefix gives None.
MasterLeaguesRewardType GetLeagueRewardTypeByString(std::string_view text) {
  constexpr std::string_view kPrefix = "LEAGUE_REWARD_VIEW_TYPE_";
  if (!text.starts_with(kPrefix) || text.size() != kPrefix.size() + 1) return MasterLeaguesRewardType::None;
  int type = text.back() - '0';
  return type >= 0 && type <= int(MasterLeaguesRewardType::Sixth) ? MasterLeaguesRewardType(type)
                                                                  : MasterLeaguesRewardType::None;
}

// A kind that is present with an amount of 0 does not count, so Rewards may be filled while this
// is false.
bool MasterLeaguesBonus::HasRewards() const {
  return std::ranges::any_of(Rewards, [](auto& reward) { return reward.second.WinRewardAmount > 0; });
}

ChestWin MasterLeaguesBonus::GetRewardBySku(SkuId sku) const {
  auto found = Rewards.find(sku);
  return found == Rewards.end() ? ChestWin() : found->second;
}

MasterLeaguesCompetitors CreateComingSoonCompetitors(ContestTag tag, const std::string& name) {
  constexpr int kMastersRows = 25, kMonthlyRows = 50;
  MasterLeaguesCompetitors board;
  // Ranks start at 1, so the last row has rank 25 or 50. The same name fills both text fields, and
  // no row carries a prize.
  for (int rank = 1; rank <= (tag == ContestTag::MastersLeague ? kMastersRows : kMonthlyRows); ++rank) {
    board.CompetitorsHolder.push_back({{name, name, rank, 0}, {}});
  }
  return board;
}

// ---- rewards

namespace {
struct RewardAmountDto {
  std::optional<std::int64_t> Amount;
  static void Describe(Fields<RewardAmountDto>& f) { f("amount", &RewardAmountDto::Amount); }
};

/// None for what has another form.
template <class T>
std::optional<T> TryParse(const JsonText& json) {
  try {
    return ParseJson<T>(json.Text);
  } catch (const JsonError&) {
    // Only JsonError is turned into an empty result; any other exception goes on to the caller.
    return {};
  }
}

template <class T>
std::optional<T> TryGet(const Common::SkuUnit& unit, const char* name) {
  // A missing key and a value that doesn't parse both come back empty, so callers can't tell them
  // apart.
  auto found = unit.SkuData.find(name);
  return found == unit.SkuData.end() ? std::nullopt : TryParse<T>(found->second);
}

std::optional<MasterLeaguesCompetitorReward> CreateLeagueReward(const Common::Contests::ContestPlayer& player) {
  if (!player.Rewards || player.Rewards->SkuList.empty()) return {};
  // Only the first unit of the list is read. Its JSON must parse, or the place has no reward at
  // all; parsed data without an amount still gives a reward, of 0.
  auto data = TryParse<RewardAmountDto>(player.Rewards->SkuList[0].SkuData);
  if (!data) return {};
  return MasterLeaguesCompetitorReward{GetLeagueRewardTypeByString(player.Rewards->AdditionalData.LeagueRewardViewType),
                                       data->Amount.value_or(0)};
}

/// The masters league names its boosters by the lists of amounts that they can come in.
SkuId MapSkuId(SkuId sku) {
  switch (sku) {
    case SkuId::FreeWildArray: return SkuId::FreeWild;
    case SkuId::FreeUndoArray: return SkuId::FreeUndo;
    case SkuId::FreePlus5Array: return SkuId::FreePlus5;
    case SkuId::FreeRoundArray: return SkuId::FreeRound;
    default: return sku;
  }
}

// Each value gets a random key and the list is sorted by key: the first wins, the next two become
// what the chest could have held. Values 1, 2, 3 with keys 50, 10, 30 sort to 2, 3, 1, so 2 is won
// and 3 and 1 are the others. Fewer than three values give no win; those beyond the third place
// are dropped.
std::optional<ChestWin> DrawWin(const Common::SkuUnit& unit, IRandom& random) {
  constexpr size_t kNeeded = 3;
  auto values = TryGet<std::vector<std::int32_t>>(unit, "values");
  if (!values || values->size() < kNeeded) return {};
  std::vector<std::pair<std::int32_t, std::int32_t>> shuffled;  // by a number drawn for each
  for (auto value : *values) shuffled.emplace_back(random.Next(), value);
  std::ranges::sort(shuffled, {}, &std::pair<std::int32_t, std::int32_t>::first);
  return ChestWin{{shuffled[1].second, shuffled[2].second}, shuffled[0].second};
}

std::optional<ChestWin> ReadWin(const Common::SkuUnit& unit) {
  auto amount = TryGet<std::int64_t>(unit, Common::BonusDataNames::AmountKey);
  if (!amount) return {};
  return ChestWin{{}, std::int32_t(*amount)};
}
}  // namespace

MasterLeaguesCompetitors CreateMasterLeaguesCompetitors(const std::string& userId,
                                                        const std::vector<Common::Contests::ContestPlayer>& players) {
  return Common::Contests::CreateCompetitors<MasterLeaguesCompetitors>(
      userId, players, [](MasterLeaguesCompetitor& row, auto& player) { row.Reward = CreateLeagueReward(player); });
}

MasterLeaguesBonus CreateLeagueBonus(ContestTag tag, const Common::Bonus& bonus, IRandom& random) {
  MasterLeaguesBonus made;
  made.BonusId = bonus.Id;
  made.RunId = Common::Contests::ExtractRunId(bonus);
  made.Rank = std::int32_t(Common::Contests::ExtractRank(bonus));
  made.Score = std::int32_t(Common::Contests::ExtractScore(bonus));
  made.LeaguesRewardType = GetLeagueRewardTypeByString(Common::Contests::ExtractLeagueRewardType(bonus));
  for (auto& unit : bonus.SkuUnits) {
    bool isMasters = tag == ContestTag::MastersLeague;
    auto win = isMasters ? DrawWin(unit, random) : ReadWin(unit);
    auto sku = SkuId(unit.SkuId);
    // Kinds are mapped before they are stored, so a FreeWildArray unit and a FreeWild unit share
    // one key, and emplace keeps the earlier one.
    if (win) made.Rewards.emplace(isMasters ? MapSkuId(sku) : sku, std::move(*win));
  }
  using enum Common::Contests::ContestBonusState;
  // Must follow the loop, since the state depends on the wins just stored. A bonus whose units
  // were all unreadable or worth 0 ends as None.
  made.BonusState = made.HasRewards() ? Reward : None;
  return made;
}

std::vector<SkuId> GetSortedMasterLeagueRewardsSkuIds(const std::map<SkuId, ChestWin>& rewards) {
  std::vector<SkuId> sorted;
  // This list sets the order and also acts as the filter: a kind that isn't in it is left out of
  // the result, even if it was won.
  for (auto sku : {SkuId::FreeWild, SkuId::FreePlus5, SkuId::FreeUndo, SkuId::FreeRound}) {
    if (rewards.contains(sku)) sorted.push_back(sku);
  }
  return sorted;
}

}  // namespace Features::MasterLeagues
