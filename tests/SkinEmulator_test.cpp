#include <doctest/doctest.h>

#include "assets/provider/IAssetProvider.h"
#include "base/Files.h"
#include "engine/content/BundleFormat.h"
#include "presentation/skins/DynamicComponents.h"
#include "presentation/skins/emulator/DynamicAssetEmulator.h"
#include "tests/StateTest.h"

using namespace Common;
using namespace Common::DynamicAssets;
using namespace Common::DynamicAssets::Emulator;

namespace {

struct SkinPreview : StateTest {
  SkinPreview() { InstallDynamicAssetEmulator(*Tools); }

  template <class T>
  ViewTemplate<T> Load(std::string key) {
    return RunToEnd(Assets->LoadAsync<T>(std::move(key)));
  }
  static std::filesystem::path Remote(const std::string& bundle) {
    return Engine::FindInstalledContent() / "remote" / (bundle + ".bundle");
  }
  Ref<IDynamicAssetsFacade> Facade() const { return Tools->Resolve<IDynamicAssetsFacade>(); }

  Ref<Container> Tools = std::make_shared<Container>();
  Ref<IAssetProvider> Assets = Resolve<IAssetProvider>();
};

}  // namespace

TEST_CASE("an artist puts any skin of a bundle on a view, and takes it off") {
  SkinPreview test;
  DynamicAssetEmulator emulator(
      test.Facade(), {test.Canvas(), test.Load<Engine::Node>("PuzzleElement"), test.Remote("story_pumpkin")});
  emulator.LoadBundle();
  CHECK(emulator.SelectedKey == "backgrounds");
  CHECK(emulator.Keys().size() == 1 + 12 + 12);
  CHECK(emulator.HideApplyButton());
  emulator.InstantiatePrefab();
  emulator.InstantiatePrefab();
  auto views = test.Canvas()->AllBelow<DynamicView>();
  REQUIRE(views.size() == 1);
  emulator.SelectedKey = "pieces/piece_12";
  emulator.ApplyView();
  CHECK(views[0]->Owner().AnchoredPosition() == Engine::vec2(540, -249));
  emulator.ResetDefault();
  CHECK(views[0]->Owner().AnchoredPosition() == Engine::vec2(0));
}

TEST_CASE("an artist sees a story with all its pieces") {
  SkinPreview test;
  NarrativeAssetEmulator{test.Canvas(), test.Load<Engine::Node>("NarrativePuzzleContainer"),
                         test.Load<DynamicView>("PuzzleElement"), test.Remote("story_pumpkin")}
      .Apply(*test.Facade());
  test.Play(0.1);
  auto pieces = test.Find("Pieces")->Children();
  REQUIRE(pieces.size() == 12);
  for (auto& piece : pieces) CHECK(piece->Find("_revealedDynamicImage")->Get<Engine::Image>()->Picture());
  test.WritePictures("story_pieces");
}

TEST_CASE("an artist sees an offer's layouts with the rewards that they name") {
  SkinPreview test;
  TestFolder folder;
  Engine::BundleWriter writer;
  writer.Add("Sale.popup", Engine::AssetKind::File,
             {Engine::Pack(R"({"_version": 1, "_key": "popup", "_tasks": [],
    "_list": [{"_version": 1, "_key": "one", "_tasks": [
      {"_version": 1, "_assetKey": "FreeWild", "_data": [{"_enable": true}, {"_position": [120, 0]}]},
      {"_version": 1, "_assetKey": "Title", "_data": []}]}]})",
                           Engine::Packing::Fast)});
  auto file = folder.Path / "sale.bundle";
  Files::Replace(file.string(), writer.Finish());
  auto make = [&](const char* name, auto fill) {
    auto top = std::make_shared<Engine::Node>(name);
    fill(*top);
    return std::make_shared<const AnyView>(std::make_shared<Engine::Template>(name, top), test.Tools);
  };
  ViewTemplate<DynamicView> frame(make("Frame", [](Engine::Node& top) { top.Add<DynamicView>(); }));
  ViewTemplate<Engine::Node> reward(make("Reward", [](Engine::Node& top) {
    Populate(R"({"_isDynamicKey": true})", top.Add<DynamicRectTransform>());
    Populate(R"({"_isDynamicKey": true})", top.Add<DynamicGameObject>());
  }));
  PersonalOfferAssetEmulator{test.Canvas(), frame, frame, reward, file}.Apply(*test.Facade());
  auto rewards = test.Find("Frame/Frame")->Children();
  REQUIRE(rewards.size() == 1);
  CHECK(rewards[0]->IsActive());
  CHECK(rewards[0]->AnchoredPosition().x == 120);
}
