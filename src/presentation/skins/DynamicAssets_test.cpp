/*
 * Puts skins on a small scene through the facade and checks what they change, what comes back
 * afterwards and what is reported. SkinnedView builds the scene, the services and an atlas anew
 * for each case that needs them. The tasks are given as JSON, so the reading of the format is
 * tested along with the parts. The last case needs no scene: it writes and reads a collection of
 * skins.
 */
#include <doctest/doctest.h>

#include "assets/features/AssetServiceAnalytics.h"
#include "base/LogCapture.h"
#include "common/player/PlayerFixture.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "presentation/skins/DynamicComponents.h"
#include "presentation/skins/IDynamicAssetsFacade.h"

using namespace Common;
using namespace Common::DynamicAssets;
using Engine::vec2;
using Engine::vec3;

namespace {

/// A view with a picture that can be moved, a text and a part that can be switched; and a view of its own inside.
struct SkinnedView {
  // The atlas is registered before the icon looks up its first sprite, and each part has its
  // target, such as the Image or the Text, on the same node.
  SkinnedView() {
    Services->Bind<EventLog>(Analytics).As<IAnalyticsStream>();
    Services->Bind(std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); }));
    Services->Bind<AssetService::AssetServiceAnalytics>().As<AssetService::IAssetServiceAnalytics>().Single();
    InstallDynamicAssets(*Services);
    // The two sizes differ, so the size of the icon tells which sprite it was fitted to.
    Atlas->Sprites = {{.Name = "new", .Width = 40, .Height = 30}, {.Name = "old", .Width = 10, .Height = 10}};
    Engine::Sprites::Add("Skin", Atlas);

    Icon.Add<Engine::Image>().SetPicture(Engine::Sprites::Find("Skin[old]"));
    // Without an atlas the key becomes "default/Icon", the same as that of the
    // DynamicRectTransform on this node, so one task reaches both.
    Populate(R"({"_spriteKey": "Icon"})", Icon.Add<DynamicImage>());
    Populate(R"({"_assetKey": "default/Icon"})", Icon.Add<DynamicRectTransform>());
    Label.Add<Engine::Text>().SetAlign(Engine::TextAlign::Left | Engine::TextAlign::Top);
    Populate(R"({"_assetKey": "Label"})", Label.Add<DynamicText>());
    Populate(R"({"_assetKey": "Ribbon"})", Ribbon.Add<DynamicGameObject>());
    Ribbon.SetActive(false);
    Inner.Add<DynamicView>();
    // This has the same key as the outer ribbon but belongs to the inner view, so a skin on the
    // outer view must leave it alone.
    Populate(R"({"_assetKey": "Ribbon"})", Inner.Add<DynamicGameObject>());
    Inner.SetActive(false);
  }

  // The tasks are pasted in as text, so "null" makes a configuration that has none.
  DynamicAssetsApplyResult Apply(const std::string& tasks) {
    auto config = ParseJson<DynamicAssetConfig>(R"({"_version": 1, "_key": "Autumn", "_tasks": )" + tasks + "}");
    return Services->Resolve<IDynamicAssetsFacade>()->ApplyDynamicView(&config, View);
  }

  Engine::Scene Scene;
  Ref<Container> Services = std::make_shared<Container>();
  Ref<EventLog> Analytics = std::make_shared<EventLog>();
  Ref<Engine::ImageData> Atlas = std::make_shared<Engine::ImageData>();
  // Members are initialised in the order of their declaration: the scene has to come before the
  // nodes, and Top before its children and the view.
  Engine::Node &Top = Scene.Root().Add("Popup"), &Icon = Top.Add("Icon"), &Label = Top.Add("Label"),
               &Ribbon = Top.Add("Ribbon"), &Inner = Top.Add("Inner");
  DynamicView& View = Top.Add<DynamicView>();
};

}  // namespace

TEST_CASE("a skin changes the parts that answer to its keys, and comes off again") {
  SkinnedView skinned;
  // The null, the "_later" record of an unknown kind and the "_prefabKey" record find no handler,
  // and must raise no warning.
  auto result = skinned.Apply(R"([
      {"_version": 1, "_assetKey": "DEFAULT/icon", "_data": [{"_sprite": "Skin[new]"}, {"_fillMode": "Native"}, null,
          {"_type": "Sliced"}, {"_position": [5, 6]}, {"_scale": [2, 3]}, {"_prefabKey": "x"}, {"_later": [1]}]},
      {"_version": 1, "_assetKey": "Label", "_data": [{"_align": 4}]},
      {"_version": 1, "_assetKey": "Ribbon", "_data": [{"_enable": true}]}])");
  CHECK(!result.HasErrors());
  CHECK(!result.HasWarnings());
  auto& image = *skinned.Icon.Get<Engine::Image>();
  auto& text = *skinned.Label.Get<Engine::Text>();
  CHECK(image.Picture().Name() == "new");
  CHECK(image.DrawMode() == Engine::Image::Mode::Sliced);
  // The sprite's record comes before the fill mode, so the native size is that of the new sprite
  // and not 10 by 10.
  CHECK(skinned.Icon.Size() == vec2(40, 30));
  CHECK(skinned.Icon.AnchoredPosition() == vec2(5, 6));
  // The template's scale of 1 is multiplied by 2 and 3, and the depth becomes 0.
  CHECK(skinned.Icon.Scale() == vec3(2, 3, 0));
  // The 4 replaces only the horizontal half, so the text stays at the top.
  CHECK(text.Align() == (Engine::TextAlign::Right | Engine::TextAlign::Top));
  CHECK(skinned.Ribbon.IsActive());
  CHECK(!skinned.Inner.IsActive());

  skinned.View.SetDefault();
  CHECK(image.Picture().Name() == "old");
  // The depth is back as well, since the whole scale was remembered.
  CHECK(skinned.Icon.Scale() == vec3(1));
  CHECK(text.Align() == (Engine::TextAlign::Left | Engine::TextAlign::Top));
  CHECK(!skinned.Ribbon.IsActive());
  CHECK(skinned.Analytics->Events.empty());
}

TEST_CASE("what doesn't fit is skipped and reported") {
  SkinnedView skinned;
  // The null task gives 2, the unknown key 4. The ribbon's task matches one part of four, which
  // gives 8, though its version keeps it from changing anything.
  auto result = skinned.Apply(R"([null, {"_version": 1, "_assetKey": "Nothing"},
                                  {"_version": 2, "_assetKey": "Ribbon", "_data": [{"_enable": true}]}])");
  CHECK(!result.HasErrors());
  CHECK(!skinned.Ribbon.IsActive());
  CHECK(skinned.Analytics->Events.at(0).Fields["view_apply_warnings"].Text ==
        R"("DynamicAssetTaskIsNull, ComponentWithAssetKeyNotFound, NotAppliedComponentsFound")");

  LogCapture log;
  CHECK(skinned.Apply("null").Error == " dynamic assets tasks is null in config, bundle not valid!");
  CHECK(skinned.Analytics->Names().back() == "asset_pkg_view_apply_failed");
}

TEST_CASE("a key that the code gives has to be there, and to name an atlas and a sprite") {
  SkinnedView skinned;
  LogCapture log;
  auto& image = *skinned.Icon.Get<DynamicImage>();
  CHECK_THROWS_AS(image.SetAssetKey("a/b"), Error);
  Populate(R"({"_isDynamicKey": true})", image);
  // The task is for the label, but the image has no key yet, and all parts are asked for theirs.
  CHECK_THROWS_AS(skinned.Apply(R"([{"_version": 1, "_assetKey": "Label"}])"), Error);
  // These are empty, without a slash, with nothing before or after it, and with one slash too
  // many.
  for (auto* key : {"", "a", "/b", "a/", "a/b/c"}) CHECK_THROWS_AS(image.SetAssetKey(key), Error);
  image.SetAssetKey("a/b");
  CHECK(image.AssetKey() == "a/b");
}

TEST_CASE("skins are written in the present version, and found in their collection by keys of their own") {
  DynamicAssetTask task;
  task.AssetKey = "Icon";
  task.SetData(FillTaskData{SpriteFillMode::Native});
  task.SetData(EnableGameObjectTaskData{true});
  // This replaces the Native record instead of joining it, hence the two records that are counted
  // below.
  task.SetData(FillTaskData{SpriteFillMode::Fill});
  DynamicAssetConfigCollection skins;
  skins.List.resize(2);
  skins.List[0].Key = "a";
  skins.List[1].Key = "b";
  skins.List[1].Tasks->push_back(task);

  skins = ParseJson<DynamicAssetConfigCollection>(ToJson(skins));
  auto& read = *skins.Find("b");
  // The task was made with version 0, so a 1 can only come from the writing.
  CHECK(read.Tasks->at(0)->Version == 1);
  CHECK(read.Tasks->at(0)->Data.size() == 2);
  CHECK(read.GetTaskByTypeIfExist<FillTaskData>()->FillMode == SpriteFillMode::Fill);
  CHECK(read.IsContainsAssetKeys({"Icon"}));
  // Unlike the matching in the facade, this lookup minds the case.
  CHECK(!read.IsContainsAssetKeys({"icon"}));
  CHECK(!skins.Find("A"));
  // Two skins with one key make the lookup fail rather than give the first.
  skins.List[1].Key = "a";
  CHECK_THROWS_AS(skins.Find("a"), ArgumentError);
}
