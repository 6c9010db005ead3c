// The dice quest. The throws are decided here: each answer announces the next one. Won dice are counted from the
// client's events, and the balance is pushed.

#include "localservices/Backend.h"
#include "localservices/Calendar.h"
#include "localservices/Crypto.h"
#include "localservices/SkuRewards.h"

namespace LocalServices {

namespace {

constexpr int kDice = 259, kDiceKey = 4200277, kDiceJackpot = 4200278;
constexpr Time kDicePauseBetweenRuns = 10 * kMinute;
enum DiceStatus { kDiceNotJoined, kDiceOpen, kDiceLastCall, kDiceAllDone };
enum DiceReward { kDiceTaskReward, kDiceTileReward };
enum DiceCollect { kDicePaid, kDiceUnpaid, kDiceNeverWon, kDiceCollectedBefore };

/// The player's document of the current run. Of the dice left at its end as many are kept as were bought.
class PlayersDice {
 public:
  Json Data;
  LocalServices::Run Run;

  PlayersDice(Call& call, int days) : Data(call.Load("dice")), _call(call) {
    Run = CurrentRun(call, "dice", days);
    if (call.Now >= Run.End + kDicePauseBetweenRuns && Sent("state")) {
      SettleRun(call, "dice");
      Run = CurrentRun(call, "dice", days);
    }
    if (Data.is_object() && Data.at("run") == Run.Number) return;
    int kept = Data.is_object() ? std::min(Number("dice"), Data.value("bought", 0)) : 0;
    Data = {{"run", Run.Number},
            {"isActive", false},
            {"task", 0},
            {"lap", 0},
            {"tile", 0},
            {"dice", kept},
            {"bought", kept},
            {"keys", 0},
            {"jackpot", 0},
            {"throws", 0},
            {"won", 0},
            {"toCollect", Json::array()},
            {"collected", Json::array()}};
  }
  void Save() { _call.Save("dice", Data); }

  int Number(const char* name) const { return Data.at(name).get<int>(); }
  int Add(const char* name, int change) { return (Data[name] = Number(name) + change).get<int>(); }
  /// Every face comes, in an order that differs from run to run.
  int NextThrow() const {
    auto mixed = std::uint32_t(Run.Number) * 2654435761u + std::uint32_t(Number("throws")) * 2246822519u;
    mixed += _call.Store.Get("luck", 0).get<std::uint32_t>();
    mixed = (mixed ^ (mixed >> 15)) * 3266489917u;
    return int((mixed ^ (mixed >> 13)) % 6) + 1;
  }
  void Win(DiceReward type, int task, Json rewards) {
    Data["toCollect"].push_back({{"rewardId", Add("won", 1)},
                                 {"rewardType", type},
                                 {"taskId", task},
                                 {"tileId", Data["tile"]},
                                 {"rewards", std::move(rewards)}});
  }

 private:
  bool Sent(std::string_view operation) const { return PathOf(_call.Sent).ends_with(operation); }
  Call& _call;
};

class DiceService {
 public:
  explicit DiceService(Backend& backend)
      : _backend(backend), _rules(backend.Content("dice")), _version(HashOf(_rules.dump())) {}

  PlayersDice Open(Call& call) const {
    PlayersDice dice(call, _rules.at("days").get<int>());
    if (!dice.Data.contains("price")) dice.Data["price"] = _backend.LevelPrice(call);
    return dice;
  }

  Json State(Call& call, PlayersDice& dice) const {
    auto hashes = std::pair{Argument(call, "eventConfigHash"), Argument(call, "taskConfigHash")};
    auto event = EventOf(dice), task = TaskConfigOf(dice);
    Json eventBlock = {{"modified", event["configHash"] != hashes.first}};
    Json taskBlock = {{"modified", task["taskConfigHash"] != hashes.second}};
    if (eventBlock["modified"]) eventBlock["eventConfig"] = event;
    if (taskBlock["modified"]) taskBlock["currentTaskConfig"] = task;
    return {{"eventConfigResponse", eventBlock},
            {"currentTaskConfigResponse", taskBlock},
            {"userDiceState",
             {{"eventStatus", StatusOf(call, dice)},
              {"taskId", dice.Data["task"]},
              {"lapId", dice.Data["lap"]},
              {"tileId", dice.Data["tile"]},
              {"diceBalance", dice.Data["dice"]},
              {"jpKeysBalance", dice.Data["keys"]},
              {"jpBalance", dice.Data["jackpot"]},
              {"nextThrowResult", dice.NextThrow()}}},
            {"rewardsToCollect", dice.Data["toCollect"]}};
  }

  Json Activate(Call& call, PlayersDice& dice) const {
    if (!dice.Data["isActive"].get<bool>()) {
      dice.Data["isActive"] = true;
      dice.Add("dice", _rules.at("startDice"));
      dice.Data["jackpot"] = FirstJackpot(dice);
    }
    return State(call, dice);
  }

  Json Throw(Call& call, PlayersDice& dice) const {
    auto id = Argument(call, "idempotencyId");
    if (id.size() != 36) throw Refusal::Complaint("a throw needs an id");
    int result = dice.NextThrow();
    if (call.Store.IsFirst(call.KeyOf("dice-throw/" + id))) {
      int status = StatusOf(call, dice);
      if (status != kDiceOpen && status != kDiceLastCall) throw Refusal::Of(-1, "The game isn't running");
      if (dice.Number("dice") < 1) throw Refusal::Of(-2, "No dice are left");
      if (dice.Number("task") >= int(TasksOf(dice).size())) throw Refusal::Of(-3, "All tasks are done");
      Move(dice, result);
    }
    auto answer = State(call, dice);
    answer["throwResult"] = result;
    return answer;
  }

  Json Collect(Call& call, PlayersDice& dice) const {
    auto results = Json::array();
    for (auto& text : call.Query("rewardIds")) {
      int id = std::stoi(text);
      auto find = [id](Json& list) {
        return std::find_if(list.begin(), list.end(), [id](auto& reward) { return reward["rewardId"] == id; });
      };
      auto &open = dice.Data["toCollect"], &done = dice.Data["collected"];
      auto won = find(open), paid = find(done);
      Json result = {{"rewardId", id}, {"collectResult", kDiceNeverWon}, {"rewards", Json::array()}};
      if (won != open.end()) {
        result.update({{"collectResult", kDicePaid}, {"rewards", won->at("rewards")}});
        done.push_back(*won);
        open.erase(won);
      } else if (paid != done.end()) {
        result.update({{"collectResult", kDiceCollectedBefore}, {"rewards", paid->at("rewards")}});
      }
      results.push_back(result);
    }
    auto answer = State(call, dice);
    answer["rewardResults"] = results;
    return answer;
  }

  void AddDice(Call& call, int amount) const {
    auto dice = Open(call);
    int balance = dice.Add("dice", amount);
    dice.Save();
    _backend.Pushes.Send(call, "brm-dice-quest-service.balance-updated", {{"dice_balance", balance}});
  }

  void OnPurchase(Call& call, const Json& transaction) const {
    for (auto& good : transaction.at("option").at("bundle")) {
      if (good.at("skuId") != kDice) continue;
      auto dice = Open(call);
      dice.Data["bought"] = dice.Data.value("bought", 0) + good.at("skuData").at("amount").get<int>();
      dice.Save();
    }
  }

 private:
  static std::string Argument(Call& call, const char* name) {
    auto values = call.Query(name);
    if (values.size() != 1) throw Refusal::Complaint(std::string("no ") + name);
    return values[0];
  }
  const Json& GameOf(const PlayersDice& dice) const {
    auto& games = _rules.at("games");
    return games.at(size_t(dice.Run.Number - 1) % games.size());
  }
  const Json& TasksOf(const PlayersDice& dice) const { return GameOf(dice).at("tasks"); }
  /// Jackpots are written as multiples of what the player's latest level cost when the run began.
  int FirstJackpot(const PlayersDice& dice) const {
    return int(GameOf(dice).value("jackpot", 0.) * dice.Number("price"));
  }
  /// After the last task its board stays.
  const Json& TaskOf(const PlayersDice& dice) const {
    auto& tasks = TasksOf(dice);
    return tasks.at(std::min(size_t(dice.Number("task")), tasks.size() - 1));
  }

  int StatusOf(const Call& call, const PlayersDice& dice) const {
    if (!dice.Data["isActive"].get<bool>()) return kDiceNotJoined;
    if (dice.Number("task") >= int(TasksOf(dice).size()) && dice.Data["toCollect"].empty()) return kDiceAllDone;
    return dice.Run.HasEnded(call.Now) ? kDiceLastCall : kDiceOpen;
  }

  /// Clients keep what has the same hash, and an update may bring new boards in the middle of a run.
  std::string ConfigHashOf(const PlayersDice& dice) const {
    return "dice-" + std::to_string(dice.Run.Start) + "-" + _version;
  }
  Json EventOf(const PlayersDice& dice) const {
    auto& game = GameOf(dice);
    int jackpot = FirstJackpot(dice);
    return {{"configHash", ConfigHashOf(dice)},
            {"gameType", game.at("type")},
            {"initialJackpotSeedAmount", jackpot},
            {"segmentId", 1},
            {"startTs", dice.Run.Start},
            {"endTs", dice.Run.End},
            {"taskCount", TasksOf(dice).size()},
            {"barSize", _rules.at("barSize")},
            {"dicePerBar", _rules.at("dicePerBar")},
            {"startDiceAmount", _rules.at("startDice")},
            {"tournamentRequiredLevel", 0},
            {"energyModeMultiplier", _rules.at("energyModeMultiplier")},
            {"jackpotRewardsSkuList", jackpot > 0 ? Json::array({kDiceJackpot}) : Json::array()}};
  }

  Json TaskConfigOf(const PlayersDice& dice) const {
    auto& task = TaskOf(dice);
    auto tiles = Json::array();
    for (auto& amounts : _rules.at("boards").at(task.at("board").get<std::string>()))
      tiles.push_back({{"index", tiles.size()}, {"rewards", SkuUnits(amounts)}});
    return {{"taskConfigHash", ConfigHashOf(dice) + "-" + dice.Data["task"].dump()},
            {"jackpotSeedAmount", FirstJackpot(dice)},
            {"targets", {{"lapCount", task.value("laps", 0)}, {"jpKeysCount", task.value("keys", 0)}}},
            {"energyProbability", _rules.at("energyProbability")},
            {"tiles", tiles},
            {"rewards", SkuUnits(task.value("rewards", Json::object()))}};
  }

  void Move(PlayersDice& dice, int steps) const {
    auto& task = TaskOf(dice);
    auto& board = _rules.at("boards").at(task.at("board").get<std::string>());
    int from = dice.Number("tile"), size = int(board.size()), to = (from + steps) % size, number = dice.Number("task");
    dice.Add("throws", 1);
    dice.Add("dice", -1);
    if (GameOf(dice).contains("jackpot"))
      dice.Add("jackpot", int(_rules.at("jackpotPerThrow").get<double>() * dice.Number("price")));
    dice.Data["tile"] = to;
    if (from + steps >= size) dice.Add("lap", 1);
    auto& prize = board.at(size_t(to));
    if (prize.contains(std::to_string(kDiceKey))) dice.Add("keys", 1);
    if (!prize.empty()) dice.Win(kDiceTileReward, number, SkuUnits(prize));

    bool isJackpot = task.contains("keys");
    if (isJackpot ? dice.Number("keys") < task["keys"].get<int>() : dice.Number("lap") < task.at("laps").get<int>())
      return;
    Json jackpot = {{std::to_string(kDiceJackpot), dice.Data["jackpot"]}};
    dice.Win(kDiceTaskReward, number, SkuUnits(isJackpot ? jackpot : task.at("rewards")));
    dice.Data["task"] = number + 1;
    dice.Data["lap"] = 0;
  }

  Backend& _backend;
  Json _rules;
  std::string _version;
};

}  // namespace

void AddDice(Backend& backend) {
  auto service = std::make_shared<const DiceService>(backend);
  auto route = [&](const char* method, const std::string& path,
                   Json (DiceService::*handle)(Call&, PlayersDice&) const) {
    backend.Route(method, "brm-dice-quest-service/public/" + path, [service, handle](Call& call) {
      auto dice = service->Open(call);
      auto answer = (*service.*handle)(call, dice);
      dice.Save();
      return answer;
    });
  };
  route("GET", "state", &DiceService::State);
  route("POST", "activate", &DiceService::Activate);
  route("POST", "throw", &DiceService::Throw);
  route("POST", "collect", &DiceService::Collect);
  backend.PurchaseListeners.push_back([=](Call& call, const Json& paid) { service->OnPurchase(call, paid); });
  backend.OnEvent(Stream::Game, "balance_update_dice", [service](Call& call, const Json& event) {
    service->AddDice(call, event.at("dice_amount").get<int>());
  });
}

}  // namespace LocalServices
