/*
 * Checks the layout of rows, columns, grids and fitters by the places that children end up with.
 * Each case builds its own scene, changes it, lets a frame pass with Step or asks for layout
 * directly, and compares the result with numbers worked out by hand. Places are read through
 * PlaceOf, which counts from the upper left corner whatever the pivots are. Paragraph gives a
 * height that depends on the width, which only comes out right if the horizontal axis is finished
 * first.
 */
#include "engine/ui/Layout.h"

#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayoutGroup.h"

using namespace Engine;

namespace {
// Is as high as its letters need at the width that it has, like a text.
class Paragraph : public Component, public ILayoutPart {
 public:
  static void Describe(Fields<Paragraph>&) {}
  ILayoutPart* AsLayoutPart() override { return this; }
  // Asks for 1000 / width as its height, so 200 wide gives 5 and 50 wide gives 20. Every question
  // is counted, for either axis.
  LayoutSize WantedSize(Axis axis) const override {
    ++Asked;
    float area = 1000;
    return axis == Axis::Horizontal ? LayoutSize{0, 100, -1} : LayoutSize{0, area / Owner().Size().x, -1};
  }
  // Shared by all paragraphs and kept from one test case to the next, so a test must reset it
  // before it counts.
  static inline int Asked = 0;
};

// Left, top, width and height of a child, counted from its parent's upper left corner.
vec4 PlaceOf(const Node& child) {
  auto bounds = child.Bounds(), room = child.Parent()->Bounds();
  vec3 place = child.Position();
  return {place.x + bounds.Min.x - room.Min.x, room.Max.y - place.y - bounds.Max.y, bounds.Size()};
}
Node& AddBox(Node& parent, vec2 size) {
  auto& child = parent.Add("box");
  child.SetSize(size);
  return child;
}
// Marked layout runs in the frame, so places are read after this unless a test rebuilds by hand.
void Step() { FrameLoop::Main().Step(0.1); }
}  // namespace

TEST_CASE("a row places its children and shares out what is left") {
  Scene scene;
  auto& row = scene.Root().Add("row");
  row.SetSize({500, 100});
  auto& group = row.Add<HorizontalLayoutGroup>();
  group.SetPadding({10, 20, 5, 15});
  group.SetSpacing(10);
  group.SetExpands(Axis::Horizontal, false);
  group.SetExpands(Axis::Vertical, false);
  auto& left = AddBox(row, {50, 30});
  auto& hidden = AddBox(row, {50, 30});
  auto& right = AddBox(row, {80, 40});
  // Another pivot than its neighbour's must make no difference to the place.
  right.SetPivot({0, 0});
  hidden.SetActive(false);
  Step();
  CHECK(PlaceOf(left) == vec4(10, 5, 50, 30));
  // 10 padding + 50 + 10 spacing = 70: the inactive box takes neither room nor spacing.
  CHECK(PlaceOf(right) == vec4(70, 5, 80, 40));

  group.SetAlignment(ChildAlignment::LowerRight);
  Step();
  // The boxes need 140 of the 470 inside the padding, so the row starts at 10 + 330 = 340.
  // Downwards each is aligned alone: 5 + (80 - 30) = 55 here and 5 + (80 - 40) = 45 for the other.
  CHECK(PlaceOf(left) == vec4(340, 55, 50, 30));
  CHECK(PlaceOf(right) == vec4(400, 45, 80, 40));

  hidden.SetActive(true);
  group.SetReversed(true);
  group.SetAlignment(ChildAlignment::UpperLeft);
  Step();
  // Starts from the last child: 10, then 10 + 80 + 10 = 100, then 100 + 50 + 10 = 160.
  CHECK(PlaceOf(right).x == 10);
  CHECK(PlaceOf(hidden).x == 100);
  CHECK(PlaceOf(left).x == 160);

  group.SetReversed(false);
  hidden.Destroy();
  group.SetControlsSize(Axis::Horizontal, true);
  left.Add<LayoutElement>().SetWantedSize(Axis::Horizontal, {20, 100, 1});
  right.Add<LayoutElement>().SetWantedSize(Axis::Horizontal, {50, 150, 3});
  Step();
  Step();
  CHECK(PlaceOf(left) == vec4(10, 5, 152.5, 30));  // 210 units left over, shared 1 to 3
  // Begins at 10 + 152.5 + 10 and gets its preferred 150 plus three shares of 52.5. The height
  // stays, as only the width is controlled.
  CHECK(PlaceOf(right) == vec4(172.5, 5, 307.5, 40));
  row.SetSize({200, 100});  // between the smallest and the preferred size
  Step();
  CHECK(PlaceOf(left).z == doctest::Approx(20 + 80 * 90.f / 180));
  CHECK(PlaceOf(right).z == doctest::Approx(50 + 100 * 90.f / 180));
}

TEST_CASE("a popup grows with its text and puts its buttons below") {
  Scene scene;
  auto& popup = scene.Root().Add("popup");
  popup.SetSize({220, 0});
  auto& column = popup.Add<VerticalLayoutGroup>();
  column.SetPadding({10, 10, 10, 10});
  column.SetSpacing(5);
  column.SetControlsSize(Axis::Horizontal, true);
  column.SetControlsSize(Axis::Vertical, true);
  column.SetExpands(Axis::Vertical, false);
  // The height comes from what the column wants, so the 0 set above is just a start.
  popup.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
  auto& text = popup.Add("text");
  text.Add<Paragraph>();
  auto& buttons = popup.Add("buttons");
  buttons.Add<HorizontalLayoutGroup>();
  AddBox(buttons, {60, 40});
  Step();
  CHECK(PlaceOf(text) == vec4(10, 10, 200, 5));
  CHECK(PlaceOf(buttons) == vec4(10, 20, 200, 40));
  // 10 + 5 + 5 + 40 + 10: both paddings, the text, the spacing and the row of buttons.
  CHECK(popup.Size() == vec2(220, 70));

  popup.SetSize({70, 0});  // narrower: the text needs more lines
  Step();
  // Inside the padding 50 are left, so the text needs 1000 / 50 = 20 and the popup grows by 15.
  CHECK(PlaceOf(text) == vec4(10, 10, 50, 20));
  CHECK(popup.Size() == vec2(70, 85));
}

TEST_CASE("layout runs at once when code asks for it") {
  Scene scene;
  auto& column = scene.Root().Add("column");
  column.SetSize({100, 100});
  // If the boxes expanded, the 40 left over would give each slot 20 more, and the second would
  // begin at 50.
  column.Add<VerticalLayoutGroup>().SetExpands(Axis::Vertical, false);
  AddBox(column, {10, 30});
  auto& second = AddBox(column, {10, 30});
  RebuildLayout(column);
  CHECK(PlaceOf(second).y == 30);
}

TEST_CASE("a still screen is not laid out again, and what changes below an inactive node is found later") {
  Scene scene;
  auto& page = scene.Root().Add("page");
  auto& row = page.Add("row");
  row.SetSize({100, 100});
  row.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
  row.Add<Paragraph>();
  Step();
  // Sizes that layout sets mark their nodes again, so it gets time to settle before the counting
  // starts.
  Step();
  Paragraph::Asked = 0;
  Step();
  CHECK(Paragraph::Asked == 0);
  page.SetActive(false);
  // The mark made here has to outlast the time in which the page is inactive, for nothing else
  // asks for layout later.
  row.SetSize({50, 100});
  Step();
  CHECK(Paragraph::Asked == 0);
  page.SetActive(true);
  Step();
  // 1000 / 50, from the width that was set while the page was hidden.
  CHECK(row.Size().y == 20);
}

TEST_CASE("a grid fills its cells in the order asked for") {
  using Grid = GridLayoutGroup;
  // Cells of 40 by 20 with gaps of 10 repeat every 50 and 30 units. Three columns just fill the
  // 140, and three rows fit into the 90. In the centred case two columns and three rows take 90 by
  // 80, which leaves 25 and 5 in front; the single row runs on to 200, past the node's edge.
  struct {
    Grid::Corner Corner;
    Axis First;
    Grid::Limit Limit;
    int Count;
    ChildAlignment Alignment;
    vec2 Second, Last;  // places of the second and the fifth child
  } cases[] = {
      {Grid::Corner::UpperLeft,
       Axis::Horizontal,
       Grid::Limit::Flexible,
       0,
       ChildAlignment::UpperLeft,
       {50, 0},
       {50, 30}},
      {Grid::Corner::UpperLeft, Axis::Vertical, Grid::Limit::Flexible, 0, ChildAlignment::UpperLeft, {0, 30}, {50, 30}},
      {Grid::Corner::LowerRight,
       Axis::Horizontal,
       Grid::Limit::Columns,
       2,
       ChildAlignment::UpperLeft,
       {0, 60},
       {50, 0}},
      {Grid::Corner::UpperLeft,
       Axis::Horizontal,
       Grid::Limit::Columns,
       2,
       ChildAlignment::MiddleCenter,
       {75, 5},
       {25, 65}},
      {Grid::Corner::UpperLeft, Axis::Vertical, Grid::Limit::Rows, 1, ChildAlignment::UpperLeft, {50, 0}, {200, 0}},
  };
  for (auto& c : cases) {
    Scene scene;
    auto& node = scene.Root().Add("grid");
    node.SetSize({140, 90});
    auto& grid = node.Add<Grid>();
    grid.SetCellSize({40, 20});
    grid.SetSpacing({10, 10});
    grid.SetStart(c.Corner, c.First);
    grid.SetLimit(c.Limit, c.Count);
    grid.SetAlignment(c.Alignment);
    // Their own size of 1 by 1 must give way to the cell size.
    for (int i = 0; i < 5; ++i) AddBox(node, {1, 1});
    Step();
    CHECK(PlaceOf(*node.Children()[1]) == vec4(c.Second, 40, 20));
    CHECK(PlaceOf(*node.Children()[4]) == vec4(c.Last, 40, 20));
  }
}

// No frame passes in this test: the fitter has to answer each change of mode, frame or width at
// once. At a ratio of 2, a frame of 400 by 100 holds 200 by 100 and is covered by 400 by 200.
TEST_CASE("a picture keeps its shape inside or around its parent") {
  using Mode = AspectRatioFitter::Mode;
  Scene scene;
  auto& frame = scene.Root().Add("frame");
  frame.SetSize({400, 100});
  auto& picture = frame.Add("picture");
  auto& fitter = picture.Add<AspectRatioFitter>();
  fitter.SetAspectRatio(2);
  fitter.SetAspectMode(Mode::FitInParent);
  CHECK(picture.Size() == vec2(200, 100));
  fitter.SetAspectMode(Mode::EnvelopeParent);
  CHECK(picture.Size() == vec2(400, 200));
  frame.SetSize({100, 100});
  CHECK(picture.Size() == vec2(200, 100));
  fitter.SetAspectMode(Mode::WidthControlsHeight);
  picture.SetSize({60, 0});
  CHECK(picture.Size() == vec2(60, 30));
}
