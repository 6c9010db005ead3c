/*
 * Turns a component's table into a tree of nodes that can be seen and touched. MakeGreyBox grows
 * the nodes, then a Dresser works through them from the leaves up: Dress chooses a treatment by
 * the components on a node, each treatment answers the size it took, and DressGroup packs these
 * sizes into rows and answers the sum. For a popup, DressScreen measures the result against the
 * screen, and MakeGreyBox starts over with wider rows when it is too high. WriteGreyBoxAsync loads
 * the atlases first, because pictures are looked up while dressing.
 */
#include "engine/templates/GreyBox.h"

#include "base/Files.h"
#include "engine/input/Touch.h"
#include "engine/motion/Animator.h"
#include "engine/templates/GreyParts.h"
#include "engine/templates/GreyTree.h"
#include "engine/templates/Template.h"
#include "engine/templates/TreeFile.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

namespace Engine {
using namespace GreyColors;

namespace {
// Counted in units of a screen 2048 wide.
constexpr float kButtonHeight = 128, kPicture = 150, kSpacing = 24, kWindowEdge = 72, kLongText = 800,
                kScreenHeight = 1060;

// An entry's parts are called after it: "_rewards_1Amount" reads "Amount".
std::string LabelOf(const Node& node) {
  std::string_view name = node.Name();
  for (auto* above = node.Parent(); above; above = above->Parent()) {
    if (above->Name().size() < 2 || name.size() <= above->Name().size() || !name.starts_with(above->Name())) continue;
    auto own = name.substr(above->Name().size());
    if (own.find_first_not_of("_0123456789") != own.npos) return TitleOf(own);
  }
  return TitleOf(name);
}

// Its children are entries of one list: "_rewards_0", "_rewards_1". The parts of an entry are called "_rewards_0Icon".
bool IsList(const Node& node) {
  auto children = node.Children();
  if (children.size() < 2) return false;
  // Only the first two children are compared. "_rewards_0" and "_rewards_1" share the stem
  // "_rewards"; "_icon" and "_title" share only an empty one and are no list.
  std::string_view first = children[0]->Name(), second = children[1]->Name();
  auto stem = first.substr(0, first.rfind('_'));
  // The parts "_rewards_0Icon" and "_rewards_0Amount" share a stem too. They are told apart by
  // going on from their parent's name "_rewards_0" without an underscore.
  bool isPart = first.starts_with(node.Name()) && first[node.Name().size()] != '_';
  return !isPart && !stem.empty() && stem == second.substr(0, second.rfind('_'));
}
bool IsEntry(const Node& node) { return node.Parent() && IsList(*node.Parent()); }

// Serves one tree only: _hasTitle and _hasNextStep are set once and never reset, so a second tree
// would get neither the screen's title nor a green button.
class Dresser {
 public:
  Dresser(std::string title, float rowWidth) : _title(std::move(title)), _rowWidth(rowWidth) {}

  /// Answers by how much it is too high for the screen; then it is made smaller.
  float DressScreen(Node& top) {
    // Has to be known before any text is dressed, since DressText takes its colour and outline
    // from it.
    _isPopup = IsPopup(top);
    if (!_isPopup) {
      top.SetSize(Dress(top));
      return 1;
    }
    Stretch(top);
    auto& window = WindowOf(top);
    float height = 0;
    // Goes through a copy, because Backdrop changes the order of the children while they are
    // dressed.
    for (auto& child : std::vector(top.Children().begin(), top.Children().end())) {
      height = std::max(height, Dress(*child).y + 2 * kWindowEdge);
    }
    // Comes after dressing: Innermost looks for the layout groups and ignored marks that
    // DressGroup sets.
    Frame(Innermost(window), "popup", kWindowEdge);
    // A height of 1325 gives 1325 / 1060 = 1.25 and a scale of 0.8. Anything up to 1060 gives
    // exactly 1, which MakeGreyBox compares with.
    float excess = std::max(1.f, height / kScreenHeight);
    window.SetScale(vec3(1 / excess));
    return excess;
  }

 private:
  // ---- the window

  static bool IsBackdrop(const Node& node) {
    return IsNamed(node, {"background", "backdrop"}) && (node.Get<Button>() || node.Get<Image>());
  }
  // A backdrop, a close button or a title at any depth makes a popup, but lists are not searched:
  // what their entries hold says nothing about the screen.
  static bool IsPopup(const Node& node) {
    if (IsBackdrop(node) || (node.Get<Button>() && IsNamed(node, {"close"}))) return true;
    if (node.Get<Text>() && IsNamed(node, {"title", "header", "headline"})) return true;
    return std::ranges::any_of(node.Children(), [](auto& child) { return !IsList(*child) && IsPopup(*child); });
  }

  // The top fills the screen, so what it holds besides the backdrop gets a node that can be a panel.
  static Node& WindowOf(Node& top) {
    std::vector<Ref<Node>> held;
    std::ranges::copy_if(top.Children(), std::back_inserter(held), [](auto& child) { return !IsBackdrop(*child); });
    if (held.size() == 1 && !held[0]->Get<Graphic>()) return *held[0];
    auto& window = top.Add("Window");
    for (auto& child : held) window.Adopt(child);
    return window;
  }

  static bool IsSeen(const Node& node) {
    auto* element = node.Get<LayoutElement>();
    return !(element && element->IsIgnored()) && node.GetBelow<Graphic>();
  }
  // The last node on the way down that holds all there is to see.
  static Node& Innermost(Node& window) {
    auto found = std::ranges::find_if(window.Children(), [](auto& child) { return IsSeen(*child); });
    bool isOnly = std::ranges::count_if(window.Children(), [](auto& child) { return IsSeen(*child); }) == 1;
    // Goes down only while exactly one child is seen, so found is valid when it is read. A child
    // without a vertical group ends the descent.
    return isOnly && (*found)->Get<VerticalLayoutGroup>() ? Innermost(**found) : window;
  }

  static void Frame(Node& node, const std::string& stock, float edge) {
    Paint(node, stock, kPanel, Image::Mode::Tiled);
    if (auto* group = node.Get<LayoutGroup>()) group->SetPadding({edge, edge, edge, edge});
  }

  // ---- single things; each answers about how much room it takes, zero when nothing of it is seen

  vec2 Dress(Node& node) {
    // Controls come first, since their nodes can carry an image as well and would otherwise be
    // taken for pictures.
    if (auto* button = node.Get<Button>()) return DressButton(node, *button);
    if (auto* slider = node.Get<Slider>()) return MakeSlider(*slider, LabelOf(node));
    if (auto* toggle = node.Get<Toggle>()) return MakeToggle(*toggle, LabelOf(node));
    if (auto* input = node.Get<InputField>()) return MakeInput(*input, LabelOf(node));
    if (auto* scroll = node.Get<ScrollView>()) return DressScroll(node, *scroll);
    if (auto* text = node.Get<Text>()) return DressText(node, *text);
    if (auto* area = node.Get<BoxCollider>(); area && node.Get<Graphic>() == area) {
      node.GetOrAdd<LayoutElement>().SetIgnored(true);
      Stretch(node);
      return DressGroup(node);
    }
    if (node.Get<Graphic>() && node.Children().empty()) return DressPicture(node);
    return DressGroup(node);
  }

  vec2 DressText(Node& node, Text& text) {
    bool isTitle = IsNamed(node, {"title", "header", "headline"});
    auto words = LabelOf(node);
    // "_textField" comes out of TitleOf as "Text", which names nothing in particular, so it is
    // taken for running text. A text that is itself a list entry stays short whatever its name.
    bool isLong = !IsEntry(node) && (words == "Text" || IsNamed(node, {"description", "message", "body", "hint"}));
    // Only the first empty title gets the screen's title, later ones their own labels. A title
    // that already has words does not use it up.
    if (text.Get().empty()) text.Set(isTitle && !std::exchange(_hasTitle, true) ? _title : words);
    text.SetFont(isTitle ? "Dosis-ExtraBold" : "Cabin-Bold");
    text.SetFontSize(isTitle ? 80 : 46);
    text.SetAlign(TextAlign::Center | TextAlign::Middle);
    text.SetColor(_isPopup ? kInk : kLight);
    if (!_isPopup) text.SetOutline(0.08f, kInk);  // it may stand on anything
    text.SetWraps(isTitle || isLong);
    auto& fitter = node.GetOrAdd<ContentSizeFitter>();
    fitter.SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
    if (!isTitle && !isLong) fitter.SetMode(Axis::Horizontal, ContentSizeFitter::Mode::PreferredSize);
    // An estimate of 26 units a letter: "Amount" takes 156 by 57.5. Long text gets kLongText,
    // which makes StandsAlone give it a row of its own.
    float width = isTitle ? 900 : isLong ? kLongText : 26 * float(text.Get().size());
    node.SetSize({width, text.FontSize() * 1.25f});
    return node.Size();
  }

  vec2 DressButton(Node& node, Button& button) {
    if (IsNamed(node, {"background", "backdrop"})) {
      auto& image = node.GetOrAdd<Image>();
      image.SetColor(kDim);
      return Backdrop(node);
    }
    if (IsNamed(node, {"close"})) {
      Paint(node, "close", kRed.Border, Image::Mode::Simple);
      node.SetSize({112, 112});
      return node.Size();
    }
    auto hue = IsNamed(node, {"exit", "quit", "leave", "delete", "cancel", "remove", "stop"}) ? kRed : kBlue;
    auto words = LabelOf(node);
    auto icon = node.Children().empty() ? IconFor(node) : Sprite();
    // The first blue button without an icon becomes green. The exchange stands last, so red
    // buttons and those with icons do not use up the green.
    if (hue.Name == kBlue.Name && !icon && !std::exchange(_hasNextStep, true)) hue = kGreen;
    Paint(node, std::string(icon ? "round_" : "button_") + hue.Name, hue.Border);
    button.SetArt(StockSprite(std::string(icon ? "round_" : "button_") + hue.Name + "_down"), {});
    // "Collect" has 7 letters and gets 100 + 224 = 324; up to five letters the minimum of 260
    // holds.
    node.SetSize({icon ? kButtonHeight : std::max(260.f, 100 + 32 * float(words.size())), kButtonHeight});
    if (icon) {
      auto& sign = node.Add("Icon");
      sign.SetSize(vec2(0.6f * kButtonHeight));
      sign.Add<Image>().SetPicture(icon);
    } else if (node.Children().empty()) {
      AddLabel(node, words, hue.Border, 56);
    }
    for (auto& child : node.Children()) {
      if (auto* text = child->Get<Text>()) {
        Letter(*text, words, hue.Border, 56);
        Stretch(*child, {24, 12});
      } else if (!icon) {
        float height = Dress(*child).y;
        // Three quarters of the button's height are 96, so a picture 150 high shrinks to 0.64.
        // Lower children keep their size.
        if (height > 0) child->SetScale(vec3(std::min(1.f, 0.75f * kButtonHeight / height)));
      }
    }
    return node.Size();
  }

  static Sprite IconFor(const Node& node) {
    for (auto& word : WordsOf(node.Name())) {
      if (word == "play") continue;  // the next step is said in words
      if (auto icon = StockSprite("icon_" + (word == "settings" ? "gear" : word))) return icon;
    }
    return {};
  }

  vec2 DressScroll(Node& node, ScrollView& scroll) {
    auto& content = node.Add("content");
    // The index moves only past content itself: adopting a child takes it out of this node, and
    // the next one slides into its place.
    for (size_t i = 0; i < node.Children().size();) {
      auto child = node.Children()[i];
      if (child.get() == &content) {
        ++i;
      } else {
        content.Adopt(child);
      }
    }
    float rowWidth = std::exchange(_rowWidth, 1e6f);  // it scrolls sideways
    vec2 size = DressGroup(content);
    // Put back, or everything dressed after the scroll view would go into one endless row.
    _rowWidth = rowWidth;
    size = {std::clamp(size.x + 48, 700.f, 1300.f), std::clamp(size.y + 48, 300.f, 560.f)};
    Paint(node, "cell", kInset);
    node.GetOrAdd<RectMask>().SetPadding(vec4(8));
    node.SetSize(size);
    scroll.SetContent(content);
    return size;
  }

  // What fills the screen or its panel from behind.
  vec2 Backdrop(Node& node) {
    node.GetOrAdd<LayoutElement>().SetIgnored(true);
    Stretch(node);
    node.SetSiblingIndex(0);
    return {0, 0};
  }

  vec2 DressPicture(Node& node) {
    auto* image = node.Get<Image>();
    bool fills = IsNamed(node, {"background", "backdrop", "back", "fade", "frame"});
    if (image && fills) {
      Backdrop(node);
      image->SetColor(vec4(0));
      image->StopsTouches = false;
      return {0, 0};
    }
    if (IsNamed(node, {"progress", "fill", "bar"}) && image) {
      Paint(node, "bar_fill", kSun);
      node.SetSize({480, 56});
      return node.Size();
    }
    node.SetSize(vec2(kPicture));
    auto sprite = PictureNamedLike(node.Name());
    if (image && !image->Picture()) {
      image->SetPicture(sprite ? sprite : StockSprite("cell"));
      if (!sprite && !image->Picture()) image->SetColor(Hex(0xe9c48c));
    }
    if (!sprite) {
      auto& label = node.Add("Label");
      Stretch(label, {12, 12});
      auto& text = label.Add<Text>();
      text.Set(LabelOf(node));
      text.SetFont("Cabin-Bold");
      text.SetAutoSize(true, 20, 38);
      text.SetAlign(TextAlign::Center | TextAlign::Middle);
      text.SetColor(kInk);
    }
    return node.Size();
  }

  // ---- groups

  static void SetUp(LayoutGroup& group) {
    group.SetAlignment(ChildAlignment::MiddleCenter);
    if (auto* line = dynamic_cast<LineLayoutGroup*>(&group)) {
      line->SetSpacing(kSpacing);
      for (auto axis : {Axis::Horizontal, Axis::Vertical}) line->SetExpands(axis, false);
    }
    auto& fitter = group.Owner().GetOrAdd<ContentSizeFitter>();
    for (auto axis : {Axis::Horizontal, Axis::Vertical}) fitter.SetMode(axis, ContentSizeFitter::Mode::PreferredSize);
  }

  struct Item {
    Node* At;
    vec2 Size;
  };

  static bool StandsAlone(const Item& item) {
    return IsList(*item.At) || item.At->Get<ScrollView>() || item.Size.x >= kLongText;
  }

  // Puts as many in a row as there is room for.
  vec2 DressList(Node& node, const std::vector<Item>& items) const {
    vec2 cell(0);
    for (auto& item : items) cell = glm::max(cell, item.Size);
    // With a row width of 1250 and five cells of 260 by 128, 1250 / 284 lets 4 fit. That makes 2
    // rows, and 3 columns spread them evenly instead of 4 and 1; the answer is 828 by 280. A cell
    // wider than the row still counts as one.
    int count = int(items.size()), fitting = std::max(1, int(_rowWidth / (cell.x + kSpacing)));
    int rows = (count + fitting - 1) / fitting, columns = (count + rows - 1) / rows;
    if (rows > 1 && !node.Get<LayoutGroup>()) {
      auto& grid = node.Add<GridLayoutGroup>();
      grid.SetCellSize(cell);
      grid.SetSpacing(vec2(kSpacing));
      grid.SetLimit(GridLayoutGroup::Limit::Columns, columns);
    } else if (!node.Get<LayoutGroup>()) {
      node.Add<HorizontalLayoutGroup>();
    }
    SetUp(*node.Get<LayoutGroup>());
    return (cell + kSpacing) * vec2(columns, rows) - kSpacing;
  }

  vec2 DressGroup(Node& node) {
    std::vector<Item> titles, buttons, rest, corners;
    for (auto& child : std::vector(node.Children().begin(), node.Children().end())) {
      vec2 size = Dress(*child);
      Item item{child.get(), size};
      if (size == vec2(0)) {
        // A container that was given a layout group while empty stays in the layout, so it can
        // take room once it is filled.
        if (!child->Get<LayoutGroup>()) child->GetOrAdd<LayoutElement>().SetIgnored(true);
      } else if (IsNamed(*child, {"close"})) {
        corners.push_back(item);
      } else if (child->Get<Text>() && IsNamed(*child, {"title", "header", "headline"})) {
        titles.push_back(item);
      } else {
        (child->Get<Button>() ? buttons : rest).push_back(item);
      }
    }
    if (titles.empty() && buttons.empty() && rest.empty()) {
      if (!corners.empty()) {
        // A node that holds nothing but a close button passes its size up. "_closeButtonContainer"
        // is then put in the corner of its parent by its own name.
        node.SetSize(corners[0].Size);
        return corners[0].Size;
      }
      bool isHolder = IsNamed(node, {"container", "root", "holder", "parent", "content", "group", "slots", "layout"});
      if (isHolder && node.Children().empty() && node.Components().empty()) SetUp(node.Add<HorizontalLayoutGroup>());
      return {0, 0};
    }
    for (auto& corner : corners) {
      corner.At->GetOrAdd<LayoutElement>().SetIgnored(true);
      corner.At->SetAnchors({1, 1}, {1, 1});
      corner.At->SetAnchoredPosition({-28, -28});
    }
    if (IsList(node)) return DressList(node, rest.empty() ? buttons : rest);
    if (!node.Get<LayoutGroup>()) node.Add<VerticalLayoutGroup>();
    SetUp(*node.Get<LayoutGroup>());
    vec2 total(0);
    auto put = [&](Node& child, vec2 size) {
      // Moving each to the end makes the order of these calls the order on the screen: titles, the
      // rest, buttons.
      child.SetSiblingIndex(INT32_MAX);
      total = {std::max(total.x, size.x), total.y + size.y + kSpacing};
    };
    for (auto& item : titles) put(*item.At, item.Size);
    for (auto* items : {&rest, &buttons}) {
      for (size_t i = 0; i < items->size();) {
        size_t first = i;
        float width = 0, height = 0;
        // The first item is taken even if it is too wide, so the loop always moves on. With 1250
        // to fill, three buttons of 324 bring width to 1044 with their spacing; a fourth would
        // need 1368 and starts a new row.
        for (; i < items->size() && (i == first || width + (*items)[i].Size.x <= _rowWidth); ++i) {
          if (i != first && (StandsAlone((*items)[i]) || StandsAlone((*items)[i - 1]))) break;
          width += (*items)[i].Size.x + kSpacing;
          height = std::max(height, (*items)[i].Size.y);
        }
        if (i - first == 1) {
          put(*(*items)[first].At, (*items)[first].Size);
          continue;
        }
        auto& row = node.Add("Row");
        SetUp(row.Add<HorizontalLayoutGroup>());
        for (size_t k = first; k < i; ++k) row.Adopt(Self((*items)[k].At));
        bool isAllWords = std::ranges::all_of(row.Children(), [](auto& child) { return child->template Get<Text>(); });
        if (isAllWords) row.Get<HorizontalLayoutGroup>()->SetSpacing(2 * kSpacing);
        put(row, {width, height});
      }
    }
    // An entry with an icon of 150 by 150 and "Amount" of 156 by 57.5 gets a row of 354 by 150.
    // With the spacing below it and 36 of padding on each side, it answers 426 by 246.
    if (IsEntry(node) && titles.size() + rest.size() + buttons.size() > 1 && !node.Get<Graphic>()) {
      Frame(node, "panel", 36);
      total += 72;
    }
    return total;
  }

  std::string _title;
  float _rowWidth;
  bool _isPopup = false, _hasTitle = false, _hasNextStep = false;
};
}  // namespace

const std::vector<std::string>& GreyBoxAtlases() {
  static const std::vector<std::string> atlases{"Interface", "Medium"};
  return atlases;
}

Ref<Node> MakeGreyBox(const std::string& name, const ComponentType& type) {
  // Wider rows mean fewer of them: five entries 426 wide take three rows at 1250 and two at 1500.
  // Each try grows a new tree, because dressing adds and moves nodes and cannot be repeated on the
  // same one.
  for (float rowWidth : {1250.f, 1500.f, 1800.f}) {
    auto top = std::make_shared<Node>(name);
    GrowFields(top->Add(type));
    if (top->GetBelow<Animator>()) top->GetOrAdd<CanvasGroup>();
    float excess = Dresser(TitleOf(name), rowWidth).DressScreen(*top);
    // 1800 is the last try and is taken even if too high; DressScreen has already scaled its
    // window down.
    if (excess == 1 || rowWidth == 1800) return top;
  }
  return nullptr;
}

Task<std::string> WriteGreyBoxAsync(std::string key, std::string folder, Ref<ITemplateSource> source) {
  auto* type = ComponentType::Find(key + "View");
  if (!type) type = ComponentType::Find(key);
  if (!type) throw InvalidOperation("There is no component \"" + key + "View\" or \"" + key + "\".");
  // Holds the atlases until the coroutine ends, past the lookups in MakeGreyBox.
  std::vector<Ref<void>> atlases;
  for (auto& atlas : GreyBoxAtlases()) atlases.push_back(co_await source->LoadAtlasAsync(atlas));
  std::string file = folder + "/" + key + ".json";
  Files::Replace(file, WriteTree(*MakeGreyBox(key, *type)));
  co_return file;
}

}  // namespace Engine
