#pragma once
#include "farm/season/api/IFarmService.h"
#include "map/scene/canvas/MapCanvas.h"
#include "presentation/finance/GemsMeter.h"

namespace Features::GemsAccumulation {

/// The map shows the gems meter while levels give gems.
class MapGemsMeter : public Controller<> {
 public:
  MapGemsMeter(Ref<Farm::IFarmService> farm, Ref<Map::Views::MapCanvas> canvas,
               Factory<Common::GemsMeterController> meter)
      : _farm(std::move(farm)), _canvas(std::move(canvas)), _meter(std::move(meter)) {}

 private:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<> Running(CancellationToken token) override {
    _isVisible = _farm->AreGemsAvailable();
    co_await Children().Run(_meter, {true, _isVisible, _canvas->GemsMeterRoot}, {.Token = token});
    GetCancellationToken(token).ThrowIfCancelled();
    Listen(_farm->UpdateStatus, [this](Farm::FarmStatus) { FollowFarm(); });
    FollowFarm();
  }

  void FollowFarm() {
    if (_isVisible == _farm->AreGemsAvailable()) return;
    _isVisible = !_isVisible;
    _isVisible ? DivingEvent(Common::ShowGemsMeterEvent()) : DivingEvent(Common::HideGemsMeterEvent());
  }

  Ref<Farm::IFarmService> _farm;
  Ref<Map::Views::MapCanvas> _canvas;
  Factory<Common::GemsMeterController> _meter;
  bool _isVisible = false;
};

}  // namespace Features::GemsAccumulation
