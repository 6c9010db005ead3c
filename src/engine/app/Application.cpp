#include "engine/app/Application.h"

#include <SDL2/SDL.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <thread>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Workers.h"
#include "engine/app/Lifecycle.h"
#include "engine/app/Pace.h"
#include "engine/app/WindowEvents.h"
#include "engine/device/Folders.h"
#include "engine/graphics/ComingPictures.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundOutput.h"

namespace Engine {

static int gFrameRate = 60;

void Application::SetTargetFrameRate(int frames) { gFrameRate = std::clamp(frames, 1, 240); }
int Application::TargetFrameRate() { return gFrameRate; }

// They are made in this order; they go in the opposite one.
struct Application::Parts {
  Engine::Window Window;
  Engine::Scene Scene;
  Engine::Input Input;
  std::optional<Engine::Renderer> Renderer;
  WindowEvents Events{Window, Input};
};

// Buffers of meshes are large and come and go with each frame. Left to itself the allocator gives their pages back and
// fetches them again, which costs more than filling them. The largest textures and sounds do go back.
//
// What the start needs, the driver's textures above all, lies in large pages: touching thousands of small ones for the
// first time took longer than anything else until the first picture.
void Application::KeepLargeBlocks() {
  constexpr int kMegabyte = 1024 * 1024, kRoom = 32 * kMegabyte, kLargePage = 2 * kMegabyte;
  mallopt(M_MMAP_THRESHOLD, 8 * kMegabyte);
  mallopt(M_TRIM_THRESHOLD, kRoom + 8 * kMegabyte);
  mallopt(M_ARENA_MAX, 2);  // or each worker keeps what it once needed
  static bool isRoomMade = false;
  if (std::exchange(isRoomMade, true)) return;
  mallopt(M_TOP_PAD, kRoom);
  void* volatile more = std::malloc(kMegabyte);  // than there is yet: the heap grows, and by the room as well
  std::free(more);
  mallopt(M_TOP_PAD, kMegabyte);
  auto end = reinterpret_cast<std::uintptr_t>(sbrk(0)) / kLargePage * kLargePage;
  madvise(reinterpret_cast<void*>(end - kRoom + kLargePage), kRoom - kLargePage, MADV_HUGEPAGE);
}

/// Once the game has started, textures go back to the system as soon as they are gone: between smaller blocks they
/// would leave holes.
static void ReturnTextures() { mallopt(M_MMAP_THRESHOLD, 512 * 1024); }

Application::Application(std::string title, LaunchOptions options) : _options(std::move(options)) {
  FrameLoop::Main();  // this thread is the main one
  LogUnobservedFailures();
  if (!_options.Data.empty()) Folders::SetData(_options.Data);
  Lifecycle::Current().Reset();
  _parts.reset(new Parts{.Window = Window({std::move(title), _options.Size, _options.Offscreen})});
}

Application::~Application() = default;

int Application::Run(const std::function<void()>& start, const std::function<void()>& end) {
  if (!_options.Offscreen) _parts->Renderer.emplace();
  start();
  if (_options.Offscreen) {
    if (!_options.Recording.empty()) SoundOutput::Record(_options.Recording);
    RunOffscreen();
  } else {
    RunInWindow();
  }
  if (!_options.Screenshot.empty()) TakeScreenshot();
  Lifecycle::Current().Quit();
  End(end);
  return 0;
}

// Nobody sees the pictures before the last one, so without a display only that is made.
void Application::TakeScreenshot() {
  if (!_parts->Renderer) _parts->Renderer.emplace();
  _parts->Renderer->Invalidate();
  _parts->Renderer->DrawsEachFrame = true;
  FrameLoop::Main().Step(0);
  _parts->Window.Read().SavePng(_options.Screenshot);
}

void Application::RunInWindow() {
  auto silence = Lifecycle::Current().PauseChanged.Subscribe([](bool paused) { SoundOutput::SetPaused(paused); });
  auto& loop = FrameLoop::Main();
  auto& renderer = *_parts->Renderer;
  double began = loop.Now(Clock::Real);
  Pace pace;
  for (bool hasStarted = false; !Lifecycle::Current().IsQuitting();) {
    double passed = pace.BeginFrame(_parts->Events.Take() || _liftTime);
    if (Lifecycle::Current().IsPaused()) {
      loop.Sleep(passed);
      WindowEvents::WaitForNext();
      continue;
    }
    constexpr double kLongest = 1. / 3;  // after a hitch the game goes on where it was
    loop.Sleep(std::max(0., passed - kLongest));
    if (_parts->Events.TakeExposed()) renderer.Invalidate();
    int pictures = renderer.Pictures();
    // Processors that paint get some rest while nobody plays: then only decoration moves.
    renderer.DrawsEachFrame = pace.IsPictureDue(_parts->Window.IsPaintedByProcessors());
    loop.Step(std::min(passed, kLongest));
    // Without a new picture the last one still stands, and an empty one isn't worth the wait for the display.
    bool isSomethingSeen = renderer.Last().Quads > 0;
    if (renderer.Pictures() != pictures && (isSomethingSeen || pace.IsFirstPictureShown())) _parts->Window.Present();
    if (isSomethingSeen && !pace.IsFirstPictureShown()) {
      pace.ShowFirstPicture();
      SoundOutput::OpenAsync().Forget();
    }
    double time = loop.Now(Clock::Real) - began;
    if (_options.Seconds > 0 && time >= _options.Seconds) return;
    PlayTaps(time);
    if (pace.IsHurried()) {
      renderer.PrepareCovered(pace.After(0.25));
      std::this_thread::sleep_until(pace.After(0.05));
      continue;
    }
    if (!std::exchange(hasStarted, true)) ReturnTextures();
    renderer.PrepareCovered(pace.After(1));
    while (Pace::Time::now() < pace.After(0.5) && ComingPictures::PutPageOnCard()) {
    }
    std::this_thread::sleep_until(pace.After(1));
  }
}

void Application::RunOffscreen() {
  constexpr double kFrame = 1. / 60, kUsualLength = 5;
  double length = _options.Seconds > 0 ? _options.Seconds : kUsualLength;
  auto& loop = FrameLoop::Main();
  for (double began = loop.Now(Clock::Unscaled), time = 0; time < length; time = loop.Now(Clock::Unscaled) - began) {
    _parts->Events.Take();
    if (Lifecycle::Current().IsQuitting()) return;
    PlayTaps(time);
    Workers::WaitUntilIdle();  // what is loaded takes as little of the game's time as on a fast device
    loop.Step(kFrame);
  }
}

void Application::PlayTaps(double time) {
  constexpr double kTouch = 0.1;  // seconds that a finger rests
  auto& input = _parts->Input;
  if (_liftTime && time >= *_liftTime) {
    input.PointerUp(input.PointerPosition());
    _liftTime.reset();
  }
  if (_liftTime || _tapped == _options.Taps.size() || time < _options.Taps[_tapped].Time) return;
  vec2 at = _options.Taps[_tapped++].At;
  input.PointerDown({at.x, Screen::Size().y - at.y});
  _liftTime = time + kTouch;
}

void Application::End(const std::function<void()>& end) {
  constexpr double kFrame = 1. / 60, kLongest = 10;
  end();
  auto& loop = FrameLoop::Main();
  auto isIdle = [&] {
    Workers::WaitUntilIdle();
    return loop.IsIdle();
  };
  for (double time = 0; !isIdle() && time < kLongest; time += kFrame) loop.Step(kFrame);
  SoundOutput::Close();
  if (!loop.IsIdle()) GetLogger<Application>()->Warning("Some tasks did not end with the game.");
  loop.Close();
}

}  // namespace Engine
