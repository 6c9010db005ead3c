/*
 * Runs a page with two parts bound through the container and checks the order of their start and
 * whose answer becomes the page's result. A second case covers the lookup tools, which wait for a
 * controller that doesn't exist yet and give up after a limit.
 */
#include "framework/states/SubStates.h"

#include <doctest/doctest.h>

#include "framework/controllers/TestTree.h"
#include "framework/states/ControllerTools.h"

namespace {
std::string gRun;

struct Page : StateWithSubStateControllers<int> {
  explicit Page(Many<ISubStateFactory<Page>> parts) : StateWithSubStateControllers(parts) {}
  Task<> OnInitialize(int number, CancellationToken) override {
    gRun += "page" + std::to_string(number) + " ";
    return {};
  }
};

// The letter makes each part a class of its own, so that it can be bound and looked up separately.
template <char Letter>
struct Part : SubStateController<int> {
  Task<> OnInitialize(int number, CancellationToken) override {
    gRun += Letter + std::to_string(number) + " ";
    return {};
  }
  // The letter is also the key of the instruction, so the result tells which part answered.
  void Answer() { Complete(this->GoTo(New<Part>(), std::string(1, Letter)).WithPayload(0)); }
};
}  // namespace

TEST_CASE("the first answer of a state's parts is the state's") {
  gRun.clear();
  auto container = std::make_shared<Container>();
  container->Bind<Page>();
  BindChildFor<Part<'a'>, Page>(*container);
  BindChildFor<Part<'b'>, Page>(*container);
  TestTree tree;
  auto page = RunToEnd(tree.Children().InitAndRun(Factory<Page>(container), 7));
  // The page's own initialization is awaited before the parts are created, and these follow in the
  // order of their binding.
  CHECK(gRun == "page7 a7 b7 ");
  CHECK(page->Result().IsIncomplete());
  CHECK(InternalControllerTools::GetCurrentState()->Name().starts_with("Part"));

  InternalControllerTools::TryGetController<Part<'b'>>()->Answer();
  // Comes second and must not replace the answer of b.
  InternalControllerTools::TryGetController<Part<'a'>>()->Answer();
  CHECK(page->Result().Get().Entry->Key == "b");
}

TEST_CASE("a tool waits for a controller and its state, but not for ever") {
  using namespace InternalControllerTools;
  struct Clock : Controller<> {
    Task<> OnInitialize(CancellationToken) override { return {}; }
    Task<> Running(CancellationToken) override { return {}; }
  };
  TestTree tree;
  // Asked for before the clock exists; the step below passes with nothing to find.
  auto waiting = GetController<Clock>();
  FrameLoop::Main().Step(0.1);
  auto clock = RunToEnd(tree.Children().Run(New<Clock>()));
  CHECK(RunToEnd(std::move(waiting)) == clock);
  CHECK(RunToEnd(GetControllerByType(DottedName(TypeNameOf(typeid(Clock))))) == clock);
  // No Page runs in this tree, so the wait reaches its limit.
  CHECK_THROWS_WITH(RunToEnd(GetController<Page>(ControllerState::Running, 1)), "Too long wait controller: Page");
}
