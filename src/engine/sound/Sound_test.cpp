/*
 * Tests mixing, playing, streaming and fading of sounds without a sound card. The tests move the
 * game's time on by stepping the frame loop, so seconds of sound pass without waiting for them.
 * Sounds are made in memory, wrapped as WAV files or taken from the installed music. Where it
 * matters what is heard, a Recording stands in for the card and its file is read back as samples.
 * The frame loop and the card are shared by all tests, so each one that opens a card closes it
 * again.
 */
#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>
#include <numeric>

#include "base/Files.h"
#include "base/RunToEnd.h"
#include "base/TestFolder.h"
#include "base/Workers.h"
#include "engine/content/Bundle.h"
#include "engine/content/BundleFormat.h"
#include "engine/content/Catalogue.h"
#include "engine/content/SoundStream.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/SoundOutput.h"

using namespace Engine;

namespace {
// All samples are zero, as only the length matters here. Samples merely looks into the vector, so
// Memory has to keep it alive.
Ref<SoundData> Tone(double seconds) {
  auto memory = std::make_shared<std::vector<std::int16_t>>(size_t(seconds * 8000));
  auto sound = std::make_shared<SoundData>();
  sound->Rate = 8000;
  sound->Samples = *memory;
  sound->Memory = memory;
  return sound;
}
// The bytes aren't copied and have no owner, so the string must outlive whatever reads them.
StoredBytes Stored(const std::string& file) {
  return {{reinterpret_cast<const std::uint8_t*>(file.data()), file.size()}, nullptr};
}
// Map names no volumes, so a transition to it would bring every group to 0, Sfx from its -6 too.
Ref<AudioMixer> Mixer() {
  return AudioMixer::Read(R"({
    "groups": [{"name": "Master"}, {"name": "Music", "parent": "Master", "parameter": "Music"},
               {"name": "Sfx", "parent": "Master", "parameter": "SFX", "volume": -6}],
    "snapshots": [{"name": "Map"}, {"name": "Playfield", "volumes": {"Music": -20, "Master": -20}}]})");
}
void Step(double seconds) { FrameLoop::Main().Step(seconds); }

/// The library asks for it once, when it is first used.
void UseNoCard() { setenv("ALSOFT_DRIVERS", "null", 1); }

/// Takes the place of a sound card.
class Recording {
 public:
  Recording() {
    // Has to come before Record, which may be the first to use the library.
    UseNoCard();
    SoundOutput::Record(_file);
  }
  // After End the card is already gone and this does nothing; it matters when a test is left
  // early.
  ~Recording() { SoundOutput::Close(); }
  void Run(double seconds) {
    constexpr double kFrame = 1. / 60;
    for (double time = 0; time < seconds; time += kFrame) {
      // Work handed to the workers is done before the clock moves, so results don't hang on their
      // speed.
      Workers::WaitUntilIdle();
      Step(kFrame);
    }
  }
  std::vector<std::int16_t> End() {
    SoundOutput::Close();
    std::string file = Files::Read(_file).value();
    // Asks for up to ten seconds, more than any test here records. The stream must not outlive
    // this line, since it reads from the local string.
    return SoundStream(Stored(file)).Read(10, false);
  }

 private:
  // Stands before _file, whose path is made from it.
  TestFolder _folder;
  std::string _file = _folder.Path / "sound.wav";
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
  // Now 2.1 seconds have passed, beyond the length of 2.
  Step(0.6);
  CHECK(!source.IsPlaying());

  // The sound has run out, so this doesn't start it again. Begun at 1, it is at 2.5 after the
  // step, which is 0.5 in the second round.
  source.SetLoop(true);
  source.Play(1);
  Step(1.5);
  CHECK(source.IsPlaying());
  CHECK(source.Time() == doctest::Approx(0.5));
  // Reaches Stop through OnDisabled.
  source.Owner().SetActive(false);
  CHECK(!source.IsPlaying());
}

TEST_CASE("groups add up, parameters stay beside snapshots") {
  auto mixer = Mixer();
  // Turns the factor back into decibels, where the shares of the groups can simply be added.
  auto decibels = [&](const char* group) { return 20 * std::log10(mixer->Gain(group)); };
  CHECK(decibels("Sfx") == doctest::Approx(-6));
  CHECK(mixer->SetParameter("Music", -14));
  CHECK(mixer->Parameter("Music") == -14);
  CHECK(!mixer->SetParameter("Voices", 0));
  CHECK(mixer->TransitionTo("Playfield", 2));
  Step(1);
  // Halfway, Music and Master have each moved from 0 to -10; the setting of -14 stands beside
  // that.
  CHECK(decibels("Music") == doctest::Approx(-14 - 20));
  Step(1);
  // One step more than the two seconds need: the volumes stay at -20 each and don't move past it.
  Step(1);
  CHECK(decibels("Music") == doctest::Approx(-14 - 40));
  CHECK(!mixer->TransitionTo("Shop", 0));
  mixer->SetParameter("Music", AudioMixer::kSilent);
  CHECK(mixer->Gain("Music") == 0);
  // A group above itself would keep Gain walking round for ever.
  CHECK_THROWS_AS(AudioMixer::Read(R"({"groups": [{"name": "a", "parent": "a"}]})"), JsonError);
}

TEST_CASE("the game's mixer has what the game switches") {
  // The path is relative, so the test must run in the folder that holds content.
  auto mixer = AudioMixer::Read(*Files::Read("content/sounds/mixer.json"));
  for (auto* parameter : {"Music", "SFX"}) CHECK(mixer->SetParameter(parameter, -80));
  for (auto* snapshot : {"Map", "Playfield"}) CHECK(mixer->HasSnapshot(snapshot));
}

TEST_CASE("a stream goes round without a gap and rises where it begins in the middle") {
  constexpr int kCount = 1000;
  std::vector<std::int16_t> rising(kCount);
  // Starts at 10, so a sample of 0 can't come from the file itself.
  std::iota(rising.begin(), rising.end(), 10);
  std::string file = WavFile(8000, 1, rising);

  SoundStream stream(Stored(file));
  CHECK(stream.Seconds() == 0.125);
  // A quarter of a second is 2000 samples, exactly two rounds.
  auto rounds = stream.Read(0.25, true);
  REQUIRE(rounds.size() == 2 * kCount);
  CHECK(std::equal(rising.begin(), rising.end(), rounds.begin()));
  CHECK(std::equal(rising.begin(), rising.end(), rounds.begin() + kCount));
  // This is sample 500, so 500 are left, though a whole second is asked for.
  stream.Seek(0.0625);
  auto rest = stream.Read(1, false);
  REQUIRE(rest.size() == kCount / 2);
  // The file holds 510 here; the stream starts from silence and rises to the music.
  CHECK(rest[0] == 0);
  CHECK(std::ranges::is_sorted(rest));
  // Twenty bytes end within the WAV header, which gives a length of 0 and no exception.
  CHECK(SoundStream(Stored(file.substr(0, 20))).Seconds() == 0);
}

TEST_CASE("music is read from its bundle while it plays, and ends for good where the file was cut") {
  TestFolder folder;
  const std::filesystem::path file = folder.Path / "tune.bundle";
  auto tune = Bundle::Open(FindInstalledContent() / "music.bundle")->Read("music_mine");
  std::vector<PackedBlock> blocks;
  for (auto& block : tune.Blocks) {
    // Stored unpacked, so cutting away half of the file takes about half of the music.
    blocks.push_back(Pack({reinterpret_cast<const char*>(block.Bytes.data()), block.Bytes.size()}, Packing::None));
  }
  BundleWriter writer;
  writer.Add(tune.Key, tune.Kind, blocks);
  const std::string good = writer.Finish();
  // Linux lists the open files of the process as links in this folder. The link of a removed file
  // has " (deleted)" after its path, so only the start is compared.
  auto isOpen = [&] {
    return std::ranges::any_of(std::filesystem::directory_iterator("/proc/self/fd"), [&](auto& open) {
      std::error_code closed;
      return std::filesystem::read_symlink(open, closed).string().starts_with(file.string());
    });
  };

  for (double left : {1., 0.5, 0.}) {
    CAPTURE(left);
    std::ofstream(file) << good;
    auto sound = AssetReader<SoundData>::Read(Bundle::Open(file)->Read(tune.Key));
    const double length = sound->Seconds();
    std::optional<SoundStream> stream(sound->Packed);
    auto hears = [&] { return !stream->Read(1, true).empty(); };
    REQUIRE(hears());
    // Cuts the file while the stream has it open, so the loss shows in later reads. Removing it
    // then takes only the name: what is open stays readable.
    std::filesystem::resize_file(file, std::uintmax_t(double(good.size()) * left));
    std::filesystem::remove(file);
    // Counts the second read above. Two rounds are the limit, as a whole file would loop without
    // end.
    double heard = 1;
    while (heard < 2 * length && hears()) ++heard;
    if (left == 1) {
      CHECK(heard >= 2 * length);
    } else {
      // Heard in steps of a second, so the place of the cut is only met within a fifth of the
      // length.
      CHECK(std::abs(heard - left * length) < 0.2 * length);
      // Though it loops, a stream that met the cut doesn't begin again, and a new one on the same
      // sound gives nothing either.
      CHECK(!hears());
      CHECK(SoundStream(sound->Packed).Read(1, true).empty());
    }
    CHECK(isOpen());
    // The file may close only when both the stream and the sound are gone.
    stream.reset();
    sound = nullptr;
    CHECK(!isOpen());
  }
}

TEST_CASE("what is stopped ends without a click, an effect at once and music in a moment") {
  constexpr int kRate = 44100, kHz = 210, kLoudest = 16000;
  std::vector<std::int16_t> tone(kRate);  // its end leads back to its start
  for (int i = 0; i < kRate; ++i) tone[size_t(i)] = std::int16_t(kLoudest * std::sin(2 * M_PI * kHz * i / kRate));
  std::string file = WavFile(kRate, 1, tone);
  auto sound = std::make_shared<SoundData>();
  // The effect comes first, because the second pass gives the same sound its packed form.
  for (bool isMusic : {false, true}) {
    CAPTURE(isMusic);
    if (isMusic) {
      sound->Packed = Stored(file);
      sound->PackedSeconds = 1;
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
    // Left and right alternate, so steps of 2 stay on one side; starting at 2 leaves a sample
    // before it to compare with.
    for (size_t i = 2; i < heard.size(); i += 2) {  // of the left side
      double time = double(i) / 2 / kRate;
      int value = std::abs(heard[i]);
      loudest = std::max(loudest, value);
      steepest = std::max(steepest, std::abs(heard[i] - heard[i - 2]));
      // The last time above near silence, less the last time near full loudness, is how long the
      // fade took.
      if (value > 10) ended = time;
      if (value > loudest * 0.95) faded = time;
    }
    REQUIRE(loudest > 1000);
    // Between two samples a sine climbs by at most 2 * pi * 210 / 44100 of its peak, about 3
    // percent. A click would be far steeper than the 30 percent of room given here.
    CHECK(steepest < 1.3 * loudest * 2 * M_PI * kHz / kRate);
    CHECK(ended - faded > (isMusic ? 0.2 : 0.002));
    CHECK(ended - faded < (isMusic ? 0.6 : 0.1));
  }
}

TEST_CASE("music goes on through a long frame") {
  constexpr int kRate = 8000, kLoud = 1000;
  // A constant level, so that any gap shows as a drop.
  std::string file = WavFile(kRate, 1, std::vector<std::int16_t>(kRate, 10 * kLoud));
  auto sound = std::make_shared<SoundData>();
  sound->Packed = Stored(file);
  sound->PackedSeconds = 1;
  Recording recording;
  Scene scene;
  auto& source = scene.Root().Add("sound").Add<AudioSource>();
  source.SetClip(sound);
  source.SetLoop(true);
  source.Play();
  recording.Run(0.5);
  // One frame twice as long as the music that lies ready. SoundOutput records it in steps of 2
  // seconds and reads on before each, or the queue would run dry.
  Step(8);
  auto heard = recording.End();
  // Leaves out a tenth at either end, where the sound begins and is closed.
  auto middle = std::span(heard).subspan(heard.size() / 10, heard.size() * 8 / 10);
  CHECK(std::ranges::all_of(middle, [](int value) { return value > kLoud; }));
}

TEST_CASE("the sound card may open and close while sounds play") {
  UseNoCard();
  Scene scene;
  auto& source = scene.Root().Add("sound").Add<AudioSource>();
  source.SetClip(Tone(5));
  // There is no card yet, so the source keeps time without a voice.
  source.Play();
  // Opening gives the sound that already plays its voice.
  RunToEnd(SoundOutput::OpenAsync());
  source.SetVolume(0.5f);
  source.Play(2);
  source.Stop();
  // Closes while the stopped voices are still held. The test has no checks: it is enough that
  // these calls go through in this order.
  SoundOutput::Close();
}
