/*
 * Reads the sound configs and picks the clip that a play will use. Loading and playing share that
 * choice: a looping config with random clips draws one while it loads and keeps only that sound in
 * Loaded, where later calls of GetAudioClip find it again. Other configs load all their clips, and
 * the turn or the draw is taken anew at each call.
 */
#include "presentation/audio/AudioConfig.h"

#include "assets/provider/IAssetProvider.h"
#include "base/Log.h"
#include "base/Random.h"

namespace Common {

void AudioConfig::Describe(Fields<AudioConfig>& f) {
  f("AudioClips", &AudioConfig::AudioClips);
  f("PlayBehaviour", &AudioConfig::PlayBehaviour);
  f("AudioMixerGroup", &AudioConfig::AudioMixerGroup);
  f("Loop", &AudioConfig::Loop);
  f("MaxChannelsProvided", &AudioConfig::MaxChannelsProvided);
}

void AudioFadeConfig::Describe(Fields<AudioFadeConfig>& f) {
  f("FadeInDuration", &AudioFadeConfig::FadeInDuration);
  f("FadeOutDuration", &AudioFadeConfig::FadeOutDuration);
}

/// Tunes are large: of those among which chance chooses only one is loaded, and that one plays.
static bool IsChoiceOfTunes(const AudioConfig& config) {
  return config.Loop && config.PlayBehaviour == AudioConfig::PlayAudioBehaviour::Random;
}

int GetAudioClip(const AudioConfig& config) {
  int count = int(config.AudioClips.size());
  if (!count) return -1;
  if (config.PlayBehaviour == AudioConfig::PlayAudioBehaviour::Random) {
    auto ready = std::ranges::find_if(config.Loaded, [](auto& sound) { return sound != nullptr; });
    if (IsChoiceOfTunes(config) && ready != config.Loaded.end()) return int(ready - config.Loaded.begin());
    static Random chance;
    return chance.Next(0, count);
  }
  // For three clips, Index 0, 1, 2, 3 gives 0, 1, 2, 0. Index lives in the shared config, so the
  // mere call moves the turn on.
  return int(unsigned(config.Index++) % unsigned(count));
}

Task<Ref<const AudioConfig>> LoadAudioConfigAsync(Ref<IAssetProvider> assets, std::string configName,
                                                  Ref<ILogger> logger, CancellationToken token) {
  try {
    auto config = co_await assets->LoadAsync<AudioConfig>(configName, token);
    if (!IsChoiceOfTunes(*config) || config->AudioClips.empty()) {
      config->Loaded = co_await assets->LoadAsync<Engine::SoundData>(config->AudioClips, token);
      co_return config;
    }
    // Without this a config that was loaded before would find its old tune in Loaded and keep it
    // instead of drawing anew.
    config->Loaded.clear();
    auto chosen = size_t(GetAudioClip(*config));
    auto tune = co_await assets->LoadAsync<Engine::SoundData>(config->AudioClips[chosen], token);
    // As long as AudioClips, so that the place of the one sound in the list is the position of its
    // clip.
    config->Loaded.assign(config->AudioClips.size(), nullptr);
    config->Loaded[chosen] = std::move(tune);
    co_return config;
  } catch (...) {
    if (!token.IsCancelled()) logger->Error("Failed to load " + configName, std::current_exception());
  }
  co_return nullptr;
}

}  // namespace Common
