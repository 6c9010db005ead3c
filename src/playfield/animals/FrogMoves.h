#pragma once

class PlayFieldContext;
class PlayFieldEntity;

namespace Features::Playfield::Extensions::PlayfieldFrogExtensions {

/// No further than the goal.
void IncreaseCurrentFrogPoints(PlayFieldEntity& frog, int points);
void ResetCurrentFrogPoints(PlayFieldEntity& frog);
/// The card can't be played while the frog sits on it.
void AddFrogToLilyCard(PlayFieldEntity& lily);
void RemoveFrogFromLilyCard(PlayFieldEntity& lily);
/// Called before the frog or a lily changes. What the frog does before the player's first move is no step of its own.
void RecordWithMove(PlayFieldContext& playField, PlayFieldEntity& entity);

}  // namespace Features::Playfield::Extensions::PlayfieldFrogExtensions
