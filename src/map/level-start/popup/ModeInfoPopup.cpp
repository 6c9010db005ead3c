/*
 * Drives the popup that explains the price modes. The controller opens the view and hands it a
 * state through Init; from then on the state alone selects, by way of LookOf, the footer, the
 * triggers for showing and hiding, and how each icon comes in. Init has to precede OnShow, because
 * LookOf throws while the state is still None.
 */
#include "map/level-start/popup/ModeInfoPopup.h"

#include "presentation/localization/Terms.h"

namespace Features::LevelProposal {

namespace {
struct ModesInfoLook {
  const char *ShowTrigger, *HideTrigger;
  Common::LocalizationTerm Footer;
  bool IsTransition;
};

const ModesInfoLook& LookOf(ModesInfoState state) {
  constexpr auto kFooterOfTwo = Common::Localization::Map::Popups_LevelStartModsPopup_InfoModsPopup_FooterModes2;
  constexpr auto kFooterOfThree = Common::Localization::Map::Popups_LevelStartModsPopup_InfoModsPopup_Footer;
  // The rows follow the order of ModesInfoState without None, so a new state needs its row at the
  // matching place.
  static constexpr ModesInfoLook kLooks[] = {
      {"two_icons_tutorial_show", "two_icons_hide", kFooterOfTwo, true},
      {"two_icons_show", "two_icons_hide", kFooterOfTwo, false},
      {"tutorial_show", "three_icons_hide", kFooterOfThree, true},
      {"three_icons_show", "three_icons_hide", kFooterOfThree, false},
  };
  // None is 0, and 0 - 1 wraps round to the largest size_t, so the single check below rejects None
  // as well as values past Three.
  auto row = size_t(state) - 1;
  if (row >= std::size(kLooks)) throw ArgumentOutOfRange("modesInfoState", ToText(state));
  return kLooks[row];
}
}  // namespace

template <int Mode>
void LevelProposalModeInfoView::OnModeIsShown() {
  // Mode counts from 1 and the icons from 0, so OnMode1IsShown reaches the animator at 0; at()
  // throws if the list is too short.
  _modeAnimators.at(Mode - 1)->SetTrigger(LookOf(_modesInfoState).IsTransition ? "icon_idle" : "icon_show");
}

void LevelProposalModeInfoView::Describe(Fields<LevelProposalModeInfoView>& f) {
  f.Base<InfoPopupView>();
  f("_cardsAnimator", &LevelProposalModeInfoView::_cardsAnimator);
  f("_modeAnimators", &LevelProposalModeInfoView::_modeAnimators);
  f("_footerText", &LevelProposalModeInfoView::_footerText);
  f.Raises<&LevelProposalModeInfoView::OnModeIsShown<1>>("OnMode1IsShown", "three_icons_show");
  f.Raises<&LevelProposalModeInfoView::OnModeIsShown<2>>("OnMode2IsShown", "three_icons_show");
  f.Raises<&LevelProposalModeInfoView::OnModeIsShown<3>>("OnMode3IsShown", "three_icons_show");
}

void LevelProposalModeInfoView::Init(ModesInfoState state) {
  // LookOf comes before the assignment, so a failed Init leaves the earlier state in place.
  _footerText->SetTerm(LookOf(state).Footer);
  _modesInfoState = state;
}

void LevelProposalModeInfoView::OnShow() { _cardsAnimator->SetTrigger(LookOf(_modesInfoState).ShowTrigger); }

void LevelProposalModeInfoView::OnHide() {
  // A view that is hidden before it got a state would otherwise throw in LookOf.
  if (_modesInfoState != ModesInfoState::None) _cardsAnimator->SetTrigger(LookOf(_modesInfoState).HideTrigger);
}

Task<> ModeInfoPopupController::OnInitialize(ModeInfoRequest request, CancellationToken token) {
  auto view = co_await OpenPopup<LevelProposalModeInfoView>(request.TargetTransform, request.ShowBackground, token);
  view->Init(request.State);
}

}  // namespace Features::LevelProposal
