#pragma once
#include "common/scene/ViewWithButtons.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "map/level-start/api/PowerUps.h"
#include "presentation/components/Controls.h"
#include "presentation/localization/LocalizedText.h"

// The buttons of power-ups, and their panel in the level-start popup.

namespace Features::PowerUps {

using Engine::Link;

/// Shows the picture of a power-up in the image on its node.
class PowerUpIcon : public Engine::Component {
 public:
  /// A power-up without a picture leaves the image as it is.
  void Show(PowerUpsType type) const;
  static void Describe(Fields<PowerUpIcon>& f);

 private:
  std::map<PowerUpsType, Engine::Sprite> _sprites;
};

/// Tints what isn't available yet.
class ImageGroupColorChanger : public Engine::Component {
 public:
  void SetTinted(bool isTinted) const;
  static void Describe(Fields<ImageGroupColorChanger>& f);

 private:
  std::vector<Link<Engine::Image>> _images;
  Engine::vec4 _color{1};
};

class PowerUpViewBase : public Common::ViewWithButtons {
 public:
  PowerUpsType PowerUpType = PowerUpsType::Undefined;
  Event<PowerUpsType> PowerUpClickEvent;

  Engine::Button& PowerUpBtn() const { return *_powerUpBtn; }
  /// The badge with the count, or for none the mark that offers more.
  void SetAmountText(int count);
  static void Describe(Fields<PowerUpViewBase>& f);

 protected:
  void OnCreated() override;

  Link<Engine::Node> _powerUpGetMark, _powerUpAmountBadge;

 private:
  Link<Engine::Text> _powerUpAmountText;
  Link<Engine::Button> _powerUpBtn;
};

/// A button of the level-start popup.
class PowerUpView : public PowerUpViewBase {
 public:
  static constexpr float PowerUpDefaultAlpha = 1, PowerUpClosedAlpha = 0.5f;

  /// Also shows its picture and name.
  void SetPowerUp(PowerUpsType type);
  /// A selected power-up shows its check mark in place of its amount.
  void SetPowerUpAmountView(int count, bool isSelected);
  void InitRecommendationBadge(bool isRecommended) { _powerUpRecommendationBadge->SetActive(isRecommended); }
  /// A closed power-up is dimmed and can still be tapped.
  void InitAvailabilityPowerUpWithoutModes(bool isAvailable);
  /// A closed power-up is locked and takes no taps.
  void InitAvailabilityPowerUpWithModes(bool isAvailable);
  /// Called for a closed power-up, and for one whose tutorial is due.
  void HideMarks();
  static void Describe(Fields<PowerUpView>& f);

 private:
  Link<Engine::Node> _powerUpCheckMark, _powerUpRecommendationBadge, _powerUpLockIcon;
  Link<PowerUpIcon> _powerUpIcon;
  Link<Common::LocalizedText> _powerUpName;
  Link<Common::CanvasGroupInputLocker> _canvasGroupInputLocker;
  Link<Engine::CanvasGroup> _canvasGroupForUnavailablePowerUps;
  Link<ImageGroupColorChanger> _imageGroupColorChanger;
};

class LevelProposalPowerUpContainerView : public Engine::Component {
 public:
  /// While nobody listens, the info button turns the panel's own descriptions on and off.
  Event<> InfoButtonClickEvent;

  void InitPowerUps(const LevelProposalPowerUpsRequest& request);
  void SetActivePowerUpPanel(bool isEnabled) { Owner().SetActive(isEnabled); }
  /// The first button also for what is no power-up.
  PowerUpView& GetPowerUpView(PowerUpsType type) const;
  std::array<PowerUpView*, 3> CurrentLevelPowerUps() const;
  static void Describe(Fields<LevelProposalPowerUpContainerView>& f);

 protected:
  void OnCreated() override;

 private:
  void OnInfoClick();

  Link<PowerUpView> _firstPowerUpView, _windmillPowerUpView, _wildDropPowerUpView;
  Link<Engine::Button> _infoButton;
  Link<Engine::Animator> _infoAnimation;  // may be none
  bool _isShown = false;
  Subscription _infoClicks;
};

}  // namespace Features::PowerUps
