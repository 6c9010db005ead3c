#include "map/level-start/popup/LevelStake.h"

#include "base/Log.h"
#include "common/finance/PlayerGoods.h"

namespace Features::LevelProposal {

using namespace Common;

/// One of the record's additional members, which every version of the game carries along.
static constexpr auto kMember = "LevelStake";

static LevelStake::Amounts StakeIn(const PlayerData& player) {
  auto found = player.AdditionalFields.find(kMember);
  if (found == player.AdditionalFields.end()) return {};
  try {
    return ParseJson<LevelStake::Amounts>(found->second);
  } catch (const JsonError&) {
    return {};
  }
}

void LevelStake::Add(RewardSkuId kind, std::int64_t amount) {
  Update(*_player, [&](PlayerData& player) {
    auto stake = StakeIn(player);
    stake[kind] += amount;
    player.AdditionalFields[kMember] = ToJson(stake);
  });
}

LevelStake::Amounts LevelStake::Take() {
  auto stake = StakeIn(*_player->Get());
  if (!stake.empty()) Update(*_player, [](PlayerData& player) { player.AdditionalFields.erase(kMember); });
  return stake;
}

Task<> LevelStake::Initialize() {
  GiveBackOfFormerGame();
  _replaced = _player->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
    if (reason.IsReplacement()) GiveBackOfFormerGame();  // the copy was made while a level was loading
  });
  return {};
}

/// Past the finance processor: a game that ends while a level loads hasn't reported the payment either.
void LevelStake::GiveBackOfFormerGame() {
  auto stake = Take();
  if (stake.empty()) return;
  GetLogger<LevelStake>()->Information("The game ended before a paid level was seen: " + ToJson(stake) +
                                       " is given back");
  Update(*_player, [&](PlayerData& player) {
    for (auto& [kind, amount] : stake) {
      if (FinanceProcessorWallet::Has(kind)) player.Set(kind, player.Get(kind) + amount);  // the rest isn't a price
    }
  });
}

}  // namespace Features::LevelProposal
