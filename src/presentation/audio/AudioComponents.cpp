/*
 * Plays sounds when nodes are enabled, asked to play, or animated. The components find out when to
 * play and pass a config to AudioBehaviourBase::PlayAudio, which picks a channel, notes it and
 * hands the sound to the AudioManager. StopAudio cleans up the noted channels. Audio follows
 * enabling and disabling, AudioAnimator an index among its fields, and the two adapters the events
 * of an animator or a figure.
 */
#include "presentation/audio/AudioComponents.h"

#include "base/Log.h"
#include "engine/app/Lifecycle.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Figure.h"
#include "presentation/audio/AudioManager.h"

namespace Common {

void AudioBehaviourBase::Describe(Fields<AudioBehaviourBase>& f) {
  f("_stopAudioOnDestroy", &AudioBehaviourBase::_stopAudioOnDestroy);
  f("_isUniqueChannelPerAudio", &AudioBehaviourBase::_isUniqueChannelPerAudio);
}

std::string AudioBehaviourBase::GetAudioConfigChannelName(const AudioAsset& audioConfig) const {
  // The address tells configs apart: the same config gets the same channel each time.
  return _channelPrefix + "_" + std::to_string(reinterpret_cast<std::uintptr_t>(audioConfig.get()));
}

void AudioBehaviourBase::PlayAudio(const AudioAsset& audioConfig, AudioFadeConfig fade, std::optional<bool> loop) {
  // A component without a prefix or a config stays silent.
  if (_channelPrefix.empty() || !audioConfig) return;
  auto* audio = AudioManager::Instance();
  if (!audio) {
    if (Engine::Lifecycle::Current().IsQuitting()) return;  // the last views may outlive the sounds
    GetLogger<AudioBehaviourBase>()->Error(
        "AudioManager instance not found, check if you use UIEnviromentSceneContext if you work outside of main scene");
    return;
  }
  auto channel = _isUniqueChannelPerAudio ? GetAudioConfigChannelName(audioConfig) : _channelPrefix;
  // Noted before the play begins, so that StopAudio can reach it.
  _channels.insert(channel);
  audio->PlayAudio(audioConfig, _cancellationTokenSource.Token(), {.Channel = channel, .Fade = fade, .Loop = loop})
      .Forget();
}

void AudioBehaviourBase::StopAudio() {
  // The set is emptied before the stops, so a second call finds nothing to do, and the loop runs
  // over a set of its own.
  for (auto& channel : std::exchange(_channels, {})) {
    if (auto* audio = AudioManager::Instance()) audio->StopAndCleanUpChannel(channel);
  }
}

void AudioBehaviourBase::OnDestroyed() {
  // This cancels the token that was handed to each play; without the setting nothing is cancelled
  // here.
  if (_stopAudioOnDestroy) _cancellationTokenSource.Cancel();
}

void Audio::Describe(Fields<Audio>& f) {
  f.Base<AudioBehaviourBase>();
  f("_audioConfig", &Audio::_audioConfig);
  f("_playOnEnable", &Audio::_playOnEnable);
  f("_stopOnDisable", &Audio::_stopOnDisable);
}

void Audio::Play(int audioIndex) {
  if (!_audioConfig) return;
  // The index is stored in the config, so a later play on enabling uses it too.
  _audioConfig->Index = audioIndex;
  PlayAudio(_audioConfig);
}

void Audio::OnEnabled() {
  if (_playOnEnable) PlayAudio(_audioConfig);
}
void Audio::OnDisabled() {
  if (_stopOnDisable) StopAudio();
}

void AudioOnClick::Describe(Fields<AudioOnClick>& f) {
  f.Base<AudioBehaviourBase>();
  f("_audioOnPointerClick", &AudioOnClick::_audioOnPointerClick);
}
void AudioOnPointerDown::Describe(Fields<AudioOnPointerDown>& f) {
  f.Base<AudioBehaviourBase>();
  f("_audioOnPointerDown", &AudioOnPointerDown::_audioOnPointerDown);
}
void AudioOnPointerUp::Describe(Fields<AudioOnPointerUp>& f) {
  f.Base<AudioBehaviourBase>();
  f("_audioOnPointerUp", &AudioOnPointerUp::_audioOnPointerUp);
}

void AudioAnimator::Describe(Fields<AudioAnimator>& f) {
  f.Base<AudioBehaviourBase>();
  f("_audioConfigs", &AudioAnimator::_audioConfigs);
  f("_audioFadeConfig", &AudioAnimator::_audioFadeConfig);
  f("AudioConfigIndex", &AudioAnimator::AudioConfigIndex);
}

void AudioAnimator::OnFieldsApplied() {
  bool isValid = AudioConfigIndex >= 0 && AudioConfigIndex < int(_audioConfigs.size());
  bool isNew = AudioConfigIndex != _currentAudioConfigIndex;
  // An index outside the list means silence. A new valid one stops the sound before it only when
  // all share a channel; with unique channels, going from 0 to 1 lets sound 0 play on.
  if (!isValid || (isNew && !IsUniqueChannelPerAudio())) StopAudio();
  if (!isNew) return;
  // Invalid ones are remembered too, so after -1 a return to 0 plays the first config again.
  _currentAudioConfigIndex = AudioConfigIndex;
  if (isValid) PlayAudio(_audioConfigs[size_t(AudioConfigIndex)], _audioFadeConfig);
}

void FBXAudioAdapter::Describe(Fields<FBXAudioAdapter>& f) {
  f.Base<AudioBehaviourBase>();
  f("_objects", &FBXAudioAdapter::_objects);
}

void FBXAudioAdapter::OnCreated() {
  AudioBehaviourBase::OnCreated();
  // Subscribed at creation and not on enabling, hence the IsEnabled check in OnEvent.
  if (auto* moves = Owner().Get<Engine::Animator>()) _raised = moves->Raised.Subscribe(this, &FBXAudioAdapter::OnEvent);
}

void FBXAudioAdapter::OnEvent(const std::string& event) {
  constexpr std::string_view kPlay = "PlayAudio:";
  if (!IsEnabled() || !event.starts_with(kPlay)) return;
  // For PlayAudio:Step the key is Step.
  auto object = _objects.find(event.substr(kPlay.size()));
  if (object != _objects.end() && object->second) return PlayAudio(object->second);
  GetLogger<FBXAudioAdapter>()->Error(
      "Please use only AudioConfigScriptableObject as Object in animation event (FBX Import settings)");
}

void SkeldaAudioAdapter::EventsData::Describe(Fields<EventsData>& f) {
  f("EventName", &EventsData::EventName);
  f("AudioConfig", &EventsData::AudioConfig);
  f("Fade", &EventsData::Fade);
}

void SkeldaAudioAdapter::Describe(Fields<SkeldaAudioAdapter>& f) {
  f.Base<AudioBehaviourBase>();
  f("_eventsData", &SkeldaAudioAdapter::_eventsData);
}

void SkeldaAudioAdapter::OnCreated() {
  AudioBehaviourBase::OnCreated();
  // A node without a figure at this time gets no sounds from here.
  if (auto* figure = Owner().Get<Engine::Figure>()) _raised = figure->Raised.Subscribe(this, &SkeldaAudioAdapter::Play);
}

void SkeldaAudioAdapter::Play(const std::string& event) {
  if (!IsEnabled()) return;
  // Every entry of that name is played, as the search doesn't stop at the first.
  for (auto& data : _eventsData) {
    if (data.EventName == event) PlayAudio(data.AudioConfig, data.Fade);
  }
}

void RegisterAudioComponents() {
  Engine::RegisterComponents<Audio, AudioOnClick, AudioOnPointerDown, AudioOnPointerUp, AudioAnimator, FBXAudioAdapter,
                             SkeldaAudioAdapter>();
}

}  // namespace Common
