/*
 * Plays the arrival of new pieces from Viewed up to Balance and then goes back. The pieces are
 * revealed and the bar filled first; after that either the balance is collected at once, or the
 * milestones passed on the way are handed to the rewards controller while the popup is hidden.
 * BringPopupBack ends the rewards path and also repairs the popup after a failure.
 */
#include "events/narrative/popup/NarrativeCollectState.h"

#include "base/WhenAll.h"
#include "engine/localization/StringTables.h"

namespace Features::Narrative {

Task<StackInstruction> NarrativeCollectState::RunningForResult(CancellationToken token) {
  std::exception_ptr failure;
  try {
    if (Payload()->Viewed < Payload()->Balance) co_await RunCollectFlow(token);
  } catch (...) {
    // A catch block can't contain co_await, so the exception is kept and the popup is brought back
    // outside it.
    failure = std::current_exception();
  }
  // Cancellation comes before the failure: a popup that is being left isn't shown again.
  token.ThrowIfCancelled();
  if (failure) {  // the next state needs its buttons
    co_await BringPopupBack(token);
    std::rethrow_exception(failure);
  }
  co_return GoBack();
}

Task<> NarrativeCollectState::RunCollectFlow(CancellationToken token) {
  auto& opening = *Payload();
  _analytics->SendNarrativePlacingStartedEvent();
  co_await opening.Puzzle->RevealElements(token);
  opening.Puzzle->DestroyTempPlaceholder();
  // Fills by the difference: with 3 viewed and a balance of 5 the bar grows by 2.
  co_await opening.Popup->ProgressBarView().IncreaseProgress(opening.Balance - opening.Viewed, token);
  auto milestones = opening.Config->MilestonesReached(opening.Viewed, opening.Balance);
  // With milestones, the balance travels in the rewards request instead of being collected below.
  if (!milestones.empty()) co_return co_await LaunchRewardsFlow(std::move(milestones), token);
  _collector->Collect({}, opening.Balance);
  co_await WhenAll(TaskList(opening.Popup->AnimateLetsGoButtonVisibility(true, token),
                            opening.Puzzle->ShowPlaceholderAfterReveal(token)));
}

Task<> NarrativeCollectState::LaunchRewardsFlow(MilestoneList milestones, CancellationToken token) {
  auto& opening = *Payload();
  opening.Puzzle->ShowPlaceholderAfterReveal(token).Forget();
  co_await opening.Popup->Hide();
  token.ThrowIfCancelled();
  auto& locale = Engine::StringTables::Current().SelectedLocale();
  NarrativeRewardsRequest request{std::move(milestones),
                                  opening.Request.ParentTransform,
                                  opening.Config->EnergyCap(),
                                  opening.Balance,
                                  opening.Config->GetStoryByLanguage(locale, opening.Viewed, opening.Balance),
                                  [opening = Payload()] { opening->BackgroundVisibilityRequested(false); }};
  co_await Children().RunToDispose(_rewards, std::move(request), {.Token = token});
  token.ThrowIfCancelled();
  // The ribbon is set while the popup is still hidden; the animation waits until it is back in
  // view.
  if (opening.IsCompleted()) opening.Popup->ShowCompletedRibbon();
  co_await BringPopupBack(token);
  if (opening.IsCompleted()) co_await opening.Popup->PlayCompletionAnimation(token);
}

Task<> NarrativeCollectState::BringPopupBack(CancellationToken token) {
  // This isn't a coroutine: the button and the background change at the call itself, and the
  // returned task covers only the showing.
  Payload()->Popup->SetLetsGoButtonVisible(true);
  Payload()->BackgroundVisibilityRequested(true);
  return Payload()->Popup->ShowWithGiftBoxes(false, std::move(token));
}

}  // namespace Features::Narrative
