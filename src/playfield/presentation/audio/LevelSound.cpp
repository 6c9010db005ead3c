#include "playfield/presentation/audio/LevelSound.h"

#include "engine/content/AssetData.h"
#include "presentation/audio/AudioManager.h"

namespace Features::Playfield {

Task<> LevelSound::Load(CancellationToken token) {
  auto config = co_await _assets->LoadAsync<Common::AudioConfig>(_configName, token);
  config->Loaded = co_await _assets->LoadAsync<Engine::SoundData>(config->AudioClips, token);
  _config = config;
}
void LevelSound::Play(CancellationToken token) {
  _audio->PlayAudio(_config, token, {.Channel = _channel, .Fade = _fade}).Forget();
}
void LevelSound::FadeOut() { _audio->FadeOutAndStopChannel(_channel, _fade, {}).Forget(); }

}  // namespace Features::Playfield
