#pragma once
#include "assets/provider/ViewTemplate.h"
#include "base/Container.h"
#include "presentation/badges/BadgePlace.h"
#include "presentation/flows/IBadgesAlignerFacade.h"

namespace Common {
class BadgeAlignerBase;

/// Where features put their badges: the regions of the screen that is up.
class IBadgesAligner {
 public:
  using Regions = std::vector<Ref<BadgeAlignerBase>>;
  virtual ~IBadgesAligner() = default;

  /// A copy in the region of its kind; none when that is full, which is logged. Fails when the screen has no such
  /// region.
  template <class T>
  T* AddBadge(const ViewTemplate<T>& badge, BadgeType type) {
    T* made = nullptr;
    Place(type, [&](Engine::Node& holder) -> Engine::Node& {
      made = &badge.MakeUnder(holder);
      if constexpr (std::is_same_v<T, Engine::Node>) {
        return *made;
      } else {
        return made->Owner();
      }
    });
    return made;
  }
  /// Destroys it, and the others close up.
  virtual void RemoveBadge(Engine::Link<Engine::Node> badgeView, BadgeType type) = 0;
  virtual Engine::Node* GetAlignedBadge(BadgeType type) = 0;
  /// Something around the regions has changed.
  virtual void UpdateBadgesPosition() = 0;

  /// How the next screen makes its regions. They are made for its first badge.
  virtual void SetRegions(std::function<Regions()> make) = 0;

 protected:
  virtual void Place(BadgeType type, const std::function<Engine::Node&(Engine::Node& holder)>& make) = 0;
};

class BadgesAligner : public Object, public IBadgesAligner, public IBadgesAlignerFacade, public IDisposable {
 public:
  explicit BadgesAligner(Many<BadgePlace> places) : _places(std::move(places)) {}
  void RemoveBadge(Engine::Link<Engine::Node> badgeView, BadgeType type) override;
  Engine::Node* GetAlignedBadge(BadgeType type) override;
  void UpdateBadgesPosition() override;
  void SetRegions(std::function<Regions()> make) override;
  void ClearBadgesAligner() override;
  void Dispose() override { ClearBadgesAligner(); }

 protected:
  void Place(BadgeType type, const std::function<Engine::Node&(Engine::Node& holder)>& make) override;

 private:
  Ref<BadgeAlignerBase> RegionFor(BadgeType type);
  const Many<BadgePlace> _places;
  std::function<Regions()> _makeRegions;
  std::optional<Regions> _badgeAligners;
};

}  // namespace Common
