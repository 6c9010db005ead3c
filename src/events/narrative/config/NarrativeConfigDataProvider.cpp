/*
 * Decides which narrative configuration is in force and keeps the player's record on the same
 * event. Candidates come from the change notice, the current option value or the backup on the
 * device, and all pass through Receive, which rejects, postpones or adopts them. Adopting another
 * event resets the progress, replaces the configuration and its backup, and then tells the
 * listeners. TryFilterRewards may later replace the adopted one with a reduced copy.
 */
#include "events/narrative/config/NarrativeConfigDataProvider.h"

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/NextOf.h"
#include "base/Timeout.h"
#include "common/rewards/Sku.h"
#include "events/narrative/NarrativeConstants.h"
#include "farm/deco/api/DecoFlags.h"

namespace Features::Narrative {

using namespace Common;

// Only subscribes; a value that the options already hold is picked up by WaitForConfigReady.
Task<> NarrativeConfigDataProvider::Initialize() {
  _changes = _use.Options->OnChange([this](const NarrativeConfigDto& dto) { Receive(dto); });
  return {};
}

// Both copies have to go, or the backup could restore the configuration.
void NarrativeConfigDataProvider::Erase() {
  _config = nullptr;
  _use.Backups->Remove(ConfigBackupName);
}

void NarrativeConfigDataProvider::Receive(const NarrativeConfigDto& dto) {
  _hasReceivedAny = true;
  bool isValid = NarrativeConfigValidator::IsValid(dto);
  // A postponed configuration is neither stored nor announced; WaitForConfigReady offers it again
  // on a later call.
  if (isValid && HasToWait(dto)) return;
  if (isValid) {
    // The reset comes before the final notice, so its listeners find record and configuration on
    // the same event.
    if (dto.EventName != _use.Record->Get()->EventId) ResetProgress(dto.EventName);
    _config = NarrativeConfig::CreateFromDto(dto);
    _use.Backups->Set(ConfigBackupName, _config->Data());
  } else if (!dto.Raw || dto.Raw->GetRawValue()) {  // without a value there is merely no event
    GetLogger<NarrativeConfigDataProvider>()->Warning("Narrative Config is not valid");
  }
  NarrativeConfigLoadedWithResult(isValid);
}

/// The pieces of the former event can be placed as long as its configuration is known. Until the server has told the
/// time, the device's clock may be wrong by days, and the former event not over.
bool NarrativeConfigDataProvider::HasToWait(const NarrativeConfigDto& next) {
  auto record = _use.Record->Get();
  if (record->EventId.empty() || record->EventId == next.EventName) return false;
  // The backup is taken only if it bears the record's event, so the nested Receive passes this
  // method's first test and goes no deeper.
  if (!_config) TrySetupWithBackupConfig();
  // A balance of 7 with 4 viewed leaves 3 pieces, which hold back the next event only if the
  // configuration at hand is their own.
  bool hasPieces = record->EnergyBalance > record->EnergyViewed && _config && _config->EventName() == record->EventId;
  return hasPieces || !_use.Time->IsTimeSynchronizedWithServer();
}

bool NarrativeConfigDataProvider::HasNextEvent() const {
  auto& current = _use.Options->CurrentValue()->EventName;
  return _config && !current.empty() && current != _config->EventName();
}

void NarrativeConfigDataProvider::ResetProgress(const std::string& eventName) {
  // A copy, because ProgressReset reports the old figures after the record has been overwritten.
  auto before = *_use.Record->Get();
  Update(*_use.Record, [&](NarrativeData& record) {
    record.ResetData();
    record.EventId = eventName;
  });
  ProgressReset({before.EnergyBalance, before.EnergyViewed, _use.Record->Get()->EnergyBalance});
}

void NarrativeConfigDataProvider::TrySetupWithBackupConfig() {
  auto backup = _use.Backups->Get<NarrativeConfigDto>(ConfigBackupName);
  // The record may have come from another device; an old copy must not wipe the progress of a later event.
  if (backup && backup->EventName == _use.Record->Get()->EventId) Receive(*backup);
}

// The order matters: the current value, then a notice, and the backup last. Cancellation only ends
// the wait, so the backup still gets its turn after a time-out.
Task<bool> NarrativeConfigDataProvider::WaitForConfigReady(CancellationToken token) {
  // The stored copy of the server's configuration, or a record from the server, has come without a notice.
  if (!_config || HasNextEvent() || _config->EventName() != _use.Record->Get()->EventId) {
    auto current = _use.Options->CurrentValue();
    if (NarrativeConfigValidator::IsValid(*current)) Receive(*current);
  }
  if (!_config && !_hasReceivedAny) {
    try {
      co_await NextOf(NarrativeConfigLoadedWithResult, token);
    } catch (const OperationCanceled&) {
    }
  }
  if (!_config) TrySetupWithBackupConfig();
  co_return _config != nullptr;
}

Task<bool> NarrativeConfigDataProvider::WaitForConfigOrTimeout(CancellationToken token) {
  auto timeout = CancellationSource::Linked({token});
  CancelAfter(timeout, NarrativeConstants::ConfigTimeout, Clock::Scaled);
  bool isReady = co_await WaitForConfigReady(timeout.Token());
  // The inner wait swallows cancellation, so the caller's own is raised here, while a mere
  // time-out goes on to the result.
  token.ThrowIfCancelled();
  if (!isReady) {
    GetLogger<NarrativeConfigDataProvider>()->Warning(
        std::string("Narrative config is not loaded. NarrativeAssetHolder is not initialized. IsTimedOut:") +
        (timeout.IsCancelled() ? "True" : "False"));
  }
  co_return isReady;
}

bool NarrativeConfigDataProvider::IsAvailable(std::string_view feature) {
  return _use.Flags->IsActiveFeature(feature) && _use.Features->IsFeatureAvailable(std::string(feature));
}

void NarrativeConfigDataProvider::TryFilterRewards() {
  if (!_config) return;
  // The shared configuration is constant, so a copy is edited and then swapped in; whoever holds
  // the old one sees no change.
  auto dto = _config->Data();
  bool hasChanged = false;
  auto remove = [&](SkuId sku) {
    // The |= runs every Remove even after a hit, where a short-circuiting || would leave later
    // milestones unfiltered.
    hasChanged |= dto.FinalRewardsDict.Remove(int(sku));
    for (auto& milestone : *dto.Milestones) hasChanged |= milestone.RewardsDict.Remove(int(sku));
  };
  if (!_use.Farm->AreGemsAvailable()) remove(SkuId::Gems);
  if (_use.Farm->FarmStatus() == Farm::FarmStatus::Disable) remove(SkuId::DecoItem);
  if (!IsAvailable(FeaturesID::DecoStore) || !IsAvailable(FeaturesID::DecoCurrency)) remove(SkuId::DecoCoupon);
  if (!hasChanged) return;
  _config = NarrativeConfig::CreateFromDto(std::move(dto));
  // Without this the backup would bring the removed rewards back.
  _use.Backups->Set(ConfigBackupName, _config->Data());
}

}  // namespace Features::Narrative
