/*
 * Drives small flows through changes of state and compares the trace, whose order is the point of
 * the checks. TakeTrace empties it, so each check sees just what came after the one before.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "common/localization/Localization.h"
#include "presentation/flows/AssetDecorators.h"
#include "presentation/flows/DecoratorFixture.h"
#include "presentation/flows/LoaderStateMachineDecorator.h"

using namespace Common;
using namespace Common::StandIns;

TEST_CASE("the dark background stays from one marked state to the next, and hides before an unmarked one") {
  Flow flow;
  flow.Start<CoreStateMachine>();
  CHECK(TakeTrace() == "Hub");
  flow.Answer<Hub>(flow.To<Popup>());
  CHECK(TakeTrace() == "Popup, show Background(1)");
  // Both states are marked, so neither a hide nor a second show may appear. Going back afterwards
  // leads to the hub, not to the first popup.
  flow.Answer<Popup>(StateMachineTools::GoTo(Factory<Popup>(flow.In)).Forward().WithoutPayload());
  CHECK(TakeTrace() == "Popup");
  flow.Answer<Popup>();
  CHECK(TakeTrace() == "hide Background(1), Hub");
  flow.Answer<Hub>(flow.To<Popup>());
  CHECK(TakeTrace() == "Popup, show Background(2)");
  // The popup still runs here: stopping the tree must hide the background too, without a change of
  // state.
  flow.Tree.Root->Stop().Forget();
  flow.Step();
  CHECK(TakeTrace() == "hide Background(2)");
}

TEST_CASE("the back key reaches the state that runs, once a press, and survives its failure") {
  struct Quits : State<> {
    Task<> OnInitialize(CancellationToken) override { return {}; }
    void OnBackKeyPressed() override {
      gTrace.push_back("back");
      // Throws at the first press alone: the trace then holds one line, and two at the second
      // press.
      if (gTrace.size() == 1) throw InvalidOperation("back");
    }
  };
  LogCapture log;
  Engine::Input input;
  Flow flow;
  flow.Start<CoreStateMachine>();
  flow.Answer<Hub>(StateMachineTools::GoTo(New<Quits>()).WithoutPayload());
  // Needed for the count in OnBackKeyPressed: with "Hub" still in the trace, the first press would
  // make two lines and nothing would be thrown.
  TakeTrace();
  auto press = [&] {
    input.KeyDown(Engine::Key::Back);
    flow.Step(3);
  };
  press();
  press();
  CHECK(TakeTrace() == "back, back");
  flow.In->Resolve<Screen>()->IsInMaintenance = true;
  press();
  CHECK(TakeTrace() == "");
  // Three presses, one failure: the second press went well and the third never reached the state.
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("a loader covers each change of state; clouds cover the way to a farm") {
  struct FarmRequest : AnonymousControllerEvent, IFarmRequest {};
  struct Farm : State<FarmRequest> {
    Task<> OnInitialize(FarmRequest, CancellationToken) override { return {}; }
  };
  // The plain loader awaits a translation, so tables are opened here, with no entries in them.
  Engine::StringTables::Current().Open({"en"}, [](std::string) -> Task<std::string> { co_return "{}"; });
  LogCapture log;
  Flow flow;
  flow.Start<MachineWith<LoaderStateMachineDecorator>>();
  flow.Answer<Hub>(flow.To<Popup>());
  CHECK(TakeTrace() == "Hub, Loading, show Loader, hide Loader, Popup");
  flow.Answer<Popup>(StateMachineTools::GoTo(New<Farm>()).WithPayload({}));
  // Farm isn't a Shown and writes no name, so the trace ends with the loader.
  CHECK(TakeTrace() == "CloudsPreloader, show Loader, hide Loader");
}

TEST_CASE("what the last state held has two frames to go") {
  Flow flow;
  flow.Start<MachineWith<AssetsUnloadStateMachineDecorator>>();
  TakeTrace();
  // Two frames instead of twelve, to look while the popup is still held back.
  flow.Answer<Hub>(flow.To<Popup>(), 2);
  CHECK(TakeTrace() == "");
  flow.Step();
  CHECK(TakeTrace() == "Popup");
}
