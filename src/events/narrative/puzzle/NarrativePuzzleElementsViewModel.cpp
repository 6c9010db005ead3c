/*
 * Reveals the waiting pieces one after another and swaps the locked piece that marks the next
 * empty slot. The setup controller fills the data before any of this is called.
 */
#include "events/narrative/puzzle/NarrativePuzzleElementsViewModel.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "events/narrative/NarrativeConstants.h"

namespace Features::Narrative {

Task<> NarrativePuzzleElementsViewModel::RevealElements(CancellationToken token) {
  using namespace NarrativeConstants;
  // Only this exact count skips the later delays; the first piece is still followed by its own.
  bool isRestShownAtOnce = ElementsToReveal.size() == PuzzlesAmountToCollectToShowImmediately;
  std::vector<Task<>> placing;
  for (auto piece : std::vector(ElementsToReveal)) {
    // The size is the number of pieces already placed, so from slot 4 the sounds are those of 4,
    // 5, 6.
    View->PlayPlacingSound(FirstSlotToReveal + int(placing.size()));
    placing.push_back(piece->Place(token));
    if (placing.size() == 1) {
      co_await Delay(DelayAfterPlacingFirstPuzzle, token);
    } else if (!isRestShownAtOnce) {
      co_await Delay(DelayAfterPlacingSequentialPuzzle, token);
    }
  }
  co_await WhenAll(std::move(placing));
}

void NarrativePuzzleElementsViewModel::DestroyTempPlaceholder() const {
  if (TempPlaceholder) TempPlaceholder->Owner().Destroy();
}

Task<> NarrativePuzzleElementsViewModel::ShowPlaceholderAfterReveal(CancellationToken token) const {
  return Placeholder ? Placeholder->FadeIn(std::move(token)) : Task<>();
}

}  // namespace Features::Narrative
