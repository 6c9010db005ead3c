#pragma once
#include "common/scene/ViewWithButtons.h"
#include "farm/crop-master/mini-game/CropMasterMiniGamePrizeView.h"
#include "farm/crop-master/popups/PicksTextView.h"
#include "presentation/finance/CreditsMeterView.h"

namespace Features::CropMaster {

/// The plot with its fifteen places, and the crate beside it.
class CropMasterMiniGameView : public Engine::Component {
 public:
  Event<int> PrizeClicked;  ///< the place

  const std::vector<Engine::Link<CropMasterMiniGamePrizeView>>& Prizes() const { return _prizes; }
  const Engine::Node& Crate() const;
  void SetCrateType(CrateType crate);
  void SetFruitImage(const Engine::Sprite& fruit);
  void SetBackground(const Engine::Sprite& background) { _background->SetPicture(background); }
  /// Plays where the reward was picked.
  Task<> PickAnimation(MiniGameReward reward, CancellationToken token);
  static void Describe(Fields<CropMasterMiniGameView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Node> NextFruitAnimationTarget();

  std::vector<Engine::Link<CropMasterMiniGamePrizeView>> _prizes;
  std::vector<Engine::Link<Engine::Node>> _fruitAnimationTargets;  // places in the crate; further fruits share the last
  Engine::Link<Engine::Image> _background, _front, _side, _back;
  std::vector<Engine::Sprite> _frontSkins, _sideSkins, _backSkins;  // by CrateType
  size_t _nextTarget = 0;
  std::vector<Subscription> _clicks;
};

/// A button that comes and goes.
class MiniGameButtonView : public Common::ViewWithButtons {
 public:
  Event<> Clicked;
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  static void Describe(Fields<MiniGameButtonView>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _button;
};

/// Lies in front of the plot, with the picks left, the credits and the buttons.
class CropMasterMiniGameUIView : public Engine::Component {
 public:
  Common::CreditsMeterView& CreditsMeter() const { return *_creditsMeter; }
  MiniGameButtonView& CollectButton() const { return *_collectButton; }
  MiniGameButtonView& VideoAdsButton() const { return *_videoAdsButton; }
  Task<> SetPicksLeft(int picksLeft);
  void PlayPicksChangedAnimation() { _picksAnimator->SetTrigger("Changed"); }
  Task<> ShowIntro(CancellationToken token);
  Task<> ShowOutro(CancellationToken token);
  static void Describe(Fields<CropMasterMiniGameUIView>& f);

 private:
  Engine::Link<Engine::Animator> _animator, _picksAnimator;
  Engine::Link<PicksTextView> _picksTextView;
  Engine::Link<MiniGameButtonView> _collectButton, _videoAdsButton;
  Engine::Link<Common::CreditsMeterView> _creditsMeter;
};

}  // namespace Features::CropMaster
