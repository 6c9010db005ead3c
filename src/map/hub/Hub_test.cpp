#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "framework/controllers/TestTree.h"
#include "framework/states/StateMachine.h"
#include "map/hub/api/HubPart.h"
#include "map/hub/api/MapChain.h"

using namespace Features::Hub;
using MapFlow = Common::GoToMapFlowType;

/// Lists the chain from the bottom of the stack.
static std::vector<std::string_view> ChainFor(MapFlow flow) {
  std::vector<std::string_view> names;
  for (auto& row : MapChain::Rows) {
    if (row.Chains & ChainOf(flow)) names.push_back(row.Name);
  }
  return names;
}

TEST_CASE("each way onto the map has its chain, from the privacy check down to the hub") {
  const std::pair<MapFlow, size_t> lengths[] = {{MapFlow::Default, 33},
                                                {MapFlow::SignIn, 34},
                                                {MapFlow::ExitFromPlayfield, 31},
                                                {MapFlow::GoToMap, 31},
                                                {MapFlow::Retry, 38},
                                                {MapFlow::Next, 38},
                                                {MapFlow::ExitFromFarmOutOfGems, 38},
                                                {MapFlow::ExitFromDecoStoreInfo, 38},
                                                {MapFlow(77), 38}};
  for (auto [flow, length] : lengths) {
    CAPTURE(int(flow));
    auto chain = ChainFor(flow);
    CHECK(chain.size() == length);
    CHECK(chain.front() == "CoreMapState");
    CHECK(chain.back() == "CheckPrivacyPolicyState");
  }
  auto toStore = ChainFor(MapFlow::GoToMap);
  toStore.push_back("StoreRootState");
  CHECK(ChainFor(MapFlow::ExitFromAlbumToStore) == toStore);

  auto next = ChainFor(MapFlow::Next);
  const std::pair<size_t, std::string_view> places[] = {{31, "FinishLevelMapState"},
                                                        {20, "UnlockCropState"},
                                                        {13, "MapTutorialState"},
                                                        {8, "PlayerMarkerState"},
                                                        {3, "LevelProposalChoiceState"}};
  for (auto [place, name] : places) CHECK(next[place] == name);
}

TEST_CASE("the first automatic popup wins, also after a part that fails") {
  struct Part : HubPart {
    std::function<StackInstruction()> Popup;
    StackInstruction AutomaticPopup() override { return Popup(); }
  };
  auto part = [](std::function<StackInstruction()> popup) -> Ref<HubPart> {
    auto made = std::make_shared<Part>();
    made->Popup = std::move(popup);
    return made;
  };
  TestTree tree;
  LogCapture log;
  StateAnswer answer;
  HubParts parts(*tree.Root, answer,
                 {part([] { return StackInstruction(); }), part([]() -> StackInstruction { throw Error("broken"); }),
                  part([] { return StateMachineTools::Exit(); }), part([] { return StateMachineTools::GoBack(); })});
  parts.Watch();
  CHECK(RunToEnd(WaitForAnswer(answer, {})).Entry->IsFinalState);
  CHECK(log.Lines(LogLevel::Error).size() == 1);
}

TEST_CASE("an automatic popup that has failed isn't opened again") {
  struct Broken : State<> {
    Task<> OnInitialize(CancellationToken) override { throw Error("broken"); }
  };
  struct Part : HubPart {
    StackInstruction AutomaticPopup() override { return StateMachineTools::GoTo(New<Broken>()).WithoutPayload(); }
  };
  struct Hub : State<> {
    HubParts Parts{*this, Answer, {std::make_shared<Part>()}};
    Task<> OnInitialize(CancellationToken) override { return {}; }
    Task<StackInstruction> RunningForResult(CancellationToken token) override {
      Parts.Watch();
      return State::RunningForResult(std::move(token));
    }
  };
  struct Machine : StateMachine {};
  TestTree tree;
  LogCapture log;
  auto machine = tree.Children().Create(New<Machine>());
  RunToEnd(machine->Initialize({StateMachineTools::GoTo(New<Hub>()).WithoutPayload()}));
  machine->Execute().Forget();
  for (int frames = 0; frames < 9; ++frames) FrameLoop::Main().Step(0.1);
  CHECK(machine->StackSize() == 1);
  CHECK(log.Lines(LogLevel::Error).size() == 2);  // of the state and of its machine
}
