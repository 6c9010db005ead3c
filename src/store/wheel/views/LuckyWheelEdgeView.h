#pragma once
#include <vector>

#include "assets/provider/ViewTemplate.h"
#include "base/Event.h"
#include "base/Fields.h"
#include "common/finance/RewardConversion.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "store/wheel/RewardsDescription.h"

namespace Features::LuckyWheel {

/// A prize, on a wedge or beside the wheel: a heap of credits, or up to three other rewards.
class LuckyWheelEdgeRewardsHolderView : public Engine::Component {
 public:
  /// Credits stand alone. Their heap grows with the share, from 0 to 1.
  void Show(const Common::SkuAmounts& rewards, float creditsShare, bool isGolden) const;
  static void Describe(Fields<LuckyWheelEdgeRewardsHolderView>& f);

 private:
  Engine::Link<Engine::Image> _creditsImage;
  Engine::Link<Engine::Text> _creditsText;
  std::vector<Engine::Sprite> _heaps;                // from the smallest on
  std::vector<Engine::Link<Engine::Node>> _layouts;  // for one, two and three rewards; each child has icon and count
  Engine::vec4 _goldenColor{1};
};

using PrizeTemplate = Common::ViewTemplate<LuckyWheelEdgeRewardsHolderView>;

/// One wedge.
class LuckyWheelEdgeView : public Engine::Component {
 public:
  /// The views replace the former ones. With the initial setting a black wedge shows a tenth of its prize.
  void CreateRewardsViews(const PrizeTemplate& prize, const RewardsDescription& wedge, float creditsShare,
                          bool initialSetting);
  static void Describe(Fields<LuckyWheelEdgeView>& f) { f("_rewardsParent", &LuckyWheelEdgeView::_rewardsParent); }

 private:
  Engine::Link<Engine::Node> _rewardsParent, _shown;
};

/// A wedge of the paid wheel, with its own light and motion.
class SuperLuckyWheelEdgeView : public LuckyWheelEdgeView {
 public:
  /// The black cover hides the wedge: now its prize can change unseen.
  Event<> BlackAnimationIsOnTop;

  Engine::Link<Engine::Node> HighlightObject, BlackSector;
  Engine::Link<Engine::Animator> Animator;

  static void Describe(Fields<SuperLuckyWheelEdgeView>& f);

 private:
  void OnBlackAnimationIsOnTop() { BlackAnimationIsOnTop(); }
};

}  // namespace Features::LuckyWheel
