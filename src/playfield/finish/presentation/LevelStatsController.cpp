/*
 * Shows the result of a level in its end window and counts the earned credits up in step with the
 * credits meter. The outer controller creates one of two variants when it is initialized, hands it
 * the arguments and later lets it run. The classic variant loads and fills its view first and
 * animates only in Running, so it has to be initialized before it runs: the animation reads the
 * view and the finish data stored then.
 */
#include "playfield/finish/presentation/LevelStatsController.h"

#include "playfield/finish/presentation/FinishLevelStatsFarmViewController.h"
#include "playfield/views/finish/LevelStatsViews.h"
#include "playfield/views/finish/WinWindow.h"

namespace Features::Playfield::Finish {
using Common::GameLevelType;
using Common::RewardSkuId;

const char* GetFinishLevelWithWinPrefabKey(GameLevelType level) {
  return level == GameLevelType::MastersLeague ? "FinishLevelWithWinPopup_MasterLeagues" : "FinishLevelWithWinPopup";
}
const char* GetFinishLevelWithLosePrefabKey(GameLevelType level) {
  return level == GameLevelType::MastersLeague ? "FinishLevelWithLoosePopup_MasterLeagues"
                                               : "FinishLevelWithLoosePopup";
}

Task<> FinishLevelStatsClassicViewController::OnInitialize(FinishLevelStatsArgs args, CancellationToken token) {
  Resources().Attach(_assets);
  _finish = std::move(args.Finish);
  auto stats = co_await _assets->LoadAsync<Views::FinishLevel::FinishLevelStatsView>("FinishLevelStatsView", token);
  _statsView = stats.MakeUnder(args.Window->StatsViewContainer());
  _statsView->Initialize(_finish.FinishLevelStats);
  _statsView->SetWon(_finish.IsWon);
  args.Window->SetFinishStatsView(*_statsView);
}

Task<> FinishLevelStatsClassicViewController::Running(CancellationToken token) {
  try {
    co_await AnimateCurrency(token);
  } catch (const OperationCanceled&) {  // the player has gone on, which is no news for the log
  }
}

// Each part raises the meter first and then waits for the animation of the view before the next
// part starts. With 500 for the level, 0 for the challenge and 500 for doubling, the meter gets
// 500, the challenge is skipped, and after the doubling delay the meter gets 500 more. A cancelled
// Delay leaves by exception, past the updates at the end.
Task<> FinishLevelStatsClassicViewController::AnimateCurrency(CancellationToken token) {
  auto& timing = _statsView->AnimationConfigBase();
  auto& earned = _finish.FinishLevelStats;
  co_await Delay(timing.CountdownDelay, token);
  _meters->AddAmount(RewardSkuId::Credits, earned.LevelCleared, {});
  co_await _statsView->AnimateLevelClearedStats();
  if (earned.ChallengeCompleted >= 1) {
    _meters->AddAmount(RewardSkuId::Credits, earned.ChallengeCompleted, {});
    co_await _statsView->AnimateChallengeStats();
  }
  if (earned.DoubleCreditsReward >= 1) {
    _statsView->ShowDoubleCreditsView();
    co_await Delay(timing.DoubleCreditsAnimationDuration, token);
    _meters->AddAmount(RewardSkuId::Credits, earned.DoubleCreditsReward, {});
    co_await _statsView->AnimateDoubleCredits();
  }
  _meters->Update(RewardSkuId::Credits, {});  // nothing counts the stack of a board cleared without its challenge
  _meters->Update(RewardSkuId::DecoCurrency, {});
  if (_finish.IsWon) _statsView->PlayCheerAfterIncrementAudio();
}

Task<> FinishLevelStatsViewController::OnInitialize(FinishLevelStatsArgs args, CancellationToken token) {
  if (_deal->HasLootCard) {
    _variant = Children().Create(_farm);
  } else {
    _variant = Children().Create(_classic);
  }
  return _variant->Initialize(std::move(args), std::move(token));
}

}  // namespace Features::Playfield::Finish
