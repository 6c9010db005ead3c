/*
 * Runs the farm's calls through Finish, which checks for cancellation, logs the package and
 * applies a fitting answer to the stored season. Reading the progress adds a loop that asks again
 * if the stored season changed meanwhile, and Store then puts the answer in place of the old one.
 * Completing a task and exchanging gems raise their notices after the answer has been applied, so
 * listeners find the new state. Progress and history can fall back to what is stored.
 */
#include "farm/season/service/FarmProgressService.h"

#include "common/player/records/TutorialRecords.h"

namespace Features::Farm {

// The cancellation check stands before the update, so an answer that comes after its caller has
// given up leaves the stored season as it was. An expected code is merely passed to the log; the
// package goes back unchanged.
template <class TPackage>
Task<TPackage> FarmProgressService::Finish(Task<TPackage> call, CancellationToken token,
                                           std::optional<std::int32_t> expectedCode) {
  auto package = co_await std::move(call);
  token.ThrowIfCancelled();
  expectedCode ? LogNetworkPackage(*_logger, package, {*expectedCode}) : LogNetworkPackage(*_logger, package);
  // Decided at compile time: where no Apply overload takes the response type, the whole block is
  // left out and the package is just logged and returned.
  if constexpr (requires(SeasonProgress progress) { Apply(progress, *package.Response); }) {
    if (package.IsSuccess() && HasProgress(*_use.Progress)) {
      Update(*_use.Progress, [&](SeasonProgress& progress) { Apply(progress, *package.Response); });
    }
  }
  co_return package;
}

Task<Ref<SeasonProgress>> FarmProgressService::GetSeasonProgress(CancellationToken token,
                                                                 Ref<ResponseResultStorage> outcome) {
  using enum ResponseResultStorage::Result;
  using FarmSeasonProgressErrorCode::SeasonIsNotActive;
  ProgressPackage package;
  int known;
  do {  // what has been won, built or claimed meanwhile may be missing in the answer
    // The count is taken before the request. If it is 3 here and a win makes it 4 while the answer
    // travels, 3 != 4 and the progress is asked for again; storing the first answer would undo the
    // win. A failed answer ends the loop at once.
    known = _changes;
    package = co_await Finish(_use.Network->GetProgress(token), token, SeasonIsNotActive);
  } while (package.IsSuccess() && known != _changes);
  // The caller may pass null for outcome if it does not care.
  if (outcome) outcome->ResponseResult = package.IsSuccess() ? Success : Error;
  if (package.IsSuccess()) {
    Store(package.Response);
    _logger->Information("Farm progress updated.");
    co_return package.Response;
  }
  // The stored season is erased for this one error alone. Other failures leave it in place.
  if (package.HasServerError(SeasonIsNotActive)) {
    _use.Progress->Update(nullptr);
    _logger->Information("Farm progress erased.");
  } else if (package.IsNoResponseException()) {
    _logger->Information("Farm progress read from cache.");
    // The caller gets a season here although outcome says Error, and null if none is stored.
    co_return _use.Progress->Get();
  }
  co_return nullptr;
}

// Needs a progress that is not null. With season 1 in the player's record and 2 in the answer,
// listeners first get an update to null and then season 2. If the record already says 2, the
// stored progress is simply replaced, even if this device still held season 1.
void FarmProgressService::Store(const Ref<SeasonProgress>& progress) {
  // The player's record knows its season, also when another device has been the first to see it.
  auto taught = _use.Tutorials->Get()->TutorialFlags->Farm;
  bool isNew = !taught || taught->SeasonId != progress->SeasonId;
  if (isNew) _use.Progress->Update(nullptr);  // what belongs to a season ends with this update
  _use.Progress->Update(progress);
  if (!isNew) return;
  // The new flags replace those of the former season. Their SeasonId makes isNew false the next
  // time, so the season is not ended again.
  auto fresh = std::make_shared<Common::FarmTutorialFlags>();
  fresh->SeasonId = progress->SeasonId;
  fresh->DailyHarvest = std::make_shared<Common::DailyHarvestTutorialFlags>();
  Update(*_use.Tutorials, [&](auto& tutorials) { tutorials.TutorialFlags->Farm = fresh; });
}

// Unlike the progress, the history is read from the store after any kind of failure, and the
// result may be null.
Task<Ref<FarmHistoryResponse>> FarmProgressService::GetSeasonsHistory(CancellationToken token) {
  auto package = co_await Finish(_use.Network->GetHistory(token), token);
  if (package.IsSuccess()) {
    _use.History->Update(package.Response);
    _logger->Information("Farm seasons history for HoF: updated.");
    co_return package.Response;
  }
  _logger->Information("Farm seasons history for HoF: read from cache.");
  if (_use.HallOfFarms) _use.HallOfFarms->SendHallOfFarmsRequestFailed();
  co_return _use.History->Get();
}

Task<CompleteTaskPackage> FarmProgressService::CompleteTask(std::int32_t taskId, CancellationToken token) {
  auto package = co_await Finish(_use.Network->CompleteTask(taskId, token), token,
                                 FarmCompleteTaskErrorCode::InsufficientGemsBalance);
  // FarmProgressService raises this after Finish, so a listener reads the progress with the task's
  // answer in it.
  if (package.IsSuccess()) TaskCompleted();
  co_return package;
}

Task<SetSkinPackage> FarmProgressService::SetSkin(std::int32_t taskId, std::int32_t skinId, CancellationToken token) {
  return Finish(_use.Network->SetSkin(taskId, skinId, token), token);
}

Task<ClaimRewardsPackage> FarmProgressService::ClaimChapterRewards(CancellationToken token) {
  return Finish(_use.Network->ClaimChapterRewards(token), token);
}

Task<RecompletePackage> FarmProgressService::RecompleteSeason(CancellationToken token) {
  return Finish(_use.Network->RecompleteSeason(token), token);
}

Task<ExchangePackage> FarmProgressService::ExchangeGems(CancellationToken token) {
  auto package = co_await Finish(_use.Network->ExchangeGems(token), token);
  // FarmService listens to this and looks for the farm's status anew.
  if (package.IsSuccess()) GemsExchange();
  co_return package;
}

Task<DecoPlacePackage> FarmProgressService::PlaceDecoItems(std::vector<std::int32_t> decoIds, CancellationToken token) {
  return Finish(_use.Network->CompleteDecoPlacement(std::move(decoIds), token), token);
}

// Rounds up, so the result does not reach 0 before the end: with the end at 10500 ms, second 10
// leaves 0.5 and gives 1, while second 11 gives 0. Later the value turns negative. Without a
// stored season it is 0, which callers that test for <= 0 take as the end.
double FarmProgressService::GetTimeToEnd() const {
  auto progress = _use.Progress->Get();
  return progress ? std::ceil(double(progress->SeasonEndDateMs) / 1000 - _use.Time->GetCurrentTime()) : 0;
}

}  // namespace Features::Farm
