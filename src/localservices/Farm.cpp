#include "localservices/Farm.h"

#include "localservices/Backend.h"
#include "localservices/Calendar.h"

// The seasonal farm. Gems are counted from the client's events. A request that comes again because its answer was lost
// changes nothing, and gets that answer again.

namespace LocalServices {

namespace {

constexpr int kSeasonDays = 28;
constexpr Time kPauseBetweenSeasons = 10 * kMinute;
enum FarmProgress { kLocked, kOpen, kDone, kWaiting };  // of tasks, which wait for a skin, and chapters, for the claim
enum FarmDecoration { kToPlace = 1, kPlaced };

/// The player's document of the current season, which a request loads, changes and saves.
class PlayersFarm {
 public:
  Json Data;
  Run Season;

  explicit PlayersFarm(Call& call) : Data(call.Load("farm")), _call(call) {
    if (Data.is_object() && Data.contains("exchanged") &&
        call.Now >= Data["exchanged"].get<Time>() + kPauseBetweenSeasons) {
      SettleRun(call, "farm");
    }
    Season = CurrentRun(call, "farm", kSeasonDays);
    if (!Data.is_object() || Data.at("run") != Season.Number) Data = {{"run", Season.Number}, {"gems", 0}};
    if (Data.contains("chapter")) return;
    Data.update({{"loop", 0}, {"decorations", Json::array()}});
    StartOver();
  }
  void Save() { _call.Save("farm", Data); }
  void StartOver() { Data.update({{"chapter", 1}, {"built", 0}, {"isFinished", false}, {"skins", Json::array()}}); }

  int Number(const char* name) const { return Data.at(name).get<int>(); }
  void AddGems(int change) { Data["gems"] = std::max(0, Number("gems") + change); }
  /// The entry of a task of the current chapter among the chosen skins; none before the choice.
  Json* SkinOf(int taskId) {
    for (auto& skin : Data["skins"]) {
      if (skin["chapterId"] == Data["chapter"] && skin["taskId"] == taskId) return &skin;
    }
    return nullptr;
  }

 private:
  Call& _call;
};

class FarmService {
 public:
  explicit FarmService(Json content) : _content(std::move(content)) {}

  Json Progress(Call& call, PlayersFarm& farm) const {
    return {{"seasonId", SeasonIdOf(farm)},
            {"seasonEndDate", farm.Season.End},
            {"state", farm.Data.contains("exchanged")  ? 2
                      : farm.Season.HasEnded(call.Now) ? 1
                                                       : 0},
            {"gemsAmount", farm.Data["gems"]},
            {"chaptersCount", Chapters(farm).size()},
            {"recompletionLoopCount", farm.Data["loop"]},
            {"currentChapter", CurrentChapter(farm)},
            {"grandPrize", SeasonOf(farm).at("grandPrize")},
            {"chapterTaskSkins", farm.Data["skins"]},
            {"decoItems", farm.Data["decorations"]},
            {"biEventSourceUuid", SourceOf(farm)},
            {"starterKit", _content.at("starterKit")}};
  }

  Json CompleteTask(Call& call, PlayersFarm& farm) const {
    int taskId = call.Body().at("taskId").get<int>(), built = farm.Number("built");
    auto tasks = CurrentChapter(farm)["tasks"];
    if (taskId < 1 || taskId > std::min(built + 1, int(tasks.size())))
      throw Refusal::Of(-4, "There is no such open task");
    if (taskId > built) {
      if (farm.Season.HasEnded(call.Now)) throw Refusal::Of(-3, "The season has ended");
      int price = tasks[size_t(built)]["price"];
      if (farm.Number("gems") < price) throw Refusal::Of(-2, "Too few gems");
      farm.AddGems(-price);
      farm.Data["built"] = taskId;
    }
    return {{"currentChapter", CurrentChapter(farm)},
            {"gemsAmount", farm.Data["gems"]},
            {"biEventSourceUuid", SourceOf(farm)}};
  }

  Json SetSkin(Call& call, PlayersFarm& farm) const {
    int taskId = call.Body().at("taskId").get<int>(), skinId = call.Body().at("skinId").get<int>();
    if (taskId < 1 || taskId > farm.Number("built")) throw Refusal::Of(-3, "The task isn't built");
    auto skins = CurrentChapter(farm)["tasks"][size_t(taskId - 1)]["availableTaskSkins"];
    if (skins.empty()) throw Refusal::Of(-2, "The task has no skins");
    if (std::find(skins.begin(), skins.end(), skinId) == skins.end()) throw Refusal::Of(-4, "There is no such skin");
    if (!farm.SkinOf(taskId)) farm.Data["skins"].push_back({{"chapterId", farm.Data["chapter"]}, {"taskId", taskId}});
    (*farm.SkinOf(taskId))["skinId"] = skinId;
    return {{"chapterTaskSkins", farm.Data["skins"]}, {"currentChapter", CurrentChapter(farm)}};
  }

  Json ClaimRewards(Call& call, PlayersFarm& farm) const {
    int chapter = farm.Number("chapter");
    if (CurrentChapter(farm)["state"] == kWaiting) {
      bool isLast = chapter == int(Chapters(farm).size());
      farm.Data.update(isLast ? Json{{"isFinished", true}} : Json{{"chapter", chapter + 1}, {"built", 0}});
      CountCompletion(call, farm, chapter);
    } else if (!farm.Data["isFinished"].get<bool>() && (chapter == 1 || farm.Number("built") > 0)) {
      throw Refusal::Of(-5, "The chapter isn't finished");
    }
    return {{"nextChapter", CurrentChapter(farm)}};
  }

  Json Recomplete(Call& call, PlayersFarm& farm) const {
    if (farm.Number("loop") > 0 && farm.Number("chapter") == 1 && farm.Number("built") == 0) return nullptr;
    if (!farm.Data["isFinished"].get<bool>() || farm.Season.HasEnded(call.Now))
      throw Refusal::Of(-5, "The season isn't finished");
    farm.Data["loop"] = farm.Number("loop") + 1;
    farm.StartOver();
    return nullptr;
  }

  Json PlaceDecorations(Call& call, PlayersFarm& farm) const {
    for (int id : call.Body().at("decoIds").get<std::vector<int>>()) {
      auto& all = farm.Data["decorations"];
      auto found = std::find_if(all.begin(), all.end(), [&](auto& each) { return each["decoId"] == id; });
      if (found == all.end()) throw Refusal::Of(-4, "The player has no such decoration");
      (*found)["state"] = kPlaced;
    }
    return {{"decoItems", farm.Data["decorations"]}};
  }

  Json Exchange(Call& call, PlayersFarm& farm) const {
    if (farm.Season.HasEnded(call.Now) && !farm.Data.contains("exchanged")) {
      auto rewards = Json::array();
      int gems = farm.Number("gems");
      double levels = _content.at("leastLevels").get<double>() + gems * _content.at("levelsPerGem").get<double>();
      if (gems > 0) rewards.push_back({{"skuId", 253}, {"skuData", {{"multiplier", levels}}}});
      farm.Data.update({{"exchanged", call.Now}, {"gems", 0}});
      call.Save("farm/exchange", {{"rewards", rewards}});
    }
    // The answer is kept into the next season, but not for a client that asks a moment before that one ends.
    auto latest = call.Load("farm/exchange");
    bool isEarly = !farm.Season.HasEnded(call.Now) && farm.Season.HasEnded(call.Now + kDay);
    if (latest.is_null() || isEarly) throw Refusal::Of(-5, "The season hasn't ended");
    return {{"rewards", latest["rewards"]}};
  }

  /// The seasons that the player has met, with how often each and each chapter was finished.
  Json History(Call& call, PlayersFarm& farm) const {
    auto seasons = call.Load("farm/history", Json::array());
    auto& current = EntryOf(seasons, farm);
    call.Save("farm/history", seasons);
    if (CurrentChapter(farm)["state"] == kWaiting) Count(current, farm.Number("chapter"));  // its reward can wait
    return {{"seasons", seasons}};
  }

  Json SeasonIdOf(const PlayersFarm& farm) const { return SeasonOf(farm).at("seasonId"); }

 private:
  const Json& SeasonOf(const PlayersFarm& farm) const {
    auto& seasons = _content.at("seasons");
    return seasons.at(size_t(farm.Season.Number - 1) % seasons.size());
  }
  const Json& Chapters(const PlayersFarm& farm) const { return SeasonOf(farm).at("chapters"); }

  static std::string SourceOf(const PlayersFarm& farm) {
    return "farm-" + std::to_string(farm.Season.Number) + "-" + farm.Data["loop"].dump() + "-" +
           farm.Data["chapter"].dump();
  }

  Json CurrentChapter(PlayersFarm& farm) const {
    int chapterId = farm.Number("chapter"), built = farm.Number("built");
    auto& chapter = Chapters(farm).at(size_t(chapterId - 1));
    auto tasks = Json::array();
    bool areAllDone = true;
    for (auto& task : chapter.at("tasks")) {
      int id = int(tasks.size()) + 1;
      auto skins = task.value("skins", Json::array());
      auto state = id > built + 1 ? kLocked : id > built ? kOpen : skins.empty() || farm.SkinOf(id) ? kDone : kWaiting;
      areAllDone &= state == kDone;
      tasks.push_back({{"taskId", id}, {"price", task.at("price")}, {"state", state}, {"availableTaskSkins", skins}});
    }
    // The client only shows the grand prize: it is paid with the last chapter.
    auto rewards = chapter.at("rewards");
    if (chapterId == int(Chapters(farm).size())) {
      for (auto& prize : SeasonOf(farm).at("grandPrize")) rewards.push_back(prize);
    }
    auto state = farm.Data["isFinished"].get<bool>() ? kDone : areAllDone ? kWaiting : kOpen;
    return {{"chapterId", chapterId}, {"state", state}, {"tasks", tasks}, {"rewards", rewards}};
  }

  Json& EntryOf(Json& history, const PlayersFarm& farm) const {
    for (auto& season : history) {
      if (season["seasonId"] == SeasonIdOf(farm)) return season;
    }
    auto chapters = Json::array();
    while (chapters.size() < Chapters(farm).size())
      chapters.push_back({{"chapterId", chapters.size() + 1}, {"completionCount", 0}});
    history.push_back({{"seasonId", SeasonIdOf(farm)},
                       {"completionCount", 0},
                       {"chaptersCount", chapters.size()},
                       {"chapters", chapters}});
    return history.back();
  }

  void CountCompletion(Call& call, const PlayersFarm& farm, int chapterId) const {
    auto history = call.Load("farm/history", Json::array());
    Count(EntryOf(history, farm), chapterId);
    call.Save("farm/history", history);
  }

  static void Count(Json& season, int chapterId) {
    auto raise = [](Json& entry) { entry["completionCount"] = entry["completionCount"].get<int>() + 1; };
    raise(season["chapters"][size_t(chapterId - 1)]);
    if (season["chaptersCount"] == chapterId) raise(season);
  }

  Json _content;
};

}  // namespace

void RestoreFarmGems(Call& call, const Json& change) {
  auto number = [&](const char* name, int none) {
    return change.value(name, Json()).is_number() ? change[name].get<int>() : none;
  };
  int add = number("addGems", 0), set = number("setGems", -1);
  if (add == 0 && set < 0) return;
  PlayersFarm farm(call);
  farm.AddGems(set >= 0 && set != farm.Number("gems") ? set - farm.Number("gems") : add);
  farm.Save();
}

void GiveDecoration(Call& call, int decoId) {
  PlayersFarm farm(call);
  auto& all = farm.Data["decorations"];
  if (std::any_of(all.begin(), all.end(), [&](auto& each) { return each["decoId"] == decoId; })) return;
  all.push_back({{"decoId", decoId}, {"state", kToPlace}});
  farm.Save();
}

FarmSeason CurrentFarmSeason(Call& call, const Json& farmContent) {
  PlayersFarm farm(call);
  FarmSeason season{FarmService(farmContent).SeasonIdOf(farm),
                    farm.Season.End,
                    farm.Season.HasEnded(call.Now) || farm.Data.contains("exchanged"),
                    {}};
  for (auto& decoration : farm.Data["decorations"]) season.Decorations.push_back(decoration["decoId"]);
  farm.Save();
  return season;
}

void AddFarm(Backend& backend) {
  auto service = std::make_shared<const FarmService>(backend.Content("farm"));
  auto route = [&](const char* method, const std::string& path,
                   Json (FarmService::*handle)(Call&, PlayersFarm&) const) {
    backend.Route(method, "brm-my-farm-progression-service/public/v2/" + path, [&backend, service, handle](Call& call) {
      PlayersFarm farm(call);
      auto answer = (*service.*handle)(call, farm);
      farm.Save();
      for (auto* prizes : {"grandPrize", "rewards"}) {
        if (answer.contains(prizes)) answer[prizes] = backend.InCredits(call, answer[prizes]);
      }
      return answer;
    });
  };
  route("GET", "progress", &FarmService::Progress);
  route("GET", "history", &FarmService::History);
  route("POST", "task/complete", &FarmService::CompleteTask);
  route("POST", "task/skin", &FarmService::SetSkin);
  route("POST", "claim-rewards", &FarmService::ClaimRewards);
  route("POST", "recomplete", &FarmService::Recomplete);
  route("POST", "deco/place", &FarmService::PlaceDecorations);
  route("POST", "exchange", &FarmService::Exchange);

  backend.OnEvent(Stream::Game, "deco_item_recevied",
                  [](Call& call, const Json& event) { GiveDecoration(call, event.at("deco_id").get<int>()); });
  backend.OnEvent(Stream::Game, "balance_update_gems", [service](Call& call, const Json& event) {
    PlayersFarm farm(call);
    if (event.at("farm_season_id") != service->SeasonIdOf(farm) || farm.Data.contains("exchanged")) return;
    farm.AddGems(event.at("add_gems").get<int>());
    farm.Save();
  });
}

}  // namespace LocalServices
