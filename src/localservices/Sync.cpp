#include <algorithm>

#include "localservices/Backend.h"

namespace LocalServices {
namespace {

// A user's documents: "sync/save", the text as it came; "sync/copy", its summary and revision; "sync/device/UUID", what
// the service knows of each device; "sync/latest", the device that has begun the latest session.

constexpr auto kSyncPath = "brm-sync-service/public/";

Json CheckedSummary(const Json& summary) {
  if (summary.at("UUID").get<std::string>().empty()) throw Refusal::Complaint("a summary without a UUID");
  for (auto* name : {"time", "credits", "Gems", "level", "league", "pc"}) {
    if (!summary.at(name).is_number()) throw Refusal::Complaint(std::string(name) + " is no number");
  }
  return summary;
}

std::string DeviceDocument(const Json& summary) { return "sync/device/" + summary.at("UUID").get<std::string>(); }
/// Under it stands the user who has last uploaded from the device.
std::string UploaderKey(const Json& summary) { return "uploader/" + summary.at("UUID").get<std::string>(); }

bool IsSameProgress(const Json& a, const Json& b) {
  return a.at("level") == b.at("level") && a.at("credits") == b.at("credits") && a.at("pc") == b.at("pc");
}

/// Whether the player would miss what this side has got since the two were the same.
bool HasGained(const Json& side, const Json& common) {
  return side.at("level") > common.at("level") || side.at("credits") > common.at("credits") ||
         side.at("pc") > common.at("pc");
}

/// `holder` is the user whose progress the device says it holds; null on a device that hasn't been told yet.
const char* ChooseHint(const Call& call, const Json& copy, const Json& device, const Json& local, const Json& holder) {
  if (copy.is_null()) return "USE_CLIENT";
  auto& cloud = copy["summary"];
  int level = local.at("level"), cloudLevel = cloud.at("level");
  // An upload doesn't change the holder that a device names; the next NO_SYNC does.
  bool hasUploaded = device.contains("holderAtUpload") && holder == device["holderAtUpload"];
  bool isOwn = holder == call.UserId || hasUploaded;
  if (isOwn && cloud.at("UUID") == local.at("UUID")) {
    return level < cloudLevel ? "SYNC_POPUP" : "NO_SYNC";  // a device that has fallen back has lost its save
  }
  if (!isOwn) return level <= 0 && local.at("pc") == 0 ? "USE_CLOUD" : "SYNC_POPUP";

  if (!device.contains("summary")) {  // it has taken a copy, and uploaded nothing since
    return IsSameProgress(local, device.value("takenSummary", cloud)) ? "USE_CLOUD" : "SYNC_POPUP";
  }
  auto& common = device["summary"];
  if (IsSameProgress(local, common)) return "USE_CLOUD";
  // Another device has only taken it. A farm that was chosen there since may have the same numbers.
  if (IsSameProgress(cloud, common) && copy.at("chosenAt") <= device.at("revision")) return "USE_CLIENT";
  // A harvest on each device, for instance. Purchases may differ even where their number doesn't, unless this device
  // has them from the copy.
  bool areAlike = IsSameProgress(local, cloud) && local.at("Gems") == cloud.at("Gems");
  bool hasTaken = device.value("taken", 0) == copy["revision"];
  if (areAlike && (hasTaken || local.at("pc") == common["pc"])) return "USE_CLOUD";
  // Both sides have changed. A level must not overrule what the player has chosen on another device since.
  if (level == cloudLevel || copy.at("chosenAt") > device.at("revision")) return "SYNC_POPUP";
  bool isFurther = level > cloudLevel;
  if (HasGained(isFurther ? cloud : local, common)) return "SYNC_POPUP";
  return isFurther ? "USE_CLIENT" : "USE_CLOUD";
}

Json StartSyncSession(Backend& backend, Call& call) {
  auto local = CheckedSummary(call.Body().at("metadata"));
  Json holder = call.Body().at("clientUserId");
  if (!holder.is_null() && !holder.is_string()) throw Refusal::Complaint("clientUserId is no text");
  if (holder.is_null()) holder = call.Store.Get(UploaderKey(local));  // a guest's first session has named none yet

  auto copy = call.Load("sync/copy");
  auto device = call.Load(DeviceDocument(local), Json::object());
  auto hint = ChooseHint(call, copy, device, local, holder);
  device["holder"] = holder;
  if (holder == call.UserId) device["holderAtUpload"] = holder;
  call.Save(DeviceDocument(local), device);
  call.Save("sync/latest", DeviceDocument(local));
  if (hint == std::string_view("NO_SYNC")) backend.RaiseLevel(call, local["level"].get<int>() + 1);
  return {{"data", {{"cloudMetadata", copy.is_null() ? Json::object() : copy["summary"]}, {"hint", hint}}}};
}

/// Beside its record the services keep more of a farm, such as gems, coupons and an offer. All of that comes along when
/// a device brings the farm to another user, in the place of what he had there; only prizes that wait are added to his.
void TakeFarm(Backend& backend, Call& call, const std::string& formerUser, const std::string& deviceDocument) {
  auto former = "user/" + formerUser + "/";
  if (call.Store.Get(former + deviceDocument).is_null()) return;  // the device has never been his
  auto isOfFarm = [](const std::string& name) {
    constexpr const char* kOfUser[] = {"consent", "credentials", "deleted", "latestTicket/",
                                       "profile", "pushes",      "session", "sync/"};
    return std::ranges::none_of(kOfUser, [&](auto* begin) { return name.starts_with(begin); });
  };
  auto bonuses = call.Load("bonuses", Json::array());
  for (auto& name : call.Store.NamesBelow(call.KeyOf(""))) {
    if (isOfFarm(name)) call.Store.Remove(call.KeyOf(name));
  }
  for (auto& name : call.Store.NamesBelow(former)) {
    if (isOfFarm(name)) call.Save(name, call.Store.Get(former + name));
  }
  for (auto& bonus : call.Load("bonuses", Json::array())) bonuses.push_back(bonus);
  call.Save("bonuses", bonuses);
  backend.Sessions.Expire(call.UserId);  // with the next token the client asks for all of it again
}

Json KeepUpload(Backend& backend, Call& call) {
  auto summary = CheckedSummary(call.Body().at("playerMetadata"));
  auto save = call.Body().at("playerData").get<std::string>();
  auto reason = call.Body().at("reason").get<std::string>();
  if (save.empty()) throw Refusal::Complaint("playerData is empty");
  if (reason != "REGULAR" && reason != "USE_CLIENT" && reason != "SYNC_POPUP") {
    throw Refusal::Complaint("an unknown reason: " + reason);
  }
  auto device = call.Load(DeviceDocument(summary));
  if (device.is_null()) throw Refusal::Complaint("an upload before any startSession of this device and user");
  if (call.Load("sync/latest") != DeviceDocument(summary)) {
    throw Refusal{409, {{"code", 409}, {"message", "Another device has begun a session since."}}};
  }

  auto copy = call.Load("sync/copy", {{"revision", 0}, {"chosenAt", 0}});
  int revision = copy["revision"].get<int>() + 1;
  copy["revision"] = device["revision"] = revision;
  copy["summary"] = device["summary"] = summary;
  if (reason == "SYNC_POPUP") copy["chosenAt"] = revision;
  // Not again for an upload whose answer was lost: that would undo what was won since.
  bool isFromAnotherUser = device["holder"].is_string() && device["holder"] != device["holderAtUpload"];
  if (isFromAnotherUser && reason != "REGULAR") TakeFarm(backend, call, device["holder"], DeviceDocument(summary));
  device["holderAtUpload"] = Json(device["holder"]);
  call.Save("sync/save", save);
  call.Save("sync/copy", copy);
  call.Save(DeviceDocument(summary), device);
  call.Store.Set(UploaderKey(summary), call.UserId);
  backend.RaiseLevel(call, summary["level"].get<int>() + 1);
  return nullptr;
}

Json GiveDownload(Call& call) {
  auto save = call.Load("sync/save");
  if (save.is_null()) throw Refusal::Of(404, "The user has no player data");
  auto name = call.Load("sync/latest", "").get<std::string>();
  auto device = call.Load(name, Json::object());
  auto copy = call.Load("sync/copy");
  device["holder"] = call.UserId;  // what it uploads from now on is this user's own farm
  device["taken"] = copy["revision"];
  device["takenSummary"] = copy["summary"];
  call.Save(name, device);
  return {{"data", save}};
}

}  // namespace

void AddSync(Backend& backend) {
  std::string root = kSyncPath;
  backend.Post(root + "v1/legacy/startSession", [&backend](Call& call) { return StartSyncSession(backend, call); });
  for (auto* version : {"v1", "v3"}) {
    auto path = root + version + "/legacy/playerData";
    backend.Post(path, [&backend](Call& call) { return KeepUpload(backend, call); });
    backend.Get(path + "/data", GiveDownload);
  }
}

}  // namespace LocalServices
