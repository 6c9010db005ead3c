#include "presentation/windows/WindowStage.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace Common {

static std::vector<Engine::Link<Engine::Node>> gFrames;

/// Where the canvas of a frame lies: those on the screen itself lie above those that a camera shows.
static std::pair<bool, Engine::SortKey> HeightOf(const Engine::Node& frame) {
  auto* canvas = Engine::Canvas::Around(frame);
  if (!canvas) return {};
  auto& root = canvas->Root();
  return {!root.ViewCamera(), root.Sorting()};
}

static void FadeLowerOnes() {
  constexpr float kSeconds = 0.18f, kPatience = 0.1f;  // the next window of a flow may be about to open
  std::erase_if(gFrames, [](auto& frame) { return !frame; });
  for (size_t i = 0; i < gFrames.size(); ++i) {
    auto& frame = *gFrames[i];
    bool isCovered = std::any_of(gFrames.begin() + long(i) + 1, gFrames.end(), [&](auto& upper) {
      return upper->IsActiveInTree() && !upper->IsBelow(frame) && !frame.IsBelow(*upper);
    });
    auto* group = frame.Get<Engine::CanvasGroup>();
    if (!group && !isCovered) continue;
    if (!group) group = &frame.Add<Engine::CanvasGroup>();
    float alpha = isCovered ? 0 : 1;
    Engine::KillTweens(*group);
    if (group->Alpha() != alpha) {
      Engine::FadeTo(*group, alpha, kSeconds).After(isCovered ? 0 : kPatience).On(Clock::Unscaled);
    }
  }
}

namespace {
/// Leaves the stage with its window, however that goes.
class StageFrame : public Engine::Component {
 public:
  static void Describe(Fields<StageFrame>&) {}

 protected:
  void OnDisabled() override {
    WindowStage::Leave(Owner());
    // One that was hidden is whole when it comes back: from a pool, or with its canvas.
    auto* group = Owner().Get<Engine::CanvasGroup>();
    if (!group) return;
    Engine::KillTweens(*group);
    group->SetAlpha(1);
  }
};
}  // namespace

void WindowStage::Enter(Engine::Node& frame) {
  Leave(frame);
  frame.GetOrAdd<StageFrame>();
  // It may open below one that is there already, such as the report of a failure.
  auto isHigher = [height = HeightOf(frame)](auto& other) { return other && HeightOf(*other) > height; };
  gFrames.emplace(std::ranges::find_if(gFrames, isHigher), frame);
  FadeLowerOnes();
}

void WindowStage::Leave(const Engine::Node& frame) {
  if (std::erase_if(gFrames, [&](auto& one) { return one.Get() == &frame; })) FadeLowerOnes();
}

Engine::Node* WindowStage::Uppermost() {
  auto shown = std::ranges::find_if(gFrames.rbegin(), gFrames.rend(),
                                    [](auto& frame) { return frame && frame->IsActiveInTree(); });
  return shown == gFrames.rend() ? nullptr : shown->Get();
}

}  // namespace Common
