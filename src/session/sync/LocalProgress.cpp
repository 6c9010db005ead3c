#include "session/sync/LocalProgress.h"

#include "base/Workers.h"
#include "common/player/queries/CropQueries.h"
#include "common/player/records/LeagueRecords.h"
#include "common/player/records/MiniGameRecords.h"
#include "common/player/repositories/PlayerRepository.h"
#include "net/stream/RecordedEventStream.h"
#include "session/sync/api/SyncFlags.h"

namespace Common::Sync {

static constexpr auto kDoubtKey = "PlayerDataInDoubt";

Task<> LocalProgress::Initialize() {
  if (_use.Store->FailureOf(PlayerRepository::Key)) _use.Store->Set(kDoubtKey, true);
  _isInDoubt = _use.Store->Get<bool>(kDoubtKey).value_or(false);
  return {};
}

void LocalProgress::EndDoubt() {
  if (!std::exchange(_isInDoubt, false)) return;
  _use.Player->Update(_use.Player->Get());
  _use.Save->RequestSave(true);
  // A file that can't be written now is read again by the next run, and is an old one then.
  if (!_use.Store->FailureOf(PlayerRepository::Key)) _use.Store->Remove(kDoubtKey);
}

PlayerMetaData LocalProgress::GetActualPlayerMetaData() const {
  auto& player = *_use.Player->Get();
  PlayerMetaData meta;
  meta.UUID = _use.Device->Get()->UUID;
  meta.Timestamp = player.Timestamp;
  meta.Credits = player.Credits;
  meta.Gems = player.Gems;
  meta.Level = GetLatestLevel(player, player).Index();
  meta.Glade = meta.Vip = 0;
  meta.League = player.ClubMember ? player.ClubMember->LeagueScore : 0;
  meta.GDPRVersionAccepted = player.GDPRVersionAccepted;
  meta.PurchaseCount = std::max<std::int64_t>(player.PurchasesCount, std::ssize(player.PurchaseDataV2));
  meta.DiceQuestCount = player.DiceQuestPlayerData ? player.DiceQuestPlayerData->DiceQuestCount : 0;
  return meta;
}

void LocalProgress::ModifyPlayerDataBeforeSend(PlayerData& record) const {
  if (!_use.Flags->IsActiveFeature(FeaturesID::RemovePurchaseV2Data)) return;
  record.PurchasesCount = std::max(record.PurchasesCount, int(record.PurchaseDataV2.size()));
  record.PurchaseDataV2.clear();
}

Task<std::string> LocalProgress::Encode() {
  auto record = _use.Player->Get();
  ModifyPlayerDataBeforeSend(*record);
  auto copy = DeepCopy(record);
  RecordedEventStream::RemoveEvents(*copy);  // they are this device's to send
  return RunOnWorker([copy = std::move(copy), encoder = Ref<IEncoder>(_use.Encoder)]() mutable {
    return encoder->Encode(ToJson(*std::exchange(copy, nullptr)));
  });
}

Task<Ref<PlayerData>> LocalProgress::Decode(std::string encoded) {
  auto text = co_await RunOnWorker([&] {
    auto json = _use.Encoder->Decode(encoded);
    // Read onto the defaults, an empty text would be a new player.
    if (ParseJson<std::map<std::string, JsonText>>(json).empty()) throw Error("The player data is empty.");
    return json;
  });
  co_return co_await _use.Defaults->GetOrCreatePlayerData(std::move(text));
}

void LocalProgress::Replace(Ref<PlayerData> record) {
  _use.Player->Update(std::move(record), UpdateReasonType::Remote);
  _use.Save->RequestSave(true);
  EndDoubt();
}

}  // namespace Common::Sync
