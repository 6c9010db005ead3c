/*
 * Implements the form of the popup that has the mode selector. InitView keeps the mode request and
 * lays out the selector with or without the power-up panel; UpdateData later shows what has
 * changed in that same request. For a tutorial, RaiseLockTransform lifts the place where the lock
 * breaks, and SetLockButtonsState blocks the clicks.
 */
#include "map/level-start/popup/views/LevelProposalModeView.h"

#include "base/FrameLoop.h"

namespace Features::LevelProposal {

using namespace Common;

void ModeLevelProposalView::Describe(Fields<ModeLevelProposalView>& f) {
  f.Base<LevelProposalView>();
  f("_levelProposalModePartView", &ModeLevelProposalView::Selector);
  f("_infoButton", &ModeLevelProposalView::InfoButton);
  f("_winStreakPartView", &ModeLevelProposalView::WinStreakPart);
  f("_windowSizeWithoutPanel", &ModeLevelProposalView::WindowSizeWithoutPanel);
  f("_selectorShift", &ModeLevelProposalView::SelectorShift);
}

void LevelProposalModeView::SetModeLevelProposalView(ModeLevelProposalView& section,
                                                     PowerUps::LevelProposalPowerUpContainerView& powerUps) {
  _section = section;
  _powerUps = powerUps;
  // Goes through the base's check, so the info button too raises its event only while the popup is
  // interactable. Each call subscribes again, so one call per view is enough.
  RaiseOnClick(*section.InfoButton, OpenInfoPopupButtonClicked);
}

void LevelProposalModeView::InitView(const LevelProposalViewRequest& request) {
  _modes = request.ModeRequest;
  Selector().SetupModes(_modes);
  _powerUps->SetActivePowerUpPanel(request.PowerUpsRequest.has_value());
  auto& selector = Selector().Owner();
  // Only x depends on the panel: SelectorShift with power-ups, 0 without them. The height is kept.
  selector.SetAnchoredPosition({request.PowerUpsRequest ? _section->SelectorShift : 0, selector.AnchoredPosition().y});
  if (request.PowerUpsRequest) {
    _powerUps->InitPowerUps(*request.PowerUpsRequest);
  } else {
    // With power-ups the size from SetSections stays, so SetSections has to run before this.
    SetWindowSize(_section->WindowSizeWithoutPanel);
  }
}

// Needs InitView first, which sets _modes. The info button and the win streak part are set here
// and not in InitView.
void LevelProposalModeView::UpdateData() {
  Selector().UpdateModes();
  _section->InfoButton->Owner().SetActive(_modes->GetModeData(GamePriceMode::Mode2).CanShowModeDescription);
  _section->WinStreakPart->SetActive(_modes->WinStreakType == WinStreakType::CRM);
}

// Moves the node to the window without a visible jump: the world position is read before the
// change of parent and set again after it. Disposing the result returns the node to its old parent
// and local position, unless either node is gone.
Ref<IDisposable> LevelProposalModeView::RaiseLockTransform() const {
  Link<Engine::Node> place = Selector().CurrentLockTransform(), home = place->Parent();
  auto atHome = place->Position(), inWorld = place->WorldPosition();
  place->SetParent(Window());
  place->SetWorldPosition(inWorld);
  return std::make_shared<Disposable>([place, home, atHome] {
    if (!place || !home) return;
    place->SetParent(*home);
    place->SetPosition(atHome);
  });
}

Task<> LevelProposalModeView::PlayUnlockAnimation(GamePriceMode mode, double delay, CancellationToken token) const {
  co_await Delay(delay, token);
  co_await Selector().PlayUnlockAnimation(mode, token);
}

// The selector's buttons check their own flag and the others the base's, so both are set.
// Unlocking makes the whole popup interactable.
void LevelProposalModeView::SetLockButtonsState(bool isLocked) {
  Selector().SetLockClicksState(isLocked);
  SetInteractable(!isLocked);
}

}  // namespace Features::LevelProposal
