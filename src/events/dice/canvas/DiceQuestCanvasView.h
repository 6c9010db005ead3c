#pragma once
#include "common/scene/ViewWithButtons.h"
#include "events/dice/api/DiceQuestProgressBarView.h"
#include "events/dice/canvas/DiceQuestPanels.h"
#include "events/dice/canvas/DiceQuestTimerView.h"
#include "presentation/finance/CreditsMeterView.h"
#include "presentation/graphics/ParticleMoving.h"
#include "presentation/skins/DynamicView.h"

namespace Engine {
class Camera;
}

namespace Features::DiceQuest {

/// Throws the die. It shows how many dice are left, and the energy for the next ones.
class DiceQuestRollDiceButtonView : public Common::ViewWithButtons {
 public:
  Event<> RollDiceButtonClicked;
  DiceQuestProgressBarView& EnergyBar() const { return *_energyProgressBar; }
  Engine::Node& EnergyBarTransform() const { return *_energyTargetTransform; }
  Engine::Node& DiceTargetTransform() const { return *_diceTargetTransform; }
  Engine::Node& ButtonTransform() const { return _rollDiceButton->Owner(); }

  void SetAmount(int diceCount) { _countText->Set(std::to_string(diceCount)); }
  Task<> UpdateDiceCount(int diceCount, float fadeTime);
  /// The button offers more dice once none are left.
  void UpdateButtonState(bool isPlusActive) { _animator->SetTrigger(isPlusActive ? "ShowPlus" : "Default"); }
  void PlayCollectDice() { _diceAnimator->SetTrigger("CollectDice"); }
  Task<> PlaySparksParticles(Engine::Link<Engine::Node> target);
  // It can be pressed while both allow it.
  void SetIsStateValidToThrow(bool isValid) {
    _isStateValidToThrow = isValid;
    UpdateEnabled();
  }
  void SetIsCountUpdateInProgress(bool isInProgress) {
    _isCountInProgress = isInProgress;
    UpdateEnabled();
  }
  static void Describe(Fields<DiceQuestRollDiceButtonView>& f);

 protected:
  void OnCreated() override;

 private:
  void UpdateEnabled() { _rollDiceButton->SetInteractable(_isStateValidToThrow && !_isCountInProgress); }

  Engine::Link<Engine::Animator> _animator, _diceAnimator;
  Engine::Link<Engine::Button> _rollDiceButton;
  Engine::Link<Engine::Text> _countText;
  Engine::Link<DiceQuestProgressBarView> _energyProgressBar;
  Engine::Link<Engine::Node> _energyTargetTransform, _diceTargetTransform;
  Engine::Link<Common::ParticleMoving> _sparksParticles;
  bool _isStateValidToThrow = false, _isCountInProgress = false;
};

/// A prize on its way from the board to the canvas.
class DiceQuestTemporaryRewardView : public Engine::Component {
 public:
  Task<> FlyRewardToPosition(Common::RewardSkuId kind, Engine::vec2 from, Engine::vec2 to, CancellationToken token);
  /// The jackpot turns as it flies on a wide arc.
  Task<> JackPotFlyToPosition(Engine::vec2 from, Engine::vec2 to, CancellationToken token);
  static void Describe(Fields<DiceQuestTemporaryRewardView>& f);

 private:
  Engine::Link<Common::SkuGraphicBase> _skuGraphic;
  Engine::Link<Engine::Node> _jackPotItem;
  float _rewardScaleEnd = 0.7f;
};

/// All that stands around the board. Popups are its children.
class DiceQuestCanvasView : public Common::ViewWithButtons {
 public:
  Event<> ExitButtonClicked, InfoButtonClicked;
  Engine::Link<DiceQuestRollDiceButtonView> RollDiceButton;
  Engine::Link<DiceQuestTaskPanelView> TaskPanel;
  Engine::Link<DiceQuestJackpotView> JackpotPanel;
  Engine::Link<DiceQuestTimerView> Timer;
  Engine::Link<Common::CreditsMeterView> CreditsMeterView;
  Engine::Link<Engine::Node> GemsMeterRoot, TemporaryRewardRoot;
  Engine::Link<Common::DynamicAssets::DynamicView> RootDynamicView;

  void SetUICamera(Engine::Camera* uiCamera);
  static void Describe(Fields<DiceQuestCanvasView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Button> _exitButton, _infoButton;
  Subscription _resized;
};

}  // namespace Features::DiceQuest
