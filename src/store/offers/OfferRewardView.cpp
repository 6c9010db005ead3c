/*
 * Shows one reward through two parts that Describe binds by field name, so both must be linked
 * before Init. The count arrives as finished text.
 */
#include "store/offers/OfferRewardView.h"

namespace Features::Offers {

void OfferRewardView::Describe(Fields<OfferRewardView>& f) {
  f("_rewardGraphic", &OfferRewardView::_rewardGraphic);
  f("_countText", &OfferRewardView::_countText);
}

void OfferRewardView::Init(Common::SkuGraphicId graphic, std::string countText) {
  _countText->Set(std::move(countText));
  _rewardGraphic->SetGraphicBySkuId(graphic);
}

}  // namespace Features::Offers
