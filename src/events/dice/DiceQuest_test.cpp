#include <doctest/doctest.h>

#include <numeric>

#include "base/RunToEnd.h"
#include "common/player/repositories/HeldRecord.h"
#include "common/time/HandClock.h"
#include "events/contests/api/LoggedInFixture.h"
#include "events/dice/board/DiceQuestBoardViews.h"
#include "events/dice/canvas/DiceQuestBoardCounterController.h"
#include "events/dice/service/DiceQuestMemories.h"
#include "events/dice/service/DiceQuestPrizes.h"
#include "events/dice/states/DiceQuestTaskStates.h"

using namespace Features::DiceQuest;

namespace {

/// The stored quest, as answers of the server change it.
struct Quest {
  Ref<Common::HeldRecord<DiceQuestData>> Record = std::make_shared<Common::HeldRecord<DiceQuestData>>();
  Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Owner =
      std::make_shared<Common::HeldRecord<Common::IUnmappedPlayerDataPart, Common::PlayerData>>();
  Ref<Common::HandClock> Time = std::make_shared<Common::HandClock>();
  Ref<DiceQuestDataProviderService> Data =
      std::make_shared<DiceQuestDataProviderService>(DiceQuestDataProviderService::Needs{Record, Owner, Time});

  Quest() { Time->Now = 100; }
  void Answer(const std::string& json) { Data->UpdateConfig(ParseJson<DiceQuestStateResponse>(json)); }
};

const std::string kEvent =
    R"("eventConfigResponse":{"modified":true,"eventConfig":{"configHash":"e","startTs":50000,"endTs":200000}})";
const std::string kTask =
    R"("currentTaskConfigResponse":{"modified":true,"currentTaskConfig":{"taskConfigHash":"t","tiles":[{"index":1}]}})";
const std::string kKept = R"("eventConfigResponse":{"modified":false},"currentTaskConfigResponse":{"modified":false})";

std::string AnswerWith(int collectResult) {
  return "{" + kKept + R"(,"rewardResults":[{"rewardId":3,"collectResult":)" + std::to_string(collectResult) + "}]}";
}
const std::string kLost = "lost", kRefused = "refused", kPaid = AnswerWith(0), kFailed = AnswerWith(1),
                  kCollectedBefore = AnswerWith(3);

/// A prize of 100 credits lies on the board, and the test answers for the server.
struct PrizeTest : Quest {
  struct Server : Object, Http::INetworkHttpClient {
    std::vector<CompletionSource<std::string>> Calls;
    Task<Http::NetworkOutcome> Send(Http::HttpRequest, ResponseReader read, CancellationToken token,
                                    Timeouts) override {
      auto answer = Calls.emplace_back();
      auto text = co_await answer;
      Http::NetworkOutcome outcome;
      if (text == kLost || token.IsCancelled()) {
        outcome.ClientError = std::make_exception_ptr(Http::NoResponseException("lost"));
      } else if (text == kRefused) {
        outcome.ServerError.emplace();
      } else {
        outcome.HasValidResponse = read(text);
      }
      co_return outcome;
    }
  };
  struct Purse : Object, Common::IFinanceProcessor, Common::ILevelCostProvider {
    int Payments = 0;
    std::int32_t GetLastLevelCostInCredits() override { return 1000; }
    bool IsEnough(const Common::IPrice&) const override { return false; }
    Subscription SubscribeEnoughChanged(Ref<const Common::IPrice>, std::function<void(bool)>) override { return {}; }
    bool Process(Ref<Common::IPrice>, const Common::SkuChangeInfo&, bool) override { return false; }
    bool Process(Ref<Common::IReward>, const Common::SkuChangeInfo&, bool) override { return ++Payments; }
  };
  PrizeTest() {
    Answer("{" + kEvent + "," + kTask + R"(,"rewardsToCollect":[{"rewardId":3,"rewards":[
        {"skuId":0,"skuData":{"amount":100}}]}]})");
    Prize = Record->Data->RewardsToCollect[0];
  }
  auto Ask() { return Prizes->Collect({Prize}, Common::SkuChangeSource::DiceQuestTile, {}); }

  Ref<Server> Http = std::make_shared<Server>();
  Ref<Purse> Till = std::make_shared<Purse>();
  Ref<Common::PlayerChange> PlayerChange = SamePlayer();
  CollectableReward Prize;
  Ref<DiceQuestPrizes> Prizes = std::make_shared<DiceQuestPrizes>(DiceQuestPrizes::Needs{
      Data, Record, std::make_shared<Common::HeldRecord<Common::PlayerData>>(),
      std::make_shared<DiceQuestNetworkModule>(
          DiceQuestNetworkModule::Needs{Http, std::make_shared<Common::ServerSideInfo>(), nullptr,
                                        std::make_shared<Common::OptionsMonitor<DiceQuestRequestConfig>>(
                                            Common::OptionsSteps<DiceQuestRequestConfig>())}),
      Till, Till, std::make_shared<Common::IRequestSaveNotifier>(), nullptr, nullptr, PlayerChange});
};

}  // namespace

TEST_CASE("an answer replaces what it brings, keeps what it calls unchanged and clears what it lacks") {
  Quest quest;
  int changes = 0;
  auto heard = quest.Data->StateChanged.Subscribe([&] { ++changes; });
  quest.Answer("{" + kEvent + "," + kTask + R"(,"userDiceState":{"eventStatus":1,"diceBalance":4},"rewardsToCollect":[
      {"rewardId":3,"rewardType":1}]})");
  CHECK(quest.Data->IsConfigReady());
  CHECK(quest.Data->IsFeatureActive());
  CHECK(quest.Data->HasRewards(DiceQuestRewardType::TILE_REWARD));
  CHECK(DicePlayerOf(*quest.Owner).UpdateTimestamp == 100);

  quest.Time->Now = 150;
  quest.Answer("{" + kKept + R"(,"userDiceState":{"eventStatus":1,"tileId":7}})");
  CHECK(quest.Data->CacheData().EventConfigHash == "e");
  CHECK(quest.Data->UserProgress().TileId == 7);
  CHECK(quest.Data->HasRewards(DiceQuestRewardType::TILE_REWARD));  // no list: the former one holds
  CHECK(DicePlayerOf(*quest.Owner).UpdateTimestamp == 100);

  quest.Time->Now = 200;
  CHECK_FALSE(quest.Data->IsFeatureActive());  // the end itself is no part of the run
  quest.Answer("{}");
  CHECK_FALSE(quest.Data->IsConfigReady());
  CHECK_FALSE(quest.Data->IsActivated());
  CHECK(changes == 2);
}

TEST_CASE("a prize whose answer was lost stays until the server has spoken of it") {
  Quest quest;
  quest.Answer("{" + kEvent + "," + kTask + "}");
  CollectableReward prize{.RewardId = 3};
  quest.Record->Data->UnansweredRewards = {prize};
  quest.Answer("{" + kKept + R"(,"rewardsToCollect":[]})");
  CHECK(quest.Data->HasRewards(DiceQuestRewardType::TASK_REWARD));

  auto next = kEvent;
  next.replace(next.find("50000"), 5, "60000");
  quest.Answer("{" + next + "," + kTask + R"(,"rewardsToCollect":[]})");  // another run counts from 1 again
  CHECK_FALSE(quest.Data->HasRewards(DiceQuestRewardType::TASK_REWARD));
}

TEST_CASE("a prize is paid once, whatever the server answers until then") {
  const struct {
    std::vector<std::string> Answers;
    int Payments;
  } cases[] = {{{kPaid}, 1},
               {{kLost, kCollectedBefore}, 1},
               {{kLost, kRefused, kCollectedBefore}, 1},
               {{kLost, kFailed, kCollectedBefore}, 1},
               {{kCollectedBefore}, 0},  // by another device
               {{kRefused, kCollectedBefore}, 0}};
  for (auto& one : cases) {
    CAPTURE(&one - cases);
    PrizeTest test;
    for (auto& answer : one.Answers) {
      auto asking = test.Ask();
      test.Http->Calls.back().TrySetResult(answer);
      RunToEnd(std::move(asking));
    }
    CHECK(test.Till->Payments == one.Payments);
    CHECK(test.Record->Data->UnansweredRewards.empty());
    CHECK(test.Record->Data->RewardsToCollect.empty());
  }
}

TEST_CASE("two calls for one prize that cross pay it once") {
  PrizeTest test;
  auto first = test.Ask(), second = test.Ask();
  if (test.Http->Calls.size() > 1) test.Http->Calls[1].TrySetResult(kCollectedBefore);
  test.Http->Calls[0].TrySetResult(kPaid);
  RunToEnd(std::move(first));
  CHECK(RunToEnd(std::move(second)).HasPaidBefore);
  CHECK(test.Till->Payments == 1);
}

TEST_CASE("an answer for the former player pays the next one nothing") {
  PrizeTest test;
  auto asking = test.Ask();
  test.PlayerChange->Happened();
  test.Http->Calls[0].TrySetResult(kPaid);
  RunToEnd(std::move(asking));
  CHECK(test.Till->Payments == 0);
}

TEST_CASE("calls name the configurations that the client has, and each reward") {
  struct Client : Object, Http::INetworkHttpClient {
    std::vector<std::string> Sent;
    Task<Http::NetworkOutcome> Send(Http::HttpRequest request, ResponseReader, CancellationToken, Timeouts) override {
      Sent.push_back(ToText(request.Method) + " " + request.Url);
      co_return Http::NetworkOutcome();
    }
  };
  auto client = std::make_shared<Client>();
  auto server = std::make_shared<Common::ServerSideInfo>();
  server->SelectedBaseUrl = "https://a/";
  using Config = DiceQuestRequestConfig;
  auto config = std::make_shared<Common::OptionsMonitor<Config>>(Common::OptionsSteps<Config>());
  DiceQuestNetworkModule network({client, server, nullptr, config});
  RunToEnd(network.CollectReward({}, {3, 7}, {}));
  RunToEnd(network.Throw({"e", "t"}, "id", {}));
  const std::string service = "https://a/brm-dice-quest-service/public/";
  CHECK(client->Sent[0] == "Post " + service + "collect?eventConfigHash=&taskConfigHash=&rewardIds=3&rewardIds=7");
  CHECK(client->Sent[1] == "Post " + service + "throw?eventConfigHash=e&taskConfigHash=t&idempotencyId=id");
}

TEST_CASE("the last task is a bonus or the jackpot") {
  using enum DiceQuestTaskType;
  DiceQuestEventConfig regular, jackpot;
  jackpot.GameType = DiceQuestGameType::Jackpot;
  for (auto [task, inRegular, inJackpot] :
       {std::tuple{0, Task1, Task1}, {3, Task4, Task4}, {4, BonusTask, JackpotTask}, {7, BonusTask, JackpotTask}}) {
    CHECK(GetTaskType(task, &regular) == inRegular);
    CHECK(GetTaskType(task, &jackpot) == inJackpot);
  }
}

TEST_CASE("the start dice are shown once they have been handed over") {
  Quest quest;
  quest.Record->Data->EventConfig = std::make_shared<DiceQuestEventConfig>();
  quest.Record->Data->EventConfig->StartDiceAmount = 3;
  quest.Record->Data->UserDiceState.DiceBalance = 4;
  Common::DiceQuestPlayerData player;
  CHECK(ShownDice(*quest.Data, player) == 1);
  player.StarterKitCollected = true;
  CHECK(ShownDice(*quest.Data, player) == 4);
}

TEST_CASE("messages follow the last finished task, else the player's dice") {
  using enum Features::Offers::InAppsTrigger;
  Quest quest;
  auto& state = quest.Record->Data->UserDiceState;
  DiceQuestInAppService messages(quest.Data);
  state.DiceBalance = 4;
  CHECK(messages.GetInAppsTriggerData()->Trigger == DiceQuestDidntFinishAnyTaskYet);
  state.TaskId = 1;
  CHECK(messages.GetInAppsTriggerData()->Trigger == DiceQuestHaveMoreThan3Dice);
  state.DiceBalance = 3;
  CHECK_FALSE(messages.GetInAppsTriggerData());
  state.TaskId = 2;
  messages.ProcessTaskTriggers();
  CHECK(messages.GetInAppsTriggerData()->Trigger == DiceQuestCompletedTask2);
}

TEST_CASE("times and heights of what moves on the board") {
  CHECK(GetHighestPointBetweenTwoPositions(0, 0, 20) == 70);
  CHECK(GetHighestPointBetweenTwoPositions(200, 0, 20) == 255);
  CHECK(GetTimeOffset(0, 0, 70) == doctest::Approx(0.5));
  CHECK(GetTimeOffset(200, 0, 255) == doctest::Approx(0.694).epsilon(0.001));
  CHECK(DiceQuestBoardCounterController::StepTime(4) == 0.25f);
  CHECK(DiceQuestBoardCounterController::StepTime(20) == doctest::Approx(0.15));
  auto batches = DiceQuestGrandPrizeState::Batches(1000);
  CHECK(std::pair(batches[0], batches[1]) == std::pair(70, 62));
  CHECK(std::accumulate(batches.begin(), batches.end(), 0) == 1000);
}
