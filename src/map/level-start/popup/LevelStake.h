#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"
#include "playfield/requests/ILevelListener.h"

namespace Features::LevelProposal {

/// What the player has paid for a level that isn't in sight yet, and that its start was counted. It stands in the
/// player's record, beside the balances that it was taken from: a game that ends before the level is seen finds both,
/// gives the price back once, and no longer counts the start.
class LevelStake : public Object, public Common::IPostBaseInitialize, public Playfield::ILevelListener {
 public:
  using Amounts = std::map<Common::RewardSkuId, std::int64_t>;

  explicit LevelStake(Ref<Common::IRepository<Common::PlayerData>> player) : _player(std::move(player)) {}

  void Add(Common::RewardSkuId kind, std::int64_t amount);
  void AddAttempt(const Common::CropArrayIndex& level);
  /// The level isn't seen after all. What it has cost is for the caller to give back.
  Amounts Cancel();

  Task<> Initialize() override;
  void OnLevelShown() override { Take(); }

 private:
  Amounts Take();
  void GiveBackOfFormerGame();

  Ref<Common::IRepository<Common::PlayerData>> _player;
  Subscription _replaced;
};

}  // namespace Features::LevelProposal
