// Pictures of the user interface, compared with stored ones.
#include "base/RunToEnd.h"
#include "engine/device/DrawnAlerts.h"
#include "engine/graphics/PictureTest.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"

using namespace Engine;

namespace {
struct Gallery : PictureTest {
  Input TheInput;
  explicit Gallery(vec2 size) : PictureTest(size) {
    Fonts::Load("Dosis-ExtraBold", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf");
  }
};
}  // namespace

TEST_CASE("an alert asks above everything and goes with its answer") {
  Gallery gallery({1280, 720});
  auto answer = std::make_shared<DrawnAlerts>()->Show(
      {"No connection", "The farm can't be reached. Check your connection and try again.", "Try again", "", "Later",
       true},
      {});
  gallery.Check("alert");
  gallery.TheInput.Tap({640, 50});
  gallery.Take(0.1);
  REQUIRE(answer.IsDone());
  CHECK(RunToEnd(std::move(answer)) == AlertAnswer::Cancelled);
  gallery.Take(0.1);
  CHECK(gallery.Scene.Root().Find("Alert") == nullptr);
}
