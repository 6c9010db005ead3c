/*
 * Runs the daily gift window from the checks before it opens to the payout. OnOpen refreshes the
 * record, takes a copy of it as _board and leaves early if nothing can be shown; the later steps
 * work on that copy. The first tap opens the crate and the second collects, with _isGiftShown
 * telling the back key which of them is due.
 */
#include "store/retention/goodies/DailyGoodiesState.h"

#include "common/flags/FeaturesID.h"
#include "common/rewards/Sku.h"
#include "engine/scene/Node.h"
#include "framework/states/StateMachineTools.h"

namespace Features::DailyGoodies {

Task<> DailyGoodiesState::OnOpen(CancellationToken token) {
  auto& goodies = *_use.Goodies;
  if (!goodies.AreConfigsValidated()) co_return GoToPreviousState();
  // A device's own clock may be wrong by days, and must not cost the player the streak.
  if (_use.Time->IsTimeSynchronizedWithServer()) {
    goodies.CheckClockManipulations();
    goodies.CheckMissedDays();
  }
  _board = goodies.GetDescriptionDataForCurrentDay();
  // With day 5 current and 4 rewards on record, today's gift is still to be drawn. The board is a
  // copy, so it has to be read again afterwards.
  if (_board.TotalRewardsCount < _board.CurrentRewardDay) {  // a record from the cloud may come without drawn gifts
    goodies.UpdateConfigs();
    _board = goodies.GetDescriptionDataForCurrentDay();
  }
  // Sent before the check below, so it also reports boards that are not shown.
  _use.Analytics->SendRetentionEvent(_boardId, _board, goodies.IsAvailableToCollectReward());
  if (!IsAvailableToBeShown()) co_return GoToPreviousState();

  _use.Streak->UpdateDailyStreakIfAvailable();
  auto week = co_await Assets().LoadAsync<Engine::Node>(WeekKey, token);
  co_await OpenWindow(PrefabKey, _use.Canvas->OwnerLink(), token);
  co_await View().Init(_board, week, _use.Formats);
  // Taps are connected only once the view is filled.
  OnTap(View().ContinueClicked(), &DailyGoodiesState::OpenCrate);
  OnTap(View().CollectClicked(), &DailyGoodiesState::Collect);
}

bool DailyGoodiesState::IsAvailableToBeShown() const {
  // While the flag is inactive, being offline does not matter; a synchronized time is required
  // either way.
  bool isFeatureAvailable =
      !_use.Flags->IsActiveFeature(Common::FeaturesID::ZezozIzeOnlineOnly) || _use.Online->IsOnline();
  return _use.Goodies->IsAvailableToCollectReward() && isFeatureAvailable && _use.Time->IsTimeSynchronizedWithServer();
}

Task<> DailyGoodiesState::OnShow(CancellationToken) {
  _isMusicLowered = true;
  _use.Audio->SetMusicVolumeAsync(Common::AudioManagerConstants::Percents20GroupVolume, {}).Forget();
  co_await View().Show();
  _use.Analytics->SendImpressionEvent(_boardId);
}

Task<> DailyGoodiesState::OpenCrate() {
  // The flag is set before the first wait, so a second tap during the animation does nothing.
  if (std::exchange(_isGiftShown, true)) co_return;
  _use.Goodies->KeepGifts(_board);
  co_await View().SwitchToRewardMode(GetCancellationToken());
  RestoreMusic();
}

Task<> DailyGoodiesState::Collect() {
  _use.Goodies->CollectDailyBonus(_board);  // first: a game that ends meanwhile would miss the day
  co_await View().TakeRewards(GetCancellationToken());
  _use.Particles
      ->AnimateParticles({_board.CurrentDailyBonus, Common::RewardSkuId::Credits, View().CoinsFlyOutTransform()},
                         _use.Canvas->OwnerLink())
      .Forget();
  _use.Analytics->SendBonusEvent(_boardId, _board.CurrentDailyBonus);
  co_await CompleteWhenHidden(GoBack());
}

Task<> DailyGoodiesState::OnStop(bool isForced) {
  // Covers a window that stops before its crate was opened; after OpenCrate has restored the
  // music, this does nothing.
  RestoreMusic();
  return WindowState::OnStop(isForced);
}

void DailyGoodiesState::RestoreMusic() {
  if (std::exchange(_isMusicLowered, false)) _use.Audio->SetDefaultMusicVolumeAsync({}).Forget();
}

}  // namespace Features::DailyGoodies
