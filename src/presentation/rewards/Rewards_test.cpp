/*
 * Tests the order of rewards and the life of a collectable view: showing, clicking, collecting and
 * failing. A small fixture builds the view in a scene with a stub converter, and the tests read
 * back the texts of the active places. Each asynchronous call is run to its end before anything is
 * checked.
 */
#include <doctest/doctest.h>

#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/templates/GreyTree.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/rewards/RewardOrder.h"
#include "presentation/rewards/RewardsView.h"

using namespace Common;
using enum RewardSkuId;

namespace {
Ref<IReward> Some(RewardSkuId kind, int amount = 1) { return std::make_shared<RewardWithAmount>(kind, amount); }
std::vector<RewardSkuId> KindsOf(const RewardList& rewards) {
  std::vector<RewardSkuId> kinds;
  for (auto& reward : rewards) kinds.push_back(reward->Kind);
  return kinds;
}

// Uses the kind's name as the text, so what a place shows tells which reward it got. FreeUndo
// stands for a reward whose formatting fails.
struct Formats : IRewardFormatConverterFacade {
  Task<std::string> GetFormattedReward(Ref<IReward> reward, CancellationToken) override {
    if (reward->Kind == FreeUndo) throw InvalidOperation("no format");
    co_return ToText(reward->Kind);
  }
};

// View is a plain pointer to a component of the node that the scene adopts, so it must not be used
// after the fixture is gone.
struct List {
  Engine::Scene Scene;
  CollectableRewardsView* View;
  std::vector<Engine::Link<RewardItemView>> Places;

  List() {
    auto node = std::make_shared<Engine::Node>("rewards");
    View = &node->Add<CollectableRewardsView>();
    Engine::GrowFields(*View);
    // Taken after GrowFields, which supplies the view with its places.
    Places = View->RewardItemViews();
    View->SetRewardFormatConverter(std::make_shared<Formats>());
    Scene.Root().Adopt(node);
  }
  std::vector<std::string> Shown() {
    std::vector<std::string> texts;
    for (auto& place : Places) {
      if (place->IsActive()) texts.push_back(place->Text().Get());
    }
    return texts;
  }
};
}  // namespace

TEST_CASE("rewards have a usual order; those of one kind stay as they were") {
  auto first = Some(Gems, 1), second = Some(Gems, 2);
  RewardList rewards{Some(PowerUpRemoveBombs), Some(FreeWild), first, Some(Credits), second};
  auto sorted = GetSortedRewards(rewards);
  // By index the input is 15, 5, 1, 0, 1; Credits is unlisted and therefore leads with 0.
  CHECK(KindsOf(sorted) == std::vector{Credits, Gems, Gems, FreeWild, PowerUpRemoveBombs});
  // The kinds alone can't tell the two Gems apart, so comparing the pointer shows that the first
  // one stayed first.
  CHECK(sorted[1] == first);
  SkuAmounts amounts{{SkuId::MissionPoints, 1}, {SkuId::FreeWild, 2}, {SkuId::Gems, 3}};
  CHECK(GetSortedRewardsData(amounts) == SkuAmounts{{SkuId::Gems, 3}, {SkuId::FreeWild, 2}, {SkuId::MissionPoints, 1}});
  CHECK(!NeedToUseNativeSize(PowerUpWildDrop));
  CHECK(NeedToUseNativeSize(Gems));
}

TEST_CASE("a reward that can't be shown doesn't keep the others away") {
  List list;
  LogCapture log;
  // With three free places, FreeUndo uses up the first and fails, Pack and Gems get the other two,
  // and Credits finds none. That makes one error and one warning.
  RunToEnd(list.View->Show({Some(FreeUndo), Some(Pack), Some(Gems), Some(Credits)}, {}));
  CHECK(list.Shown() == std::vector<std::string>{"Pack", "Gems"});
  CHECK(log.Lines(LogLevel::Warning).size() == 2);
}

TEST_CASE("collected rewards fly to the button one after another") {
  List list;
  RunToEnd(list.View->Show({Some(Gems), Some(Credits)}, {}));
  int clicks = 0;
  // The subscription is held in a variable so that it lasts through the click.
  auto listening = list.View->TakeRewardsButtonClicked.Subscribe([&] { ++clicks; });
  list.View->SetInteractable(true);
  Engine::Click(list.View->Owner().FindBelow("_takeRewardButton")->Get<Engine::Button>()->Owner());
  CHECK(clicks == 1);
  RunToEnd(list.View->TakeRewards({}));
  // Each place is reset after the flights, which makes it inactive and leaves no text to list.
  CHECK(list.Shown().empty());
  // The flight faded the text to zero alpha; white here shows that Reset brought the colour back.
  CHECK(list.Places[0]->Text().Color() == Engine::vec4(1));
}

TEST_CASE("without a converter each reward is reported and left out") {
  List list;
  LogCapture log;
  list.View->SetRewardFormatConverter(nullptr);
  RunToEnd(list.View->Show({Some(Gems), Some(Credits)}, {}));
  CHECK(list.Shown().empty());
  // One line for each reward, since the failure is caught per reward and Show carries on.
  CHECK(log.Lines().size() == 2);
}
