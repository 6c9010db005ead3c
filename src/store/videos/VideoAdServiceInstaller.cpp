/*
 * Binds the rewarded videos into the container, from configuration and limits through kit, adapter
 * and service to analytics and the offers. At run time the initialize controller starts the kit
 * and then calls the IMarlockInitialize bindings, which makes the adapter ready and after it opens
 * the service. Objects that pass events or state to each other are bound as Single, so that both
 * ends hold the same one.
 */
#include "store/videos/VideoAdServiceInstaller.h"

#include "base/Container.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/options/Options.h"
#include "common/startup/Initialize.h"
#include "engine/scene/ComponentType.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "session/login/api/ServicesStart.h"
#include "store/videos/IVideoAdAdapter.h"
#include "store/videos/RewardedVideoService.h"
#include "store/videos/VideoAdConfig.h"
#include "store/videos/VideoAdLimitsHandler.h"
#include "store/videos/adapter/MarlockVideoAdAdapter.h"
#include "store/videos/adapter/MarlockVideoAdInitializeController.h"
#include "store/videos/adapter/MarlockVideoAdResultEventsListener.h"
#include "store/videos/adapter/VideoAdHandlers.h"
#include "store/videos/analytics/VideoAdAnalytics.h"
#include "store/videos/analytics/VideoAdPlacementAnalytics.h"
#include "store/videos/api/IVideoAdService.h"
#include "store/videos/kit/PretendTukSdk.h"
#include "store/videos/kit/TukSdk.h"
#include "store/videos/offers/HarvestVideoOffer.h"
#include "store/videos/offers/LevelStartDiscountController.h"
#include "store/videos/offers/PlayMorePopupController.h"

namespace Common::VideoAdService {

static void BindOffers(Container& container) {
  constexpr int kRankInHarvest = 10, kRankInLevelStart = 30;
  using namespace Features;
  Engine::RegisterComponents<PlayMorePopupView>();
  container.Bind<HarvestVideoOffer>().Joins<Harvest::HarvestPopupParts>(kRankInHarvest);
  container.Bind<HarvestVideoBonusReport>().Transient().Joins<Harvest::HarvestCollectParts>();
  container.Bind<PlayMorePopupController>();
  container.Bind<LevelStartDiscountController>().Joins<LevelProposal::LevelProposalParts>(kRankInLevelStart);
}

void InstallVideoAds(Container& container) {
  container.Bind<SegmentedOptionProvider<VideoAdConfig>>().As<IOptionsRegistrator>().Single();
  // Bound for start-up too, because Initialize makes the first reset and subscribes to what
  // triggers the later ones.
  container.Bind<VideoAdLimitsHandler>().As<IBootstrapInitialize>().Single();

  // Each IMarlockInitialize hears of the kit's start in this order; the service, which then offers videos, is the last.
  container.Bind<PretendTukSdk>().As<Wendmoor::ITukSdk>().Single();
  // The controller hands this object to the kit as its listener, and the adapter subscribes to its
  // events. With two of them the kit's callbacks would not reach the waiting show.
  container.Bind<MarlockVideoAdResultEventsListener>().Single();
  container.Bind<VideoAdAudioHandler>().As<IMarlockInitialize>().Single();
  container.Bind<VideoAdChangeConsentHandler>().As<IMarlockInitialize>().Single();
  container.Bind<VideoAdChangeUserHandler>().As<IMarlockInitialize>().Single();
  // One object under both interfaces, so that the adapter made Ready by the kit's start is the one
  // the service shows through.
  container.Bind<MarlockVideoAdAdapter>().As<IVideoAdAdapter, IMarlockInitialize>().Single();
  container.Bind<RewardedVideoService>().As<IVideoAdService, IMarlockInitialize>().Single();
  container.Bind<MarlockVideoAdInitializeController>().Joins<ServicesStart>("VideoAds");

  // Shared, since a subscriber hears only the events of the very object it subscribed to.
  container.Bind<IVideoAdServiceNotifier>().Single();
  container.Bind<VideoAdAnalytics>().As<IBootstrapInitialize>().Single();
  container.Bind<VideoAdPlacementAnalytics>().As<IVideoAdPlacementAnalytics>().Single();
  BindOffers(container);
}

}  // namespace Common::VideoAdService
