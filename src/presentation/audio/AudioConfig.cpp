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

int GetAudioClip(const AudioConfig& config) {
  int count = int(config.AudioClips.size());
  if (!count) return -1;
  if (config.PlayBehaviour == AudioConfig::PlayAudioBehaviour::Random) {
    static Random chance;
    return chance.Next(0, count);
  }
  return int(unsigned(config.Index++) % unsigned(count));
}

Task<Ref<const AudioConfig>> LoadAudioConfigAsync(Ref<IAssetProvider> assets, std::string configName,
                                                  Ref<ILogger> logger, CancellationToken token) {
  try {
    auto config = co_await assets->LoadAsync<AudioConfig>(configName, token);
    config->Loaded = co_await assets->LoadAsync<Engine::SoundData>(config->AudioClips, token);
    co_return config;
  } catch (...) {
    if (!token.IsCancelled()) logger->Error("Failed to load " + configName, std::current_exception());
  }
  co_return nullptr;
}

}  // namespace Common
