#include "presentation/windows/popups/FailurePopupController.h"

#include "presentation/localization/Terms.h"

namespace Common {

Task<> FailurePopupController::Running(CancellationToken token) {
  GenericPopupRequest request{_overlay->Transform(),
                              GetTranslation(Localization::Farm::OopsPopup_Title),
                              GetTranslation(Localization::Farm::OopsPopup_Text),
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
