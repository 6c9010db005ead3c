#include "localservices/Backend.h"

namespace LocalServices {

/// The harvest's video pays one reward, which changes from day to day: the content lists them as "harvestRewards".
void AddVideos(Backend& backend) {
  backend.Configurations["video_ads"] = [content = backend.Content("video_ads")](Call& call) {
    constexpr Time kDay = 86'400'000;
    auto& inTurn = content.at("harvestRewards");
    auto value = content.at("config");
    value["placeConfigs"]["harvest"]["rewards"] = inTurn.at(size_t(call.Now / kDay) % inTurn.size());
    return std::vector<Variant>{{.Value = value}};
  };
}

}  // namespace LocalServices
