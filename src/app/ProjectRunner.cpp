/*
 * Brings the game up in a fixed order and takes it down again. Content is opened first, because
 * the splash screen, the fonts, the scene and the configurations are all read through it; then the
 * container is filled, and only then does the game's runner start. Start and WriteTemplate go
 * through QuitAfter, which keeps a failure and asks the application to quit, while Prepare only
 * installs. Each of these ways completes _ended, and End waits for that before it empties the
 * container.
 */
#include "app/ProjectRunner.h"

#include "app/funnel/LoadingFunnelTimer.h"
#include "app/installers/ProjectInstaller.h"
#include "app/monitoring/PerformanceTracker.h"
#include "app/root/GameRunner.h"
#include "app/scene/SceneInstaller.h"
#include "app/splash/SplashScreenLoadingIndicatorController.h"
#include "app/steps/StartAtLevel.h"
#include "assets/download/ServedContent.h"
#include "base/WhenAll.h"
#include "base/Workers.h"
#include "common/numbers/ScientificNotation.h"
#include "common/session/Session.h"
#include "common/settings/DevSettings.h"
#include "common/settings/ProjectConstants.h"
#include "engine/app/Lifecycle.h"
#include "engine/content/Catalogue.h"
#include "engine/device/DesktopKits.h"
#include "engine/device/Device.h"
#include "engine/localization/StringTables.h"
#include "engine/scene/Scene.h"
#include "engine/templates/GreyBox.h"
#include "engine/templates/TemplateSources.h"
#include "engine/text/Font.h"
#include "presentation/animation/AnimationComponents.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/components/PresentationComponents.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/windows/OverlayCanvas.h"
#include "session/login/LoginInstallers.h"
#include "store/retention/api/GiftsSwitch.h"
#include "tutorials/core/TutorialCanvas.h"
#include "tutorials/core/TutorialLabels.h"
#include "tutorials/map/api/MapLessonsSwitch.h"

namespace Common {

static constexpr double kShortestSplash = 0.5;

/// The general components, which the splash screen and the scene may use. A feature's installer registers its own.
static void RegisterComponents() {
  Engine::RegisterComponents<UIView, OverlayCanvas, SplashScreenView, Tutorial::TutorialCanvas,
                             Tutorial::TutorialLabels>();
  RegisterPresentationComponents();
  RegisterAnimationComponents();
  RegisterAudioComponents();
  RegisterGraphicsComponents();
}

Task<> ProjectRunner::Start() { return QuitAfter(RunGame()); }
Task<> ProjectRunner::WriteTemplate(std::string key) { return QuitAfter(WriteGreyBox(std::move(key))); }

// Takes the work to its end, good or bad, and then quits.
Task<> ProjectRunner::QuitAfter(Task<> work) {
  auto& lifecycle = Engine::Lifecycle::Current();
  try {
    co_await std::move(work);
  } catch (...) {
    auto failure = std::current_exception();
    // A failure before quitting is kept and logged, even a cancellation. Once the game is quitting
    // it isn't kept, and a cancellation is then logged only if an earlier failure is there.
    if (!lifecycle.IsQuitting()) _failure = failure;  // a player who has closed the game needs no message
    if (_failure || !IsCancellation(failure)) GetLogger<ProjectRunner>()->Error("The game can't go on", failure);
  }
  lifecycle.Quit();
  // Reached after success and failure alike; without it End would wait for ever.
  _ended.TrySetResult();
}

Task<> ProjectRunner::RunGame() {
  LoadingFunnelTimer::Initialize();
  Workers::SetPriority(Workers::Priority::Normal);
  co_await InstallBehindSplashScreen();
  // The player may have closed the window during the installation; the runner is then never
  // started.
  if (Engine::Lifecycle::Current().IsQuitting()) co_return;
  GetLogger("Global")->Debug("Context running");
  co_await _game->Resolve<GameRunner>()->Initialize();
  // Initialize is expected to last as long as the session. If it returns while nobody has asked to
  // quit, QuitAfter gets this error to keep and log.
  if (!Engine::Lifecycle::Current().IsQuitting()) throw Error("The game's session has ended unexpectedly.");
}

Task<> ProjectRunner::Prepare() {
  // The destructor completes _ended however this coroutine finishes. An exception still reaches
  // the caller, since nothing here catches it, and the application isn't told to quit.
  struct Ending {
    CompletionSource<> Ended;
    ~Ending() { Ended.TrySetResult(); }
  } ending{_ended};
  co_await InstallBehindSplashScreen();
}

Task<> ProjectRunner::InstallBehindSplashScreen() {
  co_await OpenContent();
  // Fonts and texts are begun before the splash screen and awaited after it, so the two overlap.
  // InstallGame has to wait for both.
  auto ready = InitilizeLocalizationAndWaitForLoadingScreen();
  co_await ShowSplashScreen();
  co_await std::move(ready);
  co_await InstallGame();
}

Task<> ProjectRunner::WriteGreyBox(std::string key) {
  co_await OpenContent();
  co_await InstallGame();  // features make their screens known
  auto file = co_await Engine::WriteGreyBoxAsync(key, "content/templates", _game->Resolve<Engine::ITemplateSource>());
  std::printf("%s\n", file.c_str());
}

Task<> ProjectRunner::OpenContent() {
  Engine::Device().Facts.ApplicationVersion = ProjectConstants::Version;
  // Before any template is loaded, as templates may hold these components.
  RegisterComponents();
  auto places = ServedContentPlaces(Services.BaseUrl, _game);
  // A folder given from outside takes the place of the usual one; an empty one changes nothing.
  if (!Content.empty()) places.Installed = Content;
  _content = std::make_shared<Engine::Catalogue>(std::move(places));
  _game->Bind<Engine::Catalogue>(_content);
  co_await _content->Initialize();
  _templates = std::make_shared<Engine::Templates>(std::make_shared<Engine::ContentTemplates>(_content));
}

Task<> ProjectRunner::ShowSplashScreen() {
  // All at once: the template would ask for them one after the other.
  auto land = _content->Load<Engine::ImageData>("Splash");
  // The atlas is held by a member and so outlasts this function, while the handle of the splash
  // picture lives only until the view has been made.
  _interfaceAtlas =
      std::make_shared<Engine::AssetHandle<Engine::ImageData>>(_content->Load<Engine::ImageData>("Interface"));
  auto screen = co_await _templates->LoadAsync<SplashScreenView>(SplashScreenView::kTemplate);
  auto& view = *screen->MakeUnder(Engine::Scene::Current().Root()).GetBelow<SplashScreenView>();
  _game->Bind<SplashScreen>(std::make_shared<SplashScreen>(view));
}

// Everything that comes needs fonts and the texts of the device's language. The splash screen stays for a moment at
// least.
Task<> ProjectRunner::InitilizeLocalizationAndWaitForLoadingScreen() {
  // The coroutine takes the lambda itself by value, so the captured content lives in its frame
  // even when the lambda has gone. The locale "en" reads "Texts_en".
  auto read = [content = _content](this auto, std::string locale) -> Task<std::string> {
    auto file = co_await content->Load<Engine::FileData>("Texts_" + locale);
    co_return std::string(file->Text);
  };
  // Begun before the reading and awaited last, so it is a lower limit and not an addition: with
  // reading that takes 0.3 the wait lasts 0.2 more, with 0.8 nothing is added.
  auto wait = Delay(kShortestSplash);
  constexpr auto kManyScripts = "DejaVuSans-Bold";  // for the names of players
  co_await Engine::Fonts::LoadAsync(_content, {"Dosis-ExtraBold", "Cabin-Bold", kManyScripts});
  Engine::Fonts::SetFallbacks({Engine::Fonts::Find(kManyScripts)});
  auto& texts = Engine::StringTables::Current();
  // Subscribed before the tables are opened, so that a locale chosen while opening reaches the
  // number format too.
  _languageChanged =
      texts.LocaleChanged.Subscribe([&texts] { ScientificNotation::SetLanguage(texts.SelectedLocale()); });
  texts.Open({"en"}, read);
  co_await texts.WhenReady();
  co_await std::move(wait);
}

/// A configuration that a build may come without.
template <class T>
static Task<T> ReadConfiguration(Ref<Engine::Catalogue> content, std::string key) {
  // A missing key isn't an error: the caller gets the default values of T. A file that is there
  // but can't be loaded or parsed still fails.
  if (!content->Has(key)) co_return T();
  auto file = co_await content->Load<Engine::FileData>(key);
  co_return ParseJson<T>(file->Text);
}

static void BindServices(Container& game, const ServicesLaunch& services) {
  game.Bind(std::make_shared<ServerSideInfo>(services.BaseUrl));
  game.Bind(std::make_shared<Http::Connection>(services.Connection));
  // Starting at a given level implies skipping the popup.
  if (services.Level || services.SkipsPrivacyPopup) SkipPrivacyPopup(game);
  // The launch options say what to skip, the switches what is on, hence the negation: SkipsGifts
  // set gives a GiftsSwitch of false.
  game.Bind(std::make_shared<Tutorial::MapLessonsSwitch>(!services.SkipsMapLessons));
  game.Bind(std::make_shared<Features::GiftsSwitch>(!services.SkipsGifts));
  game.Bind(std::make_shared<Engine::LaunchLink>(services.Link));
  if (!services.Level) return;
  // The level is copied into the function, which therefore doesn't depend on the reference to
  // services when the container calls it later.
  auto make = [level = services.Level](InjectContext& context) {
    return std::make_shared<StartAtLevel>(context.Resolve<IRepository<PlayerData>>(), level);
  };
  game.Bind<StartAtLevel>(make).As<IPostBaseInitialize>().Single();
}

Task<> ProjectRunner::InstallGame() {
  auto scene = co_await _templates->LoadAsync("Scene");
  InstallScene(*_game, scene->MakeUnder(Engine::Scene::Current().Root()));
  auto build = co_await ReadConfiguration<BuildInfo>(_content, "DevSettingsAsset");
  _game->Bind(std::make_shared<DevSettingsProvider>(build));
  auto monitoring = co_await ReadConfiguration<PerformanceMonitorOptions>(_content, "PerformanceMonitorOptions");
  _game->Bind(std::make_shared<PerformanceTracker>(monitoring));
  BindServices(*_game, Services);
  // Comes last, when the scene, the configurations and the launch services are already bound.
  InstallProject(*_game);
}

Task<> ProjectRunner::End() {
  co_await _ended;  // until then somebody may still ask the container
  LoadingFunnelTimer::Dispose();
  // A run that failed early may never have bound the audio, so it is only tried. This has to come
  // before UnbindAll, after which it couldn't be found.
  if (auto audio = _game->TryResolve<AudioManager>()) audio->Dispose();  // its sounds would hold it until they end
  _game->UnbindAll();
  co_await DelayFrames(2);  // tasks that wait for what has gone hear of it
}

}  // namespace Common
