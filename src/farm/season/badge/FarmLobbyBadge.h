/*
 * Holds the badge's view and the controller that drives it. The controller is given its services
 * in one bundle, follows the farm by events and ticks, and passes each refresh through
 * UpdateBadge. Its flags remember what has already been done, since the same refresh may run many
 * times.
 */
#pragma once
#include "base/Updates.h"
#include "common/lifecycle/ITickerProvider.h"
#include "farm/season/api/FarmBadgeTooltipView.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/api/IFarmProgressService.h"
#include "farm/season/api/RootFarmState.h"
#include "farm/season/badge/FarmBadgeNotificationService.h"
#include "framework/controllers/ObjectHolder.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/farm/FarmTimeFormatConverter.h"
#include "presentation/finance/ImageRewardGraphic.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Farm {

class FarmLobbyBadgeView : public Common::BadgeView {
 public:
  // The controller uses these three links without checking them, so the prefab has to fill them
  // in.
  Engine::Link<Common::AnimatedTimerView> AnimatedTimerView;
  Engine::Link<Common::BadgeNotificationBellView> BadgeNotificationBellView;
  Engine::Link<FarmBadgeTooltipView> BadgeTooltipView;
  static void Describe(Fields<FarmLobbyBadgeView>& f);
};

/// The farm's badge on the map: it counts the season down, rings when there is something to do, and opens the farm.
class FarmLobbyBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<SeasonProgressRepository> Stored;
    Ref<IFarmService> Farm;
    Ref<IFarmProgressService> Progress;
    Ref<FarmBadgeNotificationService> Notifications;
    Ref<Common::IBadgesAligner> Aligner;
    Ref<Engine::Catalogue> Content;
    Ref<Common::ITickerProvider> Ticker;
    Ref<IFarmAnalytics> Analytics;
    Ref<Common::ImageRewardSpriteProviderFacade> Pictures;
    Ref<ObjectHolderAcrossControllersChildren<Common::RequestFarmStateEvent::Costs>> Costs;
  };
  explicit FarmLobbyBadgeController(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken token) override;
  // There is nothing to do here: after OnInitialize, the work comes from events and ticks.
  Task<> Running(CancellationToken) override { return {}; }
  // The entry for all callers; UpdateOnce should not be called directly, as it would then bypass
  // _updates.
  Task<> UpdateBadge() { return _updates.Run(this, &FarmLobbyBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<> LoadTemplate(int seasonId);
  void PlaceBadge();
  /// Between seasons the badge of the farm's book stands in the same place. It takes a moment to go.
  bool HasBook() const;
  Task<> WaitForBook();
  void RemoveBadge();
  // Starts or ends the tick and the notification service together.
  void FollowWhileActive(bool isActive);
  void ShowTime(FarmStatus status);
  void ShowBell(bool hasNotification);
  Task<> ShowTooltip(std::vector<int> decoIds);
  void OnBadgeClick();

  Needs _use;
  Ref<FarmTimeFormatConverter> _timeFormatConverter = std::make_shared<FarmTimeFormatConverter>();
  std::string _loadingLocale, _retryLocale;
  Common::ViewTemplate<FarmLobbyBadgeView> _farmLobbyBadgePrefab;
  // Starts at 0 and changes only after a complete load, so a differing stored season means that a
  // template is still to be loaded.
  int _seasonId = 0;  // of the template
  Engine::Link<FarmLobbyBadgeView> _farmLobbyBadgeView;
  Updates _updates;
  // The last values applied; FollowWhileActive and ShowBell compare with them to skip repeats.
  bool _isFollowing = false, _isShowedNotification = false;
  bool _isWaitingForBook = false;
  bool _hasFoundNoRoom = false;  // asked once, as each refusal is logged
  // Filled on entering the active phase and cleared on leaving it, while the subscription to the
  // status lasts longer.
  CompositeDisposable _whileActive;
  // Cancelled once and not renewed, so the controller cannot be started again after its end.
  CancellationSource _stopped;
};

}  // namespace Features::Farm
