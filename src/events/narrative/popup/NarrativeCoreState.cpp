/*
 * Turns taps in the resting popup into one answer for the state machine. OnInitialize subscribes
 * to the popup, RunningForResult starts the idle look, updates the record and waits, and the first
 * tap that completes Answer decides where to go. Tooltips run beside this without ending the
 * state, and share _tooltipShowing, which is set from the tap on an icon until the tooltip has
 * gone.
 */
#include "events/narrative/popup/NarrativeCoreState.h"

namespace Features::Narrative {

using namespace Common;
using Missions::MissionsPopupRequestSource;

Task<> NarrativeCoreState::OnInitialize(Ref<NarrativeOpening> opening, CancellationToken) {
  _opening = std::move(opening);
  auto& popup = *_opening->Popup;
  OnTap(popup.LetsGoButtonClicked, [this] { return ToLevel(); });
  OnTap(popup.MissionsButtonClicked, [this] { return ToMissions(MissionsPopupRequestSource::Narratives); });
  OnTap(popup.InfoButtonClicked, [this] {
    _use.Impressions->SendInfoButtonClickEvent();
    return GoTo(_use.Info).WithPayload(_opening->Request.ParentTransform);
  });
  OnTap(popup.OnClose, [this] {
    // The journey service is optional, so closing has to work without it.
    if (_use.Journey) _use.Journey->TryCollectAllBonuses();
    return GoBack();
  });
  Listen(popup.ProgressBarView().MilestoneIconClicked, &NarrativeCoreState::OnMilestoneIconClick);
  Listen(popup.TooltipCloseScreenButtonClicked, &NarrativeCoreState::CloseTooltip);
  return {};
}

void NarrativeCoreState::OnTap(Event<>& tap, std::function<StackInstruction()> answer) {
  Listen(tap, [this, answer] {
    // The test comes before answer() is called, so a second tap neither sends its analytics event
    // nor takes a level.
    if (!Answer.IsDone()) Complete(answer());
  });
}

Task<StackInstruction> NarrativeCoreState::RunningForResult(CancellationToken token) {
  if (_opening->IsCompleted()) {
    _opening->Popup->PlayFinalization().Forget();
  } else {
    _opening->Popup->ProgressBarView().LaunchIdleState(_opening->Balance);
  }
  // The record may still belong to another event, which must not be marked as opened.
  if (_use.Record->Get()->EventId == _opening->Config->EventName()) {
    Update(*_use.Record, [this](NarrativeData& record) {
      record.WasPopupOpenedForCurrentEvent = true;
      // Computed afresh on each entry: with a cap of 12, 12 viewed gives true and 11 gives false.
      record.WasCompletedStateShown = record.EnergyViewed == _opening->Config->EnergyCap();
    });
  }
  _use.Bonuses->FetchBonuses();
  // Completes the answer before the wait begins, so the player goes straight to the missions and
  // no button can change that.
  if (_opening->IsFirstImpression())
    Complete(ToMissions(MissionsPopupRequestSource::NarrativesFirstImpressionTutorial));
  return State::RunningForResult(std::move(token));
}

StackInstruction NarrativeCoreState::ToLevel() {
  _use.Impressions->SendLetsGoButtonClickEvent();
  // A copy, so that marking it as final doesn't alter the object that Take() returned.
  auto level = std::make_shared<StackedControllerInfo>(*_use.Way->Take());
  level->IsFinalState = true;  // of the popup's own machine
  return StackEntry(level);
}

StackInstruction NarrativeCoreState::ToMissions(MissionsPopupRequestSource source) {
  _use.Impressions->SendMissionsButtonClickEvent();
  return ExitTo(_use.MissionsPopup).Forward().WithPayload(source);
}

// ---- tooltips

void NarrativeCoreState::OnMilestoneIconClick(NarrativeMilestoneIconView& icon) {
  _use.Analytics->SendMilestoneClickEvent();
  if (!_use.Feature->IsTooltipFeatureFlagActive() || Answer.IsDone()) return;
  // A tap on any icon while a tooltip is up only closes that one; the next tap opens another.
  if (_tooltipShowing) return CloseTooltip();
  auto& popup = *_opening->Popup;
  auto parent = icon.TooltipParent();
  if (!parent) parent = popup.ProgressBarView().FillAreaTransform();
  // The emplace() creates the source by which CloseTooltip ends this tooltip, and sets the mark
  // that one is showing.
  LaunchTooltip({icon.Milestone, icon.TooltipParentPosition(), parent, popup.FeatureContainerTransform().Size().x,
                 _opening->Config->EnergyCap(), _tooltipShowing.emplace()})
      .Forget();
}

Task<> NarrativeCoreState::LaunchTooltip(NarrativeTooltipControllerPayload payload) {
  _opening->Popup->SetTooltipCloseAreaActive(true);
  try {
    co_await Children().RunToDispose(_use.Tooltip, std::move(payload), {.Token = GetCancellationToken()});
  } catch (const std::exception&) {  // the tooltip has logged it
  }
  // Needed when the tooltip ends by itself or fails too, or the close area would stay over the
  // popup.
  CloseTooltip();
  _tooltipShowing.reset();
}

void NarrativeCoreState::CloseTooltip() {
  // The popup may be gone by the time the tooltip ends.
  if (_opening->Popup) _opening->Popup->SetTooltipCloseAreaActive(false);
  // Works on a copy, because completing the source can resume LaunchTooltip, which resets the
  // member.
  if (auto showing = _tooltipShowing) showing->TrySetResult();
}

}  // namespace Features::Narrative
