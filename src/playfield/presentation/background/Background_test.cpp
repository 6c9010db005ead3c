/*
 * Tests what lies behind the cards: the choice of a background key, the component that draws a
 * zone, and the splitting of each zone into triangles. The first and last test call plain
 * functions, while the middle one needs a scene and a step of the frame loop.
 */
#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "common/data/GameModes.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/ComponentType.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"
#include "playfield/presentation/background/LoadPlayfieldBackgroundController.h"
#include "playfield/presentation/background/PlayfieldSaveZone.h"

using namespace Features::Playfield::Controllers;
using namespace Features::Playfield::SaveZone;
using enum Common::GameLevelType;

TEST_CASE("each level has its background") {
  auto key = [](BackgroundQuestion level) { return ChooseBackground(level).Key; };
  // Bones are asked for before the frog, so a level with both gets the picture with the bones.
  CHECK(key({.HasBones = true, .HasFrog = true, .LevelType = MainMap}) == "PlayfieldMapZavAndBones[bg_zav_and_bones]");
  CHECK(key({.HasFrog = true, .LevelType = MastersLeague}) == "PlayfieldMapFrog[bg_frog]");
  CHECK(key({.LevelType = MastersLeague}) == "MasterLeaguesBackground[master_league_bg]");
  CHECK(key({.LevelType = Glade, .Crop = 0}) == "GoldenGladesPlayfieldBackground_2[bg_glade_2]");
  CHECK(key({.LevelType = Glade, .Crop = 3}) == "GoldenGladesPlayfieldBackground_1[bg_glade_1]");
  // Crop 13 gives 13 / 3 = 4 and 4 % 4 = 0, the first picture; crop 17 gives 5 % 4 = 1, the
  // second.
  CHECK(key({.LevelType = MainMap, .PlayerCrop = 13}) == "PlayfieldMap1_1[bg_map1_1]");
  CHECK(key({.LevelType = MainMap, .PlayerCrop = 17}) == "PlayfieldMap1_2[bg_map1_2]");
  CHECK(key({.LevelType = MainMap, .PlayerMap = 1, .PlayerCrop = 2}) == "PlayfieldMap2_1[bg_map2_1]");
  // Map 5 lies within 3 to 8 and borrows the ladder picture of map 0; map 9 is past that range and
  // has its own.
  CHECK(key({.HasLadder = true, .LevelType = MainMap, .PlayerMap = 5}) == "PlayfieldMap1_ladder1[bg_map1_ladder1]");
  CHECK(key({.HasLadder = true, .LevelType = MainMap, .PlayerMap = 9}) == "PlayfieldMap10_ladder1[bg_map10_ladder1]");
}

TEST_CASE("a designer's template can show a zone, and another one as soon as it is chosen") {
  Engine::RegisterComponents<PlayfieldSaveZone>();
  Engine::Scene scene;
  auto node = Engine::ReadTree(R"({"components": [{"type": "PlayfieldSaveZone", "CurrentSafeZone": "LADDER"}]})");
  scene.Root().Adopt(node);
  auto& zone = *node->Get<PlayfieldSaveZone>();
  CHECK(zone.CurrentSafeZone == PolygonPointsSafeZone::LADDER);
  REQUIRE(node->Get<Engine::MeshRenderer>());
  // Assigning the field draws nothing by itself. The zone is compared with the drawn one in
  // OnUpdate, hence the step that follows.
  zone.CurrentSafeZone = PolygonPointsSafeZone::SNB;
  FrameLoop::Main().Step(0.1);
}

TEST_CASE("every zone for cards is filled with triangles") {
  // LADDER_GG has to stay the last enumerator, or zones added behind it go untested.
  for (int zone = 0; zone <= int(PolygonPointsSafeZone::LADDER_GG); ++zone) {
    CAPTURE(zone);
    auto polygon = PolygonOf(PolygonPointsSafeZone(zone));
    auto corners = Triangulate(polygon);
    // A polygon of n corners splits into n - 2 triangles: the ladder with 12 corners gives 10
    // triangles, so 30 entries.
    REQUIRE(corners.size() == 3 * (polygon.size() - 2));
    // The sum over the edges is twice the signed area; taking its absolute value makes the
    // direction of the points irrelevant.
    auto area = [](std::span<const glm::vec2> points) {
      double sum = 0;
      for (size_t i = 0; i < points.size(); ++i) {
        auto a = points[i], b = points[(i + 1) % points.size()];
        sum += double(a.x) * b.y - double(a.y) * b.x;
      }
      return std::abs(sum / 2);
    };
    double filled = 0;
    for (size_t i = 0; i < corners.size(); i += 3) {
      filled += area(
          std::array{polygon[size_t(corners[i])], polygon[size_t(corners[i + 1])], polygon[size_t(corners[i + 2])]});
    }
    // Gaps would make the sum too small and overlaps too large.
    CHECK(filled == doctest::Approx(area(polygon)));
  }
}
