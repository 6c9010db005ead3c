/*
 * Animates the two prize popups and the single prizes. A round of the masters' popup goes through
 * PrepareRewards, PlayRewardsAppearAnimation, ShowChooseText, WaitForPick,
 * PlaySelectRewardAnimation and MoveSelectedRewards, in this order. Picked variants pass from
 * _rewardsList to _selectedRewardsList, whose size sets the sound, the popup's animation and the
 * places in the row. The index from WaitForPick therefore holds until MoveSelectedRewards takes
 * that variant out of the list. The monthly popup has no rounds, just a text and a button.
 */
#include "events/leagues/prizes/LeagueRewardPopupViews.h"

#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/scene/LinkFields.h"

namespace Features::MasterLeagues {

using Common::TriggerAsync;
using Engine::Ease;
using Engine::vec3;

// ---- one prize

void MasterLeagueRewardVariantView::Describe(Fields<MasterLeagueRewardVariantView>& f) {
  using T = MasterLeagueRewardVariantView;
  f("_amountText", &T::_amountText);
  f("_amountTag", &T::_amountTag);
  f("_skuGraphic", &T::_skuGraphic);
  f("_animator", &T::_animator);
  f("_button", &T::_button);
  f("_glowImage", &T::_glowImage);
  f("_appearAudio", &T::_appearAudio);
  f("_startPosition", &T::_startPosition);
  f("_glowFadeDuration", &T::_glowFadeDuration);
  f("_glowFadeLoopDuration", &T::_glowFadeLoopDuration);
  f("_selectedRewardsMoveDuration", &T::_selectedRewardsMoveDuration);
  f("_durationUp", &T::_durationUp);
  f("_durationDown", &T::_durationDown);
  f("_durationBounce", &T::_durationBounce);
  f("_aboveSlot", &T::_aboveSlot);
  f("_startZAngle", &T::_startZAngle);
  f("_selectedRewardScale", &T::_selectedRewardScale);
}

void MasterLeagueRewardVariantView::SetRewardSku(Common::SkuId sku) {
  // Stays inactive until PlayAppearAnimation has waited out its delay. The amount is cleared as
  // well, since a variant left from the last round still carries its old one.
  Owner().SetActive(false);
  _skuGraphic->SetGraphicBySkuId(sku);
  SetRewardAmount({});
}

void MasterLeagueRewardVariantView::SetRewardAmount(std::optional<std::int32_t> amount) {
  // Without an amount the tag is hidden and the old text stays in it; 12 is shown as "12x".
  _amountTag->SetActive(amount.has_value());
  if (amount) _amountText->Set(std::to_string(*amount) + "x");
}

Task<> MasterLeagueRewardVariantView::PlayAppearAnimation(float delay, Engine::vec2 slot, int angleFactor,
                                                          CancellationToken token) {
  constexpr float kMidScale = 0.4f, kBounceBigScale = 1.1f, kBounceSmallScale = 0.9f;
  auto& node = Owner();
  // The starting pose is set before the delay, because a reused variant still has the position,
  // scale and glow of its last round.
  node.SetPosition({_startPosition, 0});
  node.SetEuler({0, 0, _startZAngle * float(angleFactor)});
  node.SetScale(vec3(0, 0, 1));
  // A glow tween still running would overwrite the alpha that is set next. The colour itself is
  // kept.
  _glow.Kill();
  _glowImage->SetColor(Engine::vec4(vec3(_glowImage->Color()), 0));
  co_await Delay(delay, token);
  node.SetActive(true);
  _animator->Rebind();
  _appearAudio->Play();
  // The rise ends halfway to the slot sideways and somewhat above it: with the default of 90, a
  // slot at (120, 40) gives (60, 130).
  vec3 above(slot.x / 2, slot.y + _aboveSlot, 0);
  co_await WhenAll(TaskList(Engine::MoveTo(node, above, _durationUp).By(Ease::Linear).Await(token),
                            Engine::TurnTo(node, vec3(0), _durationUp).By(Ease::Linear).Await(token),
                            Engine::ScaleTo(node, kMidScale, _durationUp).By(Ease::Linear).Await(token)));
  // The bounce is taken out of the fall: by default 0.5 - 0.2 leaves 0.3 seconds to drop and grow
  // to 1.1, then 0.1 each to shrink to 0.9 and settle at 1. _durationDown has to be the longer of
  // the two.
  float drop = _durationDown - _durationBounce;
  co_await WhenAll(TaskList(Engine::MoveTo(node, {slot, 0}, drop).By(Ease::OutQuad).Await(token),
                            Engine::ScaleTo(node, kBounceBigScale, drop).By(Ease::OutQuad).Await(token)));
  co_await Engine::ScaleTo(node, kBounceSmallScale, _durationBounce / 2).By(Ease::InQuad).Await(token);
  co_await Engine::ScaleTo(node, 1, _durationBounce / 2).By(Ease::OutQuad).Await(token);
}

void MasterLeagueRewardVariantView::LoopGlowAlpha() {
  _glow.Kill();
  // Yoyo runs back to the alpha it began with, so after PlayAppearAnimation the glow swings
  // between 0 and 1, one second each way by default.
  _glow = Engine::FadeTo(*_glowImage, 1, _glowFadeLoopDuration)
              .By(Ease::InOutSine)
              .Loop(Engine::kEndless, Engine::LoopKind::Yoyo);
}

Task<> MasterLeagueRewardVariantView::FadeGlow(float alpha, CancellationToken token) {
  // The endless pulse shares this one handle and has to be killed first, or it would go on
  // changing the alpha against the fade.
  _glow.Kill();
  _glow = Engine::FadeTo(*_glowImage, alpha, _glowFadeDuration).By(Ease::InOutSine);
  return _glow.Await(std::move(token));
}

Task<> MasterLeagueRewardVariantView::Select(CancellationToken token) {
  co_await WhenAll(TaskList(FadeGlow(1, token), TriggerAsync(_animator, "Select", token)));
}
Task<> MasterLeagueRewardVariantView::Deselect(CancellationToken token) {
  co_await WhenAll(TaskList(FadeGlow(0, token), TriggerAsync(_animator, "Deselect", token)));
}
Task<> MasterLeagueRewardVariantView::Hide(CancellationToken token) {
  co_await TriggerAsync(_animator, "Hide", token);
  // The node can be destroyed while the animation is awaited, so the link is tested before it is
  // used.
  if (OwnerLink()) Owner().SetActive(false);
}

Task<> MasterLeagueRewardVariantView::MoveInRowTo(float x, CancellationToken token) {
  return Engine::MoveTo(Owner(), vec3(x, 0, 0), _selectedRewardsMoveDuration)
      .By(Ease::InOutSine)
      .Await(std::move(token));
}

Task<> MasterLeagueRewardVariantView::MoveRewardToSelected(float x, CancellationToken token) {
  _appearAudio->Play();
  auto shrink = Engine::ScaleTo(Owner(), _selectedRewardScale, _selectedRewardsMoveDuration).By(Ease::InOutSine);
  // Shrinking and moving take equally long, so the variant reaches its size and its place
  // together. The fade to 0 ends the glow that Select left at 1.
  co_await WhenAll(TaskList(MoveInRowTo(x, token), shrink.Await(token), FadeGlow(0, token)));
}

// ---- the masters' popup

void MasterLeagueRewardPopupView::Slot::Describe(Fields<Slot>& f) {
  f("PositionOffset", &Slot::PositionOffset);
  f("AngleFactor", &Slot::AngleFactor);
}

void MasterLeagueRewardPopupView::Describe(Fields<MasterLeagueRewardPopupView>& f) {
  using T = MasterLeagueRewardPopupView;
  f("_popupAnimator", &T::_popupAnimator);
  f("_rewardsRoot", &T::_rewardsRoot);
  f("_selectedRewardsContainer", &T::_selectedRewardsContainer);
  f("_modelHolder", &T::_modelHolder);
  f("_chooseWinTextObject", &T::_chooseWinTextObject);
  f("_choosePrizeTextObject", &T::_choosePrizeTextObject);
  f("_rewardAnimationConfig", &T::_rewardAnimationConfig);
  f("_pickPrizeAudio", &T::_pickPrizeAudio);
  f("_congratsAudio", &T::_congratsAudio);
  f.Raises<&T::OnCongratsTextShown>("OnCongratsTextShown", "Hide", 0.25f);
}

void MasterLeagueRewardPopupView::OnCongratsTextShown() {
  CongratsTextShown();
  _congratsAudio->Play();
}

Task<> MasterLeagueRewardPopupView::ShowPopup(CancellationToken token) {
  // Neither question is visible until ShowChooseText turns on the one that fits the round.
  _chooseWinTextObject->SetActive(false);
  _choosePrizeTextObject->SetActive(false);
  Owner().SetActive(true);
  // Brings the animator to its pose at once, since the popup is already active during the delay
  // that follows.
  _popupAnimator->Advance(0);
  co_await Delay(DelayBeforePopupShow, token);
  co_await TriggerAsync(_popupAnimator, "Show", token);
}

Task<> MasterLeagueRewardPopupView::HidePopup(CancellationToken token) {
  return TriggerAsync(_popupAnimator, "Hide", std::move(token));
}

// Tops the list up to three. The first round makes all of them; after a pick two are left, so the
// next round makes one, and all three get the new kind.
void MasterLeagueRewardPopupView::PrepareRewards(Common::SkuId sku,
                                                 const std::function<Variant&(Engine::Node& parent)>& make) {
  while (_rewardsList.size() < VariantsCountForReward) _rewardsList.push_back(make(*_rewardsRoot));
  for (auto& variant : _rewardsList) variant->SetRewardSku(sku);
}

Task<> MasterLeagueRewardPopupView::PlayRewardsAppearAnimation(float delay, CancellationToken token) {
  std::vector<Task<>> appearing;
  for (size_t i = 0; i < _rewardsList.size(); ++i) {
    // A variant without a configured slot lands at offset zero and comes in unturned.
    auto slot = i < _rewardAnimationConfig.size() ? _rewardAnimationConfig[i] : Slot();
    // The starts are staggered: a delay of 1 lets three variants begin after 1, 1.25 and 1.5
    // seconds.
    appearing.push_back(_rewardsList[i]->PlayAppearAnimation(delay + DelayBetweenRewards * float(i),
                                                             slot.PositionOffset, slot.AngleFactor, token));
  }
  return WhenAll(std::move(appearing));
}

Task<> MasterLeagueRewardPopupView::ShowChooseText(bool isFirst, CancellationToken token) {
  _chooseWinTextObject->SetActive(isFirst);
  _choosePrizeTextObject->SetActive(!isFirst);
  return TriggerAsync(_popupAnimator, isFirst ? "ShowChooseWin" : "ShowChooseText", std::move(token));
}

Task<size_t> MasterLeagueRewardPopupView::WaitForPick(CancellationToken token) {
  // The source of the last round already holds its result, and waiting on it would return at once.
  _picked = {};
  for (size_t i = 0; i < _rewardsList.size(); ++i) {
    _rewardsList[i]->LoopGlowAlpha();
    // The first click settles the source, and TrySetResult ignores later ones. The captured index
    // stays right because the list does not change while the wait lasts.
    _clicks.push_back(_rewardsList[i]->RewardClicked.Subscribe(this, [this, i] { _picked.TrySetResult(i); }));
  }
  // Passes a cancellation on to the source; otherwise the wait would last until somebody clicked.
  auto cancelled = token.Register([picked = _picked] { picked.TrySetCanceled(); });
  auto picked = co_await _picked;
  // Ends the subscriptions, so taps during the following animations do nothing.
  _clicks.clear();
  co_return picked;
}

Task<> MasterLeagueRewardPopupView::PlaySelectRewardAnimation(size_t picked, CancellationToken token) {
  // The count of earlier picks chooses the sound: 0 for the first pick, 1 for the second.
  _pickPrizeAudio->Play(int(_selectedRewardsList.size()));
  std::vector<Task<>> steps;
  for (size_t i = 0; i < _rewardsList.size(); ++i) {
    steps.push_back(i == picked ? _rewardsList[i]->Select(token) : _rewardsList[i]->Deselect(token));
  }
  // The returned task does not include ShowWin, which runs on by itself after the first pick. In
  // later rounds the caller waits until the question is hidden.
  if (_selectedRewardsList.empty()) {
    TriggerAsync(_popupAnimator, "ShowWin", token).Forget();  // makes room for the row of what was picked
  } else {
    steps.push_back(TriggerAsync(_popupAnimator, "HideChooseText", token));
  }
  return WhenAll(std::move(steps));
}

Task<> MasterLeagueRewardPopupView::MoveSelectedRewards(size_t picked, CancellationToken token) {
  std::vector<Task<>> steps;
  // The link is copied before erase removes its element and shifts those behind it.
  Engine::Link<Variant> chosen = _rewardsList[picked];
  _rewardsList.erase(_rewardsList.begin() + std::ptrdiff_t(picked));
  // Neighbours stand two spacings apart. With two earlier picks the place is 150: the earlier ones
  // go to -150 and 0, the new one to 150. The first pick lands at 0.
  float place = SelectedRewardsSpacing * float(_selectedRewardsList.size());
  for (size_t i = 0; i < _selectedRewardsList.size(); ++i) {
    float x = -place + 2 * SelectedRewardsSpacing * float(i);  // the row stays in the middle
    steps.push_back(_selectedRewardsList[i]->MoveInRowTo(x, token));
  }
  // The others are hidden but remain in the list, where PrepareRewards finds them for the next
  // round.
  for (auto& other : _rewardsList) steps.push_back(other->Hide(token));
  // The parent changes before the move starts, because the target x is a place in the row.
  chosen->Owner().SetParent(*_selectedRewardsContainer);
  steps.push_back(chosen->MoveRewardToSelected(place, token));
  // Joins the list after the loop over the earlier picks, so that it gets one move and not two.
  _selectedRewardsList.push_back(chosen);
  return WhenAll(std::move(steps));
}

// ---- the monthly one

void MonthlyLeagueRewardPopupView::Describe(Fields<MonthlyLeagueRewardPopupView>& f) {
  using T = MonthlyLeagueRewardPopupView;
  f("_popupAnimator", &T::_popupAnimator);
  f("_collectButton", &T::_collectButton);
  f("_modelHolder", &T::_modelHolder);
  f("_creditsTextParts", &T::_creditsTextParts);
  f("_congratsAudio", &T::_congratsAudio);
  f.Raises<&T::OnCongratsTextShown>("OnCongratsTextShown", "ShowPopup", 0.7f);
  f.Raises<&T::OnCongratsTextHidden>("OnCongratsTextHidden", "HidePopup", 0.4f);
}

void MonthlyLeagueRewardPopupView::SetCreditsAmount(std::int64_t amount) {
  auto text = Common::ScientificNotation::SetScientificNotationString(amount);
  for (auto& part : _creditsTextParts) part->Set(text);
}

Task<> MonthlyLeagueRewardPopupView::ShowPopup(CancellationToken token) {
  Owner().SetActive(true);
  _popupAnimator->Advance(0);
  co_await Delay(DelayBeforePopupShow, token);
  co_await TriggerAsync(_popupAnimator, "ShowPopup", token);
  // The button follows once the popup's own animation is over, and the task ends after both,
  // before the caller waits for the click.
  co_await TriggerAsync(_popupAnimator, "ShowButton", token);
}

Task<> MonthlyLeagueRewardPopupView::HidePopup(CancellationToken token) {
  return TriggerAsync(_popupAnimator, "HidePopup", std::move(token));
}

void MonthlyLeagueRewardPopupView::OnCongratsTextShown() {
  CongratsTextShown();
  _congratsAudio->Play();
}

}  // namespace Features::MasterLeagues
