#pragma once
#include "map/level-start/popup/LevelProposalBaseState.h"
#include "presentation/windows/popups/PopupStates.h"

// The two forms of the popup while the price modes are off.

namespace Features::LevelProposal {

/// Shows what the level holds and how far the crop is.
class LevelProposalObstacleState : public LevelProposalBaseState {
 public:
  explicit LevelProposalObstacleState(Needs needs) : LevelProposalBaseState(std::move(needs)) {}

 protected:
  LevelProposalBaseView& GetView(Engine::Node& structure) override;
};

class LevelProposalPowerUpState : public LevelProposalBaseState {
 public:
  LevelProposalPowerUpState(Needs needs, Factory<Common::PowerUpGenericPopupState> message)
      : LevelProposalBaseState(std::move(needs)), _message(std::move(message)) {}

 protected:
  LevelProposalBaseView& GetView(Engine::Node& structure) override;
  void OnUnavailablePowerUp(PowerUps::PowerUpsType type) override;

 private:
  Factory<Common::PowerUpGenericPopupState> _message;
};

}  // namespace Features::LevelProposal
