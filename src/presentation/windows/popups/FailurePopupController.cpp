/*
 * Tells the player of a failure in one popup at a time, guarded by a shared flag, and words it by
 * whether a damaged file is known.
 */
#include "presentation/windows/popups/FailurePopupController.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "common/player/storage/SaveTroubles.h"
#include "presentation/windows/popups/FailureTerms.h"

namespace Common {

Task<> FailurePopupController::Running(CancellationToken token) {
  using namespace Localization;
  auto notices = _use.Notices;
  // A second failure opens nothing; it ends when the popup already open has gone.
  if (notices->IsOpen) co_return co_await WaitUntil([notices] { return !notices->IsOpen; }, token);
  RaisedFlag open(notices->IsOpen);
  if (_use.Troubles) _use.Troubles->Remind();
  auto damaged = _use.Content ? _use.Content->DamagedBundle() : "";
  notices->Named.insert(damaged);
  GenericPopupRequest request{
      _use.Overlay->Transform(),
      GetTranslation(damaged.empty() ? Farm::OopsPopup_Title : Failures::Damaged_Title),
      damaged.empty() ? GetTranslation(Farm::OopsPopup_Text) : GetTranslation(Failures::Damaged_Text, {damaged}),
      {PopupButtonConfiguration::Ok()},
      PopupClosing::ButtonsOnly};
  try {
    co_await Children().RunToDispose(_use.Popup, std::move(request), {.Token = token});
  } catch (const std::exception&) {
    // A cancel goes on to the caller, while a popup that fails for another reason is only logged.
    if (token.IsCancelled()) throw;
    Logger().Error("A failure could not be told", std::current_exception());
  }
}

}  // namespace Common
