#include "events/pass/FarmerPassFacade.h"

#include "base/Guid.h"
#include "common/finance/RewardConversion.h"
#include "events/pass/api/FarmerPassFlags.h"

namespace Features::Missions {

using namespace Common;

void FarmerPassFacade::Init() {
  _flagUpdates = _use.Flags->OnUpdateFeatures.Subscribe(this, &FarmerPassFacade::OnFeaturesUpdated);
  OnFeaturesUpdated();
}

void FarmerPassFacade::Dispose() {
  Stop();
  _flagUpdates.Dispose();
}

void FarmerPassFacade::OnFeaturesUpdated() {
  if (!_use.Flags->IsActiveFeature(FeaturesID::FarmerPass)) return Stop();
  if (!_runningSteps.empty()) return;
  _passUpdates = _use.Pass->OnUpdated.Subscribe(this, &FarmerPassFacade::OnPassUpdated);
  _runningSteps = _use.Steps.CreateAll();
  for (auto& step : _runningSteps) step->Init();
  _use.Assets->TryRequestStartPreloadAssets();
}

void FarmerPassFacade::Stop() {
  _passUpdates.Dispose();
  for (auto& step : std::exchange(_runningSteps, {})) step->Dispose();
}

bool FarmerPassFacade::IsMyTrailReady() {
  return _use.Flags->IsActiveFeature(FeaturesID::FarmerPass) && _use.Trail->HasRegularMilestones() &&
         _use.Config->GetTimeToEnd() > 0;
}

bool FarmerPassFacade::IsReadyToUse() { return IsMyTrailReady() && _use.Missions->GetTimeToEnd() > 0; }

void FarmerPassFacade::ClaimMissionsRewardsAndSaveProgress() {
  int balance = PassOrEmpty(*_use.Pass)->MissionPointsViewedFreemium;
  for (auto& mission : _use.Missions->GetActiveMissions()) {
    auto* points = GetRewardDto(mission->RewardsDto, int(SkuId::MissionPoints));
    if (!mission->Completed || !points) continue;
    ReportGain(balance, points->SkuData.Amount, mission->Id);
    balance += points->SkuData.Amount;
  }
  _use.MissionsUpdater->ClaimCompletedMissionsAndStartNext();
  _use.TrailUpdater->SaveViewedMissionPoints();
  _use.Saves->RequestSave();
}

void FarmerPassFacade::OnPassUpdated(const RepositoryUpdateReason& reason) {
  bool isRestore = reason.Type == UpdateReasonType::Restore;
  if (!isRestore && reason.Type != UpdateReasonType::FarmerPassTutorial) return;
  auto pass = PassOrEmpty(*_use.Pass);
  if (isRestore) _use.TrailUpdater->GenerateMysteryDoorsByBalance(pass->MissionPointsBalance);
  int gain = pass->MissionPointsBalance - pass->MissionPointsViewedFreemium;
  if (gain <= 0) return;
  ReportGain(pass->MissionPointsViewedFreemium, gain, isRestore ? "restore_mission_points" : "my_trail_tutorial");
}

void FarmerPassFacade::ReportGain(int balanceBefore, int points, const std::string& source) const {
  int balance = balanceBefore + points;
  for (int offset = 0;; ++offset) {
    auto milestone = _use.Trail->GetMilestone(balanceBefore, offset);
    if (!milestone || milestone->StartTarget >= balance) return;
    if (milestone->SourceUuid.empty() || milestone->SourceUuid == kEmptyGuid) milestone->SourceUuid = NewGuid();
    int progress = std::min(balance, milestone->Target) - milestone->StartTarget;
    auto send = [&](const char* status, bool isTrailCompleted) {
      _use.Analytics->SendTrailProgressionEvent({status, progress, milestone, points, source, isTrailCompleted});
    };
    bool isBegun = milestone->StartTarget >= balanceBefore, isReached = balance >= milestone->Target;
    if (isBegun || !isReached) send(isBegun ? "bar_started" : "bar_progress", !milestone->IsRegular);
    if (!isReached) return;
    send("bar_completed", milestone->IsFinal || !milestone->IsRegular);
  }
}

}  // namespace Features::Missions
