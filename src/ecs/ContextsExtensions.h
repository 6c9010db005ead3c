#pragma once
#include "ecs/EntityIndex.h"
#include "ecs/Map.h"
#include "ecs/PlayField.h"

// Looks entities up by numbers in their components. The runner of a world makes the indices when it starts.

/// The entity with this id, or none.
inline MapEntity* GetEntityWithId(const MapContext& context, int id) {
  return static_cast<MapEntity*>(context.IndexOf(MapMatcher::Id).Find(id));
}
inline PlayFieldEntity* GetEntityWithId(const PlayFieldContext& context, int id) {
  return static_cast<PlayFieldEntity*>(context.IndexOf(PlayFieldMatcher::Id).Find(id));
}

using PlayFieldEntities = Common::Ecs::EntitiesOf<PlayFieldEntity>;

inline PlayFieldEntities GetEntitiesWithExtraStackCard(const PlayFieldContext& context, int linkedEntityCreationIndex) {
  return PlayFieldEntities(context.IndexOf(PlayFieldMatcher::ExtraStackCard).With(linkedEntityCreationIndex));
}
inline PlayFieldEntities GetEntitiesWithPlayedCard(const PlayFieldContext& context, int stackCardIndex) {
  return PlayFieldEntities(context.IndexOf(PlayFieldMatcher::PlayedCard).With(stackCardIndex));
}
inline PlayFieldEntities GetEntitiesWithStreakCard(const PlayFieldContext& context, int streakCount) {
  return PlayFieldEntities(context.IndexOf(PlayFieldMatcher::StreakCard).With(streakCount));
}
inline PlayFieldEntities GetEntitiesWithUndoFinance(const PlayFieldContext& context, int stepIndex) {
  return PlayFieldEntities(context.IndexOf(PlayFieldMatcher::UndoFinance).With(stepIndex));
}
