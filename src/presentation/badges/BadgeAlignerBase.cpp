#include "presentation/badges/BadgeAlignerBase.h"

namespace Common {
using Engine::Node;

void BadgeAlignerBase::SetPlaces(const Many<BadgePlace>& places) {
  std::multimap<int, BadgeType> sorted;  // keeps equals in their order
  for (auto& place : places) {
    if (place->Region == _settings.Region) sorted.emplace(place->Rank, place->Type);
  }
  auto types = sorted | std::views::values;
  _supportedBadgeTypes = {types.begin(), types.end()};
}

int BadgeAlignerBase::GetBadgeOrder(BadgeType type) const {
  return int(std::ranges::find(SupportedBadgeTypes(), type) - SupportedBadgeTypes().begin());
}

bool BadgeAlignerBase::IsSupportingBadgeType(BadgeType type) const {
  return std::ranges::count(SupportedBadgeTypes(), type) > 0;
}

Node* BadgeAlignerBase::GetAlignedBadge(BadgeType type) const {
  auto found = std::ranges::find(_badges, GetBadgeOrder(type), &AlignedBadge::OrderIndex);
  return found == _badges.end() ? nullptr : found->Badge.Get();
}

void BadgeAlignerBase::Place(Node& badge, BadgeType type, bool jumps) {
  _badges.push_back({badge, GetBadgeOrder(type), jumps});
  UpdateBadgesPosition(Begin::Now);
}

void BadgeAlignerBase::AddBadge(Node& badge, BadgeType type) { Place(badge, type, true); }

void BadgeAlignerBase::RemoveBadge(Node& badge) {
  auto isIt = [&](auto& each) { return each.Badge.Get() == &badge; };
  if (std::erase_if(_badges, isIt)) UpdateBadgesPosition(Begin::AfterAMoment);
}

std::vector<BadgeAlignerBase::AlignedBadge*> BadgeAlignerBase::Sorted(Walk walk) {
  std::multimap<int, AlignedBadge*> sorted;  // keeps equals in their order
  for (auto& badge : _badges) {
    int key = walk == Walk::AsAdded ? 0 : walk == Walk::Ascending ? badge.OrderIndex : -badge.OrderIndex;
    if (badge.Badge) sorted.emplace(key, &badge);
  }
  auto badges = sorted | std::views::values;
  return {badges.begin(), badges.end()};
}

void BadgeAlignerBase::UpdateBadgesPosition(Begin begin) {
  if (!_settings.Holder) return;
  auto places = GetBadgesPositionInfo();
  BadgeAlignerBase::Dispose();  // moves go on from where they stand now
  for (auto& info : places) {
    if (std::exchange(info.Badge->NotPlayAnimationOnMove, false)) {
      info.Badge->Badge->SetAnchoredPosition(info.Position);
    } else {
      UpdateBadgePosition(info, begin == Begin::AfterAMoment ? 0.15f : 0);
    }
  }
}

void BadgeAlignerBase::UpdateBadgePosition(const AlignedBadgeInfo& info, float delay) {
  Move(*info.Badge->Badge, Engine::Along::X, info.Position.x, MoveDuration, delay);
}

void BadgeAlignerBase::Move(Node& badge, Engine::Along axis, float to, float seconds, float delay) {
  _moves.push_back(MoveAnchoredTo(badge, axis, to, seconds).After(delay).By(Engine::Ease::Linear));
}

void BadgeAlignerBase::Dispose() {
  for (auto& move : std::exchange(_moves, {})) move.Kill();
}

}  // namespace Common
