#include "events/tournaments/service/TournamentAssetsHandler.h"

namespace Features::Tournaments {

using enum TournamentAssetsState;

static constexpr auto kPrefabForCheckAssets = TournamentAddressablesNames::TournamentBadgeKey;

Task<bool> TournamentAssetsHandler::IsMissing() {
  return _preload->NeedToPreloadAsset(kPrefabForCheckAssets, _requests.Token());
}

Task<> TournamentAssetsHandler::Initialize() {
  _state = CheckInProgress;
  try {
    _state = co_await IsMissing() ? ShouldBePreloaded : Preloaded;
  } catch (...) {
    _state = Failed;
    throw;
  }
}

Task<> TournamentAssetsHandler::PrepareAssets() {
  if (_state != ShouldBePreloaded || _preload->IsPreloadInProcess(kPrefabForCheckAssets)) co_return;
  _state = PreloadInProgress;
  try {
    co_await _preload->PreloadAsset(kPrefabForCheckAssets, _requests.Token());
    _state = co_await IsMissing() ? Failed : Preloaded;
  } catch (...) {
    _state = Failed;
    throw;
  }
}

}  // namespace Features::Tournaments
