/*
 * Tests templates from text to scene: reading and writing trees, messages of errors, copying with
 * injection, and loading from a folder with grey boxes as the fallback. The small components at
 * the top cover the kinds of fields that a view can have, and kShop fills them partly by explicit
 * references and partly by node names.
 */
#include "engine/templates/Template.h"

#include <doctest/doctest.h>

#include <filesystem>

#include "base/Container.h"
#include "base/Files.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TemplateSources.h"
#include "engine/templates/TreeCopy.h"
#include "engine/templates/TreeFile.h"

using namespace Engine;

namespace {
enum class Prize { Coin, Gem };
// Not a component itself, so a link to it has to be served by a component that implements it, here
// TappedArea.
struct ITapped {
  virtual ~ITapped() = default;
};
class Label : public Component {
 public:
  std::string Words = "none";
  float Size = 20;
  static void Describe(Fields<Label>& f) {
    f("text", &Label::Words);
    f("size", &Label::Size);
  }
};
class TappedArea : public Component, public ITapped {
 public:
  static void Describe(Fields<TappedArea>&) {}
};
struct Slot {
  Prize Kind = Prize::Coin;
  Link<Node> Place;
  static void Describe(Fields<Slot>& f) {
    f("Kind", &Slot::Kind);
    f("Place", &Slot::Place);
  }
};
struct Shop {
  int Prices = 3;
};
// Has links to components, nodes and an interface, and a list, a map and records of links. Given
// and Applied are left out of Describe, since they only record what happens to the view.
class ShopView : public Component {
 public:
  Link<Label> _title, _second;
  Link<Node> _window, _none;
  Link<ITapped> _area;
  std::vector<Link<Label>> _rows;
  std::map<Prize, Link<Node>> _prizes;
  std::vector<Slot> _slots;
  vec3 _offset{0};
  Ref<Shop> Given;
  int Applied = 0;
  void Construct(Ref<Shop> shop) { Given = shop; }
  static void Describe(Fields<ShopView>& f) {
    f("_title", &ShopView::_title);
    f("_second", &ShopView::_second).On("_title");
    f("_window", &ShopView::_window);
    f("_none", &ShopView::_none);
    f("_area", &ShopView::_area);
    f("_rows", &ShopView::_rows);
    f("_prizes", &ShopView::_prizes);
    f("_slots", &ShopView::_slots);
    f("_offset", &ShopView::_offset);
  }

 protected:
  void OnFieldsApplied() override { ++Applied; }
};

// "_title", "_area", "_rows" and "_prizes" are not mentioned in the component and have to be found
// by the names of nodes. "_none" is null although a node of that name exists, and "_second" picks
// the second Label on its node with ":1".
constexpr auto kShop = R"({"name": "Shop", "size": [800, 600], "layer": "UI",
  "components": [{"type": "ShopView", "_none": null, "_second": "_window/_title:1", "_offset": [1, 2, 3],
                  "_slots": [{"Kind": "Gem", "Place": "_window"}]}],
  "children": [
    {"name": "_none"},
    {"name": "_window", "components": ["TappedArea"], "children": [
      {"name": "_title", "components": [{"type": "Label", "text": "Shop"}, {"type": "Label", "text": "Small"}]},
      {"name": "_area", "components": ["TappedArea"]},
      {"name": "_rows_0", "components": ["Label"]},
      {"name": "_rows_1", "active": false, "components": [{"type": "Label", "enabled": false}]},
      {"name": "_prizes_Gem"}]}]})";

// Called by each test case, so that each can run alone; repeated registering has to be accepted.
void Register() { RegisterComponents<Label, TappedArea, ShopView>(); }
}  // namespace

TEST_CASE("a template's text names what differs; references are found by name") {
  Register();
  auto top = ReadTree(kShop);
  auto& view = *top->Get<ShopView>();
  CHECK(top->Size() == vec2(800, 600));
  CHECK(LayerName(top->Layer) == "UI");
  CHECK(view._title->Words == "Shop");
  CHECK(view._second->Words == "Small");
  CHECK(!view._none);
  // _window has a TappedArea as well, so this shows that the name of the node decides and not the
  // first match.
  CHECK(view._area == Link<ITapped>(top->Find("_window/_area")->Get<TappedArea>()));
  CHECK(view._rows.size() == 2);
  CHECK(view._prizes.size() == 1);
  CHECK(view._prizes[Prize::Gem] == Link<Node>(top->Find("_window/_prizes_Gem")));
  CHECK(view._slots[0].Place == view._window);
  CHECK(!view._rows[1]->IsEnabled());

  std::string text = WriteTree(*top);
  CHECK(WriteTree(*ReadTree(text)) == text);
  // What the names of nodes already tell is not written. The null of "_none" has to be, or reading
  // the text again would link the node of that name.
  CHECK(text.find("\"_title\":") == text.npos);
  CHECK(text.find("\"_none\":") != text.npos);
}

TEST_CASE("an error in a template says where it is") {
  Register();
  CHECK_THROWS_WITH_AS(ReadTree(R"({"children":[{"name":"a","components":[{"type":"Label","colour":1}]}]})"),
                       "a: Label.colour: there is no such field", JsonError);
  // A node without a name is given by its index among the children.
  CHECK_THROWS_WITH_AS(ReadTree(R"({"children":[{"components":["Lable"]}]})"),
                       "children[0].components[0]: there is no component \"Lable\"", JsonError);
  // "." is the node of the view itself, which has no Label.
  CHECK_THROWS_WITH_AS(ReadTree(R"({"components":[{"type":"ShopView","_rows":["."]}]})"),
                       ".: ShopView._rows[0]: there is no (anonymous namespace)::Label at \".\"", JsonError);
}

TEST_CASE("a copy refers to itself, is injected before it is created and may start hidden") {
  Register();
  Scene scene;
  Template shop("Shop", ReadTree(kShop));
  auto container = std::make_shared<Container>();
  container->Bind<Shop>().Single();
  // The copy starts inactive, so the checks below see what was injected and applied before
  // anything is created.
  auto& node = shop.MakeUnder(scene.Root(), container.get(), Template::Start::Inactive);
  auto& view = *node.Get<ShopView>();
  CHECK(!node.IsActive());
  CHECK(view.Given == container->Resolve<Shop>());
  CHECK(view.Applied == 1);
  // Links have to lead into the copy; one that still led to the template's tree would change every
  // later copy.
  CHECK(&view._title->Owner() == node.Find("_window/_title"));
  CHECK(view._second->Words == "Small");
  CHECK(view._area == Link<ITapped>(node.Find("_window/_area")->Get<TappedArea>()));
  CHECK(&*view._rows[1] == node.Find("_window/_rows_1")->Get<Label>());
  CHECK(&*view._slots[0].Place == node.Find("_window"));
  // Compares the written texts, which covers all that WriteTree writes.
  CHECK(WriteTree(*TreeCopy::Of(shop.Top())) == WriteTree(shop.Top()));
}

TEST_CASE("templates come from their folder with the files that they share; what has none gets a grey box") {
  Register();
  RegisterComponents<Animator>();
  TestFolder place;
  auto& folder = place.Path;
  Files::Replace(folder / "Window.json",
                 R"({"components": [{"type": "Animator", "controller": "Moves"}, "TappedArea"]})");
  Files::Replace(folder / "Moves.json", R"({"clips": [{"name": "open", "length": 2}]})");
  Files::Replace(folder / "Broken.json", R"({"components": ["Nothing"]})");
  auto templates = std::make_shared<Templates>(std::make_shared<TemplateFolder>(folder.string()));

  auto window = RunToEnd(templates->LoadAsync<TappedArea>("Window"));
  // The clip comes from Moves.json, so this passes only if the files that a template refers to are
  // loaded with it.
  CHECK(window->Top().Get<Animator>()->LengthOf("open") == 2);
  auto copy = TreeCopy::Of(window->Top());
  CHECK(copy->Get<Animator>()->Controller() == window->Top().Get<Animator>()->Controller());
  // Gives the same object because window still holds it; the loader alone would not keep it.
  CHECK(RunToEnd(templates->LoadAsync("Window")) == window);
  CHECK_THROWS_WITH_AS(RunToEnd(templates->LoadAsync("Broken")),
                       "Template \"Broken\": components[0]: there is no component \"Nothing\"", JsonError);

  // Without a component a missing file is an error. The same key then works with a component, so
  // the failed call leaves nothing behind that stands in the way.
  CHECK_THROWS_AS(RunToEnd(templates->LoadAsync("Shop")), InvalidOperation);
  auto shop = RunToEnd(templates->LoadAsync<ShopView>("Shop"));
  auto& view = *shop->Top().Get<ShopView>();
  CHECK(view._title);
  // _second is placed on the node of _title, where a Label exists already, so both share it.
  CHECK(view._second == view._title);
  CHECK(view._area);  // an interface: the first component that has it
  // Links without an enumeration get three entries, while _prizes gets one for each of the two
  // values of Prize.
  CHECK(view._rows.size() == 3);
  CHECK(view._prizes.size() == 2);
  // The list of records takes its length from the enumeration of Kind, and entry 1 gets the second
  // value.
  CHECK(view._slots[1].Kind == Prize::Gem);
  CHECK(view._slots[1].Place);
}
