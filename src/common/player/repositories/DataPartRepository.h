#pragma once
#include "base/Errors.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"

namespace Common {

/// The player's record seen as one of its parts. Each view tells only of updates made through it.
template <class Part>
class DataPartRepository : public Object, public IRepository<Part> {
 public:
  explicit DataPartRepository(Ref<IRepository<PlayerData>> player) : _player(std::move(player)) {}
  Ref<Part> Get() override { return _player->Get(); }
  /// Fails with InvalidCast for a part that belongs to no player's record.
  void Update(Ref<Part> data, RepositoryUpdateReason reason) override {
    auto player = std::dynamic_pointer_cast<PlayerData>(data);
    if (!player) throw InvalidCast("The part is not one of a player's record.");
    _player->Update(std::move(player), reason);
    this->OnUpdated(reason);
  }

 private:
  Ref<IRepository<PlayerData>> _player;
};

}  // namespace Common
