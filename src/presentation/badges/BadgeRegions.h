#pragma once
#include "presentation/badges/BadgesAligner.h"
#include "presentation/finance/MeterViewNotifier.h"

namespace Common {

/// Stands on a screen's canvas and knows its badge regions. A screen has only some of them.
class BadgeAlignersView : public Engine::Component {
 public:
  float DistanceBetweenBadges = 20;
  Engine::Link<Engine::Node> TopRightAligner, BottomAligner, BottomRightAligner, BottomLeftAligner, TopLeftAligner,
      MiddleLeftAligner;
  static void Describe(Fields<BadgeAlignersView>& f);
};

/// What the badges on the left of the map make room for.
struct MapMeters {
  struct Meter {
    Engine::Link<Engine::Node> Root;
    Ref<Common::Meters::IMeterViewNotifier> Notifier;  ///< none: always shown
  };
  std::vector<Meter> Meters;
  /// Shows where the player is when that lies outside of the screen; it stays below the badges.
  Engine::Link<Engine::Node> PlayerMarker;
  Ref<Common::Meters::IMeterViewNotifier> PlayerMarkerNotifier;
};

// The regions of each screen, for IBadgesAligner::SetRegions.
IBadgesAligner::Regions MakeMapRegions(const BadgeAlignersView& view, MapMeters meters);
IBadgesAligner::Regions MakeFarmRegions(const BadgeAlignersView& view);
IBadgesAligner::Regions MakeFarmV2Regions(const BadgeAlignersView& view);
IBadgesAligner::Regions MakeGladeRegions(const BadgeAlignersView& view);
/// The holder is shown while it has its badge.
IBadgesAligner::Regions MakeMasterLeagueRegions(Engine::Link<Engine::Node> missionsHolder,
                                                std::function<void(bool isActive)> setActiveMissionsHolder);

}  // namespace Common
