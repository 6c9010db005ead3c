/*
 * Tests the tree of steps by itself with made-up times, then the funnel on the real timer with a
 * log in place of the analytics stream. FunnelTest builds the funnel, starts the timer and the
 * funnel, and lets the timer go at the end. The timer is shared by the program, so two of these
 * fixtures cannot live at once.
 */
#include "app/funnel/LoadingFunnel.h"

#include <doctest/doctest.h>

#include "app/funnel/LoadingFunnelTimer.h"
#include "common/player/PlayerFixture.h"
#include "common/player/repositories/HeldRecord.h"

using namespace Common;

namespace {
struct Lifecycle : IApplicationLifecycleNotifier {};

struct FunnelTest {
  explicit FunnelTest(FunnelConfig config = {}) {
    auto root = std::make_shared<OptionsRoot>();
    auto provider = std::make_shared<OptionsProvider<FunnelConfig>>(std::move(config));
    provider->RegisterInRoot(*root);
    Funnel = std::make_shared<LoadingFunnel>(
        LoadingFunnel::Needs{std::make_shared<CommonEventFactory>([] { return CommonEventFacts(); }), Log, Player,
                             root->GetMonitor<FunnelConfig>(), Notifier, std::make_shared<DeviceInfo>()});
    // Comes before the funnel's Start, which reads the timer for the root.
    LoadingFunnelTimer::Initialize();
    RunToEnd(Funnel->Initialize());
    Funnel->Start();
  }
  // Without this the next test's Initialize would throw, as the timer would still be there.
  ~FunnelTest() { LoadingFunnelTimer::Dispose(); }

  /// A step from begin to end.
  void Do(const std::string& step, const std::string& parent = "") {
    Funnel->StartNode(step, parent);
    Funnel->FinishNode(step);
  }
  std::vector<std::string> Reported() const {
    std::vector<std::string> names;
    for (auto& event : Log->Events) {
      // Events without a step's name are passed over.
      if (auto* name = event.Fields.Find("node_name")) names.push_back(name->Text);
    }
    return names;
  }

  // These have initializers of their own, so they exist before the constructor's body uses them.
  Ref<EventLog> Log = std::make_shared<EventLog>();
  Ref<HeldRecord<UnsyncedData>> Player = std::make_shared<HeldRecord<UnsyncedData>>();
  Ref<Lifecycle> Notifier = std::make_shared<Lifecycle>();
  Ref<LoadingFunnel> Funnel;
};
}  // namespace

TEST_CASE("steps that begin again are kept below their first time") {
  FunnelNode root;
  // The reference stays good while more steps are added: the vector holds pointers, and the nodes
  // do not move.
  auto& first = root.Add("A", 0);
  CHECK(root.FindOpen("A") == &first);
  first.Duration = 10;
  auto& second = root.Add("A", 20);
  CHECK(second.NodeName == "0_A");
  CHECK(second.ParentNodeName == "A");
  CHECK(root.FindOpen("A") == &second);
  second.Duration = 5;
  CHECK(root.FindOpen("A") == nullptr);
  CHECK(root.Add("A", 30).NodeName == "1_A");
}

TEST_CASE("gaps are the time between steps of one level") {
  constexpr int kMs = 10'000;
  FunnelNode root;
  auto& a = root.Add("a", 0);
  a.Duration = 100 * kMs;
  // Begins 20 ms after its parent's end, which only AllGaps counts. One tick is written as 0 ms.
  a.Add("inner", 120 * kMs).Duration = 1;
  root.Add("b", 150 * kMs).Duration = 100 * kMs;
  root.Add("c", 200 * kMs);  // began before b had ended
  // From a's end at 100 to b's start at 150 is 50; c overlaps b and adds 0.
  CHECK(root.RootGaps() == 50 * kMs);
  CHECK(root.AllGaps() == 70 * kMs);
  CHECK(root.ToJson() == R"({"Start":0,"Duration":0,"Nodes":{"a":{"Start":0,"Duration":100,"Nodes":)"
                         R"({"inner":{"Start":120,"Duration":0}}},"b":{"Start":150,"Duration":100},)"
                         R"("c":{"Start":200,"Duration":0}}})");
}

TEST_CASE("the configuration says which steps are reported") {
  struct {
    FunnelLogLevel Level;
    std::vector<std::string> Reported;
  } cases[] = {{FunnelLogLevel::ROOT_ONLY, {"\"top\""}},
               {FunnelLogLevel::FULL, {"\"inner\"", "\"top\""}},
               {FunnelLogLevel::ONLY_LISTED, {"\"inner\""}}};
  // With FULL the inner step comes first, as a step is reported when it ends. The expected names
  // carry the quotes of their JSON text.
  for (auto& [level, reported] : cases) {
    FunnelConfig config;
    config.LogLevel = level;
    config.NodeNames = {"inner"};
    FunnelTest test(config);
    test.Funnel->StartNode("top", "");
    test.Do("inner", "top");
    test.Funnel->FinishNode("top");
    CHECK(test.Reported() == reported);
  }
}

TEST_CASE("the end of the start is reported once, with the whole tree") {
  FunnelTest test;
  test.Do("a");
  test.Notifier->ApplicationPauses(true);
  auto ticks = LoadingFunnelTimer::GetElapsedTicks();
  // The timer stands still during a pause, so two readings are equal.
  CHECK(LoadingFunnelTimer::GetElapsedTicks() == ticks);
  test.Notifier->ApplicationPauses(false);
  test.Funnel->Finish();
  // Neither a second end nor a late step sends anything.
  test.Funnel->Finish();
  test.Do("late");
  REQUIRE(test.Log->Names() == std::vector<std::string>{"loading_funnel", "loading_finished"});
  auto& fields = test.Log->Events[1].Fields;
  // The game had come back before the end, and the last state counts.
  CHECK(fields["game_was_paused"].Text == "false");
  CHECK(fields["data"].Text.find("\"a\"") != std::string::npos);
}
