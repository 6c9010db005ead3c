/*
 * Fills a fixed set of places with rewards and, in the collectable variant, flies them to a
 * button. Setup divides the places into reserved and free ones; Show then formats the rewards one
 * by one and gives each a place, and TakeRewards animates the visible places and hides them. Reset
 * undoes what the animations changed, so that the same places can serve again. A reward that can't
 * be shown is logged and doesn't stop the rest.
 */
#include "presentation/rewards/RewardsView.h"

#include "base/Log.h"
#include "base/WhenAll.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "presentation/audio/AudioComponents.h"

namespace Common {
using Engine::Ease;
using Engine::Link;
using Engine::Node;
using Engine::vec3;

// ---- one reward

void RewardItemView::AnimConfig::Describe(Fields<AnimConfig>& f) {
  f("Image1StepScale", &AnimConfig::Image1StepScale);
  f("Image2StepScale", &AnimConfig::Image2StepScale);
  f("Image3StepScale", &AnimConfig::Image3StepScale);
  f("Image1StepScaleTime", &AnimConfig::Image1StepScaleTime);
  f("Image2StepScaleTime", &AnimConfig::Image2StepScaleTime);
  f("Image3StepScaleTime", &AnimConfig::Image3StepScaleTime);
  f("ImagePositionTime", &AnimConfig::ImagePositionTime);
  f("ImageRotation", &AnimConfig::ImageRotation);
  f("ImageRotationTime", &AnimConfig::ImageRotationTime);
  f("TextColorTime", &AnimConfig::TextColorTime);
  f("ColorHidden", &AnimConfig::ColorHidden);
  f("TextColor", &AnimConfig::TextColor);
}

void RewardItemView::Describe(Fields<RewardItemView>& f) {
  f("_skuGraphic", &RewardItemView::_skuGraphic);
  f("_countText", &RewardItemView::_countText);
  f("_animConfig", &RewardItemView::_animConfig);
  f("_isSkuIdOverride", &RewardItemView::_isSkuIdOverride);
  f("_skuIdOverride", &RewardItemView::_skuIdOverride);
  f("_needResetAfterAnimation", &RewardItemView::_needResetAfterAnimation);
  f("_shouldDisableParentOnReset", &RewardItemView::_shouldDisableParentOnReset);
  f("_isCanFlyToCollect", &RewardItemView::_isCanFlyToCollect);
  f("_parent", &RewardItemView::_parent).Hidden();
  f("_particlesStartPoint", &RewardItemView::_particlesStartPoint).Hidden();
}

void RewardItemView::SetIsParentActive(bool isActive) {
  if (_shouldDisableParentOnReset && _parent) _parent->SetActive(isActive);
}
void RewardItemView::SetEnableText(bool isEnabled) { _countText->Owner().SetActive(isEnabled); }

// The amount text is required, while the icon is optional. The graphic reads the reward from the
// member, because the parameter has already been moved from.
void RewardItemView::Init(Ref<IReward> reward, std::string count) {
  SetIsParentActive(true);
  _countText->Set(std::move(count));
  Owner().SetActive(true);
  _reward = std::move(reward);
  if (_skuGraphic) _skuGraphic->SetGraphicByReward(*_reward);
}

// Brings back everything that PlayCollectAnimation alters: text colour, icon position, scale and
// rotation. The icon's rest pose is taken to be zero position, unit scale and no rotation. The
// reward itself is kept, so Reward() still returns the last one.
void RewardItemView::Reset() {
  SetIsParentActive(false);
  Owner().SetActive(false);
  _countText->SetColor(_animConfig.TextColor);
  if (!_skuGraphic) return;
  auto& icon = _skuGraphic->Owner();
  icon.SetPosition(vec3(0));
  icon.SetScale(vec3(1));
  icon.SetEuler(vec3(0));
}

// The icon first grows alone, then moves, turns and shrinks while the text fades. With the default
// times the move, turn and fade end at 0.23 + 0.3 = 0.53 s and the scaling at 0.23 + 0.3 + 0.01 =
// 0.54 s, which is when the whole ends. Without an icon only the text fades.
Task<> RewardItemView::PlayCollectAnimation(vec3 target, CancellationToken token) {
  // Linked to the component's own destruction, so the tweens don't outlive the nodes they change.
  token = GetLinkedToken(std::move(token), Destroyed());
  auto& config = _animConfig;
  float wait = config.Image1StepScaleTime;
  std::vector<Task<>> moves;
  if (_skuGraphic) {
    auto& icon = _skuGraphic->Owner();
    moves.push_back(Scale(token));
    moves.push_back(MoveWorldTo(icon, target, config.ImagePositionTime).After(wait).By(Ease::InCubic).Await(token));
    moves.push_back(
        TurnTo(icon, config.ImageRotation, config.ImageRotationTime).After(wait).By(Ease::InCubic).Await(token));
  }
  moves.push_back(
      ColorTo(*_countText, config.ColorHidden, config.TextColorTime).After(wait).By(Ease::InCubic).Await(token));
  co_await WhenAll(std::move(moves));
}

// Runs its steps in sequence, by default to 1.5, then 0.4, then 0. It needs the icon, so the
// caller checks for one first.
Task<> RewardItemView::Scale(CancellationToken token) {
  Link<Node> icon = _skuGraphic->Owner();
  co_await ScaleTo(*icon, _animConfig.Image1StepScale, _animConfig.Image1StepScaleTime)
      .By(Ease::InOutCubic)
      .Await(token);
  co_await ScaleTo(*icon, _animConfig.Image2StepScale, _animConfig.Image2StepScaleTime).By(Ease::InCubic).Await(token);
  co_await ScaleTo(*icon, _animConfig.Image3StepScale, _animConfig.Image3StepScaleTime).By(Ease::Linear).Await(token);
}

// ---- the list

void RewardsView::Describe(Fields<RewardsView>& f) {
  f("RewardViews", &RewardsView::RewardViews);
  f("_needSetupOnAwake", &RewardsView::_needSetupOnAwake);
}

void RewardsView::OnCreated() {
  if (_needSetupOnAwake) Setup();
}

// Runs its body once, either at creation or at the first Show. Places set afterwards with
// SetRewardItemViews are not sorted in, and a later SetSkuIdOverride doesn't change which kind a
// place is found under.
void RewardsView::Setup() {
  if (_isInitialized) return;
  for (auto& view : RewardViews) {
    if (!view->IsSkuIdOverride()) {
      _emptyRewardViews.push_back(view);
    } else if (!_rewardViewsWithOverride.emplace(view->SkuIdOverride(), view).second) {
      throw ArgumentError("Two places are reserved for " + ToText(view->SkuIdOverride()), "RewardViews");
    }
  }
  // DoSetup has to come before Reset: the collectable view reads the layout's height control in
  // the first and writes it back in the second. The other way round, the initial false would
  // overwrite the template's setting.
  DoSetup();
  Reset();
  _isInitialized = true;
}

void RewardsView::Reset() {
  for (auto& view : RewardViews) view->Reset();
}

RewardItemView* RewardsView::ReservedFor(SkuId sku) const {
  auto found = _rewardViewsWithOverride.find(sku);
  return found == _rewardViewsWithOverride.end() ? nullptr : found->second.Get();
}

Node* RewardsView::GetRewardTransformBySkuId(SkuId sku) const {
  auto* place = ReservedFor(sku);
  return place ? &place->Owner() : nullptr;
}

// A reserved place goes to its own kind; other rewards take the free places in turn. The count of
// free places starts anew with each call, so a second Show fills them from the first one again.
Task<> RewardsView::Show(RewardList rewards, CancellationToken token) {
  Setup();
  size_t next = 0;
  for (auto& reward : rewards) {
    if (reward->Kind == RewardSkuId::Undefined) continue;  // of a newer version: there is nothing to show
    auto sku = ToSkuIdSafe(reward->Kind);
    Link<RewardItemView> place = sku ? ReservedFor(*sku) : nullptr;
    // The place counts as used even if showing the reward then fails, so the next reward moves on
    // to the following one.
    if (!place && next < _emptyRewardViews.size()) place = _emptyRewardViews[next++];
    if (place) {
      // Waiting for each reward before the next makes the places fill in the order of the list.
      co_await ShowOne(reward, place, token);
    } else {
      GetLogger<RewardsView>()->Warning("There is no available item for SkuId " + ToText(reward->Kind) + " in " +
                                        Owner().Name());
    }
  }
}

Task<> RewardsView::ShowOne(Ref<IReward> reward, Link<RewardItemView> place, CancellationToken token) {
  try {
    // Thrown inside the try, so a missing converter is logged for each reward instead of ending
    // Show.
    if (!_rewardFormatConverter) throw InvalidOperation("The view has no format converter.");
    auto text = co_await _rewardFormatConverter->GetFormattedReward(reward, token);
    place->Init(reward, std::move(text));
  } catch (OperationCanceled&) {
    // Cancelling has to end the whole Show, so it must not be swallowed by the handler below.
    throw;
  } catch (...) {  // the others are shown all the same
    place->Reset();
    GetLogger<RewardsView>()->Error("Error showing " + ToText(reward->Kind), std::current_exception());
  }
}

// ---- collecting

void ButtonAnimationsCallbackView::Describe(Fields<ButtonAnimationsCallbackView>& f) {
  // OnClick compares against the same clip name, so a renamed clip has to be changed in both
  // places.
  f.Raises<&ButtonAnimationsCallbackView::OnScale1Reached>("OnScale1Reached", "collectBtn_idle", 0.5f);
}

void CollectableRewardsView::Describe(Fields<CollectableRewardsView>& f) {
  f.Base<RewardsView>();
  f("_takeRewardButton", &CollectableRewardsView::_takeRewardButton);
  f("_collectButtonAnimator", &CollectableRewardsView::_collectButtonAnimator).On("_takeRewardButton");
  f("_collectButtonAnimationsCallbackView", &CollectableRewardsView::_collectButtonAnimationsCallbackView)
      .On("_takeRewardButton");
  f("_rewardAudios", &CollectableRewardsView::_rewardAudios).Hidden();
  f("_verticalLayoutGroup", &CollectableRewardsView::_verticalLayoutGroup);
}

void CollectableRewardsView::DoSetup() {
  _clicks = _takeRewardButton->Clicked.Subscribe(this, [this] { OnClick(); });
  if (_verticalLayoutGroup) _shouldControlChildHeight = _verticalLayoutGroup->ControlsSize(Engine::Axis::Vertical);
}

void CollectableRewardsView::Reset() {
  RewardsView::Reset();
  // TakeRewards switches the height control off; this gives back the value that DoSetup read.
  if (_verticalLayoutGroup) _verticalLayoutGroup->SetControlsSize(Engine::Axis::Vertical, _shouldControlChildHeight);
}

void CollectableRewardsView::OnClick() {
  // Only the idle clip reports its scale, so in another state there is nothing to wait for and no
  // trigger is set.
  if (_collectButtonAnimator && _collectButtonAnimationsCallbackView &&
      _collectButtonAnimator->Current().Name == "collectBtn_idle") {
    // The button leaves from its own size, not from the middle of its breath.
    _scaleReached = _collectButtonAnimationsCallbackView->Scale1Reached.Subscribe(this, [this] {
      // Dropped at the first report, or each later one would set the trigger again.
      _scaleReached.Dispose();
      _collectButtonAnimator->SetTrigger("toEmpty");
    });
  }
  // Raised at once, without waiting for the button's animation.
  TakeRewardsButtonClicked();
}

// Flies the visible places one after another, so with the default times three rewards take about 3
// × 0.54 = 1.62 s.
Task<> CollectableRewardsView::TakeRewards(CancellationToken token) {
  size_t count = 0;
  // A copy, because the list of places could be replaced while an animation is awaited.
  auto places = RewardViews;
  for (auto& place : places) {
    if (!place->IsActive() || !place->IsCanFlyToCollect()) continue;
    co_await place->PlayCollectAnimation(_takeRewardButton->Owner().WorldPosition(), token);
    if (_collectButtonAnimator) _collectButtonAnimator->SetTrigger("pulse");
    // The count grows only with rewards that have flown. With two sounds, three rewards play the
    // first, the second and the first again.
    if (!_rewardAudios.empty()) _rewardAudios[count % _rewardAudios.size()]->Play(0);
    ++count;
  }
  // What is hidden now must not move the others.
  if (_verticalLayoutGroup) _verticalLayoutGroup->SetControlsSize(Engine::Axis::Vertical, false);
  // Hidden only after the last flight. Places that didn't fly are reset too if their flag asks for
  // it, and the height control stays off until the view's Reset.
  for (auto& place : places) {
    if (place->NeedResetAfterAnimation()) place->Reset();
  }
}

void CollectableRewardsView::SetInteractable(bool isInteractable) {
  _takeRewardButton->SetInteractable(isInteractable);
}

// Null both when no place is reserved for the kind and when the reserved place has no start point.
Node* CollectableRewardsView::GetParticlesStartPositionBySkuId(SkuId sku) const {
  auto* place = ReservedFor(sku);
  return place ? place->ParticlesStartPoint() : nullptr;
}

void RegisterRewardComponents() {
  Engine::RegisterComponents<RewardItemView, RewardsView, CollectableRewardsView, ButtonAnimationsCallbackView>();
}

}  // namespace Common
