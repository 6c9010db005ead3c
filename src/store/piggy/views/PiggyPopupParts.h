#pragma once
#include "common/finance/RewardConversion.h"
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/SkuGraphics.h"

namespace Features::Piggy {

/// The savings and the time left.
class PiggyPopupProgressView : public Engine::Component {
 public:
  Task<> SetupActiveProgressLayout(bool isCapReached, std::int64_t currentSavings);
  void ToggleProgressElements(bool areActive);
  void SetCurrentSavings(std::int64_t currentSavings);
  /// The time counts milliseconds.
  void UpdateTimer(double timeLeft);
  /// The plate with the amount.
  Engine::Node& Savings() const { return *_titleObject; }
  void ShowMaxedOutIconIfNeeded() { _maxedOutIcon->SetActive(_isCapReached); }

  static void Describe(Fields<PiggyPopupProgressView>& f);

 private:
  void OnEnabled() override { _maxedOutIcon->SetActive(false); }

  Engine::Link<Engine::Node> _maxedOutIcon, _titleObject, _timerObject, _rewardObject;
  Engine::Link<Engine::Text> _savingsText, _timerText;
  std::string _daysLocalization;
  bool _isCapReached = false;
};

class PiggyPopupPurchaseButtonView : public Common::ViewWithButtons {
 public:
  Event<> ButtonClicked;

  void SetupButtonSprite(bool isActive) { _buttonImage->SetPicture(isActive ? _activeSprite : _inactiveSprite); }
  void SetupButtonText(std::string text) { _buttonText->Set(std::move(text)); }
  Task<> Show();
  Task<> Hide();

  static void Describe(Fields<PiggyPopupPurchaseButtonView>& f);

 private:
  void OnCreated() override { Bind(_button, ButtonClicked); }

  float _fadeDuration = 0.3f;
  Engine::Link<Engine::Node> _buttonObject;
  Engine::Link<Engine::CanvasGroup> _canvasGroup;
  Engine::Link<Engine::Button> _button;
  Engine::Link<Engine::Image> _buttonImage;
  Engine::Link<Engine::Text> _buttonText;
  Engine::Sprite _activeSprite, _inactiveSprite;
};

/// The picture of a promotion, which a skin brings.
class PiggyBannerView : public Engine::Component {
 public:
  /// False, and it stays hidden, while it has only its default picture.
  Task<bool> TryShow();

  static void Describe(Fields<PiggyBannerView>& f);

 private:
  float _bannerFadeDuration = 0.2f;
  Engine::Link<Engine::Image> _bannerImage;
  Engine::Link<Engine::CanvasGroup> _bannerCanvasGroup;
  Engine::Sprite _defaultBannerSprite;
};

class ExtraRewardElementView : public Engine::Component {
 public:
  bool IsDataSet() const { return _sku.has_value(); }
  void SetData(Common::SkuId sku, std::string text);
  Task<> Show(CancellationToken token);
  /// One that isn't shown keeps its data.
  Task<> Hide(CancellationToken token);

  static void Describe(Fields<ExtraRewardElementView>& f);

 private:
  Engine::Link<Common::Audio> _showAudio;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Common::SkuGraphic> _image;
  Engine::Link<Engine::Text> _text;
  std::optional<Common::SkuId> _sku;
};

/// The column of what a bought piggy brings besides its savings.
class PiggyExtraRewardsView : public Engine::Component {
 public:
  /// Rewards beyond the last place are not shown.
  void InitView(const Common::SkuAmounts& rewards);
  Task<> Show();
  /// The column itself stays.
  Task<> Hide();

  static void Describe(Fields<PiggyExtraRewardsView>& f);

 private:
  float _pillarFadeDuration = 0.2f, _delayBetweenShowElements = 0.2f, _delayBetweenHideElements = 0.1f;
  Engine::Link<Engine::CanvasGroup> _pillarCanvasGroup;
  std::vector<Engine::Link<ExtraRewardElementView>> _extraRewardElementViews;
  CancellationSource _showing;
};

}  // namespace Features::Piggy
