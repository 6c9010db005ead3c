#pragma once
#include "base/Container.h"
#include "engine/motion/Tween.h"
#include "presentation/badges/BadgePlace.h"

namespace Common {

/// A region of a screen in which badges make room for each other.
class BadgeAlignerBase : public Object, public IDisposable {
 public:
  struct Settings {
    BadgeRegion Region;
    Engine::Link<Engine::Node> Holder;  ///< the region's rectangle; badges are its children
    float DistanceBetweenBadges = 0;
    int Limit = 1;
  };
  enum class Walk { Ascending, Descending, AsAdded };  ///< by their order
  explicit BadgeAlignerBase(Settings settings) : _settings(std::move(settings)) {}

  /// Takes from the places of all badges those in this region.
  void SetPlaces(const Many<BadgePlace>& places);
  const std::vector<BadgeType>& SupportedBadgeTypes() const { return _supportedBadgeTypes; }  ///< in their order
  Engine::Node* BadgesHolder() const { return _settings.Holder.Get(); }
  bool IsBadgeLimitReached() const { return int(_badges.size()) >= _settings.Limit; }
  bool IsSupportingBadgeType(BadgeType type) const;
  /// The first one that was added.
  Engine::Node* GetAlignedBadge(BadgeType type) const;

  /// A new badge stands in its place at once, the others slide.
  virtual void AddBadge(Engine::Node& badge, BadgeType type);
  virtual void RemoveBadge(Engine::Node& badge);
  enum class Begin { Now, AfterAMoment };
  void UpdateBadgesPosition(Begin begin);
  void Dispose() override;

 protected:
  struct AlignedBadge {
    Engine::Link<Engine::Node> Badge;
    int OrderIndex = 0;
    bool NotPlayAnimationOnMove = true;  ///< the next time only
  };
  struct AlignedBadgeInfo {
    AlignedBadge* Badge;
    Engine::vec2 Position;
  };
  virtual std::vector<AlignedBadgeInfo> GetBadgesPositionInfo() = 0;
  virtual void UpdateBadgePosition(const AlignedBadgeInfo& info, float delay);

  /// The badges that still live; equals stand as they were added.
  std::vector<AlignedBadge*> Sorted(Walk walk);
  void Place(Engine::Node& badge, BadgeType type, bool jumps);
  void Move(Engine::Node& badge, Engine::Along axis, float to, float seconds, float delay);
  const Settings& Of() const { return _settings; }

  static constexpr float MoveDuration = 0.5f;

 private:
  int GetBadgeOrder(BadgeType type) const;
  const Settings _settings;
  std::vector<BadgeType> _supportedBadgeTypes;
  std::vector<AlignedBadge> _badges;
  std::vector<Engine::Tween> _moves;
};

}  // namespace Common
