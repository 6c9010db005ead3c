// Lists the touches and the new screens of a new player that no sound answers, up to STORY_LEVEL (12). The music is
// off. What is heard lies in build/pictures/effects.wav.
#include "base/Files.h"
#include "engine/content/SoundStream.h"
#include "engine/sound/SoundOutput.h"
#include "presentation/audio/AudioManager.h"
#include "tests/Newcomer.h"

namespace {
// Second counts from the making of Notes, which is also about where the recording begins.
struct Moment {
  double Second;
  std::string What;
};

double Now() { return FrameLoop::Main().Now(Clock::Unscaled); }

/// Notes when something is touched, and when another screen comes.
class Notes {
 public:
  explicit Notes(Newcomer& game) : _game(game), _began(Now()) {
    _touches = Engine::Input::Current().PointerPressed.Subscribe([this](Engine::PointerEvent& event) {
      auto* met = Engine::TouchFirst(event.Position).Met.Get();
      auto* handler = met ? Engine::HandlerOf<Engine::IPointerClick>(met) : nullptr;
      // A touch that meets a button is noted with the button's path, anything else only with the
      // screen. Equal texts are counted together later, so the text decides what forms a group.
      bool isButton = handler && handler->Get<Engine::Button>();
      Add(isButton ? "touch " + NameOfScreen(_game) + PathOf(*handler) : "tap on " + NameOfScreen(_game));
    });
    _frames = FrameLoop::Main().Attach(FramePoint::End, [this] {
      // Looks at one frame in four, so a new screen may be noted up to three frames late.
      if (++_frame % 4) return;
      auto name = NameOfScreen(_game);
      if (std::exchange(_screen, name) != name) Add("screen " + name);
    });
  }
  std::vector<Moment> Moments;

 private:
  void Add(std::string what) { Moments.push_back({Now() - _began, std::move(what)}); }
  Newcomer& _game;
  double _began;
  int _frame = 0;
  std::string _screen;
  Subscription _touches, _frames;
};
}  // namespace

TEST_CASE("moments without a sound") {
  auto* asked = std::getenv("STORY_LEVEL");
  int goal = asked ? std::atoi(asked) : 12;
  const std::string file = "build/pictures/effects.wav";
  std::filesystem::create_directories("build/pictures");
  std::vector<Moment> moments;
  {
    TestFolder folder;
    Diary diary;
    Newcomer game(diary, folder.Path);
    // Directly before Notes, so that the seconds of the moments fit those of the file.
    Engine::SoundOutput::Record(file);
    Notes notes(game);
    game.GoOnUntil([&] {
      // Repeated at each check.
      game.Resolve<Common::AudioManager>()->SetMusicVolumeActive(false);
      return game.LevelNumber() >= goal;
    });
    // Taken while Notes still lives. The file is read only after Close and after the game has
    // gone.
    moments = std::move(notes.Moments);
    Engine::SoundOutput::Close();
  }

  constexpr double kPiece = 0.05, kAnswer = 0.45;
  constexpr int kHeard = 150;  // of 32768
  std::string heard = Files::Read(file).value();
  Engine::SoundStream stream({{reinterpret_cast<const std::uint8_t*>(heard.data()), heard.size()}, nullptr});
  std::vector<int> loudest;
  // Reduces the sound to its loudest value per piece of 0.05 s: loudest[i] covers the time from i
  // * 0.05 s.
  for (double time = 0; time < stream.Seconds(); time += kPiece) {
    int most = 0;
    for (int value : stream.Read(kPiece, false)) most = std::max(most, std::abs(value));
    loudest.push_back(most);
  }
  std::map<std::string, std::pair<int, int>> silent;  // and all
  // A touch is given the 0.45 s after it, a screen also the 0.45 s before it, as its sound may
  // start earlier. A touch at 2.02 s looks at pieces 40 to 49, a screen at 2.02 s at pieces 31 to
  // 49. The lower bound of 0 keeps an early screen from turning into a huge index.
  for (auto& [second, what] : moments) {
    auto from =
        std::min(size_t(std::max(0., second - (what.starts_with("screen") ? kAnswer : 0)) / kPiece), loudest.size());
    // One past the last piece. A moment after the end of the recording has no pieces and counts as
    // silent.
    auto to = std::min(size_t((second + kAnswer) / kPiece) + 1, loudest.size());
    int most = 0;
    for (size_t i = from; i < to; ++i) most = std::max(most, loudest[i]);
    // First the silent moments, then all with this text; both start at 0 when the text is new.
    auto& [without, all] = silent[what];
    ++all;
    without += most < kHeard;
  }
  for (auto& [what, count] : silent) {
    if (count.first) std::printf("%d of %d silent: %s\n", count.first, count.second, what.c_str());
  }
}
