#pragma once
#include "presentation/farm/world/FarmAreaViewBase.h"

namespace Features::Farm {

/// The side from which the indicator points at a task.
enum class IndicatorDirection { Up, Right, Down, Left };

struct IndicatorPoint {
  std::string TaskId;        ///< the id of the task's item
  Engine::vec2 Position{0};  ///< from the area's own
  IndicatorDirection Direction = IndicatorDirection::Up;
  static void Describe(Fields<IndicatorPoint>& f);
};

struct AreaTransitionConfig {
  std::string TaskId;                 ///< the id of any item of the area
  std::string TargetAnimationId;      ///< what the item loops from this stage on
  std::string TransitionAnimationId;  ///< leads there in front of the player; may be empty
  static void Describe(Fields<AreaTransitionConfig>& f);
};

struct FarmAreaStageConfig {
  std::vector<AreaTransitionConfig> Transitions;
  static void Describe(Fields<FarmAreaStageConfig>& f);
};

struct FarmAreaConfig {
  static constexpr int DefaultSkinId = 1;
  static constexpr float SkinChoiceDelay = 0.3f;  // seconds into the animation
  static std::string ItemIdOfTask(int taskId) { return "task_" + std::to_string(taskId); }

  std::vector<FarmAreaStageConfig> _configs;  ///< 0 is the look before any task, t the one after the task t
  std::vector<IndicatorPoint> _points;
  static void Describe(Fields<FarmAreaConfig>& f);
};

/// An area whose look goes on in stages, one for each task. A stage or an item that the area lacks changes nothing.
class FarmChapterAreaView : public FarmAreaViewBase {
 public:
  int StagesCount() const { return int(_areaConfig->_configs.size()); }
  using FarmAreaViewBase::GetItem;
  FarmItemView* GetItem(int taskId) const override { return GetItem(FarmAreaConfig::ItemIdOfTask(taskId)); }

  void SetInitialState() override { SetStageCompleted(0); }
  /// Completes all stages before it too.
  void SetStageCompleted(int stageId) override;
  void SetAllStagesCompleted() override { SetStageCompleted(StagesCount() - 1); }
  Task<> AnimateStageComplete(int stageId, CancellationToken token) override;

  void SetDefaultSkins();
  void SetStageSkin(int stageId, int skinId);
  /// Ends when the skin is switched, while the animation goes on.
  Task<> AnimateStageSkinChange(int stageId, int skinId, CancellationToken token);
  void PlayIdleAnimation(int taskId);

  // Without a point for the task, the indicator stands above the area's middle.
  Engine::vec3 GetIndicatorWorldPosition(int stageId) const;
  IndicatorDirection GetIndicatorDirectionType(int stageId) const;
  FarmCameraAimTarget GetCameraAimTargetPerItem(int itemId) const override;

  static void Describe(Fields<FarmChapterAreaView>& f);

 private:
  std::span<const AreaTransitionConfig> TransitionsOf(int stageId) const;
  const IndicatorPoint* GetStageIndicatorPoint(int stageId) const;

  Ref<const FarmAreaConfig> _areaConfig;
};

}  // namespace Features::Farm
