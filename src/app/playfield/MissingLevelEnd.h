#pragma once
#include "framework/systems/EcsSystemRegistry.h"
#include "framework/systems/ExtendedContexts.h"

namespace Features::Playfield {

/// Answers in the place of systems that end a level and don't exist yet, because the level's states wait for answers
/// without an end. Goes when none of its rows is missing any more.
class MissingLevelEndController : public Controller<const Common::Ecs::ExtendedContexts*> {
 public:
  explicit MissingLevelEndController(Ref<Common::Ecs::EcsSystemRegistry> registry) : _registry(std::move(registry)) {}

 protected:
  Task<> OnInitialize(const Common::Ecs::ExtendedContexts* world, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  Ref<Common::Ecs::EcsSystemRegistry> _registry;
  Ref<PlayFieldContext> _playField;
};

}  // namespace Features::Playfield
