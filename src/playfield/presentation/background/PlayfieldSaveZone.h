#pragma once
#include "engine/scene/Node.h"

namespace Features::Playfield::SaveZone {

/// Where the cards of a level may lie, by what else is on the screen. GG: with the meter of a Golden Glade.
enum class PolygonPointsSafeZone {
  ORIGINAL,
  ORIGINAL_GG,
  SNB,  ///< with the dog's treats on the left
  SNB_GG,
  EAST_SIDE_SCROLL,
  EAST_SIDE_SCROLL_GG,
  WEST_SIDE_SCROLL,
  WEST_SIDE_SCROLL_GG,
  LADDER,
  LADDER_GG,
};
/// The points lie one after another around the zone, in board units.
std::vector<glm::vec2> PolygonOf(PolygonPointsSafeZone zone);
/// Corners of the triangles that fill a polygon without crossings, as places in it.
std::vector<int> Triangulate(const std::vector<glm::vec2>& polygon);

/// Shows designers a zone: add it to a node of the board that has a MeshRenderer.
class PlayfieldSaveZone : public Engine::Component {
 public:
  PolygonPointsSafeZone CurrentSafeZone{};
  void DrawSafeZone();
  static void Describe(Fields<PlayfieldSaveZone>& f);

 protected:
  void OnEnabled() override { DrawSafeZone(); }
  void OnUpdate() override;

 private:
  PolygonPointsSafeZone _currentDrawedSafeZone{};
};

}  // namespace Features::Playfield::SaveZone
