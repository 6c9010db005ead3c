#include "events/pass/FarmerPassConfigHandler.h"

#include "common/player/records/TutorialRecords.h"
#include "events/pass/api/FarmerPassFlags.h"

namespace Features::Missions {

using namespace Common;

Ref<FarmerPassData> PassOrEmpty(IRepository<FarmerPassData>& repository) {
  auto pass = repository.Get();
  return pass ? pass : std::make_shared<FarmerPassData>();
}

Ref<FarmerPassData> FarmerPassConfigHandler::Pass() const { return PassOrEmpty(*_use.Pass); }

void FarmerPassConfigHandler::Init() {
  _subscriptions.push_back(_use.Ticker->TickElapsed.Subscribe(this, &FarmerPassConfigHandler::OnTick));
  _subscriptions.push_back(_use.Config->OnChange([this](auto&) { ApplyConfig(); }));
  _subscriptions.push_back(_use.Pass->OnUpdated.Subscribe(this, [this](const RepositoryUpdateReason& reason) {
    if (reason.IsReplacement()) ApplyConfig();  // the other record may have no pass, or an older one
  }));
  ApplyConfig();
}

void FarmerPassConfigHandler::SetConfigurationUpdateRestrictionTo(bool isRestricted) {
  _isConfigUpdateRestricted = isRestricted;
  if (!_subscriptions.empty()) ApplyConfig();
}

void FarmerPassConfigHandler::LookForNextRun() {
  auto config = _use.Config->CurrentValue();
  if (!_subscriptions.empty() && config->Milestones.empty() && config->Raw) config->Raw->RequestUpdateState();
}

void FarmerPassConfigHandler::OnTick() {
  if (MayStop() && Pass()->IsActive && GetTimeToEnd() <= 0) StopPass();
}

void FarmerPassConfigHandler::ApplyConfig() {
  if (_isConfigUpdateRestricted) return;
  auto config = _use.Config->CurrentValue();
  auto user = _use.Device->Get()->UserID;
  if (config->Milestones.empty()) {
    // On a new device or with another account the configuration hasn't been withdrawn: it is yet to come.
    bool isUnreadable = config->ConfigName.empty() && config->Raw && config->Raw->GetRawValue();
    if (!Pass()->IsActive || _configuredUser != user || isUnreadable || !MayStop()) return;
    StopPass();
    return _use.Notifier->ConfigUpdated.SafeInvoke();
  }

  _configuredUser = user;
  if (Pass()->IsActive && Pass()->ConfigName != config->ConfigName) {
    if (!MayStop()) return;
    StopPass();
  }
  if (!Pass()->IsActive && config->IsActive(_use.Time->GetCurrentTime())) {
    StartPass(*config);
  } else if (Pass()->ConfigHash != config->GetHash() || Pass()->RegularMilestonesTrail.empty()) {
    UpdatePass(*config);
  }
  _use.Notifier->ConfigUpdated.SafeInvoke();
  _use.Assets->TryRequestStartPreloadAssets();
}

bool FarmerPassConfigHandler::CacheConfig(const MilestonesConfig& config, FarmerPassData& pass) const {
  auto& shown = _use.Tutorials->Get()->TutorialFlags;
  bool withPremium = shown && shown->TutorialFarmerPassPopupShown &&
                     _use.Flags->IsActiveFeature(FeaturesID::FarmerPassPremiumEnabled) && HasValidPremiumSide(config);
  if (!pass.IsActive) pass.RegularMilestonesTrail.clear();  // what was only cached may be of another pass
  pass.ConfigName = config.ConfigName;
  pass.ConfigHash = config.GetHash();
  pass.StartTime = config.Raw ? config.Raw->GetStartTimestamp() : 0;
  pass.EndTime = config.Raw ? config.Raw->GetEndTimestamp() : 0;
  pass.MysteryDoorsData = CreateDoorMilestonesData(config, withPremium);
  UpdateRegularMilestonesTrail(pass, CreateRegularMilestonesData(config, withPremium));
  return withPremium;
}

void FarmerPassConfigHandler::StartPass(const MilestonesConfig& config) const {
  auto pass = Pass();
  pass->IsPremiumTrailValid = CacheConfig(config, *pass);
  pass->IsActive = true;
  _use.Pass->Update(pass);
  _use.Analytics->SendFarmerPassConfigStartEvent();
}

void FarmerPassConfigHandler::UpdatePass(const MilestonesConfig& config) const {
  auto pass = Pass();
  CacheConfig(config, *pass);
  _use.Pass->Update(pass);
  _use.Analytics->SendFarmerPassConfigUpdateEvent();
}

void FarmerPassConfigHandler::StopPass() const {
  _use.TrailUpdater->ActivateGoldenTrail();  // a ticket that is paid brings its rewards, even if nobody has opened it
  if (_use.Trail->IsGoldenTrailActive()) _use.TrailUpdater->ClaimMilestonesPremiumRewardsAndFireBonusEvents();
  while (_use.Trail->HasCompletedMilestones()) _use.TrailUpdater->ClaimMilestonesRewardsAndFireBonusEvents();
  _use.Analytics->SendFarmerPassConfigStopEvent();
  auto takeBack = [this](RewardSkuId kind, int amount) {
    if (amount <= 0) return;
    _use.Finance->Process(std::make_shared<PriceWithAmount>(kind, amount), SkuChangeSource::FarmerPassReset);
  };
  takeBack(RewardSkuId::MissionPoints, Pass()->MissionPointsBalance);
  takeBack(RewardSkuId::GoldenTicket, Pass()->GoldenTicketAmount);
  auto none = std::make_shared<FarmerPassData>();
  none->GoldenTicketAmount = Pass()->GoldenTicketsForNextPass;
  _use.Pass->Update(none);
  _use.Analytics->SendFarmerPassResetEvent();
}

}  // namespace Features::Missions
