#pragma once
#include "base/Container.h"
#include "framework/controllers/Controller.h"
#include "presentation/badges/BadgePlace.h"

namespace Common {

/// The screens that carry badges.
enum class BadgesId { Map, Playfield, Farm, Glade, FarmV2, MasterLeague };

/// Drives the badge of one feature. Its failures end only itself.
class BadgeBaseController : public Controller<> {
 protected:
  Task<> OnInitializeWith(Unit, CancellationToken token) override;
};

/// One for each badge of a screen.
struct BadgeRegistration {
  BadgesId Screen;
  std::function<Ref<BadgeBaseController>()> Create;
};

BadgesId ScreenOf(BadgeRegion region);

/// Binds a badge that stands outside of the regions of these screens; each has one of its own. Badges come in the order
/// in which they are bound.
template <class T>
void BindBadgeController(Container& container, const std::vector<BadgesId>& screens) {
  container.Bind<T>();
  Factory<T> factory(container.weak_from_this());
  for (auto screen : screens) {
    container.Bind(std::make_shared<BadgeRegistration>(
        screen, [factory]() -> Ref<BadgeBaseController> { return factory.Create(); }));
  }
}

/// Binds the badge for the screens of these places.
template <class T>
void BindBadgeController(Container& container, std::initializer_list<BadgePlace> places) {
  std::vector<BadgesId> screens;
  for (auto& place : places) {
    container.Bind(std::make_shared<BadgePlace>(place));
    screens.push_back(ScreenOf(place.Region));
  }
  BindBadgeController<T>(container, screens);
}

/// Runs all badges of a screen for as long as that is there.
class BadgesBaseController : public Controller<> {
 protected:
  BadgesBaseController(BadgesId screen, const Many<BadgeRegistration>& badges);
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  Task<> OnStop(bool isForced) override;

 private:
  std::vector<Ref<BadgeRegistration>> _registrations;
  std::vector<Ref<BadgeBaseController>> _badgeControllers;
};

class MapBadgesController : public BadgesBaseController {
 public:
  explicit MapBadgesController(Many<BadgeRegistration> badges) : BadgesBaseController(BadgesId::Map, badges) {}
};
class FarmBadgesController : public BadgesBaseController {
 public:
  explicit FarmBadgesController(Many<BadgeRegistration> badges) : BadgesBaseController(BadgesId::Farm, badges) {}
};
class GladeBadgesController : public BadgesBaseController {
 public:
  explicit GladeBadgesController(Many<BadgeRegistration> badges) : BadgesBaseController(BadgesId::Glade, badges) {}
};
class FarmV2BadgesController : public BadgesBaseController {
 public:
  explicit FarmV2BadgesController(Many<BadgeRegistration> badges) : BadgesBaseController(BadgesId::FarmV2, badges) {}
};
class MasterLeagueBadgesController : public BadgesBaseController {
 public:
  explicit MasterLeagueBadgesController(Many<BadgeRegistration> badges)
      : BadgesBaseController(BadgesId::MasterLeague, badges) {}
};

/// What a badge logs when its template doesn't come.
namespace BadgesConstants {
inline constexpr auto MessageError = "Download Error", MessageCanceled = "Download operation was canceled";
}

}  // namespace Common
