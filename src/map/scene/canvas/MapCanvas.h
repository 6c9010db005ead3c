#pragma once
#include "base/Event.h"
#include "engine/scene/Node.h"

namespace Engine {
class Button;
class Camera;
}  // namespace Engine
namespace Common {
class BadgeAlignersView;
class CreditsMeterView;
}  // namespace Common

namespace Features::Map::Views {
namespace LevelStone {
class LevelStoneView;
}
class MapArrowContainerView;
class MapCanvasScrollView;
class MapOutOfScreenPlayerMarkerContainerView;

/// The user interface in front of the map. Popups are placed below its node. While a map is shown, the container gives
/// this, MapFieldView, MapViewHolder and MapViewData to the classes that take them.
class MapCanvas : public Engine::Component {
 public:
  using NodeLink = Engine::Link<Engine::Node>;
  static void Describe(Fields<MapCanvas>& f);

  Event<> CreditsClicked, OnMenuClick;
  /// Raised by the buttons that other features put on the canvas.
  Event<> OnHarvestClick, OnMapFacebookButtonClick, OnMapSignInWithAppleButtonClick;

  Engine::Link<MapCanvasScrollView> ScrollView;
  Engine::Link<MapArrowContainerView> Arrows;
  Engine::Link<MapOutOfScreenPlayerMarkerContainerView> OutOfScreenMarkers;
  Engine::Link<Common::CreditsMeterView> CreditsMeter;
  Engine::Link<Common::BadgeAlignersView> BadgeAligners;

  // Empty nodes for the views of other features.
  NodeLink GemsMeterRoot, DecoCurrencyMeterRoot, SocialButtonsRoot, MissionsProgressContainer;
  NodeLink HarvestArea;  ///< the middle of the harvest's button; hidden until the player can harvest
  NodeLink HarvestCreditsRoot, HarvestLeftParticlesRoot, HarvestRightParticlesRoot, DoubleHarvestParticlesRoot;

  /// The first stone that carries the harvest marker of a crop still to unlock; may be none.
  Engine::Link<LevelStone::LevelStoneView> FirstLevelStoneWithHarvest;

  Engine::Camera* UICamera() const;
  void SetUICamera(Engine::Camera& uiCamera);

  // In units of the canvas, which is 2048 wide, or 1152 high on a wide screen.
  float ScreenWidth() const { return _screenSize.x; }
  float ScreenHalfWidth() const { return _screenSize.x / 2; }
  float ScreenHeight() const { return _screenSize.y; }
  float ReferenceHalfWidth() const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _subscriptions.clear(); }

 private:
  void SetScaleMatchMode();

  Engine::Link<Engine::Button> _menuButton;
  Engine::vec2 _screenSize{0};
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Map::Views
