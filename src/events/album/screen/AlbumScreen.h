#pragma once
#include "events/album/screen/AlbumPictures.h"
#include "framework/controllers/Controller.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/graphics/CameraSwitch.h"
#include "presentation/windows/OpensViews.h"
#include "presentation/windows/background/BackgroundCanvas.h"

namespace Features::Collectibles::Album {

/// One visit of the album.
struct AlbumVisit {
  bool IsSetButtonTutorialPassed = false;
  Event<const std::string&> SetViewRefreshRequested;  ///< with the id of a set whose cards the player has seen
};

/// Builds the album's screen, still hidden, with the cameras and all its sets. It stays until the controller is
/// disposed.
class AlbumInitializeController : public Controller<>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::CameraSwitchViewModel> Cameras;
    Ref<Common::IBackgroundCanvasViewModel> Background;
    Ref<AlbumDataProvider> Album;
    Ref<ObjectHolderAcrossControllersChildren<AlbumVisit>> Visit;
    Ref<ObjectHolderAcrossControllersChildren<AlbumCanvas>> Canvas;
    Ref<ObjectHolderAcrossControllersChildren<AlbumLobbyView>> Lobby;
  };
  explicit AlbumInitializeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  Needs _use;
};

}  // namespace Features::Collectibles::Album
