/*
 * Builds the shop window from a layout and runs its opening, hiding and purchase animations.
 * CreateLayout has to come first: it makes the product views, wires their clicks to ProductClicked
 * and parks the strip. AnimateShowing then plays the window and lets the strip slide in, with the
 * promotion area joining if there is one. Products are addressed by index, and a reserved index
 * stands for the area.
 */
#include "store/shop/views/StorePopupView.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Store {

static constexpr float kIntroAudioDelay = 0.8f, kAreaDelay = 0.7f;

void StorePopupView::Describe(Fields<StorePopupView>& f) {
  using T = StorePopupView;
  f("_animator", &T::_animator);
  f("_strip", &T::_strip);
  f("_monetizationArea", &T::_monetizationArea);
  f("_storeCouponsShelfParent", &T::_storeCouponsShelfParent);
  f("_closeButton", &T::_closeButton);
  f("_balanceText", &T::_balanceText);
  f("_introAudioOpen", &T::_introAudioOpen);
  f("_signDrop", &T::_signDrop);
  f("_introAudioList", &T::_introAudioList);
  f("_bundleSelected", &T::_bundleSelected);
}

void StorePopupView::SetBalance(std::string credits) { _balanceText->Set(std::move(credits)); }

// Call it once, since views and subscriptions are appended to what is already there.
void StorePopupView::CreateLayout(const StoreLayout& layout, const std::optional<MonetizationAreaViewData>& area,
                                  const MakeProduct& makeProduct) {
  auto passOnClicks = [this](BuyableView& view, int index) {
    _clicks.push_back(view.Clicked.Subscribe(this, [this, index] { ProductClicked(index); }));
  };
  _hasArea = area.has_value();
  _monetizationArea->Owner().SetActive(false);
  if (area) _monetizationArea->Init(*area);
  passOnClicks(*_monetizationArea, kMonetizationAreaProductIndex);
  for (auto& placed : layout.Products) {
    auto& view = makeProduct(placed.IsBundle, _strip->Content());
    view.Owner().SetAnchoredPosition(placed.Position);
    view.SetViewData(StoreProductViewData(placed));
    // ViewOf looks a product up by its place in _productViews, so an index reported here leads
    // back to the same view if layout.Products is ordered by Index from 0.
    passOnClicks(view, placed.Index);
    _productViews.push_back(view);
  }
  _strip->Arrange(layout.ColumnsCount, _hasArea ? kMonetizationOffset : 0);
  _clicks.push_back(_closeButton->Clicked.Subscribe(this, [this] { CloseClicked(); }));
}

BuyableView& StorePopupView::ViewOf(int index) const {
  if (index == kMonetizationAreaProductIndex) return *_monetizationArea;
  return *_productViews.at(size_t(index));
}

Task<> StorePopupView::PlayIntroSounds(CancellationToken token) {
  _introAudioOpen->Play();
  co_await Delay(kIntroAudioDelay, token);
  _signDrop->Play();
}

Task<> StorePopupView::ShowMonetizationArea(CancellationToken token) {
  if (!_hasArea) co_return;
  co_await Delay(kAreaDelay, token);
  co_await _monetizationArea->Show(token);
}

Task<> StorePopupView::AnimateShowing(int startColumn, CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  PlayIntroSounds(token).Forget();
  // Not awaited: a sale seal waits 2.43 seconds by itself and must not hold up the opening.
  for (auto& product : _productViews) product->AnimateSale(token).Forget();
  co_await ShowWithAnimation(token);
  _introAudioList->Play();
  // Both start together. The area's delay of 0.7 seconds is as long as the strip's first leg, so
  // the area appears as the strip turns back.
  co_await WhenAll(TaskList(ShowMonetizationArea(token), _strip->AnimateScroll(startColumn, token)));
}

Task<> StorePopupView::ShowWithAnimation(CancellationToken token) {
  _isShown = true;
  return Common::PlayAsync(_animator, "ShowPopup", GetLinkedToken(std::move(token), Destroyed()));
}

Task<> StorePopupView::HideWithAnimation() {
  // The flag is cleared as it is read, so a second hide, or one before a show, plays nothing.
  return std::exchange(_isShown, false) ? Common::PlayAsync(_animator, "HidePopup", Destroyed()) : Task<>();
}

Task<> StorePopupView::AnimateProducts(std::string state, CancellationToken token) {
  std::vector<Task<>> animations;
  for (auto& product : _productViews) animations.push_back(product->Animate(state, token));
  return WhenAll(std::move(animations));
}

Task<> StorePopupView::AnimateSuccess(int index, CancellationToken token) {
  // The area has a fixed place outside the strip, so there is nothing to scroll for it.
  if (index != kMonetizationAreaProductIndex) co_await _strip->AnimateScrollToFitProduct(ViewOf(index).Owner(), token);
  _bundleSelected->Play();
  co_await ViewOf(index).AnimatePurchase(token);
}

}  // namespace Features::Store
