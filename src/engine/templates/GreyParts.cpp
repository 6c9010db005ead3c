/*
 * Holds the building blocks for dressing grey boxes: reading names as words, painting with stock
 * pictures, lettering, and putting together sliders, toggles and inputs. The three Make functions
 * work alike: they paint and size the node, add child nodes under fixed names, let FindReferences
 * link the control to them, and answer the node's size. The children have to exist before that
 * call.
 */
#include "engine/templates/GreyParts.h"

#include "engine/templates/GreyTree.h"
#include "engine/templates/TreeFile.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"

namespace Engine {
using namespace GreyColors;

bool IsNamed(const Node& node, std::initializer_list<std::string_view> anyOf) {
  for (auto& word : WordsOf(node.Name())) {
    if (std::ranges::find(anyOf, word) != anyOf.end()) return true;
  }
  return false;
}

// Drops words at the end that only tell the kind: "_collectButton" becomes "Collect". The last
// word left is kept, so "_textField" becomes "Text" and not an empty title.
std::string TitleOf(std::string_view name) {
  auto words = WordsOf(name);
  auto isKind = [](const std::string& word) {
    static const std::vector<std::string> kKinds{"button", "text",      "field", "label",  "image",     "icon",
                                                 "view",   "container", "root",  "rect",   "transform", "tmp",
                                                 "sprite", "counter",   "input", "toggle", "slider",    "scroll"};
    return std::ranges::find(kKinds, word) != kKinds.end();
  };
  while (words.size() > 1 && isKind(words.back())) words.pop_back();
  std::string title;
  for (auto& word : words) title += (title.empty() ? "" : " ") + word;
  if (!title.empty()) title[0] = char(std::toupper(title[0]));
  return title;
}

Sprite StockSprite(const std::string& name) { return Sprites::Find("Interface[" + name + "]"); }

void Stretch(Node& node, vec2 edge) {
  node.SetAnchors({0, 0}, {1, 1});
  node.SetAnchoredPosition({0, 0});
  // The size is relative to the parent: an edge of {24, 12} gives {-48, -24}, half of it on each
  // side.
  node.SetSizeDelta(edge * -2.f);
}

Image& Paint(Node& node, const std::string& stock, vec4 plain, Image::Mode mode) {
  auto& image = node.GetOrAdd<Image>();
  auto sprite = StockSprite(stock);
  image.SetPicture(sprite);
  image.SetDrawMode(mode);
  // White leaves the sprite's colours as they are; without a sprite the plain colour fills the
  // area.
  image.SetColor(sprite ? vec4(1) : plain);
  return image;
}

void Write(Text& text, const std::string& words, int align) {
  text.Set(words);
  text.SetFont("Cabin-Bold");
  text.SetFontSize(46);
  text.SetAlign(align | TextAlign::Middle);
  text.SetWraps(false);
  text.SetColor(kInk);
}

void AddLabel(Node& under, const std::string& words, vec4 border, float size) {
  auto& node = under.Add("Label");
  Stretch(node, {24, size > 40 ? 12 : 0});
  Letter(node.Add<Text>(), words, border, size);
}
void Letter(Text& text, const std::string& words, vec4 border, float size) {
  // Words already there stay, so DressButton can letter a label again after AddLabel.
  if (text.Get().empty()) text.Set(words);
  text.SetFont("Dosis-ExtraBold");
  text.SetAutoSize(true, 24, size);
  text.SetAlign(TextAlign::Center | TextAlign::Midline);
  text.SetColor(kLight);
  text.SetOutline(0.08f, border);
}

vec2 MakeSlider(Slider& slider, const std::string& title) {
  auto& node = slider.Owner();
  Paint(node, "bar_track", kInk);
  node.SetSize({480, 56});
  // A slider that already has a "fill" keeps its parts and its value; only the track and size are
  // set.
  if (!node.Find("fill")) {
    auto& fill = node.Add("fill");
    Stretch(fill);
    Paint(fill, "bar_fill", kSun);
    FindReferences(slider, node);
    // A range from 0 to 10 starts at 6, so that both filled and empty track show.
    slider.SetValueSilently(slider.Min() + 0.6f * (slider.Max() - slider.Min()));
    AddLabel(node, title, kInk, 38);
  }
  return node.Size();
}

vec2 MakeToggle(Toggle& toggle, const std::string& title) {
  auto& node = toggle.Owner();
  Paint(node, "cell", kInset);
  node.SetSize({400, 110});
  auto& name = node.Add("Label").Add<Text>();
  Stretch(name.Owner(), {36, 12});
  Write(name, title, TextAlign::Left);
  auto& box = node.Add("Box");
  box.SetAnchors({1, 0.5f}, {1, 0.5f});
  box.SetAnchoredPosition({-60, 0});
  box.SetSize({84, 84});
  Paint(box, "round_grey", kInk, Image::Mode::Simple);
  auto& mark = box.Add("onMark");
  Stretch(mark);
  Paint(mark, "round_green", kGreen.Border, Image::Mode::Simple);
  auto& sign = mark.Add("Sign");
  Stretch(sign, {14, 14});
  Paint(sign, "icon_check", kLight, Image::Mode::Simple);
  FindReferences(toggle, node);
  // Comes after FindReferences, so that the toggle knows its mark by then.
  toggle.FieldsApplied();
  return node.Size();
}

vec2 MakeInput(InputField& input, const std::string& title) {
  auto& node = input.Owner();
  Paint(node, "cell", kInset);
  node.SetSize({640, 110});
  for (auto* name : {"placeholder", "label"}) {
    auto& text = node.Add(name).Add<Text>();
    Stretch(text.Owner(), {36, 12});
    // Only the placeholder gets the title; the label starts empty.
    Write(text, name == std::string_view("label") ? "" : title, TextAlign::Left);
  }
  auto& hint = *node.Find("placeholder")->Get<Text>();
  hint.SetColor(vec4(vec3(kInk), 0.45f));
  auto& caret = node.Add("caret");
  caret.SetSize({4, 56});
  caret.Add<Image>().SetColor(kInk);
  FindReferences(input, node);
  return node.Size();
}

}  // namespace Engine
