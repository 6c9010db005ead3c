#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "engine/scene/Scene.h"
#include "framework/controllers/TestTree.h"
#include "presentation/badges/BadgeControllers.h"
#include "presentation/badges/BadgeRegions.h"
#include "presentation/badges/BadgesInstaller.h"

using namespace Common;
using Engine::Node;
using Engine::vec2;

namespace {
Many<BadgePlace> Places() {
  using enum BadgeType;
  using enum BadgeRegion;
  Many<BadgePlace> places;
  for (BadgePlace place : std::initializer_list<BadgePlace>{{MissionsV4, MapBottom, 4},
                                                            {HallOfFarms, MapBottom, 3},
                                                            {MyFarm, MapBottom, 1},
                                                            {DecoStore, MapBottom, 0},
                                                            {TaskManager, FarmV2BottomLeft},
                                                            {Payback, MapMiddleLeft, 1},
                                                            {InApps, MapMiddleLeft, 0}}) {
    places.push_back(std::make_shared<BadgePlace>(place));
  }
  return places;
}

struct Screen {
  Engine::Scene Scene;
  BadgeAlignersView& View = Scene.Root().Add("view").Add<BadgeAlignersView>();
  Ref<BadgesAligner> Badges = std::make_shared<BadgesAligner>(Places());
  ViewTemplate<Node> Template;

  Screen() {
    auto badge = std::make_shared<Node>("badge");
    badge->SetSize({100, 200});
    auto made = std::make_shared<AnyView>();
    made->What = std::make_shared<Engine::Template>("Badge", badge);
    Template = ViewTemplate<Node>(made);
    for (auto* holder : {&View.BottomAligner, &View.TopRightAligner, &View.TopLeftAligner, &View.MiddleLeftAligner,
                         &View.BottomRightAligner, &View.BottomLeftAligner}) {
      *holder = AddNode({600, 1000});
    }
  }
  Node& AddNode(vec2 size, vec2 at = {0, 0}) {
    auto& node = Scene.Root().Add("region");
    node.SetSize(size);
    node.SetAnchoredPosition(at);
    return node;
  }
  Node& Add(BadgeType type) { return *Badges->AddBadge(Template, type); }
  static void Pass(double seconds) {
    for (; seconds > 0.001; seconds -= 0.05) FrameLoop::Main().Step(0.05);
  }
};
}  // namespace

TEST_CASE("badges stand in the order of their kinds and make room for each other") {
  Screen screen;
  screen.Badges->SetRegions([&] { return MakeMapRegions(screen.View, {}); });
  auto& missions = screen.Add(BadgeType::MissionsV4);
  CHECK(missions.AnchoredPosition().x == doctest::Approx(-100 / 3.));
  auto& farm = screen.Add(BadgeType::MyFarm);
  auto& deco = screen.Add(BadgeType::DecoStore);
  CHECK(deco.AnchoredPosition().x == -100);
  CHECK(missions.AnchoredPosition().x != 100);
  screen.Pass(0.6);
  CHECK(farm.AnchoredPosition().x == 0);
  CHECK(missions.AnchoredPosition().x == 100);

  LogCapture log;
  CHECK(!screen.Badges->AddBadge(screen.Template, BadgeType::HallOfFarms));
  CHECK(log.Lines(LogLevel::Error).size() == 1);
  CHECK_THROWS_AS(screen.Add(BadgeType::TaskManager), InvalidOperation);

  screen.Badges->RemoveBadge(farm, BadgeType::MyFarm);
  CHECK(screen.Badges->GetAlignedBadge(BadgeType::MyFarm) == nullptr);
  screen.Pass(0.8);
  CHECK(missions.AnchoredPosition().x == doctest::Approx(-200 / 3. + 100));
  screen.Badges->ClearBadgesAligner();
  CHECK(screen.Badges->GetAlignedBadge(BadgeType::MissionsV4) == nullptr);
}

TEST_CASE("badges on the left fill the gaps between meters, and the player's marker stays below them") {
  Screen screen;
  auto meter = [&](float top, float height) -> Node& {
    auto& node = screen.AddNode({100, height}, {0, top});
    node.SetPivot({0.5f, 1});
    return node;
  };
  screen.View.MiddleLeftAligner->SetPivot({0.5f, 1});
  auto& root = screen.AddNode({0, 0});
  auto& marker = root.Add("marker");
  marker.SetAnchoredPosition({0, -300});
  auto gems = std::make_shared<Meters::DefaultMeterViewNotifier>();
  gems->NotifyAboutVisibilityChange(true);
  MapMeters meters{{{meter(0, 100), {}}, {meter(-120, 100), gems}}, marker};
  screen.Badges->SetRegions([&] { return MakeMapRegions(screen.View, meters); });
  auto& inApps = screen.Add(BadgeType::InApps);
  auto& payback = screen.Add(BadgeType::Payback);
  CHECK(inApps.AnchoredPosition() == vec2(50, -270));
  CHECK(payback.AnchoredPosition() == vec2(50, -520));
  CHECK(marker.AnchoredPosition().y == -820);
  gems->NotifyAboutVisibilityChange(false);
  screen.Pass(0.6);
  CHECK(inApps.AnchoredPosition().y == -150);
  screen.Badges->RemoveBadge(payback, BadgeType::Payback);
  screen.Badges->RemoveBadge(inApps, BadgeType::InApps);
  CHECK(marker.AnchoredPosition().y == -300);
}

TEST_CASE("a badge that fails doesn't disturb the others") {
  static std::string trace;
  trace.clear();
  struct Good : BadgeBaseController {
    Task<> OnInitialize(CancellationToken) override { return {}; }
    Task<> Running(CancellationToken) override {
      trace += "runs ";
      return {};
    }
    Task<> OnStop(bool isForced) override {
      trace += isForced ? "forced " : "stopped ";
      return {};
    }
  };
  struct Bad : Good {
    Task<> OnInitialize(CancellationToken) override { throw InvalidOperation("no badge"); }
  };
  auto container = std::make_shared<Container>();
  InstallBadges(*container);
  BindBadgeController<Bad>(*container, {BadgesId::Map});
  BindBadgeController<Good>(*container, {BadgesId::Map, BadgesId::Glade});
  TestTree tree;
  LogCapture log;
  auto badges = tree.Children().Create(Factory<MapBadgesController>(container));
  RunToEnd(badges->Initialize());
  RunToEnd(badges->Execute());
  RunToEnd(badges->Stop(true));
  CHECK(trace == "runs forced ");
}
