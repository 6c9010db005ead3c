#pragma once
#include "events/dice/canvas/DiceQuestCanvasViewModel.h"
#include "events/dice/canvas/DiceQuestSounds.h"
#include "events/dice/service/DiceQuestService.h"

namespace Features::DiceQuest {

/// Counts the dice on the button up and down to the balance, and turns a bar of energy that has filled into dice. The
/// start dice come in once the player has met them.
class DiceQuestBoardCounterController : public Controller<> {
 public:
  struct Needs {
    Ref<DiceQuestDataProviderService> Data;
    Ref<DiceQuestDataUpdatedMonitor> Monitor;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<DiceQuestEnergyToDiceConverter> Energy;
    Ref<DiceQuestCanvasViewModel> Canvas;
    Ref<DiceQuestSounds> Sounds;
  };
  explicit DiceQuestBoardCounterController(Needs needs) : _use(std::move(needs)) {}

  /// Seconds for each die, and at most for all.
  static constexpr float DiceCounterFadeTime = 0.25f, DiceCounterFadeMaxTime = 3;
  static float StepTime(int steps) { return std::min(DiceCounterFadeTime, DiceCounterFadeMaxTime / float(steps)); }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  DiceQuestRollDiceButtonView& Button() const { return *_use.Canvas->Canvas().RollDiceButton; }
  void OnBarFilled();
  void FollowBalance();
  Task<> Count(CancellationToken token);

  Needs _use;
  int _currentDiceCount = 0, _targetDiceCount = 0;
  CancellationSource _count;
};

/// What the player sees of the balance: the start dice are kept back until they have been handed over.
int ShownDice(const DiceQuestDataProviderService& data, const Common::DiceQuestPlayerData& player);

}  // namespace Features::DiceQuest
