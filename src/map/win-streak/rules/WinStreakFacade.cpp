/*
 * Picks the current configuration by the feature flags, judges whether it is live, and works out
 * the free carrots from it. Changes of either configuration end in one ConfigReceived event.
 */
#include "map/win-streak/rules/WinStreakFacade.h"

#include "map/win-streak/api/WinStreakFlags.h"

namespace Features::WinStreak {

Task<> WinStreakFacade::Initialize() {
  _wasEverActive = IsActive();
  _permanentChanges = _use.Permanent->OnChange([this](auto&) { OnConfigChanged(); });
  _crmChanges = _use.Crm->OnChange([this](auto&) { OnConfigChanged(); });
  co_return;
}

void WinStreakFacade::OnConfigChanged() {
  // Taken before the flag is updated, or the first live configuration would already count as seen.
  bool isFirst = !_wasEverActive;
  _wasEverActive |= IsActive();
  ConfigReceived(isFirst);
}

void WinStreakFacade::LookForNextRun() {
  auto config = GetCurrentConfig();
  if (!IsActive() && config->Raw) config->Raw->RequestUpdateState();
}

Ref<const WinStreakMainConfigData> WinStreakFacade::GetCurrentConfig() const {
  // The permanent configuration wins when both flags are on.
  if (_use.Flags->IsActiveFeature(Common::FeaturesID::WinStreakPermanent)) return _use.Permanent->CurrentValue();
  if (_use.Flags->IsActiveFeature(Common::FeaturesID::WinStreak)) return _use.Crm->CurrentValue();
  return std::make_shared<WinStreakMainConfigData>();
}

bool WinStreakFacade::IsConfigAwaited() const {
  return !_use.Answers->HasServerAnswered() || !_use.Configs->HasServerAnswered();
}

bool WinStreakFacade::IsActive() const {
  // A permanent streak needs no end time. The empty configuration ends at 0 and so is not active.
  return CurrentConfigType() == Common::WinStreakType::Permanent ||
         GetCurrentConfig()->GetEndTimestamp() > _use.Time->GetCurrentTime();
}

Common::WinStreakType WinStreakFacade::CurrentConfigType() const {
  bool isPermanent =
      _use.Flags->IsActiveFeature(Common::FeaturesID::WinStreakPermanent) && GetCurrentConfig()->IsPermanent;
  return isPermanent ? Common::WinStreakType::Permanent : Common::WinStreakType::CRM;
}

int WinStreakFacade::FreeCarrotsCount() const {
  using namespace WinStreakConstants;
  auto config = GetCurrentConfig();
  int carrots = _use.Streak->Get()->CurrentProgress;
  auto entry = config->CarrotsToAddDictionary.find(std::to_string(carrots));
  if (entry == config->CarrotsToAddDictionary.end()) return 0;
  // Added in 64 bits, so a huge entry cannot overflow before the clamp. With a maximum of 5,
  // holding 4 and an entry of 3 give 7, clamped to 5, so 1 is granted.
  return int(std::clamp<std::int64_t>(std::int64_t(entry->second) + carrots, MinCarrotsAmount, MaxCarrotsAmount)) -
         carrots;
}

}  // namespace Features::WinStreak
