#include "presentation/badges/BadgesInstaller.h"

#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeRegions.h"
#include "presentation/badges/BadgeViews.h"

void Common::InstallBadges(Container& container) {
  Engine::RegisterComponents<BadgeAlignersView, BadgeNotificationBellView>();
  container.Bind<BadgesAligner>().As<IBadgesAligner, IBadgesAlignerFacade>().Single();
  container.Bind<MapBadgesController>();
  container.Bind<FarmBadgesController>();
  container.Bind<GladeBadgesController>();
  container.Bind<FarmV2BadgesController>();
  container.Bind<MasterLeagueBadgesController>();
}
