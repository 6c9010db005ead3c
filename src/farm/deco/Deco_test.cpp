/*
 * Tests the deco store from the arithmetic of its progress bar up to the service that fetches,
 * buys and claims. StateWith and AddItem build a store state. Store wires a real DecoStoreService
 * to a Server that answers as the test tells it, so a test can set the order in which answers
 * arrive. The service's effects are then read from the shared records State and Claimed, or
 * through Claims. The other cases call plain functions, or build the preloader and the version
 * keeper with small fakes of what they depend on.
 */
#include <doctest/doctest.h>

#include "assets/provider/AssetProviderFixture.h"
#include "base/LogCapture.h"
#include "base/RunToEnd.h"
#include "common/analytics/EventLog.h"
#include "common/player/repositories/HeldRecord.h"
#include "farm/deco/api/DecoAddressableNames.h"
#include "farm/deco/api/DecoCurrencyConfig.h"
#include "farm/deco/lessons/DecoStoreLessons.h"
#include "farm/deco/service/DecoCollectionVersionKeeper.h"
#include "farm/deco/service/DecoStoreFeature.h"
#include "farm/deco/states/DecoStoreRootStateImplementation.h"

using namespace Features::Deco;
using Common::DecoItemState, Common::DecoStoreStatus;

namespace {

// Thresholds must be given in ascending order, because the last one becomes the total. Prizes that
// wait get the ids 1 to pending, and the event is always 7, so a test that needs another event
// changes EventId itself.
StoreState StateWith(std::vector<int> thresholds, int current, int pending = 0) {
  StoreState state;
  state.Status = DecoStoreStatus::Active;
  state.EventId = 7;
  for (int threshold : thresholds) state.Progress.Milestones.emplace_back().Threshold = threshold;
  state.Progress.Total = thresholds.empty() ? 0 : thresholds.back();
  state.Progress.Current = current;
  for (int id = 1; id <= pending; ++id) state.PendingPrizes.emplace_back().Id = id;
  return state;
}

void AddItem(StoreState& state, int id, int cost, DecoItemState itemState = DecoItemState::Purchasable) {
  auto& item = state.StoreItems.emplace_back();
  item.DecoId = id;
  item.Cost = cost;
  item.State = itemState;
}

/// Answers with what the test says, once that has been given.
struct Server : Object, IDecoStoreNetworkModule {
  // GetState waits for this source, which lets a test hold an answer back while something else
  // happens. Claims and purchases don't wait: they return Claimed or Purchased as they stand at
  // the call.
  CompletionSource<StatePackage> State;
  ClaimPackage Claimed;
  PurchasePackage Purchased;
  Task<StatePackage> GetState(CancellationToken) override { co_return co_await State; }
  Task<ClaimPackage> ClaimMilestone(std::int32_t, CancellationToken) override { co_return Claimed; }
  Task<ClaimPackage> ClaimExchangePrize(DecoStoreClaimPrizeRequest, CancellationToken) override { co_return Claimed; }
  Task<PurchasePackage> Purchase(std::int32_t, CancellationToken) override { co_return Purchased; }

  // Wraps a state as a valid answer with status 200. The state is moved into a new shared object,
  // so the test's own copy stays apart from what the service receives.
  static StatePackage Answer(StoreState state) {
    return {{.HttpStatusCode = 200, .HasValidResponse = true}, {}, std::make_shared<StoreState>(std::move(state))};
  }
};

struct Store {
  Ref<Common::HeldRecord<StoreState>> State = std::make_shared<Common::HeldRecord<StoreState>>();
  Ref<Common::HeldRecord<DecoClaimedPrizes>> Claimed = std::make_shared<Common::HeldRecord<DecoClaimedPrizes>>();
  Ref<DecoClaims> Claims =
      std::make_shared<DecoClaims>(Claimed, std::make_shared<Common::HeldRecord<Common::UnsyncedData>>());
  Ref<Server> Network = std::make_shared<Server>();
  Ref<DecoStoreService> Service = std::make_shared<DecoStoreService>(Network, State, Claims);

  // A new record already holds a default value, which the preloader's test below relies on. Here
  // both are emptied, so that a test starts with nothing stored.
  Store() { State->Data = nullptr, Claimed->Data = nullptr; }
  void Fetch(StoreState state) {
    // A source gives one result, so each fetch needs a new one. It is filled before GetState runs,
    // and the call therefore has nothing to wait for.
    Network->State = {};
    Network->State.TrySetResult(Server::Answer(std::move(state)));
    RunToEnd(Service->GetState({}));
  }
  // The server's way of saying that there is no event: status 400 with the code for an invalid
  // configuration, and no state. This differs from no response at all, after which the stored
  // state is kept.
  void FetchNoEvent() {
    Http::NetworkServerError refusal;
    refusal.Code = DecoStoreServiceErrorCodes::InvalidConfigCode;
    Network->State = {};
    Network->State.TrySetResult({{.HttpStatusCode = 400, .ServerError = refusal}, {}, nullptr});
    RunToEnd(Service->GetState({}));
  }
};

}  // namespace

TEST_CASE("every milestone has an equal share of the store's bar") {
  struct Case {
    std::vector<int> Thresholds;
    int Current, Unseen;
    float Expected;
  };
  // With thresholds 10, 20, 30 and 40, a current 25 has passed two milestones and is half way to
  // the third: (2 + 0.5) / 4 = 0.625. With 10 and 40 it has passed one and is half way from 10 to
  // 40: (1 + 0.5) / 2 = 0.75. Unseen progress is taken off first, so 30 with 10 unseen counts as
  // 20 and gives 0.5. The rest are the limits: beyond the last threshold, below zero, and no
  // milestones.
  const Case cases[] = {
      {{10, 20, 30, 40}, 20, 0, 0.5f},  {{10, 20, 30, 40}, 25, 0, 0.625f},
      {{10, 20, 30, 40}, 40, 0, 1},     {{10, 40}, 25, 0, 0.75f},
      {{10, 20, 30, 40}, 30, 10, 0.5f}, {{10, 20, 30, 40}, 50, 0, 1},
      {{10, 20, 30, 40}, 0, 10, 0},     {{}, 10, 0, 0},
  };
  for (auto& c : cases) {
    CAPTURE(c.Current);
    CHECK(GetProgress(StateWith(c.Thresholds, c.Current).Progress, c.Unseen) == doctest::Approx(c.Expected));
  }
}

TEST_CASE("the last milestone takes the last place, and the latest prizes are those that wait") {
  // At 25 the bar stands at 0.75, so the first of two milestones, which ends at 0.5, is reached
  // and the second isn't. The one waiting prize therefore belongs to place 0. The second milestone
  // is drawn at place 3, and places 1 and 2 stay inactive.
  DecoStoreProgressInfo two(StateWith({10, 40}, 25, 1), 0);
  CHECK(two.GetVisualMilestoneIndex(1) == 3);
  CHECK(two.MilestoneInfos[0] == DecoStoreProgressInfo::PrizeInfo{true, true, false});
  CHECK(!two.MilestoneInfos[1].IsActive);

  // Three milestones are reached and two prizes wait. They are given to places 2 and 1, counted
  // from the back, which leaves place 0 as claimed and place 1 as the first to claim.
  DecoStoreProgressInfo four(StateWith({10, 20, 30, 40}, 30, 2), 0);
  CHECK(four.MilestoneInfos[0].IsClaimed);
  CHECK(four.GetFirstClaimablePrizeIndex() == 1);
  CHECK(DecoStoreProgressInfo(StateWith({10}, 10, 1), 0).IsFinalPrizeNext());
  // There are four places, so a fifth milestone is refused with an error.
  CHECK_THROWS_AS(DecoStoreProgressInfo(StateWith({1, 2, 3, 4, 5}, 1), 0), Error);
}

TEST_CASE("the first gift pays for the cheapest item, which then stands in front") {
  auto state = StateWith({10}, 0);
  // Without items the amount is 20. With them it is expected to be 100, which covers the cheapest
  // item still for sale at 80. The item at 10 costs less but is already purchased, so it must not
  // count.
  CHECK(StarterKitAmountOf(state) == 20);
  AddItem(state, 1, 120);
  AddItem(state, 2, 10, DecoItemState::Purchased);
  AddItem(state, 3, 80);
  CHECK(StarterKitAmountOf(state) == 100);
  auto sorted = SortInTutorialOrder(state.StoreItems);
  CHECK(sorted[0].DecoId == 3);
  CHECK(sorted[1].DecoId == 1);
}

TEST_CASE("a level's currency is that of the highest mode up to its own") {
  DecoCurrencyAccumulationConfig config;
  CHECK(!config.IsValid());
  for (int mode : {1, 3}) config.SpinnerConfigs.emplace_back().ModeNumber = mode;
  using enum Common::GamePriceMode;
  // Modes in the configuration are counted from 1. Mode2 lies between the entries 1 and 3 and
  // falls back to the lower one; once that is erased, nothing is left for it.
  CHECK(config.GetSpinnerConfig(Mode2) == &config.SpinnerConfigs[0]);
  CHECK(config.GetSpinnerConfig(Mode3) == &config.SpinnerConfigs[1]);
  config.SpinnerConfigs.erase(config.SpinnerConfigs.begin());
  CHECK(!config.GetSpinnerConfig(Mode2));
}

TEST_CASE("an answer that a purchase has overtaken is dropped") {
  Store store;
  // This request is begun before the purchase, and its answer is held back until the purchase is
  // done.
  auto fetching = store.Service->GetState({});
  auto bought = StateWith({10}, 10);
  // The cast assigns just the part that tells how the request went; the state follows on the next
  // line.
  static_cast<Http::NetworkOutcome&>(store.Network->Purchased) = {.HttpStatusCode = 200, .HasValidResponse = true};
  store.Network->Purchased.Response = std::make_shared<StoreState>(bought);
  RunToEnd(store.Service->Purchase(1, {}));
  // The late answer still says 0. Had it been stored, it would have undone the 10 that the
  // purchase brought.
  store.Network->State.TrySetResult(Server::Answer(StateWith({10}, 0)));
  RunToEnd(std::move(fetching));
  CHECK(store.State->Data->Progress.Current == 10);
}

TEST_CASE("the stored state counts while no answer comes, and goes when the server has no event") {
  Store store;
  store.Fetch(StateWith({10}, 0));
  CHECK(store.Service->Status() == DecoStoreStatus::Active);

  store.Network->State = {};
  store.Network->State.TrySetResult(StatePackage::OfNoResponse("offline"));
  RunToEnd(store.Service->GetState({}));
  CHECK(store.Service->Status() == DecoStoreStatus::Active);

  store.FetchNoEvent();
  CHECK(store.Service->Status() == DecoStoreStatus::None);
  CHECK(!store.State->Data);
}

TEST_CASE("a prize whose claim was never answered waits again if the server has handed it out") {
  Store store;
  store.Fetch(StateWith({10, 20}, 20, 2));
  // The claim names event 7, the same as StateWith, and the first of the two waiting prizes. Each
  // subcase runs the lines above it anew, so the three don't influence each other.
  DecoClaimedPrize claim;
  claim.EventId = 7;
  claim.Prize.Id = 1;
  store.Claims->Remember(claim);

  SUBCASE("it has") {
    auto state = StateWith({10, 20}, 20, 2);
    // The server no longer lists prize 1, which shows that the claim reached it although its
    // answer got lost. The prize must be put back beside prize 2, marked as handed out, so that
    // the player still gets to see it.
    state.PendingPrizes.erase(state.PendingPrizes.begin());
    store.Fetch(state);
    CHECK(store.State->Data->PendingPrizes.size() == 2);
    CHECK(store.Claims->Remember(claim).IsHandedOut);
    auto next = StateWith({10}, 0);
    // When event 8 replaces event 7, the prize must not slip into the new event's list. It stays
    // available as one of a former event.
    next.EventId = 8;
    store.Fetch(next);
    CHECK(store.State->Data->PendingPrizes.empty());
    CHECK(store.Claims->FromFormerEvent(store.State->Data.get())->Prize.Id == 1);
  }
  SUBCASE("the event is over") {
    store.FetchNoEvent();
    REQUIRE(store.Claims->FromFormerEvent(nullptr));
    CHECK(store.Claims->FromFormerEvent(nullptr)->Prize.Id == 1);
  }
  SUBCASE("it hasn't") {
    store.Fetch(StateWith({10, 20}, 20, 2));
    CHECK(store.State->Data->PendingPrizes.size() == 2);
    // The server still lists prize 1, so the claim never arrived. It is forgotten, and the prize
    // can be claimed in the usual way without being listed twice.
    CHECK(!store.Claimed->Data);
  }
}

TEST_CASE("the store can do without the picture of an item, but not without its window") {
  struct Device : AssetProviderFixture {  // what is missing can't be downloaded
    std::string Missing;
    Task<std::int64_t> GetAssetsDownloadSize(CancellationToken, std::vector<std::string> keys) override {
      // Gives 1 for the missing asset and 0 for the others, where anything above 0 means that a
      // download is still needed. Just the first key of a request is compared.
      co_return keys[0] == Missing;
    }
  };
  auto content = std::make_shared<Engine::Catalogue>(Engine::ContentPlaces{Engine::FindInstalledContent()});
  RunToEnd(content->Initialize());
  auto state = std::make_shared<Common::HeldRecord<StoreState>>();
  state->Data->CollectionId = 1;
  AddItem(*state->Data, 101, 5);
  auto device = std::make_shared<Device>();
  auto alerts = std::make_shared<Common::EventLog>();
  auto facts = std::make_shared<Common::CommonEventFactory>([] { return Common::CommonEventFacts(); });
  DecoStoreAssetsPreloader::Needs needs{state, std::make_shared<DecoStoreAlerts>(alerts, facts),
                                        std::make_shared<Common::ShadowPreloadAssetsController>(device), content};
  auto preloader = std::make_shared<DecoStoreAssetsPreloader>(needs);
  LogCapture log;
  // One preloader goes through all rounds, and the alerts add up. A missing preview of item 101
  // costs an alert but leaves the store loaded; a missing popup also makes it unusable. The last
  // round repeats the one before and must add no alert.
  for (auto [missing, isLoaded, alertsSoFar] : {std::tuple{"", true, 0u},
                                                {"DecoStore_1_Preview_101", true, 1u},
                                                {"DecoStore_1_Popup", false, 2u},
                                                {"DecoStore_1_Popup", false, 2u}}) {  // is told once
    device->Missing = missing;
    RunToEnd(preloader->Preload({}));
    CHECK(preloader->IsLoaded() == isLoaded);
    CHECK(alerts->Events.size() == alertsSoFar);
  }
}

TEST_CASE("the collection belongs to the second farm once there is one, unless a developer says otherwise") {
  struct Flags : Object, Common::IFeatureProvider {
    bool HasSecondFarm = false;
    bool IsFeatureFlagEnabled(const std::string&) const override { return HasSecondFarm; }
    bool IsFeatureAvailable(const std::string&) const override { return HasSecondFarm; }
    Subscription SubscribeStatusChanged(const std::string&, std::function<void(Common::IFeature&)>) override {
      return {};
    }
  };
  auto in = std::make_shared<Container>();
  auto flags = std::make_shared<Flags>();
  in->Bind(flags).As<Common::IFeatureProvider>();
  in->Bind<DecoCollectionVersionKeeper>().Single();
  auto keeper = in->Resolve<DecoCollectionVersionKeeper>();
  CHECK(keeper->GetVersion() == DecoCollectionVersionType::V1);
  // The flag changes after the keeper was made, so this also checks that the version is worked out
  // anew at each call. The override at the end wins although the flag is still on.
  flags->HasSecondFarm = true;
  CHECK(keeper->GetVersion() == DecoCollectionVersionType::V2);
  keeper->SetOverriddenVersion(DecoCollectionVersionType::V1);
  CHECK(keeper->GetVersion() == DecoCollectionVersionType::V1);
}

TEST_CASE("keys of a collection name it and the item") {
  CHECK(DecoAddressableNames::GetItemIconKey(7, 1203) == "DecoStore_7_Icon_1203[deco_icon_1203]");
  CHECK(DecoAddressableNames::GetStandaloneItemIconKey(1203) == "DecoStandalone_Icon_1203[deco_icon_1203]");
}
