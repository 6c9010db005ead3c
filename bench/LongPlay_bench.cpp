// A new player's first 200 rounds of map and level in one run of the game: the memory after each ten, and the frames
// that take too long. Run it in the project's folder; ROUNDS sets another number, LEVEL another start. The graphics
// driver is told to do nothing and the time is the main thread's own, so neither the rasteriser nor other programs
// count. What the driver would have to copy is counted by itself: a frame has time for some 10 MB of pictures.
#include <doctest/doctest.h>
#include <malloc.h>

#include "bench/IdleDriver.h"
#include "engine/app/Application.h"
#include "engine/graphics/ComingPictures.h"
#include "presentation/windows/loaders/LoaderViews.h"
#include "tests/Newcomer.h"

namespace {
constexpr double kLongestFrame = 16;  // milliseconds
constexpr double kMostPictures = 10;  // megabytes

double HeapMegabytes() {
  auto heap = mallinfo2();
  return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

int CountNodes(const Engine::Node& node) {
  int count = 1;
  for (auto& child : node.Children()) count += CountNodes(*child);
  return count;
}

bool ShowsLoader(const GameTest& game) {
  auto& root = game.Screen.Scene.Root();
  auto loaders = root.AllBelow<LoaderView>(Engine::Search::ActiveOnly);
  return std::ranges::any_of(loaders, &LoaderView::IsVisible) ||
         !root.AllBelow<ElasticLoaderView>(Engine::Search::ActiveOnly).empty() ||
         !root.AllBelow<LoaderCloudsView>(Engine::Search::ActiveOnly).empty();
}
}  // namespace

TEST_CASE("many rounds of map and level") {
  Engine::Application::KeepLargeBlocks();
  IdleDriver driver;
  PictureTest::WholePagesWait = false;
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  int rounds = std::getenv("ROUNDS") ? std::atoi(std::getenv("ROUNDS")) : 200;
  TestFolder folder;
  Diary diary;
  Newcomer game(diary, folder.Path, {.Level = std::getenv("LEVEL") ? std::atoi(std::getenv("LEVEL")) : 0});
  game.Screen.Resize({2340, 1080});
  game.Screen.Drawing().DrawsEachFrame = true;
  game.FrameSeconds = 1 / 60.;
  game.Play(1);

  struct Slow {
    int Frames = 0;
    double Longest = 0, Pictures = 0;
  };
  std::map<std::string, Slow> slow;  // by screen
  long frames = 0;
  double total = 0;
  game.StepFrame = [&] {
    auto calls = game.Services.Noted().Calls.size();
    auto uploadedBefore = IdleDriver::Uploaded;
    double start = ThreadMilliseconds();
    FrameLoop::Main().Step(game.FrameSeconds);
    glFlush();  // as the window does, or the driver keeps all that it was given
    double took = ThreadMilliseconds() - start;
    double pictures = double(IdleDriver::Uploaded - uploadedBefore) / (1 << 20);
    if (took < kLongestFrame / 2) Engine::ComingPictures::PutPageOnCard();  // as the window does
    ++frames;
    total += took;
    if (took <= kLongestFrame && pictures <= kMostPictures) return;
    std::string where = ShowsLoader(game) ? "(loader) " : "";
    where += NameOfScreen(game);
    // Here the local services work inside the frame, in the game on a thread of their own.
    if (game.Services.Noted().Calls.size() > calls) where += " with " + game.Services.Noted().Calls.back();
    auto& entry = slow[where];
    entry = {entry.Frames + 1, std::max(entry.Longest, took), std::max(entry.Pictures, pictures)};
  };

  for (int round = 1; round <= rounds; ++round) {
    game.PlayRound();
    game.Services.Noted().Calls = {};
    game.Services.Noted().Events = {};
    if (round % 10) continue;
    std::printf("round %3d, level %3d: %6.1f MB, %5d nodes, %3d textures\n", round, game.LevelNumber(), HeapMegabytes(),
                CountNodes(game.Screen.Scene.Root()), driver.Textures);
  }
  std::printf("%ld frames of %.2f ms on average; above %.0f ms or with many pictures:\n", frames,
              total / double(frames), kLongestFrame);
  for (auto& [screen, entry] : slow)
    std::printf("%5d up to %4.0f ms and %3.0f MB  %s\n", entry.Frames, entry.Longest, entry.Pictures, screen.c_str());
  game.StepFrame = [] { FrameLoop::Main().Step(1 / 60.); };
}
