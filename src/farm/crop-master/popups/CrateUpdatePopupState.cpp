/*
 * Shows the crate before a change, swaps it for the new one after a fixed delay and then leaves by
 * itself. The state opens the window and fills the view from its payload, then runs the animation
 * and the swap side by side. The same payload sets the crate in the popup and the one on the map,
 * so the two agree.
 */
#include "farm/crop-master/popups/CrateUpdatePopupState.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/ui/Image.h"
#include "farm/crop-master/CropMasterTerms.h"

namespace Features::CropMaster {

void CropMasterCrateUpdatePopupView::Describe(Fields<CropMasterCrateUpdatePopupView>& f) {
  f("_animator", &CropMasterCrateUpdatePopupView::_animator);
  f("_crate", &CropMasterCrateUpdatePopupView::_crate);
  f("_crates", &CropMasterCrateUpdatePopupView::_crates);
  f("_starCounter", &CropMasterCrateUpdatePopupView::_starCounter);
  f("_infoText", &CropMasterCrateUpdatePopupView::_infoText);
}

void CropMasterCrateUpdatePopupView::Init(const CropMasterCrateUpdatePayload& change) {
  namespace Terms = Common::Localization::CropMaster;
  if (_infoText) {
    _infoText->SetTerm(change.IsCropCompleted ? Terms::UpgradePopup_InfoTextCompleted : Terms::UpgradePopup_InfoText);
  }
  // Starts on the old crate; OnCrateUpdate replaces it later through the same ShowCrate.
  ShowCrate(change.PreviousCrate, change.PreviousCrateStarsThreshold);
}
void CropMasterCrateUpdatePopupView::ShowCrate(CrateType crate, int stars) {
  _crate->SetPicture(_crates.at(size_t(crate)));
  _starCounter->Set(std::to_string(stars));
}
Task<> CropMasterCrateUpdatePopupView::PlayShow(CancellationToken token) {
  return TriggerAsync(_animator, "ShowPopup", std::move(token), Common::Sample::Now);
}

Task<> CropMasterCrateUpdatePopupState::OnOpen(CancellationToken token) {
  bool isFirst = Payload().PreviousCrate == CrateType::LockedWooden;
  co_await OpenWindow(isFirst ? "CropMasterUnlockPopup" : "CropMasterUpgradePopup", _use.Canvas->OwnerLink(), token);
  View().Init(Payload());
}

Task<> CropMasterCrateUpdatePopupState::OnShow(CancellationToken token) {
  _use.Analytics->TrackProgress(_use.Facade->ProgressionData());
  // All three must end before the state goes back, so neither a short animation nor a short delay
  // can close the popup before the new crate has been shown.
  co_await WhenAll(TaskList(WindowState::OnShow(token), View().PlayShow(token), ChangeCrate(token)));
  GoToPreviousState();
}

Task<> CropMasterCrateUpdatePopupState::ChangeCrate(CancellationToken token) {
  co_await Delay(DelayTillUpdate, token);
  View().OnCrateUpdate(Payload());
  _use.Crate->SetCrateType(Payload().CurrentCrate);
}

// A stop during the delay keeps ChangeCrate from reaching the map. After a full run this only sets
// the same crate again.
Task<> CropMasterCrateUpdatePopupState::OnStop(bool isForced) {
  _use.Crate->SetCrateType(Payload().CurrentCrate);  // also when the player didn't wait for it
  return WindowState::OnStop(isForced);
}

}  // namespace Features::CropMaster
