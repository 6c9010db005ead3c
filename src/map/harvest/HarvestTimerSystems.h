/*
 * Polls the harvest's timers and the player's records on each tick and writes the answers into the
 * map's context as flags and values. The shared base sends Initialize through the same Execute, so
 * a derived system states its rule once. The time left is written only while the ready flag is
 * down, so the system that sets this flag has to run before the one that counts.
 */
#pragma once
#include "map/harvest/DailyHarvestService.h"
#include "map/levels/MapWorld.h"

// Copy how the harvest stands into the map's world.

namespace Features::Map {

/// Runs before the first tick too, so that the views begin with the right look.
class HarvestStatusSystem : public MapSystem, public IInitializeSystem, public IExecuteSystem {
 public:
  // The call is virtual and lands in the derived class's Execute.
  void Initialize() override { static_cast<IExecuteSystem*>(this)->Execute(); }
};

class CheckHarvestReadySystem : public HarvestStatusSystem {
 public:
  CheckHarvestReadySystem(Ref<MapContext> map, Ref<Harvest::IHarvestTimerController> timer)
      : _map(std::move(map)), _timer(std::move(timer)) {}
  void Execute() override { _map->isHarvestReady(_timer->IsHarvestReady()); }

 private:
  Ref<MapContext> _map;
  Ref<Harvest::IHarvestTimerController> _timer;
};

class CheckDailyHarvestReadySystem : public HarvestStatusSystem {
 public:
  CheckDailyHarvestReadySystem(Ref<MapContext> map, Ref<Harvest::IDailyHarvestService> daily)
      : _map(std::move(map)), _daily(std::move(daily)) {}
  void Execute() override { _map->isDailyHarvestReady(_daily->IsDailyHarvestReady()); }

 private:
  Ref<MapContext> _map;
  Ref<Harvest::IDailyHarvestService> _daily;
};

/// Also ends a turbo harvest whose time has run out, and takes up one that a wrong clock had ended at the game's start.
class CheckTurboHarvestActiveSystem : public HarvestStatusSystem {
 public:
  CheckTurboHarvestActiveSystem(Ref<MapContext> map, Ref<Harvest::PlayerRepository> player,
                                Ref<Harvest::ITurboHarvestTimer> turbo)
      : _map(std::move(map)), _player(std::move(player)), _turbo(std::move(turbo)) {}
  void Initialize() override {
    // Comes before the base's Initialize, which copies the player's flag; the other way round the
    // first look would show the old state.
    if (_turbo->GetTimeLeft() > 0) _turbo->UpdateStatus();
    HarvestStatusSystem::Initialize();
  }
  void Execute() override {
    // Asks for both, so the repository is written when the flag outlives its time and not on each
    // tick. Turbo time that is granted but not yet active isn't started here.
    if (_player->Get()->DoubleHarvestTimeActive && _turbo->GetTimeLeft() <= 0) _turbo->UpdateStatus();
    // Fetches the player again, since the update above may have changed the flag.
    _map->isTurboHarvestActive(_player->Get()->DoubleHarvestTimeActive);
  }

 private:
  Ref<MapContext> _map;
  Ref<Harvest::PlayerRepository> _player;
  Ref<Harvest::ITurboHarvestTimer> _turbo;
};

class UpdateHarvestTimeLeftSystem : public HarvestStatusSystem {
 public:
  UpdateHarvestTimeLeftSystem(Ref<MapContext> map, Ref<Harvest::IHarvestTimerController> timer)
      : _map(std::move(map)), _timer(std::move(timer)) {}
  void Execute() override {
    // Once the harvest is ready the last value stays, so the map's countdown doesn't run on below
    // 0.
    if (!_map->isHarvestReady()) _map->ReplaceHarvestTimeLeft(_timer->GetHarvestTimeLeft());
  }

 private:
  Ref<MapContext> _map;
  Ref<Harvest::IHarvestTimerController> _timer;
};

class UpdateDailyHarvestBonusSystem : public HarvestStatusSystem {
 public:
  UpdateDailyHarvestBonusSystem(Ref<MapContext> map, Ref<Harvest::MultiplierRepository> multiplier)
      : _map(std::move(map)), _multiplier(std::move(multiplier)) {}
  void Execute() override {
    double bonus = _multiplier->Get()->Multiplier;
    // Replacing a component wakes the systems that react to it, so an unchanged bonus is left
    // alone.
    if (!_map->hasDailyHarvestBonus() || _map->dailyHarvestBonus().Value != bonus)
      _map->ReplaceDailyHarvestBonus(bonus);
  }

 private:
  Ref<MapContext> _map;
  Ref<Harvest::MultiplierRepository> _multiplier;
};

}  // namespace Features::Map
