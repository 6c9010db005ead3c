/*
 * Plays a harvest on the map as a chain of systems that talk through components on the shared
 * MapContext. A dispatched request becomes a component, from which the duration system derives how
 * long the harvest lasts and which crops lie left, right or in view. The crop animation and the
 * sounds react to that duration and run as unawaited tasks, cancelled on disposal. The
 * isHarvestAnimationReady flag is cleared when a harvest starts and raised again as the next one
 * draws near, which decides how the crops look at the end.
 */
#include "map/harvest/HarvestSequenceSystems.h"

#include "common/player/queries/CropQueries.h"
#include "map/scene/crops/CropsView.h"
#include "map/scene/stones/LevelStoneView.h"
#include "presentation/graphics/BoundBox.h"

namespace Features::Map {

// Shared by the crops' state change and the growth sound, both counted from the start of the
// harvest, so they fall together.
static constexpr float DelayBeforeCropsGrowth = 4.5f;

static MapGroup FinishedCrops(MapContext& map) {
  using M = MapMatcher;
  return map.GetGroup(M::AllOf(M::CropView, M::CropState, M::CompletedCrop, M::CropIndex).NoneOf(M::Closed));
}

// ---- requests

void HarvestRequestSystem::Initialize() {
  // Both start systems below define this handler, one for the animation and one for the ad
  // rewards.
  _requests = _dispatcher->BeginHarvest.Subscribe(this, &HarvestRequestSystem::BeginHarvestAnimations);
}

void StartHarvestAnimationSystem::BeginHarvestAnimations(const Harvest::HarvestRequest& request) {
  // Stores a copy, so the component does not depend on the request's lifetime. Adding it wakes
  // CalculateHarvestDurationSystem.
  _map->ReplaceRequestHarvestAnimation(std::make_shared<Harvest::HarvestAnimationData>(request.HarvestAnimationData));
}

void StartTurboHarvestVideoAdRewardAnimationSystem::BeginHarvestAnimations(const Harvest::HarvestRequest& request) {
  if (!request.VideoAdRewards) return;
  auto& rewards = request.VideoAdRewards->Rewards;
  // Turbo is looked for first, so if both rewards were present the double harvest would not be
  // marked.
  if (auto* turbo = rewards.Find(std::int32_t(Common::SkuId::TurboHarvest))) {
    _map->ReplaceTurboHarvestVideoAdReward(turbo->SkuData.Duration);
  } else if (rewards.Find(std::int32_t(Common::SkuId::DoubleHarvest))) {
    _map->isDoubleHarvestVideoAdReward(true);
  }
}

// ---- how long, and which crops

CalculateHarvestDurationSystem::CalculateHarvestDurationSystem(Needs needs)
    : ReactiveMapSystem(needs.Map, {MapMatcher::AllOf(MapMatcher::RequestHarvestAnimation).Added()}),
      _use(std::move(needs)) {}

/// The x of the crop's first and last open stone; none when its first stone is not open.
static std::optional<std::pair<float, float>> StretchOf(MapContext& map, int crop) {
  using M = MapMatcher;
  // Ordered by level index, so the last entry is the farthest open stone. Open stones 0, 1 and 2
  // at 100, 180 and 260 give the pair 100 and 260.
  std::map<int, float> places;
  for (auto& stone : map.GetGroup(M::AllOf(M::LevelStone, M::LevelView, M::Crop).NoneOf(M::Closed))) {
    auto& level = *stone.crop().CropLevelIndex;
    if (level.CropIndex == crop) places[level.Index] = stone.levelView().View->Owner().WorldPosition().x;
  }
  if (!places.contains(0)) return std::nullopt;
  return std::pair(places[0], places.rbegin()->second);
}

void CalculateHarvestDurationSystem::Execute(MapEntities) {
  constexpr float DefaultHarvestDuration = 1.1f, FullCropInCameraHarvestDuration = 1.5f, MinHarvestDuration = 3,
                  NoHiddenCropsHarvestDuration = 3.2f, FullCropInCameraOffset = 500;
  auto& map = *_use.Map;
  map.isHarvestAnimationReady(false);
  std::vector<int> left, right, visible;
  auto record = _use.Crops->Get();
  Harvest::ShownCrops shown(*record, *_use.Player->Get());
  // Finished crops that come before this map's first have no place to compare with the camera, so
  // they count as lying to the left.
  for (int crop = shown.First; crop < shown.FirstOfMap; ++crop) {
    if (Common::AreCropLevelsFinished(*record, crop)) left.push_back(crop);
  }

  // Starts with the short extra time; one crop near the camera is enough to raise it below.
  float camera = _use.Field->CameraPositionX(), extra = DefaultHarvestDuration;
  for (auto& entity : FinishedCrops(map)) {
    int crop = entity.cropIndex().Index;
    auto stretch = StretchOf(map, crop);
    if (!stretch) continue;
    auto [first, last] = *stretch;
    // Visibility goes before position. A crop that is not visible although the camera is between
    // its stones lands in no list.
    if (auto* box = entity.cropView().View->BoundBoxView(); box && box->IsVisible()) {
      visible.push_back(crop);
    } else if (camera < first) {
      right.push_back(crop);
    } else if (camera > last) {
      left.push_back(crop);
    }
    // True when the stretch comes within 500 of the camera on either side. With the camera at
    // 2000, a crop from 2300 to 2900 qualifies and the harvest lasts 3 + 1.5 = 4.5; one from 2600
    // to 3000 does not, which leaves 3 + 1.1 = 4.1.
    if (first < camera + FullCropInCameraOffset && last > camera - FullCropInCameraOffset) {
      extra = FullCropInCameraHarvestDuration;
    }
  }
  // With nothing to fly in from beside the screen the harvest is shorter, 3.2, whatever the extra
  // time. Having no crops at all does not count as this case.
  bool areAllInSight = left.empty() && right.empty() && !visible.empty();
  map.ReplaceHarvestDuration(areAllInSight ? NoHiddenCropsHarvestDuration : extra + MinHarvestDuration);
  // Set even when the lists are empty, because the animation system plays only if both this and
  // the duration are present.
  map.ReplaceCropsToHarvest(std::move(right), std::move(left), std::move(visible));
}

// ---- the crops

void SetHarvestAnimationReadyViewSystem::Execute() {
  // Raised slightly early, at 1 or less before the harvest is ready. This system never lowers the
  // flag; starting a harvest does.
  bool isNearlyReady = _map->hasHarvestTimeLeft() && _map->harvestTimeLeft().Value <= 1;
  if (isNearlyReady || _map->isHarvestReady()) _map->isHarvestAnimationReady(true);
}

PlayCurrentMapCropsHarvestAnimationViewSystem::PlayCurrentMapCropsHarvestAnimationViewSystem(
    Ref<MapContext> map, Ref<Common::ITransactionAnimationController> meters)
    : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::HarvestDuration).Added(),
                              MapMatcher::AllOf(MapMatcher::CropsToHarvest).Added()}),
      _map(map),
      _meters(std::move(meters)) {}

void PlayCurrentMapCropsHarvestAnimationViewSystem::Execute(MapEntities) {
  // Cleared again here, because SetHarvestAnimationReadyViewSystem may have raised it since the
  // duration was calculated. A flag left over would make the crops look full right after this
  // harvest.
  _map->isHarvestAnimationReady(false);
  if (_map->hasHarvestDuration() && _map->hasCropsToHarvest()) {
    PlayHarvestAnimation(_map->harvestDuration().Duration).Forget();
  }
}

Task<> PlayCurrentMapCropsHarvestAnimationViewSystem::PlayHarvestAnimation(float duration) {
  constexpr float CreditsMeterAnimationDelay = 1.7f;  // the first fruits arrive
  SetCropStates(Data::Crops::CropState::Harvest);
  co_await Delay(CreditsMeterAnimationDelay, DisposeCancellation());
  // The meter runs for the rest of the harvest: 4.5 - 1.7 = 2.8, or 1.5 for the shortest duration
  // of 3.2, so the value stays positive.
  _meters->Update(Common::RewardSkuId::Credits,
                  {.PlayAudio = true, .Deceleration = duration - CreditsMeterAnimationDelay});
  co_await Delay(DelayBeforeCropsGrowth - CreditsMeterAnimationDelay, DisposeCancellation());
  // A reward may have made the next harvest ready meanwhile.
  SetCropStates(_map->isHarvestAnimationReady() ? Data::Crops::CropState::Full : Data::Crops::CropState::Small);
}

void PlayCurrentMapCropsHarvestAnimationViewSystem::SetCropStates(Data::Crops::CropState state) {
  std::vector<MapEntity*> crops;
  // Collected first, because the group is matched on the crop state: replacing it while walking
  // the group could disturb the iteration.
  for (auto& crop : FinishedCrops(*_map)) crops.push_back(&crop);
  for (auto* crop : crops) crop->ReplaceCropState(state);
}

// ---- sounds

PlayHarvestAudioViewSystem::PlayHarvestAudioViewSystem(Ref<MapContext> map, Ref<Common::AudioManager> audio,
                                                       Ref<Common::IAssetProvider> assets)
    : ReactiveMapSystem(map, {MapMatcher::AllOf(MapMatcher::HarvestDuration).Added()}),
      _map(map),
      _audio(std::move(audio)),
      _assets(std::move(assets)) {}

Task<> PlayHarvestAudioViewSystem::OnInitialize(CancellationToken token) {
  Resources().Attach(_assets);
  auto logger = GetLogger<PlayHarvestAudioViewSystem>();
  // Kept for later harvests. A sound that is null is skipped when its turn comes.
  _start = co_await LoadAudioConfigAsync(_assets, "HarvestStartAudioConfig", logger, token);
  _coins = co_await LoadAudioConfigAsync(_assets, "HarvestCoinsAudioConfig", logger, token);
  _swoosh = co_await LoadAudioConfigAsync(_assets, "HarvestSwooshAudioConfig", logger, token);
}

void PlayHarvestAudioViewSystem::Execute(MapEntities) {
  constexpr float kSwooshLengths[] = {2.9f, 3.4f, 4};  // the longest one that fits ends with the harvest
  // The coins start 0.1 before the harvest ends, and the swoosh is timed to finish at that same
  // point.
  float length = _map->harvestDuration().Duration - 0.1f;
  // A duration of 3.2 gives 3.1, so the 2.9 swoosh starts after 0.2; 4.5 gives 4.4, so the 4 long
  // one starts after 0.4.
  int swoosh = length < kSwooshLengths[1] ? 0 : length < kSwooshLengths[2] ? 1 : 2;
  // Selects the clip within the config, so it must match the length used for the delay on the next
  // line.
  if (_swoosh) _swoosh->Index = swoosh;
  PlayAfter(length - kSwooshLengths[swoosh], _swoosh, "HarvestSwooshChannel").Forget();
  PlayAfter(length, _coins, "HarvestCoinsChannel").Forget();
  PlayCropGrowthAudio().Forget();
  PlayAfter(0, _start, "HarvestStartChannel").Forget();
}

Task<> PlayHarvestAudioViewSystem::PlayAfter(float delay, Ref<const Common::AudioConfig> sound, std::string channel) {
  // A delay of zero or less plays at once, as the start sound does.
  if (delay > 0) co_await Delay(delay, DisposeCancellation());
  if (sound) co_await _audio->PlayAudio(sound, DisposeCancellation(), {.Channel = channel});
}

Task<> PlayHarvestAudioViewSystem::PlayCropGrowthAudio() {
  co_await Delay(DelayBeforeCropsGrowth, DisposeCancellation());
  // Only raises a flag on the map; the sound itself is not played here.
  _map->isRequirePlayCropGrowthAudio(true);
}

}  // namespace Features::Map
