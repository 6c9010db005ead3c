/*
 * Declares the state in which the popup waits for the player. It ends with a single
 * StackInstruction: to a level, to the missions, to the info popup, or back.
 */
#pragma once
#include "events/narrative/popup/NarrativeInfoPopupState.h"
#include "events/narrative/popup/NarrativeOpening.h"
#include "events/narrative/rewards/NarrativeTooltipController.h"
#include "events/pass/api/MissionsPopupState.h"
#include "map/scene/WayToCurrentLevel.h"
#include "session/bonuses/api/IBonusService.h"
#include "store/offers/api/IJourneyService.h"

namespace Features::Narrative {

/// The popup at rest: answers its buttons and the gift boxes of the bar.
class NarrativeCoreState : public State<Ref<NarrativeOpening>> {
 public:
  struct Needs {
    Factory<NarrativeInfoPopupState> Info;
    Factory<Missions::MissionsPopupState> MissionsPopup;
    Factory<NarrativeTooltipController> Tooltip;
    Ref<Common::IBonusService> Bonuses;
    Optional<Offers::IJourneyService> Journey;
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<NarrativeStateProvider> Feature;
    Ref<Map::WayToCurrentLevel> Way;
    Ref<NarrativeAnalytics> Analytics;
    Ref<SubNarrativeAnalytics> Impressions;
  };
  explicit NarrativeCoreState(Needs needs) : _use(std::move(needs)) {}

 protected:
  // Must run first: it stores the opening that the other methods read.
  Task<> OnInitialize(Ref<NarrativeOpening> opening, CancellationToken token) override;
  Task<StackInstruction> RunningForResult(CancellationToken token) override;

 private:
  /// Does nothing once the state has its answer.
  void OnTap(Event<>& tap, std::function<StackInstruction()> answer);
  // Both builders send their click event, so they are to be called only when the answer will be
  // used.
  StackInstruction ToLevel();
  StackInstruction ToMissions(Missions::MissionsPopupRequestSource source);
  void OnMilestoneIconClick(NarrativeMilestoneIconView& icon);
  // Started without being awaited, and runs under the state's own cancellation token.
  Task<> LaunchTooltip(NarrativeTooltipControllerPayload payload);
  void CloseTooltip();

  Needs _use;
  Ref<NarrativeOpening> _opening;
  // Having a value means that a tooltip is up; completing the source asks it to close, and
  // LaunchTooltip clears the value afterwards.
  std::optional<CompletionSource<>> _tooltipShowing;  // until the tooltip has gone
};

}  // namespace Features::Narrative
