/*
 * Declares the controller of the badge and a variant for another place on the screen. The base
 * class does all the loading, timing and event handling; the variant overrides just two hooks,
 * which badge it is and how progress is shown beside it. Both take the same set of services, so
 * the variant adds only its own factory.
 */
#pragma once

#include "events/pass/FarmerPassAssets.h"
#include "events/pass/MissionsBadgeViews.h"
#include "events/pass/MissionsPopupRelays.h"
#include "events/pass/map/MissionsProgressController.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Missions {

/// Keeps the badge of the farmer pass on the screen while the trail is ready.
class MissionsBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<IMissionsDataProvider> Missions;
    Ref<MissionsShowProgressHandler> ShowProgress;
    // A factory, since each showing of progress runs a new child controller and disposes of it at
    // the end.
    Factory<MissionsProgressController> Progress;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<MissionsShowPopupObserver> Popup;
    Ref<Common::ITickerProvider> Ticker;
    Ref<IMilestonesDataProvider> Trail;
    Ref<MissionsAnalyticsService> Analytics;
    Ref<IFarmerPassFacade> Pass;
    Ref<FarmerPassNotifier> Notifier;
    Ref<FarmerPassAssetsFacade> PassAssets;
  };
  explicit MissionsBadgeController(Needs needs) : _use(std::move(needs)) {}

 protected:
  // Used both to add and to remove the badge, so an override must give the same value throughout
  // the controller's life.
  virtual Common::BadgeType BadgeType() const { return Common::BadgeType::MissionsV4; }
  // Called only with a badge that is present. The task ends when the child controller is done.
  virtual Task<> ShowProgressOf(Engine::Link<Engine::Node> badge, CancellationToken token);

  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken token) override;
  bool HandleEvent(const ControllerEvent& event) override;

 private:
  // Returns without a promise that there is a badge.
  Task<> WaitForBadge(CancellationToken token) const;
  Task<> ShowNotification();
  Task<> ShowProgress(CancellationToken token);
  void OnFarmerPassUpdated();
  Task<> LoadAndSetupMissionsBadge();
  void SetupMissionsBadge();
  void SetupBadgeSkin() const;
  void RemoveBadge();
  void OnTickElapsed();
  void OnBadgeClicked();

  Needs _use;
  Ref<Common::ITimeFormatConverter> _converter = std::make_shared<Common::DefaultTimeFormatConverter>();
  // Stays empty until a load succeeds, then is kept for the controller's whole life.
  std::optional<Common::ViewTemplate<MissionsBadgeView>> _template;
  // Empty means that no badge is shown; the other methods go by this instead of a flag.
  Engine::Link<MissionsBadgeView> _view;
  // Belongs to the present view and is disposed of before that view is removed.
  Subscription _clicks;
  // Set in OnInitialize, so nothing that loads or waits may start before it.
  CancellationToken _token;
  // True from the start of a load until it ends, also by failure or cancellation.
  bool _isLoading = false;
};

/// Stands in the leagues' popup, with the bars beside it.
class MissionsBadgeInMasterLeagueController : public MissionsBadgeController {
 public:
  MissionsBadgeInMasterLeagueController(Needs needs, Factory<MissionsHorizontalProgressController> progress)
      : MissionsBadgeController(std::move(needs)), _progress(std::move(progress)) {}

 protected:
  Common::BadgeType BadgeType() const override { return Common::BadgeType::MissionsInMasterLeagues; }
  // Runs this class's own factory in place of the one in Needs, which stays unused here.
  Task<> ShowProgressOf(Engine::Link<Engine::Node> badge, CancellationToken token) override {
    return Children().RunToDispose(_progress, badge, {.Token = std::move(token)});
  }

 private:
  Factory<MissionsHorizontalProgressController> _progress;
};

}  // namespace Features::Missions
