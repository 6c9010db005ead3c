/*
 * Drives the statistics on the finish window: builds the view, counts credits, gems and deco
 * currency on the meters, and jumps to the final sums when the player goes on early. OnInitialize
 * prepares the view and the spin machine; Running then awaits AnimateCurrency, which starts the
 * spin machine alongside the gem count. TrySetStatsImmediately, called through EndBehaviour,
 * cancels _counting, whose token the counting is linked to, before it sets the sums.
 */
#include "playfield/finish/presentation/FinishLevelStatsFarmViewController.h"

#include <fmt/format.h>

#include "engine/ui/Canvas.h"
#include "playfield/presentation/PlayPart.h"
#include "playfield/views/finish/FarmStatsViews.h"
#include "playfield/views/finish/WinWindow.h"

namespace Features::Playfield::Finish {

using Common::RewardSkuId;

Task<> FinishLevelStatsFarmViewController::OnInitialize(FinishLevelStatsArgs args, CancellationToken token) {
  Resources().Attach(_use.Assets);
  _finish = std::move(args.Finish);
  auto stats =
      co_await _use.Assets->LoadAsync<Views::FinishLevel::FinishLevelStatsFarmView>("FinishLevelStatsViewFarm", token);
  _statsView = stats.MakeUnder(args.Window->StatsViewContainer());
  _statsView->Initialize(_finish.FinishLevelStats);
  args.Window->SetFinishStatsView(*_statsView);
  _statsView->SetUpWonTextVisibility(_finish.IsWon);
  auto cost = _use.Costs->CurrentValue();
  _statsView->SetupModeProgress(_finish.IsWon && cost->IsModeActive ? std::optional(cost->Mode) : std::nullopt);
  if (IsSpinMachineEnabled()) co_await InitializeSpinMachine(token);

  // Set once _statsView exists, as the function uses it. It captures this, so the cleanup below
  // clears it, holding its own reference to the behaviour.
  _use.EndBehaviour->FinishBehaviourFunc = [this] { return TrySetStatsImmediately(); };
  Resources().Attach([behaviour = _use.EndBehaviour] { behaviour->FinishBehaviourFunc = nullptr; });
}

Task<> FinishLevelStatsFarmViewController::InitializeSpinMachine(CancellationToken token) {
  _decoCurrencySound =
      co_await _use.Assets->LoadAsync<Common::AudioConfig>("SFX_Unique_green_leaves_fly_AudioConfig", token);
  int collection = _use.Spinner->CollectionId();
  Engine::Sprite icon;
  try {
    icon = co_await _use.Assets->LoadAsync<Engine::Sprite>(_use.Spinner->GetCurrencyIconKey(collection), token);
  } catch (const std::exception&) {
    // A cancelled load is thrown on and not logged as a failure. After a real failure the spin
    // machine stays uninitialised, and the currency is counted without it.
    token.ThrowIfCancelled();
    co_return Logger().Error(fmt::format("Failed to load DecoCurrency icon for collection {}", collection));
  }
  auto mode = _use.Costs->CurrentValue()->Mode;
  auto rewards = _use.Spinner->GetRewards(mode);
  int collected = _finish.FinishLevelStats.CollectedDecoCurrency;
  // The machine is set up only for an amount among its rewards. With rewards 5, 10 and 50, a
  // collected 7 gives no machine and 50 is a big win. Empty rewards also leave here, before max,
  // which needs at least one element.
  if (!std::ranges::count(rewards, collected)) co_return;
  _isDecoSpinMachineBigWin = collected == std::ranges::max(rewards);
  _statsView->SetUpSpinMachine(rewards, icon, mode);
  _isSpinMachineInitialized = true;
}

Task<> FinishLevelStatsFarmViewController::Running(CancellationToken token) {
  try {
    co_await AnimateCurrency(GetLinkedToken(GetCancellationToken(token), _counting.Token()));
  } catch (const OperationCanceled&) {  // the player has gone on, which is no news for the log
  }
}

Task<> FinishLevelStatsFarmViewController::AnimateCurrency(CancellationToken token) {
  auto timing = _statsView->AnimationConfigBase();
  auto& earned = _finish.FinishLevelStats;
  co_await Delay(timing.CountdownDelay, token);
  _use.Meters->AddAmount(RewardSkuId::Credits, earned.LevelCleared + earned.ChallengeCompleted, {});
  co_await _statsView->AnimateCredits();
  // AnimateCredits takes no token, so a cancel during it is noticed here, before anything more is
  // shown or added.
  token.ThrowIfCancelled();
  if (earned.DoubleCreditsReward >= 1) {
    _statsView->ShowDoubleCreditsView();
    co_await Delay(timing.DoubleCreditsAnimationDuration, token);
    _use.Meters->AddAmount(RewardSkuId::Credits, earned.DoubleCreditsReward, {});
    co_await _statsView->AnimateDoubleCredits();
  }
  _use.Meters->Update(RewardSkuId::Credits, {});
  if (IsSpinMachineEnabled()) AnimateSpinMachine(token).Forget();

  co_await Delay(timing.CountdownDelay, token);
  _use.Meters->AddAmount(RewardSkuId::Gems, earned.GemsSum(), {});
  co_await _statsView->AnimateGems();
  token.ThrowIfCancelled();
  auto& gems = *_statsView->CollectedGems().Parent();  // with their picture
  _use.Lessons->PointAt(gems, Engine::Canvas::Around(gems)->ViewCamera());
  // PlayPart logs a failed lesson and lets the counting go on; a cancelled token still ends it.
  co_await PlayPart(_use.Lesson->TryExecute(token), token);
  if (earned.CollectedGemsPromotion >= 1) {
    float pause = _statsView->AnimationFarmConfig().GemsPromotionAnimationDuration;
    _statsView->TryShowGemsPromotion(true);
    co_await Delay(pause, token);
    _use.Meters->AddAmount(RewardSkuId::Gems, earned.CollectedGemsPromotion, {});
    co_await _statsView->AnimateGemsPromotion();
    co_await Delay(pause, token);
  }
  // From here on TrySetStatsImmediately leaves credits and gems alone and returns without its
  // pause.
  _isMainAnimationEnded = true;
  _statsView->StopWonParticles();
  if (_finish.IsWon) _statsView->PlayCheerAfterIncrementAudio();
}

Task<> FinishLevelStatsFarmViewController::AnimateSpinMachine(CancellationToken token) {
  token.ThrowIfCancelled();
  Common::TransactionAnimationSettings settings;
  if (_isSpinMachineInitialized) {
    co_await _statsView->AnimateSpinMachine(_isDecoSpinMachineBigWin, token);
    if (auto targets = _use.Particles->GetParticleTarget(RewardSkuId::DecoCurrency); !targets.empty()) {
      _use.Audio->PlayAudio(_decoCurrencySound, token).Forget();
      settings = {.Wait = _statsView->SpawnSpinMachineParticlesWithCancel(*targets.front()), .PlayAudio = true};
    }
  }
  // Also reached without a machine or a particle target; the amount is then added with default
  // settings.
  _use.Meters->AddAmount(RewardSkuId::DecoCurrency, _finish.FinishLevelStats.CollectedDecoCurrency, settings);
}

Task<> FinishLevelStatsFarmViewController::TrySetStatsImmediately() {
  // A second call finds _counting cancelled and does nothing, so the jump happens once.
  if (_counting.IsCancelled()) co_return;
  const Common::TransactionAnimationSettings atOnce{.Deceleration = 0};
  // Cancelled before the sums are set, or AnimateCurrency could go on to add amounts after them.
  _counting.Cancel();
  if (_isSpinMachineInitialized) _statsView->FinishSpinMachineAnimationImmediately();
  if (IsSpinMachineEnabled()) _use.Meters->Update(RewardSkuId::DecoCurrency, atOnce);
  if (_isMainAnimationEnded) co_return;
  _statsView->StatsCancellationTokenSource().Cancel();  // a count that runs would write over the sums
  _statsView->SetStatsImmediately();
  _use.Meters->Update(RewardSkuId::Gems, atOnce);
  _use.Meters->Update(RewardSkuId::Credits, atOnce);
  // Waits on the controller's own token, since _counting is already cancelled and would end the
  // pause at once.
  co_await Delay(_statsView->AnimationFarmConfig().ShowStatsImmediatelyAnimationMillisecDuration / 1000,
                 GetCancellationToken());
}

}  // namespace Features::Playfield::Finish
