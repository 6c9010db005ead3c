#pragma once
#include <set>

#include "base/Event.h"
#include "engine/input/Pointer.h"
#include "engine/scene/SharedField.h"
#include "presentation/audio/AudioConfig.h"

// Parts of templates that make sounds by themselves.

namespace Common {
using AudioAsset = Ref<const AudioConfig>;

/// Plays sounds on a channel of its own, or on one for each config, and knows how to stop them again.
class AudioBehaviourBase : public Engine::Component {
 public:
  /// Nobody waits for its end.
  void PlayAudio(const AudioAsset& audioConfig, AudioFadeConfig fade = {}, std::optional<bool> loop = {});
  void StopAudio();
  std::string GetAudioConfigChannelName(const AudioAsset& audioConfig) const;
  static void Describe(Fields<AudioBehaviourBase>& f);

 protected:
  void OnCreated() override { _channelPrefix = std::to_string(Owner().InstanceId()) + "/" + std::to_string(_number); }
  void OnDestroyed() override;
  bool IsUniqueChannelPerAudio() const { return _isUniqueChannelPerAudio; }

 private:
  static inline int _count = 0;
  bool _stopAudioOnDestroy = false, _isUniqueChannelPerAudio = false;
  CancellationSource _cancellationTokenSource;
  std::set<std::string> _channels;  // used since the last stop
  std::string _channelPrefix;       // empty: not created yet
  const int _number = ++_count;     // a node may have several
};

class Audio : public AudioBehaviourBase {
 public:
  /// The sound at this position of a config whose sounds come in turn.
  void Play(int audioIndex = 0);
  static void Describe(Fields<Audio>& f);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  AudioAsset _audioConfig;
  bool _playOnEnable = false, _stopOnDisable = false;
};

class AudioOnClick : public AudioBehaviourBase, public Engine::IPointerClick {
 public:
  static constexpr bool kOnePerNode = true;
  void OnPointerClick(Engine::PointerEvent&) override { PlayAudio(_audioOnPointerClick); }
  static void Describe(Fields<AudioOnClick>& f);

 private:
  AudioAsset _audioOnPointerClick;
};

class AudioOnPointerDown : public AudioBehaviourBase, public Engine::IPointerDown {
 public:
  static constexpr bool kOnePerNode = true;
  void OnPointerDown(Engine::PointerEvent&) override { PlayAudio(_audioOnPointerDown); }
  static void Describe(Fields<AudioOnPointerDown>& f);

 private:
  AudioAsset _audioOnPointerDown;
};

class AudioOnPointerUp : public AudioBehaviourBase, public Engine::IPointerUp {
 public:
  static constexpr bool kOnePerNode = true;
  void OnPointerUp(Engine::PointerEvent&) override { PlayAudio(_audioOnPointerUp); }
  static void Describe(Fields<AudioOnPointerUp>& f);

 private:
  AudioAsset _audioOnPointerUp;
};

/// Animations choose the sound by writing AudioConfigIndex; outside the list there is silence.
class AudioAnimator : public AudioBehaviourBase {
 public:
  static constexpr bool kOnePerNode = true;
  int AudioConfigIndex = -1;
  static void Describe(Fields<AudioAnimator>& f);

 protected:
  void OnFieldsApplied() override;

 private:
  std::vector<AudioAsset> _audioConfigs;
  AudioFadeConfig _audioFadeConfig;
  int _currentAudioConfigIndex = -1;
};

/// Plays what the clips of the animator on its node ask for: the event "PlayAudio:hop" names "hop" of its objects.
class FBXAudioAdapter : public AudioBehaviourBase {
 public:
  static constexpr bool kOnePerNode = true;
  static void Describe(Fields<FBXAudioAdapter>& f);

 protected:
  void OnCreated() override;

 private:
  void OnEvent(const std::string& event);
  std::map<std::string, AudioAsset> _objects;
  std::optional<Subscription> _raised;
};

/// Plays the sounds that belong to the events of the figure on its node.
class SkeldaAudioAdapter : public AudioBehaviourBase {
 public:
  struct EventsData {
    std::string EventName;
    AudioAsset AudioConfig;
    AudioFadeConfig Fade;
    static void Describe(Fields<EventsData>& f);
  };
  static void Describe(Fields<SkeldaAudioAdapter>& f);

 protected:
  void OnCreated() override;

 private:
  void Play(const std::string& event);
  std::vector<EventsData> _eventsData;
  Subscription _raised;
};

void RegisterAudioComponents();

}  // namespace Common
