#include "localservices/Calendar.h"
#include "localservices/DecoStore.h"
#include "localservices/Flags.h"
#include "localservices/SkuRewards.h"

namespace LocalServices {

static constexpr auto kNarrative = "narrative", kDecoCoupon = "4200289";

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
  story.update(Json{{"eventName", "story_" + std::to_string(runNumber)},
                    {"eventType", "PUZZLE"},
                    {"narrativeAmount", catalogue.at("pieces")},
                    {"pieceRewards", milestones},
                    {"finalRewards", SkuRewards(catalogue.at("finalRewards"))}});
  return story;
}

void AddNarrative(Backend& backend) {
  backend.Configurations[kNarrative] = [&backend, catalogue = backend.Content(kNarrative),
                                        firstLevel = FlagLevel(backend, "Narrative")](Call& call) {
    if (backend.LevelOf(call) < firstLevel) return std::vector<Variant>();
    auto run = OngoingRun(call, kNarrative, catalogue.at("days"));
    return std::vector<Variant>{{StoryOf(catalogue, run.Number, PuzzlesDecoCoupon(call)), run.Start, run.End}};
  };
}

}  // namespace LocalServices
