#include "localservices/Messages.h"

#include <algorithm>
#include <memory>

#include "localservices/Backend.h"
#include "localservices/PaymentPages.h"

namespace LocalServices {

void SendLetter(Call& call, const Json& data) {
  constexpr int kFirstId = 1000, kMostKept = 20;
  auto letters = call.Load("letters", Json::array());
  int id = letters.empty() ? kFirstId : letters.back()["id"].get<int>() + 1;
  letters.push_back(
      {{"id", id}, {"events", Json::array()}, {"isPushed", true}, {"fromLevel", 1}, {"days", 7}, {"data", data}});
  if (letters.size() > kMostKept) letters.erase(0);
  call.Save("letters", letters);
}

namespace {

/// The messages of messages.json, and the letters to single players. Each comes to a player once: its days begin when
/// the player first asks for it at its level. A reward is listed until it is collected, a message with a badge until it
/// expires, any other until it is seen.
class MessagesService {
 public:
  explicit MessagesService(Backend& backend) : _backend(backend), _messages(backend.Content("messages")) {}

  Json OfEvent(Call& call) const {
    if (call.Query("eventValue").size() > 1) throw Refusal::Complaint("several values of the event");
    if (call.Load("reads-messages").is_null()) call.Save("reads-messages", true);
    PushWhatIsDue(call);
    return List(call, [&](const Json& message) {
      auto& events = message.at("events");
      bool hasBadge = message.at("data").at("assets").at("badge").contains("assetKey");
      bool isDone = !message.contains("skuUnits") && !hasBadge && StateOf(call, message).contains("isViewed");
      return !isDone && std::count(events.begin(), events.end(), call.PathValues.at(0));
    });
  }

  /// A call without ids gets all messages.
  Json OfIds(Call& call) const {
    auto ids = call.Query("id");
    return List(call,
                [&](const Json& message) { return ids.empty() || std::ranges::count(ids, message.at("id").dump()); });
  }

  Json MarkViewed(Call& call) const {
    for (std::int64_t id : call.Body().at("inAppIds").get<std::vector<std::int64_t>>()) {
      auto message = Find(call, id);
      if (!message.is_null() && !StateOf(call, message).empty()) Mark(call, message, "isViewed");
    }
    return nullptr;
  }

  /// A collection that comes again gets its answer again, which names the bonus: the first answer may have been lost.
  Json Collect(Call& call) const {
    if (call.Body().at("action") != "Any" || !call.Body().at("value").is_number())
      throw Refusal::Complaint("a wrong action");
    auto message = Find(call, OnlyNumber(call.PathValues, "the message's id"));
    auto state = message.is_null() ? Json::object() : StateOf(call, message);
    bool isOpen = state.value("expiration", Time(0)) > call.Now || state.contains("isCollected");
    if (!isOpen || !message.contains("skuUnits"))
      throw Refusal::Of("no_reward", "This message has no reward to collect.");
    if (!state.contains("isCollected")) Mark(call, message, "isCollected", call.UserId);
    auto results = Json::array();
    for (auto& unit : message.at("skuUnits")) {
      results.push_back({{"skuId", unit.at("skuId")}, {"statusCode", 0}, {"status", "OK"}, {"result", nullptr}});
    }
    return {{"userBonus", BonusOf(call, message)}, {"rewardResults", results}};
  }

  /// One at a time: nobody wants three letters after a level. Only a client that asks for messages is pushed any.
  void PushWhatIsDue(Call& call) const {
    if (call.Load("reads-messages").is_null()) return;
    for (auto& message : All(call)) {
      if (!message.value("isPushed", false) || !StateOf(call, message).empty()) continue;
      auto open = Open(call, message);
      if (open.is_null()) continue;
      Json named = {{"id", open.at("id")}, {"expiration", open.at("expiration")}};
      return _backend.Pushes.Send(call, "in.apps", {{"inapps", Json::array({named})}}, true);
    }
  }

 private:
  static std::string KeyOf(const Json& message) { return "messages/" + message.at("id").dump(); }
  static Json StateOf(Call& call, const Json& message) { return call.Load(KeyOf(message), Json::object()); }

  static void Mark(Call& call, const Json& message, const char* mark, const Json& value = true) {
    auto state = StateOf(call, message);
    state[mark] = value;
    call.Save(KeyOf(message), state);
  }

  /// A collected one keeps its name when the farm has gone to another user since, so that a client knows it again.
  static Json BonusOf(Call& call, const Json& message) {
    constexpr int kInAppBonus = 270;
    auto collector = StateOf(call, message).value("isCollected", Json());
    return {{"id", message.at("id")},
            {"idempotenceId", "user-" + (collector.is_string() ? collector.get<std::string>() : call.UserId)},
            {"bonusTypeId", kInAppBonus},
            {"skuUnits", message.at("skuUnits")}};
  }

  /// The player's letters, which tell of what has just happened, and those for everybody.
  std::vector<Json> All(Call& call) const {
    auto all = call.Load("letters", Json::array()).get<std::vector<Json>>();
    all.insert(all.end(), _messages.begin(), _messages.end());
    return all;
  }

  Json Find(Call& call, std::int64_t id) const {
    for (auto& message : All(call)) {
      if (message.at("id") == id) return message;
    }
    return nullptr;
  }

  /// The message as it goes over the wire; null before its level and after its end.
  Json Open(Call& call, const Json& message) const {
    if (_backend.LevelOf(call) < message.at("fromLevel").get<int>()) return nullptr;
    auto state = StateOf(call, message);
    if (state.empty()) {
      state["expiration"] = call.Now + message.at("days").get<int>() * kDay;
      call.Save(KeyOf(message), state);
    }
    if (state.contains("isCollected") || state.at("expiration").get<Time>() <= call.Now) return nullptr;
    auto bonuses = Json::object();
    if (message.contains("skuUnits")) bonuses["2"]["0"] = BonusOf(call, message);
    return {{"id", message.at("id")},
            {"expiration", state.at("expiration")},
            {"bonuses", bonuses},
            {"data", message.at("data")}};
  }

  Json List(Call& call, const std::function<bool(const Json& message)>& isAsked) const {
    auto listed = Json::array();
    for (auto& message : All(call)) {
      if (auto open = isAsked(message) ? Open(call, message) : Json(); !open.is_null()) listed.push_back(open);
    }
    return listed;
  }

  Backend& _backend;
  Json _messages;
};

}  // namespace

void AddMessages(Backend& backend) {
  auto service = std::make_shared<MessagesService>(backend);
  backend.Get("inapps/public/client/", [=](Call& call) { return service->OfIds(call); });
  backend.Get("inapps/public/client/events/{}/", [=](Call& call) { return service->OfEvent(call); });
  backend.Post("inapps/public/client/viewed/", [=](Call& call) { return service->MarkViewed(call); });
  backend.Post("inapps/public/client/{}/action/", [=](Call& call) { return service->Collect(call); });
  // What the level has brought is told on the way back to the map.
  backend.OnEvent(Stream::Client, "level_ended", [=](Call& call, const Json&) { service->PushWhatIsDue(call); });
  backend.LevelListeners.push_back([=](Call& call, int, int) { service->PushWhatIsDue(call); });
}

}  // namespace LocalServices
