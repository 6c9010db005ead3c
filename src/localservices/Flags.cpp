#include "localservices/Flags.h"

namespace LocalServices {

/// The level from which each key is on.
using FlagLevels = std::map<std::string, int>;

static FlagLevels ReadFlagLevels(const Backend& backend) {
  constexpr int kNever = std::numeric_limits<int>::max();
  auto flags = backend.Content("flags");
  for (auto& [name, isOn] : backend.Options.Flags) {
    if (!flags.contains(name)) throw WrongOption("flags.json has no flag " + name + ".");
    flags[name]["from"] = isOn ? 1 : kNever;
  }
  FlagLevels levels;
  for (auto& flag : flags) levels[flag.at("key")] = flag.at("from").is_null() ? kNever : flag["from"].get<int>();
  return levels;
}

int FlagLevel(const Backend& backend, const std::string& name) {
  return ReadFlagLevels(backend).at(backend.Content("flags").at(name).at("key").get<std::string>());
}

void AddFlags(Backend& backend) {
  auto levels = ReadFlagLevels(backend);

  backend.Post("segmentation-api/public/evaluation/v2", [&backend, levels](Call& call) -> Json {
    if (!call.Body().at("segmentIds").is_array()) throw Refusal::Complaint("segmentIds is no list");
    int level = backend.LevelOf(call);
    auto active = Json::array();
    for (auto& key : call.Body().at("featureIds").get<std::vector<std::string>>()) {
      if (!levels.contains(key)) throw Refusal::Complaint("services/flags.json doesn't know the flag " + key);
      if (levels.at(key) <= level) active.push_back(key);
    }
    return {{"featureIds", active}, {"segmentIds", Json::array()}};
  });

  // Any event names a level in "es_level_id", but it may be that of a farm which the cloud's has replaced. And
  // "level_ended" names the map's level also where one of the glade was won.
  backend.OnEvent(Stream::Client, "level_up", [&backend](Call& call, const Json& event) {
    backend.RaiseLevel(call, event.at("level").get<int>() + 1);
  });

  // A client asks for its flags only with a new token or after a pause.
  backend.LevelListeners.push_back([&backend, levels](Call& call, int from, int to) {
    auto isNew = [&](auto& flag) { return flag.second > from && flag.second <= to; };
    if (std::ranges::any_of(levels, isNew)) backend.Sessions.Expire(call.UserId);
  });
}

}  // namespace LocalServices
