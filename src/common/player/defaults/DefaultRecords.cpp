#include "common/player/defaults/DefaultRecords.h"

#include "base/Guid.h"
#include "common/player/records/DailyRecords.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/records/MissionRecords.h"
#include "engine/device/Device.h"

namespace Common {

template <class T>
static Task<Ref<T>> LoadDefault(Ref<Engine::Catalogue> content, std::string key) {
  auto handle = content->Load<Engine::FileData>(key);
  auto file = co_await handle;
  auto record = std::make_shared<T>();
  try {
    Populate(file->Text, *record);
  } catch (const JsonError& error) {  // to callers a JsonError means that the stored text is damaged
    throw Error("The content \"" + key + "\" is damaged: " + error.what());
  }
  co_return record;
}

Task<Ref<PlayerData>> DefaultPlayerDataProvider::GetOrCreatePlayerData(std::string playerData) {
  auto record = co_await CreateDefaultFromTarnu();
  if (playerData.empty()) co_return record;
  // The default wallet is a new player's gift. Balances of 0 aren't stored, so it would come back when it is spent.
  static_cast<WalletDataPart&>(*record) = WalletDataPart();
  Populate(playerData, *record);
  co_return record;
}

Task<Ref<PlayerData>> DefaultPlayerDataProvider::CreateDefaultFromTarnu() {
  auto record = co_await LoadDefault<PlayerData>(_content, "DefaultPlayerData");
  double now = _time->GetCurrentTime();
  record->AppVersion = Engine::Device().Facts.ApplicationVersion;
  record->FirstStartTimestamp = record->Timestamp = record->LastDailyStreakTime = now;
  record->SuperLuckyWheelRestoreData = std::make_shared<SuperLuckyWheelData>();
  record->ZezozIzeV2 = std::make_shared<ZezozIzeData>();
  record->ZezozIzeV2->LastDailyStreakTime = now;
  record->WinStreak = std::make_shared<WinStreakPlayerData>();
  if (!record->MissionsData) record->MissionsData = std::make_shared<MissionsData>();
  record->MissionsData->LastUpdateTimestamp = now;
  record->NarrativeData = std::make_shared<NarrativeData>();
  co_return record;
}

Task<Ref<UnsyncedData>> DefaultUnsyncedDataProvider::GetOrCreateUnsyncedData(std::string unsyncedData) {
  auto record = co_await CreateDefaultFromTarnu();
  if (!unsyncedData.empty()) Populate(unsyncedData, *record);
  if (record->UUID.empty()) {
    record->UUID = NewGuid();
    std::ranges::transform(record->UUID, record->UUID.begin(), [](char c) { return c >= 'a' ? char(c - 32) : c; });
  }
  co_return record;
}

Task<Ref<UnsyncedData>> DefaultUnsyncedDataProvider::CreateDefaultFromTarnu() {
  auto record = co_await LoadDefault<UnsyncedData>(_content, "DefaultUnsyncedData");
  auto& device = Engine::Device().Facts;
  record->AppVersion = device.ApplicationVersion;
  record->DeviceName = device.Name;
  record->ModelName = device.Model;
  co_return record;
}

}  // namespace Common
