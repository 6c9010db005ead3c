#pragma once
#include "common/player/defaults/DefaultRecords.h"
#include "common/player/repositories/IRepository.h"

namespace Common {

/// Replaces the player's record by a fresh one.
class IDefaultPlayerDataPurifier {
 public:
  virtual ~IDefaultPlayerDataPurifier() = default;
  virtual Task<> ResetAndSyncPlayerData() = 0;  ///< the server gets it at once
  virtual Task<> ResetPlayerData() = 0;
  virtual Task<> SetEmptyPlayerData(RepositoryUpdateReason updateReason) = 0;
};

class DefaultPlayerDataPurifier : public Object, public IDefaultPlayerDataPurifier {
 public:
  DefaultPlayerDataPurifier(Ref<IRepository<PlayerData>> player, Ref<IDefaultPlayerDataProvider> defaults)
      : _player(std::move(player)), _defaults(std::move(defaults)) {}
  Task<> ResetAndSyncPlayerData() override {
    return SetEmptyPlayerData({UpdateReasonType::Common, SyncBehaviourType::SyncImmediately});
  }
  Task<> ResetPlayerData() override { return SetEmptyPlayerData({}); }
  Task<> SetEmptyPlayerData(RepositoryUpdateReason updateReason) override {
    auto fresh = co_await _defaults->CreateDefaultFromTarnu();
    updateReason.IsReset = true;
    _player->Update(fresh, updateReason);
  }

 private:
  Ref<IRepository<PlayerData>> _player;
  Ref<IDefaultPlayerDataProvider> _defaults;
};

}  // namespace Common
