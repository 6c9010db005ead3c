#pragma once
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/FarmViewModels.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/scene/FarmMapView.h"

namespace Features::Farm {

class FarmChaptersViewModel : public Object, public IFarmChaptersViewModel {
 public:
  FarmChaptersViewModel(Ref<SeasonProgressRepository> progress, Ref<IFarmAlerts> alerts)
      : _repository(std::move(progress)), _farmAlerts(std::move(alerts)) {}

  /// Serves the view until the result is disposed.
  Ref<IDisposable> SetView(const FarmMapView& farmMapView);
  const std::vector<Engine::Link<FarmChapterAreaView>>& Chapters() const { return _chapters; }

  AimCameraRequest GetAimRequest(int chapterId, int taskId) const override;
  AimCameraRequest GetCurrentChapterAimRequest() const override;
  AimCameraRequest GetCurrentChapterTaskAimRequestByState(Common::FarmTaskState state) const override;
  std::pair<Engine::vec3, IndicatorDirection> GetTaskIndicatorPositionAndDirectionType(int chapterId,
                                                                                       int taskId) const override;
  Task<> AnimateStageComplete(int chapterId, int taskId, CancellationToken token) override;
  Task<> AnimateItemSkinChange(int chapterId, int taskId, int skinId, CancellationToken token) override;
  void PlayIdleAnimation(int chapterId, int taskId, int skinId) override;
  bool AreSkinsValid(int chapterId, const Common::FarmTaskData& task) override;

 private:
  FarmChapterAreaView& AreaOf(int chapterId) const;

  Ref<SeasonProgressRepository> _repository;
  Ref<IFarmAlerts> _farmAlerts;
  std::vector<Engine::Link<FarmChapterAreaView>> _chapters;
};

class FarmDecoViewModel : public Object, public IFarmDecoViewModel {
 public:
  /// Serves the view until the result is disposed.
  Ref<IDisposable> SetView(const FarmMapView& farmMapView);
  const std::vector<Engine::Link<FarmDecoAreaView>>& DecoAreas() const { return _decoAreas; }

  bool AllAreasInstantiated() const override;
  bool HasDecoItem(int decoId) const override;
  AimCameraRequest GetAimRequest(int decoId) const override;
  Task<> AnimateStageComplete(int decoId, CancellationToken token) override;

 private:
  FarmDecoAreaView& AreaOf(int decoId) const;

  std::vector<Engine::Link<FarmDecoAreaView>> _decoAreas;
};

}  // namespace Features::Farm
