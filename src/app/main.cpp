#include <cstdio>

#include "app/ProjectRunner.h"
#include "base/Errors.h"
#include "common/logging/LogManager.h"
#include "engine/app/Application.h"
#include "engine/content/Catalogue.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "localservices/sockets/Host.h"
#include "net/http/Uri.h"
#include "presentation/graphics/ScreenComponents.h"

/// Points the game at the real services that the options name, or starts the local ones. Where those can't start, the
/// game is played offline.
static std::unique_ptr<LocalServices::Host> Connect(Common::ServicesLaunch& launch,
                                                    const LocalServices::Options& options) {
  using namespace Engine;
  auto setReachability = [](Reachability reach) { Device().FindReachability = [reach] { return reach; }; };
  if (options.UsesRealServices()) {
    launch.BaseUrl = options.Services;
    if (Http::UriUtil::IsLoopback(launch.BaseUrl)) setReachability(Reachability::LocalNetwork);
    return nullptr;
  }
  launch.Level = options.Level;
  try {
    auto store =
        options.Services.empty() ? Folders::Persistent() / "services" : std::filesystem::path(options.Services);
    auto host = std::make_unique<LocalServices::Host>(
        LocalServices::Setup{FindInstalledContent().parent_path() / "services", store, options});
    launch.BaseUrl = launch.Connection.Configuration.TrustedAddress = host->Address();
    launch.Connection.Configuration.TrustedCertificate = host->Certificate();
    setReachability(options.Faults.contains("offline") ? Reachability::None : Reachability::LocalNetwork);
    return host;
  } catch (const std::runtime_error&) {
    GetLogger("Global")->Error("The local services could not start.", std::current_exception());
    launch.BaseUrl = "https://127.0.0.1:0/";  // nothing can listen there
    setReachability(Reachability::None);
    return nullptr;
  }
}

int main(int argc, char** argv) {
  try {
    Engine::Folders::SetApplication("farm-cards");
    Common::SortingLayers::Define();
    std::vector<const char*> arguments(argv + 1, argv + argc);
    auto services = LocalServices::Options::TakeFrom(arguments);
    Engine::Application application("Farm Cards", Engine::LaunchOptions::Parse(arguments));
    Common::LogManager::Start(Engine::Folders::Persistent());
    auto game = std::make_shared<Common::ProjectRunner>();
    auto host = Connect(game->Services, services);
    game->Services.Connection.Configuration.PacesFrames = application.Options().Offscreen;
    auto& key = application.Options().WriteTemplate;
    int result = application.Run([&] { (key.empty() ? game->Start() : game->WriteTemplate(key)).Forget(); },
                                 [&] { game->End().Forget(); });
    for (auto& task : UnfinishedTasks()) std::fprintf(stderr, "unfinished task: %s\n", task.c_str());
    return game->HasFailed() ? 1 : result;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
