#include "farm/season/scene/FarmMusicController.h"

#include "assets/provider/IAssetProvider.h"
#include "base/Log.h"
#include "farm/season/api/FarmAddressablesNames.h"

namespace Features::Farm {

static constexpr Common::AudioFadeConfig kFarmMusicFade{1, 0};

Task<> FarmMusicController::OnInitialize(int seasonId, CancellationToken token) {
  Resources().Attach(_assets);
  Resources().Attach([playing = _playing] { playing.Cancel(); });
  const std::string keys[] = {FarmAddressablesNames::GetFarmMusicMainThemeAudioConfigName(seasonId),
                              FarmAddressablesNames::GetFarmMusicAmbientAudioConfigName(seasonId)};
  for (auto& key : keys) {
    auto loop = co_await Common::LoadAudioConfigAsync(_assets, key, GetLogger<FarmMusicController>(), token);
    _loops.push_back(loop);
  }
}

Task<> FarmMusicController::Running(CancellationToken) {
  for (size_t i = 0; i < _loops.size(); ++i) {
    if (!_loops[i]) continue;
    Common::PlayOptions options{
        .Channel = kFarmMusicChannels[i], .Fade = kFarmMusicFade, .PlaybackTime = _positions->Times[i]};
    _audio->PlayAudio(_loops[i], _playing.Token(), options).Forget();
  }
  return {};
}

Task<> FarmMusicController::OnStop(bool) {
  for (size_t i = 0; i < _loops.size(); ++i) {
    _positions->Times[i] = _audio->GetPlaybackTime(kFarmMusicChannels[i]);
    _audio->FadeOutAndStopChannel(kFarmMusicChannels[i], kFarmMusicFade, {}).Forget();
  }
  return {};
}

}  // namespace Features::Farm
