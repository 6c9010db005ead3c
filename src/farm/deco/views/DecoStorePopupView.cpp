/*
 * Lays the store's cards out in a row, passes the taps on buttons, cards and gifts on as the
 * window's own events, and plays a purchase. OnCreated wires the buttons and the bar. AddItems
 * remembers each card by its id, and AnimatePurchase looks it up by that id, so a card has to be
 * added before its purchase can be played.
 */
#include "farm/deco/views/DecoStorePopupView.h"

#include "base/WhenAll.h"
#include "engine/scene/LinkFields.h"
#include "engine/ui/Button.h"
#include "presentation/audio/AudioComponents.h"

namespace Features::Deco {

void DecoStorePopupView::Describe(Fields<DecoStorePopupView>& f) {
  f("_scrollContentRect", &DecoStorePopupView::_scrollContentRect);
  f("_infoButton", &DecoStorePopupView::_infoButton);
  f("_closeButton", &DecoStorePopupView::_closeButton);
  f("_previewButton", &DecoStorePopupView::_previewButton);
  f("_currencyMeterView", &DecoStorePopupView::_currencyMeterView);
  f("_progressBarView", &DecoStorePopupView::_progressBarView);
  f("_timerView", &DecoStorePopupView::_timerView);
  f("_hideGiftTooltipButton", &DecoStorePopupView::_hideGiftTooltipButton);
  f("_particlesFXRoot", &DecoStorePopupView::_particlesFXRoot);
  f("_particlesAudio", &DecoStorePopupView::_particlesAudio);
  f("_particleMovingComponent", &DecoStorePopupView::_particleMovingComponent);
  f("_currencyDecreaseDuration", &DecoStorePopupView::_currencyDecreaseDuration);
}

void DecoStorePopupView::OnCreated() {
  UIWindow::OnCreated();
  Bind(_infoButton, InfoButtonClicked);
  Bind(_previewButton, PreviewButtonClicked);
  Bind(_closeButton, CloseButtonClicked);
  Bind(_hideGiftTooltipButton, [this] { _progressBarView->HideTooltip(Destroyed()).Forget(); });
  // The catcher is on only while a tooltip is open, so that a tap elsewhere closes it. It starts
  // off, or it would take the taps meant for the store.
  auto setCatcher = [this](bool isActive) { _hideGiftTooltipButton->Owner().SetActive(isActive); };
  setCatcher(false);
  auto& bar = *_progressBarView;
  _subscriptions.push_back(bar.MilestoneClicked.Subscribe(this, [this](int index) { MilestoneClicked(index); }));
  _subscriptions.push_back(bar.TooltipShowed.Subscribe(this, [setCatcher] { setCatcher(true); }));
  _subscriptions.push_back(bar.TooltipHidden.Subscribe(this, [setCatcher] { setCatcher(false); }));
}

void DecoStorePopupView::AddItems(const std::vector<Ref<DecoStoreItemView>>& cards) {
  float width = 0;
  for (auto& card : cards) {
    width = card->Owner().Size().x;
    // The place comes from the number of cards in the map: with a width of 100, the first is at 50
    // + 25 = 75 and the second at 50 + 99 + 25 = 174. Ids must differ, since a repeated one would
    // not make the map grow and the next card would land on the same place.
    float x = width / 2 + (width + ScrollItemPadding) * float(_itemMap.size()) + ScrollLeftPadding;
    card->Owner().SetAnchoredPosition({x, 0});
    card->Owner().SetSiblingIndex(int(_itemMap.size()));
    _itemMap.emplace(card->Id(), *card);
    _subscriptions.push_back(
        card->Clicked.Subscribe(this, [this](const DecoItemViewInfo& info) { DecoItemClicked(info); }));
  }
  float contentWidth = (width + ScrollItemPadding) * float(_itemMap.size()) + ScrollLeftPadding + ScrollRightPadding;
  _scrollContentRect->SetSizeDelta({contentWidth, _scrollContentRect->SizeDelta().y});
}

Task<> DecoStorePopupView::FlySparks(Engine::vec3 from, CancellationToken token) {
  _particlesAudio->Play();
  _particlesFXRoot->SetWorldPosition(from);
  return _particleMovingComponent->EmitGroup(std::move(token));
}

Task<> DecoStorePopupView::AnimatePurchase(int decoId, DecoStoreProgressInfo progress, CancellationToken token) {
  // The end of the window cancels the animations too, not only the caller's token.
  token = GetLinkedToken(std::move(token), Destroyed());
  auto card = _itemMap.find(decoId);
  if (card == _itemMap.end() || !card->second) throw ArgumentError("The store has no such card.", "decoId");
  co_await WhenAll(TaskList(card->second->PlayPurchaseAnimation(token),
                            FlySparks(card->second->Owner().WorldPosition(), token),
                            _progressBarView->AnimateProgress(progress.Progress, token)));
  // The bar may be gone after the wait, so its link is checked before the final value is set.
  if (_progressBarView) _progressBarView->SetProgress(progress);
}

}  // namespace Features::Deco
