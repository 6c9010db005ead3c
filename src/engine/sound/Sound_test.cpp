#include <doctest/doctest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <numeric>
#include <thread>

#include "base/Files.h"
#include "base/RunToEnd.h"
#include "engine/content/SoundStream.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/SoundOutput.h"

using namespace Engine;

namespace {
Ref<SoundData> Tone(double seconds) {
  auto memory = std::make_shared<std::vector<std::int16_t>>(size_t(seconds * 8000));
  auto sound = std::make_shared<SoundData>();
  sound->Rate = 8000;
  sound->Samples = *memory;
  sound->Frames = std::int64_t(memory->size());
  sound->Memory = memory;
  return sound;
}
std::string WavFile(int rate, const std::vector<std::int16_t>& samples) {
  std::string file = "RIFF....WAVEfmt ";
  auto put = [&](int value) { file.append(reinterpret_cast<const char*>(&value), sizeof value); };
  for (int value : {16, 1 << 16 | 1, rate, rate * 2, 16 << 16 | 2}) put(value);
  file += "data";
  put(int(samples.size()) * 2);
  return file.append(reinterpret_cast<const char*>(samples.data()), samples.size() * 2);
}
std::span<const std::uint8_t> BytesOf(const std::string& file) {
  return {reinterpret_cast<const std::uint8_t*>(file.data()), file.size()};
}
Ref<AudioMixer> Mixer() {
  return AudioMixer::Read(R"({
    "groups": [{"name": "Master"}, {"name": "Music", "parent": "Master", "parameter": "Music"},
               {"name": "Sfx", "parent": "Master", "parameter": "SFX", "volume": -6}],
    "snapshots": [{"name": "Map"}, {"name": "Playfield", "volumes": {"Music": -20, "Master": -20}}]})");
}
void Step(double seconds) { FrameLoop::Main().Step(seconds); }

/// What the sound card is given, in real time.
class Recording {
 public:
  Recording() {
    std::ofstream(_settings) << "[general]\ndrivers=wave\nfrequency=44100\nsample-type=int16\n[wave]\nfile=" << _file;
    setenv("ALSOFT_CONF", _settings.c_str(), 1);
    RunToEnd(SoundOutput::OpenAsync());
  }
  ~Recording() {
    SoundOutput::Close();
    Files::Delete(_file);
    Files::Delete(_settings);
  }
  void Run(double seconds) {
    constexpr double kFrame = 0.01;
    for (double time = 0; time < seconds; time += kFrame) {
      std::this_thread::sleep_for(std::chrono::duration<double>(kFrame));
      Step(kFrame);
    }
  }
  std::vector<std::int16_t> End() {
    SoundOutput::Close();
    std::string file = Files::Read(_file).value();
    return SoundStream(BytesOf(file), nullptr).Read(10, false);
  }

 private:
  // The library reads its settings once.
  std::string _name = std::filesystem::temp_directory_path() / ("sound_test_" + std::to_string(getpid()));
  std::string _file = _name + ".wav", _settings = _name + ".conf";
};
}  // namespace

TEST_CASE("a sound ends after its length, one that loops doesn't") {
  Scene scene;
  auto& source = scene.Root().Add("sound").Add<AudioSource>();
  source.SetClip(Tone(2));
  source.Play();
  Step(1.5);
  CHECK(source.IsPlaying());
  CHECK(source.Time() == doctest::Approx(1.5));
  Step(0.6);
  CHECK(!source.IsPlaying());

  source.SetLoop(true);
  source.Play(1);
  Step(1.5);
  CHECK(source.IsPlaying());
  CHECK(source.Time() == doctest::Approx(0.5));
  source.Owner().SetActive(false);
  CHECK(!source.IsPlaying());
}

TEST_CASE("groups add up, parameters stay beside snapshots") {
  auto mixer = Mixer();
  auto decibels = [&](const char* group) { return 20 * std::log10(mixer->Gain(group)); };
  CHECK(decibels("Sfx") == doctest::Approx(-6));
  CHECK(mixer->SetParameter("Music", -14));
  CHECK(mixer->Parameter("Music") == -14);
  CHECK(!mixer->SetParameter("Voices", 0));
  CHECK(mixer->TransitionTo("Playfield", 2));
  Step(1);
  CHECK(decibels("Music") == doctest::Approx(-14 - 20));
  Step(1);
  Step(1);
  CHECK(decibels("Music") == doctest::Approx(-14 - 40));
  CHECK(!mixer->TransitionTo("Shop", 0));
  mixer->SetParameter("Music", AudioMixer::kSilent);
  CHECK(mixer->Gain("Music") == 0);
  CHECK_THROWS_AS(AudioMixer::Read(R"({"groups": [{"name": "a", "parent": "a"}]})"), JsonError);
}

TEST_CASE("the game's mixer has what the game switches") {
  auto mixer = AudioMixer::Read(*Files::Read("content/sounds/mixer.json"));
  for (auto* parameter : {"Music", "SFX"}) CHECK(mixer->SetParameter(parameter, -80));
  for (auto* snapshot : {"Map", "Playfield"}) CHECK(mixer->HasSnapshot(snapshot));
}

TEST_CASE("a stream goes round without a gap and rises where it begins in the middle") {
  constexpr int kCount = 1000;
  std::vector<std::int16_t> rising(kCount);
  std::iota(rising.begin(), rising.end(), 10);
  std::string file = WavFile(8000, rising);

  SoundStream stream(BytesOf(file), nullptr);
  CHECK(stream.Frames() == kCount);
  auto rounds = stream.Read(0.25, true);
  REQUIRE(rounds.size() == 2 * kCount);
  CHECK(std::equal(rising.begin(), rising.end(), rounds.begin()));
  CHECK(std::equal(rising.begin(), rising.end(), rounds.begin() + kCount));
  stream.Seek(0.0625);
  auto rest = stream.Read(1, false);
  REQUIRE(rest.size() == kCount / 2);
  CHECK(rest[0] == 0);
  CHECK(std::ranges::is_sorted(rest));
  CHECK(SoundStream(BytesOf(file).first(20), nullptr).Frames() == 0);
}

TEST_CASE("what is stopped ends without a click, an effect at once and music in a moment") {
  constexpr int kRate = 44100, kHz = 210, kLoudest = 16000;
  std::vector<std::int16_t> tone(kRate);  // its end leads back to its start
  for (int i = 0; i < kRate; ++i) tone[size_t(i)] = std::int16_t(kLoudest * std::sin(2 * M_PI * kHz * i / kRate));
  std::string file = WavFile(kRate, tone);
  auto sound = std::make_shared<SoundData>();
  sound->Frames = kRate;
  for (bool isMusic : {false, true}) {
    CAPTURE(isMusic);
    if (isMusic) {
      sound->File = BytesOf(file);
    } else {
      sound->Samples = tone;
    }
    Recording recording;
    Scene scene;
    auto& source = scene.Root().Add("sound").Add<AudioSource>();
    source.SetClip(sound);
    source.SetLoop(true);
    source.Play();
    recording.Run(0.3);
    source.Stop();
    recording.Run(0.6);

    auto heard = recording.End();
    int loudest = 0, steepest = 0;
    double ended = 0, faded = 0;
    for (size_t i = 2; i < heard.size(); i += 2) {  // of the left side
      double time = double(i) / 2 / kRate;
      int value = std::abs(heard[i]);
      loudest = std::max(loudest, value);
      steepest = std::max(steepest, std::abs(heard[i] - heard[i - 2]));
      if (value > 10) ended = time;
      if (value > loudest * 0.95) faded = time;
    }
    REQUIRE(loudest > 1000);
    CHECK(steepest < 1.3 * loudest * 2 * M_PI * kHz / kRate);
    CHECK(ended - faded > (isMusic ? 0.2 : 0.002));
    CHECK(ended - faded < (isMusic ? 0.6 : 0.1));
  }
}

TEST_CASE("the sound card may open and close while sounds play") {
  Recording recording;
  Scene scene;
  auto& source = scene.Root().Add("sound").Add<AudioSource>();
  source.SetClip(Tone(5));
  source.Play();
  SoundOutput::Close();
  RunToEnd(SoundOutput::OpenAsync());
  source.SetVolume(0.5f);
  source.Play(2);
  source.Stop();
}
