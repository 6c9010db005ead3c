#include "presentation/windows/WindowStage.h"

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace Common {

static std::vector<Engine::Link<Engine::Node>> g_frames;

static void FadeLowerOnes() {
  constexpr float kSeconds = 0.18f, kPatience = 0.1f;  // the next window of a flow may be about to open
  std::erase_if(g_frames, [](auto& frame) { return !frame; });
  for (size_t i = 0; i < g_frames.size(); ++i) {
    auto& frame = *g_frames[i];
    bool isCovered = std::any_of(g_frames.begin() + long(i) + 1, g_frames.end(), [&](auto& upper) {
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
  void OnDisabled() override { WindowStage::Leave(Owner()); }
};
}  // namespace

void WindowStage::Enter(Engine::Node& frame) {
  Leave(frame);
  frame.GetOrAdd<StageFrame>();
  g_frames.emplace_back(frame);
  FadeLowerOnes();
}

void WindowStage::Leave(const Engine::Node& frame) {
  if (std::erase_if(g_frames, [&](auto& one) { return one.Get() == &frame; })) FadeLowerOnes();
}

}  // namespace Common
