#pragma once
#include "base/Cancellation.h"
#include "base/Need.h"
#include "common/player/records/TutorialRecords.h"
#include "engine/scene/Link.h"
#include "engine/scene/Node.h"
#include "map/level-start/api/ILevelDiscount.h"
#include "map/level-start/popup/LevelProposalJoints.h"
#include "map/level-start/popup/views/LevelProposalBaseView.h"
#include "map/level-start/popup/views/LevelProposalSectionViews.h"
#include "tutorials/map/api/MapLessonsSwitch.h"
#include "tutorials/map/videos/VideoAdTutorial.h"

namespace Common::Tutorial {

/// Leads the player to the badge that offers cheaper levels for a video.
class LevelStartVideoAdTutorialController
    : public VideoAdTutorial<Engine::Link<Features::LevelProposal::AdOfferBadgeLevelProposalView>> {
 public:
  LevelStartVideoAdTutorialController() : VideoAdTutorial(&TutorialFlags::TutorialVideoAdLevelStartV3Shown) {}

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// Explains why the discount's countdown, whose node it takes, stands still.
class LevelStartFrozenVideoAdTutorialController : public VideoAdTutorial<Engine::Link<Engine::Node>> {
 public:
  LevelStartFrozenVideoAdTutorialController() : VideoAdTutorial(&TutorialFlags::TutorialVideoAdLevelStartFrozenShown) {}

 private:
  Task<bool> OnRunningTutorial(CancellationToken token) override;
};

/// Runs at most one of the two, and none in a popup that has another lesson.
class LevelStartVideoAdTutorialsPart : public Features::LevelProposal::LevelProposalPart {
 public:
  struct Needs {
    Ref<MapLessonsSwitch> Lessons;
    Ref<Features::Map::Data::LevelCost::ILevelDiscount> Discount;
    Ref<Features::Map::Data::LevelCost::ILevelDiscountTimer> Timer;
    Factory<LevelStartVideoAdTutorialController> Offer;
    Factory<LevelStartFrozenVideoAdTutorialController> Frozen;
  };
  explicit LevelStartVideoAdTutorialsPart(Needs needs) : _use(std::move(needs)) {}

  bool TakesBackKey() override { return _isTeaching; }

 private:
  Task<> OnInitialize(Features::LevelProposal::ILevelProposalPopup* popup, CancellationToken token) override;
  Task<> Running(CancellationToken token) override;

  Needs _use;
  Engine::Link<Features::LevelProposal::LevelProposalBaseView> _view;  // none: no lesson may come
  bool _isTeaching = false;
};

}  // namespace Common::Tutorial
