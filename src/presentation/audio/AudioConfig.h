#pragma once
#include "base/Cancellation.h"
#include "base/Fields.h"
#include "base/Task.h"

class ILogger;
namespace Engine {
struct SoundData;
}

namespace Common {
struct IAssetProvider;

/// Which sounds answer when the game asks for one, and how they play. A config that is loaded several times is shared,
/// so sounds that come in turn go on in turn wherever they are played.
struct AudioConfig {
  enum class PlayAudioBehaviour { Sequence, Random };

  std::vector<std::string> AudioClips;
  PlayAudioBehaviour PlayBehaviour = PlayAudioBehaviour::Sequence;
  std::string AudioMixerGroup;
  bool Loop = false;
  int MaxChannelsProvided = 1;  ///< so many may sound at once on one channel

  // What changes while the game runs.
  mutable int Index = 0;                               ///< the next one in turn
  mutable std::vector<Ref<Engine::SoundData>> Loaded;  ///< by clip; none: not yet

  static void Describe(Fields<AudioConfig>& f);
};

/// The position of the clip to play; -1 when there is none.
int GetAudioClip(const AudioConfig& config);

/// The config with its sounds, ready to be heard at once. None when it can't be loaded, which is logged.
Task<Ref<const AudioConfig>> LoadAudioConfigAsync(Ref<IAssetProvider> assets, std::string configName,
                                                  Ref<ILogger> logger, CancellationToken token);

/// Seconds. Zero both: no fade is wanted.
struct AudioFadeConfig {
  float FadeInDuration = 0, FadeOutDuration = 0;
  bool operator==(const AudioFadeConfig&) const = default;
  static void Describe(Fields<AudioFadeConfig>& f);
};

}  // namespace Common
