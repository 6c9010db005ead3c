#include "farm/season/states/FarmSeasonEndPopupState.h"

#include "farm/season/api/FarmAddressablesNames.h"
#include "farm/season/popups/SeasonalTemplates.h"
#include "framework/states/StateMirrorEvent.h"
#include "presentation/finance/GemsMeter.h"

namespace Features::Farm {

Task<> FarmSeasonEndPopupState::OnOpen(CancellationToken token) {
  namespace Names = FarmAddressablesNames;
  _exchange = co_await _use.Exchange->Fetch(token);
  if (!_exchange) co_return Complete(ExitFromPopup());

  _seasonEndRewards = _use.Prizes->Convert(_exchange->ExchangeRewards);
  auto key = co_await SeasonalOr(Assets(), "Reward", Names::GetSeasonEndPrefabName(_exchange->SeasonId),
                                 Names::SeasonEndFallbackPopupAssetName, token);
  co_await OpenWindow(key, _use.Canvas->BackgroundContainer().Parent(), token);
  View().RewardsView().SetRewardFormatConverter(_use.Formats);
  View().SetGemsMeterAmount(_exchange->Gems);
  OnTap(View().RewardsView().TakeRewardsButtonClicked, &FarmSeasonEndPopupState::OnClose);
  if (!_use.Farm->AreGemsAvailable()) BubbleEvent(StateMirrorEvent(*this, Common::HideGemsMeterEvent()));
}

Task<> FarmSeasonEndPopupState::OnClose() {
  if (_areRewardsShown) return Collect(GetCancellationToken());
  _use.Analytics->SendEventEndRewardPopupImpression(_exchange->Gems);
  if (!_seasonEndRewards.empty()) return GemsExchangeFlow(GetCancellationToken());
  _use.Exchange->Grant(*_exchange);
  return CompleteWhenHidden(ExitFromPopup());
}

Task<> FarmSeasonEndPopupState::GemsExchangeFlow(CancellationToken token) {
  co_await View().ShowGift(token);
  AnimateGemsParticles(token).Forget();
  co_await View().ShowReward(_seasonEndRewards, token);
  _areRewardsShown = true;
}

Task<> FarmSeasonEndPopupState::AnimateGemsParticles(CancellationToken token) {
  auto gems =
      co_await OpenView<Common::GemsMeterParticles>("GemsParticlesEffectDefault", View().GemsMeterPosition, token);
  gems->SpawnParticlesToTarget(*View().BoxPosition);
}

Task<> FarmSeasonEndPopupState::Collect(CancellationToken token) {
  if (!co_await _use.Prizes->WaitForSync(token)) co_return co_await CompleteWhenHidden(ExitFromPopup());
  _use.Exchange->Grant(*_exchange);
  co_await View().TakeRewards(token);
  _use.Particles->AnimateParticles({_seasonEndRewards, Common::RewardSkuId::Credits, View().CreditsPosition}).Forget();
  co_await CompleteWhenHidden(ExitFromPopup());
}

StackInstruction FarmSeasonEndPopupState::ExitFromPopup() {
  auto season = _use.Stored->Get();
  auto status = _use.Farm->FarmStatus();
  bool isOver = _exchange || !season || season->SeasonState != Common::SeasonState::Participated ||
                status == FarmStatus::Ended || status == FarmStatus::Exchange;
  if (!isOver || _use.Root->Current() != "Farm") return GoBack();
  return StateMachineTools::Exit(_use.Map).WithPayload(std::make_shared<Common::RootMapStatePayload>());
}

}  // namespace Features::Farm
