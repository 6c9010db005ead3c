/*
 * Plays configs on channels through a pool of reusable sources. PlayAudio takes a voice for the
 * channel, lets Sound load, start and await the clip, and gives the voice back with Release. Plays
 * overlap while they wait, so each one stamps its number on the voice and compares it afterwards;
 * a voice with another number is no longer its own. Fades work the same way through the counter
 * Fades, where the newest wins. Music volume is separate: it moves a parameter of the mixer that
 * Initialize loads, not a source.
 */
#include "presentation/audio/AudioManager.h"

#include "assets/provider/IAssetProvider.h"
#include "base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"

namespace Common {
using namespace AudioManagerConstants;
using Engine::AudioSource;

static constexpr auto kFreeAudioSourceName = "Free Audio Source";

static std::string NameOf(const AudioChannel& channel) {
  auto* number = std::get_if<int>(&channel);
  return number ? std::to_string(*number) : std::get<std::string>(channel);
}
static ILogger& Logger() {
  static auto logger = GetLogger<AudioManager>();
  return *logger;
}

AudioManager::AudioManager(Ref<IAssetProvider> assetProvider) : _assetProvider(std::move(assetProvider)) {
  _instance = this;
}

AudioManager::~AudioManager() {
  if (_instance == this) _instance = nullptr;
}

Task<> AudioManager::Initialize(CancellationToken) {
  _audioSourcesParent = Engine::Scene::Current().Root().Add("AudioSources");
  for (int i = 0; i < AudioSourcesCountOnStart; ++i) _freeAudioSourcesPool.push_back(CreateNewAudioSource());
  _audioMixer = co_await _assetProvider->LoadAsync<Engine::AudioMixer>("AudioMixer");
}

// Gathers the voices in use into the pool, so that one loop ends them all. Play becomes 0, which
// no play has as its number, so plays that still wait see that they lost their voice and leave it
// alone.
void AudioManager::Dispose() {
  for (auto& [channel, voices] : std::exchange(_activeChannels, {})) {
    for (auto& voice : voices) _freeAudioSourcesPool.push_back(voice);
  }
  for (auto& voice : std::exchange(_freeAudioSourcesPool, {})) {
    voice->Play = 0;
    if (voice->Source) voice->Source->Owner().Destroy();
  }
  if (_audioSourcesParent) Engine::KillTweens(_audioSourcesParent);  // fades of the music
  _busy = 0;
  _assetProvider->Dispose();
  if (_instance == this) _instance = nullptr;
}

// ---- sources

AudioManager::VoiceRef AudioManager::CreateNewAudioSource() {
  auto& parent = _audioSourcesParent ? *_audioSourcesParent : Engine::Scene::Current().Root();
  auto voice = std::make_shared<Voice>();
  voice->Source = parent.Add(kFreeAudioSourceName).Add<AudioSource>();
  return voice;
}

// Finds the voice for a play. A full channel gives its first voice when forced, else null, and
// _busy stays as it is, since no source is added. A channel without voices takes one even if
// MaxChannelsProvided is 0. The entry that the subscript makes is filled before the return, so the
// map holds no empty list, which FirstVoice relies on.
AudioManager::VoiceRef AudioManager::GetAudioSource(const AudioConfig& config, const AudioChannel& channel,
                                                    bool isForceStopSound) {
  auto& voices = _activeChannels[channel];
  if (!voices.empty() && int(voices.size()) >= config.MaxChannelsProvided) {
    return isForceStopSound ? voices.front() : nullptr;
  }
  VoiceRef voice;
  while (!voice && !_freeAudioSourcesPool.empty()) {
    if (_freeAudioSourcesPool.back()->Source) voice = _freeAudioSourcesPool.back();
    _freeAudioSourcesPool.pop_back();
  }
  if (!voice) voice = CreateNewAudioSource();
  ++_busy;
  return voices.emplace_back(std::move(voice));
}

// Ends a voice's stay on its channel. When the voice isn't there any more nothing happens, so a
// second call can't lower _busy twice.
void AudioManager::Release(const AudioChannel& channel, const VoiceRef& voice) {
  auto found = _activeChannels.find(channel);
  if (found == _activeChannels.end() || !std::erase(found->second, voice)) return;
  if (found->second.empty()) _activeChannels.erase(found);
  --_busy;
  voice->Play = 0;
  if (!voice->Source) return;
  // Makes a fade that still runs on this voice give up at its next frame, before it can change the
  // volume set below.
  ++voice->Fades;
  voice->Source->SetClip(nullptr);
  voice->Source->SetVolume(1);
  voice->Source->SetGroup(nullptr, "");
  voice->Source->Owner().SetName(kFreeAudioSourceName);
  _freeAudioSourcesPool.push_back(voice);
}

AudioManager::Voice* AudioManager::FirstVoice(const AudioChannel& channel) const {
  auto found = _activeChannels.find(channel);
  return found == _activeChannels.end() ? nullptr : found->second.front().get();
}

AudioSource* AudioManager::FirstSource(const AudioChannel& channel) const {
  auto* voice = FirstVoice(channel);
  return voice ? voice->Source.Get() : nullptr;
}

// ---- playing

Task<> AudioManager::Fade(VoiceRef voice, float to, float seconds, CancellationToken token) {
  // Raising the counter retires the fade before: if that one holds 4 and this one takes 5, the
  // older sees the difference after its next frame and leaves the volume alone.
  int fade = ++voice->Fades;
  float from = voice->Source->Volume();
  double began = FrameLoop::Main().Now(Clock::Unscaled);
  for (float share = 0; share < 1;) {
    if (seconds > 0) co_await NextFrame(token);
    if (fade != voice->Fades || !voice->Source) co_return;
    // From 0.8 to 0 in 0.5 seconds: after 0.25 the share is 0.5 and the volume 0.4. With zero
    // seconds the share is 1 at once and the loop ends without waiting for a frame.
    share = seconds > 0 ? std::min(1.f, float(FrameLoop::Main().Now(Clock::Unscaled) - began) / seconds) : 1;
    voice->Source->SetVolume(from + (to - from) * share);
  }
}

Task<> AudioManager::PlayAudio(Ref<const AudioConfig> audioConfig, CancellationToken token, PlayOptions options) {
  token.ThrowIfCancelled();
  if (!audioConfig) co_return;
  auto& config = *audioConfig;
  if (config.AudioClips.empty()) {
    std::string name = options.Channel ? NameOf(*options.Channel) : "";
    Logger().Warning("There are no audio clip referenced in config. Will stop the " + name + " chanel.");
    if (options.Channel) StopAudioChannel(*options.Channel);
    co_return;
  }
  if (_busy >= MaxSupportedAudioSourcesCount) {
    Logger().Error(
        "Audio channels overflow. Maintain less that " + std::to_string(MaxSupportedAudioSourcesCount) +
        " active audio channels. Additional info:Audio clip count:" + std::to_string(config.AudioClips.size()) +
        " Chanel name:" + (options.Channel ? NameOf(*options.Channel) : "") +
        " Clip name:" + config.AudioClips[size_t(GetAudioClip(config))]);
    co_return;
  }
  AudioChannel channel = options.Channel ? *options.Channel : AudioChannel(_lastId++);
  auto voice = GetAudioSource(config, channel, options.ForceStopPlayingAudio);
  if (!voice) co_return;
  // Numbers start at 1, so 0 marks a voice that no play has. On a voice taken by force the new
  // number is what tells the former play to let go.
  int play = voice->Play = ++_plays;
  voice->IsStopped = false;
  if (voice->Source) voice->Source->Owner().SetName(NameOf(channel));

  std::exception_ptr failure;
  try {
    co_await Sound(voice, audioConfig, options, token);
  } catch (...) {
    failure = std::current_exception();
  }
  // Another play may have taken the source over meanwhile: then it is that one's to end.
  bool wasCancelled = token.IsCancelled();
  // The fade out gets an empty token, since the play's own one is cancelled already. Afterwards
  // the number is compared again, because the voice may change hands during the fade.
  if (wasCancelled && voice->Play == play && voice->Source && options.Fade != AudioFadeConfig()) {
    co_await Fade(voice, 0, options.Fade.FadeOutDuration, {});
  }
  if (voice->Play == play) Release(channel, voice);
  if (failure && !wasCancelled) std::rethrow_exception(failure);
}

Task<> AudioManager::Sound(VoiceRef voice, Ref<const AudioConfig> config, PlayOptions options,
                           CancellationToken token) {
  int play = voice->Play;
  auto clip = size_t(GetAudioClip(*config));
  // A config that didn't come from LoadAudioConfigAsync may have an empty Loaded; the places added
  // here are null and get filled at first use.
  config->Loaded.resize(config->AudioClips.size());
  if (!config->Loaded[clip]) {
    auto sound = co_await _assetProvider->LoadAsync<Engine::SoundData>(config->AudioClips[clip], token);
    config->Loaded[clip] = std::move(sound);
    // During the load another play may have taken the voice, or somebody stopped the channel. The
    // sound stays in Loaded for the next time.
    if (voice->Play != play || voice->IsStopped) co_return;
  }
  auto& source = *voice->Source;
  ++voice->Fades;  // a sound that it takes the place of may be fading
  source.SetVolume(options.Fade == AudioFadeConfig() ? 1 : 0);
  source.SetClip(config->Loaded[clip]);
  source.SetGroup(_audioMixer, config->AudioMixerGroup);
  source.SetLoop(options.Loop.value_or(config->Loop));
  // For a sound of one second, 0.4 begins there, while 1.5 lies past the end and begins at 0.
  source.Play(options.PlaybackTime <= source.Length() ? options.PlaybackTime : 0);
  if (options.Fade != AudioFadeConfig()) co_await Fade(voice, 1, options.Fade.FadeInDuration, token);
  // StopAudioChannel only silences the source; this loop then ends, and PlayAudio releases the
  // voice.
  while (voice->Play == play && voice->Source && voice->Source->IsPlaying()) {
    co_await NextFrame(token, FramePoint::LastPostLateUpdate);
  }
}

void AudioManager::StopAudioChannel(const AudioChannel& channel) {
  auto* voice = FirstVoice(channel);
  if (!voice) return;
  // Reaches a play that is still loading: its source has nothing to stop yet, and Sound reads the
  // flag after the load.
  voice->IsStopped = true;
  if (voice->Source) voice->Source->Stop();
}

void AudioManager::StopAndCleanUpChannel(const AudioChannel& channel) {
  StopAudioChannel(channel);
  if (auto found = _activeChannels.find(channel); found != _activeChannels.end()) {
    // The copy is needed: Release erases the entry from this very list, and a reference into it
    // wouldn't outlive that.
    Release(channel, VoiceRef(found->second.front()));
  }
}

float AudioManager::GetPlaybackTime(const AudioChannel& channel) const {
  auto* source = FirstSource(channel);
  return source ? float(source->Time()) : 0;
}

Task<> AudioManager::FadeToVolume(bool isActive, AudioChannel channel, float volume, AudioFadeConfig fade,
                                  CancellationToken token) {
  auto* source = FirstSource(channel);
  if (!source || !source->IsPlaying() || fade == AudioFadeConfig()) return {};
  return Fade(_activeChannels[channel].front(), volume, isActive ? fade.FadeInDuration : fade.FadeOutDuration,
              std::move(token));
}

Task<> AudioManager::FadeChannel(bool isActive, AudioChannel channel, AudioFadeConfig fade, CancellationToken token) {
  return FadeToVolume(isActive, std::move(channel), isActive ? 1 : 0, fade, std::move(token));
}

Task<> AudioManager::FadeOutAndStopChannel(AudioChannel channel, AudioFadeConfig fade, CancellationToken token) {
  auto found = _activeChannels.find(channel);
  if (found == _activeChannels.end()) co_return;
  VoiceRef voice = found->second.front();
  auto faded = FadeChannel(false, channel, fade, std::move(token));
  // Read after FadeChannel was called, since Fade raises the counter before its first wait: if it
  // goes from 3 to 4, own must be 4, or the comparison below would fail and the channel would play
  // on.
  int own = voice->Fades, play = voice->Play;
  co_await std::move(faded);
  // Its owner may have ended it meanwhile, whose fade then goes on, or another sound takes its place once it is loaded.
  if (voice->Fades == own && voice->Play == play) StopAudioChannel(channel);
}

// ---- the mixer

void AudioManager::SnapshotTransition(AudioSnapshot snapshot, float seconds) {
  if (_audioMixer && _audioMixer->TransitionTo(::ToText(snapshot), seconds)) return;
  Logger().Error("There is no such snapshot. Sync enum " + DottedName(TypeName<AudioSnapshot>) +
                 " with actual snapshots in mixer");
}

static float VolumeOf(bool isActive) { return isActive ? EnabledGroupVolume : DisabledGroupVolume; }

void AudioManager::SetSfxVolumeActive(bool isActive) {
  if (_audioMixer) _audioMixer->SetParameter(SfxGroup, VolumeOf(isActive));
}

void AudioManager::SetMusicVolumeActive(bool isActive) {
  _isMusicActive = isActive;
  if (_audioMixer) _audioMixer->SetParameter(MusicGroup, VolumeOf(isActive));
}

// Begins at the opposite end, not at the present volume: switching on goes from -80 to 0.
Task<> AudioManager::SetMusicVolumeActiveAsync(bool isActive, CancellationToken token) {
  _isMusicActive = isActive;
  return SetMusicVolumeAsyncInner(VolumeOf(!isActive), VolumeOf(isActive),
                                  isActive ? Engine::Ease::OutSine : Engine::Ease::InSine, std::move(token));
}

// With the music switched off it returns a finished task, as moving from -80 to -6 would make the
// music heard.
Task<> AudioManager::SetMusicVolumeAsync(float to, CancellationToken token, Engine::Ease ease) {
  if (!_isMusicActive || !_audioMixer) return {};
  return SetMusicVolumeAsyncInner(_audioMixer->Parameter(MusicGroup), to, ease, std::move(token));
}

Task<> AudioManager::SetDefaultMusicVolumeAsync(CancellationToken token, Engine::Ease ease) {
  return SetMusicVolumeAsync(EnabledGroupVolume, std::move(token), ease);
}

Task<> AudioManager::SetMusicVolumeAsyncInner(float from, float to, Engine::Ease ease, CancellationToken token) {
  if (!_audioMixer || !_audioSourcesParent) return {};
  auto set = [mixer = _audioMixer](float volume) { mixer->SetParameter(MusicGroup, volume); };
  return Engine::TweenValue(*_audioSourcesParent, from, to, MusicFadeDuration, set)
      .By(ease)
      .On(Clock::Unscaled)
      .Await(std::move(token), Engine::OnCancel::CompleteAndEnd);
}

}  // namespace Common
