#pragma once
#include <glm/vec2.hpp>

#include "base/Cancellation.h"
#include "base/Event.h"
#include "base/Task.h"

namespace Engine {
class Texture;
}

// What the map asks of other features. Each is optional: without it the map shows the plain look.

namespace Features::Map {

/// The player's picture of the social network, for the marker.
struct IFacebookPictureService {
  virtual ~IFacebookPictureService() = default;
  Event<Ref<Engine::Texture>> PictureUpdated;
  /// None when there is no picture.
  virtual Task<Ref<Engine::Texture>> GetImage(CancellationToken token) = 0;
};

/// The marker is golden while the player has the farmer pass's golden ticket.
struct IGoldenTrailStatus {
  virtual ~IGoldenTrailStatus() = default;
  Event<> GoldenTicketStatusChanged;
  virtual bool IsGoldenTrailActive() const = 0;
};

/// The badge behind the last level, on which the marker of a player stands who has won all levels.
struct IMasterLeaguesBadgeFacade {
  virtual ~IMasterLeaguesBadgeFacade() = default;
  virtual bool IsFeatureAvailable() const = 0;
  virtual glm::vec2 GetMarkerOnBadgeOffsetPosition() const = 0;
  virtual void SetPinOnMastersLeagueBadge(bool isPinned) = 0;
};

/// The Crop Master's crate, which takes the place of a stone.
struct ICrateOnMapView {
  virtual ~ICrateOnMapView() = default;
  Event<> Updated;
  /// The number of that stone's level; 0: none.
  virtual int LevelPlacement() const = 0;
};

/// Whether the lessons of the win streak may take the place of the map's levels.
struct IWinStreakLevels {
  virtual ~IWinStreakLevels() = default;
  Event<> LevelTutorialStatusChanged;
  /// The event has started, and levels of the main map count for it.
  virtual bool IsActiveOnMainMap() const = 0;
};

/// While the Golden Glade is available, a crop whose glade is finished is decorated.
struct IGladeCropDecorations {
  virtual ~IGladeCropDecorations() = default;
  virtual bool IsFeatureAvailable() const = 0;
};

}  // namespace Features::Map
