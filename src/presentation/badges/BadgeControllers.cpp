#include "presentation/badges/BadgeControllers.h"

#include "base/WhenAll.h"
#include "framework/controllers/RunController.h"
#include "framework/controllers/SupervisorStrategy.h"

namespace Common {

BadgesId ScreenOf(BadgeRegion region) {
  switch (region) {
    case BadgeRegion::FarmBottomRight: return BadgesId::Farm;
    case BadgeRegion::FarmV2BottomLeft: return BadgesId::FarmV2;
    case BadgeRegion::GladeBottomLeft: return BadgesId::Glade;
    case BadgeRegion::MasterLeagueMissions: return BadgesId::MasterLeague;
    default: return BadgesId::Map;
  }
}

Task<> BadgeBaseController::OnInitializeWith(Unit, CancellationToken token) {
  SetSupervisorStrategy(std::make_shared<IgnoreSupervisorStrategy>());
  return OnInitialize(std::move(token));
}

BadgesBaseController::BadgesBaseController(BadgesId screen, const Many<BadgeRegistration>& badges) {
  std::ranges::copy_if(badges, std::back_inserter(_registrations), [=](auto& each) { return each->Screen == screen; });
}

template <class F>
static Task<> ForAll(const std::vector<Ref<BadgeBaseController>>& badges, F step) {
  std::vector<Task<>> steps;
  for (auto& badge : badges) steps.push_back(step(badge));
  return WhenAll(std::move(steps));
}

Task<> BadgesBaseController::OnInitialize(CancellationToken token) {
  for (auto& badge : _registrations) _badgeControllers.push_back(Children().Create(badge->Create));
  return ForAll(_badgeControllers, [&](auto& badge) { return badge->Initialize({}, token); });
}

Task<> BadgesBaseController::Running(CancellationToken token) {
  return ForAll(_badgeControllers, [&](auto& badge) { return badge->Execute(token); });
}

Task<> BadgesBaseController::OnStop(bool isForced) {
  return ForAll(_badgeControllers,
                [isForced](this auto, Ref<BadgeBaseController> badge) -> Task<> { co_await TryStop(badge, isForced); });
}

}  // namespace Common
