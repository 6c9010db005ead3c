/*
 * Ties the narrative configuration, its art and the player's record to one badge on the map.
 * Running subscribes to their changes and returns, and from then on the handlers drive everything.
 * Whatever may alter the art or the badge goes through Refresh, and the remaining private methods
 * are steps of that update or take its result back. The view, the countdown and the enabled state
 * are shared by all of them.
 */
#pragma once
#include "assets/features/IFeatureAssetsFacade.h"
#include "base/Updates.h"
#include "events/narrative/NarrativeMissionsLink.h"
#include "events/narrative/badge/NarrativeBadgeView.h"
#include "events/narrative/badge/NarrativeStateRequestObserver.h"
#include "events/narrative/rewards/NarrativeRewardsController.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/skins/IDynamicAssetsFacade.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Narrative {

/// Loads the story's art into the NarrativeAssetHolder, and keeps the badge on the map while the event runs or pieces
/// wait. The flag, the farmer pass and the configuration may all come after the map.
class NarrativeBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::IBadgesAligner> Aligner;
    Factory<Common::AnimatedTimerController> Timer;
    Ref<NarrativeStateRequestObserver> Requests;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::IRepository<Common::NarrativeData>> Record;
    Ref<Common::AssetService::IFeatureAssetsFacade> Downloads;
    Ref<Common::DynamicAssets::IDynamicAssetsFacade> Skins;
    Ref<NarrativeAssetHolder> Holder;
    Ref<NarrativeStateProvider> State;
    Ref<NarrativeEventDataProvider> Event;
    Ref<NarrativeDataProvider> Data;
    Ref<NarrativeConfigDataProvider> Configs;
    Ref<SubNarrativeAnalytics> Impressions;
    Ref<NarrativeAnalytics> Analytics;
    // Needed only when the event is over and its art no longer exists, so that the rewards are
    // given without the popup.
    Ref<NarrativeCollector> Collector;
    Ref<INarrativeForMissions> MissionRewards;
    // Its update is just another occasion to ask State again; the pass itself is not read.
    Ref<Missions::FarmerPassNotifier> Pass;
  };
  explicit NarrativeBadgeController(Needs needs) : _use(std::move(needs)) {}

 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override;

 private:
  void OnFeatureChanged();
  Task<> Refresh() { return _updates.Run(this, &NarrativeBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<> UpdateAssetHolder();
  void CollectWithoutPicture(const NarrativeConfig& config);
  Task<> UpdateBadge();
  Task<> RunCountdown();
  void UpdateBell() const;
  void RequestNarrativePopupState() const;
  void RemoveBadge();

  Needs _use;
  // Kept because handlers start refreshes after Running has returned.
  CancellationToken _token;
  // Empty while no badge is shown, which is what the methods test.
  Engine::Link<NarrativeBadgeView> _view;
  Subscription _clicks;
  std::optional<CancellationSource> _countdown;  // while one runs
  // The last state acted on. It starts as false, so the first check of an enabled feature counts
  // as a change.
  bool _isEnabled = false;
  Updates _updates;
};

}  // namespace Features::Narrative
