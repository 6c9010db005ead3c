#include "map/harvest/DailyHarvestService.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "common/analytics/EventFields.h"
#include "common/texts/UpperCaseGuid.h"
#include "common/time/RealTime.h"
#include "map/harvest/api/HarvestFlags.h"

namespace Features::Harvest {

Ref<Common::FarmHarvestMultiplierData> FarmHarvestMultiplierRepository::Get() {
  auto player = _player->Get();
  *_cached = {player->FarmHarvestMultiplier, player->FarmHarvestLastUsedTime};
  return _cached;
}

void FarmHarvestMultiplierRepository::Update(Ref<Common::FarmHarvestMultiplierData> data,
                                             Common::RepositoryUpdateReason reason) {
  auto values = data ? *data : Common::FarmHarvestMultiplierData();
  Common::Update(*_player, [&](auto& player) {
    player.FarmHarvestMultiplier = values.Multiplier;
    player.FarmHarvestLastUsedTime = values.LastUsedTime;
  });
  OnUpdated(reason);
}

void DailyHarvestService::Init() {
  _flagUpdates = _use.Flags->OnUpdateFeatures.Subscribe(this, &DailyHarvestService::CheckAvailability);
  if (_use.Farm) {
    _farmUpdates = _use.Farm->StatusChanged.Subscribe(this, &DailyHarvestService::CheckAvailability);
    _progressCleared = _use.Farm->ProgressCleared.Subscribe(
        this, [this](const Common::RepositoryUpdateReason& reason) { _use.Multiplier->Update(nullptr, reason); });
  }
  CheckAvailability();
  _use.Analytics->UpdateAppearanceId();
}

void DailyHarvestService::CheckAvailability() {
  bool hasFarm = _use.Farm && _use.Farm->IsSeasonRunning();
  bool hasFlag = _use.Flags->IsActiveFeature(Common::FeaturesID::DailyHarvest);
  _isEnabled = hasFarm && hasFlag;
  GetLogger<DailyHarvestService>()->Information(
      fmt::format("Daily Harvest Feature Enabled - {} (farm - {} && dailyHarvest - {})", _isEnabled, hasFarm, hasFlag));
}

double DailyHarvestService::GetDailyHarvestTimeLeft() const {
  constexpr double kDay = 86'400;
  double lastUsed = _use.Multiplier->Get()->LastUsedTime, now = _use.Time->GetCurrentTimeInLocalTimezone();
  bool isOfWrongClock = lastUsed > now + kDay;
  return lastUsed <= 0 || isOfWrongClock ? -1 : Common::GetNextMidnight(lastUsed) - now;
}

void DailyHarvestService::DailyHarvestWasUsed() {
  Update(*_use.Multiplier, [this](auto& data) { data.LastUsedTime = _use.Time->GetCurrentTimeInLocalTimezone(); });
}

static constexpr auto DailyHarvestFeatureName = "perks";

void DailyHarvestAnalytics::UpdateAppearanceId() { _appearanceId = Common::NewUpperCaseGuid(); }
void DailyHarvestAnalytics::SendLobbyDailyHarvestYieldTutorial() {
  Send(_events->CreateImpression(DailyHarvestFeatureName, "lobby_daily_harvest_yield_tutorial"));
}
void DailyHarvestAnalytics::SendLobbyDailyHarvestYieldTutorialClick() {
  Send(_events->CreateImpressionClick(DailyHarvestFeatureName, "lobby_daily_harvest_yield_tutorial_click"));
}
void DailyHarvestAnalytics::SendDailyHarvestYieldTutorial() {
  Send(_events->CreateImpression(DailyHarvestFeatureName, "daily_harvest_yield_tutorial"));
}
void DailyHarvestAnalytics::Send(EventStream::Event event) {
  _stream->SendAuthorized(std::move(event).With(Common::ImpressionEventFields::AppearanceId, _appearanceId));
}

}  // namespace Features::Harvest
