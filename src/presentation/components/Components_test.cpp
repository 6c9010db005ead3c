#include <doctest/doctest.h>

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/templates/GreyTree.h"
#include "presentation/components/Controls.h"
#include "presentation/components/LayoutComponents.h"
#include "presentation/components/MirrorImage.h"

using namespace Common;
using Engine::ImageData;
using Engine::Node;
using Engine::Sprite;
using Engine::vec2;
using Engine::vec4;

namespace {
Sprite MakeSprite(int width, int height) {
  auto image = std::make_shared<ImageData>();
  image->Pages.push_back({width, height, {}, {}, {}});
  image->Sprites.push_back({.Name = "half", .Rect = {0, 0, width, height}, .Width = width, .Height = height});
  return {image, &image->Sprites[0]};
}
template <class T>
T& Make(Engine::Scene& scene, vec2 size) {
  auto& node = scene.Root().Add("node");
  node.SetSize(size);
  return node.Add<T>();
}
}  // namespace

TEST_CASE("half a picture is mirrored to a whole one") {
  Engine::Scene scene;
  auto& image = Make<MirrorImage>(scene, {200, 100});
  image.SetPicture(MakeSprite(50, 100));
  auto corners = [&] {
    std::vector<vec4> all;  // where, and what of the picture is there
    for (auto& vertex : image.Mesh().Vertices) all.emplace_back(vec2(vertex.Position), vertex.Uv);
    return all;
  };
  auto across = corners();
  REQUIRE(across.size() == 8);
  CHECK(across[0] == vec4(-100, -50, across[0].z, across[0].w));
  CHECK(across[1].x == 0);
  CHECK(across[4].x == 0);
  CHECK(across[4].z == across[1].z);
  CHECK(across[5].x == 100);
  CHECK(across[5].z == across[0].z);
  image.SetNativeSize();
  CHECK(image.Owner().Size() == vec2(100, 100));
  image.SetDirection(MirrorImage::MirrorDir::Quater);
  CHECK(corners().size() == 16);
  image.SetNativeSize();
  CHECK(image.Owner().Size() == vec2(100, 200));
}

TEST_CASE("a filled bar tells its shader where its edge is") {
  Engine::Scene scene;
  auto& bar = Make<SmoothFillImage>(scene, {200, 20});
  bar.SetPicture(MakeSprite(200, 20));
  bar.SetFillAmount(0.5f);
  for (bool isReversed : {false, true}) {
    bar.SetFillReversed(isReversed);
    auto& mesh = bar.Mesh();
    REQUIRE(mesh.Uv1.size() == mesh.Vertices.size());
    for (size_t i = 0; i < mesh.Uv1.size(); ++i) {
      bool isEdge = mesh.Vertices[i].Position.x == 0;
      CHECK(mesh.Uv1[i].x == doctest::Approx(isEdge ? 1 : 0.5));
    }
  }
  bar.SetFillAmount(0.0005f);
  CHECK(bar.Mesh().IsEmpty());
}

TEST_CASE("a bar covers its share of its parent from below") {
  Engine::Scene scene;
  auto& bar = Make<ProgressAmountView>(scene, {0, 0});
  scene.Root().SetSize({100, 400});
  bar.Owner().SetAnchors({0, 0}, {1, 1});
  bar.Owner().SetSizeDelta({0, 0});
  bar.SetValue(0.25f);
  CHECK(bar.Owner().Size() == vec2(100, 100));
  CHECK(bar.Owner().Position().y - 50 == -200);
}

TEST_CASE("a tab shows its container when it is clicked, once the tabs may be used") {
  Engine::Scene scene;
  auto top = std::make_shared<Node>("tabs");
  auto& tabs = top->Add<TabsGroupView>();
  std::string pairs;
  for (int id : {7, 8}) {
    auto name = "tab" + std::to_string(id);
    auto& tab = top->Add(name);
    auto& view = tab.Add<TabView>();
    ReadJson(R"({"_id": )" + std::to_string(id) + "}",
             [&](JsonReader& reader) { ReadMembers(reader, &view, ClassOf<TabView>()); });
    Engine::GrowFields(view);
    top->Add("page" + std::to_string(id));
    pairs += (pairs.empty() ? "" : ", ") + std::string(R"({"Tab": ")") + name + R"(", "Container": "page)" +
             std::to_string(id) + "\"}";
  }
  Engine::FieldContext context{*top};
  ReadJson(
      "{\"_buttonsAndContainers\": [" + pairs + "]}",
      [&](JsonReader& reader) { ReadMembers(reader, &tabs, ClassOf<TabsGroupView>()); }, &context);
  scene.Root().Adopt(top);
  auto& second = top->Find("tab8")->GetBelow<Engine::Button>()->Owner();
  int chosen = 0;
  auto listening = tabs.Updated.Subscribe([&](int id) { chosen = id; });
  tabs.SwitchTab(7);
  CHECK(!top->Find("page8")->IsActive());
  Engine::Click(second);
  CHECK(chosen == 0);
  tabs.SetTabsEnabled(true);
  Engine::Click(second);
  CHECK(chosen == 8);
  CHECK(top->Find("page8")->IsActive());
  CHECK(!top->Find("page7")->IsActive());
}
