#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/KeepsPayload.h"

namespace Common {

/// Opens the level after the given one and moves the player to the latest open level.
class LevelUpController : public KeepsPayload<Controller<CropLevelIndex>> {
 public:
  LevelUpController(Ref<IRepository<IUnmappedPlayerDataPart>> player, Ref<IRepository<ICropDataPart>> crops)
      : _player(std::move(player)), _crops(std::move(crops)) {}

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  Ref<IRepository<IUnmappedPlayerDataPart>> _player;
  Ref<IRepository<ICropDataPart>> _crops;
};

/// May keep the first level of the next crop closed for a while.
struct INextLevelLock {
  virtual ~INextLevelLock() = default;
  virtual bool IsNextLevelLocked() const = 0;
};

/// Levels up after a won level when the next one isn't open yet.
class CheckLevelUpOnWinController : public KeepsPayload<Controller<CropLevelIndex>> {
 public:
  struct Needs {
    Ref<IRepository<IUnmappedPlayerDataPart>> Player;
    Ref<IRepository<ICropDataPart>> Crops;
    Factory<LevelUpController> LevelUp;
    Many<INextLevelLock> Locks;
  };
  explicit CheckLevelUpOnWinController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> Running(CancellationToken token) override;

 private:
  bool IsNextLevelValidAndNotEnabled() const;

  Needs _use;
};

}  // namespace Common
