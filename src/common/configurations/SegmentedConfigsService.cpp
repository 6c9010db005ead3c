/*
 * Keeps an entry for each configuration name: its variants, and a shared object that shows the one
 * to use now. The constructor loads stored variants, and FetchResponse puts the server's in their
 * place and saves them. Both then call UpdateConfigs, which first checks for a change of user,
 * copies the fitting variants into the shared objects and raises the event.
 */
#include "common/configurations/SegmentedConfigsService.h"

#include "base/Errors.h"

namespace Common {

static constexpr const char* kRegistered = "RegisteredConfigs";

SegmentedConfigsService::SegmentedConfigsService(Named<IDataProvider, DataProviderId::SegmentConfig> dataProvider,
                                                 Ref<IRepository<UnsyncedData>> unsyncedData, Ref<ITimeService> time)
    : _dataProvider(std::move(dataProvider)), _unsyncedData(std::move(unsyncedData)), _time(std::move(time)) {
  using Names = std::vector<std::string>;
  // Stored names get their variants back without requesting an update; Register does that.
  for (auto& name : _dataProvider->Get<Names>(kRegistered).value_or(Names())) {
    Add(name).Variants = _dataProvider->Get<RawSegmentedConfigContainer>(name).value_or(RawSegmentedConfigContainer());
  }
  UpdateConfigs();
  _timeChanges = _time->TimeSynchronizedWithServer.Subscribe([this] { UpdateConfigs(); });
}

// A known name keeps its entry and its shared object. For a new one, _registered and _configs grow
// together, which keeps them in the same order.
SegmentedConfigsService::Entry& SegmentedConfigsService::Add(const std::string& configName) {
  auto [entry, isNew] = _entries.try_emplace(configName);
  if (isNew) {
    entry->second.InForce = std::make_shared<RawSegmentedConfig>(configName);
    _registered.push_back(configName);
    _configs.push_back(entry->second.InForce);
  }
  return entry->second;
}

void SegmentedConfigsService::Register(const std::string& configName) { Add(configName).InForce->RequestUpdateState(); }

Ref<RawSegmentedConfig> SegmentedConfigsService::GetConfig(const std::string& configName) {
  auto found = _entries.find(configName);
  if (found == _entries.end()) throw ArgumentError("Nobody registered \"" + configName + "\".", "configName");
  return found->second.InForce;
}

void SegmentedConfigsService::UpdateRegistered() {
  for (auto& [_, entry] : _entries) entry.InForce->RequestUpdateState();
}

void SegmentedConfigsService::FetchResponse(const std::string& userId, const SegmentedConfigAnswers& answers) {
  // An empty _userId turns no answer away, as no user was known at the last check.
  if (!_userId.empty() && _userId != userId) return;  // another account plays now
  double now = _time->GetCurrentTime();
  for (auto& [name, answer] : answers) {
    auto entry = _entries.find(name);
    if (entry == _entries.end()) continue;
    auto& queue = entry->second.Variants.Queue;
    // The stored variants stay when the server has nothing newer or its entry is not usable.
    if (!answer.IsModified || !answer.IsValid()) {
      for (auto& kept : queue) kept.UserId = userId;  // the copy may have been fetched by a user who was since deleted
      continue;
    }
    queue.clear();
    // IsValid has made sure that a modified answer has a queue with something in it.
    for (auto& variant : *answer.Queue) {
      RawSegmentedConfig config(name);
      config.UserId = userId;
      config.Value = variant.Value;
      config.ConfigHash = variant.ConfigHash;
      // From milliseconds to seconds: 1500 becomes 1.5.
      config.StartTimestamp = variant.StartTimestamp / 1000;
      config.EndTimestamp = variant.EndTimestamp / 1000;
      config.QueueHash = answer.QueueHash;
      // If all variants have expired, the queue stays empty and UpdateConfigs resets the
      // configuration, its queue hash included.
      if (!config.IsExpired(now)) queue.push_back(std::move(config));
    }
  }
  // Set before UpdateConfigs raises its event, so listeners can already ask HasServerAnswered.
  _answeredUserId = userId;
  Save();
  UpdateConfigs();
}

// Before the first answer the optional is empty, which differs even from an empty user id.
bool SegmentedConfigsService::HasServerAnswered() const { return _answeredUserId == _userId; }

void SegmentedConfigsService::Save() {
  // Each file waits for the disk, so workers write them. A kill may leave some as they were: the server then answers
  // for these anew.
  _dataProvider->SetAsync(kRegistered, _registered).Forget();
  for (auto& name : _registered) _dataProvider->SetAsync(name, _entries[name].Variants).Forget();
}

void SegmentedConfigsService::CheckForNewUserId() {
  auto device = _unsyncedData->Get();
  std::string userId = device ? device->UserID : "";
  // Going from no user to a first one is no change, so variants loaded from storage survive it.
  if (!_userId.empty() && _userId != userId) {
    for (auto& [_, entry] : _entries) {
      entry.InForce->Reset();
      entry.Variants.Queue.clear();
    }
    // Saving the emptied queues keeps the former user's variants from coming back in the next run.
    Save();
    // Reset leaves the requested state alone, so the update for the new user has to be requested
    // here.
    UpdateRegistered();
  }
  _userId = userId;
}

void SegmentedConfigsService::UpdateConfigs() {
  CheckForNewUserId();
  double now = _time->GetCurrentTime();
  _nearestChangeTime = -1;
  for (auto& [name, entry] : _entries) {
    // When none is active this may be a future variant, so holders have to look at its times as
    // well.
    if (auto* variant = entry.Variants.GetActiveOrFuture(now)) {
      entry.InForce->UpdateFrom(*variant);
    } else {
      entry.InForce->Reset();
    }
    double change = entry.Variants.GetNearestChangeTime(now);
    // Keeps the earliest change of all entries: 500 and 300 give 300. It stays -1 when no variant
    // has a change ahead.
    if (change >= 0 && (_nearestChangeTime < 0 || change < _nearestChangeTime)) _nearestChangeTime = change;
  }
  LocalSegmentedConfigsUpdated.SafeInvoke();
}

void SegmentedConfigsService::CheckForExpiredConfigs() {
  // At the exact moment of the change nothing happens yet; the next check after it updates.
  if (_nearestChangeTime >= 0 && _time->GetCurrentTime() > _nearestChangeTime) UpdateConfigs();
}

}  // namespace Common
