#pragma once
#include "assets/pools/PrefabsPool.h"
#include "base/Container.h"
#include "common/finance/meters/TransactionAnimation.h"
#include "ecs/PlayField.h"
#include "playfield/data/StartLevelConfig.h"
#include "playfield/finish/presentation/LevelEndStepSystem.h"
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/requests/PlayfieldRequests.h"

namespace Common {
class CanvasLocker;
class ParticleMoving;
}  // namespace Common

namespace Features::Playfield {
namespace Views {
class CreditsTextView;
class PlayfieldCanvas;
class TournamentEnergyView;
}  // namespace Views

namespace Finish {

/// The sounds of a win: a fanfare, then music that lasts until the level is left.
class PlayAudioOnWinLevelController : public Controller<Ref<PlayFieldContext>> {
 public:
  PlayAudioOnWinLevelController(Ref<Common::IAssetProvider> assets, Ref<Common::AudioManager> audio);

 protected:
  Task<> OnInitialize(Ref<PlayFieldContext> playField, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  Ref<Common::AudioManager> _audio;
  Ref<LevelSound> _fanfare, _music;
  Ref<PlayFieldContext> _playField;
};

/// Cashes in the cards that were left in the stack, one after the other, before the window of a won level comes. All
/// of it has been paid and counted already.
class AfterGamePlayfieldSystem
    : public LevelEndStepSystem<Common::WinAnimationPlayfieldStartEvent, Common::WinAnimationPlayfieldEndEvent> {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::CanvasLocker> Locker;
    Ref<Common::IAssetProvider> Assets;
    Ref<Common::PrefabsPool<Views::CreditsTextView>> CreditsPool;
    Ref<Common::PrefabsPool<Views::TournamentEnergyView>> EnergyPool;
    Ref<Data::TournamentLevelData> TournamentLevel;
    Ref<Common::AudioManager> Audio;
    Ref<Common::ITransactionAnimationController> Meters;
    Factory<PlayAudioOnWinLevelController> WinSounds;
  };
  explicit AfterGamePlayfieldSystem(Needs needs);

  /// Seconds between two cards; 0 without any.
  static float CardDelayForOneCard(int count);

 protected:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Perform(Common::WinAnimationPlayfieldStartEvent start, CancellationToken token) override;

 private:
  using CardRef = Common::Ecs::EntityRef<PlayFieldEntity>;
  Task<> CashInStack(CancellationToken token);
  void CashIn(PlayFieldEntity& card, CancellationToken token);
  Task<> ShowTournamentPoints(glm::vec3 place, int order, int points, CancellationToken token);
  Task<> EmitStars(glm::vec3 place, CancellationToken token);
  void FlyAway(PlayFieldEntity& card);
  Task<> CountCredits(int credits, CancellationToken token);
  Task<> ShowCredits(glm::vec3 place, int order, int reward, int multiplier, CancellationToken token);
  Task<> PlaySounds(CancellationToken token);
  Task<> HideStarsWhenDone(CancellationToken token);

  Needs _use;
  Ref<Common::PrefabsPool<Views::CreditsTextView>::PrefabPoolReference> _credits;
  Ref<Common::PrefabsPool<Views::TournamentEnergyView>::PrefabPoolReference> _energy;  // only in a tournament's level
  Ref<LevelSound> _fadeSound, _rewardSound;
  Engine::Link<Common::ParticleMoving> _stars;
  PlayFieldGroup _cashed;
};

}  // namespace Finish
}  // namespace Features::Playfield
