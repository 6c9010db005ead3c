#include "localservices/Backend.h"

namespace LocalServices {

/// The user's document "profile" holds the fields; boards show its "contestPlayerName".
void AddProfile(Backend& backend) {
  constexpr auto kPath = "user-profile-service/v2/public/profile";
  static constexpr size_t kLongestName = 100;
  backend.Get(kPath, [](Call& call) { return call.Load("profile", Json::object()); });
  backend.Route("PUT", kPath, [](Call& call) {
    if (call.Body().at("source").get<std::string>().empty()) throw Refusal::Complaint("source is empty");
    auto name = call.Body().at("entity").at("contestPlayerName").get<std::string>();
    if (name.empty() || name.size() > kLongestName) throw Refusal::Of(400, "The name is empty or too long");
    auto profile = call.Load("profile", Json::object());
    profile["contestPlayerName"] = name;
    call.Save("profile", profile);
    return profile;
  });
}

}  // namespace LocalServices
