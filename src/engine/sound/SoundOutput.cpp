#include "engine/sound/SoundOutput.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include "base/Workers.h"
#include "engine/sound/AudioSource.h"

namespace Engine::SoundOutput {

namespace {
struct Buffer {
  Weak<SoundData> Of;
  ALuint Name = 0;
};

struct Card {
  ALCdevice* Device = nullptr;
  ALCcontext* Context = nullptr;
  std::map<const SoundData*, Buffer> Buffers;

  Card() {
    Device = alcOpenDevice(nullptr);
    if (Device) Context = alcCreateContext(Device, nullptr);
  }
  ~Card() {
    alcMakeContextCurrent(nullptr);
    if (Context) alcDestroyContext(Context);
    if (Device) alcCloseDevice(Device);
  }
  Card(const Card&) = delete;
};

std::unique_ptr<Card> gCard;
bool gClosed = false;

// A sound that plays is held by its source, so the buffer of one that is gone is free.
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
}  // namespace

Task<> OpenAsync() {
  gClosed = false;
  auto card = co_await RunOnWorker([] { return std::make_unique<Card>(); });
  if (gClosed || gCard || !card->Context) co_return;
  gCard = std::move(card);
  alcMakeContextCurrent(gCard->Context);
  AudioSource::MakeAudible();
}

void Close() {
  gClosed = true;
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
  ALuint voice = 0;
  alGetError();
  alGenSources(1, &voice);
  if (alGetError() != AL_NO_ERROR) return 0;  // the card has no voice left
  alSourcei(voice, AL_BUFFER, ALint(BufferOf(sound)));
  alSourcei(voice, AL_LOOPING, loop);
  alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcef(voice, AL_GAIN, gain);
  alSourcef(voice, AL_SEC_OFFSET, float(from));
  alSourcePlay(voice);
  return voice;
}

void SetGain(unsigned voice, float gain) {
  if (gCard && voice) alSourcef(voice, AL_GAIN, gain);
}

void Stop(unsigned voice) {
  if (!gCard || !voice) return;
  alSourceStop(voice);
  alDeleteSources(1, &voice);
}

}  // namespace Engine::SoundOutput
