#pragma once
#include "map/level-start/costs/PlayerProgressNeeds.h"
#include "map/level-start/popup/InfoPopupController.h"
#include "map/level-start/power-ups/PowerUpCatalogue.h"
#include "map/level-start/power-ups/PowerUpViews.h"

// Explains the three power-ups that a level offers.

namespace Features::PowerUps {

class PowerUpsInfoView : public Engine::Component {
 public:
  /// Without texts the power-up is shown as locked.
  void Show(PowerUpsType type, const std::optional<PowerUpTexts>& texts);
  static void Describe(Fields<PowerUpsInfoView>& f);

 private:
  Link<PowerUpIcon> _powerUpIcon;
  Link<Engine::Node> _powerUpTitleBadge, _powerUpLockIcon;
  Link<Engine::Text> _powerUpTitleName, _powerUpInfoDescription;
  Link<ImageGroupColorChanger> _imageGroupColorChanger;
};

class PowerUpsInfoPopupView : public LevelProposal::InfoPopupView {
 public:
  static constexpr auto TemplateKey = "PowerUpsInfoPopup";

  PowerUpsInfoView& EntryOf(PowerUpsType type) const;
  static void Describe(Fields<PowerUpsInfoPopupView>& f);

 private:
  Link<PowerUpsInfoView> _firstInfoIcon, _windmillInfoIcon, _wildDropInfoIcon;
};

struct PowerUpsModeInfoRequest {
  Link<Engine::Node> TargetTransform;
  PowerUpsSet PowerUpsOnModePopup;
};

class PowerUpsModeInfoController : public LevelProposal::InfoPopupController<PowerUpsModeInfoRequest> {
 public:
  explicit PowerUpsModeInfoController(PlayerProgressNeeds progress) : _progress(std::move(progress)) {}

 protected:
  Task<> OnInitialize(PowerUpsModeInfoRequest request, CancellationToken token) override;

 private:
  PlayerProgressNeeds _progress;
};

}  // namespace Features::PowerUps
