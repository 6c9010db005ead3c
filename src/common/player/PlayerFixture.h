#pragma once

#include "base/Container.h"
#include "base/Files.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "common/analytics/EventLog.h"
#include "common/player/PlayerDataInstaller.h"
#include "common/player/repositories/PlayerRepository.h"
#include "common/time/HandClock.h"
#include "engine/content/BundleFormat.h"

namespace Common {

struct FeatureList : Object, ISegmentationProvider {
  std::vector<std::string> Active;
  bool IsActiveFeature(std::string_view feature) const override { return std::ranges::count(Active, feature) > 0; }
};
struct OnlineStatus : Object, IUserOnlineStatusProvider {
  bool Online = true;
  bool IsOnline() const override { return Online; }
};

/// For tests: the player's data in a folder of its own, with the game's real default records. Start a second one with
/// the same folder to see what a restart finds.
struct PlayerFixture {
 private:
  std::optional<TestFolder> _ownFolder;  // deleted after all that writes to it

 public:
  explicit PlayerFixture(std::string folder = "") : Folder(std::move(folder)) {
    if (Folder.empty()) Folder = _ownFolder.emplace().Path;
    Services->Bind<HandClock>(Clock).As<ITimeService>();
    Services->Bind<FeatureList>(Features).As<ISegmentationProvider>();
    Services->Bind<EventLog>(Analytics).As<IAnalyticsStream, IGameEventStream>();
    Services->Bind<OnlineStatus>(Online).As<IUserOnlineStatusProvider>();
    Services->Bind<CommonEventFactory>(std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); }));
    Services->Bind<Random>(std::make_shared<Random>(1)).As<IRandom>();
    Services->Bind<Engine::Catalogue>(OpenContent());
    InstallPlayerData(*Services, Folder);
  }

  /// Starts the player's data as the game does.
  void Start() {
    for (auto& service : Services->ResolveAll<IBaseInitialize>()) RunToEnd(service->Initialize());
    for (auto& service : Services->ResolveAll<IPostBaseInitialize>()) RunToEnd(service->Initialize());
  }
  PlayerData& Player() { return *Repository<PlayerData>()->Get(); }
  template <class T>
  Ref<IRepository<T>> Repository() {
    return Services->Resolve<IRepository<T>>();
  }

  std::string Folder;
  Ref<Container> Services = std::make_shared<Container>();
  Ref<HandClock> Clock = std::make_shared<HandClock>();
  Ref<FeatureList> Features = std::make_shared<FeatureList>();
  Ref<EventLog> Analytics = std::make_shared<EventLog>();
  Ref<OnlineStatus> Online = std::make_shared<OnlineStatus>();

 private:
  Ref<Engine::Catalogue> OpenContent() {
    Engine::BundleWriter writer;
    std::vector<std::string> keys;
    for (auto& name : Files::List("content/configurations", "Default*.json")) {
      auto text = *Files::Read("content/configurations/" + name);
      keys.push_back(name.substr(0, name.size() - 5));
      writer.Add(keys.back(), Engine::AssetKind::File, {Engine::Pack(text, Engine::Packing::Fast)});
    }
    std::string bundle = writer.Finish();
    Files::Replace(Folder + "/content/defaults.bundle", bundle);
    Files::Replace(
        Folder + "/content/catalogue",
        Engine::WriteCatalogue(
            {{"defaults.bundle", bundle.size(), Engine::HashBytes(bundle.data(), bundle.size()), {}, keys}}));
    auto content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{.Installed = Folder + "/content"});
    RunToEnd(content->Initialize());
    return content;
  }
};

}  // namespace Common
