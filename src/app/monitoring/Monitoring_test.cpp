#include <doctest/doctest.h>

#include "app/monitoring/DebugOutput.h"
#include "app/monitoring/PerformanceTracker.h"
#include "engine/scene/Scene.h"
#include "engine/templates/TreeFile.h"

using namespace Common;

TEST_CASE("lives are noted when they are asked for") {
  struct Thing : Object {};
  auto thing = std::make_shared<Thing>();
  CHECK(PerformanceTracker().AddForTrackDisposable(*thing) == nullptr);

  PerformanceTracker tracker({.LifeTime = true, .MemoryUsage = true});
  auto life = tracker.AddForTrackDisposable(*thing);
  auto other = tracker.AddForTrackDisposable(*thing);
  REQUIRE(tracker.LifeTimes.size() == 1);
  auto& [type, records] = *tracker.LifeTimes.begin();
  life->Dispose();
  thing = nullptr;
  CHECK(records[0]->Destroyed);
  CHECK(!records[1]->Destroyed);
  CHECK(records[1]->Tracked.expired());
  CHECK(tracker.MemoryUsage[type].size() == 3);
}

TEST_CASE("the overlay says which build this is") {
  Engine::Scene scene;
  auto& top = scene.Root().Add("DebugOutput");
  top.SetActive(false);
  top.Add("_prefab").Add<Engine::Text>();
  top.Add("_content");
  auto& view = top.Add<DebugOutputView>();
  Engine::FindReferences(view, top);
  top.SetActive(true);
  auto texts = [&] {
    std::string all;
    for (auto* text : top.Find("_content")->AllBelow<Engine::Text>(Engine::Search::ActiveOnly))
      all += text->Get() + "|";
    return all;
  };
  {
    BuildInfoOutputProvider output(view, std::make_shared<DevSettingsProvider>(BuildInfo{"", "nightly", 7}));
    CHECK(texts() == "No branch name|nightly|Teamcity: 7|");
  }
  CHECK(texts() == "");
}
