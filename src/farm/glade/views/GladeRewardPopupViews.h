#pragma once
#include "presentation/rewards/RewardsView.h"
#include "presentation/windows/UIWindow.h"

namespace Features::GoldenGlade {

class GladeRowCompleteRewardPopupView : public Common::UIWindow {
 public:
  Task<> SetCreditsRewardAmount(std::string amount);
  Event<>& OkButtonPressed() const;
  Engine::Link<Engine::Node> CoinParticleTransform;
  static void Describe(Fields<GladeRowCompleteRewardPopupView>& f);

 private:
  Engine::Link<Engine::Text> _descriptionField, _creditsAmountField;
  Engine::Link<Engine::Button> _okButton;
};

/// What the golden chest holds. The chest itself stands behind it, in the glade's world.
class GladePyramidRewardPopupView : public Common::UIWindow {
 public:
  Engine::Link<Common::CollectableRewardsView> RewardsView;
  static void Describe(Fields<GladePyramidRewardPopupView>& f);
};

}  // namespace Features::GoldenGlade
