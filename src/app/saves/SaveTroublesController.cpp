/*
 * Polls the shared record of save troubles and shows an alert for each one it takes. A reminder
 * triggers another attempt to save, and its failure is reported back, so it can come up as a
 * trouble again.
 */
#include "app/saves/SaveTroublesController.h"

#include "app/saves/SavesTerms.h"
#include "base/FrameLoop.h"
#include "presentation/localization/Terms.h"

namespace Common {

static NativeAlertConfig AlertOf(SaveTrouble trouble) {
  using namespace Localization::Saves;
  auto alert = [](LocalizationTerm title, LocalizationTerm body) {
    return NativeAlertConfig{.TitleKey = title,
                             .MessageKey = body,
                             .NeutralButtonKey = Localization::CommonTerms::Common_Uppercase_Ok,
                             .IsCancellable = true};
  };
  // Without a default, compilers can warn about a trouble that has no case; a value outside the
  // enum would be undefined behaviour below.
  switch (trouble) {
    case SaveTrouble::Restored: return alert(Restored_Title, Restored_Body);
    case SaveTrouble::Lost: return alert(Lost_Title, Lost_Body);
    case SaveTrouble::Unreadable: return alert(Unreadable_Title, Unreadable_Body);
    case SaveTrouble::NotSaved: return alert(NotSaved_Title, NotSaved_Body);
  }
  std::unreachable();
}

// Troubles are reported from any thread, so the controller looks for them once a frame.
Task<> SaveTroublesController::Running(CancellationToken token) {
  while (!token.IsCancelled()) {
    if (_troubles->TakeReminder()) {
      _player->SetNeedSave(true);
      if (!co_await _player->SaveNow()) _troubles->TellAgain();
    }
    // Waits for the alert to be gone, so two never overlap.
    if (auto trouble = _troubles->Take()) co_await Children().RunToDispose(_alert, AlertOf(*trouble), {.Token = token});
    co_await NextFrame();
  }
}

}  // namespace Common
