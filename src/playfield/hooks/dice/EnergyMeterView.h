#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "events/dice/api/DiceQuestProgressBarView.h"

namespace Features::Playfield::Views {

/// The energy of a played card on its way to the meter.
class AddDiceQuestEnergyEffectsView : public Engine::Component {
 public:
  struct AnimConfig {
    float DelayBeforeStart = 0.1f, MovementDuration = 1;
    float FromScale = 1, ToScale = 0.72f;
    float ShiftYMove = 300;  ///< above the higher end of its way
    static void Describe(Fields<AnimConfig>& f);
  };
  float MovementDuration() const { return _animationConfig.MovementDuration; }
  void SetCount(int count) { _countText->Set(std::to_string(count)); }
  Task<> MoveAnimationAsync(Engine::vec3 destination, CancellationToken token);
  static void Describe(Fields<AddDiceQuestEnergyEffectsView>& f);

 private:
  Engine::Link<Engine::Text> _countText;
  AnimConfig _animationConfig;
};

/// Shows the player's dice in a level. Its energy bar opens for energy that comes, and at a touch.
class DiceQuestEnergyMeterView : public Engine::Component {
 public:
  Event<> BarFilled;

  Engine::Node& EnergyFlyingStopPosition() const { return *_energyFlyingStopPosition; }
  bool IsShown() const { return _isShown; }
  void ShowDice();
  /// The dice don't come back.
  void HideDice();
  void SetBarData(int barSize, int dicePerBar);
  void SetEnergy(int energyCount) { _progressBar->SetEnergy(energyCount); }
  void UpdateDice(int diceCount);
  /// The bar will stand open when the energy lands.
  void StartMovingEnergy(float movementDuration);
  void AddEnergy(int energyCount);
  static void Describe(Fields<DiceQuestEnergyMeterView>& f);

 protected:
  void OnDestroyed() override { _hidden.Cancel(); }

 private:
  void OnBarFilled();
  void OnTap();
  Task<> ShowProgressBar(double delay);
  Task<> HideProgressBarWithDelay();
  Task<> HideProgressBar();
  CancellationToken RenewProgress();

  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _energyFlyingStopPosition;
  Engine::Link<Engine::Text> _energyCountText, _countText;
  Engine::Link<Engine::Node> _diceSimple, _diceSpecial;  // for one die a bar, and for more
  Engine::Link<Features::DiceQuest::DiceQuestProgressBarView> _progressBar;
  Engine::Link<Engine::Button> _button;
  float _delayBeforeProgressHide = 3.4f;

  CancellationSource _progress, _hidden;
  int _incomingEnergyCount = 0, _diceCount = 0, _dicePerBar = 0;
  bool _isShown = false, _isProgressShown = false;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Playfield::Views
