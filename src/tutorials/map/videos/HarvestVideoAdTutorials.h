#pragma once
#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/player/records/TutorialRecords.h"
#include "engine/scene/Link.h"
#include "map/harvest/api/HarvestPopupViews.h"
#include "map/harvest/api/HarvestStates.h"
#include "map/harvest/api/HarvestVideoAdViews.h"
#include "tutorials/core/TutorialPrompt.h"
#include "tutorials/map/api/MapLessonsSwitch.h"
#include "tutorials/map/videos/VideoAdTutorial.h"

namespace Common::Tutorial {

class HarvestVideoAdTutorial : public VideoAdTutorial<Features::Harvest::IHarvestPopup*> {
 protected:
  using VideoAdTutorial::VideoAdTutorial;

  /// Shows the explanation and passes the player's tap on to one of the offer's two buttons. Where the lesson can be
  /// dismissed, a tap anywhere else ends it too.
  Task<> Explain(TutorialPrompt& explanation, Engine::Link<Features::Harvest::BaseHarvestVideoAdView> offer,
                 bool canBeDismissed, CancellationToken token);
};

class TurboHarvestVideoAdTutorialController : public HarvestVideoAdTutorial {
 public:
  TurboHarvestVideoAdTutorialController() : HarvestVideoAdTutorial(&TutorialFlags::TutorialVideoAdHarvestShown) {}

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

class DoubleHarvestVideoAdTutorialController : public HarvestVideoAdTutorial {
 public:
  DoubleHarvestVideoAdTutorialController() : HarvestVideoAdTutorial(&TutorialFlags::TutorialVideoAdHarvestShown2) {}

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// Runs the lesson of the offer that the harvest popup shows.
class HarvestVideoAdTutorialsPart : public Features::Harvest::HarvestPopupPart {
 public:
  struct Needs {
    Ref<MapLessonsSwitch> Lessons;
    Factory<TurboHarvestVideoAdTutorialController> Turbo;
    Factory<DoubleHarvestVideoAdTutorialController> Double;
  };
  explicit HarvestVideoAdTutorialsPart(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> Running(CancellationToken token) override;

  Needs _use;
};

}  // namespace Common::Tutorial
