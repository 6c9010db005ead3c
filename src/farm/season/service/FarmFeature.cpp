#include "farm/season/service/FarmFeature.h"

#include "farm/season/api/FarmFlags.h"

namespace Features::Farm {

std::string FarmFeature::GetName() const { return std::string(Common::FeaturesID::MyFarm); }

Task<> FarmFeature::OnInitialize(CancellationToken) {
  _statuses = _farm->UpdateStatus.Subscribe(this, [this](FarmStatus) { StateChanged(); });
  _farm->Init();
  co_return;
}

void FarmFeature::OnDispose() {
  _statuses.Dispose();
  if (auto service = std::dynamic_pointer_cast<IDisposable>(_farm)) service->Dispose();
}

DailyHarvestFarm::DailyHarvestFarm(Ref<IFarmService> farm, Ref<SeasonProgressRepository> progress)
    : _farm(std::move(farm)), _progress(std::move(progress)) {
  _statuses = _farm->UpdateStatus.Subscribe([this](FarmStatus) { StatusChanged(); });
  _updates = _progress->OnUpdated.Subscribe([this](const Common::RepositoryUpdateReason& reason) {
    // After a change of user the player's record may still be the former one's, and each record has its own share.
    bool isOfUser = reason.Type == Common::UpdateReasonType::ResetProgress;
    if (!HasProgress(*_progress) && !isOfUser) ProgressCleared(reason);
  });
}

bool DailyHarvestFarm::IsSeasonRunning() const {
  using enum FarmStatus;
  auto status = _farm->FarmStatus();
  return status == Active || status == FarmAssetsLoadingInProgress || status == FarmAssetsLoadingFailed;
}

int FarmTutorialStepConditionChecker::TasksBeyond(int stepId) const {
  auto progress = _progress->Get();
  if (stepId < 1 || stepId > 5 || !progress || !progress->CurrentChapter) return -1;
  return GetCompletedTasksAmount(*progress->CurrentChapter) - (stepId <= 2 ? 0 : 1);
}

}  // namespace Features::Farm
