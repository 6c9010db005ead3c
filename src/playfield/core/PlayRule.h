#pragma once

class PlayFieldContext;
class PlayFieldEntity;

namespace Features::Playfield {

namespace Data::Cards {
enum class CardSuitColorType : int;
}

namespace Extensions {

/// Whether one of the cards may be played onto the other: the one rule that input, hints and simulated players ask.
bool IsMatchToPlay(const PlayFieldEntity& first, const PlayFieldEntity& second);
/// How far the faces of two classic cards are apart, the short way round: 0 to 6.
int GetDeltaLength(const PlayFieldEntity& from, const PlayFieldEntity& to);
bool IsColor(const PlayFieldEntity& card, Data::Cards::CardSuitColorType color);
bool IsRed(const PlayFieldEntity& card);
bool IsBlack(const PlayFieldEntity& card);

/// Plays a card of the board: it becomes the next one on the current stack card.
void PlayCard(PlayFieldContext& playField, PlayFieldEntity& card);
/// Lays any card onto the tray, as the given one on that stack card, and asks for an undo step.
void PutOnTray(PlayFieldContext& playField, PlayFieldEntity& card, int stackIndex, int order);
/// Fails when no card was played; in a level the first stack card always is.
PlayFieldEntity& GetLastPlayedCardEntity(PlayFieldContext& playField);
/// The card's place in the run on the current stack card. Wild cards don't lengthen it.
int GetNextPlayingCardIndex(const PlayFieldEntity& lastPlayed, const PlayFieldEntity& card);

}  // namespace Extensions
}  // namespace Features::Playfield
