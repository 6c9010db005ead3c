#include "localservices/Backend.h"
#include "localservices/Calendar.h"

// The seasonal farm. Gems are counted from the client's events.
// LATER(farm): tasks, skins, chapter rewards, decorations, replay, exchange and history.

namespace LocalServices {
namespace {

constexpr int kSeasonDays = 28;

/// The player's document of the current season. A new season begins without gems.
Json FarmOf(Call& call, const Run& run) {
  auto farm = call.Load("farm");
  return farm.is_object() && farm.at("run") == run.Number ? farm : Json{{"run", run.Number}, {"gems", 0}};
}

const Json& SeasonOf(const Json& seasons, const Run& run) {
  return seasons.at(size_t(run.Number - 1) % seasons.size());
}

Json OpenChapter(const Json& season, int chapterId) {
  auto& chapter = season.at("chapters").at(size_t(chapterId - 1));
  auto tasks = Json::array();
  for (auto& task : chapter.at("tasks")) {
    tasks.push_back({{"taskId", tasks.size() + 1},
                     {"price", task.at("price")},
                     {"state", tasks.empty() ? 1 : 0},
                     {"availableTaskSkins", task.value("skins", Json::array())}});
  }
  return {{"chapterId", chapterId}, {"state", 1}, {"tasks", tasks}, {"rewards", chapter.at("rewards")}};
}

}  // namespace

void AddFarm(Backend& backend) {
  auto seasons = backend.Content("farm").at("seasons");

  backend.Get("brm-my-farm-progression-service/public/v2/progress", [seasons](Call& call) -> Json {
    auto run = CurrentRun(call, "farm", kSeasonDays);
    auto& season = SeasonOf(seasons, run);
    auto farm = FarmOf(call, run);
    call.Save("farm", farm);
    return {{"seasonId", season.at("seasonId")},
            {"seasonEndDate", run.End},
            {"state", run.HasEnded(call.Now) ? 1 : 0},
            {"gemsAmount", farm.at("gems")},
            {"chaptersCount", season.at("chapters").size()},
            {"recompletionLoopCount", 0},
            {"currentChapter", OpenChapter(season, 1)},
            {"grandPrize", season.at("grandPrize")},
            {"chapterTaskSkins", Json::array()},
            {"decoItems", Json::array()},
            {"starterKit", 0}};
  });

  backend.OnEvent(Stream::Game, "balance_update_gems", [seasons](Call& call, const Json& event) {
    auto run = CurrentRun(call, "farm", kSeasonDays);
    if (event.at("farm_season_id") != SeasonOf(seasons, run).at("seasonId")) return;
    auto farm = FarmOf(call, run);
    farm["gems"] = farm.at("gems").get<std::int64_t>() + event.at("add_gems").get<int>();
    call.Save("farm", farm);
  });
}

}  // namespace LocalServices
