/*
 * Shows a purchase by flying the bought product's own view, not a copy, to a middle marker and on
 * to a final one. Small packs have markers of their own. The after-purchase animation starts
 * between the two flights, and the button can be pressed once the second has ended, so
 * ButtonPressed belongs after AnimateProduct.
 */
#include "store/shop/views/StoreSuccessView.h"

#include "base/FrameLoop.h"
#include "base/NextOf.h"
#include "base/WhenAll.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace Features::Store {

static constexpr float kMoveToCenterTime = 0.67f, kAfterCenterWaitTime = 0.13f, kMoveToFinalTime = 0.77f;
static constexpr float kSuccessHideDuration = 0.3f;

void StoreSuccessView::Describe(Fields<StoreSuccessView>& f) {
  using T = StoreSuccessView;
  f("_productCenterPosition", &T::_productCenterPosition);
  f("_smallProductCenterPosition", &T::_smallProductCenterPosition);
  f("_productFinalPosition", &T::_productFinalPosition);
  f("_smallProductFinalPosition", &T::_smallProductFinalPosition);
  f("_animator", &T::_animator);
  f("_canvasGroup", &T::_canvasGroup);
  f("_button", &T::_button);
}

/// Moves the node below the parent and gives it its anchors and pivot in the middle; it stays where it is seen.
static void LiftInto(Engine::Node& node, Engine::Node& parent) {
  // Taken before the parent, anchors and pivot change, as these would move the node; the last line
  // puts it back here.
  auto middle = node.ToWorld(Engine::vec3(node.Bounds().Center(), 0));
  node.SetParent(parent);
  node.SetAnchors(Engine::vec2(0.5f), Engine::vec2(0.5f));
  node.SetPivot(Engine::vec2(0.5f));
  node.SetWorldPosition(middle);
}

static Task<> FlyToMarker(Engine::Node& node, const Engine::Node& marker, float seconds,
                          const CancellationToken& token) {
  constexpr auto kEase = Engine::Ease::InOutCubic;
  // Uses the marker's anchored position as it is, so node and marker need the same parent and
  // anchors to meet.
  return WhenAll(TaskList(MoveAnchoredTo(node, marker.AnchoredPosition(), seconds).By(kEase).Await(token),
                          ScaleTo(node, marker.Scale(), seconds).By(kEase).Await(token)));
}

Task<> StoreSuccessView::AnimateProduct(Engine::Link<BuyableView> bought, bool isSmallPack, CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  _button->SetInteractable(false);
  LiftInto(bought->Owner(), *_productCenterPosition->Parent());
  // Not awaited, so it plays during the flight.
  bought->AnimatePurchaseFinal(token).Forget();
  co_await FlyToMarker(bought->Owner(), isSmallPack ? *_smallProductCenterPosition : *_productCenterPosition,
                       kMoveToCenterTime, token);
  co_await Delay(kAfterCenterWaitTime, token);
  // Comes 0.8 seconds after the start: 0.67 of flight and 0.13 of rest.
  _animator->Owner().SetActive(true);
  _animator->Play("show_after_purchase_popup");
  co_await FlyToMarker(bought->Owner(), isSmallPack ? *_smallProductFinalPosition : *_productFinalPosition,
                       kMoveToFinalTime, token);
  _button->SetInteractable(true);
}

Task<> StoreSuccessView::ButtonPressed(CancellationToken token) {
  token = GetLinkedToken(std::move(token), Destroyed());
  co_await NextOf(_button->Clicked, token);
}

// Starts the fade and returns without waiting for its 0.3 seconds.
void StoreSuccessView::Hide() { FadeTo(*_canvasGroup, 0, kSuccessHideDuration); }

}  // namespace Features::Store
