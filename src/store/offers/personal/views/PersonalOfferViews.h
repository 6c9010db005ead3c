#pragma once
#include "common/player/records/ShopProduct.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "presentation/skins/DynamicComponents.h"
#include "presentation/windows/ClosableWindow.h"
#include "store/offers/OfferRewardView.h"

namespace Features::Offers {

/// A reward of an offer. The layout's skin switches it on and places it, by the name of its icon.
class PersonalOfferDynamicRewardItemView : public OfferRewardView {
 public:
  void InitSwitchedOff(Common::SkuGraphicId graphic, std::string countText);
  /// It springs up after so many seconds.
  void Appear(float delay);
  static void Describe(Fields<PersonalOfferDynamicRewardItemView>& f);

 private:
  Engine::Link<OfferRewardView> _credits;  // credits have a wide plate in the cell's place
  Engine::Link<Engine::Node> _cell, _body;
};

enum class PersonalOfferButtonViewType {
  Default,      ///< it buys
  Rewarded,     ///< a check mark: the option is taken
  Unavailable,  ///< it shows the price, and can't buy yet
};

/// One option of an offer: its rewards and its button.
class PersonalOfferLayoutView : public Common::ViewWithButtons {
 public:
  Event<Ref<Common::ShopProduct>> OnBuy;

  Common::DynamicAssets::DynamicView& DynamicView() const { return *Owner().Get<Common::DynamicAssets::DynamicView>(); }
  Engine::Node& RewardsRoot() const { return *_rewardsRoot; }
  /// Belongs after the skin. The button moves below the container, above the pictures of all options.
  void InitView(Ref<Common::ShopProduct> product, PersonalOfferButtonViewType buttonType,
                Engine::Node& buttonsContainer, const std::string& priceText);
  static void Describe(Fields<PersonalOfferLayoutView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Node> _rewardsRoot, _buttonsParent, _unavailableButton, _rewardedImage, _seal;
  Engine::Link<Engine::Button> _buyButton;
  Engine::Link<Engine::Text> _buyText, _unavailableText, _sealText;
  float _buttonsHeight = 0;  // before a skin has resized them, as the next
  Engine::vec2 _rewardedSize{0};
};

class PersonalOfferPopupView : public Common::ClosableWindow {
 public:
  Common::DynamicAssets::DynamicView& DynamicView() const { return *Owner().Get<Common::DynamicAssets::DynamicView>(); }
  Engine::Node& LayoutsContainer() const { return *_layoutsContainer; }
  Engine::Node& ButtonsContainer() const { return *_buttonsContainer; }
  void SetTimerText(std::int64_t secondsToEnd);
  static void Describe(Fields<PersonalOfferPopupView>& f);

 protected:
  void OnShow() override;

 private:
  Engine::Link<Engine::Node> _layoutsContainer, _buttonsContainer;
  Engine::Link<Engine::Text> _timerText;
};

}  // namespace Features::Offers
