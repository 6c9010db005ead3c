#pragma once
#include "common/player/storage/SaveTroubles.h"
#include "events/dice/canvas/DiceQuestCanvasViewModel.h"
#include "events/dice/service/DiceQuestService.h"
#include "events/dice/states/DiceQuestEvents.h"
#include "presentation/windows/alerts/NativePopupController.h"
#include "presentation/windows/popups/GenericPopupController.h"

namespace Features::DiceQuest {

/// Tells the player of failed calls while the board is open, and asks the server once how things stand: if it refuses,
/// the board closes.
class DiceQuestErrorHandlingController : public Controller<> {
 public:
  struct Needs {
    Ref<DiceQuestNetworkEventAggregator> Events;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestService> Service;
    Factory<Common::GenericPopupController> Popup;
    Factory<Common::NativePopupController> Alert;
    Optional<Common::SaveTroubles> SaveTroubles;
  };
  explicit DiceQuestErrorHandlingController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  /// Ends when the player has closed it. There is one at a time.
  Task<> ShowOopsPopup(CancellationToken token);

  Needs _use;
  bool _isTelling = false;
};

}  // namespace Features::DiceQuest
