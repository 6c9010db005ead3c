/*
 * Prepares one opening of the popup, runs the inner machine over it and passes on the machine's
 * result. OnInitialize fills the shared opening, opens the window and builds the puzzle, and the
 * rest relies on that data being complete. RunningForResult starts the listeners and the machine,
 * then waits in the base class until RunStateMachine completes it. The inner states reach the
 * background only through the opening's event. The title and the timer are refreshed from outside
 * events for as long as the state runs.
 */
#include "events/narrative/popup/NarrativeRootStateImplementation.h"

#include "engine/localization/StringTables.h"
#include "framework/controllers/RunController.h"

namespace Features::Narrative {

using namespace Common;

Task<> NarrativeRootStateImplementation::OnInitialize(NarrativeStatePayload request, CancellationToken token) {
  co_await _use.Configs->WaitForConfigOrTimeout(token);
  if (!_use.Configs->IsPuzzle()) throw ArgumentError("Unable to setup a dynamic Narrative feature", "eventType");
  _use.Configs->TryFilterRewards();
  auto& opening = *_opening;
  opening.Request = request;
  opening.Config = _use.Configs->Config();
  int cap = opening.Config->EnergyCap();
  if (cap <= 0) throw ArgumentError("A puzzle needs pieces.", "narrativeAmount");
  // The balance is clamped first, since it bounds the viewed energy. With a cap of 20, a record of
  // 25 and 23 becomes 20 and 20, so Balance - Viewed never falls below 0.
  opening.Balance = std::clamp(_use.Record->Get()->EnergyBalance, 0, cap);
  opening.Viewed = std::clamp(_use.Record->Get()->EnergyViewed, 0, opening.Balance);

  auto icon = co_await Assets().LoadAsync<NarrativeMilestoneIconView>(NarrativeKeys::MilestoneIconName, token);
  auto popup = co_await OpenView<NarrativePopupView>(NarrativeKeys::MainPopupName, request.ParentTransform, token);
  opening.Popup = *popup;
  // Needs the open popup, whose container becomes the parent of the puzzle.
  opening.Puzzle = co_await Children().RunForQuickResult(
      _use.PuzzleSetup, {popup->FeatureContainerTransform(), opening.Config, opening.Viewed, opening.Balance}, token);
  co_await _timeFormatConverter->UpdateLocales();
  token.ThrowIfCancelled();

  popup->SetFeatureContainer(*opening.Puzzle->View);
  // Before SetMilestones, which places its boxes by the balance and the cap stored here.
  popup->SetProgress(opening.Balance, cap, opening.Balance - opening.Viewed);
  popup->ProgressBarView().SetMilestones(*opening.Config, icon);
  SetPopupTitle();
  UpdateTimer(false);
}

Task<StackInstruction> NarrativeRootStateImplementation::RunningForResult(CancellationToken token) {
  Listen(_use.Ticker->TickElapsed, [this] { UpdateTimer(_use.Feature->IsFeatureActiveAndEnabled()); });
  Listen(Engine::StringTables::Current().LocaleChanged, [this] { SetPopupTitle(); });
  Listen(_opening->BackgroundVisibilityRequested,
         [this, token](bool isVisible) { SetBackgroundVisible(isVisible, token).Forget(); });
  // Not awaited: it runs beside the base task and ends it through Complete.
  RunStateMachine(token).Forget();
  return NarrativeRootState::RunningForResult(token);
}

Task<> NarrativeRootStateImplementation::RunStateMachine(CancellationToken token) {
  try {
    _opening->BackgroundVisibilityRequested(true);
    co_await _opening->Popup->ShowWithGiftBoxes(!_use.Record->Get()->WasPopupOpenedForCurrentEvent, token);
    _use.Impressions->SendNarrativePopupOpenedEvent();
    // The last entry is the top of the stack, so the tutorials run first, then the collecting,
    // then the core state.
    std::vector<StackEntry> states{StateMachineTools::GoTo(_use.Core).WithPayload(_opening),
                                   StateMachineTools::GoTo(_use.Collect).WithPayload(_opening),
                                   StateMachineTools::GoTo(_use.Tutorials).WithPayload(_opening)};
    auto result = co_await Children().RunForResult(_use.Machine, std::move(states), {.Token = token});
    if (result.Value && !token.IsCancelled()) Complete(*result.Value);
  } catch (const OperationCanceled&) {
  } catch (...) {
    Logger().Error("The story's popup has failed", std::current_exception());
    BubbleEvent(ControllerFailedEvent(*this));
  }
  GoToPreviousState();  // without the machine no button would answer
}

Task<> NarrativeRootStateImplementation::OnStop(bool isForced) {
  // The popup is still empty if the initialization failed before the window was opened.
  return _opening->Popup ? _opening->Popup->Hide(isForced) : Task<>();
}

Task<> NarrativeRootStateImplementation::SetBackgroundVisible(bool isVisible, CancellationToken token) {
  // A repeated request changes nothing. The member, not the state of the animation, tells whether
  // there is a background.
  if (isVisible == (_background != nullptr)) co_return;
  if (!isVisible) {
    _background->IsAwaitingAnimationOnStop = true;
    // The member is emptied before the wait, so a request to show during the fade creates a new
    // background instead of being ignored.
    co_return co_await Kill(std::exchange(_background, nullptr));
  }
  // The local copy keeps this background in hand, as a request to hide may empty the member during
  // the wait below.
  auto background = _background = Children().Create(_use.Background);
  background->IsAwaitingAnimationOnStop = false;  // it fades together with the popup
  auto parent = _opening->Request.ParentTransform;
  co_await background->Initialize(parent, token);
  token.ThrowIfCancelled();
  // The new background has joined the same parent, so the popup moves behind all its children in
  // order to stay above it.
  _opening->Popup->Owner().SetSiblingIndex(int(parent->Children().size()));
  co_await TryExecute(background);
}

void NarrativeRootStateImplementation::SetPopupTitle() const {
  _opening->Popup->SetTitle(_opening->Config->GetTitleByLanguage(Engine::StringTables::Current().SelectedLocale()));
}

void NarrativeRootStateImplementation::UpdateTimer(bool isAnimated) const {
  using enum TimerBackgroundState;
  auto current = _use.Configs->Config();
  // The provider may by now hold another event or none. The time left then counts as -1, which
  // gives Ended, although the title still comes from the opening's own configuration.
  bool isSameEvent = current && current->EventName() == _opening->Config->EventName();
  double timeLeft = isSameEvent ? _use.Event->TimeToEndSeconds() : -1;
  auto state = timeLeft >= NarrativeConstants::RedTimerThresholdSeconds ? Default : timeLeft > -1 ? CloseToEnd : Ended;
  auto& timer = _opening->Popup->TimerView();
  timer.UpdateText(_timeFormatConverter->FormatTime(timeLeft));
  if (isAnimated) return timer.UpdateStateAsync(state).Forget();
  timer.UpdateState(state);
}

}  // namespace Features::Narrative
