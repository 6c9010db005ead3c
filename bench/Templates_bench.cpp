// A card-like template of 50 nodes with 40 pictures and a view that refers to 30 of them: copied, and copied into the
// scene. The budget is 25 us.
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "engine/templates/TreeCopy.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

using namespace Engine;

namespace {
class View : public Component {
 public:
  Link<Node> Places[10];
  std::vector<Link<Image>> Images;
  std::vector<float> Times{1, 2, 3};
  // Only Images and Times are described; Places has no entry.
  static void Describe(Fields<View>& f) {
    f("_images", &View::Images);
    f("_times", &View::Times);
  }
};

// One top, 9 parts, 36 images below them and 4 corner images make the 50 nodes. The view links to
// the 36; the corners stay out of its list.
Ref<Template> Make() {
  auto top = std::make_shared<Node>("Card");
  auto& view = top->Add<View>();
  top->Add<CanvasGroup>();
  for (int i = 0; i < 9; ++i) {
    auto& part = top->Add("_part" + std::to_string(i));
    for (int k = 0; k < 4; ++k) view.Images.emplace_back(part.Add("_image" + std::to_string(k)).Add<Image>());
  }
  for (int i = 0; i < 4; ++i) top->Add("_cardCornerSuitImage").Add<Image>();
  return std::make_shared<Template>("Card", top);
}
}  // namespace

static void CopyOfTemplate(benchmark::State& state) {
  Scene scene;
  auto card = Make();
  std::vector<Ref<Node>> made;
  for (auto _ : state) {
    // The copies are kept, so that freeing them doesn't count. After each 100 they go while the
    // clock stands.
    made.push_back(TreeCopy::Of(card->Top()));
    if (made.size() < 100) continue;
    state.PauseTiming();
    made.clear();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyOfTemplate)->Unit(benchmark::kMicrosecond);

static void TemplateIntoScene(benchmark::State& state) {
  Scene scene;
  auto card = Make();
  auto* board = &scene.Root().Add("board");
  for (auto _ : state) {
    card->MakeUnder(*board);
    if (board->Children().size() < 100) continue;
    state.PauseTiming();
    // The full board is replaced by an empty one with the clock paused, so neither the removal nor
    // the two frames after it are measured. The pointer must move to the new board before the next
    // copy is made.
    board->Destroy();
    board = &scene.Root().Add("board");
    FrameLoop::Main().Step(0.01);
    FrameLoop::Main().Step(0.01);
    state.ResumeTiming();
  }
}
BENCHMARK(TemplateIntoScene)->Unit(benchmark::kMicrosecond);
