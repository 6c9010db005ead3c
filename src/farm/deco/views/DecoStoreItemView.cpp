/*
 * Draws one item's card and reports clicks on it. Setup stores the look and resets the card, after
 * which SetPrice or SetCoupon adds what the kind of item needs. The stored look and coupon status
 * are shared by all later steps: the click reports them, and the purchase animation changes the
 * state in them. A card is bought at most in its looks here; the purchase itself is made
 * elsewhere.
 */
#include "farm/deco/views/DecoStoreItemView.h"

#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace Features::Deco {

using enum Common::DecoItemState;

void DecoCouponIcons::Describe(Fields<DecoCouponIcons>& f) {
  f("Tournament", &DecoCouponIcons::Tournament);
  f("Memory", &DecoCouponIcons::Memory);
  f("Puzzle", &DecoCouponIcons::Puzzle);
  f("Dice", &DecoCouponIcons::Dice);
  f("OneByOne", &DecoCouponIcons::OneByOne);
  f("MyTrail", &DecoCouponIcons::MyTrail);
  f("FarmerPass", &DecoCouponIcons::FarmerPass);
}

// Gives null for a type without an icon. The pointer leads into this object, so it must not be
// kept longer than the object lives.
const Engine::Sprite* DecoCouponIcons::Of(Common::DecoItemMetaEventType type) const {
  switch (type) {
    case Common::DecoItemMetaEventType::Tournament: return &Tournament;
    case Common::DecoItemMetaEventType::Puzzle: return &Puzzle;
    case Common::DecoItemMetaEventType::Dice: return &Dice;
    case Common::DecoItemMetaEventType::Memory: return &Memory;
    case Common::DecoItemMetaEventType::OneByOne: return &OneByOne;
    case Common::DecoItemMetaEventType::MyTrail: return &MyTrail;
    case Common::DecoItemMetaEventType::FarmerPass: return &FarmerPass;
    default: return nullptr;
  }
}

void DecoStoreItemView::Describe(Fields<DecoStoreItemView>& f) {
  f("_button", &DecoStoreItemView::_button);
  f("_nameText", &DecoStoreItemView::_nameText);
  f("_iconImage", &DecoStoreItemView::_iconImage);
  f("_priceText", &DecoStoreItemView::_priceText);
  f("_couponText", &DecoStoreItemView::_couponText);
  f("_currencyImage", &DecoStoreItemView::_currencyImage);
  f("_purchasedState", &DecoStoreItemView::_purchasedState);
  f("_purchasableState", &DecoStoreItemView::_purchasableState);
  f("_claimableState", &DecoStoreItemView::_claimableState);
  f("_animator", &DecoStoreItemView::_animator);
  f("_regularItemSkinObjects", &DecoStoreItemView::_regularItemSkinObjects);
  f("_metaItemSkinObjects", &DecoStoreItemView::_metaItemSkinObjects);
  f("_metaItemSkinObjectsLiveState", &DecoStoreItemView::_metaItemSkinObjectsLiveState);
  f("_metaItemIcons", &DecoStoreItemView::_metaItemIcons);
}

void DecoStoreItemView::OnCreated() {
  // The fields are read at the click and not at the binding, so the event carries what Setup and
  // SetCoupon have set last.
  Bind(_button, [this] { Clicked(DecoItemViewInfo{_look.Id, _look.Name, _couponStatus}); });
}

static void SetAllActive(const std::vector<Engine::Link<Engine::Node>>& nodes, bool isActive) {
  for (auto& node : nodes) node->SetActive(isActive);
}

void DecoStoreItemView::Setup(Look look) {
  _look = std::move(look);
  _nameText->Set(_look.Name);
  _currencyImage->SetPicture(_look.Currency);
  _iconImage->SetPicture(_look.Icon);
  // The live look starts switched off, and only SetCoupon can turn it on. A regular item, which
  // gets a price instead, thus stays without it.
  SetAllActive(_metaItemSkinObjectsLiveState, false);
  SetAllActive(_metaItemSkinObjects, _look.IsMeta);
  SetAllActive(_regularItemSkinObjects, !_look.IsMeta);
  ShowState(_look.State);
}

// Several states share a look: Claimed looks like Purchased, and InMetaEvent like Purchasable. A
// state outside these five hides all three nodes.
void DecoStoreItemView::ShowState(Common::DecoItemState state) {
  _purchasedState->SetActive(state == Purchased || state == Claimed);
  _purchasableState->SetActive(state == Purchasable || state == InMetaEvent);
  _claimableState->SetActive(state == Claimable);
}

void DecoStoreItemView::SetPrice(int price) { _priceText->Set(std::to_string(price)); }

void DecoStoreItemView::SetCoupon(Common::DecoItemMetaEventType eventType, DecoCouponStatus status,
                                  std::string statusText) {
  // The event's icon takes the place of the currency only if the type has one and its sprite is
  // set; otherwise the picture from Setup stays.
  if (auto* icon = _metaItemIcons.Of(eventType); icon && *icon) _currencyImage->SetPicture(*icon);
  _couponStatus = status;
  _couponText->Set(std::move(statusText));
  // An item the player already owns doesn't get the live look, even while its event is running.
  if (_look.State != Purchased && _look.State != Claimed)
    SetAllActive(_metaItemSkinObjectsLiveState, status == DecoCouponStatus::Live);
}

Task<> DecoStoreItemView::PlayPurchaseAnimation(CancellationToken token) {
  // The linked token is cancelled as well when the view is destroyed, so the check after the
  // animation keeps the lines below from touching a view that is gone.
  token = GetLinkedToken(std::move(token), Destroyed());
  co_await Common::TriggerAsync(_animator, "Purchase", token);
  token.ThrowIfCancelled();
  SetAllActive(_metaItemSkinObjectsLiveState, false);
  // The new state is stored as well as shown, so a later SetCoupon treats the item as owned. A
  // meta item ends as Claimed, a regular one as Purchased.
  ShowState(_look.State = _look.IsMeta ? Claimed : Purchased);
  co_await Common::TriggerAsync(_animator, "Purchased", token, Common::Sample::Now);
}

}  // namespace Features::Deco
