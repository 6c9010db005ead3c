#pragma once
#include "events/narrative/config/NarrativeConfig.h"
#include "events/narrative/rewards/NarrativeTooltipView.h"
#include "framework/controllers/Controller.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Narrative {

struct NarrativeTooltipControllerPayload {
  NarrativeMilestoneDto Milestone;
  Engine::vec2 GiftBoxAnchoredPosition{0};
  Engine::Link<Engine::Node> TooltipParent;
  float TooltipFrameWidth = 0;
  int Cap = 1;
  CompletionSource<> ShowingTcs;  ///< completing it closes the tooltip early
};

/// Shows the rewards of one milestone for a few seconds.
class NarrativeTooltipController : public Controller<NarrativeTooltipControllerPayload>, public Common::OpensViews {
 public:
  explicit NarrativeTooltipController(Ref<NarrativeRewardFormat> format) : _format(std::move(format)) {}

 protected:
  Task<> OnInitialize(NarrativeTooltipControllerPayload payload, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

 private:
  Ref<NarrativeRewardFormat> _format;
  NarrativeTooltipControllerPayload _payload;
  Ref<NarrativeTooltipView> _view;
};

}  // namespace Features::Narrative
