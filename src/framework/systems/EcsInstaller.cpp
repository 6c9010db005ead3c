/*
 * Builds each runner a world of its own: a child container with new contexts, from which its
 * systems are made. The registry and the set-ups holder are bound once in the outer container, so
 * all worlds share them. The registry must be bound before systems are added to it.
 */
#include "framework/systems/EcsInstaller.h"

#include "framework/systems/ForceRunEcsSystemController.h"
#include "framework/systems/InfrastructureSystems.h"
#include "framework/systems/ManualRunEcsSystemsController.h"
#include "framework/systems/RunEcsSystemsController.h"

namespace Common::Ecs::Installer {

namespace {
/// The runner holds the container of its world: what the systems are made of lives as long as they do.
template <class T>
Ref<T> MakeRunner(InjectContext& context) {
  auto world = std::make_shared<Container>(Self(&context.In));
  world->Bind<MapContext>().Single();
  world->Bind<PlayFieldContext>().Single();
  world->Bind<InputContext>().Single();
  world->Bind<ExtendedContexts>().Single();
  // The factory's reference to the world is what keeps this container alive after the function
  // returns.
  return std::make_shared<T>(world->Resolve<ExtendedContexts>(), world->Resolve<EcsFeatureSetupsHolder>(),
                             std::make_shared<EcsSystemFactory>(world->Resolve<EcsSystemRegistry>(), world));
}
}  // namespace

void InstallEcs(Container& container) {
  container.Promise<MapContext, PlayFieldContext, InputContext, ExtendedContexts>();
  container.Bind<EcsSystemRegistry>().Single();
  container.Bind<EcsFeatureSetupsHolder>().Single();
  container.Bind<ForceRunEcsSystemController>(&MakeRunner<ForceRunEcsSystemController>).CopyToSubs();
  container.Bind<ManualRunEcsSystemsController>(&MakeRunner<ManualRunEcsSystemsController>);
  container.Bind<RunEcsSystemsController>(&MakeRunner<RunEcsSystemsController>);
  // Makes the types known and no more; which of them run, and in what order, is up to the set-ups.
  BindEcsSystems<Systems::EntityIndexController, Systems::CleanupSystem, Systems::InitializeIdSystem,
                 Systems::TickSystem>(container);
}

}  // namespace Common::Ecs::Installer
