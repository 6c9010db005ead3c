#include <fstream>
#include <regex>
#include <sstream>

#include "localservices/Backend.h"
#include "localservices/Crypto.h"

namespace LocalServices {

/// None where there is no such bundle. Those that are delivered with the game lie beside the others' folder: a game
/// whose own copy is damaged or missing asks for them.
static std::optional<std::string> ReadBundle(const Backend& backend, const std::string& name) {
  auto folder = backend.RemoteBundles();
  if (!exists(folder / (name + ".bundle"))) folder = folder.parent_path();
  std::ifstream file(folder / (name + ".bundle"), std::ios::binary);
  if (!file) return std::nullopt;
  return (std::ostringstream() << file.rdbuf()).str();
}

// assets.json names, for each item of an asset, the remote bundle that it is.
void AddAssets(Backend& backend) {
  auto fileOf = [&backend, names = std::make_shared<std::map<std::string, std::string>>()](const std::string& bundle) {
    auto& name = (*names)[bundle];
    if (name.empty()) name = bundle + "-" + HashOf(ReadBundle(backend, bundle).value()) + ".bundle";
    return name;
  };

  backend.Get("assets-service/public/assets/", [fileOf, assets = backend.Content("assets")](Call& call) -> Json {
    auto ids = call.Query("assetIds");
    if (ids.empty()) throw Refusal::Complaint("no assetIds");
    auto found = Json::array();
    for (auto& id : std::set(ids.begin(), ids.end())) {
      if (!assets.contains(id)) continue;
      auto items = Json::array();
      for (auto& [name, bundle] : assets[id].items()) {
        auto address = "https://" + call.Header("host") + "/files/" + fileOf(bundle);
        items.push_back({{"name", name}, {"type", "Resource"}, {"data", address}, {"meta", Json::object()}});
      }
      found.push_back({{"id", id}, {"data", items}});
    }
    return found;
  });

  auto serveFile = [&backend](Call& call) -> Json {
    static const std::regex kName(R"(([\w-]+?)(-[0-9a-f]{16})?\.bundle)");
    std::smatch parts;
    auto bytes = std::regex_match(call.PathValues.at(0), parts, kName) ? ReadBundle(backend, parts[1]) : std::nullopt;
    if (!bytes) throw Refusal::Complaint("no such file", 404);
    call.Answer.Headers["Content-Type"] = "application/octet-stream";
    call.Answer.Body = std::move(*bytes);
    return nullptr;
  };
  backend.Get("files/{}", serveFile, Access::Open);
}

}  // namespace LocalServices
