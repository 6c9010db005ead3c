/*
 * Runs the consent and preparation popups and records their outcome in the video advert record.
 * Both share the sequence in AgreementController, which opens the view, waits for its one button
 * and leaves the record to OnShown and OnAgreed. The end of a spin comes in through
 * ConsentPreparationLogicControllerImplementation, the way to the map through ConsentRestoreState.
 * The flags written while a popup is open are what the restore state later reads through
 * ConsentService.
 */
#include "session/compliance/consent/ConsentControllers.h"

#include "base/NextOf.h"
#include "common/analytics/EventFields.h"

namespace Features::Compliance {

void ConsentPopupView::Describe(Fields<ConsentPopupView>& f) {
  f.Base<UIWindow>();
  f("_button", &ConsentPopupView::Button);
}

void ConsentRecordNeeds::Change(const std::function<void(Common::VideoAdPlayerData&)>& change) const {
  Update(*VideoAds, change);
  Saves->RequestSave();
}

Task<> AgreementController::OnInitialize(ConsentPopupRequest request, CancellationToken token) {
  _view = co_await OpenView<ConsentPopupView>(_templateKey, request.ParentTransform, std::move(token));
}

Task<> AgreementController::Running(CancellationToken token) {
  _use.Stream->SendAsync(Impression());
  co_await _view->Show();
  OnShown();
  co_await NextOf(_view->Button->Clicked, token);
  // Recorded before the hide animation, so a game that ends during it doesn't count the popup as
  // unanswered.
  OnAgreed();
  co_await _view->Hide();
  if (_use.Idfa->Show()) co_await Children().Run(_use.Tracking, {}, {.Token = token});
}

void ConsentControllerImplementation::OnShown() const {
  _use.Record.Change([](auto& record) {
    // This pair of values is what IsConsentUnanswered looks for; it stays in the record if the
    // game ends before the click.
    record.ConsentWasOpenedNoActions = true;
    record.ConsentPopupWasShown = false;
  });
}

void ConsentControllerImplementation::OnAgreed() const {
  _use.Stream->SendAsync(_use.Events->Create("consent_va_click").With("response_type", 1));
  _use.Record.Change([](auto& record) {
    record.PersonalizedVideoAdEnabled = record.ConsentPopupWasShown = record.ConsentWasAccepted = true;
    // Undoes the mark from OnShown, so the restore state has nothing left to show.
    record.ConsentWasOpenedNoActions = false;
  });
}

void PreparationController::OnAgreed() const {
  _use.Stream->SendAsync(_use.Events->CreateImpressionClick("promotion", "idfa_preparation_popup_click")
                             .With(Common::CommonEventFields::Cta, "allow"));
  _use.Record.Change(
      [](auto& record) { record.PersonalizedVideoAdEnabled = record.PreparationPopupWasAccepted = true; });
}

Task<bool> ConsentPreparationLogicControllerImplementation::RunningForResult(CancellationToken token) {
  int counter = _use.Record.VideoAds->Get()->CommonLuckyWheelCounter;
  if (_use.Gates->IsConsentEnable(counter)) {
    // Written before the popup runs, so the spacing counts from the showing and not from the
    // answer: shown at spin 7, it is not due again before spin 11.
    _use.Record.Change([=](auto& record) { record.LastConsentPopupWheelIndex = counter; });
    co_await Children().Run(_use.Consent, Payload(), {.Token = token});
    co_return true;
  }
  if (_use.Idfa->WasIdfaPopupProcessed() || !_use.Gates->IsPreparationEnable(counter)) co_return false;
  _use.Record.Change([=](auto& record) { record.LastPreparationPopupWheelIndex = counter; });
  co_await Children().Run(_use.Preparation, Payload(), {.Token = token});
  co_return true;
}

Task<> ConsentPreparationPrefabPoolController::OnInitialize(CancellationToken token) {
  // Asks the gates one spin ahead, so the template is there when that spin ends. With the last
  // popup at 3 and the counter at 6, the next spin gives 7 - 3 = 4 and the template loads now.
  int nextSpin = _videoAds->Get()->CommonLuckyWheelCounter + 1;
  if (_gates->IsConsentEnable(nextSpin) || _gates->IsConsentUnanswered()) {
    co_await Assets().LoadAsync<ConsentPopupView>(ConsentControllerImplementation::ConsentPopupKey, token);
  }
  if (_gates->IsPreparationEnable(nextSpin)) {
    co_await Assets().LoadAsync<ConsentPopupView>(PreparationController::PreparationPopupKey, token);
  }
}

Task<StackInstruction> ConsentRestoreState::RunningForResult(CancellationToken token) {
  if (_gates->IsConsentFeatureEnabled() && _gates->IsConsentUnanswered()) {
    co_await Children().InitAndRun(_background, {}, token);  // until this state stops
    co_await Children().Run(_consent, Payload(), {.Token = token});
  }
  // With nothing to show, the state gives way at once; when cancelled, it asks for no move of its
  // own.
  if (!token.IsCancelled()) GoToPreviousState();
  co_return co_await State::RunningForResult(std::move(token));
}

}  // namespace Features::Compliance
