/*
 * Fills the player's inventory window and turns its taps into moves to other states. OnOpen opens
 * the window, waits for the ranks and the progress, then sets the boosters and power-ups and
 * starts the picture on its own. The shop and the portrait are connected last. A tap that leads on
 * completes this state and hands the canvas's owner to the next one.
 */
#include "map/level-start/inventory/PlayerInventoryStateImplementation.h"

#include "framework/states/ICoreState.h"

namespace Features::PlayerInventory {

using namespace Common;

Task<> PlayerInventoryStateImplementation::OnOpen(CancellationToken token) {
  co_await OpenWindow(PlayerInventoryView::TemplateKey, _use.Canvas->Owner(), token);
  co_await ShowProgress(token);
  View().SetBoosters(*_use.Wallet->Get());
  ShowPowerUps();
  if (_use.Picture) ShowPicture(token).Forget();  // a download doesn't hold the window up
  OnTap(View().ShopClicked, &PlayerInventoryStateImplementation::OnShopClicked);
  OnTap(View().ProfilePictureClicked, &PlayerInventoryStateImplementation::OnProfilePictureClicked);
}

Task<> PlayerInventoryStateImplementation::ShowProgress(CancellationToken token) {
  auto ranks = co_await Assets().LoadAsync<RanksInfoData>("DefaultRankInfo", token);
  auto vipRanks = co_await Assets().LoadAsync<VipRanksInfoData>("DefaultVipRankInfo", token);
  auto crops = _use.Progress.Crops->Get();
  auto wallet = _use.Wallet->Get();

  // All the figures come from the player's records; the two loaded assets only turn them into
  // ranks.
  int level = _use.Progress.LatestLevel().Number(), stars = int(GetNumberOfLevelStars(*crops));
  auto rank = co_await GetPlayerRankLocalizedName(ranks, level, stars);
  co_await View().SetPlayerGeneralInfo(wallet->Credits, level, stars, rank, int(crops->CropsPlayed.size()));

  auto glade = GetPlayerGoldenGladeLevelsInfo(*crops);
  co_await View().SetPlayerGoldenGladeInfo(glade.Won, glade.Stars);

  auto vip = GetPlayerVipLevelsInfo(*_use.Progress.Player->Get());
  auto [vipRank, vipRankText] = co_await GetPlayerVipRankFullInfo(wallet, vipRanks);
  co_await View().SetPlayerVipInfo(vip.Levels, vip.Stars, vipRank, vipRankText);
}

Task<> PlayerInventoryStateImplementation::ShowPicture(CancellationToken token) {
  // Listening starts before the image is asked for, so an update during the download isn't missed.
  Listen(_use.Picture->PictureUpdated, [this](Ref<Engine::Texture> picture) { View().SetFacebookPicture(picture); });
  auto picture = co_await _use.Picture->GetImage(GetCancellationToken(token));
  View().SetFacebookPicture(picture);
}

void PlayerInventoryStateImplementation::ShowPowerUps() {
  auto latest = _use.Progress.LatestLevel();
  // The opening level of RemoveCardsAtStart decides for the whole panel. A power-up that opened
  // earlier would still wait for it.
  bool areAvailable =
      _use.PowerUps->IsEnabledPowerUpsFeature() && latest >= GetOpeningLevel(PowerUpsType::RemoveCardsAtStart);
  View().SetPowerUpPanelShown(areAvailable);
  for (auto& entry : View().PowerUpViews()) {
    auto type = entry->PowerUpType;
    // An entry that is skipped stays locked and gets no tap handler.
    if (!areAvailable || latest < GetOpeningLevel(type)) continue;
    entry->SetPowerUpAmountView(GetPowerUpAmount(*_use.Wallet->Get(), type));
    OnTap(entry->PowerUpClickEvent, &PlayerInventoryStateImplementation::OnPowerUpPurchaseClicked);
  }
}

void PlayerInventoryStateImplementation::OnProfilePictureClicked() {
  // The portrait leads to the login only if both Facebook parts are present and nobody is logged
  // in yet.
  if (!_use.Facebook || !_use.Connect || _use.Facebook->IsLoggedIn()) return;
  Complete(GoTo(*_use.Connect)
               .IgnoreInHistory()
               .WithPayload({_use.Canvas->Owner(), _use.Device->Get()->IsFirstFacebookConnection}));
}

void PlayerInventoryStateImplementation::OnShopClicked() {
  // The store is told to go back to ICoreState, not to this window.
  Complete(GoTo(_use.Store)
               .WithPayload({PurchaseSourceType::PROFILE_SHOP_BUTTON_ON_PROGRESSION_MAP, _use.Canvas->Owner(),
                             GoBackTo<ICoreState>()}));
}

void PlayerInventoryStateImplementation::OnPowerUpPurchaseClicked(PowerUpsType type) {
  Complete(GoTo(_use.Purchase)
               .WithPayload({_use.Canvas->Owner(), PowerUps::PowerUpPurchaseOrigin::PROFILE_POPUP,
                             GameMapType::MAP_PROGRESSION, type}));
}

}  // namespace Features::PlayerInventory
