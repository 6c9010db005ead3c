#include "events/leagues/service/LeaguesServiceWrapperBase.h"

#include "events/leagues/LeagueTerms.h"
#include "events/leagues/service/LeagueRecords.h"
#include "events/leagues/service/MasterLeagueLevelProvider.h"
#include "session/sync/api/WaitForSync.h"

namespace Features::MasterLeagues {

using namespace Common::Contests;
using Common::SkuId;
using State = MasterLeaguesDataState;

LeaguesServiceWrapperBase::LeaguesServiceWrapperBase(Needs needs, ContestTag tag)
    : ContestFetch(needs.Fetches, {.Tag = tag, .RefreshesBonuses = true}), _use(std::move(needs)), _tag(tag) {}

void LeaguesServiceWrapperBase::Show(MasterLeaguesData data) {
  auto keep = Self(this);
  _currentLeagueData = std::make_shared<const MasterLeaguesData>(std::move(data));
  LeagueDataUpdated.SafeInvoke();
}

void LeaguesServiceWrapperBase::ShowWithoutLeague(State state, const std::string& name) {
  Show({.State = state, .Competitors = CreateComingSoonCompetitors(_tag, name)});
}

void LeaguesServiceWrapperBase::StartFetchLeagueData(bool isBonusRequired) {
  StopFetch();  // what it was about to show is out of date
  Show({.State = isBonusRequired ? State::Finished : State::Fetching});
  Fetch(isBonusRequired).Forget();
}

void LeaguesServiceWrapperBase::Forget(bool isWanted) {
  _currentBonus.reset();
  if (isWanted) return StartFetchLeagueData();
  if (_currentLeagueData) Show({.State = State::Undefined});
}

bool LeaguesServiceWrapperBase::IsMapFinished() const {
  return Common::IsLastLevelFinished(*_use.Progress.Player->Get(), *_use.Progress.Crops->Get());
}

void LeaguesServiceWrapperBase::ShowReward(const Common::Bonus& bonus, const std::optional<ContestBoard>& board) {
  // What the chest holds follows from the bonus: the player may have seen some of it, also in a game that has ended.
  Random chance(GetSeedOfRun(ExtractRunId(bonus) + std::to_string(bonus.Id)));
  _currentBonus = CreateLeagueBonus(_tag, bonus, chance);
  MasterLeaguesData data{.State = State::Reward, .Bonus = _currentBonus};
  if (board) {
    data.Competitors = CreateMasterLeaguesCompetitors(_use.Device->Get()->UserID, board->Players);
  } else {
    data.Error = MasterLeaguesErrorType::NewLeagueLoadingError;
  }
  Show(std::move(data));
}

Task<ContestFetch::Outcome> LeaguesServiceWrapperBase::ShowRun(std::optional<ContestRun> run, CancellationToken token) {
  auto name = co_await Common::GetTranslation(Common::Localization::MasterLeagues::ComingSoonName);
  token.ThrowIfCancelled();
  if (!run) {
    ShowWithoutLeague(IsMapFinished() ? State::Absent : State::BlockByLevel, name);
    co_return Outcome();
  }

  constexpr double kMilliseconds = 1000;
  double now = Now();
  _run = {run->RunId,
          {now + double(run->TimeToStartMs) / kMilliseconds, now + double(run->TimeToFinishMs) / kMilliseconds}};
  if (_run.TimeRange.StartTime > now) {
    Show({.State = State::Future, .Competitors = CreateComingSoonCompetitors(_tag, name), .Run = _run});
    co_return Outcome();
  }
  if (!run->Joined) {
    if (_isJoinRequired && _use.Sync->MayReplaceRecord()) {  // the farm that stays may have joined it, and won rounds
      // The map settles what takes longer, and this failure asks the player to close the window and open it again.
      if (!co_await Common::WaitForSync(_use.Sync, token)) co_return ContestFailure::Board;
      co_return co_await LoadAnew(token);
    }
    if (_isJoinRequired) OnJoining();
    if (!_isJoinRequired || !IsMapFinished()) {
      ShowWithoutLeague(_isJoinRequired ? State::BlockByLevel : State::Absent, name);
      co_return Outcome();
    }
    if (auto failure = co_await JoinRun(run->RunId, token)) co_return failure;
  }
  co_return co_await ReadBoard(*run, token);
}

bool LeaguesServiceWrapperBase::ShowBoard(const ContestRun&, const ContestBoard& board) {
  Show({.State = State::Active,
        .Competitors = CreateMasterLeaguesCompetitors(_use.Device->Get()->UserID, board.Players),
        .Run = _run,
        .Round = GetLeagueRound(*_use.Progress.Player->Get())});
  return true;
}

void LeaguesServiceWrapperBase::ShowFailure(ContestFailure failure) {
  using enum MasterLeaguesErrorType;
  auto error = failure == ContestFailure::Board   ? ReopenPopupError
               : failure == ContestFailure::Bonus ? CalculatingResultError
                                                  : ContactSupportError;
  Show({.State = State::Error, .Error = error});
}

bool LeaguesServiceWrapperBase::IsSettled() const {
  return _currentLeagueData->IsReward() || (_isJoinRequired && _currentLeagueData->State == State::Error);
}

bool LeaguesServiceWrapperBase::HasRunEnded() const {
  return _currentLeagueData->Run && Now() > _currentLeagueData->Run->TimeRange.EndTime;
}

/// The bonus service saves the player when it is told: what is granted and what is given up reach the disk together.
void LeaguesServiceWrapperBase::CollectBonus() {
  auto bonus = std::exchange(_currentBonus, std::nullopt);
  if (!bonus) return;
  StopFetch();  // it may have found the same bonus
  Grant(*bonus);
  _use.Bonuses->CollectBonus(bonus->BonusId);
}

void LeaguesServiceWrapperBase::GrantReward(const MasterLeaguesBonus& bonus, SkuId sku, bool useDefaultAnimation) {
  auto amount = bonus.GetRewardBySku(sku).WinRewardAmount;
  if (amount <= 0) return;
  _use.Finance->Process(std::make_shared<Common::RewardWithAmount>(Common::ToRewardSkuId(sku), amount),
                        Common::SkuChangeSource::MasterLeagueReward, useDefaultAnimation);
}

// ---- the two leagues

void MastersLeagueServiceWrapper::OnJoining() {
  Common::Update(*_use.Progress.Player, [](Common::IUnmappedPlayerDataPart& player) {
    auto& info = Ensure(player.LeagueInfo);
    info.Round = 0;
    info.FirstStartPerLeague = true;
  });
  _use.Save->RequestSave();
}

void MastersLeagueServiceWrapper::Grant(const MasterLeaguesBonus& bonus) {
  Common::Update(*_use.Progress.Player, [&](Common::IUnmappedPlayerDataPart& player) {
    Common::LeagueHistoryProperty entry;
    entry.LeagueUUID = bonus.RunId;
    entry.Rank = bonus.Rank;
    entry.Score = bonus.Score;
    entry.CollectTime = _use.Time->GetCurrentTime();
    player.LeagueHistory.push_back(std::move(entry));
  });
  for (auto sku : {SkuId::FreeUndo, SkuId::FreeRound, SkuId::FreePlus5, SkuId::FreeWild}) GrantReward(bonus, sku, true);
}

}  // namespace Features::MasterLeagues
