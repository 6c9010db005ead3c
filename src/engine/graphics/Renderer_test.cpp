#include "engine/graphics/Renderer.h"

#include <glm/gtc/constants.hpp>

#include "engine/graphics/PictureTest.h"
#include "engine/graphics/SpriteRenderer.h"

using namespace Engine;

namespace {
/// A round sprite with a border and a see-through corner.
Sprite Disc(int side, vec4 color) {
  auto image = std::make_shared<ImageData>();
  auto pixels = std::make_shared<std::vector<std::uint8_t>>(size_t(side) * side * 4);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      float distance = glm::distance(vec2(x + 0.5f, y + 0.5f), vec2(float(side) / 2));
      float alpha = glm::clamp(float(side) / 2 - distance, 0.f, 1.f);
      vec4 mixed = (distance > float(side) / 2 - 6 ? vec4(0.25f, 0.15f, 0.2f, 1) : color) * alpha * 255.f;
      for (int c = 0; c < 4; ++c) (*pixels)[(size_t(y) * side + x) * 4 + c] = std::uint8_t(mixed[c]);
    }
  }
  image->Pages.push_back({side, side, *pixels, pixels});
  SpriteInfo info;
  info.Rect = {0, 0, side, side};
  info.Width = info.Height = side;
  info.Border = {float(side) / 3, float(side) / 3, float(side) / 3, float(side) / 3};
  image->Sprites.push_back(info);
  return {image, &image->Sprites[0]};
}
}  // namespace

TEST_CASE("sprites are drawn by layer and order, groups as one") {
  PictureTest test({480, 240});
  auto sprite = Disc(100, {0.9f, 0.4f, 0.3f, 1});
  auto add = [&](Node& parent, vec2 at, vec4 color, int order) -> SpriteRenderer& {
    auto& node = parent.Add("sprite");
    node.SetPosition(vec3(at, 0));
    auto& renderer = node.Add<SpriteRenderer>();
    renderer.SetPicture(sprite);
    renderer.SetColor(color);
    renderer.SetOrder(order);
    return renderer;
  };
  add(test.Scene.Root(), {-170, 20}, {1, 1, 1, 1}, 2);
  add(test.Scene.Root(), {-130, -20}, {0.5f, 0.8f, 1, 1}, 1);
  add(test.Scene.Root(), {-90, 20}, {1, 1, 0.5f, 0.5f}, 3);
  auto& group = test.Scene.Root().Add("group");
  group.Add<SortingGroup>().SetOrder(0);
  add(group, {50, 20}, {1, 1, 1, 1}, 30000);
  add(group, {90, -20}, {0.5f, 0.8f, 1, 1}, -1);
  add(test.Scene.Root(), {130, 20}, {0.5f, 1, 0.5f, 1}, 1);
  test.Check("sprites");
  CHECK(test.Drawing().Last().Calls == 1);
}
