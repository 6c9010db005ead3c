#include "events/pass/MissionsPopupRelays.h"

#include "engine/device/Preferences.h"

namespace Features::Missions {

using namespace Common;

Task<> MissionsShowProgressHandler::Execute(CancellationToken token) const {
  if (_func) return _func(std::move(token));
  GetLogger<MissionsShowProgressHandler>()->Warning("[MissionsShowProgressHandler] there is no Tarquel to await");
  return {};
}

bool MissionsRecoveryHandler::IsRewardsCollectionInProgress() const {
  return _pass->IsMyTrailReady() &&
         (_missions->Get()->IsCollectionFlowInterrupted || Engine::Preferences::Current().GetInt(PreferenceKey()) == 1);
}

void MissionsRecoveryHandler::Mark(bool isUnderWay) {
  Update(*_missions, [&](MissionsData& missions) { missions.IsCollectionFlowInterrupted = isUnderWay; });
  auto& preferences = Engine::Preferences::Current();
  preferences.SetInt(PreferenceKey(), isUnderWay);
  preferences.TrySave();
}

Task<> MissionsAutoShowPopupController::OnInitialize(CancellationToken) {
  if (_use.Missions->HasCompletedMissions()) {
    Listen(_use.Ticker->TickElapsed, &MissionsAutoShowPopupController::OnTickElapsed);
  }
  return {};
}

void MissionsAutoShowPopupController::OnTickElapsed() {
  if (!_use.Missions->ShouldCollectUncollectedMissionsRewards()) return;
  _use.Analytics->SendCollectingUncollectedMissionsEvent();
  _use.Popup->RequestMissionsPopup(MissionsPopupRequestSource::AutoOpen);
}

Task<std::string> MissionsRewardFormatConverterFacade::GetFormattedReward(Ref<IReward> reward,
                                                                          CancellationToken token) {
  if (!_converter->IsRewardSupported(*reward)) co_return "";
  co_return co_await _converter->FormatReward(reward, token);
}

}  // namespace Features::Missions
