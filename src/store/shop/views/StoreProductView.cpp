/*
 * Fills a product's template from its view data: price, credits, pictures, signs and the items of
 * a bundle. SetViewData sets the texts and switches the parts on or off, and hands the former
 * amount to SaleView and the item amounts to BenefitsView. The sale seal is left off at first;
 * AnimateSale brings it in later, and relies on the flag that SetData stored.
 */
#include "store/shop/views/StoreProductView.h"

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

namespace Features::Store {

void BundleIconView::Describe(Fields<BundleIconView>& f) { f("_sprites", &BundleIconView::_sprites); }

// The cast turns a negative index into a huge number, so it too falls back to picture 0. At least
// one sprite is needed, or at() throws.
void BundleIconView::SetImageIndex(int index) {
  Owner().Get<Engine::Image>()->SetPicture(_sprites.at(size_t(index) < _sprites.size() ? size_t(index) : 0));
}

void BenefitsView::Describe(Fields<BenefitsView>& f) {
  f("_benefitsSprites", &BenefitsView::_benefitsSprites);
  f("_benefits", &BenefitsView::_benefits);
  f("_roomyScale", &BenefitsView::_roomyScale);
  f("_besideOffset", &BenefitsView::_besideOffset);
}

// Kinds with nothing in them take no place. Amounts {0, 5, 0, 2} fill the first two places with
// the pictures of kinds 1 and 3 and the texts x5 and x2.
void BenefitsView::SetBenefitsAmount(std::span<const std::int64_t> benefits) {
  size_t filled = 0;
  for (size_t kind = 0; kind < benefits.size() && filled < _benefits.size(); ++kind) {
    if (benefits[kind] <= 0) continue;
    auto& place = *_benefits[filled++];
    place.GetBelow<Engine::Image>()->SetPicture(_benefitsSprites.at(kind));
    place.GetBelow<Engine::Text>()->Set("x" + std::to_string(benefits[kind]));
  }
  for (size_t i = 0; i < _benefits.size(); ++i) _benefits[i]->SetActive(i < filled);
  Arrange(int(filled));
}

void BenefitsView::Arrange(int count) {
  constexpr int kMostInOneRow = 3;
  // Rounds up, so the first row is the fuller one: 5 items give 2 rows of 3 columns, with 3 and
  // then 2 items. With 0 items columns is 0, but the loop that divides by it doesn't run.
  int rows = count > kMostInOneRow ? 2 : 1, columns = (count + rows - 1) / rows;
  auto room = Owner().Size();
  for (int i = 0; i < count; ++i) {
    int row = i / columns, inRow = std::min(columns, count - row * columns);
    // Centres a row on its own count. With 5 items, item 3 is the first in a row of 2 and lands at
    // -0.5 of a column width, item 4 at +0.5.
    float x = (float(i % columns) - float(inRow - 1) / 2) * room.x / float(columns);
    float y = (float(rows - 1) / 2 - float(row)) * room.y / float(rows);
    auto& place = *_benefits[size_t(i)];
    place.SetAnchoredPosition({x, y});
    // Holds for 4 items alone; with 5 or 6 there are three columns.
    bool isWide = rows == 2 && columns == 2;  // the amount then stands beside its icon
    place.SetScale(Engine::vec3(rows == 1 || isWide ? _roomyScale : 1));
    if (!isWide) continue;
    place.GetBelow<Engine::Image>()->Owner().SetAnchoredPosition({-_besideOffset, 0});
    place.GetBelow<Engine::Text>()->Owner().SetAnchoredPosition({_besideOffset, 0});
  }
}

void SaleView::Describe(Fields<SaleView>& f) {
  f("_saleSign", &SaleView::_saleSign);
  f("_creditsNoDiscountSign", &SaleView::_creditsNoDiscountSign);
  f("_saleAnimator", &SaleView::_saleAnimator).On("_saleSign");
  f("_coinsWithoutDiscountText", &SaleView::_coinsWithoutDiscountText);
}

void SaleView::SetData(bool isSale, const std::string& coinsWithoutDiscount) {
  _isSale = isSale;
  _saleSign->SetActive(false);
  _creditsNoDiscountSign->SetActive(isSale);
  _coinsWithoutDiscountText->Set(coinsWithoutDiscount);
}

Task<> SaleView::AnimateSale(CancellationToken token) {
  if (!_isSale) co_return;
  token = GetLinkedToken(std::move(token), Destroyed());
  co_await Delay(SaleAnimationDelay, token);
  // The animator sits on this node, so it has to be active before the state is played.
  _saleSign->SetActive(true);
  co_await Common::PlayAsync(_saleAnimator, "BadgesShow", token);
}

void StoreProductView::Describe(Fields<StoreProductView>& f) {
  using T = StoreProductView;
  f.Base<BuyableView>();
  f("_creditsText", &T::_creditsText);
  f("_saleCreditsText", &T::_saleCreditsText);
  f("_vipPoints", &T::_vipPoints);
  f("_vipPointsText", &T::_vipPointsText);
  f("_iconParent", &T::_iconParent);
  f("_badge", &T::_badge);
  f("_mostPopularSign", &T::_mostPopularSign);
  f("_bestValueSign", &T::_bestValueSign);
  f("_saleView", &T::_saleView);
  f("_pictures", &T::_pictures);
  f("_benefitsView", &T::_benefitsView);
}

void StoreProductView::SetViewData(const StoreProductViewData& data) {
  SetPrice(data.PriceText);
  for (auto& picture : _pictures) picture->SetImageIndex(data.PriceIndex);
  // On sale the amount makes room for the former one.
  _creditsText->Owner().SetActive(!data.IsSale);
  _saleCreditsText->Owner().SetActive(data.IsSale);
  (data.IsSale ? _saleCreditsText : _creditsText)
      ->Set(data.IsBundle ? data.CoinsText : WithCreditsIcon(data.CoinsText));
  _saleView->SetData(data.IsSale, data.CoinsWithoutDiscountText);
  _vipPoints->SetActive(!data.VipPointsText.empty());
  _vipPointsText->Set("+" + data.VipPointsText);
  _mostPopularSign->SetActive(data.IsMostPopular);
  _bestValueSign->SetActive(data.IsBestValue);
  _iconParent->SetActive(data.HasCoupon);  // the player's list may still have a coupon that has run out
  if (_benefitsView) _benefitsView->SetBenefitsAmount(data.Benefits);
  _badge->SetActive(false);
}

}  // namespace Features::Store
