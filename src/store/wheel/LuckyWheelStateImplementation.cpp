/*
 * Serves one request for a wheel: it settles what is due, may hand over to a download, and
 * otherwise plays the saved paid wheel, then the new one, and goes back. GetDueSource chooses the
 * source that the new wheel is run for. RunMapWheel and RunWheelWithDrumRoll differ in the
 * staging, and both end up in RunVisit. They lower the music through _musicFade, and RestoreSounds
 * undoes that at the end of the staging or on dispose.
 */
#include "store/wheel/LuckyWheelStateImplementation.h"

#include <algorithm>

#include "assets/download/DownloadData.h"
#include "common/player/queries/CropQueries.h"
#include "framework/states/StateMachineTools.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "presentation/audio/AudioConfig.h"
#include "store/wheel/api/LuckyWheelFlags.h"

namespace Features::LuckyWheel {

Task<> LuckyWheelStateImplementation::OnInitialize(RequestLuckyWheelStatePayload payload, CancellationToken) {
  _request = payload;
  Resources().Attach(_use.Assets);
  return {};
}

Task<StackInstruction> LuckyWheelStateImplementation::RunningForResult(CancellationToken token) {
  // Comes before the record is read, so the checks below see the offer already dropped.
  if (!_use.Flags->IsActiveFeature(Common::FeaturesID::SuperLuckyWheel)) _use.Record.DropOffer();
  bool hasAnySuperLuckyWheel = _use.Record.Wheels->Get()->HasAnySuperLuckyWheel();
  auto due = GetDueSource();
  if (!hasAnySuperLuckyWheel && !due) co_return GoBack();

  if (co_await NeedsDownload(token)) {
    co_return GoTo(_use.DownloadState)
        .WithPayload(
            {_request.ParentTransform, {}, {}, {Common::DownloadData(LuckyWheelConsts::SuperLuckyWheelPopup)}, 1});
  }
  if (hasAnySuperLuckyWheel) co_await RunVisit(true, _request.LuckyWheelSource, token);
  if (due) {
    // The staging follows the request, not the due source. A request from BonusesAccount with no
    // stored wheel can still yield Map when a map wheel is opening, and then gets the drum roll,
    // as the map's views may not be there. A request from Map can only yield Map, which is why
    // RunMapWheel needs no source.
    co_await (_request.LuckyWheelSource == LuckyWheelRequestSource::Map ? RunMapWheel(token)
                                                                        : RunWheelWithDrumRoll(*due, token));
  }
  co_return GoBack();
}

std::optional<LuckyWheelRequestSource> LuckyWheelStateImplementation::GetDueSource() const {
  using enum LuckyWheelRequestSource;
  if (_request.LuckyWheelSource == MasterLeague) return MasterLeague;
  if (_request.LuckyWheelSource != Map && _use.Record.Wheels->Get()->HasLuckyWheelToShow()) return BonusesAccount;
  if (_use.Gifts->IsOn && IsNextWheelStateOpening(*_use.Crops->Get(), *_use.Player->Get())) return Map;
  return std::nullopt;
}

Task<bool> LuckyWheelStateImplementation::NeedsDownload(CancellationToken token) {
  bool isWanted = _use.Record.Wheels->Get()->HasAnySuperLuckyWheel() ||
                  _use.Flags->IsActiveFeature(Common::FeaturesID::SuperLuckyWheel);
  // The flag is set only when the popup is wanted, and before the await, so a second request skips
  // the size check even while the first is still waiting for its answer.
  if (!isWanted || std::exchange(_use.Download->IsLoadingStarted, true)) co_return false;
  co_return co_await _use.Assets->GetAssetsDownloadSize(token, {LuckyWheelConsts::SuperLuckyWheelPopup}) > 0;
}

Task<> LuckyWheelStateImplementation::RunMapWheel(CancellationToken token) {
  int number = GetNextWheelNumber(*_use.Crops->Get(), *_use.Player->Get());
  auto& wheels = _use.MapView->Wheels;
  auto wheel = std::ranges::find(wheels, number, &Map::Data::WheelViewData::WheelNumber);
  // A wheel that the map view doesn't list is still run for the source Map, just without the
  // marker's trip.
  if (wheel == wheels.end()) co_return co_await RunWheelWithDrumRoll(LuckyWheelRequestSource::Map, token);
  Engine::vec2 place(wheel->PosX, wheel->PosY);
  auto marker = _use.Field->PlayerMarkerView;
  // Read before the marker moves, since afterwards it stands at the wheel.
  bool needToJumpFurther = Engine::vec2(marker->Owner().Position()) == _request.LastOpenedCropPosition;

  marker->StopAnimation();
  co_await Children().RunToDispose(_use.Scroll, {place}, {.Token = token});
  token.ThrowIfCancelled();
  // The move is given as an offset: with the marker at (10, 5) and the wheel at (13, 9) it gets
  // (3, 4).
  co_await Children().RunToDispose(_use.MoveMarker, place - Engine::vec2(marker->RootPositioningTransform->Position()),
                                   {.Token = token});
  token.ThrowIfCancelled();
  FadeMusicOut();
  co_await Children().Run(_use.StartAnimation, number, {.Token = token});
  co_await RunVisit(false, LuckyWheelRequestSource::Map, token);
  RestoreSounds();
  marker->ContinueAnimation();
  if (needToJumpFurther)
    co_await Children().RunToDispose(_use.JumpMarker, _request.LastOpenedCropPosition, {.Token = token});
}

Task<> LuckyWheelStateImplementation::RunWheelWithDrumRoll(LuckyWheelRequestSource source, CancellationToken token) {
  using namespace LuckyWheelConsts;
  auto drumRoll = co_await _use.Assets->LoadAsync<Common::AudioConfig>(DrumRollAudioConfigKey, token);
  FadeMusicOut();
  // FadeMusicOut must come first, because it creates the source whose token is used here.
  // Cancelling that source in RestoreSounds then reaches the drum roll as well as the fade.
  _use.Audio
      ->PlayAudio(drumRoll, _musicFade->Token(),
                  {.Channel = DrumRollAroundChannelName, .Fade = {DrumAudioFadeInDuration, 0}})
      .Forget();
  co_await RunVisit(false, source, token);
  RestoreSounds();
}

Task<> LuckyWheelStateImplementation::RunVisit(bool isRestore, LuckyWheelRequestSource source,
                                               CancellationToken token) {
  token.ThrowIfCancelled();
  co_await Children().RunToDispose(_use.Visit, {isRestore, source, _request.ParentTransform}, {.Token = token});
  token.ThrowIfCancelled();
}

void LuckyWheelStateImplementation::FadeMusicOut() {
  _use.Audio->SetMusicVolumeAsync(Common::AudioManagerConstants::DisabledGroupVolume, _musicFade.emplace().Token())
      .Forget();
}

/// The music comes back after this state has gone, and after a failure too.
void LuckyWheelStateImplementation::RestoreSounds() {
  // Emptied at once, so the call from OnDispose after a normal end finds nothing and returns.
  auto fade = std::exchange(_musicFade, std::nullopt);
  if (!fade) return;
  fade->Cancel();
  _use.Audio->SetDefaultMusicVolumeAsync({}).Forget();
}

}  // namespace Features::LuckyWheel
