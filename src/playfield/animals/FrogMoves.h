#pragma once

class PlayFieldEntity;

namespace Features::Playfield::Extensions::PlayfieldFrogExtensions {

/// No further than the goal.
void IncreaseCurrentFrogPoints(PlayFieldEntity& frog, int points);
void ResetCurrentFrogPoints(PlayFieldEntity& frog);
/// The card can't be played while the frog sits on it.
void AddFrogToLilyCard(PlayFieldEntity& lily);
void RemoveFrogFromLilyCard(PlayFieldEntity& lily);

}  // namespace Features::Playfield::Extensions::PlayfieldFrogExtensions
