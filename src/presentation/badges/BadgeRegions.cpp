#include "presentation/badges/BadgeRegions.h"

#include "presentation/badges/BadgeAlignerBase.h"

namespace Common {
using Engine::Along;
using Engine::Link;
using Engine::Node;
using Engine::vec2;
using enum BadgeRegion;

void BadgeAlignersView::Describe(Fields<BadgeAlignersView>& f) {
  f("_distanceBetweenBadges", &BadgeAlignersView::DistanceBetweenBadges);
  f("_topRightAligner", &BadgeAlignersView::TopRightAligner);
  f("_bottomAligner", &BadgeAlignersView::BottomAligner);
  f("_bottomRightAligner", &BadgeAlignersView::BottomRightAligner);
  f("_bottomLeftAligner", &BadgeAlignersView::BottomLeftAligner);
  f("_topLeftAligner", &BadgeAlignersView::TopLeftAligner);
  f("_middleLeftAligner", &BadgeAlignersView::MiddleLeftAligner);
}

namespace {
/// Badges in a row, the first where Start says. They keep their heights.
class RowAligner : public BadgeAlignerBase {
 public:
  enum class Toward { Left, Right };
  /// Where a badge of this width stands when it is the first of so many.
  using Start = std::function<float(const Node& holder, float width, int count)>;
  RowAligner(Settings settings, Walk walk, Toward toward, Start start)
      : BadgeAlignerBase(std::move(settings)), _walk(walk), _toward(toward), _start(std::move(start)) {}

 protected:
  std::vector<AlignedBadgeInfo> GetBadgesPositionInfo() override {
    std::vector<AlignedBadgeInfo> places;
    auto badges = Sorted(_walk);
    float offset = 0;
    for (auto* badge : badges) {
      float width = badge->Badge->SizeDelta().x;
      places.push_back(
          {badge, {_start(*BadgesHolder(), width, int(badges.size())) + offset, badge->Badge->AnchoredPosition().y}});
      offset += (width + Of().DistanceBetweenBadges) * (_toward == Toward::Right ? 1 : -1);
    }
    return places;
  }

 private:
  const Walk _walk;
  const Toward _toward;
  const Start _start;
};

float FromLeftEdge(const Node& holder, float width, int) { return -holder.Size().x / 2 + width / 2; }

class MapBadgeAlignerTopRight : public RowAligner {
 public:
  using RowAligner::RowAligner;
  void AddBadge(Node& badge, BadgeType type) override {
    badge.SetAnchors({1, 0.5f}, {1, 0.5f});
    RowAligner::AddBadge(badge, type);
  }
};

/// Badges swing out to the right of their place and settle into it.
class MapBadgeAlignerTopLeft : public RowAligner {
 public:
  using RowAligner::RowAligner;

 protected:
  void UpdateBadgePosition(const AlignedBadgeInfo& info, float) override {
    auto& badge = *info.Badge->Badge;
    float from = badge.AnchoredPosition().x, to = info.Position.x;
    if (std::abs(from - to) < 0.01f) return;
    float out = from > to ? 0.73f : 0.27f;
    Move(badge, Along::X, to + 130 + badge.SizeDelta().x / 2, out, 0);
    Move(badge, Along::X, to, 1 - out, out);
  }
};

/// A new badge slides from the first place to its own.
class FarmBadgeAlignerBottomRight : public RowAligner {
 public:
  using RowAligner::RowAligner;
  static float Start(const Node& holder, float width, int) { return holder.Size().x / 6 + width / 2; }
  void AddBadge(Node& badge, BadgeType type) override {
    badge.SetAnchoredPosition({Start(*BadgesHolder(), badge.SizeDelta().x, 0), badge.AnchoredPosition().y});
    Place(badge, type, false);
  }
};

class GladeBadgeAlignerBottomLeft : public BadgeAlignerBase {
 public:
  using BadgeAlignerBase::BadgeAlignerBase;
  void AddBadge(Node& badge, BadgeType type) override {
    badge.SetAnchors({0, 1}, {0, 1});
    badge.SetPivot({0, 1});
    BadgeAlignerBase::AddBadge(badge, type);
  }

 protected:
  std::vector<AlignedBadgeInfo> GetBadgesPositionInfo() override {
    std::vector<AlignedBadgeInfo> places;
    for (auto* badge : Sorted(Walk::AsAdded)) places.push_back({badge, {0, -50}});
    return places;
  }
};

class MasterLeagueMissionsBadgeAligner : public BadgeAlignerBase {
 public:
  MasterLeagueMissionsBadgeAligner(Settings settings, std::function<void(bool)> setActive)
      : BadgeAlignerBase(std::move(settings)), _setActive(std::move(setActive)) {}
  void AddBadge(Node& badge, BadgeType type) override {
    _setActive(true);
    BadgeAlignerBase::AddBadge(badge, type);
  }
  void RemoveBadge(Node& badge) override {
    BadgeAlignerBase::RemoveBadge(badge);
    _setActive(false);
  }

 protected:
  std::vector<AlignedBadgeInfo> GetBadgesPositionInfo() override { return {}; }  // they stay where they are

 private:
  std::function<void(bool)> _setActive;
};

/// Stacks badges into the gaps between the meters. Heights count down from the region's upper edge.
class MapBadgeAlignerMiddleLeft : public BadgeAlignerBase {
 public:
  MapBadgeAlignerMiddleLeft(Settings settings, MapMeters meters)
      : BadgeAlignerBase(std::move(settings)),
        _meters(std::move(meters)),
        _markerPosition(_meters.PlayerMarker ? _meters.PlayerMarker->AnchoredPosition() : vec2(0)) {
    for (auto& meter : _meters.Meters) Follow(meter.Notifier);
    Follow(_meters.PlayerMarkerNotifier);
  }
  void Dispose() override {
    _following.clear();
    BadgeAlignerBase::Dispose();
  }

 protected:
  std::vector<AlignedBadgeInfo> GetBadgesPositionInfo() override {
    auto sections = Sections();
    std::vector<AlignedBadgeInfo> places;
    for (auto* badge : Sorted(Walk::Ascending)) {
      places.push_back({badge, {Of().DistanceBetweenBadges, FindBadgePosY(sections, *badge->Badge)}});
    }
    CorrectPlayerIndicatorPosition(sections);
    return places;
  }
  void UpdateBadgePosition(const AlignedBadgeInfo& info, float delay) override {
    Move(*info.Badge->Badge, Along::Y, info.Position.y, MoveDuration, delay);
  }

 private:
  /// A band that is taken.
  struct VerticalSection {
    float yMax, yMin;
    bool HasBadge = false;
  };

  void Follow(const Ref<Meters::IMeterViewNotifier>& notifier) {
    if (!notifier) return;
    _following.push_back(notifier->OnVisibilityChanged.Subscribe([this](bool) { UpdateBadgesPosition(Begin::Now); }));
  }

  // From the top down, with the region's edges; those that touch are one.
  std::vector<VerticalSection> Sections() const {
    std::vector<VerticalSection> meters;
    for (auto& meter : _meters.Meters) {
      if (!meter.Root || (meter.Notifier && !meter.Notifier->IsVisible())) continue;
      float top = meter.Root->OffsetMax().y;
      meters.push_back({top, top - meter.Root->Size().y});
    }
    std::ranges::sort(meters, std::greater(), &VerticalSection::yMax);
    float bottom = -BadgesHolder()->Size().y;
    std::vector<VerticalSection> sections{{0, 0}};
    for (auto& meter : meters) {
      auto& above = sections.back();
      if (meter.yMax >= above.yMin) {
        above.yMin = std::min(above.yMin, meter.yMin);
      } else {
        sections.push_back(meter);
      }
    }
    sections.push_back({bottom, bottom});
    return sections;
  }

  float FindBadgePosY(std::vector<VerticalSection>& sections, const Node& badge) const {
    float margin = Of().DistanceBetweenBadges, needed = badge.Size().y + 2 * margin;
    for (size_t i = 0; i + 1 < sections.size(); ++i) {
      auto& section = sections[i];
      if (needed > section.yMin - sections[i + 1].yMax) continue;
      float y = section.HasBadge ? section.yMin : section.yMin - margin;
      section.yMin -= needed;
      section.HasBadge = true;
      return y;
    }
    return 0;
  }

  void CorrectPlayerIndicatorPosition(const std::vector<VerticalSection>& sections) const {
    if (!_meters.PlayerMarker) return;
    auto& marker = *_meters.PlayerMarker;
    marker.SetAnchoredPosition(_markerPosition);
    auto lowest = std::ranges::find_if(sections.rbegin(), sections.rend(), &VerticalSection::HasBadge);
    if (lowest == sections.rend()) return;
    float room = marker.ToLocal(BadgesHolder()->ToWorld({0, lowest->yMin, 0})).y - marker.Bounds().Max.y;
    marker.SetAnchoredPosition(_markerPosition + vec2(0, std::min(room, 0.f)));
  }

  const MapMeters _meters;
  const vec2 _markerPosition;
  std::vector<Subscription> _following;
};
}  // namespace

IBadgesAligner::Regions MakeMapRegions(const BadgeAlignersView& view, MapMeters meters) {
  using enum RowAligner::Toward;
  float distance = view.DistanceBetweenBadges;
  auto centred = [](const Node& holder, float width, int count) {
    return holder.AnchoredPosition().x - width * float(count) / 3;
  };
  auto fromRight = [](const Node& holder, float width, int) { return holder.AnchoredPosition().x - width / 2; };
  return {
      std::make_shared<RowAligner>(BadgeAlignerBase::Settings{MapBottom, view.BottomAligner, 0, 3},
                                   RowAligner::Walk::Ascending, Right, centred),
      std::make_shared<MapBadgeAlignerTopRight>(
          BadgeAlignerBase::Settings{MapTopRight, view.TopRightAligner, distance, 6}, RowAligner::Walk::Descending,
          Left, fromRight),
      std::make_shared<MapBadgeAlignerTopLeft>(BadgeAlignerBase::Settings{MapTopLeft, view.TopLeftAligner, distance, 3},
                                               RowAligner::Walk::Descending, Right, FromLeftEdge),
      std::make_shared<MapBadgeAlignerMiddleLeft>(
          BadgeAlignerBase::Settings{MapMiddleLeft, view.MiddleLeftAligner, 50, 2}, std::move(meters)),
  };
}

IBadgesAligner::Regions MakeFarmRegions(const BadgeAlignersView& view) {
  return {std::make_shared<FarmBadgeAlignerBottomRight>(
      BadgeAlignerBase::Settings{FarmBottomRight, view.BottomRightAligner, 0, 3}, RowAligner::Walk::Ascending,
      RowAligner::Toward::Left, FarmBadgeAlignerBottomRight::Start)};
}

IBadgesAligner::Regions MakeFarmV2Regions(const BadgeAlignersView& view) {
  return {std::make_shared<RowAligner>(BadgeAlignerBase::Settings{FarmV2BottomLeft, view.BottomLeftAligner, 0, 3},
                                       RowAligner::Walk::Ascending, RowAligner::Toward::Right, FromLeftEdge)};
}

IBadgesAligner::Regions MakeGladeRegions(const BadgeAlignersView& view) {
  return {std::make_shared<GladeBadgeAlignerBottomLeft>(
      BadgeAlignerBase::Settings{GladeBottomLeft, view.BottomLeftAligner, 0, 1})};
}

IBadgesAligner::Regions MakeMasterLeagueRegions(Link<Node> missionsHolder, std::function<void(bool)> setActive) {
  return {std::make_shared<MasterLeagueMissionsBadgeAligner>(
      BadgeAlignerBase::Settings{MasterLeagueMissions, missionsHolder, 0, 1}, std::move(setActive))};
}

}  // namespace Common
