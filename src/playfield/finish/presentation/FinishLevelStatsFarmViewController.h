/*
 * Declares a controller that shows a finished level's statistics and counts its earnings up. Its
 * collaborators come bundled in Needs, which the constructor moves into _use. The flags at the end
 * record what has been set up and how far the show has got, so that an early end knows what is
 * left to do.
 */
#pragma once
#include "common/options/Options.h"
#include "playfield/data/LevelCostByMode.h"
#include "playfield/finish/WinBehaviours.h"
#include "playfield/finish/presentation/LevelStatsController.h"
#include "playfield/requests/IDecoSpinner.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/finance/TransactionParticleProvider.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialGemsFinishLevelWithWinHook.h"

namespace Features::Playfield {
namespace Views::FinishLevel {
class FinishLevelStatsFarmView;
}

namespace Finish {

/// Counts credits and gems, and spins for the deco store's currency. When the player goes on early, the final sums are
/// shown for a moment.
class FinishLevelStatsFarmViewController : public Controller<FinishLevelStatsArgs> {
 public:
  struct Needs {
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::ITransactionAnimationController> Meters;
    Ref<Common::IOptionsMonitor<Map::Data::LevelCost::LevelCostByMode>> Costs;
    Ref<FinishLevelEndBehaviour> EndBehaviour;
    Ref<Common::Tutorial::ITutorialGemsFinishLevelWithWinHook> Lesson;
    Ref<Common::Tutorial::TutorialCanvas> Lessons;
    Ref<Common::ITransactionParticleProvider> Particles;
    Ref<Common::AudioManager> Audio;
    // May be empty; IsSpinMachineEnabled tests it before asking IsAvailable, and no spin machine
    // is shown then.
    Optional<IDecoSpinner> Spinner;
  };
  explicit FinishLevelStatsFarmViewController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(FinishLevelStatsArgs args, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

  // Asked anew at each use, so it can be true while _isSpinMachineInitialized is false, as after a
  // failed icon load.
  bool IsSpinMachineEnabled() const { return _finish.IsWon && _use.Spinner && _use.Spinner->IsAvailable(); }
  Task<> InitializeSpinMachine(CancellationToken token);
  Task<> AnimateCurrency(CancellationToken token);
  Task<> AnimateSpinMachine(CancellationToken token);
  Task<> TrySetStatsImmediately();

  Needs _use;
  Engine::Link<Views::FinishLevel::FinishLevelStatsFarmView> _statsView;
  FinishPlayfieldEvent _finish;
  // Cancelled by TrySetStatsImmediately; Running links its token with the controller's, so either
  // one stops AnimateCurrency.
  CancellationSource _counting;
  Ref<const Common::AudioConfig> _decoCurrencySound;
  bool _isMainAnimationEnded = false, _isSpinMachineInitialized = false, _isDecoSpinMachineBigWin = false;
};

}  // namespace Finish
}  // namespace Features::Playfield
