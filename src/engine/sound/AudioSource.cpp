/*
 * Plays a sound by the unscaled clock of the frame loop and lets a voice of SoundOutput follow it.
 * Position and end are worked out from _began and not asked of the card, so they hold without one.
 * Sources from Play to Stop stand in one shared list, through which gains are renewed and voices
 * begin once a card opens.
 */
#include "engine/sound/AudioSource.h"

#include "base/FrameLoop.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/SoundOutput.h"

namespace Engine {

static std::vector<AudioSource*>& Playing() {
  static std::vector<AudioSource*> sources;
  return sources;
}

static double Now() { return FrameLoop::Main().Now(Clock::Unscaled); }

void AudioSource::SetClip(Ref<SoundData> clip) {
  if (clip == _clip) return;
  Stop();
  _clip = std::move(clip);
}

void AudioSource::SetGroup(Ref<AudioMixer> mixer, std::string group) {
  _mixer = std::move(mixer);
  _group = std::move(group);
  SoundOutput::SetGain(_voice, Gain());
}

void AudioSource::SetLoop(bool loop) {
  if (loop == _loop) return;
  // Time and IsPlaying both depend on _loop, so they are taken before it changes.
  double time = Time();
  bool plays = IsPlaying();
  _loop = loop;
  if (plays) Play(time);
}

void AudioSource::SetVolume(float volume) {
  _volume = std::clamp(volume, 0.f, 1.f);
  SoundOutput::SetGain(_voice, Gain());
}

float AudioSource::Gain() const { return _volume * (_mixer ? _mixer->Gain(_group) : 1); }

void AudioSource::Play(double from) {
  Stop();
  if (!_clip || !IsActiveAndEnabled()) return;
  _playing = true;
  // Play(1) puts the beginning one second into the past, so Time gives 1 at once.
  _began = Now() - std::clamp(from, 0., Length());
  Playing().push_back(this);
  StartVoice();
}

void AudioSource::Stop() {
  // Play and SetClip call this whether or not something plays; only the first call after a Play
  // goes on.
  if (!std::exchange(_playing, false)) return;
  StopVoice();
  std::erase(Playing(), this);
}

bool AudioSource::IsPlaying() const { return _playing && (_loop || Now() - _began < Length()); }

double AudioSource::Time() const {
  if (!_playing || Length() <= 0) return 0;
  double passed = Now() - _began;
  // After 2.5 seconds a loop of 2 seconds is at 0.5.
  return _loop ? std::fmod(passed, Length()) : std::min(passed, Length());
}

double AudioSource::Length() const { return _clip ? _clip->Seconds() : 0; }

void AudioSource::StartVoice() {
  // A sound that ran out before the card opened gets no voice.
  if (IsPlaying()) _voice = SoundOutput::Play(_clip, Time(), _loop, Gain());
}

void AudioSource::StopVoice() { SoundOutput::Stop(std::exchange(_voice, 0)); }

void AudioSource::ApplyGains() {
  for (auto* source : Playing()) SoundOutput::SetGain(source->_voice, source->Gain());
}

void AudioSource::MakeAudible() {
  for (auto* source : Playing()) source->StartVoice();
}

void AudioSource::Describe(Fields<AudioSource>& f) {
  f("loop", &AudioSource::_loop);
  f("volume", &AudioSource::_volume);
}

}  // namespace Engine
