#include "localservices/Calendar.h"
#include "localservices/DecoStore.h"
#include "localservices/Flags.h"
#include "localservices/SkuRewards.h"

namespace LocalServices {

static constexpr auto kNarrative = "narrative", kDecoCoupon = "4200289";

static std::string StoryName(int runNumber) { return "story_" + std::to_string(runNumber); }

static Json StoryOf(const Json& catalogue, int runNumber, int couponId) {
  auto& stories = catalogue.at("stories");
  auto story = stories.at(size_t(runNumber - 1) % stories.size());
  for (auto* description : {"descriptionEn", "descriptionDe"}) {
    std::string text;
    for (auto& line : story.at(description)) text += (text.empty() ? "" : "\n") + line.get<std::string>();
    story[description] = text;
  }
  auto milestones = Json::array();
  for (auto& entry : catalogue.at("milestones"))
    milestones.push_back({{"pieceId", entry.at("piece")}, {"rewards", SkuRewards(entry.at("rewards"))}});
  if (couponId) milestones.back()["rewards"][kDecoCoupon] = {{"skuData", {{"decoId", couponId}}}};
  story.update(Json{{"eventName", StoryName(runNumber)},
                    {"eventType", "PUZZLE"},
                    {"narrativeAmount", catalogue.at("pieces")},
                    {"pieceRewards", milestones},
                    {"finalRewards", SkuRewards(catalogue.at("finalRewards"))}});
  return story;
}

// A client forgets its pieces when it meets the next story, and it meets a queued one the moment this one ends. So the
// next is queued only behind a finished picture, and an ended story stays for a while when pieces wait to be placed:
// however long the player has been away, the days count from the next visit.
void AddNarrative(Backend& backend) {
  backend.OnEvent(Stream::Client, "mission_v3_narrative", [](Call& call, const Json& event) {
    bool isPlaced = event.contains("milestone_status");
    bool isWhole = isPlaced && event.at("narrative_current_progress") == event.at("narrative_goal");
    call.Save(kNarrative, {{event.at("narrative_name").get<std::string>(), isWhole    ? "whole"
                                                                           : isPlaced ? "placed"
                                                                                      : "waiting"}});
  });

  backend.Configurations[kNarrative] = [&backend, catalogue = backend.Content(kNarrative),
                                        firstLevel = FlagLevel(backend, "Narrative")](Call& call) {
    std::vector<Variant> queue;
    if (backend.LevelOf(call) < firstLevel) return queue;
    auto piecesOf = [&](const Run& run) {
      return call.Load(kNarrative, Json::object()).value(StoryName(run.Number), "");
    };
    int days = catalogue.at("days");
    auto run = CurrentRun(call, kNarrative, days);
    bool isOver = run.HasEnded(call.Now);
    if (isOver && piecesOf(run) == "waiting") {
      auto visit = call.Load("narrative-visit", {{"run", 0}});
      if (visit["run"] != run.Number) call.Save("narrative-visit", visit = {{"run", run.Number}, {"time", call.Now}});
      isOver = call.Now >= visit["time"].get<Time>() + catalogue.at("daysToCollect").get<int>() * kDay;
    }
    if (isOver) {
      SettleRun(call, kNarrative);
      run = CurrentRun(call, kNarrative, days);
    }
    queue.push_back({StoryOf(catalogue, run.Number, PuzzlesDecoCoupon(call)), run.Start, run.End});
    if (piecesOf(run) == "whole")
      queue.push_back({StoryOf(catalogue, run.Number + 1, 0), run.End, 2 * run.End - run.Start});
    return queue;
  };
}

}  // namespace LocalServices
