#pragma once

#include "common/finance/RewardFormats.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "presentation/components/LayoutComponents.h"
#include "presentation/graphics/SkuGraphics.h"

// The bubbles of the missions popup. At the top of each template stand a TooltipView and one of the views that fill it.

namespace Features::Missions {

/// Horizontal and Vertical open towards the middle of the bubble's parent.
enum class TooltipPositionType { Point, Top, Bottom, Horizontal, Vertical };

class TooltipView : public Engine::Component {
 public:
  /// Belongs after the texts are in it. A bubble that would leave the popup moves in, while its pointer stays at the
  /// target.
  void ConfigurePosition(const Engine::Node& target, TooltipPositionType positionType) const;
  /// It hides with its motion also when it is cancelled.
  Task<> ShowAndHideAfterDelayAsync(CancellationToken token);
  static void Describe(Fields<TooltipView>& f);

 private:
  float _showingPeriod = 3, _reach = 1000;  // _reach: from the middle of the parent to either side
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Node> _topPointer, _bottomPointer, _leftPointer, _rightPointer;
};

class FarmerPassCommonTooltipView : public Engine::Component {
 public:
  void Prepare(const std::string& text, bool isIconRequired) const;
  static void Describe(Fields<FarmerPassCommonTooltipView>& f);

 private:
  Engine::Link<Engine::Text> _textField;
  Engine::Link<Engine::Node> _icon;
};

class MilestoneIndexTooltipView : public Engine::Component {
 public:
  Task<> PrepareMessageSync(int remainingMissionPoints);
  static void Describe(Fields<MilestoneIndexTooltipView>& f);

 private:
  Engine::Link<Common::SplitText> _splitTextField;
};

class TooltipRewardView : public Engine::Component {
 public:
  void Setup(const Common::IReward& reward, std::string text) const;
  static void Describe(Fields<TooltipRewardView>& f);

 private:
  Engine::Link<Common::RewardGraphicBase> _rewardIcon;
  Engine::Link<Engine::Text> _rewardTextField;
};

/// Credits and gems come first and larger. Rewards beyond its rows are left out.
class MilestoneRewardTooltipView : public Engine::Component {
 public:
  Task<> Populate(Common::RewardList rewards, bool needToShowGoldenTicketLabel,
                  Ref<Common::IRewardFormatConverterFacade> converterFacade);
  static void Describe(Fields<MilestoneRewardTooltipView>& f);

 private:
  std::vector<Engine::Link<TooltipRewardView>> _primaryRewardsViews, _secondaryRewardsViews;
  Engine::Link<TooltipRewardView> _decoItemRewardView;
  Engine::Link<Engine::Node> _textContainer;
};

}  // namespace Features::Missions
