#include "presentation/windows/popups/FailurePopupController.h"

#include "presentation/windows/popups/FailureTerms.h"

namespace Common {

Task<> FailurePopupController::Running(CancellationToken token) {
  using namespace Localization;
  auto damaged = _content ? _content->DamagedBundle() : "";
  GenericPopupRequest request{
      _overlay->Transform(),
      GetTranslation(damaged.empty() ? Farm::OopsPopup_Title : Failures::Damaged_Title),
      damaged.empty() ? GetTranslation(Farm::OopsPopup_Text) : GetTranslation(Failures::Damaged_Text, {damaged}),
      {PopupButtonConfiguration::Ok()},
      PopupClosing::ButtonsOnly};
  try {
    co_await Children().RunToDispose(_popup, std::move(request), {.Token = token});
  } catch (const std::exception&) {
    if (token.IsCancelled()) throw;
    Logger().Error("A failure could not be told", std::current_exception());
  }
}

}  // namespace Common
