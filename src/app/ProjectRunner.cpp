#include "app/ProjectRunner.h"

#include "app/funnel/LoadingFunnelTimer.h"
#include "app/installers/ProjectInstaller.h"
#include "app/root/GameRunner.h"
#include "app/splash/SplashScreenLoadingIndicatorController.h"
#include "base/WhenAll.h"
#include "base/Workers.h"
#include "common/session/Session.h"
#include "common/settings/ProjectConstants.h"
#include "engine/content/Catalogue.h"
#include "engine/localization/StringTables.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TemplateSources.h"
#include "engine/text/Font.h"
#include "playfield/views/PlayfieldViews.h"
#include "presentation/animation/AnimationComponents.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/finance/FinanceViews.h"
#include "presentation/graphics/GraphicsComponents.h"

namespace Common {

static constexpr double kShortestSplash = 0.5;

static void RegisterComponents() {
  Engine::RegisterComponents<UIView, SplashScreenView>();
  RegisterAnimationComponents();
  RegisterAudioComponents();
  RegisterGraphicsComponents();
  RegisterFinanceComponents();
  Features::Playfield::Views::RegisterPlayfieldComponents();
}

Task<> ProjectRunner::Start() {
  LoadingFunnelTimer::Initialize();
  Workers::SetPriority(Workers::Priority::Normal);
  _game = std::make_shared<Container>();
  _game->Bind<ServerSideInfo>(std::make_shared<ServerSideInfo>(ProjectConstants::ServicesUrl));
  RegisterComponents();
  co_await OpenContent();
  co_await ShowSplashScreen();
  co_await InitilizeLocalizationAndWaitForLoadingScreen();
  InstallProject(*_game);
  _game->Resolve<GameRunner>()->Initialize().Forget();
  GetLogger("Global")->Debug("Context running");
}

Task<> ProjectRunner::OpenContent() {
  _content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()});
  _game->Bind<Engine::Catalogue>(_content);
  co_await _content->Initialize();
  for (std::string name : {"Dosis-ExtraBold", "Cabin-Bold"}) {
    auto file = co_await _content->Load<Engine::FileData>(name);
    Engine::Fonts::Add(std::make_shared<Engine::Font>(name, file->Bytes(), file));
  }
}

Task<> ProjectRunner::ShowSplashScreen() {
  auto templates = std::make_shared<Engine::Templates>(std::make_shared<Engine::ContentTemplates>(_content));
  auto screen = co_await templates->LoadAsync<SplashScreenView>(SplashScreenView::kTemplate);
  auto& view = *screen->MakeUnder(Engine::Scene::Current().Root()).GetBelow<SplashScreenView>();
  _game->Bind<SplashScreen>(std::make_shared<SplashScreen>(view));
}

// The texts of the device's language are needed by everything that comes; the splash screen stays for a moment at
// least.
Task<> ProjectRunner::InitilizeLocalizationAndWaitForLoadingScreen() {
  auto read = [content = _content](this auto, std::string locale) -> Task<std::string> {
    auto file = co_await content->Load<Engine::FileData>("Texts_" + locale);
    co_return std::string(file->Text);
  };
  auto wait = Delay(kShortestSplash);
  auto& texts = Engine::StringTables::Current();
  texts.Open({"en"}, read);
  co_await texts.Select(texts.SelectedLocale());
  co_await std::move(wait);
}

void ProjectRunner::End() {
  LoadingFunnelTimer::Dispose();
  if (_game) _game->UnbindAll();
  _game = nullptr;
}

}  // namespace Common
