#pragma once
#include "presentation/badges/BadgeType.h"

namespace Common {

/// The regions of the screens in which badges make room for each other.
enum class BadgeRegion {
  MapBottom,
  MapTopRight,
  MapTopLeft,
  MapMiddleLeft,
  FarmBottomRight,
  FarmV2BottomLeft,
  GladeBottomLeft,
  MasterLeagueMissions,
};

/// Where badges of a kind stand.
struct BadgePlace {
  BadgeType Type;
  BadgeRegion Region;
  int Rank = 0;  ///< their place in the region's order; equal ones in binding order
};

}  // namespace Common
