// Pictures of the user interface, compared with stored ones.
#include "base/RunToEnd.h"
#include "engine/content/Catalogue.h"
#include "engine/device/DrawnAlerts.h"
#include "engine/graphics/PictureTest.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayoutGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"

using namespace Engine;

namespace {
const vec4 kInk{0.29f, 0.17f, 0.25f, 1}, kCream{1, 0.98f, 0.94f, 1}, kLeaf{0.16f, 0.35f, 0.2f, 1};

// Holds the scene for one test: a font, the atlas under the name "Interface" and a canvas to build
// on. The helpers add a node to any parent and hand back the component, so parts are nested by
// passing its Owner() on.
struct Gallery : PictureTest {
  Input TheInput;
  Node* Page;
  Ref<ImageData> Atlas;

  explicit Gallery(vec2 size) : PictureTest(size) {
    Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
    auto catalogue = std::make_shared<Catalogue>(ContentPlaces{FindInstalledContent()});
    RunToEnd(catalogue->Initialize());
    // The catalogue comes in as a parameter because a coroutine keeps its parameters in its own
    // frame, while captures would stay in the lambda. The handle lives in that frame too, until
    // the wait is over.
    auto load = [](Ref<Catalogue> from) -> Task<Ref<ImageData>> {
      auto handle = from->Load<ImageData>("Interface");
      co_return co_await handle;
    };
    Atlas = RunToEnd(load(catalogue));
    // Has to come before the first AddImage or AddButton, which look their sprites up under this
    // name.
    Sprites::Add("Interface", Atlas);
    Page = &Scene.Root().Add("Canvas");
    Page->Add<Canvas>();
  }

  static Node& AddNode(Node& parent, vec2 at, vec2 size) {
    auto& node = parent.Add("node");
    node.SetSize(size);
    node.SetPosition(vec3(at, 0));
    return node;
  }
  static Image& AddImage(Node& parent, vec2 at, vec2 size, const std::string& sprite,
                         Image::Mode mode = Image::Mode::Simple) {
    auto& image = AddNode(parent, at, size).Add<Image>();
    // With an empty name the image keeps no sprite and is drawn as a plain area in its colour.
    if (!sprite.empty()) image.SetPicture(Sprites::Find("Interface[" + sprite + "]"));
    image.SetDrawMode(mode);
    return image;
  }
  static Text& AddText(Node& parent, vec2 at, vec2 size, std::string words, float fontSize, vec4 color = kInk) {
    auto& text = AddNode(parent, at, size).Add<Text>();
    text.SetFontSize(fontSize);
    text.SetAlign(TextAlign::Center | TextAlign::Middle);
    text.SetColor(color);
    text.Set(std::move(words));
    return text;
  }
  static Button& AddButton(Node& parent, vec2 at, vec2 size, const std::string& hue, std::string label) {
    auto& image = AddImage(parent, at, size, "button_" + hue, Image::Mode::Sliced);
    auto& button = image.Owner().Add<Button>();
    button.SetArt(Sprites::Find("Interface[button_" + hue + "_down]"), {});
    // The label is a child of the picture, so its place counts from the button, 8 above the
    // middle.
    AddText(image.Owner(), {0, 8}, size, std::move(label), 44, kCream).SetOutline(0.08f, kLeaf);
    return button;
  }
};
}  // namespace

TEST_CASE("an alert asks above everything and goes with its answer") {
  Gallery gallery({1280, 720});
  Fonts::Load("Cabin-Bold", "/usr/share/fonts/opentype/cabin/Cabin-Bold.otf");
  auto answer = std::make_shared<DrawnAlerts>()->Show(
      {"No connection", "The farm can't be reached. Check your connection and try again.", "Try again", "", "Later",
       true},
      {});
  gallery.Take(0.1);
  // Comes 0.1 seconds after the alert was shown and must not answer it. The same tap at 0.7
  // seconds does.
  gallery.TheInput.Tap({640, 50});  // the second of a double tap
  gallery.Take(0.1);
  CHECK(!answer.IsDone());
  gallery.Take(0.5);
  gallery.Check("alert");
  gallery.TheInput.Tap({640, 50});
  gallery.Take(0.1);
  // Ends the test here if there is no answer yet, since the next line runs the task to its end.
  REQUIRE(answer.IsDone());
  CHECK(RunToEnd(std::move(answer)) == AlertAnswer::Cancelled);
  gallery.Take(0.1);
  CHECK(gallery.Scene.Root().Find("Alert") == nullptr);

  // Where only buttons answer, the back key presses the one that refuses.
  answer = std::make_shared<DrawnAlerts>()->Show({"Need a hand?", "This opens our help page.", "OK", "", "Cancel"}, {});
  gallery.Take(0.1);
  gallery.TheInput.KeyDown(Key::Back);
  gallery.Take(0.1);
  CHECK(RunToEnd(std::move(answer)) == AlertAnswer::Negative);

  // It answers one alert at a time, the upper one first.
  auto lower = std::make_shared<DrawnAlerts>()->Show({"Need a hand?", "This opens our help page.", "OK"}, {});
  auto upper = std::make_shared<DrawnAlerts>()->Show({"No connection", "Try again later.", "OK"}, {});
  // These alerts have no button that refuses, and the key still has to finish them. Each press may
  // end just one, which the checks between the two presses hold it to.
  gallery.TheInput.KeyDown(Key::Back);
  gallery.Take(0.1);
  CHECK(upper.IsDone());
  REQUIRE(!lower.IsDone());
  gallery.TheInput.KeyDown(Key::Back);
  gallery.Take(0.1);
  CHECK(lower.IsDone());
}

TEST_CASE("pictures are stretched, sliced, tiled, filled and masked") {
  Gallery gallery({1200, 800});
  auto& page = *gallery.Page;
  using Mode = Image::Mode;
  gallery.AddImage(page, {-480, 290}, {160, 160}, "star_full");
  gallery.AddImage(page, {-280, 290}, {200, 100}, "star_full");
  // Same sprite and box as the one before, so the two differ only by the kept proportions.
  gallery.AddImage(page, {-60, 290}, {200, 100}, "star_full").SetPreserveAspect(true);
  gallery.AddImage(page, {170, 290}, {200, 120}, "button_green", Mode::Sliced);
  gallery.AddImage(page, {430, 290}, {260, 180}, "panel", Mode::Tiled);

  using Fill = Image::Fill;
  int x = 0;
  for (auto fill : {Fill::Horizontal, Fill::Vertical, Fill::Radial90, Fill::Radial180, Fill::Radial360}) {
    for (bool reversed : {false, true}) {
      // The counter runs on through both loops, so the ten pictures stand in one row, 113 apart,
      // from -510 to 507.
      auto& image = gallery.AddImage(page, {-510.f + float(x++) * 113, 110}, {100, 100}, "coin", Mode::Filled);
      image.SetFillMethod(fill);
      image.SetFillReversed(reversed);
      // For Radial360 this is 126 degrees, more than a quarter, so that picture is made of two
      // wedges.
      image.SetFillAmount(0.35f);
    }
  }
  gallery.AddImage(page, {-300, -20}, {480, 56}, "bar_track", Mode::Sliced);
  // The shift by 90 lines up the left ends: -300 - 240 and -390 - 150 are both -540.
  gallery.AddImage(page, {-300 - 90, -20}, {300, 56}, "bar_fill", Mode::Sliced);

  auto& window = gallery.AddImage(page, {-400, -220}, {300, 240}, "").Owner();
  window.Get<Image>()->SetColor({0.53f, 0.82f, 0.9f, 1});
  // The padding leaves 260 by 200 of the window's 300 by 240. The rays reach past it above and to
  // the right, and the turned gem past its lower edge.
  window.Add<RectMask>().SetPadding({20, 20, 20, 20});
  gallery.AddImage(window, {60, 60}, {300, 300}, "rays");
  gallery.AddImage(window, {0, -60}, {160, 160}, "gem").Owner().SetEuler({0, 0, 30});

  auto& round = gallery.AddImage(page, {0, -220}, {240, 240}, "round_blue").Owner();
  round.Add<Mask>();
  gallery.AddImage(round, {0, 0}, {240, 240}, "rays");
  // Reaches from 0 to 160 across, past the mask's own edge at 120, so there is something to cut
  // off.
  gallery.AddImage(round, {80, -80}, {160, 160}, "coin");

  auto& faded = gallery.AddNode(page, {380, -220}, {200, 200});
  faded.Add<CanvasGroup>().SetAlpha(0.5f);
  gallery.AddImage(faded, {-60, 0}, {216, 216}, "popup", Mode::Tiled);
  // Overlaps the popup from -10 to 48 across, so the stored picture also holds how two parts of a
  // faded group show where they cover each other.
  gallery.AddImage(faded, {60, 0}, {140, 140}, "gem");
  gallery.Check("images");
}

TEST_CASE("a window arranges its parts, and its controls work") {
  Gallery gallery({1200, 900});
  // The height of 0 is a placeholder: the fitter added below sets it from what the column wants.
  auto& window = gallery.AddImage(*gallery.Page, {0, 0}, {900, 0}, "popup", Image::Mode::Tiled).Owner();
  auto& column = window.Add<VerticalLayoutGroup>();
  column.SetPadding({72, 72, 64, 64});
  column.SetSpacing(28);
  column.SetAlignment(ChildAlignment::UpperCenter);
  column.SetExpands(Axis::Vertical, false);
  window.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);

  gallery.AddText(window, {0, 0}, {700, 90}, "Your farm", 80);
  auto& input = gallery.AddImage(window, {0, 0}, {620, 80}, "cell", Image::Mode::Sliced).Owner().Add<InputField>();
  auto& label = gallery.AddText(input.Owner(), {0, 0}, {540, 70}, "", 44);
  label.SetAlign(TextAlign::Left | TextAlign::Middle);
  auto& hint = gallery.AddText(input.Owner(), {0, 0}, {540, 70}, "Its name", 44, {0.29f, 0.17f, 0.25f, 0.4f});
  hint.SetAlign(TextAlign::Left | TextAlign::Middle);
  auto& caret = gallery.AddImage(input.Owner(), {0, 0}, {4, 48}, "");
  caret.SetColor(kInk);
  input.SetParts(label, hint.Owner(), caret.Owner());

  auto& grid = gallery.AddNode(window, {0, 0}, {700, 0});
  auto& cells = grid.Add<GridLayoutGroup>();
  cells.SetCellSize({100, 100});
  cells.SetSpacing({16, 16});
  cells.SetAlignment(ChildAlignment::UpperCenter);
  // At a width of 700, (700 + 16) / 116 gives six columns, so the eight icons take two rows and
  // the fitter gets a height of 216.
  grid.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
  for (auto* icon : {"gem", "coin", "star_full", "star_empty", "gem", "coin", "tag", "close"}) {
    auto& cell = gallery.AddImage(grid, {0, 0}, {100, 100}, "cell", Image::Mode::Sliced);
    gallery.AddImage(cell.Owner(), {0, 0}, {70, 70}, icon).SetPreserveAspect(true);
  }

  auto& track = gallery.AddImage(window, {0, 0}, {620, 56}, "bar_track", Image::Mode::Sliced).Owner();
  auto& slider = track.Add<Slider>();
  auto& fill = gallery.AddImage(track, {0, 0}, {0, 56}, "bar_fill", Image::Mode::Sliced).Owner();
  slider.SetParts(fill, nullptr);
  slider.SetValue(0.6f);

  auto& row = gallery.AddNode(window, {0, 0}, {720, 120});
  // Two buttons of 340 and the gap of 24 take 704 of the row's 720.
  row.Add<HorizontalLayoutGroup>().SetSpacing(24);
  gallery.AddButton(row, {0, 0}, {340, 120}, "red", "Leave");
  auto& stay = gallery.AddButton(row, {0, 0}, {340, 120}, "green", "Stay");

  // The layout has to run before the test asks where the parts are, as most were added at {0, 0}.
  gallery.Take();
  auto at = [](Node& node) { return vec2(node.WorldPosition()); };
  gallery.TheInput.Tap(at(input.Owner()));
  gallery.Take();
  // The line break is dropped as a control character, while the tag stays in the content as plain
  // letters.
  gallery.TheInput.TextTyped("Bean <b>& Son\n");
  // Home and Right put the caret behind the B, Delete takes the e after it, and the accented
  // letter goes in there. That letter has two bytes, so a caret counted in bytes would show up in
  // the check below.
  gallery.TheInput.KeyDown(Key::Home);
  gallery.TheInput.KeyDown(Key::Right);
  gallery.TheInput.KeyDown(Key::Delete);
  gallery.TheInput.TextTyped("\u00e9");
  // Pressed and not released, which takes the focus from the input and leaves the button held down
  // for the picture.
  gallery.TheInput.PointerDown(at(stay.Owner()));
  gallery.Take();
  CHECK(input.Content() == "B\u00e9an <b>& Son");
  CHECK(!input.IsFocused());
  // Focused again so that the picture has the caret in it.
  input.Focus();
  gallery.Check("window");
}

TEST_CASE("a list shows a part of its rows") {
  Gallery gallery({700, 700});
  auto& list = gallery.AddImage(*gallery.Page, {0, 0}, {600, 600}, "panel", Image::Mode::Tiled).Owner();
  auto& window = gallery.AddNode(list, {0, 0}, {560, 540});
  window.Add<RectMask>();
  auto& content = gallery.AddNode(window, {0, 0}, {560, 0});
  // Anchors and pivot at the middle of the upper edge make the content grow downwards when the
  // fitter sets its height.
  content.SetAnchors({0.5f, 1}, {0.5f, 1});
  content.SetPivot({0.5f, 1});
  auto& column = content.Add<VerticalLayoutGroup>();
  column.SetSpacing(12);
  column.SetExpands(Axis::Vertical, false);
  column.SetAlignment(ChildAlignment::UpperCenter);
  content.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
  // Twenty rows of 96 and 19 gaps of 12 make 2148, about four times the window's 540, so there is
  // enough to scroll.
  for (int i = 1; i <= 20; ++i) {
    auto& row = gallery.AddImage(content, {0, 0}, {540, 96}, "cell", Image::Mode::Sliced).Owner();
    gallery.AddImage(row, {-215, 0}, {64, 64}, i % 3 ? "coin" : "gem").SetPreserveAspect(true);
    gallery.AddText(row, {30, 0}, {380, 80}, "Field " + std::to_string(i), 44);
  }
  auto& view = list.Add<ScrollView>();
  view.SetContent(content);
  view.SetViewport(window);
  view.SetDirections(false, true);
  gallery.Take();
  // Begins at the upper end, from where the drag upwards brings later rows into view.
  view.SetNormalizedPosition(1, 1);
  gallery.TheInput.PointerDown({350, 200});
  gallery.Take(0.016);
  // Moves by 10 with a frame after each step, so the list sees a steady drag of 200 and not one
  // jump.
  for (int i = 1; i <= 20; ++i) {
    gallery.TheInput.PointerMove({350, 200 + i * 10});
    gallery.Take(0.016);
  }
  gallery.TheInput.PointerUp({350, 400});
  // Nearly two seconds of frames after the release, for any movement left in the list to die down
  // before the picture.
  for (int i = 0; i < 120; ++i) gallery.Take(0.016);
  // The content is 1608 longer than the window, so a drag of 200 alone would lead from 1 to about
  // 0.88.
  CHECK(view.NormalizedPosition().y < 0.9f);
  gallery.Check("list");
}
