#include "framework/controllers/TestTree.h"
#include "presentation/graphics/RewardSprites.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"
#include "presentation/windows/info/AddCreditsPopupView.h"
#include "presentation/windows/loaders/LoaderControllers.h"
#include "presentation/windows/menu/MenuViews.h"

using namespace Common;

namespace {
template <class T>
Ref<T> Open(WindowTest& test, const char* key) {
  auto& view = RunToEnd(test.Assets->LoadAsync<T>(key)).MakeUnder(*test.Page);
  view.Show().Forget();
  test.Step(6);
  return Self(&view);
}
void Close(WindowTest& test, UIWindow& view) {
  view.Owner().Destroy();
  test.Step(2);
}
}  // namespace

TEST_CASE("pictures to look at: menus and settings") {
  for (auto [name, size] :
       std::initializer_list<std::pair<std::string, Engine::vec2>>{{"wide", {2340, 1080}}, {"tablet", {2048, 1536}}}) {
    WindowTest test(size);
    InstallWindows(*test.In);
    auto menu = Open<MenuView>(test, "MenuPopup");
    test.Save("menu_" + name);
    Close(test, *menu);
    auto settings = Open<SettingsView>(test, "SettingsPopup");
    RunToEnd(settings->SetUserInfo("4815162342", "0451"));
    settings->FacebookSwitchableButton().SetView(false);
    test.Save("settings_" + name);
    Close(test, *settings);
    auto sound = Open<SoundSettingsView>(test, "SoundSettingsPopup");
    sound->SetSoundSettings(true, false);
    test.Save("sound_" + name);
    Close(test, *sound);
    auto rules = Open<GameRulesView>(test, "GameRulesPopup");
    test.Save("rules_" + name);
    Close(test, *rules);
    auto sync = Open<SyncView>(test, "SyncPopup");
    RunToEnd(sync->SetRemoteText(false));
    sync->SetMetaInfo("Level: 184\nGlade levels: 12\nCredits: 12,450", "Level: 209\nGlade levels: 15\nCredits: 8,000");
    test.Save("sync_" + name);
    Close(test, *sync);
  }
}

TEST_CASE("pictures to look at: loaders and what was added to the account") {
  WindowTest test({2048, 1152});
  InstallWindows(*test.In);
  TestTree tree;
  for (auto payload :
       {ElasticLoaderPayload::Default(*test.Page, "Connecting…"), ElasticLoaderPayload::Loading(*test.Page, "Loading…"),
        ElasticLoaderPayload::CloudsLoader(*test.Page)}) {
    auto loader = tree.Children().Create(Factory<ElasticLoaderController>(test.In));
    RunToEnd(loader->Initialize(payload));
    RunToEnd(loader->Execute());
    test.Step(1, 0.25);
    test.Save("loader_" + payload.PrefabKey);
    RunToEnd(loader->Stop());
    loader->Dispose();
    test.Step(2);
  }
  auto window = Open<LoaderView>(test, "PurchasingShop");
  test.Save("loader_window");
  Close(test, *window);

  auto added = Open<AddCreditsPopupView>(test, "AddCreditsPopup");
  added->Prepare({.TitleText = "Thank you!",
                  .BodyText = "Your farm has been restored, with a little extra.",
                  .Credits = 12'500,
                  .FreeWild = 3,
                  .FreePlus5 = 2,
                  .TurboHarvest = 5'400'000,
                  .PowerUpWildDrop = 1,
                  .VipPoints = 250,
                  .ButtonText = "Collect",
                  .CreditsText = "credits",
                  .VipText = "VIP points"});
  test.Save("added");
  Close(test, *added);
}
