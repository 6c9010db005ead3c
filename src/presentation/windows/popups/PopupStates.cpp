#include "presentation/windows/popups/PopupStates.h"

#include "common/settings/ProjectConstants.h"
#include "engine/device/Device.h"

namespace Common {

Task<StackInstruction> ShowAndWait(Ref<StockPopup> popup, StateAnswer answer, CancellationToken token) {
  co_await popup->View().Show();
  co_return co_await WaitForAnswer(answer, std::move(token));
}

void ForceUpdateGenericPopupState::OnButtonClick(int) { Engine::OpenAddress(ProjectConstants::AndroidUrl); }

Task<> TutorialGenericPopupState::OnInitialize(TutorialGenericPopupRequest args, CancellationToken token) {
  _buttonActions[0] = args.FirstButtonAction;
  _buttonActions[1] = args.SecondButtonAction;
  _buttonActions[2] = args.ThirdButtonAction;
  _closeButtonAction = args.CloseButtonAction;
  return BasePopupState::OnInitialize(std::move(args), std::move(token));
}

void TutorialGenericPopupState::OnButtonClick(int index) {
  BasePopupState::OnButtonClick(index);
  if (_buttonActions[index]) _buttonActions[index]();
}

void TutorialGenericPopupState::OnCloseButtonClick() {
  if (_closeButtonAction) _closeButtonAction();
}

}  // namespace Common
