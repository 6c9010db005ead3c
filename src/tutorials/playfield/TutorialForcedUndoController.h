#pragma once
#include "common/options/Options.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/tutorial/PlayfieldTutorialStep.h"

namespace Common::Tutorial {

/// On the first levels, has the player take back a draw while a card would have fitted.
class TutorialForcedUndoController : public PlayfieldTutorialStep {
 public:
  TutorialForcedUndoController(Ref<IRepository<IWalletDataPart>> wallet,
                               Ref<IOptionsMonitor<Features::Map::Data::LevelCost::LevelCostByMode>> costs)
      : _wallet(std::move(wallet)), _levelCostByMode(*costs->CurrentValue()) {}

 protected:
  bool IsEnabledTutorial() override;
  void CreateTutorialActions() override;
  Task<> OnRunningTutorial(CancellationToken token) override;

 private:
  Task<> WaitForMissedMove(CancellationToken token);
  /// False when there is nothing to take back, or the level has ended.
  Task<bool> ForceUndo(CancellationToken token);
  void TryAddFreeUndo();

  Ref<IRepository<IWalletDataPart>> _wallet;
  Features::Map::Data::LevelCost::LevelCostByMode _levelCostByMode;
};

}  // namespace Common::Tutorial
