/*
 * Extends the base popup state with the mode choice by overriding how the view, the mode data and
 * the price are made. The base constructor takes the common needs, and what only the modes use is
 * kept apart in a second bundle.
 */
#pragma once
#include "map/level-start/popup/LevelProposalBaseState.h"
#include "map/level-start/popup/ModeInfoPopup.h"
#include "map/level-start/power-ups/PowerUpsInfoPopup.h"

namespace Features::LevelProposal {

/// The popup while the price modes are active: the player also chooses the mode.
class LevelProposalModeState : public LevelProposalBaseState {
 public:
  struct ModeNeeds {
    Ref<PowerUps::RefundPowerUpController> Refunds;
    Factory<ModeInfoPopupController> ModesInfo;
    Factory<PowerUps::PowerUpsModeInfoController> PowerUpsInfo;
  };
  LevelProposalModeState(Needs needs, ModeNeeds modeNeeds)
      : LevelProposalBaseState(std::move(needs)), _modeUse(std::move(modeNeeds)) {}

  /// Closes an info popup first.
  void OnBackKeyPressed() override;

 protected:
  LevelProposalBaseView& GetView(Engine::Node& structure) override;
  Task<Ref<LevelProposalModeRequest>> GetModeRequest() override;
  LevelPrice CalculatePrice(const LevelCost::LevelCostByMode& costs) const override;
  // Also refreshes the mode data and the view, so a change of mode needs no redraw of its own.
  void UpdateCost() override;

 private:
  void ReadModes(LevelProposalModeRequest& request) const;
  // Takes the facade method to call, so that both directions share the same guard, refund and
  // refresh.
  void ChangeMode(void (Modes::IModesFacade::*change)());
  Task<> ShowModesInfoPopup();
  Task<> ShowPowerUpInfoPopup();
  template <class T>
  Task<> ShowInfoPopup(Factory<T> popup, typename T::ArgsType request);

  ModeNeeds _modeUse;
  std::optional<CancellationSource> _infoPopup;  // while one is open
};

}  // namespace Features::LevelProposal
