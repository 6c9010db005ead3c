/*
 * Tests texts through their public methods: how they are drawn, where lines break, what size they
 * ask for, where links are, how a handler changes the mesh, and what a full atlas or odd input
 * does. Each case builds its own TextTest, whose Add puts a text on a new node of the scene, while
 * the fonts are loaded once for all cases. Where line breaks are checked, a tag gives the letters
 * a fixed width, so the expected lines don't depend on the font.
 */
#include "engine/text/Text.h"

#include "base/Utf8.h"
#include "engine/graphics/PictureTest.h"
#include "engine/text/GlyphAtlas.h"

using namespace Engine;

namespace {
struct TextTest : PictureTest {
  explicit TextTest(vec2 size = {640, 480}) : PictureTest(size) {
    // The first fixture loads the fonts, later ones skip it. The fallback serves letters that the
    // font of a text lacks.
    static const bool loaded = [] {
      Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
      Fonts::Load("Cabin-Bold", "/usr/share/fonts/opentype/cabin/Cabin-Bold.otf");
      Fonts::SetFallbacks({Fonts::Load("DejaVu", "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf")});
      return true;
    }();
    (void)loaded;
  }
  Text& Add(vec2 at, vec2 size, std::string words, float fontSize = 36,
            int align = TextAlign::Center | TextAlign::Middle) {
    auto& node = Scene.Root().Add("text");
    node.SetPosition(vec3(at, 0));
    node.SetSize(size);
    auto& text = node.Add<Text>();
    text.SetFont("Dosis-ExtraBold");
    text.SetFontSize(fontSize);
    text.SetAlign(align);
    text.SetColor({0.29f, 0.17f, 0.25f, 1});
    text.Set(std::move(words));
    return text;
  }
};
const vec4 kLight{1, 0.98f, 0.94f, 1}, kGreen{0.16f, 0.35f, 0.2f, 1}, kBerry{0.43f, 0.13f, 0.22f, 1};
}  // namespace

TEST_CASE("texts have outlines, shadows, tags, sizes and alignments") {
  TextTest test({1000, 760});
  auto& title = test.Add({0, 300}, {900, 120}, "Good harvest!", 96);
  title.SetColor(kLight);
  title.SetOutline(0.08f, kBerry);
  auto& button = test.Add({-250, 190}, {400, 100}, "Next field", 80);
  button.SetColor(kLight);
  button.SetOutline(0.08f, kGreen);
  button.SetShadow({0, -0.08f}, kGreen);
  auto& soft = test.Add({250, 190}, {400, 100}, "12,450", 64);
  soft.SetShadow({0.04f, -0.06f}, {0, 0, 0, 0.5f}, 0.12f);
  auto& body = test.Add({-250, 20}, {420, 200},
                        "Ripe after <color=#b8334a>3 more</color> levels. Come back <b>tomorrow</b>, there is "
                        "<size=150%>more</size> to pick.",
                        38, TextAlign::Left | TextAlign::Top);
  body.SetFont("Cabin-Bold");
  auto& right =
      test.Add({250, 20}, {420, 200}, "Right and low,\nwith wide words", 38, TextAlign::Right | TextAlign::Bottom);
  // In hundredths of the size: at 38, lines move 5.7 closer together and spaces grow by 11.4.
  right.SetSpacing(-15, 30);
  auto& fits = test.Add({-250, -160}, {420, 60}, "This text takes the size at which it fits", 60);
  fits.SetAutoSize(true, 10, 60);
  test.Add({250, -160}, {420, 60}, "Äpfel, žluťoučký kůň, Ελλάδα, Привет", 30).SetFont("Cabin-Bold");
  for (int i = 0; i < 6; ++i)
    test.Add({-400 + i * 150, -260}, {140, 50}, "Small " + std::to_string(12 + i * 4), 12.f + i * 4);
  // At size 40 each letter inside mspace takes 24, digits and colon alike.
  auto& turned = test.Add({0, -330}, {500, 50}, "turned and <mspace=0.6em>0:11</mspace> even", 40);
  turned.Owner().SetEuler({0, 0, 4});
  test.Check("text");
}

TEST_CASE("lines break between words, and inside a word only when it is longer than a line") {
  TextTest test;
  struct Row {
    const char* Words;
    float Width;
    std::vector<std::string> Lines;
  };
  // A letter is 30 wide here.
  for (auto& row : std::vector<Row>{
           {"aaa bbb ccc", 220, {"aaa bbb ", "ccc"}},
           {"aaa bbb ccc", 0, {"aaa bbb ccc"}},
           {"aaa  bbb", 100, {"aaa  ", "bbb"}},
           {"aaaaaaa b", 100, {"aaa", "aaa", "a b"}},
           {"a\nb\n", 100, {"a\n", "b\n", ""}},
           {"aa-bb", 100, {"aa-", "bb"}},
           {"10-20", 100, {"10-", "20"}},
           {"\u3042\u3044\u3046\u3048\u3002", 125, {"\u3042\u3044\u3046", "\u3048\u3002"}},
       }) {
    // The 30 is in units, so the size of 40 doesn't change it. "10-20" has no break before the
    // digit and is cut as a word longer than 100: three letters take 90, a fourth would make 120.
    // In the last row four letters fit into 125, but the full stop may not begin a line, so the
    // letter before it goes down as well.
    auto& text = test.Add({0, 0}, {row.Width, 100}, "<mspace=30>" + std::string(row.Words), 40);
    std::vector<std::string> lines;
    for (auto& character : text.Characters()) {
      lines.resize(size_t(character.Line) + 1);
      AppendCodePoint(lines.back(), character.Code);
    }
    // An empty last line has no character that could tell of it, so it is added by hand.
    if (row.Lines.back().empty()) lines.emplace_back();
    CHECK(lines == row.Lines);
  }
}

TEST_CASE("the lines of a centred text are about as long as one another") {
  TextTest test;
  // All 18 letters need 540. Left-aligned, the first line takes 16 and leaves 2; centred, the
  // smallest width for two lines is 300, with 8 letters above and 10 below.
  for (auto [align, last] : {std::pair(TextAlign::Left, 2), {TextAlign::Center, 10}}) {
    auto& text = test.Add({0, 0}, {490, 100}, "<mspace=30>aaa bbb ccc ddd ee", 40, align | TextAlign::Top);
    CHECK(std::ranges::count(text.Characters(), 1, &Text::Character::Line) == last);
  }
}

TEST_CASE("a text says what size it needs, where its links are, and lets its letters be changed") {
  TextTest test;
  auto& text =
      test.Add({0, 0}, {600, 100}, "Read our <link=\"terms\">terms</link>", 40, TextAlign::Left | TextAlign::Top);
  // At 0.7 of the full width the words need two lines, hence twice the height. At exactly the full
  // width they must not wrap, which the rounding in Break allows for.
  vec2 free = text.PreferredSize(), narrow = text.PreferredSize(free.x * 0.7f);
  CHECK(text.PreferredSize(free.x).y == free.y);
  CHECK(narrow.x < free.x);
  CHECK(narrow.y == doctest::Approx(free.y * 2));

  // Letter 10 is the e of "terms", letter 2 the a of "Read".
  CHECK(text.LinkAt(text.Characters()[10].Place.Center()) == "terms");
  CHECK(text.LinkAt(text.Characters()[2].Place.Center()) == std::nullopt);

  int filled = 0;
  auto change = text.Filled.Subscribe([&](Text& made) {
    ++filled;
    auto first = size_t(made.Characters()[0].FirstVertex);
    for (size_t i = first; i < first + 4; ++i) made.Mesh().Vertices[i].Color = 0xFF0000FF;
  });
  text.SetOutline(0.05f, kLight);
  test.Take();
  test.Take();
  // The outline set after subscribing calls for one new mesh; the second Take must not make
  // another.
  CHECK(filled == 1);
  CHECK(text.Mesh().Vertices[size_t(text.Characters()[0].FirstVertex)].Color == 0xFF0000FF);

  text.Set("");
  CHECK(text.PreferredSize() == vec2(0));
  CHECK(text.Mesh().IsEmpty());
}

TEST_CASE("texts survive that the atlas of letters is full") {
  TextTest test({300, 100});
  test.Add({0, 0}, {300, 100}, "Still here", 50);
  auto before = test.Take();
  ivec2 size(3000, 1500);
  DistanceField large(std::vector<std::uint8_t>(size_t(size.x) * size_t(size.y), 255), size, size_t(size.x));
  int generation = GlyphAtlas::Current().Generation();
  for (int i = 0; i < 3; ++i) GlyphAtlas::Current().Add(large);
  // Three large fields must raise the generation by exactly one, and the text must then look as it
  // did before.
  CHECK(GlyphAtlas::Current().Generation() == generation + 1);
  CHECK(Difference(test.Take(), before) == 0);
}

TEST_CASE("what players type can't break a text") {
  TextTest test;
  for (std::string words : {"\uFFFC\uFFFC", "<size=-5>a", "<size=1e30>a", "<size=nan>a", "</b></color>a", "<",
                            "<sprite name=\"none\">a", "<color=#12>a", "\xff\xfe", "a<link=\"x\">"}) {
    auto& text = test.Add({0, 0}, {100, 100}, words);
    text.SetAutoSize(true, 10, 40);
    test.Take();
    // A refused tag stays as text: 12 letters with four vertices each make 48. A position of nan
    // would fail the check below, as it is not less than 1000.
    CHECK(text.Mesh().Vertices.size() < 100);
    for (auto& vertex : text.Mesh().Vertices) CHECK(glm::length(vertex.Position) < 1000);
  }
}
