/*
 * Sets up what a window needs in a test and drives it by hand. The constructor loads fonts,
 * content, texts and audio and adds a canvas; after that, time moves on through Step. Tap and
 * IsOnScreen step first, so that they measure a tree that has had a frame since the test last
 * changed it.
 */
#pragma once
#include "assets/pools/PrefabsPool.h"
#include "assets/provider/AssetProviderInstaller.h"
#include "assets/provider/IAssetProvider.h"
#include "base/Container.h"
#include "base/RunToEnd.h"
#include "engine/content/Catalogue.h"
#include "engine/graphics/Graphic.h"
#include "engine/graphics/PictureTest.h"
#include "engine/input/Input.h"
#include "engine/localization/StringTables.h"
#include "engine/text/Font.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "presentation/audio/AudioManager.h"

/// For tests of windows: the game's content and texts, and a canvas over a plain field, as large as the screen.
class WindowTest : public PictureTest {
 public:
  explicit WindowTest(Engine::vec2 screen = {1280, 720}) : PictureTest(screen) {
    using namespace Engine;
    Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
    Fonts::Load("Cabin-Bold", "/usr/share/fonts/opentype/cabin/Cabin-Bold.otf");
    View->SetBackground({0.53f, 0.72f, 0.35f, 1});
    auto content = std::make_shared<Catalogue>(ContentPlaces{FindInstalledContent()});
    In->Bind(content);
    Common::InstallAssetProvider(*In);
    Common::InstallPools(*In);
    Assets = In->Resolve<Common::IAssetProvider>();
    // Finished before going on, as the audio manager below is given this provider.
    RunToEnd(Assets->Initialize());
    // The locale "en" loads "Texts_en". The function shares ownership of the content, so it can
    // still run after the constructor has returned.
    StringTables::Current().Open({"en"}, [content](std::string locale) -> Task<std::string> {
      auto handle = content->Load<FileData>("Texts_" + locale);
      auto file = co_await handle;
      co_return std::string(file->Text);
    });
    Audio = std::make_shared<Common::AudioManager>(In->Resolve<Common::IAssetProvider>());
    RunToEnd(Audio->Initialize());
    auto& canvas = Scene.Root().Add("Canvas");
    canvas.Add<Canvas>();
    // 1280 by 720 gives 1.778 and so true; 1024 by 768 gives 1.333 and so false.
    canvas.Add<CanvasScaler>().SetMatchWidthOrHeight(screen.x / screen.y > 1.77f);  // as the game does it
    Page = &canvas;
    Step();
  }
  ~WindowTest() {
    // Audio goes first, as it was built on the asset provider.
    Audio->Dispose();
    Assets->Dispose();
    Step(3);
  }

  void Step(int frames = 1, double seconds = 0.1) {
    // Zero frames do nothing. The count must not be negative, as the loop ends at zero. Waiting
    // for the workers before each frame keeps results from depending on their speed.
    while (frames--) {
      Workers::WaitUntilIdle();
      FrameLoop::Main().Step(seconds);
    }
  }
  /// Taps the middle of a node.
  void Tap(Engine::Node& node) {
    Step();
    auto middle = node.Bounds().Center();
    TheInput.Tap(Engine::vec2(node.ToWorld({middle, 0})));
    Step(2);
  }
  /// Whether all that is seen at and below the node lies on the screen.
  bool IsOnScreen(const Engine::Node& top) {
    Step();
    auto screen = Page->Bounds();
    for (auto* graphic : top.AllBelow<Engine::Graphic>(Engine::Search::ActiveOnly)) {
      auto& node = graphic->Owner();
      for (auto corner : {node.Bounds().Min, node.Bounds().Max}) {
        auto at = Engine::vec2(Page->ToLocal(node.ToWorld({corner, 0})));
        // One unit of tolerance: with the right edge at 640, a corner at 640.8 passes and one at
        // 641.5 doesn't. A node with no active graphics counts as on the screen.
        if (at.x < screen.Min.x - 1 || at.y < screen.Min.y - 1 || at.x > screen.Max.x + 1 || at.y > screen.Max.y + 1) {
          return false;
        }
      }
    }
    return true;
  }

  Ref<Container> In = std::make_shared<Container>();
  Ref<Common::IAssetProvider> Assets;
  Ref<Common::AudioManager> Audio;
  Engine::Input TheInput;
  Engine::Node* Page;
};
