#pragma once
#include "events/narrative/puzzle/NarrativePuzzleViews.h"

namespace Features::Narrative {

/// The pieces that change during one opening of the popup.
struct NarrativePuzzleElementsViewModel : Object {
  using Piece = Engine::Link<NarrativePuzzleElementView>;

  Task<> RevealElements(CancellationToken token);
  void DestroyTempPlaceholder() const;
  /// Nothing at the cap.
  Task<> ShowPlaceholderAfterReveal(CancellationToken token) const;

  Engine::Link<NarrativePuzzleView> View;
  std::vector<Piece> ElementsToReveal;  ///< hidden, in the order of their slots
  int FirstSlotToReveal = 0;
  Piece TempPlaceholder;  ///< the locked piece in the first empty slot
  Piece Placeholder;      ///< the same after the reveal; hidden until then
};

}  // namespace Features::Narrative
