#include "engine/sound/SoundOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <thread>

#include "base/Workers.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/MusicReader.h"
#include "engine/sound/SoundRecording.h"

namespace Engine::SoundOutput {

namespace {
// Music never jumps in loudness, however it is stopped or silenced: from full to nothing takes this long.
constexpr double kMusicFade = 0.6;
// The card itself moves to a new loudness within some 25 ms. Until then a sound that was stopped goes on.
constexpr double kEffectFade = 0.06;

struct Buffer {
  Weak<SoundData> Of;
  ALuint Name = 0;
};

struct Voice {
  Ref<SoundData> Sound;
  float Gain = 0, Wanted = 0;
  std::optional<Deadline> End;  // it was stopped
  bool IsMusic = false;         // its source is the reader's
};

struct Card {
  ALCdevice* Device = nullptr;
  ALCcontext* Context = nullptr;
  std::map<const SoundData*, Buffer> Buffers;
  std::map<ALuint, Voice> Voices;
  std::optional<SoundRecording> Record;  // in place of a sound card
  std::optional<MusicReader> Music;
  Subscription Frames;

  Card() {
    Device = alcOpenDevice(nullptr);
    if (Device) Context = alcCreateContext(Device, nullptr);
  }
  explicit Card(std::filesystem::path recording) : Record(std::move(recording)) {
    Device = static_cast<ALCdevice*>(Record->Device());
    if (Device) Context = alcCreateContext(Device, SoundRecording::kForm);
  }
  ~Card() {
    Music.reset();
    alcMakeContextCurrent(nullptr);
    if (Context) alcDestroyContext(Context);
    if (Device) alcCloseDevice(Device);
  }
  Card(const Card&) = delete;
};

std::unique_ptr<Card> gCard;
bool gClosed = false;

// A sound that plays is held by its voice, so the buffer of one that is gone is free.
ALuint BufferOf(const Ref<SoundData>& sound) {
  std::erase_if(gCard->Buffers, [](auto& entry) {
    if (!entry.second.Of.expired()) return false;
    alDeleteBuffers(1, &entry.second.Name);
    return true;
  });
  auto& buffer = gCard->Buffers[sound.get()];
  if (!buffer.Name) {
    alGenBuffers(1, &buffer.Name);
    alBufferData(buffer.Name, sound->Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, sound->Samples.data(),
                 ALsizei(sound->Samples.size_bytes()), sound->Rate);
    buffer.Of = sound;
  }
  return buffer.Name;
}

Voice* Find(ALuint source) {
  if (!gCard) return nullptr;
  auto found = gCard->Voices.find(source);
  return found == gCard->Voices.end() ? nullptr : &found->second;
}

void Delete(ALuint source) {
  if (gCard->Voices.extract(source).mapped().IsMusic) return gCard->Music->End(source);
  alSourceStop(source);
  alDeleteSources(1, &source);
}

// Records the game's time, however long the frame was.
void GoOnRecording(double seconds) {
  while (seconds > 0) {
    gCard->Music->Read();
    double step = std::min(seconds, MusicReader::kReady / 2);
    gCard->Record->GoOn(step);
    seconds -= step;
  }
}

void Update() {
  constexpr double kUsualFrame = 0.05;  // a late one moves the loudness no further
  double passed = std::min(FrameLoop::Main().Delta(Clock::Unscaled), kUsualFrame);
  std::vector<ALuint> stopped;
  for (auto& [source, voice] : gCard->Voices) {
    if (voice.End && voice.End->IsOver()) stopped.push_back(source);
    if (voice.Gain != voice.Wanted) {
      auto step = float(passed / (voice.IsMusic ? kMusicFade : kEffectFade));
      voice.Gain = std::clamp(voice.Wanted, voice.Gain - step, voice.Gain + step);
      alSourcef(source, AL_GAIN, voice.Gain);
    }
  }
  for (ALuint source : stopped) Delete(source);
  if (gCard->Record) GoOnRecording(FrameLoop::Main().Delta(Clock::Unscaled));
}

void Use(std::unique_ptr<Card> card) {
  gCard = std::move(card);
  alcMakeContextCurrent(gCard->Context);
  gCard->Music.emplace(!gCard->Record);
  gCard->Frames = FrameLoop::Main().Attach(FramePoint::End, Update);
  AudioSource::MakeAudible();
}

void IgnoreMessage(const char* /*file*/, int /*line*/, const char* /*function*/, int /*error*/, const char*, ...) {}
}  // namespace

void SilenceLibraries() {
  ::setenv("ALSOFT_LOGLEVEL", "0", false);
  // ALSA comes with the libraries that use it, if at all.
  auto setHandler =
      reinterpret_cast<int (*)(decltype(&IgnoreMessage))>(::dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"));
  if (setHandler) setHandler(IgnoreMessage);
}

Task<> OpenAsync() {
  gClosed = false;
  auto card = co_await RunOnWorker([] { return std::make_unique<Card>(); });
  if (!gClosed && !gCard && card->Context) Use(std::move(card));
}

void Record(std::filesystem::path file) {
  auto card = std::make_unique<Card>(std::move(file));
  if (!card->Context) throw Error("The sound can't be recorded.");
  Use(std::move(card));
}

void Close() {
  gClosed = true;
  if (!gCard) return;
  alListenerf(AL_GAIN, 0);
  if (gCard->Record) {
    GoOnRecording(kEffectFade);
    gCard->Record->Save();
  } else {
    std::this_thread::sleep_for(std::chrono::duration<double>(kEffectFade));
  }
  gCard = nullptr;
}

void SetPaused(bool paused) {
  if (!gCard || !alcIsExtensionPresent(gCard->Device, "ALC_SOFT_pause_device")) return;
  auto call = reinterpret_cast<LPALCDEVICEPAUSESOFT>(
      alcGetProcAddress(gCard->Device, paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
  if (call) call(gCard->Device);
}

unsigned Play(const Ref<SoundData>& sound, double from, bool loop, float gain) {
  if (!gCard) return 0;
  ALuint source = 0;
  alGetError();
  alGenSources(1, &source);
  if (alGetError() != AL_NO_ERROR) return 0;  // the card has no voice left
  alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
  auto& voice = gCard->Voices[source];
  voice.Sound = sound;
  voice.Wanted = gain;
  voice.IsMusic = sound->IsPacked();
  voice.Gain = voice.IsMusic || from == 0 ? gain : 0;  // the middle of an effect rises, as a stream does by itself
  alSourcef(source, AL_GAIN, voice.Gain);
  if (!voice.IsMusic) {
    alSourcei(source, AL_BUFFER, ALint(BufferOf(sound)));
    alSourcei(source, AL_LOOPING, loop);
    alSourcef(source, AL_SEC_OFFSET, float(from));
    alSourcePlay(source);
  } else {
    gCard->Music->Begin(source, sound->Packed, from, loop);
  }
  return source;
}

void SetGain(unsigned source, float gain) {
  auto* voice = Find(source);
  if (!voice) return;
  voice->Wanted = gain;
  if (voice->IsMusic) return;
  voice->Gain = gain;
  alSourcef(source, AL_GAIN, gain);
}

void Stop(unsigned source) {
  auto* voice = Find(source);
  if (!voice) return;
  SetGain(source, 0);
  voice->End.emplace((voice->IsMusic ? kMusicFade : 0) + kEffectFade, Clock::Unscaled);
}

}  // namespace Engine::SoundOutput
