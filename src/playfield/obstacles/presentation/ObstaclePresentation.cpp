/*
 * Binds view systems for obstacles and for large boards to the container. Static helpers group
 * them by feature, and one public function calls the helpers in turn. Each helper names its
 * systems as template arguments of BindEcsSystems, so a system left out of these lists is not
 * bound here. The helpers keep no state and share only the container. The rope, code breaker and
 * reflection systems later hand work to each other through components on the same entities, so
 * their lists depend on one another.
 */
#include "playfield/obstacles/presentation/ObstaclePresentation.h"

#include "framework/systems/EcsInstaller.h"
#include "playfield/obstacles/presentation/BombViewSystems.h"
#include "playfield/obstacles/presentation/CodeBreakerViewSystems.h"
#include "playfield/obstacles/presentation/LadderViewSystems.h"
#include "playfield/obstacles/presentation/ProcessCardToCodeBreakerToTrayViewSystem.h"
#include "playfield/obstacles/presentation/ReflectionViewSystems.h"
#include "playfield/obstacles/presentation/RopeCardViewSystems.h"
#include "playfield/obstacles/presentation/RopeViewSystems.h"
#include "playfield/obstacles/presentation/ScrollViewSystems.h"
#include "playfield/obstacles/presentation/SurpriseViewSystems.h"
#include "playfield/obstacles/presentation/ValueChangerViewSystems.h"

namespace Features::Playfield::Installers {

using Common::Ecs::Installer::BindEcsSystems;

// The using directive stays inside the function, so the short names of one feature can't clash
// with those of another helper.
static void InstallBombViews(Container& container) {
  using namespace Bomb::View;
  BindEcsSystems<BombSetViewSystem, InvokeBombCancellationTokenOnUndoRequestSystem,
                 CancelBombViewCancellationTokenSourceSystem, BombCounterRotateViewSystem, BombChangeCounterViewSystem,
                 BombMoveFuseViewSystem, BombGlowViewSystem, BombShakeViewSystem, BombFuseFireViewSystem,
                 BombViewShowAfterUndoSystem, BombFadeViewSystem, BombCardHideViewSystem, BombExplodeViewSystem>(
      container);
}

static void InstallRopeViews(Container& container) {
  using namespace Ropes::View;
  BindEcsSystems<CreateRopesAndPinsViewSystem, DealRopePlayfieldViewSystem, BindPinToRopeViewSystem,
                 BounceRopeOnCardShowFrontViewSystem, ChangeRopeLengthOnCardPlayedViewSystem,
                 UpdateRopePinColorViewSystem, UpdateRopesAndPinsViewSystem, UpdateRopeSimulationViewSystem,
                 UpdateRopeAndPinInTrayViewSystem, HideOnFinishRopesAndPinsViewSystem, UpdateRopesOrderingSystem>(
      container);
  // The waiting status system sets and clears the RopesWaitingCard mark.
  // MoveFollowingRopeCardViewToTraySystem picks up played cards that bear it and clears it as they
  // leave. Without the second, a played card could keep its mark, and the first would then never
  // release the unplayed ones.
  BindEcsSystems<UpdateRopeCardWaitingStatusViewSystem, MoveFollowingRopeCardViewToTraySystem,
                 ShakeRopeUnplayableCardOnTapViewSystem, SetVisibleConnectedCardViewSystem,
                 SetSemiVisibleConnectedCardViewSystem>(container);
}

static void InstallCodeBreakerViews(Container& container) {
  using namespace CodeBreaker::Visual;
  BindEcsSystems<CodeBreakerViewInitializeSystem, CodeBreakerSetVisibleCardViewSystem, CodeBreakerVisibleViewSystem,
                 CodeBreakerSemiVisibleViewSystem, CodeBreakerOutOfViewportVisualSystem, CodeBreakerUndoVisualSystem,
                 HideCodeBreakerByAnimationSystem>(container);
  // When the last value of a lock is broken, this system clears the lock's
  // PresentVisuallyOnPlayfield flag. The rope systems wait for that before they let tied cards go.
  BindEcsSystems<ProcessCardToCodeBreakerToTrayViewSystem>(container);
}

// Three namespaces are open at once here, so a name used below must be unique among them, or the
// call is ambiguous and doesn't compile.
static void InstallChangingCardViews(Container& container) {
  using namespace Reflection::View;
  using namespace Surprise::View;
  using namespace ValueChanger::Views;
  BindEcsSystems<ValueChangerSetViewSystem, FadeOutValueChangerViewSystem, FadeInValueChangerViewSystem,
                 PlayAudioOnValueChangerSystem>(container);
  // The first system adds the mirror view and sets the visible flag. The wild card system clears
  // that flag, and ReflectionCardAnimationViewSystem answers each change by showing or hiding the
  // mirror.
  BindEcsSystems<ReflectionCardViewInitializeSystem, ReactOnWildAutoReflectionViewSystem,
                 ReflectionCardShineReactionViewSystem, ReflectionCardAnimationViewSystem,
                 TrayCardAnimationForReflectionViewSystem>(container);
  BindEcsSystems<SetupSurpriseCardViewSystem, ShineSurpriseCardViewSystem, ShowSurpriseEffectViewSystem,
                 SetWaitForEndUndoAnimationViewSystem, EnableSurpriseCardShineAfterUndoSystem,
                 InvokeSurpriseCardCancellationTokenOnApplyUndoSystem,
                 CancelSurpriseCardViewCancellationTokenSourceSystem>(container);
}

static void InstallLargeBoardViews(Container& container) {
  using namespace Ladder::View;
  using namespace Scroll;
  using namespace Scrolling::View;
  BindEcsSystems<InitScrollPlayfieldVisualSystem, MoveScrollPlayfieldViewSystem, ScrollingDealPlayfieldCardViewSystem,
                 ScrollingCorrectScrollEndPositionViewSystem, ScrollingSetupViewPanelSystem, ScrollingFadeViewSystem,
                 ScrollingFadeFinishOnCompletedSystem>(container);
  BindEcsSystems<LadderSetViewSystem, ReactOnUndoLadderViewSystem, SetActiveLadderViewSystem, LadderCounterViewSystem,
                 UpdateLadderPageViewSystem, SetActiveCardLadderViewSystem, AnimateLadderCounterViewSystem,
                 BlockScrollByLadderAnimationViewSystem>(container);
}

// A new feature needs a call here as well as a helper, since a static helper that nobody calls
// binds nothing.
void InstallObstaclePresentation(Container& container) {
  InstallBombViews(container);
  InstallRopeViews(container);
  InstallCodeBreakerViews(container);
  InstallChangingCardViews(container);
  InstallLargeBoardViews(container);
}

}  // namespace Features::Playfield::Installers
