#include "map/level-start/popup/LevelStake.h"

#include "base/Log.h"
#include "common/data/AdditionalField.h"
#include "common/finance/PlayerGoods.h"
#include "common/player/queries/CropQueries.h"

namespace Features::LevelProposal {

using namespace Common;

// Additional members of the record, which every version of the game carries along.
static constexpr auto kPrice = "LevelStake", kAttempt = "LevelStakeAttempt";

void LevelStake::Add(RewardSkuId kind, std::int64_t amount) {
  Update(*_player, [&](PlayerData& player) {
    auto price = GetAdditionalField<Amounts>(player, kPrice);
    price[kind] += amount;
    player.AdditionalFields[kPrice] = ToJson(price);
  });
}

void LevelStake::AddAttempt(const CropArrayIndex& level) {
  bool isInGlade = level.Kind == CropArrayIndex::Kinds::CropGladeIndex;
  Update(*_player, [&](PlayerData& player) {
    player.AdditionalFields[kAttempt] = ToJson(std::vector{level.CropIndex, level.Index, std::int32_t(isInGlade)});
  });
}

LevelStake::Amounts LevelStake::Take() {
  auto price = GetAdditionalField<Amounts>(*_player->Get(), kPrice);
  if (!price.empty() || _player->Get()->AdditionalFields.contains(kAttempt)) {
    Update(*_player, [](PlayerData& player) {
      player.AdditionalFields.erase(kPrice);
      player.AdditionalFields.erase(kAttempt);
    });
  }
  return price;
}

LevelStake::Amounts LevelStake::Cancel() {
  auto& player = *_player->Get();
  if (auto stored = GetAdditionalField<std::vector<std::int32_t>>(player, kAttempt); stored.size() == 3) {
    auto level = stored[2] ? TryGetPlayerGladeLevelProperty(player, CropGladeIndex(stored[0], stored[1]))
                           : TryGetPlayerLevelProperty(player, CropLevelIndex(stored[0], stored[1]));
    if (level && level->NumStarted > 0) level->NumStarted = level->NumStarted.Value() - 1;
  }
  return Take();
}

Task<> LevelStake::Initialize() {
  GiveBackOfFormerGame();
  _replaced = _player->OnUpdated.Subscribe([this](const RepositoryUpdateReason& reason) {
    if (reason.IsReplacement()) GiveBackOfFormerGame();  // the copy was made while a level was loading
  });
  return {};
}

/// The finance processor would report a gain, but the payment was never reported: the game ended before that.
void LevelStake::GiveBackOfFormerGame() {
  auto stake = Cancel();
  if (stake.empty()) return;
  GetLogger<LevelStake>()->Information("The game ended before a paid level was seen: " + ToJson(stake) +
                                       " is given back");
  Update(*_player, [&](PlayerData& player) {
    for (auto& [kind, amount] : stake) {  // what isn't in the wallet was not paid from this record
      if (FinanceProcessorWallet::Has(kind)) player.Set(kind, player.Get(kind) + amount);
    }
  });
}

}  // namespace Features::LevelProposal
