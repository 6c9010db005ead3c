#include <doctest/doctest.h>

#include "base/Files.h"
#include "base/RunToEnd.h"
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
  sound->Memory = memory;
  return sound;
}
Ref<AudioMixer> Mixer() {
  return AudioMixer::Read(R"({
    "groups": [{"name": "Master"}, {"name": "Music", "parent": "Master", "parameter": "Music"},
               {"name": "Sfx", "parent": "Master", "parameter": "SFX", "volume": -6}],
    "snapshots": [{"name": "Map"}, {"name": "Playfield", "volumes": {"Music": -20, "Master": -20}}]})");
}
void Step(double seconds) { FrameLoop::Main().Step(seconds); }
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

TEST_CASE("the sound card may open and close while sounds play") {
  setenv("ALSOFT_DRIVERS", "null", 1);
  Scene scene;
  auto& source = scene.Root().Add("sound").Add<AudioSource>();
  source.SetClip(Tone(5));
  source.Play();
  RunToEnd(SoundOutput::OpenAsync());
  source.SetVolume(0.5f);
  source.Play(2);
  source.Stop();
  SoundOutput::Close();
}
