#pragma once
#include "common/geometry/CardGeometry.h"
#include "ecs/PlayField.h"

// A card leaves the board only after those that lie on it, and some wait for others elsewhere. A card that joins the
// board may close such a chain to a circle.

namespace Features::Playfield::PowerUps {

/// What decides which cards a card lies on.
struct CardPlace {
  explicit CardPlace(const PlayFieldEntity& card);
  CardPlace(const Tools::MathUtilities::MathUtility::CardShape& shape, int sortingOrder);

  bool IsUnder(const CardPlace& other) const;

  glm::vec2 Position, Size;
  Tools::MathUtilities::MathUtility::Vertices Vertices;
  int SortingOrder;
};

/// Whether a card at this place would cover one that it has to wait for itself. None of them could ever leave.
bool WouldWaitForItself(PlayFieldContext& playField, const CardPlace& place);

}  // namespace Features::Playfield::PowerUps
