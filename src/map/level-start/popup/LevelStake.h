#pragma once
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "common/startup/Initialize.h"
#include "playfield/requests/LevelListener.h"

namespace Features::LevelProposal {

/// What the player has paid for a level that isn't in sight yet. It stands in the player's record, beside the balances
/// that it was taken from: a game that ends before the level is seen finds both, and gives it back once.
class LevelStake : public Object, public Common::IPostBaseInitialize, public Playfield::ILevelListener {
 public:
  using Amounts = std::map<Common::RewardSkuId, std::int64_t>;

  explicit LevelStake(Ref<Common::IRepository<Common::PlayerData>> player) : _player(std::move(player)) {}

  void Add(Common::RewardSkuId kind, std::int64_t amount);
  /// For whoever gives it back now.
  Amounts Take();

  Task<> Initialize() override;
  void OnLevelShown() override { Take(); }

 private:
  void GiveBackOfFormerGame();

  Ref<Common::IRepository<Common::PlayerData>> _player;
  Subscription _replaced;
};

}  // namespace Features::LevelProposal
