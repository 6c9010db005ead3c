#include <cstdio>

#include "app/ProjectRunner.h"
#include "base/Errors.h"
#include "common/logging/LogManager.h"
#include "engine/app/Application.h"
#include "engine/device/Folders.h"
#include "presentation/graphics/ScreenComponents.h"

int main(int argc, char** argv) {
  try {
    Engine::Folders::SetApplication("farm-cards");
    Common::SortingLayers::Define();
    Engine::Application application("Farm Cards", Engine::LaunchOptions::Parse(std::span(argv + 1, size_t(argc - 1))));
    Common::LogManager::Start(Engine::Folders::Persistent());
    auto game = std::make_shared<Common::ProjectRunner>();
    auto& key = application.Options().WriteTemplate;
    int result = application.Run([&] { (key.empty() ? game->Start() : game->WriteTemplate(key)).Forget(); },
                                 [&] { game->End().Forget(); });
    for (auto& task : UnfinishedTasks()) std::fprintf(stderr, "unfinished task: %s\n", task.c_str());
    return game->HasFailed() ? 1 : result;
  } catch (const Error& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
