/*
 * Shows the store's badge on the map and on the farm through one shared controller. The base class
 * handles loading, timer, bell, tooltip and clicks; a subclass decides whether the player has got
 * far enough in the tutorials. The service that feeds bell and tooltip is started when a badge is
 * placed and disposed when it is removed.
 */
#pragma once
#include "base/Updates.h"
#include "common/lifecycle/ITickerProvider.h"
#include "farm/deco/api/DecoStoreRequests.h"
#include "farm/deco/badge/DecoCollectionBadgeNotificationService.h"
#include "farm/deco/service/DecoStoreTutorialFacade.h"
#include "farm/season/api/FarmBadgeTooltipView.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeViews.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/farm/FarmTimeFormatConverter.h"
#include "presentation/windows/OpensViews.h"

namespace Features::Deco {

class DecoCollectionStoreBadgeView : public Common::BadgeView {
 public:
  // The controller uses these three links without a null check, so the loaded view has to supply
  // them all.
  Engine::Link<Common::AnimatedTimerView> AnimatedTimerView;
  Engine::Link<Common::BadgeNotificationBellView> BadgeNotificationBellView;
  Engine::Link<Farm::FarmBadgeTooltipView> BadgeTooltipView;
  static void Describe(Fields<DecoCollectionStoreBadgeView>& f);
};

/// The store's badge on a screen: it counts the event down, rings when something can be had, and opens the store.
class DecoCollectionBaseBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 public:
  struct Needs {
    Ref<Common::IBadgesAligner> Aligner;
    Ref<IDecoStoreFeature> Store;
    Ref<StoreStateRepository> State;
    Ref<Common::ITickerProvider> Ticker;
    Ref<DecoCollectionBadgeNotificationService> Notifications;
    Ref<DecoStoreTutorialFacade> Tutorials;
    Ref<DecoStoreObserver> Requests;
  };

 protected:
  explicit DecoCollectionBaseBadgeController(Needs needs) : _use(std::move(needs)) {}
  /// The player has learnt enough to see the badge here.
  virtual bool IsAvailableInCurrentScene() const = 0;

  Needs _use;

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }

  bool IsOpen() const;
  // Use this instead of calling UpdateOnce directly: _badge stays null while a view loads, so two
  // overlapping runs could each add a badge.
  Task<> UpdateBadge() { return _updates.Run(this, &DecoCollectionBaseBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<> PlaceBadge();
  void RemoveBadge();
  void OnTick();
  void ShowBell(bool hasNotification);
  Task<> ShowTooltip(std::vector<int> decoIds);

  Ref<Farm::FarmTimeFormatConverter> _timeFormat = std::make_shared<Farm::FarmTimeFormatConverter>();
  // Null unless a badge is placed. Check it after every wait, as RemoveBadge may have run
  // meanwhile.
  Engine::Link<DecoCollectionStoreBadgeView> _badge;
  Updates _updates;
  bool _isShowedNotification = false;
  // Cleared with the badge; otherwise the next one would get each tick and each change of the bell
  // twice.
  CompositeDisposable _whilePlaced;
  // Cancelled when the controller is cleaned up and not renewed, so no badge can be placed after
  // that.
  CancellationSource _stopped;
};

class DecoCollectionMapBadgeController : public DecoCollectionBaseBadgeController {
 public:
  explicit DecoCollectionMapBadgeController(Needs needs) : DecoCollectionBaseBadgeController(std::move(needs)) {}

 private:
  // The lesson about this badge needs the same tutorial completed and then waits for the badge.
  // Tying the badge to the lesson's own flag would leave each waiting for the other.
  bool IsAvailableInCurrentScene() const override { return _use.Tutorials->IsLastFarmTutorialCompleted(); }
};

class DecoCollectionFarmBadgeController : public DecoCollectionBaseBadgeController {
 public:
  explicit DecoCollectionFarmBadgeController(Needs needs) : DecoCollectionBaseBadgeController(std::move(needs)) {}

 private:
  bool IsAvailableInCurrentScene() const override { return _use.Tutorials->IsDecoStoreLobbyBadgeComplete(); }
  Task<> OnStop(bool isForced) override {
    // The flag lives in the service and not in this controller, so it has to be reset here for the
    // next visit to show the tooltip again.
    _use.Notifications->ResetShowTooltipOnFarm();
    return DecoCollectionBaseBadgeController::OnStop(isForced);
  }
};

}  // namespace Features::Deco
