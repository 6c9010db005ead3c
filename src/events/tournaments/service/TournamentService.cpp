#include "events/tournaments/service/TournamentService.h"

#include "base/Log.h"
#include "engine/device/Preferences.h"

namespace Features::Tournaments {

using namespace Common;
using namespace Common::Contests;
using Playfield::Data::Cards::CardFaceType;
using enum TournamentDataState;

static constexpr double kFetchDelay = 300, kExceptionalFetchDelay = 10;

/// Names the run that was joined before the present one, until its end was seen: the player's record has room for one.
static constexpr auto kFormerRunKey = "TournamentFormerRunId";

static void KeepFormerRun(const std::string& runId) {
  auto& preferences = Engine::Preferences::Current();
  if (preferences.Get(kFormerRunKey).value_or("") == runId) return;
  preferences.Set(kFormerRunKey, runId);
  preferences.TrySave();
}

// The player's record always has them afterwards.

static TournamentProperties& PropertiesOf(IUnmappedPlayerDataPart& player) {
  auto& properties = player.TournamentProperties;
  if (!properties) properties = std::make_shared<TournamentProperties>();
  return *properties;
}

/// Names the run that the player has joined, until its end was seen; with its result once that is a loss.
static TournamentResultProperties& ResultOf(IUnmappedPlayerDataPart& player) {
  auto& result = player.TournamentResultProperties;
  if (!result) result = std::make_shared<TournamentResultProperties>();
  return *result;
}

TournamentServiceWrapper::TournamentServiceWrapper(ServiceNeeds needs)
    : ContestFetch(needs.Fetches, {.Tag = ContestTag::Tournament}), _use(std::move(needs)) {
  _pushes = _use.Pushes->RunCompleted.Subscribe(
      [this](const RunCompletedPayload& payload) { OnRunCompleted(payload).Forget(); });
}

// ---- what is known

bool TournamentServiceWrapper::IsIn(TournamentDataState state) const {
  return _currentTournamentData && _currentTournamentData->State == state;
}

bool TournamentServiceWrapper::IsActive() const { return _currentTournamentData && !IsIn(Absent); }

bool TournamentServiceWrapper::IsThresholdPassed() const {
  return _currentTournamentData && _currentTournamentData->TournamentRun &&
         _currentTournamentData->TournamentRun->IsThresholdPassed();
}

double TournamentServiceWrapper::GetSecondsTillFinish() const {
  if (!IsActive() || _currentTournamentData->IsFinal()) return 0;
  double now = _use.Time->GetCurrentTime();
  if (_recentTimeRange && _recentTimeRange->IsValid()) return _recentTimeRange->GetTimeTillFinish(now);
  double stored = Properties().EndTime;  // after a restart
  return stored > 0 ? std::max(0., stored - now) : 0;
}

double TournamentServiceWrapper::GetSecondsTillJoinTimeEnd() const {
  if (!IsActive() || _currentTournamentData->IsFinal() || !_recentTimeRange) return 0;
  return _recentTimeRange->GetTimeToEndJoin(_use.Time->GetCurrentTime());
}

void TournamentServiceWrapper::UpdateRecentRank() {
  auto* player = _currentTournamentData ? _currentTournamentData->SelfCompetitor() : nullptr;
  _recentRank = player ? player->Rank : std::nullopt;
}

// ---- changes

void TournamentServiceWrapper::SetData(Ref<TournamentData> data) {
  auto keep = Self(this);
  bool isRunning = data->State == Threshold || data->State == Leaderboard;
  _currentTournamentData = std::move(data);
  if (isRunning && !PrepareRun(*_currentTournamentData->TournamentRun)) {
    return SetError(TournamentErrorType::WrongConfiguration);
  }
  if (!_recentRank) UpdateRecentRank();
  TournamentDataUpdated();
}

void TournamentServiceWrapper::SetError(TournamentErrorType type) {
  auto data = std::make_shared<TournamentData>(Error);
  data->ErrorType = type;
  SetData(std::move(data));
}

bool TournamentServiceWrapper::PrepareRun(const TournamentRun& run) {
  _recentTimeRange = run.TimeRange;
  ChooseMissingLuckyCard();
  auto& settings = run.TournamentAdditionalData;
  return settings && std::ranges::any_of(settings->Triggers, [](auto& trigger) {
           return trigger.TriggerType != TournamentTriggerType::Undefined;
         });
}

void TournamentServiceWrapper::ChooseMissingLuckyCard() {
  if (auto& stored = Properties().TournamentLuckyCard; stored && stored->IsValid()) return;
  auto card = std::make_shared<TournamentLuckyCard>();
  card->CardFace = CardFaceType(_use.Random->Next(int(CardFaceType::ACE), int(CardFaceType::KING)));
  Common::Update(*_use.Player, [&](auto& player) { PropertiesOf(player).TournamentLuckyCard = card; });
  RandomLuckyCardSelected(*card);
}

void TournamentServiceWrapper::SetTournamentOffline() {
  SetData(TournamentDataHelper::CreateOfflineTournamentData(_currentTournamentData.get()));
}

const TournamentProperties& TournamentServiceWrapper::Properties() const { return PropertiesOf(*_use.Player->Get()); }
const TournamentResultProperties& TournamentServiceWrapper::Result() const { return ResultOf(*_use.Player->Get()); }

// ---- fetching

void TournamentServiceWrapper::Forget(bool isWanted) {
  _readRun.reset();
  _recentTimeRange.reset();
  _recentRank.reset();
  if (_currentTournamentData) SetData(Absent);
  if (isWanted) StartFetchTournamentData(false).Forget();
}

Task<> TournamentServiceWrapper::StartFetchTournamentData(bool isLoading) {
  if (isLoading) SetData(Loading);
  co_await FetchTournamentData(false);
}

Task<> TournamentServiceWrapper::FetchTournamentData(bool isBonusRequired) {
  if (!IsFlagOn()) co_return;
  if (!_use.Assets->IsAssetsReady()) co_return _use.Assets->PrepareAssets().Forget();  // for the next time
  co_await Fetch(isBonusRequired);
}

double TournamentServiceWrapper::UpdateDelay() const {
  return IsIn(Error) || IsIn(Offline) ? kExceptionalFetchDelay : kFetchDelay;
}

std::optional<TournamentCompetitors> TournamentServiceWrapper::BoardWithPlayer(
    const std::optional<ContestBoard>& board) const {
  if (!board) return {};
  return TournamentDataHelper::CreateTournamentCompetitors(_use.Device->Get()->UserID, board->Players);
}

Task<bool> TournamentServiceWrapper::ShowOwnResult(CancellationToken token) {
  if (!Result().ProcessRequired) co_return false;
  auto rank = std::int32_t(Result().Rank);
  auto board = co_await Requests().GetBoard(Result().RunId, token);
  token.ThrowIfCancelled();
  auto data = std::make_shared<TournamentData>(Lose);
  data->TournamentCompetitors = BoardWithPlayer(board);
  data->FinalRank = rank;
  SetData(std::move(data));
  co_return true;
}

void TournamentServiceWrapper::ShowReward(const Bonus& bonus, const std::optional<ContestBoard>& board) {
  auto data = std::make_shared<TournamentData>(Reward);
  data->TournamentBonus = CreateTournamentBonus(bonus);
  data->TournamentCompetitors = BoardWithPlayer(board);
  SetData(std::move(data));
}

TournamentRun TournamentServiceWrapper::CreateTournamentRun(const ContestRun& run) {
  bool hasSettings = run.AdditionalData.Text.starts_with('{');
  auto text = hasSettings ? run.AdditionalData.Text : "";
  if (text != _additionalDataText) {
    _additionalData = nullptr;
    try {
      if (hasSettings) {
        _additionalData = std::make_shared<TournamentAdditionalData>(ParseJson<TournamentAdditionalData>(text));
      }
    } catch (const JsonError& error) {
      GetLogger<TournamentServiceWrapper>()->Error(std::string("The tournament's settings can't be read: ") +
                                                   error.what());
    }
    _additionalDataText = text;
  }
  if (Properties().AdditionalData != _additionalData) {  // also when the player's record was replaced
    Common::Update(*_use.Player, [&](auto& player) { PropertiesOf(player).AdditionalData = _additionalData; });
    _use.Saves->RequestSave();
  }
  return TournamentRun::From(run, _use.Time->GetCurrentTime(), _additionalData);
}

void TournamentServiceWrapper::StoreRun(const TournamentRun& run) {
  Common::Update(*_use.Player, [&](auto& player) {
    PropertiesOf(player).EndTime = run.TimeRange.EndTime;
    if (ResultOf(player).RunId != run.RunId) KeepFormerRun(std::exchange(ResultOf(player).RunId, run.RunId));
  });
}

Task<TournamentServiceWrapper::Outcome> TournamentServiceWrapper::ShowRun(std::optional<ContestRun> found,
                                                                          CancellationToken token) {
  if (!found) {
    SetData(Absent);
    co_return Outcome();
  }
  auto run = CreateTournamentRun(*found);
  _readRun = run;
  if (found->Joined) {
    StoreRun(run);
    if (found->InBoard) co_return co_await ReadBoard(*found, token);
    SetData(TournamentDataHelper::CreateThresholdTournamentData(run));
    co_return Outcome();
  }

  if (_use.Sync->MayReplaceRecord()) {  // the farm that stays may have joined a run, with a lucky card of its own
    co_await WaitUntil([this] { return !_use.Sync->MayReplaceRecord(); }, token);
    co_return co_await LoadAnew(token);
  }
  Common::Update(*_use.Player, [&](auto& player) {
    auto& properties = PropertiesOf(player);
    properties.EndTime = -1;
    properties.IsRulesPopupRequired = properties.IsLeaderboardPopupRequired = true;
    properties.TournamentLuckyCard = std::make_shared<TournamentLuckyCard>();
  });
  if (auto failure = co_await JoinRun(run.RunId, token)) co_return failure;
  Outcome outcome;
  if (run.IsThresholdPassed()) {
    outcome = co_await ReadBoard(*found, token);
  } else {
    SetData(TournamentDataHelper::CreateThresholdTournamentData(run));
  }
  StoreRun(run);
  _use.Saves->RequestSave();
  co_return outcome;
}

bool TournamentServiceWrapper::ShowBoard(const ContestRun&, const ContestBoard& board) {
  auto competitors = BoardWithPlayer(board);
  if (!competitors) return false;
  auto data = std::make_shared<TournamentData>(Leaderboard);
  data->TournamentCompetitors = std::move(competitors);
  data->TournamentRun = _readRun;
  SetData(std::move(data));
  return true;
}

void TournamentServiceWrapper::ShowFailure(ContestFailure failure) {
  if (IsIn(Offline)) return;
  SetError(failure == ContestFailure::PlayerNotFound ? TournamentErrorType::PlayerNotFound
           : failure == ContestFailure::Bonus        ? TournamentErrorType::CalculatingResultError
                                                     : TournamentErrorType::General);
}

// ---- the end

/// The push may be for a contest of another kind, or come twice: it counts for the joined run, and only until its end
/// was seen. It may also come when the next run has been joined already.
Task<> TournamentServiceWrapper::OnRunCompleted(RunCompletedPayload payload) {
  co_await ToMainThread();
  bool isOwn = payload.RunId == Result().RunId || payload.RunId == Engine::Preferences::Current().Get(kFormerRunKey);
  if (payload.RunId.empty() || !isOwn || IsSettled()) co_return;
  if (!payload.HasReward) {
    Common::Update(*_use.Player, [&](auto& player) {
      ResultOf(player).RunId = payload.RunId;
      ResultOf(player).Rank = payload.Rank;
      ResultOf(player).ProcessRequired = true;
    });
    _use.Saves->RequestSave();  // the service doesn't tell of it again
  }
  SetData(Loading);
  co_await FetchTournamentData(true);
}

void TournamentServiceWrapper::OnBonusCollected() {
  Common::Update(*_use.Player, [&](auto& player) { ResultOf(player).RunId.clear(); });
  KeepFormerRun("");
  if (!IsIn(Reward)) return;
  auto data = std::make_shared<TournamentData>(*_currentTournamentData);
  data->TournamentBonus->BonusId = 0;
  _currentTournamentData = std::move(data);
}

void TournamentServiceWrapper::OnTournamentEnded(bool hasReward) {
  _recentRank.reset();
  KeepFormerRun("");
  if (!hasReward) Common::Update(*_use.Player, [&](auto& player) { ResultOf(player) = {}; });
  if (IsFlagOn()) return StartFetchTournamentData(true).Forget();
  StopFetch();
  SetData(Absent);
}

// ---- on the map

Task<> TournamentServiceUpdateController::Running(CancellationToken) {
  // Not in OnStop: a map that ends while it opens is never stopped.
  Subscriptions().Attach([this] {
    _statusChanges.Dispose();
    _service->StopFetchTournamentData();
  });
  if (_online->IsOnline()) {
    _statusChanges.Dispose();
    _service->StartFetchTournamentData(false).Forget();
  } else {
    _service->SetTournamentOffline();
    _statusChanges = _online->StatusChanged.Subscribe(this, [this](bool isOnline) {
      if (!isOnline) return;
      auto once = std::move(_statusChanges);
      _service->StartFetchTournamentData(false).Forget();
    });
  }
  return {};
}

}  // namespace Features::Tournaments
