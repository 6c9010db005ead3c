/*
 * Declares the state behind a tap on the crate, with a factory for each place it can lead to.
 */
#pragma once
#include "farm/crop-master/rules/CropMasterFacade.h"
#include "framework/states/State.h"

namespace Features::CropMaster {
// The names are enough for the factories below. The source file includes the full headers of the
// states it goes to.
class CompleteCropPopupState;
class CropMasterExitFromMapToMiniGameState;
class InfoPopupState;
class PreviewPopupState;

/// A tap on the crate: leads to what fits the player's progress.
class HandleCrateClickState : public State<> {
 public:
  struct Needs {
    Ref<CropMasterFacade> Facade;
    Factory<InfoPopupState> Info;
    Factory<PreviewPopupState> Preview;
    Factory<CompleteCropPopupState> Completion;
    Factory<CropMasterExitFromMapToMiniGameState> MiniGame;
  };
  explicit HandleCrateClickState(Needs needs) : _use(std::move(needs)) {}

 private:
  // Nothing to prepare: the status is read only when the state runs.
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

  Needs _use;
};

}  // namespace Features::CropMaster
