#pragma once

#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/popup/InnerState.h"
#include "events/pass/views/TooltipViews.h"
#include "framework/controllers/KeepsPayload.h"
#include "presentation/localization/Term.h"

namespace Features::Missions {

struct MilestoneTooltipRequest {
  std::string TemplateKey;
  Engine::Link<Engine::Node> Target;
  TooltipPositionType PositionType = TooltipPositionType::Top;
  std::function<Task<>(Engine::Link<Engine::Node> bubble)> Fill;
};

/// One bubble, from its coming to its going.
class MilestoneTooltipController : public KeepsPayload<Controller<MilestoneTooltipRequest>>, public InMissionsPopup {
 public:
  explicit MilestoneTooltipController(PopupNeeds popup) : InMissionsPopup(std::move(popup)) {}

 private:
  Task<> Running(CancellationToken token) override;
};

/// Explains the meter, numbers, rewards and doors when they are tapped. A tap while a bubble is up only closes that.
class MissionsPopupTooltipsController : public Controller<>, public InMissionsPopup {
 public:
  MissionsPopupTooltipsController(PopupNeeds popup, Factory<MilestoneTooltipController> tooltip,
                                  Ref<Common::IRewardFormatConverterFacade> formats)
      : InMissionsPopup(std::move(popup)), _tooltip(std::move(tooltip)), _formats(std::move(formats)) {}

 private:
  using Target = Engine::Link<Engine::Node>;
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  void OnMilestoneIndexClick(int index, Target target);
  void OnMilestoneRewardClick(int index, MilestoneRewardType side, Target target);
  void ShowMysteryDoorTooltip(const Milestone& milestone, bool isPremium, Target target);
  void ShowText(Common::Localization::Term text, bool hasTicket, Target target);
  void ShowRewards(Common::RewardList rewards, bool hasTicket, Target target);
  Task<> Show(MilestoneTooltipRequest request);
  void CancelTooltip() { _tooltipTokenSource.Cancel(); }

  Factory<MilestoneTooltipController> _tooltip;
  Ref<Common::IRewardFormatConverterFacade> _formats;
  CancellationSource _tooltipTokenSource;
  bool _showingTooltip = false;
};

}  // namespace Features::Missions
