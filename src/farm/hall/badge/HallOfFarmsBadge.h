#pragma once
#include "base/Updates.h"
#include "farm/hall/api/RootHallOfFarmsState.h"
#include "farm/hall/badge/HallOfFarmsBadgeObserver.h"
#include "farm/hall/service/HallOfFarmsService.h"
#include "farm/hall/snapshot/HallOfFarmsSnapshotViews.h"
#include "farm/season/api/FarmRequests.h"
#include "farm/season/api/FarmScreen.h"
#include "framework/controllers/ObjectHolder.h"
#include "map/hub/api/HubPart.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/windows/OpensViews.h"

// The button that opens the book, and the screens' answers to it.

namespace Features::HallOfFarms {

struct HallOfFarmsBadgeNeeds {
  Ref<HallOfFarmsService> Service;
  Ref<HallOfFarmsBadgeObserver> Observer;
  Ref<Common::IBadgesAligner> Aligner;
  Ref<HallOfFarmsAnalytics> Analytics;
};

/// It can be pressed once the book's assets have come.
class HallOfFarmsBadgeController : public Common::BadgeBaseController, public Common::OpensViews {
 protected:
  explicit HallOfFarmsBadgeController(HallOfFarmsBadgeNeeds needs)
      : _use(std::move(needs)), _assetsLoaded(_use.Service->IsPreloadSuccessful()) {}
  virtual bool ShouldShowBadge() const = 0;
  HallOfFarmsService& Service() const { return *_use.Service; }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> Running(CancellationToken) override { return {}; }
  Task<> OnStop(bool isForced) override;
  Task<> UpdateBadge() { return _updates.Run(this, &HallOfFarmsBadgeController::UpdateOnce); }
  Task<> UpdateOnce();
  Task<bool> PlaceBadge();  ///< false when the row is full
  Task<> RemoveBadge();
  void OnAssetsLoaded();
  void OnBadgeClick();

  HallOfFarmsBadgeNeeds _use;
  bool _assetsLoaded;
  Updates _updates;
  Engine::Link<HallOfFarmsBadgeView> _badgeView;
  CancellationToken _token;
};

class HallOfFarmsMapBadgeController : public HallOfFarmsBadgeController {
 public:
  explicit HallOfFarmsMapBadgeController(HallOfFarmsBadgeNeeds needs) : HallOfFarmsBadgeController(std::move(needs)) {}

 private:
  bool ShouldShowBadge() const override { return Service().HasMapBadge(); }
};

class HallOfFarmsFarmBadgeController : public HallOfFarmsBadgeController {
 public:
  explicit HallOfFarmsFarmBadgeController(HallOfFarmsBadgeNeeds needs) : HallOfFarmsBadgeController(std::move(needs)) {}

 private:
  bool ShouldShowBadge() const override { return Service().IsFeatureAvailable(); }
};

/// Leaves the map for the book.
class HallOfFarmsMapPart : public Hub::HubPart {
 public:
  using Costs = ObjectHolderAcrossControllersChildren<Common::HallOfFarmsTriggerPayload::Costs>;
  HallOfFarmsMapPart(Ref<HallOfFarmsBadgeObserver> observer, Ref<Costs> costs,
                     Factory<Common::RootHallOfFarmsState> hall)
      : _observer(std::move(observer)), _costs(std::move(costs)), _hall(std::move(hall)) {}
  void OnInitialize() override;

 private:
  Ref<HallOfFarmsBadgeObserver> _observer;
  Ref<Costs> _costs;
  Factory<Common::RootHallOfFarmsState> _hall;
};

/// Has the farm closed toward the book.
class HallOfFarmsFarmPart : public Hub::HubPart {
 public:
  explicit HallOfFarmsFarmPart(Ref<HallOfFarmsBadgeObserver> observer) : _observer(std::move(observer)) {}
  void OnInitialize() override;

 private:
  Ref<HallOfFarmsBadgeObserver> _observer;
};

class WayToHallOfFarms : public Object, public Farm::IWayToHallOfFarms {
 public:
  explicit WayToHallOfFarms(Factory<Common::RootHallOfFarmsState> hall) : _hall(std::move(hall)) {}
  StackEntry FromFarm(const Common::RequestFarmStateEvent& request) override {
    return StateMachineTools::Exit(_hall).WithPayload(Common::HallOfFarmsTriggerPayload::FromFarm(request.Payload));
  }

 private:
  Factory<Common::RootHallOfFarmsState> _hall;
};

}  // namespace Features::HallOfFarms
