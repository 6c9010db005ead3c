#include "playfield/flow/CorePlayfieldState.h"

#include "playfield/flow/PlayfieldMenuState.h"
#include "playfield/flow/PlayfieldStateMachine.h"
#include "playfield/flow/QuestionToExitFromPlayfieldState.h"
#include "common/player/queries/CropQueries.h"
#include "engine/ui/Button.h"

namespace Features::Playfield {

using Common::GenericPopupRequest;
using Common::GetTranslation;
using Common::PurchaseSourceType;
using Common::RequestStoreStateEvent;

Task<> CorePlayfieldState::OnInitialize(CancellationToken) {
  Subscriptions().Attach(_playfieldCanvas->OnOpenMenu.Subscribe(this, &CorePlayfieldState::OpenMenu));
  if (auto* meter = _playfieldCanvas->StreakMeter().GetBelow<Engine::Button>()) {
    Subscriptions().Attach(meter->Clicked.Subscribe(this, &CorePlayfieldState::OnStreakMeterClick));
  }
  if (auto* meter = _creditsMeter->View()) {
    Subscriptions().Attach(meter->Clicked.Subscribe(this, &CorePlayfieldState::OnCreditsClicked));
  }
  return {};
}

Task<StackInstruction> CorePlayfieldState::RunningForResult(CancellationToken token) {
  OnFinishPlayfieldRequestAction();  // it may have come while another state was on top
  return State::RunningForResult(std::move(token));
}

bool CorePlayfieldState::HandleEvent(const ControllerEvent& event) {
  if (event.As<FinishPlayfieldEvent>()) {
    OnFinishPlayfieldRequestAction();
  } else if (auto* question = event.As<QuestionToExitPlayfieldEvent>()) {
    Complete(GoTo(_questionState).WithPayload(*question));
  } else if (auto* store = event.As<Common::OpenStorePlayfieldEvent>()) {
    Complete(
        GoTo(_storeState).WithPayload(RequestStoreStateEvent(store->Source, _background->BackgroundCanvasTransform())));
  } else {
    return State::HandleEvent(event);
  }
  return true;
}

void CorePlayfieldState::OnFinishPlayfieldRequestAction() {
  if (Answer.IsDone()) return;  // the menu was opened in this frame; the finish waits until it is closed
  auto finish = TakeFinish(*this);
  if (!finish) return;
  for (auto& listener : _listeners) listener->OnLevelFinished(*finish);
  Complete(_endSteps->For(*finish));
}

void CorePlayfieldState::OnBackKeyPressed() {
  if (IsFirstLevelCompleted()) OpenQuitLevelMenu();
}
bool CorePlayfieldState::IsFirstLevelCompleted() const {
  auto first = Common::TryGetPlayerLevelProperty(*_crops->Get(), Common::CropLevelIndex(0, 0));
  return first && first->NumWon != 0;
}
void CorePlayfieldState::OpenQuitLevelMenu() {
  Complete(GoTo(_questionState).WithPayload(QuestionToExitPlayfieldEvent::GetDefault()));
}
void CorePlayfieldState::OpenMenu() {
  Complete(
      GoTo(_menuState)
          .WithPayload(Common::RequestMenuStateEvent::QuitFromLevelRequest(_background->BackgroundCanvasTransform())));
}
void CorePlayfieldState::OnCreditsClicked() {
  Complete(GoTo(_storeState)
               .WithPayload({PurchaseSourceType::SHOP_BUTTON_OF_CREDITS_METER_IN_PROGRESSION_LEVEL,
                             _background->BackgroundCanvasTransform()}));
}
void CorePlayfieldState::OnStreakMeterClick() {
  Complete(GoTo(_popupState)
               .WithPayload(GenericPopupRequest::GetStreakPopupRequest(
                   _background->BackgroundCanvasTransform(), GetTranslation("StreakPopup/Title", "Playfield"),
                   GetTranslation("StreakPopup/Text", "Playfield"))));
}

}  // namespace Features::Playfield
