/*
 * Gives a world its basic services: lookup indices, ids, the frame time and the removal of flagged
 * entities. The indices are made while the systems load, the ids are hooked up in Initialize(),
 * and the time is renewed in Execute(). Flagged entities go in Cleanup(), so one that is flagged
 * during Execute() lasts until the systems that are on have executed in that tick.
 */
#include "framework/systems/InfrastructureSystems.h"

#include "base/FrameLoop.h"
#include "ecs/EntityIndex.h"
#include "ecs/components/Boosters.h"
#include "ecs/components/Cards.h"
#include "ecs/components/Infrastructure.h"

namespace Common::Ecs::Systems {

using namespace ::Ecs::Components;

Task<> EntityIndexController::OnInitialize(CancellationToken) {
  using enum EntityIndex::Keys;
  using M = PlayFieldMatcher;
  auto& playField = *_contexts->PlayField;
  playField.AddIndex(M::ExtraStackCard,
                     MakeIndex<&Playfield::Cards::ExtraStackCardComponent::LinkedEntityCreationIndex>(Shared));
  // An Id belongs to one entity; the Shared indices let several have the same key, such as two
  // cards with one streak count.
  playField.AddIndex(M::Id, MakeIndex<&::Ecs::Components::Infrastructure::IdComponent::Id>(Unique));
  _contexts->Map->AddIndex(MapMatcher::Id, MakeIndex<&::Ecs::Components::Infrastructure::IdComponent::Id>(Unique));
  playField.AddIndex(M::PlayedCard, MakeIndex<&Playfield::Cards::Stack::PlayedCardComponent::StackCardIndex>(Shared));
  playField.AddIndex(M::UndoFinance, MakeIndex<&Playfield::Undo::Actions::UndoFinanceComponent::StepIndex>(Shared));
  playField.AddIndex(M::StreakCard, MakeIndex<&Playfield::Streak::StreakCardComponent::StreakCount>(Shared));
  return {};
}

void InitializeIdSystem::Initialize() {
  // The entity with creation index 7 gets Id 7, and the Id index then finds it by that.
  _playFieldCreated = _contexts->PlayField->Created.Subscribe(
      [](Entity& entity) { static_cast<PlayFieldEntity&>(entity).AddId(entity.CreationIndex()); });
  _mapCreated = _contexts->Map->Created.Subscribe(
      [](Entity& entity) { static_cast<MapEntity&>(entity).AddId(entity.CreationIndex()); });
}
void InitializeIdSystem::TearDown() {
  // Entities created from here on get no Id.
  _playFieldCreated.Dispose();
  _mapCreated.Dispose();
}

void TickSystem::Execute() { ReplaceTick(float(FrameLoop::Main().Delta())); }
void TickSystem::ReplaceTick(float seconds) {
  _playField->ReplaceTick(seconds);
  _map->ReplaceTick(seconds);
}

void CleanupSystem::Cleanup() {
  for (auto& entity : _playFieldGroup) _contexts->PlayField->Destroy(entity);
  for (auto& entity : _mapGroup) _contexts->Map->Destroy(entity);
  for (auto& entity : _inputGroup) _contexts->Input->Destroy(entity);
}

}  // namespace Common::Ecs::Systems
