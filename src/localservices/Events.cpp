#include <ranges>

#include "localservices/Backend.h"

namespace LocalServices {

static std::vector<Json> EventsIn(const Call& call) {
  std::string_view lines = call.Bytes("application/octet-stream");
  if (!lines.ends_with('\n')) throw Refusal::Complaint("the batch doesn't end with a line");
  lines.remove_suffix(1);
  std::vector<Json> events;
  for (auto line : std::views::split(lines, '\n')) {
    events.push_back(ParseSent({line.begin(), line.end()}));
    if (!events.back().is_object()) throw Refusal::Complaint("a line is no JSON object");
  }
  return events;
}

static void TakeBatch(Backend& backend, Call& call, Stream stream, const std::string& streamName) {
  auto events = EventsIn(call);
  if (!call.Store.IsFirst("batch/" + call.Header("request-id"))) return;
  if (!call.UserId.empty()) {
    for (auto& event : events) backend.Announce(call, stream, event);
  }
  if (!backend.IsTest) return;
  for (auto& event : events) {
    backend.Noted.Events.push_back({streamName, call.UserId, event.value("eventType", ""), event.dump()});
  }
}

void AddEvents(Backend& backend) {
  for (auto& [stream, name] : {std::pair<Stream, std::string>{Stream::Client, "client"}, {Stream::Game, "game"}}) {
    auto take = [&backend, stream, name](Call& call) -> Json {
      TakeBatch(backend, call, stream, name);
      return {};
    };
    backend.Post(name + "-event-stream/authenticated/events/file", take);
    backend.Post(name + "-event-stream/non-authenticated/events/file", take, Access::Open);
  }
}

}  // namespace LocalServices
