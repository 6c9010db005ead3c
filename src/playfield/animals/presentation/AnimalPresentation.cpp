/*
 * Puts the presentation of the animals into the container, with one static function for each of
 * frog, mouse, squirrel and treat. InstallAnimalPresentation is the one entry and runs the four in
 * turn. Each registers its view component types with the engine first and then binds its ECS
 * systems. The container is all that the four share, so a new view type or system belongs in the
 * list of its own animal.
 */
#include "playfield/animals/presentation/AnimalPresentation.h"

#include "engine/scene/ComponentType.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/animals/presentation/FrogAnimationSystems.h"
#include "playfield/animals/presentation/FrogViewSystems.h"
#include "playfield/animals/presentation/MouseViewSystems.h"
#include "playfield/animals/presentation/SquirrelViewSystems.h"
#include "playfield/animals/presentation/TreatViewSystems.h"

namespace Features::Playfield::Installers {
using Common::Ecs::Installer::BindEcsSystems;

// The list names the systems that choose CurrentFrogAnimation ahead of the control systems that
// play it. It also names PreviousFrogCardViewSystem, which marks the card left behind, ahead of
// the jumps that bounce that card. Keep both orders when adding a system.
static void InstallFrogViews(Container& container) {
  using namespace Frog::View;
  using namespace Frog::View::AnimationControls;
  // InitializeFrogViewSystem loads the templates of FrogView and WaterDropView, and
  // InitializeLilyViewSystem that of LilyView.
  Engine::RegisterComponents<Views::Frog::FrogView, Views::Frog::LilyView, Views::Frog::WaterDropView>();
  BindEcsSystems<
      InitializeFrogViewSystem, InitializeLilyViewSystem, UnfoldFrogJumpInViewSystem, ReactOnFrogTapViewSystem,
      RunFrogIdleAnimationViewSystem, RunFrogAnticipationAnimationViewSystem, PreviousFrogCardViewSystem,
      PreviousFrogCardViewCleanUpSystem, ReactOnFrogSittingCardViewSystem, ReactOnUndoFrogSittingCardViewSystem,
      ReactOnPlayfieldExplosionViewSystem, FrogIdleAnimationControlSystem, FrogAnticipationAnimationControlSystem,
      FrogJumpInAnimationControlSystem, FrogUndoJumpInAnimationControlSystem, FrogRegularJumpAnimationControlSystem,
      FrogUndoRegularJumpAnimationControlSystem, FrogJumpOutAnimationControlSystem,
      FrogUndoJumpOutAnimationControlSystem, FrogEasternEgsAnimationControlSystem, PlayLilyCardVisualSystem,
      UpdateLastLilyVisualSystem, Undo::Actions::Views::UndoLilyViewSystem>(container);
}

// The using directive stays inside the function, so short names from one animal's namespace can't
// clash with those of another.
static void InstallMouseViews(Container& container) {
  using namespace Mouse::View;
  Engine::RegisterComponents<Views::Mouse::MouseView, Views::Mouse::CheeseView>();
  BindEcsSystems<CheeseSetViewSystem, MouseSetViewSystem, CreateCheeseCardVisibilitySwitcherSystem,
                 SetSemiVisibleCheeseViewSystem, SetVisibleCardUnderMouseViewSystem, Unfold::DealCheeseCardViewSystem,
                 MouseTapSystem, PlayCheeseCardVisualSystem, MoveCheeseToMouseVisualSystem, MouseAnimationControlSystem,
                 VisibilityCheeseCardViewSystem, VisibilityMouseCardViewSystem, ReactOnBombExplodeMouseViewSystem>(
      container);
}

static void InstallSquirrelViews(Container& container) {
  using namespace Squirrel::View;
  Engine::RegisterComponents<Views::Squirrel::SquirrelView, Views::Squirrel::NutView>();
  // The last two systems live outside Squirrel::View, hence their qualified names.
  BindEcsSystems<SquirrelSetViewSystem, NutSetViewSystem, CreateSquirrelCardVisibilitySwitcherSystem,
                 CreateNutCardVisibilitySwitcherSystem, SetVisibleCardUnderSquirrelViewSystem,
                 PlayUnfoldSquirrelAnimationSystem, SquirrelTapSystem, NutToSquirrelVisualSystem,
                 SquirrelScrollLevelVisualSystem, NutToSquirrelAudioSystem, SquirrelAnimationControlSystem,
                 VisibilitySquirrelCardViewSystem, VisibilityNutCardViewSystem,
                 Cards::Block::View::UpdateLeftBlockCardsStepsVisualSystem, Undo::Actions::Views::UndoNutViewSystem>(
      container);
}

static void InstallTreatViews(Container& container) {
  using namespace SamsTreat::View;
  Engine::RegisterComponents<SamsTreatProgressBarView, Views::SamsTreat::SamsTreatRewardView, AnimatedBoneView>();
  BindEcsSystems<CreateSamsTreatViewSystem, EnableBoneNestsViewSystem, CreateBoneRewardViewsSystem,
                 InitializeAnimatedBoneViewSystem, UpdateSamsTreatViewSystem, ApplyUndoToSamsTreatBarViewSystem,
                 ApplyUndoToBoneViewSystem>(container);
}

void InstallAnimalPresentation(Container& container) {
  InstallFrogViews(container);
  InstallMouseViews(container);
  InstallSquirrelViews(container);
  InstallTreatViews(container);
}

}  // namespace Features::Playfield::Installers
