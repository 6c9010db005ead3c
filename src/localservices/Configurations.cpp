#include "localservices/Backend.h"
#include "localservices/Crypto.h"

namespace LocalServices {

static Json QueueAnswer(const std::vector<Variant>& variants, const Json& knownHash) {
  auto queue = Json::array();
  for (auto& variant : variants) {
    queue.push_back({{"value", variant.Value},
                     {"startTimestamp", variant.Start},
                     {"endTimestamp", variant.End},
                     {"configHash", HashOf(variant.Value.dump() + std::to_string(variant.Start))}});
  }
  auto hash = HashOf(queue.dump());
  bool isModified = !queue.empty() && knownHash != hash;
  return {{"queue", isModified ? queue : Json::array()}, {"queueHash", hash}, {"modified", isModified}};
}

void AddConfigurations(Backend& backend) {
  for (auto& id : backend.ContentNames("configurations")) {
    backend.Configurations[id] = [value = backend.Content("configurations/" + id)](Call&) {
      return std::vector<Variant>{{.Value = value}};
    };
  }

  // An id that is unknown here is answered too, as not modified: the client keeps its default.
  backend.Post("brm-segmented-configs/public/v3/variations/queue", [&backend](Call& call) -> Json {
    auto answers = Json::object();
    for (auto& asked : call.Body().at("simpleVariations").get<std::vector<Json>>()) {
      auto id = asked.at("id").get<std::string>();
      if (!asked.at("unstick").is_boolean()) throw Refusal::Complaint("unstick is no boolean");
      auto source = backend.Configurations.find(id);
      auto variants = source == backend.Configurations.end() ? std::vector<Variant>() : source->second(call);
      answers[id] = QueueAnswer(variants, asked.value("queueHash", Json()));
    }
    return {{"simpleVariations", answers}, {"compositeVariations", Json::object()}};
  });
}

}  // namespace LocalServices
