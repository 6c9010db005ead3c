/*
 * Builds small scenes around a computed disc and judges how they are painted. Some tests hand the
 * picture to Check under a name, others read the renderer's counters or compare pixels. What Last
 * tells belongs to the latest picture alone, so a Take has to come between a change and the
 * reading of its numbers. The scenes share one disc for their sprites where they can, because a
 * common picture is what lets sprites go into one call.
 */
#include "engine/graphics/Renderer.h"

#include "base/Random.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PictureTest.h"
#include "engine/graphics/ScreenCover.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Visibility.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

using namespace Engine;

namespace {
/// A round sprite with a border and a see-through corner.
Sprite Disc(int side, vec4 color) {
  auto image = std::make_shared<ImageData>();
  auto pixels = std::make_shared<std::vector<std::uint8_t>>(size_t(side) * side * 4);
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      float distance = glm::distance(vec2(x + 0.5f, y + 0.5f), vec2(float(side) / 2));
      // Full inside and falling to 0 over the outermost pixel, which makes the edge soft. With
      // side 100 a pixel 49.5 from the centre gets 0.5, one 50 or more away gets 0.
      float alpha = glm::clamp(float(side) / 2 - distance, 0.f, 1.f);
      // The dark ring begins 6 pixels inside the edge: with side 100 it is 0 up to a distance of
      // 44 and full from 45 on.
      float line = glm::clamp(distance - float(side) / 2 + 6, 0.f, 1.f);
      // The colour is multiplied by alpha as well, so see-through pixels are 0 in all four
      // channels.
      vec4 mixed = glm::mix(color, vec4(0.25f, 0.15f, 0.2f, 1), line) * alpha * 255.f;
      for (int c = 0; c < 4; ++c) (*pixels)[(size_t(y) * side + x) * 4 + c] = std::uint8_t(mixed[c]);
    }
  }
  // The page gets a view of the bytes and also their owner, which keeps them alive after this
  // function has ended.
  image->Pages.push_back({side, side, *pixels, pixels});
  SpriteInfo info;
  info.Rect = {0, 0, side, side};
  info.Width = info.Height = side;
  info.Border = {float(side) / 3, float(side) / 3, float(side) / 3, float(side) / 3};
  image->Sprites.push_back(info);
  // The sprite points into the vector, so nothing may be added to Sprites from here on.
  return {image, &image->Sprites[0]};
}
}  // namespace

namespace {
struct SpriteTest : PictureTest {
  explicit SpriteTest(vec2 size = {640, 480}) : PictureTest(size) { Drawing().DrawsEachFrame = true; }
  Sprite Round = Disc(100, {0.9f, 0.4f, 0.3f, 1});

  // Each sprite gets a node of its own, so a test can move, turn or mask it through Owner and hang
  // others below it.
  SpriteRenderer& Add(Node& parent, vec2 at, vec4 color, int order = 0) {
    auto& node = parent.Add("sprite");
    node.SetPosition(vec3(at, 0));
    auto& renderer = node.Add<SpriteRenderer>();
    renderer.SetPicture(Round);
    renderer.SetColor(color);
    renderer.SetOrder(order);
    return renderer;
  }
};
constexpr vec4 kWhite{1, 1, 1, 1}, kBlue{0.5f, 0.8f, 1, 1};
}  // namespace

TEST_CASE("sprites are drawn by layer and order, groups as one") {
  SpriteTest test({480, 240});
  auto& root = test.Scene.Root();
  test.Add(root, {-170, 20}, kWhite, 2);
  test.Add(root, {-130, -20}, kBlue, 1);
  test.Add(root, {-90, 20}, {1, 1, 0.5f, 0.5f}, 3);
  auto& group = root.Add("group");
  // Inside the group orders count only among its members. As a whole it has order 0 and lies below
  // the rest: the green sprite with order 1 covers its member with 30000.
  group.Add<SortingGroup>().SetOrder(0);
  test.Add(group, {50, 20}, kWhite, 30000);
  test.Add(group, {90, -20}, kBlue, -1);
  test.Add(root, {130, 20}, {0.5f, 1, 0.5f, 1}, 1);
  test.Check("sprites");
  // Sorting must not split the work: all six sprites use the same picture and differ only in
  // colour and place.
  CHECK(test.Drawing().Last().Calls == 1);
}

TEST_CASE("masks cut what is below them, also one inside another") {
  SpriteTest test({720, 240});
  auto add = [&](Node& parent, vec2 at, vec2 size) -> Node& {
    auto& node = parent.Add("mask");
    node.SetPosition(vec3(at, 0));
    node.SetSize(size);
    return node;
  };
  // Two discs 100 wide, 30 off the centre each way, stick out of a mask of 100 by 100, so there is
  // something to cut on every side.
  auto fill = [&](Node& parent) {
    test.Add(parent, {-30, 30}, kWhite);
    test.Add(parent, {30, -30}, kBlue);
  };
  auto& upright = add(test.Scene.Root(), {-280, 0}, {100, 100});
  upright.Add<RectMask>();
  fill(upright);

  auto& turned = add(test.Scene.Root(), {-100, 0}, {100, 100});
  // Turned, the cut no longer runs along the pixel rows, unlike that of the upright mask before.
  turned.SetEuler({0, 0, 30});
  turned.Add<RectMask>();
  fill(turned);

  auto& round = test.Add(test.Scene.Root(), {80, 0}, {1, 1, 1, 0.6f}).Owner();
  round.Add<Mask>();
  fill(round);

  auto& outer = test.Add(test.Scene.Root(), {260, 0}, kWhite).Owner();
  // The outer shape cuts without being seen itself. What lies in the inner mask has to pass both
  // cuts and is faded to half by the group.
  outer.Add<Mask>().SetShowsGraphic(false);
  auto& inner = add(outer, {0, 25}, {200, 50});
  inner.Add<RectMask>();
  inner.Add<CanvasGroup>().SetAlpha(0.5f);
  fill(inner);
  test.Check("masks");
}

TEST_CASE("a card turns in perspective") {
  SpriteTest test({900, 300});
  test.View->SetOrthographic(false);
  test.View->SetFieldOfView(16.7f);  // one unit a pixel at the distance of 1,000 and z = 0
  for (int i = 0; i < 7; ++i) {
    auto& card = test.Add(test.Scene.Root(), {(i - 3) * 125, 0}, kWhite);
    card.SetDrawMode(SpriteRenderer::Mode::Sliced);
    card.SetSize({110, 180});
    // The turn goes from 0 to 180 degrees in steps of 30: the fourth card stands edge-on at 90,
    // and those after it show their back.
    card.Owner().SetEuler({0, i * 30, i == 6 ? 10 : 0});
    // The camera is 1,000 away from z = 0, so this card is 750 away and looks 1000 / 750, about
    // 1.33 times, as large.
    if (i == 6) card.Owner().SetPosition({280, 0, -250});  // nearer
  }
  test.Check("perspective");
}

TEST_CASE("shaders of their own, values for each graphic, textures that are drawn into") {
  SpriteTest test({600, 240});
  // Uses uv1, which the sprites below fill with their corners. Multiplying the stripe's colour by
  // the picture's alpha keeps it within the disc and its soft edge.
  Shaders::Add("Test/Stripes", R"(
    uniform vec4 _Color;
    uniform float _Width;
    void main() {
      vec4 picture = Common();
#ifdef MIRRORED
      float across = uv1.x - uv1.y;
#else
      float across = uv1.x + uv1.y;
#endif
      float stripe = step(0.5, fract(across * _Width));
      result = mix(picture, vec4(_Color.rgb, 1.0) * picture.a, stripe * _Color.a);
    })");
  auto stripes = std::make_shared<Material>("Test/Stripes");
  stripes->Values.Set(PropertyId("_Color"), {0.2f, 0.5f, 0.3f, 1});
  stripes->Values.Set(PropertyId("_Width"), 4.f);
  for (int i = 0; i < 2; ++i) {
    auto& sprite = test.Add(test.Scene.Root(), {-230 + i * 110, 0}, kWhite);
    sprite.SetMaterial(stripes);
    if (i) {
      // The graphic's own value stands in front of the material's 4. The sum or difference of uv1
      // spans 2 over the sprite, so there are 8 stripes with 4 and 20 with 10.
      sprite.Properties().Set(PropertyId("_Width"), 10.f);
      // The keyword is set on a copy, because the first sprite still uses the material without it.
      auto mirrored = std::make_shared<Material>(*stripes);
      mirrored->SetKeyword("MIRRORED", true);
      sprite.SetMaterial(mirrored);
    }
    // One entry for each corner of the sprite's quad, in the order of its vertices.
    for (vec2 at : {vec2(0, 0), vec2(1, 0), vec2(1, 1), vec2(0, 1)}) sprite.Mesh().Uv1.emplace_back(at, 0, 0);
  }
  // These two stay in one call with what has no material.
  auto& tinted = test.Add(test.Scene.Root(), {0, 0}, kWhite);
  tinted.Properties().Set(PropertyId("_Color"), {0.5f, 1, 1, 0.7f});
  test.Add(test.Scene.Root(), {60, 0}, kWhite).SetMaterial(std::make_shared<Material>("", Blend::Add));

  auto small = std::make_shared<RenderTexture>(ivec2(50, 50));
  MeshBuilder shape;
  shape.Plain({{-0.5f, -0.5f}, {0.5f, 0}}, Pack({0.2f, 0.3f, 0.8f, 1}));
  // This paints at once, so the texture is filled before a sprite shows it.
  test.Drawing().DrawInto(*small, {1, 1, 1, 0.5f}, [&](Painter& painter) { painter.Paint(shape, mat4(1)); });
  // 50 pixels shown at 100 units make 0.5 pixels per unit, so the sprite is as large as the discs.
  test.Add(test.Scene.Root(), {200, 0}, kWhite).SetPicture(Sprite::Of(small, {100, 100}));
  test.Check("materials");
}

TEST_CASE("a still scene is not drawn again") {
  SpriteTest test;
  auto& sprite = test.Add(test.Scene.Root(), {0, 0}, kWhite);
  test.Take();
  int pictures = test.Drawing().Pictures();
  test.Take(1);
  CHECK(test.Drawing().Pictures() == pictures);
  // A single unit is enough to make the scene count as changed, and it must cost exactly one more
  // picture.
  sprite.Owner().SetPosition({1, 0, 0});
  test.Take();
  CHECK(test.Drawing().Pictures() == pictures + 1);
}

TEST_CASE("painting only what has changed gives the whole picture") {
  SpriteTest test;
  // The fixed seed repeats the same run each time, so a step that failed can be reached again.
  Random random(1);
  auto place = [&] { return vec2(random.Next(-320, 320), random.Next(-240, 240)); };
  auto material = std::make_shared<Material>("Sprites/Half");
  material->Values.Set(PropertyId("_Kept"), vec4(1, 0, 0, 0));
  std::vector<Node*> nodes;
  for (int i = 0; i < 60; ++i) {
    // Every third sprite hangs on the root, the others on an earlier one, so that moving a node
    // also moves what is below it. For i = 0 the root is chosen, so the empty list is never asked.
    auto& parent = i % 3 ? *nodes[size_t(random.Next(0, i))] : test.Scene.Root();
    // Offsets add up along the chain of parents. A quarter of the range keeps the deeper ones from
    // drifting far out of the picture.
    auto& sprite = test.Add(parent, place() / 4.f, i % 4 ? kWhite : kBlue, i % 5);
    if (i % 7 == 0) sprite.SetMaterial(std::make_shared<Material>("", Blend::Add));
    // Six sprites share this one material, so a change of its value has to repaint all of them
    // though no node was touched.
    if (i % 11 == 0) sprite.SetMaterial(material);
    nodes.push_back(&sprite.Owner());
  }
  auto& canvas = test.Scene.Root().Add("Canvas").Add<Canvas>();
  for (int i = 0; i < 6; ++i) {
    auto& image = canvas.Owner().Add("image").Add<Image>();
    image.SetPicture(test.Round);
    image.Owner().SetSize({150, 90});
    // Every other image cuts its inner one, so changes of a mask have to repaint what it cuts as
    // well.
    if (i % 2 == 0) image.Owner().Add<Mask>();
    auto& inner = image.Owner().Add("inner").Add<Image>();
    inner.Owner().SetSize({100, 100});
    nodes.insert(nodes.end(), {&image.Owner(), &inner.Owner()});
  }
  std::vector<Node*> restless;
  for (int step = 0; step < 240; ++step) {
    CAPTURE(step);
    if (step % 60 == 0) {  // some move for a while, above and below others that stand still
      restless.clear();
      for (int i = 0; i < 4; ++i) restless.push_back(nodes[size_t(random.Next(0, int(nodes.size())))]);
    }
    // The angle differs from the one before at every step, also where it falls from 6 back to 0.
    for (auto* node : restless) node->SetEuler({0, 0, float(step % 7)});
    // Only each 15th step brings further changes, at most three. In between nothing but the
    // restless ones move, and the rest has to be kept from picture to picture.
    for (int i = step % 15 == 0 ? random.Next(0, 4) : 0; i--;) {
      auto& node = *nodes[size_t(random.Next(0, int(nodes.size())))];
      switch (random.Next(0, 4)) {
        case 0: node.SetActive(!node.IsActive()); break;
        case 1: node.SetPosition({place(), 0}); break;
        case 2: node.SetEuler({0, 0, float(random.Next(0, 90))}); break;
        // Alpha becomes 0, 0.5 or 1. Each node in the list carries a sprite or an image, so there
        // is a Graphic to be found; the canvas's own node isn't in it.
        default: node.Get<Graphic>()->SetColor({1, 1, 0.5f, float(random.Next(0, 3)) / 2});
      }
    }
    if (step % 60 == 59) material->Values.Set(PropertyId("_Kept"), vec4(0, step, 0, 0));
    // The whole division changes the colour only at steps 100 and 200. At the others the same
    // value is set again.
    test.View->SetBackground({0.1f * float(step / 100), 0.5f, 0.5f, 1});
    test.Take();
    // Compared at about one step in twelve, so that errors of several partial pictures can add up
    // before they are looked for.
    if (random.Next(0, 12) == 0) REQUIRE(test.IsSameAsWhole());
  }
}

TEST_CASE("only what is switched on and in view is painted") {
  SpriteTest test({400, 200});
  auto& group = test.Scene.Root().Add("group");
  auto& faded = group.Add<CanvasGroup>();
  auto& near = test.Add(group, {0, 0}, vec4(1));
  // The view ends at x = 200 and this sprite begins at 201, one unit outside.
  auto& far = test.Add(group, {251, 0}, vec4(1));
  auto painted = [&] {
    test.Take();
    return test.Drawing().Last().Quads;
  };
  CHECK(painted() == 1);
  CHECK(IsVisible(group));
  CHECK(!IsVisible(far.Owner()));
  // The bounds take in what is out of view: -50 to 50 of the one and 201 to 301 of the other.
  CHECK(WorldBounds(group) == Rect{{-50, -50}, {301, 50}});

  // Now the view reaches to 202, and one unit of the far sprite comes in.
  test.View->Owner().SetPosition({2, 0, -1000});
  CHECK(IsVisible(far.Owner()));
  CHECK(painted() == 2);
  near.SetEnabled(false);
  CHECK(painted() == 1);
  group.SetActive(false);
  CHECK(painted() == 0);
  CHECK(!IsVisible(group));

  // What changes while it is hidden counts when it comes back.
  near.SetEnabled(true);
  faded.SetAlpha(0);
  // A group that is switched off doesn't fade, so the alpha of 0 must not count below.
  faded.SetEnabled(false);
  test.Add(group, {-100, 0}, vec4(1));
  CHECK(painted() == 0);
  group.SetActive(true);
  CHECK(painted() == 3);
}

TEST_CASE("what an opaque picture hides is not painted") {
  SpriteTest test({400, 200});
  test.Add(test.Scene.Root(), {0, 0}, vec4(1));
  auto& canvas = test.Scene.Root().Add("Canvas").Add<Canvas>();
  auto add = [&](vec2 size) {
    auto& image = canvas.Owner().Add("image").Add<Image>();
    image.Owner().SetSize(size);
    return &image;
  };
  add({10, 10});
  auto* cover = add({400, 200});
  add({10, 10});
  auto painted = [&] {
    test.Take();
    return test.Drawing().Last().Quads;
  };
  // The sprite and three images. The large one counts as see-through until it has a ScreenCover,
  // even though its colour is opaque.
  CHECK(painted() == 4);
  cover->Owner().Add<ScreenCover>();
  // The cover itself and the image added after it are left.
  CHECK(painted() == 2);
  cover->SetColor({1, 1, 1, 0.9f});
  CHECK(painted() == 4);
  cover->SetColor(vec4(1));
  // One unit too low already leaves a strip of the screen bare, so everything is painted again.
  cover->Owner().SetSize({400, 199});
  CHECK(painted() == 4);
}

TEST_CASE("what an opaque picture hides is made ready for the time without it") {
  SpriteTest test({400, 200});
  auto& canvas = test.Scene.Root().Add("Canvas").Add<Canvas>();
  auto disc = Disc(64, vec4(1));
  auto add = [&](vec2 size) -> Image& {
    auto& image = canvas.Owner().Add("image").Add<Image>();
    image.Owner().SetSize(size);
    return image;
  };
  auto& gone = add({64, 64});
  add({64, 64}).SetPicture(disc);
  add({400, 200}).Owner().Add<ScreenCover>();
  test.Take();
  // A page gets its texture when it is first needed, and behind the cover nothing has asked for
  // it.
  CHECK(!disc.Image()->Pages[0].Texture);
  // The list loses an entry below the cover after the picture was taken, so preparing must not
  // hold on to that entry.
  gone.Owner().Destroy();
  FrameLoop::Main().Step(0);
  // Without a limit of time, so that the result doesn't depend on the speed of the machine.
  test.Drawing().PrepareCovered(std::chrono::steady_clock::time_point::max());
  CHECK(disc.Image()->Pages[0].Texture);
}

TEST_CASE("a camera sees its layers, and its own canvas on every layer") {
  SpriteTest test({400, 200});
  auto& second = test.Scene.Root().Add("Second").Add<Camera>();
  second.SetLayers(1u << LayerNumber("UI"));
  auto& canvas = test.Scene.Root().Add("Canvas").Add<Canvas>();
  canvas.SetPlace(Canvas::Place::Camera);
  canvas.SetCamera(second);
  auto& inWorld = test.Add(test.Scene.Root(), {0, 0}, vec4(1));
  auto& onCanvas = test.Add(canvas.Owner(), {0, 0}, vec4(1));
  test.Take();
  // Neither sprite was given a layer. Each is painted once: the one in the world by the first
  // camera, the one on the canvas by the second.
  CHECK(test.Drawing().Last().Quads == 2);
  test.View->SetEnabled(false);
  CHECK(!IsVisible(inWorld.Owner()));
  CHECK(IsVisible(onCanvas.Owner()));
}

TEST_CASE("a shape that masks has as soft an edge as the shape itself") {
  SpriteTest test({200, 200});
  auto& shape = test.Add(test.Scene.Root(), {0, 0}, {0, 0, 0, 1});
  auto itself = test.Take();
  shape.Owner().Add<Mask>().SetShowsGraphic(false);
  // A faint colour must not weaken the mask: its shape counts, not how strongly it would be seen.
  shape.SetColor({1, 1, 1, 0.1f});
  // Three times as large and all black, it covers the mask completely, so the only edge left to
  // see is the mask's.
  test.Add(shape.Owner(), {0, 0}, {0, 0, 0, 1}).Owner().SetScale(vec3(3));
  auto masked = test.Take();
  int largest = 0;
  // The bytes are widened to int before subtracting, so a darker pixel gives a negative number and
  // doesn't wrap around.
  for (size_t i = 0; i < itself.Pixels.size(); ++i)
    largest = std::max(largest, std::abs(itself.Pixels[i] - masked.Pixels[i]));
  CHECK(largest < 40);
}
