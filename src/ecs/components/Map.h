#pragma once
#include <glm/vec2.hpp>
#include <vector>

#include "base/Object.h"
#include "ecs/components/Forward.h"
#include "engine/scene/Link.h"

namespace Ecs::Components::Map {

struct CropComponent {
  Ref<const PlayerData::CropLevelIndex> CropLevelIndex;
};

namespace Crops {
struct CropIndexComponent {
  int Index = 0;  // over all maps
};
struct CropStateComponent {
  MapData::Crops::CropState Value{};
};
/// The crops that a harvest reaps: on screen, and beyond it on either side.
struct CropsToHarvestComponent {
  std::vector<int> RightCrops;
  std::vector<int> LeftCrops;
  std::vector<int> VisibleCrops;
};
struct CropViewComponent {
  Engine::Link<MapViews::Crops::CropsView> View;
};
struct HarvestDurationComponent {
  float Duration = 0;  // of the animation, in seconds
};
}  // namespace Crops

namespace Harvest {
struct DailyHarvestBonusComponent {
  double Value = 0;
};
struct HarvestTimeLeft {
  double Value = 0;  // seconds
};
struct RequestHarvestAnimationComponent {
  Ref<const MapData::Harvest::HarvestAnimationData> AnimationData;
};
struct TurboHarvestVideoAdRewardComponent {
  std::int64_t Duration = 0;
};
}  // namespace Harvest

namespace Level {
struct LevelComponent {
  int NumberLevel = 0;
};
struct LevelPositionComponent {
  glm::vec2 Position{0};
};
struct LevelProgress {
  int CountStars = 0;
};
/// The stars before the level was won again with more.
struct OldLevelProgress {
  int CountStars = 0;
};
}  // namespace Level

namespace LuckyWheel {
struct LuckyWheelComponent {
  int Number = 0;
};
}  // namespace LuckyWheel

namespace Visual {
struct LevelViewComponent {
  Engine::Link<MapViews::LevelStone::LevelStoneView> View;
};
struct LuckyWheelViewComponent {
  Engine::Link<MapViews::LuckyWheel::LuckyWheelView> View;
};
}  // namespace Visual

}  // namespace Ecs::Components::Map
