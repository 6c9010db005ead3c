/*
 * Runs the gems meter on the map's canvas and shows or hides it as the farm starts or stops giving
 * gems. Running starts the meter with the current state, then listens to the farm's status, and
 * FollowFarm turns each real change into one show or hide event.
 */
#pragma once
#include "common/finance/meters/TransactionAnimationController.h"
#include "farm/season/api/IFarmService.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/finance/GemsMeter.h"

namespace Features::GemsAccumulation {

/// The map shows the gems meter while levels give gems.
class MapGemsMeter : public Controller<> {
 public:
  struct Needs {
    Ref<Farm::IFarmService> Farm;
    Ref<Map::Views::MapCanvas> Canvas;
    Ref<Common::TransactionAnimationController> Transactions;
    Factory<Common::GemsMeterController> Meter;
  };
  explicit MapGemsMeter(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    _isVisible = _use.Farm->AreGemsAvailable();
    co_await Children().Run(_use.Meter, {true, _isVisible, _use.Canvas->GemsMeterRoot}, {.Token = token});
    GetCancellationToken(token).ThrowIfCancelled();
    Listen(_use.Farm->UpdateStatus, [this](Farm::FarmStatus) { FollowFarm(); });
    // The farm may have changed while the meter was awaited, before the listener was there, so the
    // state is compared once more.
    FollowFarm();
  }

  void FollowFarm() {
    // Many status updates leave the gems' availability as it was; without this check they would
    // repeat the event.
    if (_isVisible == _use.Farm->AreGemsAvailable()) return;
    _isVisible = !_isVisible;
    if (!_isVisible) return DivingEvent(Common::HideGemsMeterEvent());
    // Comes before the show event, so that the amount is brought up to date before the meter is
    // asked to appear.
    _use.Transactions->Update(Common::RewardSkuId::Gems, {.Deceleration = 0});  // a new season has its own gems
    DivingEvent(Common::ShowGemsMeterEvent());
  }

  Needs _use;
  bool _isVisible = false;
};

}  // namespace Features::GemsAccumulation
