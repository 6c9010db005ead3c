/*
 * Turns failed calls into something the player sees: a native alert when there is no connection, a
 * popup for other errors. Its run refreshes the status once, and only a problem on the server
 * closes the board, after the popup has been closed. Other results leave the board open.
 */
#include "events/dice/states/DiceQuestErrorHandlingController.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "events/dice/DiceQuestTerms.h"

namespace Features::DiceQuest {

Task<> DiceQuestErrorHandlingController::OnInitialize(CancellationToken) {
  Listen(_use.Events->NoInternetConnection, [this] {
    Children()
        .RunToDispose(_use.Alert, Common::NativeAlertConfig::NoInternet(), {.Token = GetCancellationToken()})
        .Forget();
  });
  Listen(_use.Events->NetworkError, [this] { ShowOopsPopup(GetCancellationToken()).Forget(); });
  return {};
}

Task<> DiceQuestErrorHandlingController::ShowOopsPopup(CancellationToken token) {
  namespace Terms = Common::Localization::DiceQuest;
  constexpr int kOopsPopupWidth = 1400;
  // A second caller opens nothing but waits for the open popup. So Running, too, leaves the board
  // only after the player has closed a popup that an event had opened.
  if (_isTelling) co_return co_await WaitUntil([this] { return !_isTelling; }, token);
  RaisedFlag telling(_isTelling);
  if (_use.SaveTroubles) _use.SaveTroubles->Remind();
  Common::GenericPopupRequest request(_use.Canvas->CanvasTransform(), Common::GetTranslation(Terms::OopsPopup_Title),
                                      Common::GetTranslation(Terms::OopsPopup_Text),
                                      {Common::PopupButtonConfiguration::Ok()},
                                      Common::PopupClosing::CloseButtonAndBackdrop, kOopsPopupWidth);
  co_await Children().RunToDispose(_use.Popup, request, {.Token = token});
}

Task<> DiceQuestErrorHandlingController::Running(CancellationToken token) {
  token = GetCancellationToken(token);
  auto result = co_await _use.Service->UpdateDiceQuestStatus(token);
  if (token.IsCancelled() || !result.IsProblemOnServer()) co_return;
  co_await ShowOopsPopup(token);
  BubbleEvent(ExitFromDiceQuestRequestedEvent());
}

}  // namespace Features::DiceQuest
