#pragma once
#include "assets/provider/IAssetProvider.h"
#include "map/levels/MapWorld.h"
#include "map/scene/crops/CropsView.h"
#include "map/scene/field/MapFieldView.h"
#include "presentation/audio/AudioManager.h"

// What is seen and heard of the crops.

namespace Features::Map {

/// The current crop shows a stage of growth for each of its levels that is behind the player.
class UpdateProgressingCropViewSystem : public MapGroupViewSystem {
 public:
  UpdateProgressingCropViewSystem(Ref<MapContext> map, Ref<Common::IRepository<Common::ICropDataPart>> crops)
      : MapGroupViewSystem(map, MapMatcher::AllOf(MapMatcher::CurrentCrop, MapMatcher::CropView)),
        _crops(std::move(crops)) {}

 protected:
  void Show(MapEntity& crop) override;

 private:
  Ref<Common::IRepository<Common::ICropDataPart>> _crops;
};

/// A crop's first state is there at once; every later one is animated.
class UpdateCropsVisualStateViewSystem : public MapGroupViewSystem {
 public:
  explicit UpdateCropsVisualStateViewSystem(Ref<MapContext> map)
      : MapGroupViewSystem(map, MapMatcher::AllOf(MapMatcher::CropState, MapMatcher::CropView)) {}
  void Initialize() override;

 protected:
  void Show(MapEntity& crop) override { crop.cropView().View->DisplayCurrentCropState(crop.cropState().Value, false); }
};

class CloseCropsViewSystem : public MapGroupViewSystem {
 public:
  explicit CloseCropsViewSystem(Ref<MapContext> map)
      : MapGroupViewSystem(map, MapMatcher::AllOf(MapMatcher::CropView, MapMatcher::Closed)) {}

 protected:
  void Show(MapEntity& crop) override { crop.cropView().View->HideAll(); }
};

/// A crop is Visible while its box overlaps what the camera shows.
class VisibilityOfCropsSystem : public MapSystem, public IInitializeSystem, public IExecuteSystem {
 public:
  VisibilityOfCropsSystem(Ref<MapContext> map, Ref<Views::MapFieldView> field)
      : _crops(map->GetGroup(MapMatcher::CropView)), _field(std::move(field)) {}
  void Initialize() override { Execute(); }
  void Execute() override;

 private:
  MapGroup _crops;
  Ref<Views::MapFieldView> _field;
};

/// Tells a crop's box, so that plants out of sight stand still.
class UpdateObjectVisibilityStatusSystem : public ReactiveMapSystem {
 public:
  explicit UpdateObjectVisibilityStatusSystem(Ref<MapContext> map)
      : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::Visible).AddedOrRemoved()}) {}

 protected:
  bool Filter(MapEntity& crop) override { return crop.hasCropView(); }
  void Execute(MapEntities crops) override;
};

class PlayCropsGrowthAudioViewSystem : public MapSystem, public IExecuteSystem {
 public:
  PlayCropsGrowthAudioViewSystem(Ref<MapContext> map, Ref<Common::AudioManager> audio,
                                 Ref<Common::IAssetProvider> assets)
      : _map(std::move(map)), _audio(std::move(audio)), _assets(std::move(assets)) {}
  void Execute() override;

 protected:
  Task<> OnInitialize(CancellationToken token) override;

 private:
  Task<> PlayGrowthAudio();

  Ref<MapContext> _map;
  Ref<Common::AudioManager> _audio;
  Ref<Common::IAssetProvider> _assets;
  Ref<const Common::AudioConfig> _sound;
};

}  // namespace Features::Map
