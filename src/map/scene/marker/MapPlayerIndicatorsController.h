#pragma once
#include "base/Container.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "framework/controllers/Controller.h"
#include "map/data/MapViewData.h"
#include "map/scene/api/MapQuestions.h"
#include "map/scene/api/RootMapStatePayload.h"
#include "map/scene/canvas/MapCanvas.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/finance/MeterViewNotifier.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Map {

/// Puts the player's marker on the map and scrolls there. While the marker is out of sight, a pointer at the screen's
/// edge leads back to it.
class MapPlayerIndicatorsController : public Controller<Ref<Common::RootMapStatePayload>>, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Views::MapCanvas> Canvas;
    Ref<Views::MapFieldView> Field;
    Ref<Data::MapViewData> ViewData;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
    Ref<Common::IRepository<Common::ITutorialDataPart>> Tutorials;
    Ref<Common::IRepository<Common::ICropDataPart>> Crops;
    Ref<Common::Meters::MeterViewNotifiers> Meters;
    Optional<IFacebookPictureService> Picture;
    Optional<IGoldenTrailStatus> GoldenTrail;
    Optional<IMasterLeaguesBadgeFacade> LeagueBadge;
  };
  explicit MapPlayerIndicatorsController(Needs needs) : _use(std::move(needs)) {}

  /// The scroll position that shows a marker at this place.
  static float ScrollPositionFor(Engine::vec2 marker);

 protected:
  Task<> OnInitialize(Ref<Common::RootMapStatePayload> payload, CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

 private:
  void ShowPicture(const Ref<Engine::Texture>& picture);
  void ShowGoldenTicket();
  void PlaceMarker(const Common::CropLevelIndex& level, Common::GoToMapFlowType flow);
  void PlaceMarkerOnLevel(const Common::CropLevelIndex& level);
  void PlaceMarkerOnLeagueBadge();
  void UpdatePlayerMarkerVisibility();
  void GoToPlayerMarker();

  Needs _use;
  Ref<Views::MapPlayerMarkerView> _marker;
  int _mapIndex = 0;
};

}  // namespace Features::Map
