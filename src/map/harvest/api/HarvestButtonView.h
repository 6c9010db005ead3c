#pragma once
#include "base/Event.h"
#include "common/scene/ViewWithButtons.h"
#include "map/harvest/api/TurboHarvestView.h"

namespace Engine {
class CanvasGroup;
}  // namespace Engine

namespace Features::Harvest {

/// The basket in the corner of the map: a button while the harvest is ready, a countdown otherwise.
class HarvestButtonView : public Common::ViewWithButtons {
 public:
  enum class ButtonStyle { Normal, Gold };

  Event<> HarvestButtonClicked;
  Engine::Button& CurrentButton() const;
  Harvest::TurboHarvestView& TurboHarvestView() const { return *_turboHarvestView; }
  /// The parent of the fruits that spring from the basket; it lies behind that.
  Engine::Node& ParticlesRoot() const { return *_particlesRoot; }

  /// The time is in seconds, the daily bonus a share of 1.
  void SetupHarvestButton(bool isHarvestReady, ButtonStyle buttonStyle, double timeLeft, double harvestBonus);
  /// Minutes and seconds; whole hours aren't shown.
  void UpdateHarvestCountdown(double timeLeft);
  void SetButtonInteractable(bool isInteractable);
  static void Describe(Fields<HarvestButtonView>& f);

 protected:
  void OnCreated() override;

 private:
  void SetButtonStyle(ButtonStyle style);
  void SetBonusText(double harvestBonus);

  Engine::Link<Engine::Button> _normalHarvestButton, _goldHarvestButton;
  Engine::Link<Engine::CanvasGroup> _buttonCanvasGroup;
  Engine::Link<Engine::Node> _harvestNowRect, _nextHarvestRect, _harvestBonusTag, _particlesRoot;
  Engine::Link<Engine::Text> _harvestCountdownText, _harvestBonusText;
  Engine::Link<Harvest::TurboHarvestView> _turboHarvestView;
  ButtonStyle _currentStyle = ButtonStyle::Normal;
  int _lastSeconds = std::numeric_limits<int>::max();
};

/// The harvest button of the map that is shown; none on other screens. One for the application.
struct HarvestAreaViewModel : Object {
  Engine::Link<HarvestButtonView> Button;
};

}  // namespace Features::Harvest
