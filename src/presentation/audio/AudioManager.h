#pragma once
#include <map>
#include <variant>

#include "engine/motion/Ease.h"
#include "engine/scene/Node.h"
#include "presentation/audio/AudioConfig.h"

namespace Engine {
class AudioMixer;
class AudioSource;
}  // namespace Engine

namespace Common {

/// The scenes between which the mixer moves; named as in content/sounds/mixer.json.
enum class AudioSnapshot { Map, Playfield };

namespace AudioManagerConstants {
inline constexpr auto SfxGroup = "SFX", MusicGroup = "Music";
// Decibels.
inline constexpr float EnabledGroupVolume = 0, DisabledGroupVolume = -80, HalfGroupVolume = -6,
                       Percents20GroupVolume = -14;
}  // namespace AudioManagerConstants

/// Sounds that take each other's place share a channel. The text "5" and the number 5 are two.
using AudioChannel = std::variant<int, std::string>;

struct PlayOptions {
  std::optional<AudioChannel> Channel = {};  ///< none: one of its own
  bool ForceStopPlayingAudio = false;  ///< on a full channel it takes the place of what plays, else it isn't heard
  AudioFadeConfig Fade = {};
  std::optional<bool> Loop = {};  ///< in place of what the config says
  float PlaybackTime = 0;         ///< where it begins, in seconds
};

/// Plays all sounds and music of the game. Main thread.
///
///   _audio->PlayAudio(_music, token, {.Channel = "MapMusicAudioChannel", .Fade = {1, 1}}).Forget();
class AudioManager : public Object, public IDisposable {
 public:
  static constexpr int AudioSourcesCountOnStart = 5, MaxSupportedAudioSourcesCount = 32;
  static constexpr float MusicFadeDuration = 1;

  explicit AudioManager(Ref<IAssetProvider> assetProvider);
  ~AudioManager() override;
  /// The one made last, for components of the scene; none after its disposal.
  static AudioManager* Instance() { return _instance; }

  Task<> Initialize(CancellationToken token = {});
  void Dispose() override;

  /// Ends when the sound has ended. Cancelled, it fades out and ends normally.
  Task<> PlayAudio(Ref<const AudioConfig> audioConfig, CancellationToken token, PlayOptions options = {});

  // A channel's first sound is the one that began first. Without such a channel nothing happens.
  void StopAudioChannel(const AudioChannel& channel);
  void StopAndCleanUpChannel(const AudioChannel& channel);
  float GetPlaybackTime(const AudioChannel& channel) const;  ///< seconds
  Task<> FadeOutAndStopChannel(AudioChannel channel, AudioFadeConfig fade, CancellationToken token);
  /// Fades the channel to full volume or to silence.
  Task<> FadeChannel(bool isActive, AudioChannel channel, AudioFadeConfig fade, CancellationToken token);
  /// The same to any volume; isActive chooses the duration.
  Task<> FadeToVolume(bool isActive, AudioChannel channel, float volume, AudioFadeConfig fade, CancellationToken token);

  void SnapshotTransition(AudioSnapshot snapshot, float seconds);

  // The player's switches, and lowering the music for a while. Volumes in decibels.
  void SetSfxVolumeActive(bool isActive);
  void SetMusicVolumeActive(bool isActive);
  Task<> SetMusicVolumeActiveAsync(bool isActive, CancellationToken token);
  Task<> SetMusicVolumeAsync(float to, CancellationToken token, Engine::Ease ease = Engine::Ease::InOutCubic);
  Task<> SetDefaultMusicVolumeAsync(CancellationToken token, Engine::Ease ease = Engine::Ease::InOutCubic);

 private:
  /// A source and the number of the play that has it; a play that sees another number has lost it.
  struct Voice : Object {
    Engine::Link<Engine::AudioSource> Source;
    int Play = 0, Fades = 0;  // the last fade counts
    bool IsStopped = false;   // before it could be heard
  };
  using VoiceRef = Ref<Voice>;

  VoiceRef CreateNewAudioSource();
  VoiceRef GetAudioSource(const AudioConfig& config, const AudioChannel& channel, bool isForceStopSound);
  Voice* FirstVoice(const AudioChannel& channel) const;
  Engine::AudioSource* FirstSource(const AudioChannel& channel) const;
  Task<> Sound(VoiceRef voice, Ref<const AudioConfig> config, PlayOptions options, CancellationToken token);
  static Task<> Fade(VoiceRef voice, float to, float seconds, CancellationToken token);
  void Release(const AudioChannel& channel, const VoiceRef& voice);
  Task<> SetMusicVolumeAsyncInner(float from, float to, Engine::Ease ease, CancellationToken token);

  Ref<IAssetProvider> _assetProvider;
  std::vector<VoiceRef> _freeAudioSourcesPool;  // the last one is taken first
  std::map<AudioChannel, std::vector<VoiceRef>> _activeChannels;
  int _busy = 0, _lastId = 0, _plays = 0;
  Ref<Engine::AudioMixer> _audioMixer;
  Engine::Link<Engine::Node> _audioSourcesParent;
  bool _isMusicActive = false;
  static inline AudioManager* _instance = nullptr;
};

}  // namespace Common
