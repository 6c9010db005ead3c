#pragma once
#include "base/Random.h"
#include "common/player/records/PlayerData.h"
#include "common/time/ITimeService.h"

namespace Common {

/// Every record that comes in, stored or sent, passes here before anybody reads it.
class IPlayerDataMigrator {
 public:
  virtual ~IPlayerDataMigrator() = default;
  /// Upgrades, completes and repairs it in place.
  virtual void UpdateAfterImport(PlayerData& playerData, const ITimeService& time) = 0;
};
class IPlayerDataMigratorNotifier {
 public:
  virtual ~IPlayerDataMigratorNotifier() = default;
  Event<> UpdateAfterImportCompleted;
  // These tell of the record that came in last.
  virtual bool WasPlayerDataFixed() const = 0;  ///< levels were won without a win
  virtual bool WasApplicationUpdated() const = 0;
};

class PlayerDataMigrator : public Object, public IPlayerDataMigrator, public IPlayerDataMigratorNotifier {
 public:
  explicit PlayerDataMigrator(Ref<IRandom> random) : _random(std::move(random)) {}
  void UpdateAfterImport(PlayerData& playerData, const ITimeService& time) override;
  bool WasPlayerDataFixed() const override { return _wasPlayerDataFixed; }
  bool WasApplicationUpdated() const override { return _wasApplicationUpdated; }

 private:
  Ref<IRandom> _random;
  bool _wasPlayerDataFixed = false, _wasApplicationUpdated = false;
};

}  // namespace Common
