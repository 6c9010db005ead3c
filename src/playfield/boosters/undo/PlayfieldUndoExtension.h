#pragma once
#include <optional>

#include "ecs/PlayField.h"
#include "ecs/components/Forward.h"

// What a move changes is kept in records, which are entities of the level's world. All records of a move, its automatic
// plays included, are one step; those of one tick are one batch of it. An undo applies the last step.
//
// A rule does not record by itself: it sets RequestCreateUndoStep on an entity before it changes it (UndoMembers.h).

namespace Features::Playfield::Extensions::PlayfieldUndoExtension {

/// None while nothing is recorded.
std::optional<int> TryGetLastUndoStepIndex(PlayFieldContext& playField);
int GetNextUndoStepIndex(PlayFieldContext& playField);

// These fail in a level without undo.
/// Records the whole entity. The answer is the snapshot, for the caller to adjust.
PlayFieldEntity& CreateUndoStep(PlayFieldContext& playField, PlayFieldEntity& entity);
/// Records one component or flag as it is now, or that the entity lacks it.
void CreateUndoComponent(PlayFieldContext& playField, PlayFieldEntity& entity, Common::Ecs::Kind kind);
/// What the move cost: an undo that restores the entity gives it back.
void CreateUndoPrice(PlayFieldContext& playField, PlayFieldEntity& entity, Ref<Common::IPrice> price);
/// What the move brought: an undo that restores the entity takes it back.
void CreateUndoReward(PlayFieldContext& playField, PlayFieldEntity& entity, Ref<Common::IReward> reward);

/// The snapshot in the newest record of the whole entity, or none.
PlayFieldEntity* FindSnapshot(PlayFieldContext& playField, const PlayFieldEntity& entity);

}  // namespace Features::Playfield::Extensions::PlayfieldUndoExtension
