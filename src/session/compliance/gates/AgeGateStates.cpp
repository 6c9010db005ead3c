/*
 * Puts the age question on screen and leads the player on by the server's verdict. AgeGateState
 * chooses on entry between the question, the popup for a player who is too young and the way back.
 * The popup lets the button work only for an age that ParseAge accepts. A confirmed age goes to
 * the waiting login through the provider, and a loader covers the time until the handler has its
 * answer.
 */
#include "session/compliance/gates/AgeGateStates.h"

namespace Features::Compliance {

void AgeGatePopupView::Describe(Fields<AgeGatePopupView>& f) {
  f.Base<UIWindow>();
  f("_animator", &AgeGatePopupView::_animator);
  f("_confirmButton", &AgeGatePopupView::_confirmButton);
  f("_inputField", &AgeGatePopupView::_inputField);
  f("_confirmButtonActiveText", &AgeGatePopupView::_confirmButtonActiveText);
  f("_confirmButtonInactiveText", &AgeGatePopupView::_confirmButtonInactiveText);
}

void AgeGatePopupView::OnCreated() {
  UIWindow::OnCreated();
  auto keep = [this](Subscription subscription) { _subscriptions.push_back(std::move(subscription)); };
  keep(_confirmButton->Clicked.Subscribe(this, [this] { AgeConfirmed(_inputField->Content()); }));
  keep(_inputField->Submitted.Subscribe(this, [this](const std::string& text) { AgeConfirmed(text); }));
  keep(_inputField->Changed.Subscribe(this, [this](const std::string& text) { AgeValueChanged(text); }));
  keep(_inputField->Entered.Subscribe(this, [this] { _animator->SetTrigger("Move Up"); }));
  keep(_inputField->Left.Subscribe(this, [this] {
    if (_animator) _animator->SetTrigger("Move Down");  // the field is also left when the window goes
  }));
}

void AgeGatePopupView::SetConfirmButtonInteractable(bool isInteractable) {
  _confirmButton->SetInteractable(isInteractable);
  _confirmButtonActiveText->SetActive(isInteractable);
  _confirmButtonInactiveText->SetActive(!isInteractable);
}

Task<> AgeGatePopupState::OnOpen(CancellationToken token) {
  co_await OpenWindow("AgeGatePopup", _use.Canvas->Transform(), token);
  // The field starts without a valid age, and Changed comes only with an edit, so the button is
  // switched off by hand first.
  View().SetConfirmButtonInteractable(false);
  Listen(View().AgeValueChanged,
         [this](const std::string& text) { View().SetConfirmButtonInteractable(ParseAge(text).has_value()); });
  OnTap(View().AgeConfirmed, &AgeGatePopupState::OnConfirmed);
  _use.Stream->SendAsync(_use.Events->CreateImpression("age_gate", "tell_us_your_age"));
}

void AgeGatePopupState::OnConfirmed(const std::string& text) {
  constexpr int kLoginResponseTimeoutMilliseconds = 3000;
  // Parsed again because the keyboard can submit a text while the button is disabled; an
  // impossible age leaves the popup open.
  auto age = ParseAge(text);
  if (!age) return;
  _use.Stream->SendAsync(_use.Events->CreateImpressionClick("age_gate", "age_confirm"));
  // The wait has to begin before the age is handed over, since that releases the login and a quick
  // response could otherwise be missed.
  SharedTask<bool> isTooYoung(_use.Verdict->WaitInputtedAgeServerHandle(kLoginResponseTimeoutMilliseconds));
  _use.Age->NotifyAgeInputted(*age);
  // The loader receives both ways on together with the pending verdict. No answer within 3000
  // milliseconds makes that verdict false, so a slow server does not count as a refusal.
  Complete(GoTo(_use.Loader)
               .Forward()
               .WithPayload({GoTo(_use.TooYoung).Forward().WithoutPayload(), GoBackTo<AgeGateState>(), isTooYoung,
                             Common::LoaderType::Loading()}));
}

Task<> AgeGateState::OnInitialize(CancellationToken) {
  // A waiting login comes before a stored refusal, because its response will replace that verdict;
  // the other way round, a refused player could not answer the new question here.
  if (_use.Age->IsAgeRequired()) {
    Complete(GoTo(_use.Question).WithoutPayload());
  } else if (_use.Unsynced->Get()->IsUserTooYoung) {
    Complete(GoTo(_use.TooYoung).WithoutPayload());
  } else {
    GoToPreviousState();
  }
  return {};
}

}  // namespace Features::Compliance
