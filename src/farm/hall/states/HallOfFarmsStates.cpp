/*
 * Moves the canvas and the book of the scene from one step of the visit to the next. Each state
 * receives the season info, the flip together with a direction, and passes it on, changed or not,
 * to the state that follows. A book leads to its chapters and these to the player's turn; from
 * there a flip returns to the chapters, and a chosen season leads through the closing state to a
 * new book. Leaving the hall is no such step: it goes up as an event. The states work on the same
 * canvas and book, so they wait for one animation before the next builds on it.
 */
#include "farm/hall/states/HallOfFarmsStates.h"

#include <fmt/format.h>

#include "base/WhenAll.h"

namespace Features::HallOfFarms {

// ---- a book comes

Task<> HallOfFarmsShowSelectedBookState::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken) {
  _seasonInfo = seasonInfo;
  Logger().Information(fmt::format("HoF: preparing book for {} season", seasonInfo.SelectedSeasonId));
  _use.Scene->Book().Show();
  // The small books of the other seasons are shown only while the player is online. A season may
  // have no small book, so each lookup is checked.
  for (int season : seasonInfo.GetOtherSeasonIds()) {
    if (auto* book = _use.Canvas->GetNavigationBook(season)) book->SetShown(_online->IsOnline());
  }
  _use.Canvas->SelectNavigationBook(seasonInfo.SelectedSeasonId);
  for (auto& season : seasonInfo.SeasonsHistory) {
    // A season with a count of 0 was not completed and gets no mark.
    if (season.CompletionCount == 0) continue;
    if (auto* book = _use.Canvas->GetNavigationBook(season.SeasonId)) book->SetComplete(true);
  }
  return {};
}

Task<StackInstruction> HallOfFarmsShowSelectedBookState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  Engine::Link book = _use.Scene->Book();
  // The first book skips the flight and goes straight to its opening.
  if (!_seasonInfo->IsFirstBookShow) {
    // Both tasks are created before either is awaited, so the book appears and moves to the middle
    // at the same time.
    auto shown = book->PlayShowAnimation(token), moved = book->PlayMovementAnimation({0, 0, 0}, token);
    // If the book's own animation is still under way, the text starts to close during the flight;
    // otherwise it closes together with the opening below.
    if (!book->IsAnimationComplete()) book->PlayClosingRecompletionCountTextAnimation();
    co_await WhenAll(TaskList(std::move(shown), std::move(moved)));
  }
  if (book->IsAnimationComplete()) {
    book->PlayClosingRecompletionCountTextAnimation();
    co_await book->PlayOpeningAnimation(token);
  } else {
    // An animation that is still playing is waited out, not overlaid with the opening.
    co_await book->WaitForAnimationToComplete(token);
  }
  _use.Canvas->ChangeArrowsButtonsVisibility(*_seasonInfo);
  // The closing state hid the buttons; they return once the book is open.
  _use.Canvas->View().ShowButtons();
  co_return GoTo(_chapter).WithPayload(*_seasonInfo);
}

// ---- two chapters

Task<> HallOfFarmsShowSelectedChapterState::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) {
  token = GetCancellationToken(token);
  _use.Canvas->ChangeArrowsButtonsVisibility(seasonInfo);
  // The pages are filled before they are shown, so the former chapters do not appear again.
  co_await _use.Canvas->FillPages(seasonInfo);
  // FillPages() takes no token, so a cancellation during that wait is noticed here.
  token.ThrowIfCancelled();
  co_await _use.Canvas->View().ShowPages(token);
  Complete(GoTo(_core).WithPayload(seasonInfo));
}

// ---- the player's turn

Task<> HallOfFarmsCoreState::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken) {
  using enum HallOfFarmsPagesFlippingDirection;
  _seasonInfo = seasonInfo;
  auto& canvas = *_use.Views.Canvas;
  Listen(canvas.CloseButtonClicked, &HallOfFarmsCoreState::OnClose);
  Listen(canvas.ForwardArrowClicked, [this] { Flip(Forward); });
  Listen(canvas.BackArrowClicked, [this] { Flip(Back); });
  Listen(canvas.BookSelected, &HallOfFarmsCoreState::OnBookSelected);
  return {};
}

void HallOfFarmsCoreState::OnClose() {
  // The exchange sets the flag and returns its old value: the first tap finds false and sends the
  // event, a second finds true and does nothing. If the answer is already given, the flag is not
  // touched.
  if (!Answer.IsDone() && !std::exchange(_isClosing, true)) BubbleEvent(HallOfFarmsCloseEvent());
}

void HallOfFarmsCoreState::Flip(HallOfFarmsPagesFlippingDirection direction) {
  // The season info goes along unchanged; the flip state works out the new chapters.
  if (!_isClosing) Complete(GoTo(_use.Flip).WithPayload({direction, *_seasonInfo}));
}

void HallOfFarmsCoreState::OnBookSelected(HallOfFarmsNavigationBookView& book) {
  int season = book.SeasonId();
  // A tap is dropped if the hall is closing, the next state is already chosen, the book is still
  // loading or its season is the open one.
  if (_isClosing || Answer.IsDone() || book.IsLoading() || season == _seasonInfo->SelectedSeasonId) return;
  // The small book is marked at once, before the large one has closed.
  _use.Views.Canvas->SelectNavigationBook(season);
  _use.Analytics->SendSwitchBookSeason(season);
  Complete(GoTo(_use.CloseBook).WithPayload(_seasonInfo->CreateNewForSeason(season)));
}

// ---- a page turns

Task<> HallOfFarmsFlipPageState::OnInitialize(HallOfFarmsPagesFlippingDirectionPayload payload,
                                              CancellationToken token) {
  token = GetCancellationToken(token);
  auto& [direction, season] = payload;
  bool isForward = direction == HallOfFarmsPagesFlippingDirection::Forward;
  // The pages go first, or their content would stand over the turning leaf.
  co_await _use.Canvas->View().HidePages(token);
  auto& book = _use.Scene->Book();
  // Leafing forward turns the right page to the left, which the book's figure calls the reverse.
  co_await (isForward ? book.PlayFlipBackwardAnimation(token) : book.PlayFlipForwardAnimation(token));
  Complete(GoTo(_chapter).WithPayload(isForward ? season.WithNextTwoChapters() : season.WithPreviousTwoChapters()));
}

// ---- another book

Task<> HallOfFarmsCloseCurrentBookState::OnInitialize(HallOfFarmsSeasonInfo seasonInfo, CancellationToken token) {
  _seasonInfo = seasonInfo;
  token = GetCancellationToken(token);
  auto& canvas = _use.Canvas->View();
  // Hidden before the first wait, so the arrows are gone while the book closes.
  canvas.HideButtons();
  co_await canvas.HidePages(token);
  co_await _use.Scene->Book().PlayClosingAnimation(token);
  auto& book = _use.Scene->Book();
  // The text comes back on the closed book only if this season shows one.
  if (book.IsRecompletionCountTextEnabled()) book.PlayOpeningRecompletionCountTextAnimation();
}

/// Where the large book lies over the small one of a season; in the middle when there is none.
Engine::vec3 HallOfFarmsCloseCurrentBookState::PlaceOf(int seasonId) const {
  constexpr Engine::vec3 kOffset{0, -108, 0};  // the book's own place is above the middle of the screen
  auto* small = _use.Canvas->GetNavigationBook(seasonId);
  if (!small) return {0, 0, 0};
  // A small book at (300, 400, 5) gives (300, 292, 0): 108 is taken from the height, and the depth
  // is set to 0 below.
  auto place = small->Owner().WorldPosition() + kOffset;
  return {place.x, place.y, 0};
}

Task<StackInstruction> HallOfFarmsCloseCurrentBookState::RunningForResult(CancellationToken token) {
  token = GetCancellationToken(token);
  Engine::Link book = _use.Scene->Book();
  // The book fades out while it flies to the small book of the season being left.
  co_await WhenAll(TaskList(book->PlayHideAnimation(token),
                            book->PlayMovementAnimation(PlaceOf(_seasonInfo->PreviouslySelectedSeasonId), token)));
  book->Hide();
  // If the scene cannot set the new book, place and count stay as they are, but the next state
  // follows all the same.
  if (_use.Scene->TrySetBook(_seasonInfo->SelectedSeasonId)) {
    // The new book starts over its small one; the next state moves it from there to the middle.
    book->SetPosition(PlaceOf(_seasonInfo->SelectedSeasonId));
    auto* season = _seasonInfo->CurrentSeasonInfo();
    // A season without an entry gives no count, which SetRecompletionCount() treats like 0.
    book->SetRecompletionCount(season ? std::optional(season->CompletionCount) : std::nullopt);
    book->PlayOpeningRecompletionCountTextAnimation();
  }
  co_return GoTo(_book).WithPayload(*_seasonInfo);
}

}  // namespace Features::HallOfFarms
