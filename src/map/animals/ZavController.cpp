#include "map/animals/ZavController.h"

#include "common/analytics/EventExtensions.h"
#include "common/analytics/EventFields.h"
#include "common/player/queries/CropQueries.h"
#include "common/rewards/Sku.h"
#include "common/rewards/SkuChange.h"

namespace Features::AnimalsOnMap {

using namespace ZavMapConfig;

Task<> ZavController::OnInitialize(Engine::Link<Engine::Node> spot, CancellationToken token) {
  _zavMapView = co_await OpenView<ZavMapView>("ZavOnTheMap", spot, token);
  _zavMapView->Initialize();
  _coinsStart = _use.Canvas->Owner().Add("ZavCoinsStart");
  Resources().AttachGameObject(*_coinsStart);
  Listen(_zavMapView->ZavClicked, &ZavController::OnZavClicked);
}

void ZavController::OnZavClicked() {
  double rested = _use.Time->GetCurrentTime() - _use.Player->Get()->ZavLockTimestamp;
  bool canCollect = rested > ZavLockDuration || rested < 0;  // the clock was set back
  if (_zavMapView->BarkOrSleep(!canCollect) && canCollect) RewardFromZav();
}

void ZavController::RewardFromZav() {
  Ref<Common::IReward> reward =
      std::make_shared<Common::RewardWithAmount>(Common::RewardSkuId::Credits, ZavCollectAmount);
  if (!_use.Finance->Process(reward, Common::SkuChangeSource::ZezozIze, false)) return;

  auto count = [this](auto& player) {
    player.ZavCoinsSinceLastLock += ZavCollectAmount;
    player.ZavTotalCoinsCollected += ZavCollectAmount;
    SendZavBonusEvent(++player.ZavCollectedCounter, player.ZavTotalCoinsCollected);
    bool isTired = player.ZavCoinsSinceLastLock >= ZavCollectMax;
    player.ZavLockTimestamp = isTired ? _use.Time->GetCurrentTime() : 0;
    if (isTired) player.ZavCoinsSinceLastLock = player.ZavCollectedCounter = 0;
  };
  Update(*_use.Player, count, {Common::UpdateReasonType::Common, Common::SyncBehaviourType::SyncImmediately});
  FlyCoins(reward);
}

void ZavController::SendZavBonusEvent(std::int64_t count, std::int64_t total) const {
  _use.Analytics->SendAuthorized(
      Common::AddBonusDataEvent(_use.Events->Create("bonus"), _use.Online->IsOnline(),
                                Common::BonusEventFields::BonusTypeZav)
          .With(Common::PlayerDataEventFields::Level, GetLatestLevel(*_use.Crops->Get(), *_use.Player->Get()).Number())
          .With(Common::BonusEventFields::Count, count)
          .With(Common::BonusEventFields::CreditsGained, ZavCollectAmount)
          .With(Common::BonusEventFields::ZavTotalCredits, total));
}

void ZavController::FlyCoins(Ref<Common::IReward> reward) const {
  constexpr Engine::vec2 kHead(0, 110);
  auto& sight = _use.Field->Sight();
  auto share = (Engine::vec2(_zavMapView->Owner().WorldPosition()) + kHead - sight.Min) / sight.Size();
  _coinsStart->SetAnchors(share, share);
  _use.Particles->AnimateParticles({{std::move(reward)}, Common::RewardSkuId::Credits, _coinsStart}).Forget();
}

}  // namespace Features::AnimalsOnMap
