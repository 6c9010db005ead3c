#pragma once
#include "common/finance/RewardFormats.h"
#include "engine/motion/Tween.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Engine {
class Animator;
class Button;
class Text;
class VerticalLayoutGroup;
}  // namespace Engine

namespace Common {
class Audio;

/// A place for one reward: its icon and its amount.
class RewardItemView : public Engine::Component {
 public:
  /// How the icon grows, shrinks and flies away when it is collected. Times in seconds.
  struct AnimConfig {
    Engine::vec3 Image1StepScale{1.5f, 1.5f, 1}, Image2StepScale{0.4f, 0.4f, 1}, Image3StepScale{0, 0, 1};
    float Image1StepScaleTime = 0.23f;  ///< also how long the rest waits
    float Image2StepScaleTime = 0.3f, Image3StepScaleTime = 0.01f, ImagePositionTime = 0.3f;
    Engine::vec3 ImageRotation{0, 0, 45};
    float ImageRotationTime = 0.3f, TextColorTime = 0.3f;
    Engine::vec4 ColorHidden{1, 1, 1, 0}, TextColor{1};
    static void Describe(Fields<AnimConfig>& f);
  };

  void Init(Ref<IReward> reward, std::string count);
  void Reset();
  Task<> PlayCollectAnimation(Engine::vec3 target, CancellationToken token);

  RewardGraphicBase* RewardGraphic() const { return _skuGraphic.Get(); }
  const Ref<IReward>& Reward() const { return _reward; }
  bool IsActive() const { return Owner().IsActive(); }
  bool IsSkuIdOverride() const { return _isSkuIdOverride; }  ///< reserved for one kind
  SkuId SkuIdOverride() const { return _skuIdOverride; }
  void SetSkuIdOverride(SkuId sku) { _skuIdOverride = sku; }
  bool IsCanFlyToCollect() const { return _isCanFlyToCollect; }
  bool NeedResetAfterAnimation() const { return _needResetAfterAnimation; }
  Engine::Node* ParticlesStartPoint() const { return _particlesStartPoint.Get(); }
  Engine::Text& Text() const { return *_countText; }
  void SetIsParentActive(bool isActive);
  void SetEnableText(bool isEnabled);
  static void Describe(Fields<RewardItemView>& f);

 private:
  Task<> Scale(CancellationToken token);

  AnimConfig _animConfig;
  bool _isSkuIdOverride = false;
  SkuId _skuIdOverride = SkuId::Credits;
  bool _needResetAfterAnimation = true, _shouldDisableParentOnReset = false, _isCanFlyToCollect = true;
  Engine::Link<Engine::Node> _parent;  // shown and hidden with it, when the flag says so
  Engine::Link<Engine::Text> _countText;
  Engine::Link<RewardGraphicBase> _skuGraphic;  // may be missing
  Engine::Link<Engine::Node> _particlesStartPoint;
  Ref<IReward> _reward;
};

/// Shows rewards in the places that its template has for them, in the order in which they are given.
class RewardsView : public Engine::Component {
 public:
  /// Once; before it, the places can be replaced.
  void Setup();
  void SetRewardFormatConverter(Ref<IRewardFormatConverterFacade> converter) {
    _rewardFormatConverter = std::move(converter);
  }
  void SetRewardItemViews(std::vector<Engine::Link<RewardItemView>> views) { RewardViews = std::move(views); }
  const std::vector<Engine::Link<RewardItemView>>& RewardItemViews() const { return RewardViews; }

  /// Ends when all are there. What was shown before stays: Reset hides it.
  Task<> Show(RewardList rewards, CancellationToken token);
  virtual void Reset();
  /// The place reserved for the kind; none when there is none.
  Engine::Node* GetRewardTransformBySkuId(SkuId sku) const;
  static void Describe(Fields<RewardsView>& f);

 protected:
  void OnCreated() override;
  virtual void DoSetup() {}
  RewardItemView* ReservedFor(SkuId sku) const;
  std::vector<Engine::Link<RewardItemView>> RewardViews;

 private:
  Task<> ShowOne(Ref<IReward> reward, Engine::Link<RewardItemView> place, CancellationToken token);
  bool _needSetupOnAwake = true, _isInitialized = false;
  std::map<SkuId, Engine::Link<RewardItemView>> _rewardViewsWithOverride;
  std::vector<Engine::Link<RewardItemView>> _emptyRewardViews;
  Ref<IRewardFormatConverterFacade> _rewardFormatConverter;
};

/// Hears from the collect button's animation that it has its own size again.
class ButtonAnimationsCallbackView : public Engine::Component {
 public:
  Event<> Scale1Reached;
  void OnScale1Reached() { Scale1Reached(); }
  static void Describe(Fields<ButtonAnimationsCallbackView>& f);
};

/// Has a button, to which the rewards fly one after another.
class CollectableRewardsView : public RewardsView {
 public:
  Event<> TakeRewardsButtonClicked;
  Task<> TakeRewards(CancellationToken token);
  void SetInteractable(bool isInteractable);
  /// The start of the particles, at the place reserved for the kind.
  Engine::Node* GetParticlesStartPositionBySkuId(SkuId sku) const;
  void Reset() override;
  static void Describe(Fields<CollectableRewardsView>& f);

 protected:
  void DoSetup() override;

 private:
  void OnClick();
  Engine::Link<Engine::Button> _takeRewardButton;
  Engine::Link<Engine::Animator> _collectButtonAnimator;
  Engine::Link<ButtonAnimationsCallbackView> _collectButtonAnimationsCallbackView;
  std::vector<Engine::Link<Audio>> _rewardAudios;  // in turn
  Engine::Link<Engine::VerticalLayoutGroup> _verticalLayoutGroup;
  bool _shouldControlChildHeight = false;
  Subscription _clicks, _scaleReached;
};

void RegisterRewardComponents();

}  // namespace Common
