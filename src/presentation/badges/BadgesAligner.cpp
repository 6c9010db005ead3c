#include "presentation/badges/BadgesAligner.h"

#include "base/Log.h"
#include "presentation/badges/BadgeAlignerBase.h"

namespace Common {
using Engine::Node;

Ref<BadgeAlignerBase> BadgesAligner::RegionFor(BadgeType type) {
  if (!_badgeAligners) {
    _badgeAligners = _makeRegions ? _makeRegions() : Regions();
    for (auto& region : *_badgeAligners) region->SetPlaces(_places);
  }
  for (auto& region : *_badgeAligners) {
    if (region->IsSupportingBadgeType(type)) return region;
  }
  return nullptr;
}

/// The last screen's are still there when the game has begun anew behind it.
void BadgesAligner::SetRegions(std::function<Regions()> make) {
  ClearBadgesAligner();
  _makeRegions = std::move(make);
}

void BadgesAligner::Place(BadgeType type, const std::function<Node&(Node& holder)>& make) {
  auto region = RegionFor(type);
  if (!region) {
    throw InvalidOperation("Cannot add badge to aligner. No suitable aligner found. Consider adding " + ToText(type) +
                           " to supported badgetypes");
  }
  if (region->IsBadgeLimitReached()) {
    GetLogger<BadgesAligner>()->Error("Badge limit is reached for current aligner");
  } else if (auto* holder = region->BadgesHolder()) {
    region->AddBadge(make(*holder), type);
  }
}

void BadgesAligner::RemoveBadge(Engine::Link<Node> badgeView, BadgeType type) {
  if (!badgeView) return;
  if (auto region = RegionFor(type)) region->RemoveBadge(*badgeView);
  badgeView->Destroy();
}

Node* BadgesAligner::GetAlignedBadge(BadgeType type) {
  auto region = RegionFor(type);
  return region ? region->GetAlignedBadge(type) : nullptr;
}

void BadgesAligner::UpdateBadgesPosition() {
  if (!_badgeAligners) return;
  for (auto& region : *_badgeAligners) region->UpdateBadgesPosition(BadgeAlignerBase::Begin::Now);
}

void BadgesAligner::ClearBadgesAligner() {
  auto regions = std::exchange(_badgeAligners, {});
  if (!regions) return;
  for (auto& region : *regions) region->Dispose();
}

}  // namespace Common
