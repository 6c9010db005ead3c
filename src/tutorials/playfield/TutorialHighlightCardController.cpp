/*
 * Points an arrow at a fitting card, round after round, until the board is empty or the finish is
 * requested. A round waits for a fitting card, shows the arrow and kills it once the situation has
 * changed. No flag is stored: the deal and the level number alone enable the lesson.
 */
#include "tutorials/playfield/TutorialHighlightCardController.h"

#include "playfield/tutorial/PlayfieldPrompt.h"

namespace Common::Tutorial {

bool TutorialHighlightCardController::IsEnabledTutorial() {
  return IsMainDealOfProgressLevel() && CurrentLevel() <= TutorialLevelIndex::LastHighlightCardLevel;
}

void TutorialHighlightCardController::CreateTutorialActions() { Prewarm(Actions().PlayfieldArrow); }

Task<> TutorialHighlightCardController::OnRunningTutorial(CancellationToken token) {
  using M = PlayFieldMatcher;
  // The first arrow has no delay, later ones do: 0, 2.5, 2.5 on the first level and 0, 1.5, 1.5
  // after it.
  const float laterDelay = CurrentLevel() == MainMapLevelNumber::First ? 2.5f : 1.5f;
  auto board = World().GetGroup(M::AllOf(M::PlayfieldCard).NoneOf(M::PlayedCard));
  auto stack = World().GetGroup(M::AllOf(M::StackCard).NoneOf(M::PlayedCard));
  auto fitting = World().GetGroup(
      M::AllOf(M::AvailableToPlay).NoneOf(M::Timer, M::PlayedCard, M::RequireCardUnfoldAnimation, M::UndoMove));
  for (float delay = 0; !board.IsEmpty() && !World().isRequestFinish(); delay = laterDelay) {
    co_await WaitUntil([&] { return !fitting.IsEmpty(); }, token);
    // Counted before the prompt is shown, so a move made meanwhile ends the round too.
    int onBoard = board.Count(), inStack = stack.Count();
    Ecs::EntityRef<PlayFieldEntity> card(*fitting.First());
    TutorialPrompt prompt(*this);
    prompt.Add(Actions().PlayfieldArrow, {NodeOf(*card).Parent(), NodeOf(*card).Position(), delay});
    co_await prompt.Initialize(token);
    co_await prompt.Show(token);
    co_await WaitUntil(
        [&] {  // after a draw is taken back, the card may fit no more
          return board.Count() != onBoard || stack.Count() < inStack || !fitting.Contains(*card) ||
                 World().isRequestFinish();
        },
        token);
    co_await prompt.Kill();
  }
}

}  // namespace Common::Tutorial
