/*
 * Tests the asset provider against a real bundle and catalogue written to a temporary folder.
 * Kitchen builds both files, binds the content and installs the provider as a program would. The
 * cases then resolve providers from its container, run their tasks to the end and check what comes
 * out. They cover the kinds of assets, failures and retries, and the moment when a bundle is
 * unloaded.
 */
#include <doctest/doctest.h>

#include <fstream>

#include "assets/provider/AssetProviderInstaller.h"
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "engine/content/BundleFormat.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Scene.h"

using namespace Common;
namespace fs = std::filesystem;

namespace {
// Serves twice: as a record read from the bundle and as an object that the container injects into
// views.
struct Recipe {
  int Eggs = 0;
  Engine::Sprite Picture;
  static void Describe(Fields<Recipe>& f) {
    f("eggs", &Recipe::Eggs);
    f("picture", &Recipe::Picture);
  }
};
class CakeView : public Engine::Component {
 public:
  Engine::Sprite Icon;
  Ref<Recipe> Given;
  // Takes its recipe from the container, which shows whether a copy was given what it asks for.
  void Construct(Ref<Recipe> recipe) { Given = recipe; }
  static void Describe(Fields<CakeView>& f) { f("icon", &CakeView::Icon); }
};

/// One bundle with a template, the atlas that it shows and a record.
struct Kitchen {
  TestFolder Folder;
  fs::path Root = Folder.Path;
  Engine::Scene Scene;
  Ref<Container> In = std::make_shared<Container>();
  int Unloaded = 0;
  Subscription Listening;

  Kitchen() {
    using namespace Engine;
    // The template in the bundle names its component "CakeView", so the type has to be registered
    // before it is read.
    RegisterComponents<CakeView>();
    ImageData atlas;
    atlas.Pages.push_back({2, 2, {}, {}, {}});
    // The one sprite covers the whole 2 by 2 page. Its key is the atlas key with the name in
    // brackets, "Food[cake]".
    atlas.Sprites.push_back({.Name = "cake", .Rect = {0, 0, 2, 2}, .Width = 2, .Height = 2});
    auto file = [](std::string_view text) { return std::vector{Pack(text, Packing::Fast)}; };
    BundleWriter writer;
    writer.Add("Cake", AssetKind::File, file(R"({"components": [{"type": "CakeView", "icon": "Food[cake]"}]})"));
    writer.Add("Food", AssetKind::Image,
               {Pack(WriteImageHead(atlas), Packing::None), Pack("0123456789abcdef", Packing::Fast)});
    writer.Add("Recipe", AssetKind::File, file(R"({"eggs": 5, "picture": "Food[cake]"})"));
    auto bundle = writer.Finish();
    std::ofstream(Root / "food.bundle", std::ios::binary) << bundle;
    // The catalogue entry repeats the size and hash of the finished bundle, so it can be written
    // only after Finish.
    std::ofstream(Root / "catalogue", std::ios::binary) << WriteCatalogue(
        {{"food.bundle", bundle.size(), HashBytes(bundle.data(), bundle.size()), {}, {"Cake", "Food", "Recipe"}}});
    auto content = std::make_shared<Catalogue>(ContentPlaces{Root});
    // The handler captures this, so a Kitchen has to stay where it was made.
    Listening = content->BundleUnloaded.Subscribe([this](const std::string&) { ++Unloaded; });
    In->Bind(content);
    // Seven eggs here and five in the file, so a test can tell the injected recipe from the loaded
    // one.
    In->Bind(std::make_shared<Recipe>(7));
    InstallAssetProvider(*In);
    // This provider is dropped at once. The catalogue it initialised is the one that later
    // providers share.
    RunToEnd(In->Resolve<Common::IAssetProvider>()->Initialize());
  }
};
}  // namespace

TEST_CASE("views, sprites, records and files come by their keys") {
  Kitchen kitchen;
  auto assets = kitchen.In->Resolve<Common::IAssetProvider>();
  CHECK(assets != kitchen.In->Resolve<Common::IAssetProvider>());
  auto recipe = RunToEnd(assets->LoadAsync<Recipe>("Recipe"));
  CHECK(recipe->Eggs == 5);
  CHECK(recipe->Picture.Name() == "cake");
  auto cake = RunToEnd(assets->LoadAsync<CakeView>("Cake"));
  auto& view = cake.MakeUnder(kitchen.Scene.Root());
  CHECK(view.Icon.Name() == "cake");
  CHECK(view.Given->Eggs == 7);
  CHECK(RunToEnd(assets->LoadAsync<Engine::Sprite>("Food[cake]")) == view.Icon);
  CHECK(RunToEnd(assets->LoadAsync<CakeView>("NotDrawnYet")).MakeUnder(kitchen.Scene.Root()).Given);
  // "Food" without a sprite name gives the same sprite as "Food[cake]", the only one in the atlas.
  auto both = RunToEnd(assets->LoadAsync<Engine::Sprite>(std::vector<std::string>{"Food[cake]", "Food"}));
  CHECK((both.size() == 2 && both[0] == both[1]));
  assets->Dispose();
}

TEST_CASE("loads that can't work say why and may be tried again") {
  Kitchen kitchen;
  auto assets = kitchen.In->Resolve<Common::IAssetProvider>();
  CHECK_THROWS_WITH_AS(RunToEnd(assets->LoadAsync<Recipe>("")), "Value cannot be null. (Parameter 'key')",
                       ArgumentNull);
  CHECK_THROWS_WITH(RunToEnd(assets->LoadAsync<Recipe>("Soup")), "Key doesn't exist in addressables: Soup");
  // The key exists, so this fails inside the load and not at the check. The next line works only
  // because the failed handle was removed; otherwise its type would still be SoundData.
  CHECK_THROWS_AS(RunToEnd(assets->LoadAsync<Engine::SoundData>("Recipe")), Engine::ContentError);
  CHECK(RunToEnd(assets->LoadAsync<Recipe>("Recipe"))->Eggs == 5);
  // The successful load above left a record under this key, and a record can't be had as a view.
  CHECK_THROWS_AS(RunToEnd(assets->LoadAsync<CakeView>("Recipe")), InvalidCast);
  CHECK(RunToEnd(assets->GetAssetsDownloadSize({}, {})) == 0);
  RunToEnd(assets->PreloadAssetsAsync(nullptr, {}, {}));
  assets->Dispose();
}

TEST_CASE("what a provider loaded stays for a frame after its disposal, and as long as another one holds it") {
  Kitchen kitchen;
  auto first = kitchen.In->Resolve<Common::IAssetProvider>(), second = kitchen.In->Resolve<Common::IAssetProvider>();
  RunToEnd(first->LoadAsync<Engine::ImageData>("Food"));
  RunToEnd(second->LoadAsync<Engine::ImageData>("Food"));
  first->Dispose();
  // Steps past the delayed release. The first provider's hold is gone then, but the second still
  // keeps the bundle loaded.
  for (int i = 0; i < 3; ++i) FrameLoop::Main().Step(0);
  CHECK(kitchen.Unloaded == 0);
  second->Dispose();
  // Disposal alone releases nothing; the frames have to run first.
  CHECK(kitchen.Unloaded == 0);
  for (int i = 0; i < 3; ++i) FrameLoop::Main().Step(0);
  CHECK(kitchen.Unloaded == 1);
}
