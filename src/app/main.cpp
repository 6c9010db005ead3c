#include <csignal>
#include <cstdio>
#include <future>

#include "app/ProjectRunner.h"
#include "base/Errors.h"
#include "base/Log.h"
#include "common/logging/LogManager.h"
#include "engine/app/Application.h"
#include "engine/app/LastMessage.h"
#include "engine/content/Catalogue.h"
#include "engine/content/ReadAhead.h"
#include "engine/device/Device.h"
#include "engine/device/FolderLock.h"
#include "engine/device/Folders.h"
#include "engine/device/PretendAppStore.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Window.h"
#include "engine/sound/SoundOutput.h"
#include "localservices/sockets/Host.h"
#include "net/http/Uri.h"
#include "presentation/graphics/ScreenComponents.h"

static constexpr auto kTitle = "Farm Cards";
static constexpr auto kServicesUsage = R"(Of the services:
  --services PLACE      the "https://" address of real services, or the folder of the local ones' store
  --link URL            the link that opened the game
  --level 12            moves the player to that level
  --flags MyFarm=on,... switches features on or off for this run
  --give restore        grants that bonus of content/services/bonuses.json
  --days 3              puts the services' clock ahead, for good
  --fault NAME          offline, maintenance, other-device, ban, self-exclusion, age, deleted,
                        pending-purchase or declined-purchase
)";

/// The local services, made on a thread of their own: their store and certificate take about as long as the window.
static std::future<std::unique_ptr<LocalServices::Host>> StartLocalServices(const LocalServices::Options& options) {
  if (options.UsesRealServices()) return {};
  auto folder = Engine::Folders::Persistent();
  LocalServices::Setup setup{Engine::FindInstalledContent().parent_path() / "services",
                             options.Services.empty() ? folder / "services" : std::filesystem::path(options.Services),
                             options, false, folder / "store" / "public.key"};
  return std::async(std::launch::async,
                    [setup = std::move(setup)] { return std::make_unique<LocalServices::Host>(setup); });
}

/// Points the game at the local services, or at the real ones that the options name. Where the local ones can't start,
/// the game is played offline.
static std::unique_ptr<LocalServices::Host> Connect(Common::ServicesLaunch& launch,
                                                    const LocalServices::Options& options,
                                                    std::future<std::unique_ptr<LocalServices::Host>> local) {
  using namespace Engine;
  auto setReachability = [](Reachability reach) { Device().FindReachability = [reach] { return reach; }; };
  launch.Link = options.Link;
  if (!local.valid()) {
    launch.BaseUrl = options.Services;
    if (Http::UriUtil::IsLoopback(launch.BaseUrl)) setReachability(Reachability::LocalNetwork);
    return nullptr;
  }
  launch.Level = options.Level;
  try {
    auto host = local.get();
    launch.BaseUrl = launch.Connection.Configuration.TrustedAddress = host->Address();
    launch.Connection.Configuration.TrustedCertificate = host->Certificate();
    setReachability(options.Faults.contains("offline") ? Reachability::None : Reachability::LocalNetwork);
    return host;
  } catch (const LocalServices::WrongOption&) {
    throw;
  } catch (const std::exception&) {
    GetLogger("Global")->Error("The local services could not start.", std::current_exception());
    launch.BaseUrl = "https://127.0.0.1:0/";  // nothing can listen there
    setReachability(Reachability::None);
    return nullptr;
  }
}

/// Runs the game to its end. Throws what kept it from starting or going on.
static int Play(const Engine::LaunchOptions& options, const LocalServices::Options& services) {
  Engine::Application::KeepLargeBlocks();
  Engine::SoundOutput::SilenceLibraries();
  Engine::Folders::SetApplication("farm-cards");
  if (!options.Data.empty()) Engine::Folders::SetData(options.Data);
  Engine::FolderLock lock(Engine::Folders::Persistent());  // before the log, which a second game would take away
  Common::LogManager::Start(Engine::Folders::Persistent());

  Common::SortingLayers::Define();
  Engine::PretendAppStore::DeclinesPayments = services.Faults.contains("declined-purchase");
  // Pictures are read to suit the display. While it opens, the process has the system's locale for a moment, where
  // "1.5" may read as 1: no other thread runs yet.
  Engine::Display display(options.Offscreen);
  auto local = StartLocalServices(services);
  Engine::ReadAhead(Engine::FindInstalledContent(), {"Splash", "Interface"});
  Engine::Application application(kTitle, options);
  if (!options.Offscreen) Engine::Window::Current()->SetIcon(Engine::FindInstalledContent() / "icon.png");
  auto game = std::make_shared<Common::ProjectRunner>();
  auto host = Connect(game->Services, services, std::move(local));
  game->Services.Connection.Configuration.PacesFrames = options.Offscreen;
  auto& key = options.WriteTemplate;
  int result = application.Run([&] { (key.empty() ? game->Start() : game->WriteTemplate(key)).Forget(); },
                               [&] { game->End().Forget(); });
  for (auto& task : UnfinishedTasks()) std::fprintf(stderr, "unfinished task: %s\n", task.c_str());
  if (game->Failure()) std::rethrow_exception(game->Failure());
  return result;
}

/// The innermost cause; the failures around it name only the controllers that it went through.
static std::string CauseOf(const std::exception_ptr& failure) {
  auto* error = As<Error>(failure);
  return error && error->Inner() ? CauseOf(error->Inner()) : MessageOf(failure);
}

int main(int argc, char** argv) {
  // An error that is told to a closed pager doesn't end the game. Unlike SIG_IGN this isn't passed on to the browser.
  std::signal(SIGPIPE, [](int) {});
  std::optional<Engine::LaunchOptions> options;
  try {
    std::vector<const char*> arguments(argv + 1, argv + argc);
    auto services = LocalServices::Options::TakeFrom(arguments);
    options = Engine::LaunchOptions::Parse(arguments);
    if (!options->Help) return Play(*options, services);
    std::printf("%s%s", Engine::LaunchOptions::Usage(), kServicesUsage);
    return EXIT_SUCCESS;
  } catch (...) {
    // The texts of the content may be what is missing, so this one stands here.
    bool isPlayer = options && !options->Offscreen && options->WriteTemplate.empty();
    auto failure = std::current_exception();
    bool isSecond = As<Engine::FolderTaken>(failure);
    Engine::ShowLastMessage(kTitle,
                            kTitle + (isSecond ? " is already running. Your farm is open in its other window."
                                               : " has to close.\n" + CauseOf(failure)),
                            isPlayer);
    return EXIT_FAILURE;
  }
}
