/*
 * Checks on a small offscreen window that Copy touches just the given areas, and that a window
 * which loses its picture is refused. What `show` does to the pixels plays the part of the system.
 */
#include "engine/graphics/WindowParts.h"

#include <doctest/doctest.h>
#include <epoxy/gl.h>

#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"

using namespace Engine;

TEST_CASE("only what has changed of a picture is copied into the window") {
  Window window({"", {16, 16}, true});
  auto parts = WindowParts::MakeIfPossible([] {});
  REQUIRE(parts);
  RenderTexture picture({16, 16});
  picture.Write({0, 0}, {16, 16}, std::vector<std::uint8_t>(16 * 16 * 4, 255));
  parts->Copy(picture, std::vector<Area>{{{2, 3}, {5, 4}}, {{8, 8}, {16, 16}}});

  auto isCopied = [](ivec2 at) {
    std::uint8_t pixel[4];
    glReadPixels(at.x, at.y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    // The trial left green at 0, and the picture has 255.
    return pixel[1] == 255;
  };
  for (auto at : {ivec2(2, 3), ivec2(4, 3), ivec2(8, 8), ivec2(15, 15)}) CHECK(isCopied(at));
  // Each lies one pixel outside an area, which shows that the far edges aren't included.
  for (auto at : {ivec2(1, 3), ivec2(5, 3), ivec2(2, 4), ivec2(7, 8)}) CHECK_FALSE(isCopied(at));
}

TEST_CASE("a window that forgets what it has shown takes no parts") {
  Window window({"", {16, 16}, true});
  CHECK_FALSE(WindowParts::MakeIfPossible([] {
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }));
}
