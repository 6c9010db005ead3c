/*
 * Checks the manager and the components in a scene whose time is moved by hand. Tests build a
 * Stage, start sounds, step FrameLoop::Main and look at the sources that play; Sounds hands out
 * one second of silence for every clip, so ends and fades fall at known moments. A task runs up to
 * its first wait when it is called, so a sound can be counted right after PlayAudio, without a
 * step. The frame loop is shared between tests, which is why Stage ends its plays when it goes.
 */
#include <doctest/doctest.h>

#include "assets/provider/AssetProviderFixture.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/templates/TreeFile.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/audio/AudioManager.h"

using namespace Common;
using Engine::AudioSource;

namespace {
/// Every sound lasts a second.
struct Sounds : AssetProviderFixture {
  Task<Ref<const void>> Load(std::string key, const AssetType&, CancellationToken) override {
    if (key == "AudioMixer") {
      co_return Engine::AudioMixer::Read(
          R"({"groups": [{"name": "Music", "parameter": "Music"}, {"name": "SFX", "parameter": "SFX"}],
              "snapshots": [{"name": "Playfield"}]})");
    }
    auto samples = std::make_shared<std::vector<std::int16_t>>(8000);
    auto sound = std::make_shared<Engine::SoundData>();
    sound->Rate = 8000;
    sound->Samples = *samples;
    // Keeps the samples alive as long as the sound, after the local reference is gone.
    sound->Memory = samples;
    co_return sound;
  }
};

// Scene stands before Audio: it must exist when Initialize adds the sources, and members are
// destroyed in reverse, so the manager goes first.
struct Stage {
  Engine::Scene Scene;
  Ref<AudioManager> Audio = std::make_shared<AudioManager>(std::make_shared<Sounds>());
  Stage() { RunToEnd(Audio->Initialize()); }
  ~Stage() {
    Audio->Dispose();
    // Forgotten plays may still wait for a frame; these steps let them go on to their end while
    // the scene exists.
    Step();
    Step();
  }
  static void Step(double seconds = 0.1) { FrameLoop::Main().Step(seconds); }
  /// How many sounds are heard; of one channel when it is named.
  int Heard(std::string_view channel = {}) {
    int count = 0;
    for (auto* source : Scene.Root().AllBelow<AudioSource>()) {
      // PlayAudio names the node after its channel, which is how a channel's sources are found
      // here.
      count += source->IsPlaying() && (channel.empty() || source->Owner().Name() == channel);
    }
    return count;
  }
  int Sources() { return int(Scene.Root().AllBelow<AudioSource>().size()); }
};
Ref<AudioConfig> Config(std::vector<std::string> clips, int many = 1, bool loop = false) {
  auto config = std::make_shared<AudioConfig>();
  config->AudioClips = std::move(clips);
  config->MaxChannelsProvided = many;
  config->Loop = loop;
  return config;
}
}  // namespace

TEST_CASE("a channel holds so many sounds; more are not heard unless they are forced") {
  Stage stage;
  auto config = Config({"a", "b", "c"});
  auto first = stage.Audio->PlayAudio(config, {}, {.Channel = "birds"});
  stage.Audio->PlayAudio(config, {}, {.Channel = "birds"}).Forget();
  CHECK(stage.Heard("birds") == 1);
  // The refused play left before choosing a clip, so the turn moved only once.
  CHECK(config->Index == 1);
  stage.Step(0.5);
  stage.Audio->PlayAudio(config, {}, {.Channel = "birds", .ForceStopPlayingAudio = true}).Forget();
  CHECK(stage.Heard("birds") == 1);
  stage.Step(0.7);  // the first would have ended; the one that took its place goes on
  CHECK(first.IsDone());
  CHECK(stage.Heard("birds") == 1);
  // The forced sound began at 0.5 and the time is now 1.2, so it has played for 0.7.
  CHECK(stage.Audio->GetPlaybackTime("birds") == doctest::Approx(0.7));
  stage.Step(0.5);
  CHECK(stage.Heard() == 0);
  CHECK(stage.Sources() == 5);
}

TEST_CASE("a sound that ends doesn't cut the next one on its channel") {
  Stage stage;
  auto config = Config({"a"}, 2);
  stage.Audio->PlayAudio(config, {}, {.Channel = "taps", .Loop = true}).Forget();
  stage.Audio->PlayAudio(config, {}, {.Channel = "taps"}).Forget();
  // The single sound ends at 1.0 and must give back its own voice, not the looping one that is
  // first on the channel.
  stage.Step(1.2);
  CHECK(stage.Heard("taps") == 1);
  stage.Audio->StopAndCleanUpChannel("taps");
  CHECK(stage.Heard() == 0);
}

TEST_CASE("a cancelled sound fades out and gives its source back, also while it fades in") {
  Stage stage;
  for (double after : {0.2, 1.2}) {
    CAPTURE(after);
    CancellationSource source;
    auto played = stage.Audio->PlayAudio(Config({"a"}, 1, true), source.Token(), {.Channel = "m", .Fade = {1, 0.5}});
    for (double t = 0; t < after; t += 0.1) stage.Step();
    source.Cancel();
    stage.Step();
    // 0.3 seconds after the cancel the fade of 0.5 is still going; after 0.5 more it is over.
    stage.Step(0.2);
    CHECK(stage.Heard("m") == 1);
    stage.Step(0.5);
    stage.Step();
    CHECK(played.IsDone());
    CHECK(stage.Heard() == 0);
  }
  CHECK(stage.Sources() == 5);
  CHECK(stage.Scene.Root().AllBelow<AudioSource>().front()->Volume() == 1);
}

TEST_CASE("music fades out whoever ends it: its channel, its owner or both") {
  struct Ending {
    std::string Name;
    bool IsFaded;
    std::optional<double> CancelledAfter;
  };
  // IsFaded ends the music through its channel; CancelledAfter is the time in seconds after which
  // the owner cancels, if it does. In the last case the owner's fade takes over halfway, at a
  // volume of about 0.5, and needs a second of its own from there.
  const Ending endings[] = {{"channel", true, {}}, {"owner", false, 0}, {"both", true, 0}, {"owner later", true, 0.5}};
  for (auto& [name, isFaded, cancelledAfter] : endings) {
    CAPTURE(name);
    Stage stage;
    CancellationSource owner;
    Common::AudioFadeConfig fade{1, 1};
    stage.Audio->PlayAudio(Config({"a"}, 1, true), owner.Token(), {.Channel = "music", .Fade = fade}).Forget();
    for (int i = 0; i < 12; ++i) stage.Step();
    if (isFaded) stage.Audio->FadeOutAndStopChannel("music", fade, {}).Forget();
    float last = 1;
    int frames = 0;
    for (; stage.Heard("music") > 0 && frames < 40; ++frames) {
      // Twenty frames of 0.05 make a second, so 0.5 means frame 10.
      if (cancelledAfter && frames >= *cancelledAfter * 20) owner.Cancel();
      stage.Step(0.05);
      float volume = 0;
      for (auto* source : stage.Scene.Root().AllBelow<AudioSource>()) {
        if (source->IsPlaying()) volume = source->Volume();
      }
      // A fade over one second falls by 0.05 a frame; the limit leaves room for two. Once the
      // sound is gone volume is 0, so being cut off while loud fails here too.
      CHECK(last - volume < 0.11f);
      last = volume;
    }
    CHECK(frames >= 18);
    CHECK(frames < 40);
  }
}

TEST_CASE("music that takes a channel over isn't ended by the fade of what played there") {
  Stage stage;
  Common::AudioFadeConfig fade{1, 1};
  stage.Audio->PlayAudio(Config({"a"}, 1, true), {}, {.Channel = "music", .Fade = fade}).Forget();
  stage.Step(1.1);
  stage.Audio->FadeOutAndStopChannel("music", fade, {}).Forget();
  stage.Step(0.2);
  stage.Audio->PlayAudio(Config({"b"}, 1, true), {}, {.Channel = "music", .ForceStopPlayingAudio = true, .Fade = fade})
      .Forget();
  // 1.5 seconds lead past the moment, 0.8 from here, at which the first fade would have ended and
  // stopped the channel.
  for (int i = 0; i < 15; ++i) stage.Step();
  CHECK(stage.Heard("music") == 1);
  stage.Audio->StopAndCleanUpChannel("music");
}

TEST_CASE("so many sounds may play at once; when they have ended there is room again") {
  Stage stage;
  LogCapture log;
  auto config = Config({"a"});
  for (int i = 0; i < 33; ++i) stage.Audio->PlayAudio(config, {}).Forget();
  CHECK(stage.Heard() == 32);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  stage.Step(1.1);
  stage.Step();
  stage.Audio->PlayAudio(config, {}).Forget();
  CHECK(stage.Heard() == 1);
  CHECK(stage.Sources() == 32);
  // The 32 plays heard first had the numbers 0 to 31 and the refused one drew none, so the last
  // sound is on channel 32.
  stage.Audio->PlayAudio(Config({}), {}, {.Channel = 32}).Forget();  // without sounds it silences its channel
  CHECK(stage.Heard() == 0);
}

TEST_CASE("music is only lowered when it is on") {
  Stage stage;
  auto mixer = [&] {
    stage.Audio->PlayAudio(Config({"a"}), {}).Forget();
    return 0;
  };
  mixer();
  stage.Audio->SetMusicVolumeAsync(AudioManagerConstants::HalfGroupVolume, {}).Forget();
  stage.Audio->SetMusicVolumeActive(true);
  // Now it takes MusicFadeDuration, one second, so it is done after the 1.1 seconds stepped below.
  auto lowered = stage.Audio->SetMusicVolumeAsync(AudioManagerConstants::HalfGroupVolume, {});
  CHECK(!lowered.IsDone());
  stage.Step();
  stage.Step(1);
  CHECK(lowered.IsDone());
  LogCapture log;
  stage.Audio->SnapshotTransition(AudioSnapshot::Playfield, 1);
  CHECK(log.Lines().empty());
  // The mixer of Sounds has only the snapshot Playfield, so this one is reported.
  stage.Audio->SnapshotTransition(AudioSnapshot::Map, 1);
  CHECK(log.Lines() ==
        std::vector<std::string>{"[Common.AudioManager] There is no such snapshot. Sync enum Common.AudioSnapshot with "
                                 "actual snapshots in mixer"});
}

TEST_CASE("a part of a template plays on its own channel and stops what it began") {
  Stage stage;
  auto made = std::make_shared<Engine::Node>("bell");
  auto config = Config({"a"}, 1, true);
  Engine::SharedData::Add<AudioConfig>("Bell", config);
  auto& bell = made->Add<AudioAnimator>();
  ReadJson(R"({"_audioConfigs": ["Bell"]})",
           [&](JsonReader& reader) { ReadMembers(reader, &bell, ClassOf<AudioAnimator>()); });
  stage.Scene.Root().Adopt(made);
  auto choose = [&](int index) {
    bell.AudioConfigIndex = index;
    bell.FieldsApplied();
    return stage.Heard();
  };
  // The sound loops, so within these calls it falls silent only by being stopped; choosing 0 twice
  // must not add a second one.
  CHECK(choose(0) == 1);
  CHECK(choose(0) == 1);
  CHECK(choose(-1) == 0);
  CHECK(choose(0) == 1);
  bell.StopAudio();
}

TEST_CASE("a model's clip names the sounds that it wants") {
  Stage stage;
  LogCapture log;
  auto config = Config({"a"}, 1, true);
  Engine::SharedData::Add<AudioConfig>("Squeak", config);
  RegisterAudioComponents();
  auto mouse = Engine::ReadTree(R"({"components": [{"type": "FBXAudioAdapter", "_objects": {"squeak": "Squeak"}},
      {"type": "Animator", "controller": {"clips": [{"name": "run", "events": [
        {"name": "PlayAudio:squeak"}, {"name": "PlayAudio:roar"}, {"name": "OnStep"}]}]}}]})");
  stage.Scene.Root().Adopt(mouse);
  stage.Step();
  stage.Step();
  // The adapter knows squeak but not roar, and OnStep has no PlayAudio prefix: one sound and one
  // log line are expected from the three events.
  CHECK(stage.Heard() == 1);
  CHECK(log.Lines().size() == 1);
  mouse->Get<FBXAudioAdapter>()->StopAudio();
}
