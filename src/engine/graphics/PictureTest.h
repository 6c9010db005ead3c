#pragma once
#include <doctest/doctest.h>

#include <filesystem>

#include "base/FrameLoop.h"
#include "engine/content/WaitingPages.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/scene/Scene.h"

/// For tests that look at pictures: a scene, a camera that sees one unit a pixel, and the renderer, all without a
/// display. Only the pictures that a test takes are drawn; one of drawing itself sets Drawing().DrawsEachFrame.
class PictureTest {
 public:
  /// Off, for measurements of frames: pictures are unpacked by workers, as players get them.
  static inline bool WholePagesWait = true;

  explicit PictureTest(Engine::vec2 size = {640, 480}) {
    GetWindow().Resize(size);
    _renderer.emplace();
    _renderer->DrawsEachFrame = false;
    Engine::LetWholePagesWait(WholePagesWait);
    View = &Scene.Root().Add("Camera").Add<Engine::Camera>();
    View->Owner().SetPosition({0, 0, -1000});
    View->SetOrthographicSize(size.y / 2);
    View->SetBackground({0.93f, 0.89f, 0.78f, 1});
  }
  ~PictureTest() { Engine::LetWholePagesWait(false); }

  Engine::Picture Take(double seconds = 0) {
    FrameLoop::Main().Step(seconds);
    _renderer->Draw();
    return GetWindow().Read();
  }
  /// Whether the picture, of which only what changed was painted, is the same as one painted whole. No frame passes
  /// between the two: even one without time can bring the game further, as when the splash screen fades.
  bool IsSameAsWhole() {
    auto picture = Take();
    _renderer->Invalidate();
    _renderer->Draw();
    return picture.Pixels == GetWindow().Read().Pixels;
  }
  void Resize(Engine::vec2 size) { GetWindow().Resize(size); }
  Engine::Renderer& Drawing() { return *_renderer; }

  /// Whether somebody wants to look at what the tests show: PICTURES=1, or =tablet where lessons are made for one size.
  /// Painting takes longer than playing, so it is left out otherwise.
  static const char* WantedPictures() { return std::getenv("PICTURES"); }
  /// To look at, if pictures are wanted: build/pictures/NAME.png. The frame passes in any case.
  void Write(const std::string& name) {
    FrameLoop::Main().Step(0);
    if (!WantedPictures()) return;
    _renderer->Draw();
    Save(GetWindow().Read(), name);
  }

  /// Makes a picture and compares it with the one stored under this name, letting small differences between graphics
  /// drivers pass. The picture goes to build/pictures; to accept a new look copy it from there.
  void Check(const std::string& name, double seconds = 0) {
    auto picture = Take(seconds);
    Save(picture, name);
    auto stored = "tests/pictures/" + name + ".png";
    REQUIRE_MESSAGE(std::filesystem::exists(stored), "There is no picture to compare with: ", stored);
    CHECK_MESSAGE(Difference(picture, Engine::Picture::LoadPng(stored)) < 0.002, "It looks different: ", name);
  }

  Engine::Scene Scene;
  Engine::Camera* View;

 private:
  static void Save(const Engine::Picture& picture, const std::string& name) {
    std::filesystem::create_directories("build/pictures");
    picture.SavePng("build/pictures/" + name + ".png");
  }
  // One for all tests: opening it takes most of a second here.
  static Engine::Window& GetWindow() {
    static Engine::Window window({"", {16, 16}, true});
    return window;
  }
  std::optional<Engine::Renderer> _renderer;
};
