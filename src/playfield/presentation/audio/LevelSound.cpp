/*
 * Loads an audio config by name and plays it on a named channel. Load must have finished first:
 * until then, or after a failed load, the play methods do nothing.
 */
#include "playfield/presentation/audio/LevelSound.h"

#include "base/Log.h"
#include "presentation/audio/AudioManager.h"

namespace Features::Playfield {

Task<> LevelSound::Load(CancellationToken token) {
  _config = co_await Common::LoadAudioConfigAsync(_assets, _configName, GetLogger<LevelSound>(), token);
  token.ThrowIfCancelled();
}
void LevelSound::Play(CancellationToken token) {
  if (_config) _audio->PlayAudio(_config, std::move(token), {.Channel = _channel, .Fade = _fade}).Forget();
}
void LevelSound::PlayOver(CancellationToken token) {
  if (!_config) return;
  _audio->PlayAudio(_config, token, {.Channel = _channel, .ForceStopPlayingAudio = true, .Fade = _fade}).Forget();
}
void LevelSound::PlayClip(int clip, CancellationToken token) {
  if (!_config) return;
  // With five clips, 7 becomes 4 and -1 becomes 0. The index is written into the config, so a
  // later Play finds it there too.
  _config->Index = std::max(0, std::min(clip, int(_config->AudioClips.size()) - 1));
  PlayOver(std::move(token));
}
void LevelSound::FadeOut() { _audio->FadeOutAndStopChannel(_channel, _fade, {}).Forget(); }

}  // namespace Features::Playfield
