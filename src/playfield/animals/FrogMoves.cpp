#include "playfield/animals/FrogMoves.h"

#include "ecs/PlayField.h"
#include "ecs/components/CardAddons.h"

namespace Features::Playfield::Extensions::PlayfieldFrogExtensions {

void IncreaseCurrentFrogPoints(PlayFieldEntity& frog, int points) {
  auto [current, goal] = frog.frogPoints();
  frog.ReplaceFrogPoints(std::min(current + points, goal), goal);
}

void ResetCurrentFrogPoints(PlayFieldEntity& frog) { frog.ReplaceFrogPoints(0, int(frog.frogPoints().Goal)); }

void AddFrogToLilyCard(PlayFieldEntity& lily) {
  lily.isFrogSittingOnCard(true);
  lily.isBlockCard(true);
}

void RemoveFrogFromLilyCard(PlayFieldEntity& lily) {
  lily.isFrogSittingOnCard(false);
  lily.isBlockCard(false);
}

}  // namespace Features::Playfield::Extensions::PlayfieldFrogExtensions
