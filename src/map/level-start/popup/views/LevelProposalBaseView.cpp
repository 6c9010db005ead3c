/*
 * Wires, shows and fills the popup's base view and two of its forms. SetSections connects the
 * buttons to the play and close events, Show and Hide return the task of their animation, and
 * InitView puts a request into the form's own section.
 */
#include "map/level-start/popup/views/LevelProposalBaseView.h"

#include "common/animation/AnimatorTasks.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "presentation/localization/TermBuilders.h"
#include "presentation/windows/WindowStage.h"

namespace Features::LevelProposal {

using namespace Common;

// Call it once for a view: each call adds to _clicks without dropping what is there, so after two
// calls one click would raise its event twice.
void LevelProposalBaseView::SetSections(Sections sections) {
  _sections = sections;
  SetWindowSize(Middle().WindowSize);
  AdOfferBadge().Hide();
  RaiseOnClick(*_sections.Structure->FaderBtn, CloseClick);
  RaiseOnClick(*_sections.BackGround->CloseBtn, CloseClick);
  RaiseOnClick(PlayButton(), PlayClick);
}

void LevelProposalBaseView::RaiseOnClick(Engine::Button& button, Event<>& event) {
  _clicks.push_back(button.Clicked.Subscribe(this, [this, &event] {
    // The flag is read at the time of the click, so buttons wired earlier follow later calls of
    // SetInteractable. The event is captured by reference and must live as long as the
    // subscription.
    if (_isInteractable) event();
  }));
}

Task<> LevelProposalBaseView::Show() {
  WindowStage::Enter(*_sections.Structure->Window);
  return TriggerAsync(_sections.Structure->Animator, "ShowPopup", Destroyed(), Sample::Now);
}

Task<> LevelProposalBaseView::Hide() {
  WindowStage::Leave(*_sections.Structure->Window);
  return TriggerAsync(_sections.Structure->Animator, "HidePopup", Destroyed(), Sample::Now);
}

void LevelProposalBaseView::SetInteractable(bool isInteractable) {
  _isInteractable = isInteractable;
  _sections.Structure->CanvasGroupInputLocker->SetInteractable(isInteractable);
}

void LevelProposalWithObstacleView::InitView(const LevelProposalViewRequest& request) {
  _section->SetupObstacles(request.ObstaclesRequest);
  _section->SetProgressText(request.ProgressInfo);
  constexpr float kLineHeight = 90;
  // With no pieces, or only empty ones, the window becomes 90 lower; one piece with text keeps the
  // full WindowSize.
  bool hasLine = std::ranges::any_of(request.ProgressInfo, [](auto& piece) { return !piece.empty(); });
  SetWindowSize(_section->WindowSize - Engine::vec2(0, hasLine ? 0 : kLineHeight));
}

void LevelProposalPowerUpView::InitView(const LevelProposalViewRequest& request) {
  _section->Container->SetActivePowerUpPanel(request.PowerUpsRequest.has_value());
  if (!request.PowerUpsRequest) return;  // the feature was switched off since this form was chosen
  _section->Container->InitPowerUps(*request.PowerUpsRequest);
  for (auto type : request.PowerUpsRequest->PowerUpsTypes) {
    // There is one description text, for the first button only; if several types matched, the last
    // one's term would stay.
    if (!PowerUps::IsOnFirstButton(type)) continue;
    _section->FirstPowerUpInfoText->SetTerm(
        Localization::PowerUpsExtension::GetPowerUpLocalizationDescription(ToText(type)));
  }
}

}  // namespace Features::LevelProposal
