#include "playfield/views/cards/CardVisibility.h"

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views::Visibility::Implementations {
namespace DravEase = Common::DravEase;
using Engine::Ease;
using Engine::vec3;

// Each call is a new one for the card; an older one that ends later leaves it alone.

Task<> DefaultCardVisibilitySwitcher::Hide(CardView& cardView, CancellationToken) {
  cardView.NextVisibility();
  cardView.Owner().SetActive(false);
  return {};
}
Task<> DefaultCardVisibilitySwitcher::Show(CardView& cardView, CancellationToken) {
  cardView.NextVisibility();
  cardView.Owner().SetActive(true);
  return {};
}

Ref<MouseCardVisibilitySwitcher> MouseCardVisibilitySwitcher::MouseVisibilitySwitcher() {
  return std::make_shared<MouseCardVisibilitySwitcher>(0.5f, 2.5f);
}
Ref<MouseCardVisibilitySwitcher> MouseCardVisibilitySwitcher::CheeseVisibilitySwitcher() {
  return std::make_shared<MouseCardVisibilitySwitcher>(0.f, 1.f);
}

static constexpr float kDuration = 1, kScaleUp = 0.3f, kScaleUpValue = 1.1f, kDelayFadeOut = 0.4f;

Task<> MouseCardVisibilitySwitcher::Hide(CardView& cardView, CancellationToken token) {
  Engine::Link<CardView> view(cardView);
  auto isNewest = view->NextVisibility();
  auto& card = view->Owner();
  co_await WhenAll(
      TaskList(ScaleTo(card, kScaleUpValue * card.Scale(), kScaleUp).By(Ease::InOutSine).After(_delayHide).Await(token),
               ScaleTo(card, 0, kDuration - kScaleUp).By(Ease::InOutSine).After(_delayHide + kScaleUp).Await(token),
               FadeTo(view->CanvasGroup(), 0, kDuration - kDelayFadeOut)
                   .By(Ease::InOutSine)
                   .After(_delayHide + kDelayFadeOut)
                   .Await(token)));
  if (!isNewest()) co_return;
  view->Owner().SetActive(false);
  view->Owner().SetScale(vec3(1));
}

Task<> MouseCardVisibilitySwitcher::Show(CardView& cardView, CancellationToken token) {
  cardView.NextVisibility();
  auto& card = cardView.Owner();
  KillTweens(card);  // of a hide
  KillTweens(cardView.CanvasGroup());
  card.SetActive(true);
  card.SetScale(vec3(0));
  float up = (kDuration - kScaleUp) / _timeScaleShow;
  return WhenAll(TaskList(
      FadeTo(cardView.CanvasGroup(), 1, (kDuration - kDelayFadeOut) / _timeScaleShow).By(Ease::InOutSine).Await(token),
      ScaleTo(card, kScaleUpValue, up).By(Ease::InOutSine).Await(token),
      ScaleTo(card, 1, kScaleUp / _timeScaleShow).By(Ease::InOutSine).After(up).Await(token)));
}

static constexpr float kSquirrelDuration = 0.5f, kSquirrelDelay = 0.25f;

Task<> SquirrelCardVisibilitySwitcher::Hide(CardView& cardView, CancellationToken token) {
  Engine::Link<CardView> view(cardView);
  auto isNewest = view->NextVisibility();
  co_await ScaleTo(view->CardFrontImage().Owner(), 0, kSquirrelDuration)
      .By(DravEase::INTERPOLATION_EASE_BACK_IN)
      .After(kSquirrelDelay)
      .Await(token);
  if (isNewest()) view->Owner().SetActive(false);
}
Task<> SquirrelCardVisibilitySwitcher::Show(CardView& cardView, CancellationToken token) {
  cardView.NextVisibility();
  auto& front = cardView.CardFrontImage().Owner();
  KillTweens(front);
  cardView.Owner().SetActive(true);
  return ScaleTo(front, 1, kSquirrelDuration)
      .By(DravEase::INTERPOLATION_EASE_BACK_OUT)
      .After(kSquirrelDelay)
      .Await(token);
}

}  // namespace Features::Playfield::Views::Visibility::Implementations
