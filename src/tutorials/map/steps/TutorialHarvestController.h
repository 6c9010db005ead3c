#pragma once
#include "map/harvest/api/HarvestButtonView.h"
#include "tutorials/map/steps/MapLesson.h"

namespace Common::Tutorial {

/// Has the player tap the harvest button after the first crop. The harvest is then paid, and a popup explains it.
class TutorialHarvestController : public MapLesson {
 public:
  explicit TutorialHarvestController(Ref<Features::Harvest::HarvestAreaViewModel> area) : _area(std::move(area)) {}

  bool IsEnabledTutorial() override {
    return IsDueAt(TutorialLevelIndex::HarvestTutorialLevel, &ITutorialDataPart::TutorialHarvestShown);
  }

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;

  Ref<Features::Harvest::HarvestAreaViewModel> _area;
};

}  // namespace Common::Tutorial
