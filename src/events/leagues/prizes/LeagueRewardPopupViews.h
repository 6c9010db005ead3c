#pragma once
#include "base/CompletionSource.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Features::MasterLeagues {

/// One of the three prizes to pick from.
class MasterLeagueRewardVariantView : public Common::ViewWithButtons {
 public:
  Event<> RewardClicked;

  /// Hidden, without an amount.
  void SetRewardSku(Common::SkuId sku);
  void SetRewardAmount(std::optional<std::int32_t> amount);
  /// Rises out of the chest, turned by the factor, and drops into its slot.
  Task<> PlayAppearAnimation(float delay, Engine::vec2 slot, int angleFactor, CancellationToken token);
  /// Its glow pulses until something else becomes of it.
  void LoopGlowAlpha();

  Task<> Select(CancellationToken token);
  Task<> Deselect(CancellationToken token);
  Task<> Hide(CancellationToken token);
  /// Moves the reward within the row of those that were picked before.
  Task<> MoveInRowTo(float x, CancellationToken token);
  /// The reward becomes small and moves into the row of selected ones.
  Task<> MoveRewardToSelected(float x, CancellationToken token);

  static void Describe(Fields<MasterLeagueRewardVariantView>& f);

 protected:
  void OnCreated() override { Bind(_button, RewardClicked); }

 private:
  Task<> FadeGlow(float alpha, CancellationToken token);

  Engine::Link<Engine::Text> _amountText;
  Engine::Link<Engine::Node> _amountTag;
  Engine::Link<Common::SkuGraphic> _skuGraphic;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Image> _glowImage;
  Engine::Link<Common::Audio> _appearAudio;
  Engine::Tween _glow;
  Engine::vec2 _startPosition{0, -376};
  float _glowFadeDuration = 0.15f, _glowFadeLoopDuration = 1, _selectedRewardsMoveDuration = 1;
  float _durationUp = 0.4f, _durationDown = 0.5f, _durationBounce = 0.2f;  // seconds; the drop includes the bounce
  float _aboveSlot = 90, _startZAngle = 90, _selectedRewardScale = 0.5f;
};

/// The player picks one of three for each kind of booster.
class MasterLeagueRewardPopupView : public Engine::Component {
 public:
  static constexpr int VariantsCountForReward = 3;
  static constexpr float DelayBeforePopupShow = 0.95f, DelayBetweenRewards = 0.25f, SelectedRewardsSpacing = 75;
  using Variant = MasterLeagueRewardVariantView;
  using Variants = std::vector<Engine::Link<Variant>>;

  /// The words of congratulation are seen.
  Event<> CongratsTextShown;

  /// Where the chest stands.
  Engine::Node& ModelHolder() const { return *_modelHolder; }

  Task<> ShowPopup(CancellationToken token);
  Task<> HidePopup(CancellationToken token);
  /// Three of the kind; those that are left from the last pick are used again.
  void PrepareRewards(Common::SkuId sku, const std::function<Variant&(Engine::Node& parent)>& make);
  Task<> PlayRewardsAppearAnimation(float delay, CancellationToken token);
  /// The first question has other words than the next ones.
  Task<> ShowChooseText(bool isFirst, CancellationToken token);
  /// The place of the variant that is pressed first.
  Task<size_t> WaitForPick(CancellationToken token);
  Task<> PlaySelectRewardAnimation(size_t picked, CancellationToken token);
  /// The picked one joins the row of the earlier ones, and the others go.
  Task<> MoveSelectedRewards(size_t picked, CancellationToken token);

  const Variants& RewardsList() const { return _rewardsList; }
  /// Called by the animation.
  void OnCongratsTextShown();
  static void Describe(Fields<MasterLeagueRewardPopupView>& f);

 private:
  struct Slot {
    Engine::vec2 PositionOffset{0};
    int AngleFactor = 0;
    static void Describe(Fields<Slot>& f);
  };

  Engine::Link<Engine::Animator> _popupAnimator;
  Engine::Link<Engine::Node> _rewardsRoot, _selectedRewardsContainer, _modelHolder;
  Engine::Link<Engine::Node> _chooseWinTextObject, _choosePrizeTextObject;
  std::vector<Slot> _rewardAnimationConfig;  // one for each of the three
  Engine::Link<Common::Audio> _pickPrizeAudio, _congratsAudio;
  Variants _rewardsList, _selectedRewardsList;
  CompletionSource<size_t> _picked;
  std::vector<Subscription> _clicks;
};

/// The credits of the monthly league.
class MonthlyLeagueRewardPopupView : public Common::ViewWithButtons {
 public:
  static constexpr float DelayBeforePopupShow = MasterLeagueRewardPopupView::DelayBeforePopupShow;
  Event<> CollectButtonClicked, CongratsTextShown, CongratsTextHidden;

  Engine::Node& ModelHolder() const { return *_modelHolder; }
  void SetCreditsAmount(std::int64_t amount);
  Task<> ShowPopup(CancellationToken token);
  Task<> HidePopup(CancellationToken token);

  // Called by the animation.
  void OnCongratsTextShown();
  void OnCongratsTextHidden() { CongratsTextHidden(); }
  static void Describe(Fields<MonthlyLeagueRewardPopupView>& f);

 protected:
  void OnCreated() override { Bind(_collectButton, CollectButtonClicked); }

 private:
  Engine::Link<Engine::Animator> _popupAnimator;
  Engine::Link<Engine::Button> _collectButton;
  Engine::Link<Engine::Node> _modelHolder;
  std::vector<Engine::Link<Engine::Text>> _creditsTextParts;
  Engine::Link<Common::Audio> _congratsAudio;
};

}  // namespace Features::MasterLeagues
