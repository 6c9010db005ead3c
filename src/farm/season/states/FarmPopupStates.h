#pragma once
#include "farm/season/api/FarmLessons.h"
#include "farm/season/api/FarmPrizes.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/FarmViewModels.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/api/WayToLatestLevel.h"
#include "farm/season/popups/GemsPopupViews.h"
#include "farm/season/popups/IntroPopupView.h"
#include "farm/season/states/FarmWindowState.h"
#include "map/level-start/api/IModesFacade.h"

// The farm's popups that ask the server for nothing.

namespace Features::Farm {

/// Introduces the current chapter, if it is open; the camera then flies to its next task.
class FarmIntroPopupState : public FarmWindowState<IntroPopupView> {
 public:
  struct Needs {
    Ref<SeasonProgressRepository> Stored;
    Ref<FarmPrizes> Prizes;
    Ref<FarmCanvas> Canvas;
    Ref<IFarmChaptersViewModel> Chapters;
    Ref<FarmCameraViewModel> Camera;
    Ref<Common::IRewardFormatConverterFacade> Formats;
    Factory<FarmLessonController> Lesson;
  };
  explicit FarmIntroPopupState(Needs needs) : _use(std::move(needs)) {}

 protected:
  /// Also when there was nothing to show.
  virtual void NextState() { Complete(BackToDistribution()); }

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnShow(CancellationToken token) override;
  Task<> OnClose() override;

  Needs _use;
  bool _isTeaching = false;
};

class FarmInfoPopupState : public FarmWindowState<InfoPopupView, InfoPopupType> {
 public:
  FarmInfoPopupState(Ref<FarmCanvas> canvas, Ref<Common::IRepository<Common::GemsData>> gems,
                     Ref<Modes::IModesFacade> modes)
      : _canvas(std::move(canvas)), _gems(std::move(gems)), _modes(std::move(modes)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;

  Ref<FarmCanvas> _canvas;
  Ref<Common::IRepository<Common::GemsData>> _gems;
  Ref<Modes::IModesFacade> _modes;
};

/// The gems don't pay for the task. Its button leads to the player's latest level.
class OutOfGemsPopupState : public FarmWindowState<OutOfGemsPopupView> {
 public:
  struct Needs {
    Ref<FarmCanvas> Canvas;
    Ref<Common::IRepository<Common::GemsData>> Gems;
    Ref<Modes::IModesFacade> Modes;
    Ref<IFarmAnalytics> Analytics;
    Ref<WayToLatestLevel> LatestLevel;
  };
  explicit OutOfGemsPopupState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> OnOpen(CancellationToken token) override;
  Task<> OnClose() override;
  void OnGoToLevelStart();

  Needs _use;
};

}  // namespace Features::Farm
