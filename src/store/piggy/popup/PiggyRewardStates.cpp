#include "store/piggy/popup/PiggyRewardStates.h"

#include "common/localization/Localization.h"
#include "map/harvest/api/TurboHarvestView.h"
#include "presentation/localization/Terms.h"
#include "session/bonuses/api/Receipts.h"
#include "session/sync/api/WaitForSync.h"

namespace Features::Piggy {
using Common::RewardSkuId;

void PiggyMeterNeeds::Lift() const {
  Meter->SetTargetTransformAsParent(Canvas->BackgroundCanvasTransform());
  Meter->PlayFadeInAnimation();
}

void PiggyMeterNeeds::RestoreWith(ControllerBase& state) const {
  state.Resources().Attach([meter = Meter, counting = Counting] {
    meter->ResetParent();
    counting->Update(RewardSkuId::Credits, {});
  });
}

// ---- after a purchase

Task<> PiggyPopupRewardState::OnInitialize(CancellationToken) {
  _use.Credits.RestoreWith(*this);
  FadeBackgroundMusic(false);
  Subscriptions().Attach([this] { FadeBackgroundMusic(true); });
  return {};
}

void PiggyPopupRewardState::FadeBackgroundMusic(bool isActive) const {
  _use.Audio->FadeChannel(isActive, "MapMusicAudioChannel", {1, 1}, {}).Forget();
}

void PiggyPopupRewardState::UpdatePurchaseAnimationProgress(bool isStarted) const {
  Common::Update(*_use.Progress, [=](auto& record) { record.WasPurchaseAnimationStarted = isStarted; });
}

Task<StackInstruction> PiggyPopupRewardState::RunningForResult(CancellationToken token) {
  UpdatePurchaseAnimationProgress(true);
  try {
    co_await ShowRewards(token);
  } catch (const OperationCanceled&) {
    throw;
  } catch (const std::exception&) {  // the popup of a bought piggy must not come back
    Logger().Error("The bought piggy can't be shown", std::current_exception());
  }
  UpdatePurchaseAnimationProgress(false);
  co_return StateMachineTools::Exit();
}

Task<> PiggyPopupRewardState::ShowRewards(CancellationToken token) {
  Engine::Link<PiggyPurchaseRewardsView> extras;  // made now, and hidden: the meter is lifted above it
  if (_use.Data->NeedShowExtraRewards()) {
    extras = co_await OpenView<PiggyPurchaseRewardsView>(PiggyAssetKeys::PurchaseRewardsPopup,
                                                         _use.Credits.Canvas->BackgroundCanvasTransform(), token);
  }
  RunCreditsMeterAnimation(token).Forget();
  co_await _use.View->RunAfterPurchaseAnimation();
  token.ThrowIfCancelled();
  _use.FigureOnMap->Initialize(PiggyOnMapState::Slim, false);
  _use.Service->RequestUpdatePiggyStatus();
  if (extras) co_await CollectExtraRewards(extras, token);
}

Task<> PiggyPopupRewardState::RunCreditsMeterAnimation(CancellationToken token) {
  constexpr float kCreditsMeterShowDelay = 1.5f, kCreditsAnimationDelay = 4, kCreditsAnimationDuration = 5;
  co_await Delay(kCreditsMeterShowDelay, token);
  _use.Credits.Lift();
  co_await Delay(kCreditsAnimationDelay - kCreditsMeterShowDelay, token);
  _use.Credits.Counting->AddAmount(RewardSkuId::Credits, _use.Data->ProductData.SavingsCreditsAmount,
                                   {.PlayAudio = true, .Deceleration = kCreditsAnimationDuration});
}

Task<> PiggyPopupRewardState::CollectExtraRewards(Engine::Link<PiggyPurchaseRewardsView> view,
                                                  CancellationToken token) {
  auto& offer = _use.Data->ProductData;
  auto rewards = offer.ExtraRewardsToCollect();
  auto buttonText = co_await Common::GetTranslation(Common::Localization::CommonTerms::Common_Collect);
  view->Owner().SetActive(true);
  view->Initialize(buttonText, _use.Formats);
  co_await view->Show(rewards, token);
  co_await view->WaitForCollectButtonPressed(token);
  co_await view->TakeRewards(token);
  for (auto kind : {RewardSkuId::Credits, RewardSkuId::Gems}) {
    auto* place = view->RewardsView().GetParticlesStartPositionBySkuId(Common::ToSkuId(kind));
    _use.Credits.Particles->AnimateParticles({rewards, kind, place ? *place : view->Owner()}).Forget();
  }
  if (offer.Product->TurboHarvest > 0) AnimateTurboHarvestReward(view->Owner().WorldPosition());
  co_await view->Hide();
}

void PiggyPopupRewardState::AnimateTurboHarvestReward(Engine::vec3 from) const {
  if (!_use.HarvestArea->Button) return _use.HarvestTimer->SetHarvestReady();
  auto& turbo = _use.HarvestArea->Button->TurboHarvestView();
  turbo.PrepareIconForAnimation(from);
  turbo.AnimateIcon([timer = _use.HarvestTimer] { timer->SetHarvestReady(); }, 0).Forget();
}

// ---- the free credits

Task<StackInstruction> PiggyCollectFreemiumState::RunningForResult(CancellationToken token) {
  // The server gives them once: they must go into a record that stays, also when the popup has gone meanwhile.
  PiggyServiceResultPackage<PiggyFreemiumCollectResponse> collected;
  if (co_await Common::WaitForSync(_use.Sync, {})) collected = co_await _use.Service->CollectFreemium({});
  auto amount = collected.Response ? collected.Response->CreditAmount : 0;
  if (amount <= 0) {
    Logger().Warning("Piggy freemium request failed or freemium reward is zero");
    co_return GoBack();
  }
  // The call may have renewed the session. While the record is in doubt the credits stay on offer.
  if (!co_await Common::WaitForSync(_use.Sync, {})) co_return GoBack();
  bool isGranted = Grant(amount, token.IsCancelled());
  _use.Service->SettleFreemium();
  token.ThrowIfCancelled();
  if (!isGranted) co_return GoBack();

  _use.Credits.RestoreWith(*this);
  co_await WhenAll(TaskList(_use.View->RunFreemiumAnimation(), AnimateCredits(amount, token), RefreshStatus(token)));
  co_return GoBack();
}

bool PiggyCollectFreemiumState::Grant(std::int64_t amount, bool useDefaultAnimation) const {
  auto receipt = _use.Progress->Get()->FreemiumReceipt;
  if (HasReceipt(*_use.Player->Get(), receipt)) return false;
  Common::Update(*_use.Player, [&](auto& player) { Common::AddReceipt(player, receipt); });
  _use.Finance->Process(std::make_shared<Common::RewardWithAmount>(RewardSkuId::Credits, amount),
                        Common::SkuChangeSource::PiggyFreemium, useDefaultAnimation);
  _use.Saves->RequestSave(true);
  return true;
}

Task<> PiggyCollectFreemiumState::AnimateCredits(std::int64_t amount, CancellationToken token) {
  constexpr double kMeterHideExtraDelay = 0.5;
  _use.Credits.Lift();
  Common::TransactionAnimationSettings settings{.PlayAudio = true};
  if (auto targets = _use.Credits.Particles->GetParticleTarget(RewardSkuId::Credits); !targets.empty()) {
    settings.Wait = _use.View->Figure().SpawnFreemiumParticles(*targets.front());
    co_await Delay(settings.Deceleration, token);
  }
  _use.Credits.Counting->AddAmount(RewardSkuId::Credits, amount, settings);
  co_await _use.View->Figure().WaitUntilFreemiumParticlesFinished();
  co_await Delay(kMeterHideExtraDelay, token);
}

Task<> PiggyCollectFreemiumState::RefreshStatus(CancellationToken token) {
  co_await _use.Service->UpdatePiggyStatus(token);
  _use.Facade->ValidateCacheAfterCollectedFreemium();
}

}  // namespace Features::Piggy
