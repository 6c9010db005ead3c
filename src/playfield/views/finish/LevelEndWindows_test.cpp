#include "engine/text/Text.h"
#include "playfield/views/PlayfieldViews.h"
#include "playfield/views/finish/LeaveViews.h"
#include "playfield/views/finish/LevelStatsViews.h"
#include "presentation/audio/AudioComponents.h"
#include "presentation/graphics/GraphicsComponents.h"
#include "presentation/windows/WindowTest.h"
#include "presentation/windows/WindowsInstaller.h"

using namespace Features::Playfield::Views;
using namespace Features::Playfield::Views::FinishLevel;

namespace {
struct EndTest : WindowTest {
  explicit EndTest(Engine::vec2 screen = {1280, 720}) : WindowTest(screen) {
    Common::InstallWindows(*In);
    Common::RegisterAudioComponents();
    Common::RegisterGraphicsComponents();
    RegisterPlayfieldComponents();
  }

  template <class T>
  T& Open(const std::string& key) {
    auto view = RunToEnd(Assets->LoadAsync<T>(key));
    return view.MakeUnder(*Page);
  }
  FinishLevelStatsView& AddStats(FinishLevelBaseView& window) {
    auto& stats = RunToEnd(Assets->LoadAsync<FinishLevelStatsView>("FinishLevelStatsView"))
                      .MakeUnder(window.StatsViewContainer());
    stats.Initialize({.CollectedCredits = 1240, .LevelCleared = 860});
    window.SetFinishStatsView(stats);
    return stats;
  }
  /// To look at.
  void Save(const std::string& name) {
    std::filesystem::create_directories("build/pictures");
    Take().SavePng("build/pictures/" + name + ".png");
  }
  std::string TextOf(const char* name) { return Page->FindBelow(name)->Get<Engine::Text>()->Get(); }
};
constexpr std::pair<const char*, Engine::vec2> kScreens[] = {
    {"wide", {2340, 1080}}, {"tablet", {2048, 1536}}, {"small", {1280, 720}}};
}  // namespace

TEST_CASE("the windows at the end of a level fit every screen") {
  for (auto [name, size] : kScreens) {
    CAPTURE(name);
    EndTest test(size);
    auto& won = test.Open<FinishLevelWithWinView>("FinishLevelWithWinPopup");
    won.InitOnlyNextButton(false);
    test.AddStats(won);
    auto playing = won.PlayAnim(0, 3);
    test.Step(21);
    test.Save(std::string("won_stars_") + name);
    test.Step(12);
    test.Save(std::string("won_friend_") + name);
    test.Step(36);
    test.Save(std::string("won_") + name);
    CHECK(test.IsOnScreen(*test.Page->FindBelow("_popUpRoot")));
    CHECK(test.IsOnScreen(*test.Page->FindBelow("_starsForEnable_1")));
    won.Owner().Destroy();
    test.Step(2);

    auto& lost = test.Open<FinishLevelWithLooseView>("FinishLevelWithLoosePopup");
    lost.InitOnlyOkButton(false);
    test.AddStats(lost).SetWon(false);
    lost.Show().Forget();
    test.Step(8);
    test.Save(std::string("lost_") + name);
    CHECK(test.IsOnScreen(*test.Page->FindBelow("Window")));
    lost.Owner().Destroy();
    test.Step(2);
  }
}
