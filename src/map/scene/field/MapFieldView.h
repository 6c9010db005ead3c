#pragma once
#include "engine/graphics/Camera.h"

namespace Features::Map::Views {
namespace LevelStone {
class LevelStoneView;
}
namespace LuckyWheel {
class LuckyWheelView;
}
class MapCanvasScrollView;
class MapPlayerMarkerView;

/// What stands on the map's land: stones, wheels and the player's marker. It leads the map's camera.
class MapFieldView : public Engine::Component {
 public:
  static void Describe(Fields<MapFieldView>& f);

  Engine::Link<Engine::Node> Crops;  ///< the parent of stones and wheels
  Engine::Link<MapPlayerMarkerView> PlayerMarkerView;
  /// The camera has moved, or sees more or less: with the part of the world that it shows.
  Event<const Engine::Rect&> SightChanged;

  /// Shows the field. From now on the camera follows the scroll view and keeps the view's width on the screen.
  void Setup(Engine::vec2 viewSize, Engine::Camera& camera, MapCanvasScrollView& scrollView);
  void Teardown() { _subscriptions.clear(); }

  /// A wide screen shows more to the right; the map's left end stays at its edge.
  bool IsWideScreen() const;
  float GetOffset() const;
  float CameraPositionX() const { return _camera->Owner().Position().x; }
  const Engine::Rect& Sight() const { return _sight; }

  std::vector<LevelStone::LevelStoneView*> LevelStoneViews() const;
  void AddLuckyWheelView(int number, Engine::Link<LuckyWheel::LuckyWheelView> view) { _wheels[number] = view; }
  /// None for a number that no wheel has.
  Engine::Link<LuckyWheel::LuckyWheelView> GetLuckyWheelViewByNumber(int number) const;

 private:
  void UpdateCameraSettings();

  Engine::vec2 _viewSize{0};
  Engine::Rect _sight;
  Engine::Link<Engine::Camera> _camera;
  Engine::Link<MapCanvasScrollView> _scrollView;
  std::map<int, Engine::Link<LuckyWheel::LuckyWheelView>> _wheels;
  std::vector<Subscription> _subscriptions;
};

}  // namespace Features::Map::Views
