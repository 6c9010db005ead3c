/*
 * Checks the camera's conversions first against positions worked out by hand, then by going from
 * screen to scene and back in both projections, and last with a ray onto a plane. One camera node
 * serves throughout, so later parts start from the state that earlier ones left.
 */
#include "engine/graphics/Camera.h"

#include <doctest/doctest.h>

#include "engine/scene/Scene.h"

using namespace Engine;

TEST_CASE("cameras convert between scene and screen and back") {
  Scene scene;
  auto before = Screen::Size();
  Screen::SetSize({800, 400});
  auto& node = scene.Root().Add("camera");
  node.SetPosition({10, 20, -100});
  auto& camera = node.Add<Camera>();
  camera.SetOrthographicSize(50);
  // Size 50 is half the height: 100 units fill 400 pixels. The third number is the distance ahead
  // of the camera, from -100 to 0.
  CHECK(camera.WorldToScreen({10, 20, 0}) == vec3(400, 200, 100));
  CHECK(camera.WorldToScreen({60, 45, 0}) == vec3(600, 300, 100));  // 4 pixels a unit
  node.SetPosition({60, 45, -100});
  CHECK(camera.WorldToScreen({60, 45, 0}) == vec3(400, 200, 100));

  for (bool orthographic : {true, false}) {
    camera.SetOrthographic(orthographic);
    for (vec3 euler : {vec3(0), vec3(20, -30, 45)}) {
      node.SetEuler(euler);
      node.SetScale({3, 3, 3});  // changes nothing
      for (vec3 screen : {vec3(400, 200, 30), vec3(0, 0, 100), vec3(799, 10, 5)}) {
        vec3 back = camera.WorldToScreen(camera.ScreenToWorld(screen));
        CHECK(glm::distance(back, screen) < 0.05f);
      }
    }
  }
  // What lies under a finger on a plane that faces the camera.
  node.SetEuler({0, 0, 0});
  auto& plane = scene.Root().Add("plane");
  plane.SetPosition({0, 0, 50});
  vec3 point = plane.ToWorld({7, -3, 0});
  auto met = camera.ScreenRay(vec2(camera.WorldToScreen(point))).MeetPlaneOf(plane);
  REQUIRE(met);
  CHECK(glm::distance(*met, vec2(7, -3)) < 0.01f);
  Screen::SetSize(before);
}
