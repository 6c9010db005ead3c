#pragma once
#include "engine/text/Text.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Features::Offers {

/// One reward of a message or an offer: its icon and how much.
class OfferRewardView : public Engine::Component {
 public:
  void Init(Common::SkuGraphicId graphic, std::string countText);
  static void Describe(Fields<OfferRewardView>& f);

 private:
  Engine::Link<Common::SkuGraphic> _rewardGraphic;
  Engine::Link<Engine::Text> _countText;
};

}  // namespace Features::Offers
