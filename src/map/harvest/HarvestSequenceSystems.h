#pragma once
#include "common/finance/meters/TransactionAnimation.h"
#include "map/harvest/HarvestButtonSystems.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/audio/AudioManager.h"

// A harvest on the map, from the request to the crops that grow again. Its credits are paid before it begins.

namespace Features::Map {

/// Hears the requests of the harvest's states for as long as the world runs.
class HarvestRequestSystem : public MapSystem, public IInitializeSystem, public ITearDownSystem {
 public:
  HarvestRequestSystem(Ref<MapContext> map, Ref<Harvest::IHarvestDispatcher> dispatcher)
      : _map(std::move(map)), _dispatcher(std::move(dispatcher)) {}
  void Initialize() final;
  void TearDown() final { _requests.Dispose(); }

 protected:
  virtual void BeginHarvestAnimations(const Harvest::HarvestRequest& request) = 0;
  Ref<MapContext> _map;

 private:
  Ref<Harvest::IHarvestDispatcher> _dispatcher;
  Subscription _requests;
};

class StartHarvestAnimationSystem : public HarvestRequestSystem {
  using HarvestRequestSystem::HarvestRequestSystem;
  void BeginHarvestAnimations(const Harvest::HarvestRequest& request) override;
};

/// Of a video's rewards, turbo harvest goes before double harvest.
class StartTurboHarvestVideoAdRewardAnimationSystem : public HarvestRequestSystem {
  using HarvestRequestSystem::HarvestRequestSystem;
  void BeginHarvestAnimations(const Harvest::HarvestRequest& request) override;
};

/// Sorts the finished crops by where they lie to the camera; the further their fruits fly, the longer the harvest.
class CalculateHarvestDurationSystem : public ReactiveMapSystem {
 public:
  struct Needs {
    Ref<MapContext> Map;
    Ref<Harvest::PlayerRepository> Player;
    Ref<Harvest::CropRepository> Crops;
    Ref<Views::MapFieldView> Field;
  };
  explicit CalculateHarvestDurationSystem(Needs needs);

 private:
  void Execute(MapEntities) override;
  Needs _use;
};

/// Lets the crops grow full a second before the harvest is ready.
class SetHarvestAnimationReadyViewSystem : public MapSystem, public IExecuteSystem {
 public:
  explicit SetHarvestAnimationReadyViewSystem(Ref<MapContext> map) : _map(std::move(map)) {}
  void Execute() override;

 private:
  Ref<MapContext> _map;
};

class PlayCurrentMapCropsHarvestAnimationViewSystem : public ReactiveMapSystem {
 public:
  PlayCurrentMapCropsHarvestAnimationViewSystem(Ref<MapContext> map,
                                                Ref<Common::ITransactionAnimationController> meters);

 private:
  void Execute(MapEntities) override;
  Task<> PlayHarvestAnimation(float duration);
  void SetCropStates(Data::Crops::CropState state);

  Ref<MapContext> _map;
  Ref<Common::ITransactionAnimationController> _meters;
};

class PlayHarvestAudioViewSystem : public ReactiveMapSystem {
 public:
  PlayHarvestAudioViewSystem(Ref<MapContext> map, Ref<Common::AudioManager> audio, Ref<Common::IAssetProvider> assets);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  void Execute(MapEntities) override;
  Task<> PlayAfter(float delay, Ref<const Common::AudioConfig> sound, std::string channel);
  Task<> PlayCropGrowthAudio();

  Ref<MapContext> _map;
  Ref<Common::AudioManager> _audio;
  Ref<Common::IAssetProvider> _assets;
  Ref<const Common::AudioConfig> _start, _coins, _swoosh;
};

class CleanUpRequestHarvestAnimationSystem : public MapSystem, public ICleanupSystem {
 public:
  explicit CleanUpRequestHarvestAnimationSystem(Ref<MapContext> map) : _map(std::move(map)) {}
  void Cleanup() override {
    if (_map->hasRequestHarvestAnimation()) _map->RemoveRequestHarvestAnimation();
  }

 private:
  Ref<MapContext> _map;
};

class CleanUpTurboHarvestVideoAdRewardSystem : public MapSystem, public ICleanupSystem {
 public:
  explicit CleanUpTurboHarvestVideoAdRewardSystem(Ref<MapContext> map) : _map(std::move(map)) {}
  void Cleanup() override {
    if (_map->hasTurboHarvestVideoAdReward()) _map->RemoveTurboHarvestVideoAdReward();
  }

 private:
  Ref<MapContext> _map;
};

}  // namespace Features::Map
