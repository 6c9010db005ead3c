/*
 * Checks the graphics components by numbers and not by pictures. A Stage offers a scene with one
 * node and a small made-up atlas; the cases add components to it, step the frame loop by hand
 * where something takes time, and read back sizes, vertices, alphas or material values. The
 * screen's size and the device's link opener are global, so the cases that depend on them set them
 * first, and the one that replaces the opener puts it back.
 */
#include <doctest/doctest.h>

#include "base/RunToEnd.h"
#include "engine/device/Device.h"
#include "engine/graphics/DrawList.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "presentation/graphics/BooleanGraphic.h"
#include "presentation/graphics/BoundBox.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/graphics/DravLight.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/graphics/ImageGroup.h"
#include "presentation/graphics/MaterialAdapters.h"
#include "presentation/graphics/Ropes.h"
#include "presentation/graphics/ScreenComponents.h"
#include "presentation/graphics/Shine.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/graphics/TextComponents.h"
#include "presentation/graphics/Tiles.h"

using namespace Common;
using Engine::Node;
using Engine::vec2;
using Engine::vec3;
using Engine::vec4;

namespace {
// Top is made from Scene, so Scene has to be declared before it. The atlas has three sprites: one
// with its pivot off centre, a plain square and one with borders for slicing.
struct Stage {
  Engine::Scene Scene;
  Node& Top = Scene.Root().Add("top");
  Ref<Engine::ImageData> Atlas = std::make_shared<Engine::ImageData>();

  Stage() {
    RegisterGraphicsComponents();
    Atlas->Pages.push_back({512, 512, {}, {}, {}});
    Atlas->Sprites.push_back({.Name = "card", .Rect = {0, 0, 100, 50}, .Width = 100, .Height = 50, .PivotX = 0.2f});
    Atlas->Sprites.push_back({.Name = "tile", .Rect = {0, 0, 100, 100}, .Width = 100, .Height = 100});
    Atlas->Sprites.push_back(
        {.Name = "window", .Rect = {0, 0, 100, 100}, .Width = 100, .Height = 100, .Border = {10, 10, 10, 10}});
    // Trees find the sprites through this name, as in "Test[card]"; Get takes them straight from
    // the atlas.
    Engine::Sprites::Add("Test", Atlas);
  }
  Engine::Sprite Get(std::string_view name) const { return {Atlas, Atlas->Find(name)}; }

  // Gives the alpha that the groups above a graphic leave it in the draw list. A graphic that
  // isn't in the list gives -1, which can't be mistaken for an alpha.
  static float AlphaOf(const Engine::Graphic& graphic) {
    auto& list = Engine::DrawList::Current();
    for (auto& entry : list.UpToDate()) {
      if (entry.What == &graphic) return list.ScopeOf(entry).Alpha;
    }
    return -1;
  }
};
}  // namespace

TEST_CASE("a canvas sprite is as large as its picture, or fills its node") {
  Stage stage;
  auto& sprite = stage.Top.Add<CanvasSpriteRenderer>();
  CHECK(sprite.Mesh().IsEmpty());
  sprite.SetPicture(stage.Get("card"));
  CHECK(stage.Top.Size() == vec2(100, 50));
  CHECK(stage.Top.Pivot() == vec2(0.2f, 0.5f));
  // The pivot at 0.2 of 100 puts 20 to the left and 80 to the right of it; the height of 50 is
  // split evenly.
  CHECK(sprite.Extent() == Engine::Rect{{-20, -25}, {80, 25}});

  stage.Top.SetPivot(vec2(0.5f));
  stage.Top.SetSize({250, 100});
  sprite.SetPicture(stage.Get("tile"));
  sprite.SetMode(DrawMode::Stretch);
  // Setting a picture can resize the node, as it did with the card above, so the size is set again
  // for the stretched sprite.
  stage.Top.SetSize({250, 100});
  CHECK(sprite.Extent().Size() == vec2(250, 100));
  sprite.SetPreserveAspect(true);
  // The square picture fits a node of 250 by 100 at 100 by 100, centred on the pivot.
  CHECK(sprite.Extent() == Engine::Rect{vec2(-50), vec2(50)});

  sprite.SetMode(DrawMode::Tiled);
  // Each tile begun is a quad of its own, so three quads of four vertices, the last one cut.
  CHECK(sprite.Mesh().Vertices.size() == 12);  // 2.5 tiles
  sprite.SetPicture(stage.Get("window"));
  sprite.SetMode(DrawMode::Sliced);
  // Slicing gives three by three pieces. Eight quads without the middle make 32 vertices, nine
  // with it make 36.
  CHECK(sprite.Mesh().Vertices.size() == 32);  // no middle
  sprite.SetFillCenter(true);
  CHECK(sprite.Mesh().Vertices.size() == 36);
}

// Covers both kinds of groups: alphas multiply down the tree, and a group may be told to leave out
// those above it.
TEST_CASE("groups fade what is below them") {
  Stage stage;
  auto& outer = stage.Top.Add<Engine::CanvasGroup>();
  auto& inner = stage.Top.Add("inner");
  auto& group = inner.Add<Engine::CanvasGroup>();
  auto& leaf = inner.Add("leaf");
  auto& card = leaf.Add<CanvasSpriteRenderer>();
  auto& other = leaf.Add<Engine::SpriteRenderer>();
  outer.SetAlpha(0.5f);
  group.SetAlpha(0.4f);
  // 0.5 of the outer group times 0.4 of the inner one.
  CHECK(Stage::AlphaOf(card) == doctest::Approx(0.2));
  group.SetIgnoresParents(true);
  CHECK(Stage::AlphaOf(card) == doctest::Approx(0.2));  // every canvas group counts
  // The plain sprite renderer takes only the inner group's 0.4 once that ignores its parents,
  // unlike the canvas sprite on the same node.
  CHECK(Stage::AlphaOf(other) == doctest::Approx(0.4));

  auto& stones = stage.Scene.Root().Add("stones").Add<SpriteGroup>();
  auto& stone = stones.Owner().Add("stone");
  auto& own = stone.Add<SpriteGroup>();
  auto& picture = stone.Add<SpriteRendererAdapter>();
  stones.SetAlpha(0.5f);
  own.SetAlpha(0.4f);
  CHECK(Stage::AlphaOf(picture) == doctest::Approx(0.2));
  own.SetIgnoreParentGroups(true);
  CHECK(Stage::AlphaOf(picture) == doctest::Approx(0.4));
  own.SetAlpha(0.002f);
  // Alphas very close to an end are taken as that end: 0.002 gives 0 and 0.998 gives 1.
  CHECK(Stage::AlphaOf(picture) == 0);
  own.SetAlpha(0.998f);
  CHECK(Stage::AlphaOf(picture) == 1);
}

TEST_CASE("a group gives its pictures one colour, and their own ones back") {
  Stage stage;
  auto& image = stage.Top.Add("a").Add<Engine::Image>();
  image.SetColor({0, 1, 0, 1});
  // Added while only "a" is below it. The image added afterwards isn't part of the group and stays
  // white.
  auto& group = stage.Top.Add<ImageGroup>();
  auto& late = stage.Top.Add("late").Add<Engine::Image>();
  vec4 red(1, 0, 0, 1);
  group.SetColor(red);
  CHECK(image.Color() == red);
  CHECK(late.Color() == vec4(1));
  // Gives back the green that the image had before the group coloured it.
  group.SetDefaultColor();
  CHECK(image.Color() == vec4(0, 1, 0, 1));
  group.SetGroupColor();
  auto gold = std::make_shared<Engine::Material>("gold");
  group.SetMaterial(gold);
  CHECK(image.CurrentMaterial() == gold);
  // Disabling takes back both the colour and the material; enabling again brings the group's red
  // without setting it anew.
  group.SetEnabled(false);
  CHECK(image.Color() == vec4(0, 1, 0, 1));
  CHECK(!image.CurrentMaterial());
  group.SetEnabled(true);
  CHECK(image.Color() == red);
}

TEST_CASE("numbers are spelled with sprites, centred") {
  Stage stage;
  auto top = Engine::ReadTree(R"({"components": [{"type": "SpriteRendererText", "_charOffset": 10, "_chars": [
      {"char": "1", "sprite": "Test[card]"}, {"char": "2", "sprite": "Test[tile]"}]}]})");
  auto& text = *top->Get<SpriteRendererText>();
  stage.Top.Adopt(top);
  text.SetText("212");
  auto holder = text.Owner().Find("holder");
  REQUIRE(holder->Children().size() == 3);
  // The width is 300 less 30, which is 270, and the holder moves left by half of that.
  CHECK(holder->Position().x == -135);  // 100 + 100 + 100, less 10 for each
  // The second sprite starts after 100 less 10, and its pivot lies at 0.2 of its width, which adds
  // 20.
  CHECK(holder->Children()[1]->Position().x == 90 + 20);
  text.SetText("1x");
  // Lets a frame pass without any time, so that the old characters are gone before the children
  // are counted. The x has no sprite but still takes a child.
  FrameLoop::Main().Step(0);
  CHECK(holder->Children().size() == 2);
  text.SetText("");
  FrameLoop::Main().Step(0);
  CHECK(holder->Position().x == 0);
}

TEST_CASE("cameras and canvases fit screens of any shape") {
  Stage stage;
  auto& camera = stage.Top.Add<Engine::Camera>();
  auto& scaler = stage.Top.Add<CameraScaler>();
  struct Case {
    vec2 Screen;
    float Size;
  };
  // The two narrower screens see equally far to each side: 7.4667 times 1.25 and 5.8333 times 1.6
  // both make 9.333. The wide screen gets 7.
  for (auto& [screen, size] : {Case{{2340, 1080}, 7}, Case{{1280, 1024}, 7.4667f}, Case{{1600, 1000}, 5.8333f}}) {
    Engine::Screen::SetSize(screen);
    CHECK(camera.OrthographicSize() == doctest::Approx(size).epsilon(0.001));
  }
  scaler.SetEnabled(false);
  // Switching the scaler off brings back 7, although the last screen had made it 5.8333.
  CHECK(camera.OrthographicSize() == 7);

  auto& canvas = stage.Scene.Root().Add("canvas");
  canvas.Add<Engine::Canvas>();
  canvas.Add<Engine::CanvasScaler>().SetReferenceResolution({1000, 500});
  auto& page = canvas.Add("page");
  page.Add<CanvasScalerSize>();
  // The page takes the reference resolution of the canvas it lies in.
  CHECK(page.Size() == vec2(1000, 500));
}

// The camera has perspective, but the sprite gets a flat projection of its own that agrees with
// the camera at the depth of the sprite's node.
TEST_CASE("without perspective a thing is as large as the camera sees it where it stands") {
  Stage stage;
  Engine::Screen::SetSize({1600, 900});
  auto& camera = stage.Scene.Root().Add("camera").Add<Engine::Camera>();
  camera.SetOrthographic(false);
  camera.Owner().SetPosition({10, 20, -300});
  stage.Top.SetPosition({40, 10, 50});
  auto& sprite = stage.Top.Add<Engine::SpriteRenderer>();
  stage.Top.Add<OrthographicProjection>();
  for (int i = 0; i < 2; ++i) FrameLoop::Main().Step(0.1);
  auto* matrix = sprite.Properties().FindMatrix(Engine::PropertyId("_ProjectionMatrix"));
  REQUIRE(matrix);
  // Turns clip space from -1 to 1 into the viewport's 0 to 1. There is no division by w, since a
  // flat projection doesn't need one.
  auto seen = [&](vec3 point) { return vec2(*matrix * vec4(point, 1)) / 2.f + 0.5f; };
  auto expected = camera.WorldToViewport({90, 60, 50});
  CHECK(seen({90, 60, 50}).x == doctest::Approx(expected.x));
  CHECK(seen({90, 60, 50}).y == doctest::Approx(expected.y));
  // The node stands at a depth of 50. A point 150 further away has to land on the same spot, which
  // it wouldn't with perspective.
  CHECK(seen({90, 60, 200}) == seen({90, 60, 50}));
}

TEST_CASE("a link that nobody handles is opened only as a page") {
  Stage stage;
  auto& links = stage.Top.Add<GLXLinkClickHandler>();
  std::vector<std::string> opened, asked;
  // Records addresses and opens nothing. It captures a local list by reference, so the former
  // opener has to be back before the case ends.
  auto former = std::exchange(Engine::Device().Open, [&](const std::string& address) {
    opened.push_back(address);
    return true;
  });
  links.HandleLinkClick("https://example.org/terms");
  links.HandleLinkClick("file:///etc/passwd");
  // From here on a handler takes the link, so the id reaches it and not the device.
  links.OnLinkClick = [&](const std::string& id) {
    asked.push_back(id);
    return GLXLinkClickHandler::Result::Handled;
  };
  links.HandleLinkClick("terms_of_service");
  Engine::Device().Open = former;
  // Of the two links without a handler the web page was opened and the file was not.
  CHECK(opened == std::vector<std::string>{"https://example.org/terms"});
  CHECK(asked == std::vector<std::string>{"terms_of_service"});
}

TEST_CASE("an outline is as thick as at the reference size") {
  Stage stage;
  auto& text = stage.Top.Add<Engine::Text>();
  text.SetFontSize(36);
  text.SetOutline(0.1f, vec4(1));
  stage.Top.Add<GLXOutlineCorrector>();
  // Called for its effect alone: the corrected width is read after the mesh has been built. At
  // size 36 the outline of 0.1 doubles to 0.2.
  text.Mesh();
  CHECK(text.OutlineWidth() == doctest::Approx(0.2));
}

TEST_CASE("boxes say what a camera sees") {
  Stage stage;
  Engine::Screen::SetSize({2000, 1000});
  auto& camera = stage.Top.Add<Engine::Camera>();
  // Height comes first: 5 is half the height, and a screen twice as wide as high makes that 10
  // across.
  CHECK(GetOrthoCameraHalfSize(camera) == vec2(5, 10));
  // Reaches from 0 to 2 across and from 1 to 3 up. The next box overlaps it; the last one begins
  // at 2, just where this one ends. The depths of 9 and 0 don't count.
  auto box = GetExtremePoints({1, 2, 9}, {1, 1});
  CHECK(AABBTest(box, GetExtremePoints(vec3(0), {1, 2})));
  CHECK(!AABBTest(box, GetExtremePoints({3, 2, 0}, {1, 1})));  // they only touch

  auto& ui = stage.Scene.Root().Add("ui").Add<Engine::Camera>();
  CameraSwitchViewModel cameras;
  cameras.Add(CameraId::Map, camera);
  cameras.Add(CameraId::FarmUI, ui);
  // Map is in the list and stays on, FarmUI isn't and goes off. MapUI has no camera here and is
  // passed over.
  cameras.SwitchCameraTo({CameraId::Map, CameraId::MapUI});
  CHECK(camera.Owner().IsActive());
  CHECK(!ui.Owner().IsActive());
}

TEST_CASE("a frame leaves its own rectangle free") {
  Stage stage;
  stage.Top.SetSize({200, 100});
  auto& hole = stage.Top.Add("hole");
  hole.SetSize({50, 50});
  auto& mesh = hole.Add<BooleanGraphic>().Mesh();
  // Vertex 0 is a corner of the parent of 200 by 100, and vertex 6 is a corner of the hole of 50
  // by 50.
  CHECK(mesh.Vertices[0].Position == vec3(-100, -50, 0));
  CHECK(mesh.Vertices[6].Position == vec3(25, 25, 0));
  // Four sides of two triangles each.
  CHECK(mesh.Indices.size() == 24);
}

TEST_CASE("values over time") {
  CHECK(ValueCurve(2).GetValue(0.7f) == 2);
  // Without a curve the constant given beside it is used.
  CHECK(ValueCurve(ValueCurveMode::Curve, 3, {}).GetValue(0.7f) == 3);
  Gradient red{{{0, vec4(1)}, {1, vec4(1, 0, 0, 1)}}};
  // At 1 the gradient is red, and the colour's alpha of 0.5 is multiplied in.
  CHECK(ColorGradient(red, {1, 1, 1, 0.5f}, ColorGradientMode::Gradient).GetValue(1) == vec4(1, 0, 0, 0.5f));
}

// The picture of 300 by 200 was cut into blocks of 128, three across and two up, which lie in a
// page of 512 with four to a row.
TEST_CASE("a cut picture is put together again") {
  Stage stage;
  Engine::ImageData page;
  page.Pages.push_back({512, 512, {}, {}, {}});
  page.Sprites.push_back({.Rect = {0, 0, 512, 512}, .Width = 512, .Height = 512});
  auto image = std::make_shared<Engine::ImageData>(page);
  TileTexture tiles{{image, &image->Sprites[0]}, {128, 128}, {300, 200}, {384, 256}, {512, 512}};
  Engine::MeshBuilder mesh;
  tiles.AddTo(mesh, 1, ~0u);
  REQUIRE(mesh.Vertices.size() == 6 * 4);
  // The sixth block lies second in the second row of the page, at 128 by 128. Only 44 by 72 pixels
  // of it belong to the picture, as 300 less 256 and 200 less 128. The corners are drawn in by
  // half a pixel, which gives 128.5 to 171.5 and 128.5 to 199.5.
  auto &from = mesh.Vertices[20], &to = mesh.Vertices[22];  // the block at the upper right
  CHECK(to.Position == vec3(150, 100, 0));
  CHECK(from.Uv.x * 512 == doctest::Approx(128.5));
  CHECK(to.Uv.x * 512 == doctest::Approx(171.5));
  CHECK((1 - from.Uv.y) * 512 == doctest::Approx(128.5));
  CHECK((1 - to.Uv.y) * 512 == doctest::Approx(199.5));
}

TEST_CASE("light sweeps in its time and tells when it begins") {
  Stage stage;
  auto& graphic = stage.Top.Add<Engine::Image>();
  auto& shine = stage.Top.Add<ShinyGraphicAnimator>();
  int begun = 0;
  // The subscription has to be kept, since letting go of it ends the counting.
  auto listening = shine.ShinyAnimationStarted.Subscribe([&] { ++begun; });
  auto value = [&](const char* name) { return shine.Light().Values.FindVector(Engine::PropertyId(name))->x; };
  auto property = shine.Property();
  property.Rotation = 90;
  property.Overlay = true;
  property.OverlayBlend = Blend::Additive;
  shine.SetProperty(property);
  CHECK(graphic.CurrentMaterial().get() == &shine.Light());
  // 2.6 seconds bring the light about halfway. The 3 seconds after that carry it into its second
  // sweep, which raises the count to 2.
  for (int i = 0; i < 26; ++i) FrameLoop::Main().Step(0.1);
  CHECK(value("_Position") == doctest::Approx(0.5).epsilon(0.05));
  // The property is in degrees and the shader's value in radians, so 90 becomes half of pi.
  CHECK(value("_Rotation") == doctest::Approx(1.5707963));
  CHECK(value("_BlendDst") == 1);
  CHECK(begun == 1);
  for (int i = 0; i < 30; ++i) FrameLoop::Main().Step(0.1);
  CHECK(begun == 2);

  SharedTask once = shine.PlayOnce();
  FrameLoop::Main().Step(1);
  FrameLoop::Main().Step(1);
  CHECK(value("_Position") > 0);
  RunToEnd(once);
  // One more frame after the end of the single sweep, to put the light back at its start.
  FrameLoop::Main().Step(0);
  CHECK(value("_Position") == 0);
  shine.SetEnabled(false);
  CHECK(!graphic.CurrentMaterial());
}

TEST_CASE("a rope hangs between its pins") {
  Stage stage;
  auto &left = stage.Scene.Root().Add("left"), &right = stage.Scene.Root().Add("right");
  left.SetPosition({-200, 0, 0});
  right.SetPosition({200, 0, 0});
  auto top = Engine::ReadTree(R"({"components": [{"type": "DravRope", "_width": 20, "_tesselation": 20,
                                                  "_texture": "Test[tile]"}]})");
  stage.Scene.Root().Adopt(top);
  auto& rope = *top->Get<DravRope>();
  rope.Bind(500.f, left, right);
  // Five seconds for the swinging to die down before anything is measured.
  for (int i = 0; i < 300; ++i) FrameLoop::Main().Step(1 / 60.);
  // Finds how far the rope reaches to the right and down. The y is negated, so the largest value
  // is the lowest point.
  auto reach = [&] {
    vec2 most(0);
    for (auto& vertex : rope.Mesh().Vertices) most = glm::max(most, vec2(vertex.Position.x, -vertex.Position.y));
    return most;
  };
  CHECK(reach().x == doctest::Approx(200).epsilon(0.05));
  CHECK(reach().y > 60);
  // Pulled to a point, halves of 250 over 200 across would hang 150 deep, and half the rope's
  // width adds a little. The limits leave room for its curve.
  CHECK(reach().y < 200);
  rope.UpdateLength(700);
  for (int i = 0; i < 100; ++i) FrameLoop::Main().Step(1 / 60.);
  CHECK(reach().x < 260);
  // At a length of 700 the same reckoning gives about 287, so it has to hang lower than before.
  CHECK(reach().y > 200);
}

namespace {
// Answers only when the test says so, which lets the answers come in any order. It also keeps the
// size last asked for.
struct Icons : Object, ISKURewardSpriteProviderFacade {
  std::vector<std::pair<SkuGraphicId, CompletionSource<SpriteRequestResult>>> Asked;
  AtlasSize Size{};
  Task<SpriteRequestResult> LoadSpritesBySKUNameAsync(SkuGraphicId id, AtlasSize size, CancellationToken) override {
    Size = size;
    // A copy, because a later request may grow the list and move its entries while this one still
    // waits. Copies share the same answer.
    auto answer = Asked.emplace_back(id, CompletionSource<SpriteRequestResult>()).second;
    co_return co_await answer;
  }
};
}  // namespace

TEST_CASE("of two icons only the last one asked for appears") {
  Stage stage;
  auto icons = std::make_shared<Icons>();
  stage.Top.SetSize({170, 170});
  auto& graphic = stage.Top.Add<SkuGraphic>();
  graphic.Construct(icons);
  graphic.SetGraphicBySkuId(SkuGraphicId::Gems);
  graphic.SetGraphicByReward(RewardWithAmount(RewardSkuId::Credits, 5));
  // 170 is the largest width that still asks for Large; 170.5 below already asks for ExtraLarge.
  CHECK(icons->Size == AtlasSize::Large);
  REQUIRE(icons->Asked.size() == 2);
  CHECK(icons->Asked[1].first == SkuGraphicId::Credits);
  icons->Asked[1].second.TrySetResult({stage.Get("tile"), {}});
  // The first request is answered last. The node has to keep the 100 by 100 of the tile and not
  // take the 100 by 50 of the card.
  icons->Asked[0].second.TrySetResult({stage.Get("card"), {}});
  CHECK(stage.Top.Size() == vec2(100, 100));
  // Goes over a copy, so the loop stays valid should a resumed request add to the list. Answers
  // already given are not changed by this.
  for (auto& [id, answer] : std::vector(icons->Asked)) answer.TrySetCanceled();

  CHECK(GetAtlasSize(170.5f) == AtlasSize::ExtraLarge);
  CHECK(GetAtlasSize(120) == AtlasSize::Medium);
  CHECK(GetAtlasSize(70) == AtlasSize::Small);
}
