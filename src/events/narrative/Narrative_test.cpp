/*
 * Checks the rules of the event without its popup: which configuration is accepted, when progress
 * is wiped, how rewards are filtered and grouped, which lines of the story are told and where the
 * lesson's light falls. The first tests run on a player fixture whose server, clock and farm are
 * moved by hand; the later ones need only a configuration built from the mock, or a bare scene.
 * Two fixtures on one folder stand for two sessions of the same player.
 */
#include <doctest/doctest.h>

#include "base/FrameLoop.h"
#include "base/LogCapture.h"
#include "common/player/PlayerFixture.h"
#include "engine/scene/Scene.h"
#include "events/narrative/config/NarrativeConfigMock.h"
#include "events/narrative/lessons/NarrativeMissionsTutorials.h"
#include "events/narrative/popup/NarrativeProgressBarView.h"
#include "events/narrative/rewards/NarrativeRewardsController.h"

using namespace Common;
using namespace Features::Narrative;
using namespace NarrativeConfigMock;

namespace {

// A farm with one switch. Flipping IsOpen notifies nobody, so a test must run the filter again to
// see the effect.
struct HandFarm : Object, Features::Farm::IFarmService {
  bool IsOpen = true;
  Features::Farm::FarmStatus FarmStatus() const override {
    return IsOpen ? Features::Farm::FarmStatus::Active : Features::Farm::FarmStatus::Disable;
  }
  bool AreGemsAvailable() const override { return IsOpen; }
  bool IsLootCardsAvailable(GameLevelType, const ICropDataPart&, const IUnmappedPlayerDataPart&) const override {
    return false;
  }
  void Init() override {}
  void TriggerUpdateFarmStatusByUserAction() override {}
  void TriggerUpdateFarmStatusByResponseFromServerInCache() override {}
};

// The bindings must precede Start, and the provider is resolved after it. Given the folder of
// another fixture, it begins with what that one has stored.
struct StoryConfigs : PlayerFixture {
  explicit StoryConfigs(std::string folder = "") : PlayerFixture(std::move(folder)) {
    auto root = std::make_shared<OptionsRoot>();
    Server->RegisterInRoot(*root);
    Services->Bind(root);
    Services->Bind<HandFarm>(Farm).As<Features::Farm::IFarmService>();
    Services->Bind<NarrativeRepository>().As<IRepository<NarrativeData>>().Single();
    Services->Bind<NarrativeConfigDataProvider>().As<IPostBaseInitialize>().Single();
    InstallFeatureProvider(*Services);
    Start();
    Provider = Services->Resolve<NarrativeConfigDataProvider>();
  }
  NarrativeData& Record() { return *Player().NarrativeData; }
  bool IsReady() { return RunToEnd(Provider->WaitForConfigOrTimeout({})); }

  Ref<OptionsProvider<NarrativeConfigDto>> Server = std::make_shared<OptionsProvider<NarrativeConfigDto>>();
  Ref<HandFarm> Farm = std::make_shared<HandFarm>();
  Ref<NarrativeConfigDataProvider> Provider;
};

}  // namespace

TEST_CASE("only a valid configuration counts, and only a new event resets the progress") {
  StoryConfigs game;
  LogCapture log;
  CHECK(!game.IsReady());
  game.Server->ChangeValue(DefaultMockConfig());
  CHECK(game.IsReady());
  game.Record().EnergyBalance = game.Record().EnergyViewed = 7;
  // The same event again: the progress of 7 must outlast it.
  game.Server->ChangeValue(DefaultMockConfig());
  auto kept = game.Provider->Config();
  using Dto = NarrativeConfigDto;
  for (auto& broken : {CreateConfigWithout(&Dto::EventName), CreateConfigWithout(&Dto::AssetKey),
                       CreateConfigWithout(&Dto::NarrativeType), CreateConfigWithout(&Dto::Milestones),
                       CreateConfigWithout(&Dto::FinalRewardsDict)}) {
    game.Server->ChangeValue(broken);
    // Compares the object, not its content: a configuration that lacks a required field leaves the
    // current one in place.
    CHECK(game.Provider->Config() == kept);
  }
  CHECK(game.Record().EnergyBalance == 7);

  NarrativeProgressResetData reset;
  // The handle keeps the subscription alive until the test ends. The data it writes to is declared
  // earlier and so outlives it.
  auto heard = game.Provider->ProgressReset.Subscribe([&](const NarrativeProgressResetData& data) { reset = data; });
  auto next = DefaultMockConfig();
  next.EventName = "Next";
  game.Server->ChangeValue(next);
  CHECK((game.Record().EnergyBalance == 0 && game.Record().EnergyViewed == 0 && game.Record().EventId == "Next"));
  CHECK((reset.ProgressBeforeReset == 7 && reset.PuzzlesViewedBeforeReset == 7));
}

TEST_CASE("the next story waits for the pieces of the last, and for the server's time") {
  StoryConfigs first;
  // Leaves a backup of MockEvent in the folder, from which the second fixture takes the old story.
  first.Server->ChangeValue(DefaultMockConfig());
  StoryConfigs game(first.Folder);
  game.Record().EventId = "MockEvent";
  game.Record().EnergyBalance = 7;
  // 7 - 4 = 3 pieces are still to be placed, so the old story stays and the new one is only
  // announced by HasNextEvent.
  game.Record().EnergyViewed = 4;
  auto next = DefaultMockConfig();
  next.EventName = "Next";
  game.Server->ChangeValue(next);
  CHECK(game.IsReady());
  CHECK(game.Provider->Config()->EventName() == "MockEvent");
  CHECK(game.Provider->HasNextEvent());

  game.Record().EnergyViewed = 7;
  // All pieces are placed now, but without a synchronized clock the change must still wait, and
  // the record stays untouched.
  game.Clock->IsSynchronized = false;
  CHECK(game.IsReady());
  CHECK(game.Record().EnergyViewed == 7);
  game.Clock->IsSynchronized = true;
  CHECK(game.IsReady());
  CHECK(game.Provider->Config()->EventName() == "Next");
  CHECK(game.Record().EnergyBalance == 0);
}

TEST_CASE("the backup serves when the server is silent, but never wipes the progress of another event") {
  StoryConfigs first;
  first.Server->ChangeValue(DefaultMockConfig());
  StoryConfigs game(first.Folder);
  game.Record().EventId = "PlayedOnAnotherDevice";
  game.Record().EnergyBalance = 5;
  // The server has sent nothing, and the backup names MockEvent while the record names another
  // event. Using it would reset the 5 pieces, so it is refused.
  CHECK(!game.IsReady());
  CHECK(game.Record().EnergyBalance == 5);
  game.Record().EventId = "MockEvent";
  CHECK(game.IsReady());
  CHECK(game.Record().EnergyBalance == 5);
}

TEST_CASE("gems are rounded up to tens, and rewards of closed features are taken out") {
  StoryConfigs game;
  game.Server->ChangeValue(DefaultMockConfig());
  // Reads the configuration anew at each call, so it sees what a filter run has changed. The
  // result is empty when the reward has been taken out.
  auto gemsAt = [&](size_t index) { return game.Provider->Config()->Milestones()[index].RewardsDict.Find(4200267); };
  for (auto [index, gems] : {std::pair{0u, 10}, {2u, 10}, {3u, 20}, {6u, 20'000}})
    CHECK(gemsAt(index)->SkuData.Amount == gems);
  game.Provider->TryFilterRewards();
  CHECK(game.Provider->Config()->Milestones()[0].RewardsDict.size() == 2);  // without the deco store's coupon
  CHECK(game.Provider->Config()->FinalMilestone().RewardsDict.size() == 4);
  // Closing the farm takes the gems from the first milestone and two of the four rewards from the
  // final one.
  game.Farm->IsOpen = false;
  game.Provider->TryFilterRewards();
  CHECK(!gemsAt(0));
  CHECK(game.Provider->Config()->FinalMilestone().RewardsDict.size() == 2);
}

TEST_CASE("the milestones between the viewed energy and the balance come in at most three boxes") {
  auto config = NarrativeConfig::CreateFromDto(DefaultMockConfig());
  // Regular leaves out the final milestone, which counts as IsCompleted. The viewed energy is
  // exclusive: going from 4 to 12 finds three regular milestones, going from 5 only two.
  struct Case {
    int Viewed, Balance, Regular;
    bool IsCompleted, HasLabel;
  };
  // The label appears once the milestones outnumber three boxes: 3 regular ones need none and 4
  // do; 2 with the final make 3 and need none, 3 with the final make 4 and do.
  for (auto each : {Case{0, 3, 3, false, false}, Case{0, 4, 4, false, true}, Case{7, 11, 0, false, false},
                    Case{5, 12, 2, true, false}, Case{4, 12, 3, true, true}, Case{12, 12, 0, false, false}}) {
    CAPTURE(each.Viewed);
    NarrativeRewardsRequest request{.MilestonesToCollect = config->MilestonesReached(each.Viewed, each.Balance),
                                    .EnergyCap = 12};
    CHECK(request.RegularMilestonesCount() == each.Regular);
    CHECK(request.IsNarrativeCompleted() == each.IsCompleted);
    CHECK(request.NeedsAmountLabel() == each.HasLabel);
  }
  auto merged = NarrativeRewardsRequest{.MilestonesToCollect = config->MilestonesReached(0, 2)}.MergedRewards();
  REQUIRE(merged.size() == 3);
  // Two milestones pay the same kind of reward, which is merged into one entry of 999 + 9'999 =
  // 10'998.
  CHECK(dynamic_cast<RewardWithAmount&>(*merged[0]).Amount == 999 + 9999);
  // The position counts from the middle of the bar: 9 of 12 on a width of 800 is 600 from the
  // left, and 600 - 400 = 200.
  CHECK(NarrativeProgressBarView::GetMilestoneRelatedIconPositionX(800, 9, 12) == 200);
}

TEST_CASE("each milestone tells its line of the story, in German only for that locale") {
  auto dto = DefaultMockConfig();
  dto.Milestones = {{{.Index = 3}, {.Index = 6}}};
  dto.DescriptionEn = "One.\nTwo.\nEnd.";
  auto config = NarrativeConfig::CreateFromDto(dto);
  // Between 2 and 5 lies only the milestone at 3, which owns the first line. From 3 to 12 come the
  // one at 6 and the end, whose lines are joined by a space.
  CHECK(config->GetStoryByLanguage("en", 2, 5) == "One.");
  CHECK(config->GetStoryByLanguage("fr", 3, 12) == "Two. End.");
  CHECK(config->GetTitleByLanguage("de") == "Headline Mock De");
  // The locale must match exactly: "de-AT" gets the default headline.
  CHECK(config->GetTitleByLanguage("de-AT") == "Headline Mock");
}

TEST_CASE("the lesson lights the first run of missions that pay pieces") {
  Engine::Scene scene;
  auto holeOver = [&](std::vector<bool> energy) {
    std::vector<Features::Missions::MissionCellInfo> cells;
    for (bool has : energy) {
      auto& cell = scene.Root().Add("Cell");
      // The size is read before the cell is pushed, so it is the index: three cells stand at -400,
      // 0 and 400.
      cell.SetPosition({float(cells.size()) * 400 - 400, 0, 0});
      cells.push_back({cell, has});
    }
    return HighlightOfEnergy(cells);
  };
  CHECK(!holeOver({false, false, false}));
  // The gap ends the run, so only the cell at -400 is lit, and the energy in the third is ignored.
  CHECK(holeOver({true, false, true})->EndSize.x == 500);
  CHECK(holeOver({true, false, true})->Offset.x == -400);
  // Two neighbours at 0 and 400: the width grows by one step to 500 + 400 = 900, and the centre
  // lies at 200.
  CHECK(holeOver({false, true, true})->EndSize.x == 900);
  CHECK(holeOver({false, true, true})->Offset.x == 200);
}
