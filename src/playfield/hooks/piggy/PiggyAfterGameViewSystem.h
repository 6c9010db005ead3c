/*
 * Declares the system that plays what PiggyAfterGameSystem has decided. The two don't call each
 * other: requests, balances and the completed flag pass through the PlayField, and the shared
 * status tells whether the assets came in time. Loading is tied to the level's start and playing
 * to its end, so the views and sounds are kept as members in between.
 */
#pragma once
#include "assets/pools/PrefabsPool.h"
#include "playfield/hooks/piggy/PiggyAfterGameSystem.h"
#include "playfield/hooks/piggy/PiggyLevelEndViews.h"
#include "playfield/presentation/audio/LevelSound.h"
#include "playfield/views/canvas/PlayfieldCanvas.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundCanvas.h"
#include "store/piggy/api/PiggyAssetsFacade.h"

namespace Features::Playfield::Piggy::View {

/// The played cards fly into a fan and burst into coins, the piggy jumps to catch them, and a board counts the savings.
/// The sequence is reported as completed however it ends.
class PiggyAfterGameViewSystem : public Common::Ecs::Systems::Infrastructure::EcsSystemController,
                                 public Common::Ecs::IExecuteSystem,
                                 public Common::OpensViews {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Features::Piggy::PiggyAssetsFacade> Downloads;
    // Has to be the object that PiggyAfterGameSystem reads, or WereAssetsLoaded would never reach
    // it.
    Ref<PiggyPlayfieldStatusProvider> Status;
    Ref<Common::PrefabsPool<PiggyCardParticlesView>> Bursts;
    Ref<Views::PlayfieldCanvas> Canvas;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<Common::IAssetProvider> Sounds;
    Ref<Common::AudioManager> Audio;
  };
  explicit PiggyAfterGameViewSystem(Needs needs) : _use(std::move(needs)) {}

  void Execute() override;

 private:
  // Leaves WereAssetsLoaded false unless all resources are ready.
  Task<> OnInitialize(CancellationToken token) override;
  Task<> InitializeResources(CancellationToken token);
  Task<Ref<LevelSound>> LoadSound(std::string key, CancellationToken token);

  Task<> PlayAndReport();
  Task<> StartPiggyLevelEndAnimation(CancellationToken token);
  void StartCardAnimations(const CancellationToken& token);
  // The holder packs a target: x and y are a world position, z is an angle in degrees.
  Task<> AnimateFlyingCard(Engine::Link<Views::CardView> card, Engine::vec3 holder, float scale, float duration,
                           CancellationToken token);
  // Takes a burst from the pool and gives it back when its coins have reached the target.
  Task<> SpawnParticles(Engine::vec3 position, CancellationToken token);
  Task<> AnimatePiggy(CancellationToken token);
  Task<> AnimateBoard(CancellationToken token);

  Needs _use;
  // Set only once the burst prefab is loaded, and attached to the system's resources.
  Ref<Common::PrefabsPool<PiggyCardParticlesView>::PrefabPoolReference> _bursts;
  // The links stay empty until InitializeResources has opened the views.
  Engine::Link<PiggyCoinTargetView> _coinTarget;
  Engine::Link<PiggyLevelEndAnimationView> _piggy;
  Engine::Link<PiggyLevelEndCardPositionsView> _cardPositions;
  Engine::Link<PiggyLevelEndBoardView> _board;
  Ref<LevelSound> _cardTransitionSound, _cardsScatterSound, _cardFlewSound;
};

}  // namespace Features::Playfield::Piggy::View
