#include "engine/app/Application.h"

#include <SDL2/SDL.h>
#include <malloc.h>

#include <thread>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Workers.h"
#include "engine/app/Lifecycle.h"
#include "engine/app/WindowEvents.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

namespace Engine {

static int gFrameRate = 60;

void Application::SetTargetFrameRate(int frames) { gFrameRate = std::clamp(frames, 1, 240); }
int Application::TargetFrameRate() { return gFrameRate; }

// In the order in which they are made; they go in the opposite one.
struct Application::Parts {
  Engine::Window Window;
  Engine::Scene Scene;
  Engine::Input Input;
  std::optional<Engine::Renderer> Renderer;
  WindowEvents Events{Window, Input};
};

// Buffers of meshes are large and come and go with each frame. Left to itself the allocator gives their pages back and
// fetches them again, which costs more than filling them.
static void KeepLargeBlocks() {
  constexpr int kMegabyte = 1024 * 1024;
  mallopt(M_MMAP_THRESHOLD, 32 * kMegabyte);
  mallopt(M_TRIM_THRESHOLD, 64 * kMegabyte);
}

Application::Application(std::string title, LaunchOptions options) : _options(std::move(options)) {
  KeepLargeBlocks();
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
  FrameLoop::Main().Step(0);
  _parts->Window.Read().SavePng(_options.Screenshot);
}

void Application::RunInWindow() {
  using Time = std::chrono::steady_clock;
  auto seconds = [](Time::duration time) { return std::chrono::duration<double>(time).count(); };
  auto& loop = FrameLoop::Main();
  auto& lifecycle = Lifecycle::Current();
  double began = loop.Now(Clock::Real);
  for (auto last = Time::now(); !lifecycle.IsQuitting();) {
    _parts->Events.Take();
    auto now = Time::now();
    double passed = seconds(now - std::exchange(last, now));
    if (lifecycle.IsPaused()) {
      loop.Sleep(passed);
      WindowEvents::WaitForNext();
      continue;
    }
    constexpr double kLongest = 1. / 3;  // after a hitch the game goes on where it was
    loop.Sleep(std::max(0., passed - kLongest));
    loop.Step(std::min(passed, kLongest));
    _parts->Window.Present();
    if (_options.Seconds > 0 && loop.Now(Clock::Real) - began >= _options.Seconds) return;
    std::this_thread::sleep_until(
        now + std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(0.98 / gFrameRate)));
  }
}

void Application::RunOffscreen() {
  constexpr double kFrame = 1. / 60, kTouch = 0.1, kUsualLength = 5;
  double length = _options.Seconds > 0 ? _options.Seconds : kUsualLength;
  auto& loop = FrameLoop::Main();
  double began = loop.Now(Clock::Unscaled), rest = -1;
  auto next = _options.Taps.begin();
  while (true) {
    _parts->Events.Take();
    if (Lifecycle::Current().IsQuitting()) return;
    double time = loop.Now(Clock::Unscaled) - began;
    if (time >= length) return;
    if (rest >= 0 && time >= rest) {
      _parts->Input.PointerUp(_parts->Input.PointerPosition());
      rest = -1;
    }
    if (rest < 0 && next != _options.Taps.end() && time >= next->Time) {
      _parts->Input.PointerDown({next->At.x, Screen::Size().y - next->At.y});
      rest = time + kTouch;
      ++next;
    }
    Workers::WaitUntilIdle();  // what is loaded takes as little of the game's time as on a fast device
    loop.Step(kFrame);
  }
}

void Application::End(const std::function<void()>& end) {
  constexpr double kFrame = 1. / 60, kLongest = 10;
  end();
  auto& loop = FrameLoop::Main();
  for (double time = 0; !loop.IsIdle() && time < kLongest; time += kFrame) {
    Workers::WaitUntilIdle();
    loop.Step(kFrame);
  }
  if (!loop.IsIdle()) GetLogger<Application>()->Warning("Some tasks did not end with the game.");
  loop.Close();
}

}  // namespace Engine
