#include "farm/season/states/FarmRecompletionPopupState.h"

#include "farm/season/api/FarmAddressablesNames.h"
#include "farm/season/api/FarmFlags.h"

namespace Features::Farm {

Task<StartOverResponseType> StartOverPopupController::RunningForResult(CancellationToken token) {
  using enum StartOverResponseType;
  if (!_flags->IsActiveFeature(Common::FeaturesID::MyFarmRecompletionConfirmation)) co_return Yes;
  token = GetCancellationToken(token);
  auto view = co_await OpenView<StartOverPopupView>(FarmAddressablesNames::StartOverPopupAssetsKey,
                                                    _overlay->Transform(), token);
  co_await view->Show();  // the second tap of a double one is no answer
  token.ThrowIfCancelled();
  Listen(view->Yes, [this] { Answer(Yes); });
  Listen(view->No, [this] { Answer(No); });
  Listen(view->OnClose, [this] { Answer(Cross); });
  auto cancelled = token.Register([answer = _completionSource] { answer.TrySetCanceled(); });
  co_return co_await _completionSource;
}

Task<> FarmRecompletionPopupState::OnOpen(CancellationToken token) {
  auto progress = _use.Stored->Get();
  if (!progress || !IsRecompleteAvailable(*progress)) co_return GoToPreviousState();
  co_await OpenWindow(FarmAddressablesNames::RecompletionPopupAssetsKey, _use.Canvas->OwnerLink(), token);
  View().SetDailyHarvestBonus(_use.Harvest->Get()->Multiplier);
  OnTap(View().Recomplete, &FarmRecompletionPopupState::OnRecompleteButtonClicked);
  _use.Canvas->Hide().Forget();
}

void FarmRecompletionPopupState::OnBackKeyPressed() {
  for (auto& child : Children().Controllers()) {
    auto question = std::dynamic_pointer_cast<StartOverPopupController>(child);
    if (question) return question->Answer(StartOverResponseType::Cross);
  }
  FarmNetworkStateBase::OnBackKeyPressed();
}

Task<> FarmRecompletionPopupState::OnClose() {
  _use.Canvas->Show().Forget();
  GoToPreviousState();
  return {};
}

Task<> FarmRecompletionPopupState::OnRecompleteButtonClicked() {
  auto token = GetCancellationToken();
  co_await View().Hide();
  token.ThrowIfCancelled();
  auto answer = co_await Children().RunToDisposeForResult(_use.StartOver, {}, {.Token = token});
  co_await (answer == StartOverResponseType::Yes ? SendRequestWithHandle(token) : View().Show());
}

Task<RecompletePackage> FarmRecompletionPopupState::SendRequest(CancellationToken token) {
  return _use.Progress->RecompleteSeason(std::move(token));
}

Task<> FarmRecompletionPopupState::OnSuccess(RecompletePackage, CancellationToken) {
  BubbleEvent(Common::ReloadFarmStateEvent());
  return {};
}

}  // namespace Features::Farm
