#pragma once
#include "common/flags/Feature.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/service/FarmService.h"
#include "map/harvest/api/DailyHarvest.h"

// The farm as other parts of the game see it.

namespace Features::Farm {

/// Starts and ends the farm's service.
class FarmFeature : public Common::FeatureBase {
 public:
  FarmFeature(Ref<Common::ISegmentationProvider> flags, Ref<IFarmService> farm)
      : FeatureBase(std::move(flags)), _farm(std::move(farm)) {}

  std::string GetName() const override;
  bool IsFeatureAvailable() const override { return _farm->FarmStatus() == FarmStatus::Active; }

 private:
  Task<> OnInitialize(CancellationToken token) override;
  void OnDispose() override;

  Ref<IFarmService> _farm;
  Subscription _statuses;
};

class DailyHarvestFarm : public Object, public Harvest::IDailyHarvestFarm {
 public:
  DailyHarvestFarm(Ref<IFarmService> farm, Ref<SeasonProgressRepository> progress);
  bool IsSeasonRunning() const override;

 private:
  Ref<IFarmService> _farm;
  Ref<SeasonProgressRepository> _progress;
  Subscription _statuses, _updates;
};

class FarmTutorialStepConditionChecker : public Object, public IFarmTutorialStepConditionChecker {
 public:
  explicit FarmTutorialStepConditionChecker(Ref<SeasonProgressRepository> progress) : _progress(std::move(progress)) {}
  bool IsStepCanBeExecuted(int stepId) const override { return TasksBeyond(stepId) == 0; }
  bool IsStepWasAlreadyPassed(int stepId) const override { return TasksBeyond(stepId) > 0; }

 private:
  /// How many more tasks are done than the step expects; -1 for an unknown step, and without a chapter.
  int TasksBeyond(int stepId) const;

  Ref<SeasonProgressRepository> _progress;
};

}  // namespace Features::Farm
