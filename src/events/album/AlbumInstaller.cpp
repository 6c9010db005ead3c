/*
 * Binds the album's classes into the container in three groups: its services, what it adds to the
 * map, and its screens. The groups meet through the container: AlbumHubPart, from the map group,
 * holds a factory for the RootAlbumState that the screens group binds. Views are registered with
 * the engine as components, beside the bindings of the controllers and states.
 */
#include "events/album/AlbumInstaller.h"

#include "common/configurations/SegmentedOptionProvider.h"
#include "engine/device/Folders.h"
#include "events/album/lessons/AlbumMapTutorials.h"
#include "events/album/map/AlbumLevelPacksPart.h"
#include "events/album/screen/AlbumStates.h"
#include "framework/states/State.h"
#include "map/hub/api/HubPart.h"

namespace Features::Collectibles {

using namespace Common;

namespace {

/// Leaves the map for the album.
class AlbumHubPart : public Hub::HubPart {
 public:
  AlbumHubPart(Ref<AlbumBadgeNotifier> notifier, Factory<RootAlbumState> album)
      : _notifier(std::move(notifier)), _album(std::move(album)) {}
  void OnInitialize() override {
    // The click doesn't open the album by itself: it completes this part with an exit that names
    // the album's factory and carries no payload.
    Listen(_notifier->BadgeClicked, [this] { Complete(StateMachineTools::Exit(_album).WithoutPayload()); });
  }

 private:
  Ref<AlbumBadgeNotifier> _notifier;
  Factory<RootAlbumState> _album;
};

void InstallServices(Container& container) {
  container.Bind<Zeb::Collectibles::CollectiblesStateService>().Single();
  container.Bind<Zeb::Collectibles::CollectiblesRewardService>().Single();
  // Made by a function because the store needs a path, the "Collectibles" folder below the
  // persistent one. With another name, cards saved earlier would no longer be found.
  container
      .Bind<CollectiblesDataContext>([](InjectContext&) {
        return std::make_shared<CollectiblesDataContext>((Engine::Folders::Persistent() / "Collectibles").string());
      })
      .Single();
  container.Bind<Album::AlbumDataProvider>().Single();
  container.Bind<SegmentedOptionProvider<AlbumLevelPacksConfigData>>().As<IOptionsRegistrator>().Single();
  container.Bind<AlbumLevelPacksProvider>().Single();
  container.Bind<LevelPacksFeature>().As<IFeature, IFeatureInitialize>().Single();
  container.Bind<CollectiblesService>().As<Compliance::IPlayerTraces>().Single();
  container.Bind<CollectiblesAssetsPreloader>().Single();
  container.Bind<CollectiblesFeature>().As<IFeature, IFeatureInitialize, ILiveEvent>().Single();
}

void InstallOnMap(Container& container) {
  using Tutorial::MapTutorials;
  Engine::RegisterComponents<AlbumBadgeView, TutorialAlbumInfoPopupView>();
  container.Bind<AlbumBadgeNotifier>().Single();
  BindBadgeController<AlbumBadgeController>(container, {{BadgeType::Album, BadgeRegion::MapTopRight, 5}});
  // One class joins two lists, the parts of the map hub and the answers to map tutorials, so a
  // change to it touches both.
  container.Bind<AlbumHubPart>().Transient().Joins<Hub::MapHub>().Joins<Tutorial::MapTutorialAnswers>();
  container.Bind<AlbumLevelPacksPart>().Joins<LevelProposal::LevelProposalParts>();
  container.Bind<Album::AlbumTutorialDataProvider>().Single();
  // The name is a string of its own, so renaming the class leaves it as it is.
  container.Bind<CollectiblesTutorialInfoController>().Joins<MapTutorials>("CollectiblesInfo");
  container.Bind<AlbumIntroducedBadge>().Single();
  container.Bind<AlbumFirstImpressionBadgeTutorialController>().Joins<MapTutorials>("AlbumFirstImpressionBadge");
}

void InstallScreens(Container& container) {
  using namespace Album;
  // AlbumCanvas and AlbumLobbyView need two entries: here as components, and below with a holder
  // each.
  Engine::RegisterComponents<AlbumCanvas, AlbumSetBaseView, AlbumMainScreenSetView, AlbumLobbyView,
                             AlbumInnerPagePopupView, AlbumFadedChangeView, AlbumCardView, AlbumInfoPopupView,
                             AlbumInfoPopupPageView>();
  BindHolder<AlbumVisit>(container);
  BindHolder<AlbumCanvas>(container);
  BindHolder<AlbumLobbyView>(container);
  // Bound under its base, the type that AlbumHubPart's factory asks for; without it the badge's
  // click would have no state to go to.
  container.Bind<RootAlbumStateImplementation>().As<RootAlbumState>();
  container.Bind<AlbumStateMachine>();
  container.Bind<AlbumInitializeController>();
  container.Bind<AlbumWaitForIntroState>();
  container.Bind<AlbumCoreState>();
  container.Bind<AlbumMainScreenTutorialState>();
  container.Bind<AlbumInnerPageState>();
  container.Bind<AlbumInfoPopupState>();
  container.Bind<AlbumMainScreenSetButtonTutorialController>();
  container.Bind<AlbumInnerPageTutorialController>();
  container.Bind<AlbumMainScreenGrandPrizeTutorialController>();
}

}  // namespace

void InstallCollectibles(Container& container) {
  InstallServices(container);
  InstallOnMap(container);
  InstallScreens(container);
}

}  // namespace Features::Collectibles
