/*
 * Wires up the visible side of the power-ups: it registers their view components with the engine
 * and binds the systems that drive those views to the container.
 */
#include "playfield/power-ups/presentation/PowerUpPresentation.h"

#include "engine/scene/ComponentType.h"
#include "framework/systems/EcsInstaller.h"
#include "playfield/power-ups/presentation/RemoverViewSystems.h"
#include "playfield/power-ups/presentation/SliceViewSystems.h"
#include "playfield/power-ups/presentation/WildDropViewSystems.h"
#include "playfield/power-ups/presentation/WindmillViewSystems.h"

namespace Features::Playfield::Installers {

void InstallPowerUpPresentation(Container& container) {
  using namespace PowerUps::RemoveBombs::Visual;
  using namespace PowerUps::RemoveCodeBreakers::Visual;
  using namespace PowerUps::RemoveValueChangers::Visual;
  using namespace PowerUps::SliceCards::Visual;
  using namespace PowerUps::WildDrop::Visual;
  using namespace PowerUps::Windmill::Visual;
  // Slice, wild drop and windmill bring views of their own. The removers register none here, since
  // their systems work on views the entities already carry, such as BombView and ValueChangerView.
  Engine::RegisterComponents<Views::PowerUps::SlicedCardView, Views::PowerUps::WildDropView,
                             Views::PowerUps::WindmillAnimatedCardView>();
  // The directives above let these names stand without their namespaces, so a system from a
  // further power-up needs a directive as well as an entry. In the list, each initialize system
  // stands ahead of the others of its power-up, and each check system ahead of its remover's view
  // system.
  Common::Ecs::Installer::BindEcsSystems<
      PowerUpSliceCardInitializeViewSystem, PowerUpSliceCardViewSystem, FinishSliceCardAnimation,
      PowerUpWildDropInitializeViewSystem, WildDropCardSemiVisibleViewSystem, PlayAudioWildCardAutoplaySystem,
      PowerUpWildDropViewSystem, PowerUpWindmillInitializeViewSystem, RequestToSetupPlayedByWindmillSystem,
      PowerUpWindmillAddCardInStackViewSystem, MoveWindmillFromStackToTrayViewSystem,
      PowerUpWindmillPlayedCardsViewSystem, PowerUpWindmillRemoveCodeBreaker, PowerUpWindmillHideRopesAndPinsSystem,
      PowerUpWindmillPlayCardViewSystem, PowerUpRemoveBombCheckVisualRequestSystem, PowerUpRemoveBombViewSystem,
      PowerUpRemoveCodeBreakerCheckVisualRequestSystem, PowerUpRemoveCodeBreakerViewSystem,
      PowerUpRemoveValueChangersCheckVisualRequestSystem, PowerUpRemoveValueChangersViewSystem>(container);
}

}  // namespace Features::Playfield::Installers
