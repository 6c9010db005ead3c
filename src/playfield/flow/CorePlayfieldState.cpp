/*
 * Waits for the player or the game to act during play and answers with the next state to run.
 * Clicks, the back key and controller events lead to Complete, which gives the state its answer,
 * and Answer.IsDone tells that one is already given. A finish stays with PlayfieldStateMachine
 * until this state takes it, either when the event arrives or when the state runs again. Taking it
 * starts the chain of end states, and a later run that finds it taken leaves the level.
 */
#include "playfield/flow/CorePlayfieldState.h"

#include "common/player/queries/CropQueries.h"
#include "engine/ui/Button.h"
#include "playfield/flow/LevelEndChain.h"
#include "playfield/flow/LevelListeners.h"
#include "playfield/flow/PlayfieldMenuState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/QuestionToExitFromPlayfieldState.h"
#include "playfield/views/boosters/StreakMeterView.h"
#include "presentation/localization/Terms.h"
#include "presentation/windows/info/InfoViews.h"

namespace Features::Playfield {

Task<> CorePlayfieldState::OnInitialize(CancellationToken) {
  Listen(_use.Canvas->OnOpenMenu, &CorePlayfieldState::OpenMenu);
  Listen(_use.Canvas->StreakMeter().StreakMeterClicked, &CorePlayfieldState::OnStreakMeterClick);
  // The meter may have no view, and then there is nothing to click.
  if (auto* meter = _use.CreditsMeter->View()) Listen(meter->Clicked, &CorePlayfieldState::OnCreditsClicked);
  return {};
}

Task<StackInstruction> CorePlayfieldState::RunningForResult(CancellationToken token) {
  // The states after the finish have gone back without leaving the level, and nothing is left to play.
  if (PlayfieldStateMachine::Of(*this).IsFinishTaken()) Complete(Exit());
  OnFinishPlayfieldRequestAction();  // the finish may have come while another state was on top
  return State::RunningForResult(std::move(token));
}

static void HidePlayableUIElements(Views::PlayfieldCanvas& canvas) {
  canvas.HideProposeToLooseView();
  canvas.UndoPriceView().View().Hide().Forget();
}

bool CorePlayfieldState::HandleEvent(const ControllerEvent& event) {
  if (event.As<FinishPlayfieldEvent>()) {
    OnFinishPlayfieldRequestAction();
  } else if (auto* question = event.As<QuestionToExitPlayfieldEvent>()) {
    if (Answer.IsDone()) return true;                                 // another window is on its way
    if (question->EndsLevel()) HidePlayableUIElements(*_use.Canvas);  // "no" shows them again
    Complete(GoTo(_use.Question).WithPayload(*question));
  } else if (auto* store = event.As<Common::OpenStorePlayfieldEvent>()) {
    Complete(GoTo(_use.Store)
                 .WithPayload(Common::RequestStoreStateEvent::WithPersonalOfferPreview(
                     store->Source, PopupParent(), Common::PersonalOfferTrigger::OutOfCreditsOnPurchaseBooster)));
  } else {
    return State::HandleEvent(event);
  }
  return true;
}

void CorePlayfieldState::OnFinishPlayfieldRequestAction() {
  if (Answer.IsDone()) return;  // the menu was opened in this frame; the finish waits until it is closed
  // Taken only after the check above, since a finish taken while another answer stands would be
  // lost to the next run.
  auto finish = PlayfieldStateMachine::Of(*this).TakeFinish();
  if (!finish) return;
  // Listeners hear of the finish before the end states are made, and one that throws is logged
  // without stopping the chain.
  TellListeners(_use.Listeners, &ILevelListener::OnLevelFinished, *finish);
  Complete(LevelEndChain(_use.EndSteps, EndingOf(*finish), *finish));
}

// Until the first level has been won, the back key does nothing here.
void CorePlayfieldState::OnBackKeyPressed() {
  if (IsFirstLevelCompleted()) OpenQuitLevelMenu();
}

bool CorePlayfieldState::IsFirstLevelCompleted() const {
  auto first = Common::TryGetPlayerLevelProperty(*_use.Crops->Get(), Common::CropLevelIndex(0, 0));
  // A level without a record counts as not won.
  return first && first->NumWon != 0;
}

void CorePlayfieldState::OpenQuitLevelMenu() {
  Complete(GoTo(_use.Question).WithPayload(QuestionToExitPlayfieldEvent::GetDefault()));
}

void CorePlayfieldState::OpenMenu() {
  Complete(GoTo(_use.Menu).WithPayload(Common::RequestMenuStateEvent::QuitFromLevelRequest(PopupParent())));
}

void CorePlayfieldState::OnCreditsClicked() {
  constexpr auto kSource = Common::PurchaseSourceType::SHOP_BUTTON_OF_CREDITS_METER_IN_PROGRESSION_LEVEL;
  Complete(GoTo(_use.Store).WithPayload({kSource, PopupParent()}));
}

void CorePlayfieldState::OnStreakMeterClick() {
  namespace Texts = Common::Localization::Playfield;
  Complete(GoTo(_use.Popup)
               .WithPayload(Common::GenericPopupRequest::GetStreakPopupRequest(
                   PopupParent(), Common::GetTranslation(Texts::StreakPopup_Title),
                   Common::GetTranslation(Texts::StreakPopup_Text))));
}

}  // namespace Features::Playfield
