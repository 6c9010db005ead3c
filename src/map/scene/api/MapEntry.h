#pragma once
#include "base/JoinTable.h"
#include "framework/controllers/Controller.h"

// What other features do each time the map is entered. Their controllers stay until the map is left. From the place
// Meters on they can ask for MapCanvas, MapFieldView, MapViewHolder, MapViewData and the map's configurations; the
// RootMapStatePayload is there from the start.
//
//   container.Bind<HarvestButtonController>().Joins<MapEntry>("HarvestButtonController");

namespace Features::Map {

enum class MapEntryPlace {
  BeforeData,   ///< it is not settled yet which map is shown
  Meters,       ///< the canvas stands, with the credits meter
  AfterMarker,  ///< the field is set up and scrolled to the player
  Prewarm,      ///< popups are made ahead
  Shown,        ///< the world and the state machine stand
  Preloads,     ///< the loading is over: downloads in the background
  Last,
};

struct MapEntryRow {
  enum class Start {
    Awaited,   ///< the entry goes on when its Running has ended; its failure fails the entry
    Tried,     ///< the same, but after a failure the entry goes on without it
    Launched,  ///< the entry doesn't wait
  };
  std::string_view Name;
  MapEntryPlace Place;
  Start How;
};

struct MapEntry {
  using Entry = Controller<>;
  using enum MapEntryPlace;
  using enum MapEntryRow::Start;
  static constexpr MapEntryRow Rows[] = {
      {"UnlockFirstLevelOfNextCropOnMapEnterController", BeforeData, Awaited},

      {"GemsMeterController", Meters, Launched},
      {"DecoCurrencyMeterController", Meters, Launched},
      {"SocialButtonsViewController", Meters, Launched},
      {"HarvestButtonController", Meters, Tried},

      {"CrateOnMapController", AfterMarker, Awaited},

      {"PiggyPopupPool", Prewarm, Tried},
      {"LuckyWheelPopupPools", Prewarm, Tried},
      {"HarvestPopupPools", Prewarm, Tried},
      {"ConsentPreparationPrefabPoolController", Prewarm, Tried},
      {"UnlockCropPrefabPoolController", Prewarm, Tried},

      {"AnimalsOnMapController", Shown, Tried},
      {"MapEventSenderController", Shown, Awaited},

      {"GladeAssetsShadowPreloadController", Preloads, Launched},
      {"SuperLuckyWheelPreload", Preloads, Launched},
      {"PiggyAssetsPreload", Preloads, Launched},
      {"NarrativeAssetsPreload", Preloads, Launched},
      {"WinStreakAssetsPreload", Preloads, Launched},
      {"MissionsAssetsPreload", Preloads, Launched},
      {"CropMasterMiniGameAssetsPreload", Preloads, Launched},

      {"MasterLeaguesServiceUpdateController", Last, Launched},
  };
};

/// Refreshes a service each time the player arrives on the map. The entry doesn't wait for it; it is stopped when the
/// map is left.
class SingleTimeActionBaseController : public Controller<> {};

///   container.Bind<BonusServiceUpdateController>().Joins<MapEntryUpdates>();
struct MapEntryUpdates {
  using Entry = SingleTimeActionBaseController;
};

}  // namespace Features::Map
