#pragma once
#include <functional>
#include <memory>

#include "engine/app/LaunchOptions.h"

namespace Engine {

/// The window, the scene and the loop that drives them. Made first in main:
///
///   Engine::Application application("Title", Engine::LaunchOptions::Parse(arguments));
///   return application.Run([&] { game.Start(); }, [&] { game.Dispose(); });
///
/// Without a display it goes through the same frames at 60 a second of game time, but as fast as it can.
class Application {
 public:
  Application(std::string title, LaunchOptions options);
  ~Application();
  Application(const Application&) = delete;

  const LaunchOptions& Options() const { return _options; }
  /// Frames a second while it is in front.
  static void SetTargetFrameRate(int frames);
  /// Tunes the allocator. The constructor does it; speed measurements without an application call it themselves.
  static void KeepLargeBlocks();
  static int TargetFrameRate();

  /// Runs until the player or Lifecycle::Quit ends it. `end` then lets go of everything; frames go on until no task of
  /// the game lives. Returns what main returns.
  int Run(const std::function<void()>& start, const std::function<void()>& end);

 private:
  struct Parts;
  void RunOffscreen();
  void RunInWindow();
  void TakeScreenshot();
  void PlayTaps(double time);
  void End(const std::function<void()>& end);

  LaunchOptions _options;
  size_t _tapped = 0;               // how many of its taps have begun
  std::optional<double> _liftTime;  // when the finger goes up that is down now
  std::unique_ptr<Parts> _parts;
};

}  // namespace Engine
