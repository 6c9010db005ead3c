#include "events/leagues/service/MasterLeaguesService.h"

#include "events/leagues/api/MasterLeagueFlags.h"

namespace Features::MasterLeagues {

namespace Flags = Common::FeaturesID;

MasterLeaguesService::MasterLeaguesService(Needs needs) : _use(std::move(needs)) {
  _mastersUpdated =
      _use.Masters->LeagueDataUpdated.Subscribe([this] { LeagueDataUpdated.SafeInvoke(ContestTag::MastersLeague); });
  _monthlyUpdated =
      _use.Monthly->LeagueDataUpdated.Subscribe([this] { LeagueDataUpdated.SafeInvoke(ContestTag::MonthlyLeague); });
}

LeaguesServiceWrapperBase& MasterLeaguesService::GetLeagueServiceByTag(ContestTag tag) const {
  switch (tag) {
    case ContestTag::MastersLeague: return *_use.Masters;
    case ContestTag::MonthlyLeague: return *_use.Monthly;
    default: throw ArgumentError("Cannot find league service for ContestTag", "tag");
  }
}

LeagueDataRef MasterLeaguesService::GetLeagueData(ContestTag tag) const {
  static const auto kUnknown = std::make_shared<const MasterLeaguesData>();
  auto& data = GetLeagueServiceByTag(tag).CurrentLeagueData();
  return data ? data : kUnknown;
}

bool MasterLeaguesService::IsFeatureAvailable() const { return _use.Flags->IsActiveFeature(Flags::MasterLeagues); }
bool MasterLeaguesService::IsLevelStartPopupRequired() const {
  return _use.Flags->IsActiveFeature(Flags::MastersLeaguePowerUps);
}

bool MasterLeaguesService::IsAnyLeagueActive() const {
  return std::ranges::any_of(std::array{ContestTag::MastersLeague, ContestTag::MonthlyLeague}, [this](ContestTag tag) {
    auto data = GetLeagueData(tag);
    return data->IsReward() || data->IsActive();
  });
}

bool MasterLeaguesService::IsMasterLeagueAllowedForCurrentMap() const {
  return IsFeatureAvailable() && _use.Progress.Player->Get()->MapIndex == int(Common::kLastMapIndex);
}

bool IsMasterLeagueBadgeIndex(const Common::CropLevelIndex& level) {
  return level.CropIndex == Common::GameConstants::GetLastIntegratedCrop() + 1 && level.Index == 0;
}

bool MasterLeaguesService::IsPlayerAtBadge() const {
  return IsMasterLeagueBadgeIndex(
      Common::GetLatestLevelIndex(*_use.Progress.Crops->Get(), *_use.Progress.Player->Get()));
}

void MasterLeaguesService::StartFetchLeaguesData() const {
  _use.Masters->StartFetchLeagueData();
  _use.Monthly->StartFetchLeagueData();
}
void MasterLeaguesService::StopFetchLeagueData() const {
  _use.Masters->StopFetchLeagueData();
  _use.Monthly->StopFetchLeagueData();
}
void MasterLeaguesService::SetIsJoinRequired(bool isRequired) const {
  _use.Masters->SetIsJoinRequired(isRequired);
  _use.Monthly->SetIsJoinRequired(isRequired);
}

// ---- the updates

Task<> MasterLeaguesServiceUpdateController::OnInitialize(MasterLeaguesContext context, CancellationToken) {
  _isActivated = context == MasterLeaguesContext::Popup || _leagues->IsMasterLeagueAllowedForCurrentMap();
  if (!_isActivated) return {};
  Listen(_online->StatusChanged, &MasterLeaguesServiceUpdateController::OnUserStatusChanged);
  // Not in OnStop: a screen that ends while it opens is never stopped.
  Subscriptions().Attach([this] { _leagues->StopFetchLeagueData(); });
  return {};
}

Task<> MasterLeaguesServiceUpdateController::Running(CancellationToken) {
  if (_isActivated) OnUserStatusChanged(_online->IsOnline());
  return {};
}

void MasterLeaguesServiceUpdateController::OnUserStatusChanged(bool isOnline) {
  if (isOnline) _leagues->StartFetchLeaguesData();
  _leagues->SetMasterLeaguesOfflineStatus(!isOnline);
}

}  // namespace Features::MasterLeagues
