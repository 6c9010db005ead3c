#include "presentation/windows/popups/FailurePopupController.h"

#include "presentation/localization/Terms.h"

namespace Common {

Task<> FailurePopupController::Running(CancellationToken token) {
  return Children().RunToDispose(_popup,
                                 {_overlay->Transform(),
                                  GetTranslation(Localization::Farm::OopsPopup_Title),
                                  GetTranslation(Localization::Farm::OopsPopup_Text),
                                  {PopupButtonConfiguration::Ok()},
                                  PopupClosing::ButtonsOnly},
                                 {.Token = std::move(token)});
}

}  // namespace Common
