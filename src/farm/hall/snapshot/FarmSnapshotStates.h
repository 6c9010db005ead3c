#pragma once
#include "farm/hall/service/HallOfFarmsService.h"
#include "farm/hall/snapshot/HallOfFarmsSnapshotViews.h"
#include "farm/season/api/FarmCanvas.h"
#include "farm/season/api/FarmScreen.h"
#include "presentation/badges/BadgesAligner.h"
#include "presentation/windows/OpensViews.h"

// The end of a chapter on the farm: its picture goes into the book. Nothing of it may hold up the reward that follows.

namespace Features::HallOfFarms {

/// Makes the photo of the chapter that is stored as the current one, ready to be shown; none when its picture or the
/// badge is missing. It stays as long as the controller.
class HallOfFarmsSnapshotController : public ControllerWithResult<Unit, Ref<HallOfFarmsSnapshotView>>,
                                      public Common::OpensViews {
 public:
  HallOfFarmsSnapshotController(Ref<Farm::SeasonProgressRepository> repository, Ref<Common::IBadgesAligner> badges,
                                Ref<Farm::FarmCanvas> farmCanvas)
      : _repository(std::move(repository)), _badges(std::move(badges)), _farmCanvas(std::move(farmCanvas)) {}

  /// Plain or for a season that is played again, with another look for the last chapter.
  static const char* GetKey(const Farm::SeasonProgress& data);

 private:
  Task<> OnInitialize(CancellationToken token) override;
  Task<> MakeView(CancellationToken token);
  Task<Ref<HallOfFarmsSnapshotView>> RunningForResult(CancellationToken) override { co_return _view; }

  Ref<Farm::SeasonProgressRepository> _repository;
  Ref<Common::IBadgesAligner> _badges;
  Ref<Farm::FarmCanvas> _farmCanvas;
  Ref<HallOfFarmsSnapshotView> _view;
};

/// What both states have in common: a failure is logged, and the end of the chapter goes on.
class FarmSnapshotState : public State<> {
 protected:
  Task<> OnInitialize(CancellationToken) override { return {}; }
  Task<StackInstruction> RunningForResult(CancellationToken token) override;
  virtual Task<> Show(CancellationToken token) = 0;
};

/// The picture flies into the book's badge.
class FarmChapterSnapshotState : public FarmSnapshotState {
 public:
  FarmChapterSnapshotState(Factory<HallOfFarmsSnapshotController> snapshot, Ref<HallOfFarmsService> service,
                           Ref<Farm::SeasonProgressRepository> repository)
      : _snapshot(std::move(snapshot)), _service(std::move(service)), _repository(std::move(repository)) {}

 private:
  Task<> Show(CancellationToken token) override;

  Factory<HallOfFarmsSnapshotController> _snapshot;
  Ref<HallOfFarmsService> _service;
  Ref<Farm::SeasonProgressRepository> _repository;
};

/// The last picture flies into the season's book, and that into the badge. It leaves no mark, so an end of season that
/// was interrupted shows it again.
class FarmSeasonSnapshotState : public FarmSnapshotState, public Common::OpensViews {
 public:
  struct Needs {
    Factory<HallOfFarmsSnapshotController> Snapshot;
    Ref<Farm::SeasonProgressRepository> Repository;
    Ref<Common::IBadgesAligner> Badges;
    Ref<Farm::FarmCanvas> Canvas;
  };
  explicit FarmSeasonSnapshotState(Needs needs) : _use(std::move(needs)) {}

 private:
  Task<> Show(CancellationToken token) override;

  Needs _use;
};

/// Due once for each chapter and round of the season.
class SnapshotStateEntry : public Object, public Farm::IFarmStateEntry {
 public:
  struct Needs {
    Ref<HallOfFarmsService> Service;
    Ref<Farm::SeasonProgressRepository> Repository;
    Factory<FarmChapterSnapshotState> Chapter;
    Factory<FarmSeasonSnapshotState> Season;
  };
  explicit SnapshotStateEntry(Needs needs) : _use(std::move(needs)) {}
  StackEntry Make() override;

 private:
  Needs _use;
};

}  // namespace Features::HallOfFarms
