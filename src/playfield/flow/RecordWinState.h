#pragma once
#include "base/Container.h"
#include "common/player/repositories/SaveNotifier.h"
#include "framework/controllers/KeepsPayload.h"
#include "framework/states/State.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/flow/LevelUpControllers.h"
#include "playfield/requests/ILevelListener.h"
#include "playfield/requests/LevelEndEvents.h"
#include "store/purchase/api/IPurchaseCountController.h"

namespace Features::Playfield {

/// Writes a won level into the player's record. It runs before the last animations, so that the player keeps the win
/// whenever the game ends.
class RecordWinState : public KeepsPayload<State<FinishPlayfieldEvent>> {
 public:
  struct Needs {
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Data::StartLevelConfig> Start;
    Ref<Common::CropArrayIndex> LevelIndex;
    Ref<Common::IRequestSaveNotifier> Save;
    Ref<Payments::IPurchaseCountController> Purchases;
    Many<ILevelListener> Listeners;
    Factory<Common::CheckLevelUpOnWinController> CheckLevelUp;
    Ref<Finish::IWinLevelSpecificBehaviour> WinBehaviour;
  };
  explicit RecordWinState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  void UpdatePlayerDataByWon();

  Needs _use;
};

}  // namespace Features::Playfield
