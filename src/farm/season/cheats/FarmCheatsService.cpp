/*
 * Runs a cheat on the server first and changes the local data only after success, so a refused
 * cheat leaves the stored progress as it was.
 */
#include "farm/season/cheats/FarmCheatsService.h"

namespace Features::Farm {

bool FarmCheatsService::HasWorked(const Http::NetworkOutcome& package) const {
  // Called after each request: once the service is disposed, this throws before any stored data is
  // touched.
  _ctsOnDispose.Token().ThrowIfCancelled();
  LogNetworkPackage(*_logger, package);
  return package.IsSuccess();
}

Task<> FarmCheatsService::SetChapter(int chapterId) {
  auto progress = GetPlayedSeason(*_use.Stored);
  if (!progress || progress->CurrentChapter->ChapterId == chapterId) co_return;
  auto package = co_await _use.Network->SetChapter(chapterId, _ctsOnDispose.Token());
  // The progress is checked again, as it may have gone during the request.
  if (!HasWorked(package) || !HasProgress(*_use.Stored)) co_return;
  Update(*_use.Stored, [&](auto& stored) { Apply(stored, *package.Response); });
  _logger->Information("Farm progress updated.");
}

Task<> FarmCheatsService::SetGems(int gems) {
  auto package = co_await _use.Network->SetGems(gems, _ctsOnDispose.Token());
  // The response is empty, so the requested amount is stored.
  if (HasWorked(package) && HasProgress(*_use.Stored)) Update(*_use.Stored, [&](auto& stored) { stored.Gems = gems; });
}

Task<> FarmCheatsService::ResetFarm() {
  auto package = co_await _use.Network->ResetFarm(_ctsOnDispose.Token());
  if (!HasWorked(package)) co_return;
  // These leftovers of the old run are cleared before Replace announces the new status.
  _use.Exchange->Update(nullptr);
  _use.ChapterReward->Update(nullptr);
  _use.Snapshots->Update(nullptr);
  Replace(package.Response);
}

Task<> FarmCheatsService::EndFarm() {
  auto package = co_await _use.Network->EndFarm(_ctsOnDispose.Token());
  if (HasWorked(package)) Replace(package.Response);
}

void FarmCheatsService::Replace(Ref<SeasonProgress> progress) {
  // Stored first, because the farm service takes the phase from the stored progress.
  _use.Stored->Update(std::move(progress));
  _use.Farm->TriggerUpdateFarmStatusByResponseFromServerInCache();
  _logger->Information("Farm progress updated.");
}

}  // namespace Features::Farm
