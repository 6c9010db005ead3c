/*
 * Shows and hides the popups of a star rating and turns button presses into numbers or a yes or
 * no. Both kinds of popup wait through the shared WaitForButton, which puts the close button
 * first, so 0 stands for closing in each of them. The feedback popup is locked when its reward is
 * set and unlocked by its own wait, so the reward has to be set before the answer is awaited.
 */
#include "store/retention/rate-us/RateUsViews.h"

#include <optional>

#include "base/FrameLoop.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"

namespace Features::RateUs {

void BaseRateUsPopupView::Describe(Fields<BaseRateUsPopupView>& f) {
  f("_closeButton", &BaseRateUsPopupView::_closeButton);
  f("_animator", &BaseRateUsPopupView::_animator);
  f("_showAnimationKey", &BaseRateUsPopupView::_showAnimationKey);
}

Task<> BaseRateUsPopupView::ShowPopup(CancellationToken token) {
  Owner().SetActive(true);
  return Common::PlayAsync(_animator, _showAnimationKey, std::move(token));
}

Task<> BaseRateUsPopupView::HidePopup(CancellationToken token) {
  co_await Common::PlayAsync(_animator, "HideAllPopups", token);
  // Comes after the awaited animation, because an inactive node would vanish before the animation
  // could play.
  Owner().SetActive(false);
}

Task<int> BaseRateUsPopupView::WaitForButton(std::vector<Engine::Link<Engine::Button>> buttons,
                                             CancellationToken token) {
  // With the close button in front, five star buttons give 1 to 5 and closing gives 0.
  buttons.insert(buttons.begin(), _closeButton);
  std::optional<int> pressed;
  // Declared after pressed, so the handlers that refer to it are destroyed first when the wait
  // ends.
  std::vector<Subscription> clicks;
  for (int number = 0; auto& button : buttons) {
    // The first click wins: if 3 and then 0 arrive before the wait looks again, value_or keeps the
    // 3.
    clicks.push_back(button->Clicked.Subscribe([&pressed, own = number++] { pressed = pressed.value_or(own); }));
  }
  co_await WaitUntil([&] { return pressed.has_value(); }, token);
  co_return *pressed;
}

void RateUsMainPopupView::Describe(Fields<RateUsMainPopupView>& f) {
  f.Base<BaseRateUsPopupView>();
  f("_starButtons", &RateUsMainPopupView::_starButtons);
  f("_starImages", &RateUsMainPopupView::_starImages);
}

Task<int> RateUsMainPopupView::WaitForUserActionResult(CancellationToken token) {
  constexpr float kSeconds = 0.2f, kApart = 0.06f;
  int stars = co_await WaitForButton(_starButtons, token);
  // Three stars light images 0 to 2 with delays of 0, 0.06 and 0.12 seconds. Closing gives 0 and
  // lights none. The animations aren't awaited, and there must be an image for each star button.
  for (int index = 0; index < stars; ++index) {
    auto& star = *_starImages[size_t(index)];
    star.SetActive(true);
    // Set at once, so a star that is still waiting for its delay isn't seen at full size.
    star.SetScale(Engine::vec3(0));
    Engine::ScaleTo(star, 1.f, kSeconds).By(Engine::Ease::OutBack).After(float(index) * kApart);
  }
  co_return stars;
}

void RateUsFeedbackPopupView::Describe(Fields<RateUsFeedbackPopupView>& f) {
  f.Base<BaseRateUsPopupView>();
  f("_feedbackButton", &RateUsFeedbackPopupView::_feedbackButton);
  f("_coinsAnchor", &RateUsFeedbackPopupView::_coinsAnchor);
  f("_coinImage", &RateUsFeedbackPopupView::_coinImage);
  f("_creditsText", &RateUsFeedbackPopupView::_creditsText);
}

Engine::Link<Engine::Node> RateUsFeedbackPopupView::TakeCoins() const {
  _coinImage->SetActive(false);
  return _coinsAnchor;
}

void RateUsFeedbackPopupView::SetFeedbackReward(std::int32_t feedbackReward) const {
  _creditsText->Set(Common::ScientificNotation::SetScientificNotationString(feedbackReward));
  SetInteractable(false);
}

Task<bool> RateUsFeedbackPopupView::WaitForUserActionResult(CancellationToken token) {
  SetInteractable(true);
  // The list holds a single button, so the result is 1 for it and 0 for closing.
  co_return co_await WaitForButton({_feedbackButton}, token) != 0;
}

void RateUsFeedbackPopupView::SetInteractable(bool isInteractable) const {
  _feedbackButton->SetInteractable(isInteractable);
  _closeButton->SetInteractable(isInteractable);
}

void RateUsRootView::Describe(Fields<RateUsRootView>& f) {
  f("_mainPopupView", &RateUsRootView::MainPopupView);
  f("_reviewPopupView", &RateUsRootView::ReviewPopupView);
  f("_contactPopupView", &RateUsRootView::ContactPopupView);
}

}  // namespace Features::RateUs
