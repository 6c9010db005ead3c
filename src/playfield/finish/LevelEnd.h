#pragma once

class PlayFieldContext;

namespace Features::Playfield::Extensions {

/// The board is cleared and the challenge, if there is one, is done.
bool IsWon(PlayFieldContext& playField);
bool HasChallenge(PlayFieldContext& playField);
bool IsChallengeCompleted(PlayFieldContext& playField);  ///< there is one, and it is done

}  // namespace Features::Playfield::Extensions
