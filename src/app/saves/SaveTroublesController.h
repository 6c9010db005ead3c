#pragma once
#include "base/Container.h"
#include "common/player/repositories/PlayerRepository.h"
#include "common/player/storage/SaveTroubles.h"
#include "presentation/windows/alerts/NativePopupController.h"

namespace Common {

/// Tells the player, one alert after the other, what has gone wrong with the saved progress. Runs as long as the
/// session does; the device's alerts stand above any screen.
class SaveTroublesController : public Controller<> {
 public:
  SaveTroublesController(Ref<SaveTroubles> troubles, Ref<PlayerRepository> player, Factory<NativePopupController> alert)
      : _troubles(std::move(troubles)), _player(std::move(player)), _alert(std::move(alert)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  Ref<SaveTroubles> _troubles;
  Ref<PlayerRepository> _player;
  Factory<NativePopupController> _alert;
};

}  // namespace Common
