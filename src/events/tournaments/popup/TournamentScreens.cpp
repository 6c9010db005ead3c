#include "events/tournaments/popup/TournamentScreens.h"

#include "common/localization/Localization.h"
#include "events/contests/api/CompetitorNames.h"
#include "events/tournaments/api/TournamentTerms.h"
#include "events/tournaments/service/TournamentAssetsHandler.h"

namespace Features::Tournaments {

using namespace Common;
namespace Keys = TournamentAddressablesNames;
namespace Terms = Localization::Tournament;
using enum TournamentDataState;

// ---- loading

Task<> TournamentLoadingInnerState::OnInitialize(CancellationToken token) {
  _loader = Children().Create(_loaderFactory);
  return _loader->Initialize(LoaderType::LoadingTournament(), std::move(token));
}

Task<> TournamentLoadingInnerState::OnStop(bool isForced) {
  if (_loader->CurrentState() == ControllerState::Initialized) co_await _loader->Execute();  // hides it
  co_await State::OnStop(isForced);
}

// ---- below the threshold

Task<> TournamentThresholdInnerState::OnOpen(CancellationToken token) {
  co_await OpenWindow(Keys::ThresholdPopupStateName, Payload().Parent, token);
  _playerName = Contests::ToDisplayedName(co_await GetPlayerContestName(_use.Profile->CurrentProfile()));
  token.ThrowIfCancelled();
  OnTournamentDataUpdated();
  Listen(_use.Service->TournamentDataUpdated, &TournamentThresholdInnerState::OnTournamentDataUpdated);
  OnTap(View().OkClicked, &TournamentThresholdInnerState::OnClose);
}

Task<> TournamentThresholdInnerState::OnShow(CancellationToken token) {
  _use.Analytics->SendThresholdPopupImpressionEvent();
  return TournamentInnerState::OnShow(std::move(token));
}

void TournamentThresholdInnerState::OnTournamentDataUpdated() {
  auto data = _use.Service->CurrentTournamentData();
  if (!data || data->State != Threshold) return;
  bool isTooLate = _use.Service->IsJoinTimeReached();
  View().SetIsJoinTimerReachedState(isTooLate);
  if (isTooLate) return;
  View().UpdateThresholdLimitText(data->TournamentRun->ScoreThreshold);
  View().PlayerRow().UpdatePlayerNameText(_playerName);
  View().PlayerRow().UpdatePlayerEnergyText(data->SelfCompetitor()->Score);
  if (std::exchange(_isTimerRunning, true)) return;
  Children().Run(_use.Timer, View().Timer(), {.Token = GetCancellationToken()}).Forget();
}

// ---- offline

Task<> TournamentOfflineInnerState::OnOpen(CancellationToken token) {
  co_await OpenWindow(Keys::OfflineStateKey, Payload().Parent, token);
  _playerName = Contests::ToDisplayedName(co_await GetPlayerContestName(_profile->CurrentProfile()));
  token.ThrowIfCancelled();
  OnTournamentDataUpdated();
  Listen(_service->TournamentDataUpdated, &TournamentOfflineInnerState::OnTournamentDataUpdated);
  OnTap(View().OkClicked, &TournamentOfflineInnerState::OnClose);
}

void TournamentOfflineInnerState::OnTournamentDataUpdated() {
  auto data = _service->CurrentTournamentData();
  if (!data || data->State != Offline) return;
  auto* player = data->SelfCompetitor();
  bool isPassed = _service->IsThresholdPassed() && player;
  View().SetIsThresholdPassedState(isPassed);
  if (!isPassed) return;
  auto name = Contests::ExtractCompetitorProfileName(*player, _profile->CurrentProfile(), true);
  View().PlayerRow().UpdatePlayerNameText(name.empty() ? _playerName : Contests::ToDisplayedName(name));
  View().PlayerRow().UpdatePlayerEnergyText(player->Score);
}

// ---- errors

Task<> TournamentErrorInnerState::OnOpen(CancellationToken token) {
  auto data = _service->CurrentTournamentData();
  bool isCalculating = data && data->ErrorType == TournamentErrorType::CalculatingResultError;
  co_await OpenWindow(Keys::ErrorStateKey, Payload().Parent, token);
  View().SetOopsActive(!isCalculating);
  auto text = co_await GetTranslation(isCalculating ? Terms::ErrorOkButton : Terms::ErrorCloseButton);
  View().SetButtonText(text);
  OnTap(View().OkClicked, &TournamentErrorInnerState::OnClose);
}

// ---- lost

Task<> TournamentLoseInnerState::OnOpen(CancellationToken token) {
  auto data = _service->CurrentTournamentData();
  std::int64_t rank = data ? data->FinalRank : 0;
  co_await OpenWindow(Keys::LosePopupKey, Payload().Parent, token);
  View().SetRankText(rank);
  auto text = co_await GetTranslation(Terms::LosePopupCongratsText, {std::to_string(rank)});
  token.ThrowIfCancelled();
  View().SetCongratsText(text);
  OnTap(View().OkButtonClicked, [this] { BubbleEvent(StateMirrorEvent(*this, TournamentEndedEvent(false))); });
}

Task<> TournamentLoseInnerState::OnShow(CancellationToken token) {
  _analytics->SendImpressionFinalPopupEvent();
  return TournamentInnerState::OnShow(std::move(token));
}

// ---- won

Task<> TournamentRewardInnerState::OnOpen(CancellationToken token) {
  auto data = _use.Service->CurrentTournamentData();
  if (!data || !data->TournamentBonus) throw InvalidOperation("There is no prize to collect.");
  _competitorBonus = *data->TournamentBonus;
  _rewards = GetRewards(GetRewardListData(_competitorBonus.TournamentCompetitorReward.Rewards),
                        _use.LevelCost->GetLastLevelCostInCredits());
  co_await OpenWindow(Keys::RewardsPopupKey, Payload().Parent, token);
  View().SetPlace(_competitorBonus.Rank);
  View().RewardsView().SetRewardFormatConverter(_use.Formats);
  OnTap(View().RewardsView().TakeRewardsButtonClicked, &TournamentRewardInnerState::OnCollect);
}

Task<> TournamentRewardInnerState::OnShow(CancellationToken token) {
  if (_competitorBonus.BonusId == 0) co_return End();  // it was taken already
  _use.Analytics->SendImpressionFinalPopupEvent();
  View().RewardsView().Show(_rewards, token).Forget();
  co_await TournamentInnerState::OnShow(token);
}

/// Granted, collected and saved at once, so that the prize can't be lost, nor paid twice.
Task<> TournamentRewardInnerState::OnCollect() {
  for (auto& reward : _rewards) _use.Finance->Process(reward, SkuChangeSource::TournamentCompleted, false);
  _use.Service->OnBonusCollected();
  _use.Bonuses->CollectBonus(_competitorBonus.BonusId);
  auto& won = _competitorBonus.TournamentCompetitorReward.Rewards;
  _use.Analytics->SendTournamentBonusCollectedEvent(GetRewardListData(won));

  co_await View().RewardsView().TakeRewards(GetCancellationToken());
  auto* coins = View().RewardsView().GetParticlesStartPositionBySkuId(SkuId::Credits);
  _use.Particles
      ->AnimateParticles({_rewards, RewardSkuId::Credits, coins ? *coins : View().Owner()}, _use.Canvas->OwnerLink())
      .Forget();
  End();
}

void TournamentRewardInnerState::End() { BubbleEvent(StateMirrorEvent(*this, TournamentEndedEvent(false))); }

}  // namespace Features::Tournaments
