#include "store/piggy/service/PiggyProgress.h"

namespace Features::Piggy {

Task<> PiggyProgressRepository::Initialize() {
  _data = std::make_shared<PiggyProgressData>(_store->Get<PiggyProgressData>(kKey).value_or(PiggyProgressData()));
  return {};
}

void PiggyProgressRepository::Update(Ref<PiggyProgressData> data, Common::RepositoryUpdateReason reason) {
  bool isReset = !data || reason.Type == Common::UpdateReasonType::ResetProgress;
  _data = isReset ? std::make_shared<PiggyProgressData>() : std::move(data);
  _store->Set(kKey, *_data);
  OnUpdated(reason);
}

void ModifyWithMessageData(PiggyProgressData& record, const PiggyMessageData& message) {
  if (record.AppearanceId != message.AppearanceId) {
    record.HasPlayerSeenFatPiggy = false;
    record.IsFirstImpression = true;
  }
  record.StartTimestamp = message.StartTimestamp;
  record.EndTimestamp = message.EndTimestamp;
  record.Balance = message.Balance;
  record.IsCapReached = message.IsCapReached;
  record.AppearanceId = message.AppearanceId;
}

void ModifyWithPiggyStatusResponse(PiggyProgressData& record, const PiggyStatusResponse& response) {
  ModifyWithMessageData(record, response);
  record.HadActivePiggy = response.HadActive;
  record.IsFreemiumReady =
      record.IsFreemiumUnanswered || (response.FreemiumStatus && response.FreemiumStatus->Available);
}

}  // namespace Features::Piggy
