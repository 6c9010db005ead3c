#pragma once
#include "framework/systems/EcsSystemController.h"
#include "framework/systems/ExtendedContexts.h"

// The systems that every world begins with.

namespace Common::Ecs::Systems {

/// Makes the indices behind GetEntityWithId and its like. They stand before any system initializes.
class EntityIndexController : public Infrastructure::EcsSystemController {
 public:
  explicit EntityIndexController(Ref<ExtendedContexts> contexts) : _contexts(std::move(contexts)) {}

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Ref<ExtendedContexts> _contexts;
};

/// Gives every new entity of the playfield and the map its creation index as Id.
class InitializeIdSystem : public Infrastructure::EcsSystemController,
                           public IInitializeSystem,
                           public ITearDownSystem {
 public:
  explicit InitializeIdSystem(Ref<ExtendedContexts> contexts) : _contexts(std::move(contexts)) {}
  void Initialize() override;
  void TearDown() override;

 private:
  Ref<ExtendedContexts> _contexts;
  Subscription _playFieldCreated, _mapCreated;
};

/// Publishes the frame's time as Tick, in the playfield and on the map. Only for worlds that live on the main thread.
class TickSystem : public Infrastructure::EcsSystemController, public IInitializeSystem, public IExecuteSystem {
 public:
  TickSystem(Ref<PlayFieldContext> playField, Ref<MapContext> map)
      : _playField(std::move(playField)), _map(std::move(map)) {}
  void Initialize() override { ReplaceTick(0); }
  void Execute() override;

 private:
  void ReplaceTick(float seconds);

  Ref<PlayFieldContext> _playField;
  Ref<MapContext> _map;
};

/// Destroys what is flagged Cleanup, in all three contexts.
class CleanupSystem : public Infrastructure::EcsSystemController, public ICleanupSystem {
 public:
  explicit CleanupSystem(Ref<ExtendedContexts> contexts)
      : _contexts(std::move(contexts)),
        _playFieldGroup(_contexts->PlayField->GetGroup(PlayFieldMatcher::Cleanup)),
        _mapGroup(_contexts->Map->GetGroup(MapMatcher::Cleanup)),
        _inputGroup(_contexts->Input->GetGroup(InputMatcher::Cleanup)) {}
  void Cleanup() override;

 private:
  Ref<ExtendedContexts> _contexts;
  PlayFieldGroup _playFieldGroup;
  MapGroup _mapGroup;
  InputGroup _inputGroup;
};

}  // namespace Common::Ecs::Systems
