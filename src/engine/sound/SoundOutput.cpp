#include "engine/sound/SoundOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <thread>

#include "base/Workers.h"
#include "engine/content/SoundStream.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/SoundRecording.h"

namespace Engine::SoundOutput {

namespace {
// Music never jumps in loudness, whoever stops or silences it: from full to nothing takes this long.
constexpr double kMusicFade = 0.6;
// The card itself moves to a new loudness within some 25 ms. Until then a sound that was stopped goes on.
constexpr double kEffectFade = 0.06;
// So much music lies ready for the card, for when frames are late.
constexpr double kPiece = 0.5;
constexpr std::size_t kPieces = 16;

struct Buffer {
  Weak<SoundData> Of;
  ALuint Name = 0;
};

struct Voice {
  Ref<SoundData> Sound;
  float Gain = 0, Wanted = 0;
  std::optional<Deadline> End;  // it was stopped
  // Of music, whose pieces go round between the card and the workers:
  Ref<SoundStream> Stream;
  bool Loops = false, IsReading = false, IsRead = false;
  std::array<ALuint, kPieces> Pieces{};
  std::vector<ALuint> Free;
};

struct Card {
  ALCdevice* Device = nullptr;
  ALCcontext* Context = nullptr;
  std::map<const SoundData*, Buffer> Buffers;
  std::map<ALuint, Voice> Voices;
  std::optional<SoundRecording> Record;  // in place of a sound card
  Subscription Frames;

  Card() {
    Device = alcOpenDevice(nullptr);
    if (Device) Context = alcCreateContext(Device, nullptr);
  }
  explicit Card(std::filesystem::path recording) : Record(std::move(recording)) {
    Device = Record->Device();
    if (Device) Context = alcCreateContext(Device, SoundRecording::kForm);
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

void Fill(ALuint buffer, int channels, int rate, std::span<const std::int16_t> samples) {
  alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
               ALsizei(samples.size_bytes()), rate);
}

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
    Fill(buffer.Name, sound->Channels, sound->Rate, sound->Samples);
    buffer.Of = sound;
  }
  return buffer.Name;
}

Voice* Find(ALuint source) {
  if (!gCard) return nullptr;
  auto found = gCard->Voices.find(source);
  return found == gCard->Voices.end() ? nullptr : &found->second;
}

int Ask(ALuint source, ALenum what) {
  ALint answer = 0;
  alGetSourcei(source, what, &answer);
  return answer;
}

void TakePlayedPieces(ALuint source, Voice& voice) {
  for (int played = Ask(source, AL_BUFFERS_PROCESSED); played > 0; --played) {
    alSourceUnqueueBuffers(source, 1, &voice.Free.emplace_back());
  }
}

Task<> ReadOn(ALuint source) {
  auto stream = Find(source)->Stream;
  bool loops = Find(source)->Loops;
  Find(source)->IsReading = true;
  auto samples = co_await RunOnWorker([stream, loops] { return stream->Read(kPiece, loops); });
  auto* voice = Find(source);
  if (!voice || voice->Stream != stream) co_return;  // it was stopped
  voice->IsReading = false;
  voice->IsRead = samples.empty();
  if (voice->IsRead) co_return;
  TakePlayedPieces(source, *voice);  // one that had run dry would play them again
  ALuint piece = voice->Free.back();
  voice->Free.pop_back();
  Fill(piece, stream->Channels(), stream->Rate(), samples);
  alSourceQueueBuffers(source, 1, &piece);
  if (Ask(source, AL_SOURCE_STATE) != AL_PLAYING) alSourcePlay(source);  // it begins, or the samples came late
}

void Delete(ALuint source) {
  auto voice = std::move(gCard->Voices.extract(source).mapped());
  alSourceStop(source);
  alDeleteSources(1, &source);
  if (voice.Stream) alDeleteBuffers(kPieces, voice.Pieces.data());
}

void Update() {
  constexpr double kUsualFrame = 0.05;  // a late one moves the loudness no further
  double passed = std::min(FrameLoop::Main().Delta(Clock::Unscaled), kUsualFrame);
  std::vector<ALuint> stopped, hungry;
  for (auto& [source, voice] : gCard->Voices) {
    if (voice.End && voice.End->IsOver()) stopped.push_back(source);
    if (voice.Gain != voice.Wanted) {
      auto step = float(passed / (voice.Stream ? kMusicFade : kEffectFade));
      voice.Gain = std::clamp(voice.Wanted, voice.Gain - step, voice.Gain + step);
      alSourcef(source, AL_GAIN, voice.Gain);
    }
    if (voice.Stream) TakePlayedPieces(source, voice);
    if (!voice.Free.empty() && !voice.IsReading && !voice.IsRead) hungry.push_back(source);
  }
  for (ALuint source : hungry) ReadOn(source).Forget();
  for (ALuint source : stopped) Delete(source);
  if (gCard->Record) gCard->Record->GoOn(FrameLoop::Main().Delta(Clock::Unscaled));
}

void Use(std::unique_ptr<Card> card) {
  gCard = std::move(card);
  alcMakeContextCurrent(gCard->Context);
  gCard->Frames = FrameLoop::Main().Attach(FramePoint::End, Update);
  AudioSource::MakeAudible();
}
}  // namespace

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
  if (auto& record = gCard->Record) {
    record->GoOn(kEffectFade);
    record->Save();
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
  voice.Gain = sound->IsPacked() || from == 0 ? gain : 0;  // the middle of an effect rises, as a stream does by itself
  voice.Loops = loop;
  alSourcef(source, AL_GAIN, voice.Gain);
  if (!sound->IsPacked()) {
    alSourcei(source, AL_BUFFER, ALint(BufferOf(sound)));
    alSourcei(source, AL_LOOPING, loop);
    alSourcef(source, AL_SEC_OFFSET, float(from));
    alSourcePlay(source);
  } else {
    voice.Stream = std::make_shared<SoundStream>(sound->Packed, sound->Memory);
    voice.Stream->Seek(from);
    alGenBuffers(kPieces, voice.Pieces.data());
    voice.Free.assign(voice.Pieces.begin(), voice.Pieces.end());
    ReadOn(source).Forget();
  }
  return source;
}

void SetGain(unsigned source, float gain) {
  auto* voice = Find(source);
  if (!voice) return;
  voice->Wanted = gain;
  if (voice->Stream) return;
  voice->Gain = gain;
  alSourcef(source, AL_GAIN, gain);
}

void Stop(unsigned source) {
  auto* voice = Find(source);
  if (!voice) return;
  SetGain(source, 0);
  voice->End.emplace((voice->Stream ? kMusicFade : 0) + kEffectFade, Clock::Unscaled);
}

}  // namespace Engine::SoundOutput
