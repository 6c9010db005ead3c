/*
 * Animates the single pieces of the puzzle and the picture that they form. A piece is set up once
 * as locked or revealed, then either fades in or is placed with its animation. When the story is
 * complete, the view puts the final background in place and takes the pieces away, with a fade and
 * a shine or at once.
 */
#include "events/narrative/puzzle/NarrativePuzzleViews.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "events/narrative/NarrativeConstants.h"

namespace Features::Narrative {

using namespace Common;

void NarrativePuzzleElementView::Describe(Fields<NarrativePuzzleElementView>& f) {
  f("_dynamicView", &NarrativePuzzleElementView::_dynamicView);
  f("_revealedDynamicImage", &NarrativePuzzleElementView::_revealedDynamicImage);
  f("_lockedDynamicImage", &NarrativePuzzleElementView::_lockedDynamicImage);
  f("_canvasGroup", &NarrativePuzzleElementView::_canvasGroup);
  f("_animator", &NarrativePuzzleElementView::_animator);
  f("_puzzlePlaceholderRevealAudio", &NarrativePuzzleElementView::_puzzlePlaceholderRevealAudio);
}

// Only switches off the image that isn't wanted and never turns one on, so it suits a fresh piece
// and can't change a piece from one state to the other.
void NarrativePuzzleElementView::Setup(NarrativePuzzleState state) const {
  (state == NarrativePuzzleState::Locked ? _revealedDynamicImage : _lockedDynamicImage)->SetActive(false);
}

Task<> NarrativePuzzleElementView::FadeIn(CancellationToken token) {
  // Transparent before it is activated, so the piece never appears at full strength first.
  _canvasGroup->SetAlpha(0);
  Owner().SetActive(true);
  _puzzlePlaceholderRevealAudio->Play();
  return FadeTo(*_canvasGroup, 1, NarrativeConstants::PopupFadeAnimationTime).Await(std::move(token));
}

Task<> NarrativePuzzleElementView::Place(CancellationToken token) {
  Owner().SetActive(true);
  // The piece was hidden until now, so its animator takes a zero-length step before it gets the
  // trigger.
  _animator->Advance(0);
  return TriggerAsync(_animator, "Change", std::move(token), Sample::Now);
}

// ---- the picture

void NarrativePuzzleView::Describe(Fields<NarrativePuzzleView>& f) {
  f("_piecesParent", &NarrativePuzzleView::_piecesParent);
  f("_piecesCanvasGroup", &NarrativePuzzleView::_piecesCanvasGroup);
  f("_startBackground", &NarrativePuzzleView::_startBackground);
  f("_finalBackground", &NarrativePuzzleView::_finalBackground);
  f("_rootDynamicView", &NarrativePuzzleView::_rootDynamicView);
  f("_finalImageShinyAnimator", &NarrativePuzzleView::_finalImageShinyAnimator);
  f("_puzzlePlacingAudios", &NarrativePuzzleView::_puzzlePlacingAudios);
}

void NarrativePuzzleView::PlayPlacingSound(int slot) const {
  // A slot without a sound of its own stays silent. The cast makes a negative slot a huge number,
  // which fails the same test.
  if (size_t(slot) < _puzzlePlacingAudios.size()) _puzzlePlacingAudios[size_t(slot)]->Play();
}

void NarrativePuzzleView::ShowFinalBackground() const {
  _finalBackground->SetActive(true);
  _startBackground->SetActive(false);
}

Task<> NarrativePuzzleView::SetCompletedState(CancellationToken token) {
  // Switched before the fade, so the final picture already stands there as the pieces vanish. The
  // shine waits until they are gone.
  ShowFinalBackground();
  co_await FadeTo(*_piecesCanvasGroup, 0, NarrativeConstants::PopupFadeAnimationTime).Await(token);
  co_await _finalImageShinyAnimator->PlayOnce(token);
}

void NarrativePuzzleView::SetCompletedStateImmediately() {
  ShowFinalBackground();
  // Ends in the same picture as SetCompletedState, but without the fade and the shine, for a popup
  // that opens on a finished story.
  _piecesCanvasGroup->SetAlpha(0);
}

}  // namespace Features::Narrative
