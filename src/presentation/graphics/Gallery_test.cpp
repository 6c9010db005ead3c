// Pictures of the game's own graphics, compared with stored ones.

#include "assets/provider/AssetProviderInstaller.h"
#include "base/Files.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PictureTest.h"
#include "engine/templates/TemplateSources.h"
#include "engine/templates/TreeFile.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "presentation/graphics/BooleanGraphic.h"
#include "presentation/graphics/DravLight.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/graphics/MaterialAdapters.h"
#include "presentation/graphics/ParticleMoving.h"
#include "presentation/graphics/Ropes.h"
#include "presentation/graphics/SDFGraphics.h"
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
// Gives each test a scene, the installed content and sprites by key. Held keeps a reference to
// each atlas that Get has loaded.
struct Gallery : PictureTest {
  Ref<Engine::Catalogue> Content =
      std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()});
  std::vector<Ref<Engine::ImageData>> Held;

  Gallery() : PictureTest({900, 600}) {
    RegisterGraphicsComponents();
    Engine::Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
    // Waits for the catalogue to be ready, since Get loads from it.
    RunToEnd(Content->Initialize());
  }
  // Returns a sprite that is already registered, or else loads its whole atlas, registers that and
  // looks again. Later keys of the same atlas then need no loading.
  Engine::Sprite Get(const std::string& key) {
    if (auto known = Engine::Sprites::Find(key)) return known;
    // For "Large[Gems]" the bracket is at 5, which leaves "Large".
    std::string atlas = key.substr(0, key.find('['));
    // The coroutine takes its arguments by value and captures nothing, so what it needs lives in
    // its own frame and not in the lambda.
    auto load = [](Ref<Engine::Catalogue> from, std::string name) -> Task<Ref<Engine::ImageData>> {
      auto handle = from->Load<Engine::ImageData>(name);
      co_return co_await handle;
    };
    Held.push_back(RunToEnd(load(Content, atlas)));
    Engine::Sprites::Add(atlas, Held.back());
    return Engine::Sprites::Find(key);
  }
  // Without a parent the node goes under the scene's root; with one, the position counts from that
  // parent.
  Node& Add(vec2 at, vec2 size = vec2(100), Node* parent = nullptr) {
    auto& node = (parent ? *parent : Scene.Root()).Add("node");
    node.SetSize(size);
    node.SetPosition(vec3(at, 0));
    return node;
  }
};
}  // namespace

// Lays out the draw modes, a faded group, a number made of sprites and a frame with a hole in one
// picture, so a change to any of them shows in the same comparison.
TEST_CASE("canvas sprites, groups and texts of sprites") {
  Gallery gallery;
  auto add = [&](vec2 at, vec2 size, const std::string& key, DrawMode mode) -> CanvasSpriteRenderer& {
    auto& sprite = gallery.Add(at, size).Add<CanvasSpriteRenderer>();
    sprite.SetMode(mode);
    sprite.SetPicture(gallery.Get(key));
    return sprite;
  };
  add({-340, 140}, {}, "Common_Cards[card_general]", DrawMode::Fixed);
  // The three sprites lie over each other, so the orders 1 and 2 fix which one is on top.
  add({-340, 140}, {}, "Common_Cards[big_red_K]", DrawMode::Fixed).SetOrder(1);
  add({-340, 92}, {}, "Common_Cards[heart]", DrawMode::Fixed).SetOrder(2);
  add({-120, 140}, {120, 240}, "Common_Cards[back_wild]", DrawMode::Stretch);
  // The same picture as before in a wider node, this time keeping its proportions, so that both
  // ways of stretching stand side by side.
  add({60, 140}, {160, 240}, "Common_Cards[back_wild]", DrawMode::Stretch).SetPreserveAspect(true);
  add({290, 140}, {250, 240}, "Large[Gems]", DrawMode::Tiled);

  auto& group = gallery.Add({-340, -130}).Add<SpriteGroup>();
  group.SetAlpha(0.4f);
  for (int i = 0; i < 3; ++i) {
    // The nodes are 100 wide and 60 apart, so neighbours overlap by 40 and the picture shows how
    // the fade looks where stones cover each other.
    auto& stone = gallery.Add({i * 60, 0}, vec2(100), &group.Owner()).Add<SpriteRendererAdapter>();
    stone.SetPicture(gallery.Get("Medium[Credits]"));
    stone.SetOrder(i);
  }

  // Asking for one digit registers the whole atlas, which the tree below needs to find all ten by
  // key.
  gallery.Get("Playfield_Bomb[obstacle_bomb_font_0]");
  std::string chars;
  for (char digit = '0'; digit <= '9'; ++digit) {
    // The comma goes before every entry but the first, since JSON allows none after the last.
    chars += std::string(chars.empty() ? "" : ", ") + R"({"char": ")" + digit +
             R"(", "sprite": "Playfield_Bomb[obstacle_bomb_font_)" + digit + R"(]"})";
  }
  auto number =
      Engine::ReadTree(R"({"position": [60, -130], "components": [{"type": "SpriteRendererText", "_chars": [)" + chars +
                       R"(], "_text": "1047"}]})");
  gallery.Scene.Root().Adopt(number);

  auto& whole = gallery.Add({290, -130}, {260, 160});
  // The graphic sits on the inner node but colours the outer one around it, so both rectangles
  // matter.
  auto& hole = gallery.Add({20, 10}, {120, 80}, &whole);
  hole.Add<BooleanGraphic>().SetColor({0.29f, 0.17f, 0.25f, 0.6f});
  gallery.Check("canvas_sprites");
}

// Puts effects that depend on time or chance into one picture. It can be compared because the
// clock is stepped by hand and the particles have a fixed seed.
TEST_CASE("icons stay sharp, light sweeps over things, ropes hang, coins fly") {
  Gallery gallery;
  auto& page = gallery.Scene.Root().Add("canvas");
  page.Add<Engine::Canvas>();
  auto icon = [&](vec2 at, float size, const std::string& name, bool sharp) {
    auto& graphic = gallery.Add(at, vec2(size), &page).Add<SDFGraphic>();
    // An empty second sprite leaves the icon without its distance field, so the two large Gems
    // show the difference at the same size.
    graphic.SetItemSprite(gallery.Get("Small[" + name + "]"),
                          sharp ? gallery.Get("SDF[" + name + "_sdf]") : Engine::Sprite());
  };
  icon({-350, 180}, 200, "Gems", false);
  icon({-150, 180}, 200, "Gems", true);
  icon({0, 230}, 70, "FreeUndo", true);
  icon({0, 130}, 70, "Cup1", true);

  // Changes three values of the light's property and sets it back as a whole, so the others keep
  // what they had.
  auto shine = [](Node& node, ShinyAnimator& light, float at) {
    auto property = light.Property();
    property.Width = 0.08f;
    property.Rotation = 20;
    property.Color = vec4(1, 1, 1, 0.9f);
    light.SetProperty(property);
    light.Update(at);
    // Asks for the node to be drawn again with the new look.
    node.Touch(Engine::Change::Look);
  };
  auto& card = gallery.Add({130, 160});
  card.Add<CanvasSpriteRenderer>().SetPicture(gallery.Get("Common_Cards[back_wild]"));
  shine(card, card.Add<ShinyCanvasSpriteAnimator>(), 0.5f);
  auto& picture = gallery.Add({340, 190}, vec2(170), &page);
  picture.Add<Engine::Image>().SetPicture(gallery.Get("Large[PiggyBank]"));
  shine(picture, picture.Add<ShinyGraphicAnimator>(), 0.4f);
  auto& words = gallery.Add({340, 60}, {220, 60}, &page);
  auto& text = words.Add<Engine::Text>();
  // Registers the atlas under the name "Small", which the text refers to next and from which its
  // sprite tag is filled.
  gallery.Get("Small[Credits]");
  text.SetSpriteAtlas("Small");
  text.SetColor({0.29f, 0.17f, 0.25f, 1});
  text.Set("Won <sprite name=\"Credits\"> 500");
  shine(words, words.Add<ShinyGLXAnimator>(), 0.5f);

  auto &left = gallery.Add({-400, -60}), &right = gallery.Add({-60, -100});
  gallery.Get("Common_Cards[card_rope]");
  auto top = Engine::ReadTree(R"({"components": [{"type": "DravRope", "_width": 28, "_tesselation": 8, "_count": 12,
                                                  "_texture": "Common_Cards[card_rope]"}]})");
  gallery.Scene.Root().Adopt(top);
  // The pins are about 342 apart, so a rope of 440 has slack to hang.
  top->Get<DravRope>()->Bind(440.f, left, right);

  auto &from = gallery.Add({60, -220}), &to = gallery.Add({380, -60}, {80, 80});
  to.Add<ParticleMovingTarget>();
  auto& coins = from.Add<Engine::ParticleSystem>();
  // No particles come on their own; the coins come from EmitGroup alone.
  coins.Rate = 0;
  // A fixed seed repeats the same scatter in each run.
  coins.Seed = 7;
  coins.Size = {50, 50};
  coins.Speed = {300, 500};
  coins.Sprites = {gallery.Get("Small[Credits]")};
  auto& moving = from.Add<ParticleMoving>();
  moving.SetTarget(to);
  // Not awaited, because the group needs the frames that the loop below steps through.
  moving.EmitGroup({3, 0.1f, 6}, {}).Forget();
  // 48 steps of 1/60 make 0.8 seconds, however fast the machine is.
  for (int i = 0; i < 48; ++i) FrameLoop::Main().Step(1 / 60.);
  gallery.Check("effects");
}

// Two writers, one of them inverted, share a mask that a raw image shows, and one writer then
// moves. This covers collecting, inverting and repainting after a move.
TEST_CASE("shapes are collected in a picture that others show") {
  Gallery gallery;
  auto& page = gallery.Scene.Root().Add("canvas");
  page.Add<Engine::Canvas>();
  gallery.Get("Large[Gems]");
  // The trees below name their sprites by key, so these have to be registered first.
  gallery.Get("Large[Credits]");
  // The mask id and the level together make the key of a mask, so both have to match those of the
  // renderer below.
  auto write = [&](vec2 at, const char* sprite, bool inverted) {
    auto top = Engine::ReadTree(R"({"size": [170, 170], "components": [{"type": "Image", "picture": "Large[)" +
                                std::string(sprite) + R"(]"}, {"type": "ImageGPUMaskWriter", "_maskId": "shadow",
                                "_mipMapLevel": 1, "_invertMask": )" +
                                (inverted ? "true}]}" : "false}]}"));
    top->SetPosition(vec3(at, 0));
    page.Adopt(top);
    return top;
  };
  auto gem = write({-200, 100}, "Gems", false);
  write({200, 100}, "Credits", true);
  auto shown = Engine::ReadTree(
      R"({"size": [450, 300], "position": [0, -100], "components": [{"type": "RawImage", "color": [0.3, 0.2, 0.3, 0.6]},
          {"type": "GPUMaskRenderer", "_maskId": "shadow", "_mipMapLevel": 1}]})");
  page.Adopt(shown);
  gallery.Take();
  // The mask is painted after the screen, so a frame has to pass after the move before the raw
  // image can show it in its new place.
  gem->SetPosition({-100, 100, 0});
  gallery.Take();
  gallery.Check("gpu_mask");
}

// Goes the whole way from a reward's id to a sprite on the node, with the real provider and
// content in place of made-up ones.
TEST_CASE("an icon comes out of the game's own atlases") {
  Gallery gallery;
  auto container = std::make_shared<Container>();
  container->Bind(gallery.Content);
  InstallAssetProvider(*container);
  InstallRewardSprites(*container);
  auto& icon = gallery.Add({0, 0}, {50, 50}).Add<SkuGraphic>();
  container->Inject(icon, &SkuGraphic::Construct);
  icon.SetGraphicBySkuId(RewardSkuId::Gems);
  // Loading runs on workers and its result arrives with a frame, so each round waits for the first
  // and steps the second. The node starts 50 wide, and a width of 60 or more tells that the icon
  // is there. The limit of 100 rounds makes a missing icon fail the checks below and not hang the
  // test.
  for (int i = 0; i < 100 && icon.Owner().Size().x < 60; ++i) {
    Workers::WaitUntilIdle();
    FrameLoop::Main().Step(0);
  }
  CHECK(icon.Owner().Size() == vec2(70));
  CHECK(icon.Owner().Get<SDFGraphic>()->CurrentMaterial());
}

// Builds templates in a scratch folder from the content's materials and a few of its own, then
// checks a missing material, a moving pattern and a mask whose only writer comes and goes.
TEST_CASE("materials of the content: halves of a card, a moving pattern, a text's face, a sheet with holes") {
  Gallery gallery;
  auto& page = gallery.Scene.Root().Add("page");
  page.Add<Engine::Canvas>();
  TestFolder place;
  auto& folder = place.Path;
  for (auto feature : {"common", "playfield"}) {
    // Works on copies, so the files written below don't end up among the content.
    std::filesystem::copy(std::string("content/templates/") + feature + "/materials", folder);
  }
  gallery.Get("Common_Cards[card_general]");
  gallery.Get("Large[Gems]");
  // The JSON below names sprites of these three atlases by key.
  gallery.Get("Interface[panel]");
  Files::Replace(folder / "Gems.json", R"({"shader": "Sprites/Pattern", "moves": true, "pictures": {"_Pattern":
      "Large[Gems]"}, "values": {"_MainTex_ST": [2, 3], "_Speed": [0, 1], "_Color": [1, 1, 1, 1]}})");
  Files::Replace(folder / "Gold.json", R"({"shader": "Text/Face", "pictures": {"_Face": "Interface[bar_fill]"}})");
  // Velvet is not among the materials written here, so loading this template has to fail.
  Files::Replace(folder / "Lost.json", R"({"components": [{"type": "Image", "material": "Velvet"}]})");
  // Ends in a comma, so another child has to follow it in the list.
  auto half = [](std::string material, int y) {
    return R"({"position": [-320, )" + std::to_string(y) + R"(], "components": [{"type": "CanvasSpriteRenderer",
        "sprite": "Common_Cards[cards_wild]", "material": ")" +
           material + R"("},
        {"type": "CanvasSpriteUVMapper", "_channel": "TexCoord1"}]},)";
  };
  Files::Replace(folder / "Show.json",
                 R"({"children": [)" + half("CardUpperHalf", 120) + half("CardLowerHalf", 100) + R"(
      {"position": [-80, 110], "components": [{"type": "CanvasSpriteRenderer", "sprite": "Common_Cards[card_general]",
        "material": "Gems"}]},
      {"position": [240, 150], "size": [400, 140], "components": [{"type": "Text", "text": "Gold", "fontSize": 130,
        "color": [1, 1, 1, 1], "outlineWidth": 0.08, "material": "Gold"}]},
      {"position": [250, 0], "size": [120, 120], "components": [{"type": "Image", "picture": "Interface[panel]"},
        {"type": "ImageGPUMaskWriter", "_maskId": "sheet"}]},
      {"size": [900, 600], "components": [{"type": "RawImage", "color": [0.1, 0, 0.2, 0.3], "material": "DarkSheet"},
        {"type": "GPUMaskRenderer", "_maskId": "sheet"}]}]})");
  auto templates = std::make_shared<Engine::Templates>(std::make_shared<Engine::TemplateFolder>(folder.string()));
  // The message has to name both the template and the material, so that whoever wrote the file can
  // find the mistake.
  CHECK_THROWS_WITH(RunToEnd(templates->LoadAsync("Lost")), R"(Template "Lost" uses "Velvet", which is missing.)");
  auto& shown = RunToEnd(templates->LoadAsync("Show"))->MakeUnder(page);

  // The sheet keeps its picture while no hole is open.
  gallery.Take();
  for (bool isOpen : {false, true}) {
    // Child 4 is the writer of the mask "sheet": two halves of a card, the pattern and the text
    // come before it. While it is off, the renderer alone keeps the mask's entry alive.
    shown.Children()[4]->SetActive(isOpen);
    gallery.Take();
  }
  auto before = gallery.Take();
  // The material moves, so a quarter of a second later the picture has to differ.
  CHECK(Difference(before, gallery.Take(0.25)) > 0);
  // Child 2 is the card with the pattern. Its own _Speed of 0 takes the place of the material's,
  // so the stored picture doesn't depend on the time.
  shown.Children()[2]->Get<Engine::Graphic>()->Properties().Set(Engine::PropertyId("_Speed"), 0.f);
  gallery.Check("materials_of_content");
}
