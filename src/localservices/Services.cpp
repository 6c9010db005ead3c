#include "localservices/Services.h"

#include "localservices/Backend.h"

namespace LocalServices {

#define SERVICE(Add) void Add(Backend& backend);
#include "localservices/Services.inc"
#undef SERVICE

int Journal::CountCalls(std::string_view part) const {
  return int(std::ranges::count_if(Calls, [&](auto& call) { return call.contains(part); }));
}

std::vector<Journal::Event> Journal::EventsOf(std::string_view type) const {
  std::vector<Event> found;
  std::ranges::copy_if(Events, std::back_inserter(found), [&](auto& event) { return event.Type == type; });
  return found;
}

Services::Services(const Setup& setup) : _backend(std::make_unique<Backend>(setup)) {
#define SERVICE(Add) Add(*_backend);
#include "localservices/Services.inc"
#undef SERVICE

  if (_backend->HasFault("offline")) Faults.push_back({.Is = Fault::Kind::NoAnswer, .Count = Fault::kAlways});
  if (_backend->HasFault("maintenance")) {
    Faults.push_back({.Count = Fault::kAlways,
                      .Status = 523,
                      .Body = R"({"code":10109,"message":"Down for maintenance","incidentId":"maintenance"})"});
  }
}

Services::~Services() = default;

Journal& Services::Noted() { return _backend->Noted; }

std::optional<Fault> Services::TakeFault(std::string_view path) {
  auto found = std::ranges::find_if(Faults, [&](auto& fault) { return fault.Count && path.starts_with(fault.Path); });
  if (found == Faults.end()) return std::nullopt;
  if (found->Count != Fault::kAlways) --found->Count;
  return *found;
}

void Services::Handle(const Request& request, Time now, Reply reply) {
  _backend->Clock.Follow(now);
  auto path = PathOf(request);
  if (_backend->IsTest) Noted().Calls.push_back(request.Method + " " + std::string(path));
  auto fault = TakeFault(path);
  if (!fault) return Serve(request, now, std::move(reply));
  switch (fault->Is) {
    case Fault::Kind::Answer: return reply(_backend->Dated({fault->Status, {}, fault->Body}, now));
    case Fault::Kind::NoAnswer: return reply(std::nullopt);
    case Fault::Kind::AnswerLost: return Serve(request, now, [reply](auto) { reply(std::nullopt); });
    case Fault::Kind::Delay:
      Serve(request, now, [this, reply, at = now + fault->Delay](std::optional<Response> answer) {
        _delayed.emplace(at, [=, this] { reply(answer ? _backend->Dated(*answer, at) : answer); });
      });
  }
}

void Services::Serve(const Request& request, Time now, Reply reply) {
  if (PathOf(request) != Pushes::kLinePath) return reply(_backend->Answer(request, now));
  _backend->Pushes.HandlePolling(request, now, std::move(reply));
}

Opening Services::Open(const Request& upgrade, Time now, LineEnd client) {
  _backend->Clock.Follow(now);
  if (_backend->IsTest) Noted().Calls.push_back("UPGRADE " + std::string(PathOf(upgrade)));
  if (auto fault = TakeFault(PathOf(upgrade))) return {.Refusal = fault->Is == Fault::Kind::Answer ? fault->Status : 0};
  return _backend->Pushes.Open(upgrade, now, std::move(client));
}

void Services::Tick(Time now) {
  _backend->Clock.Follow(now);
  // No call waits for an answer here, and a failure that got out, such as of a full disk, would end the whole game.
  auto attempt = [this](auto work) {
    try {
      work();
    } catch (const std::exception& error) {
      _backend->Complain(error.what());
    }
  };
  for (auto& listener : _backend->TickListeners) attempt([&] { listener(_backend->OnCalendar(now)); });
  attempt([&] { _backend->Pushes.Tick(now); });
  while (!_delayed.empty() && _delayed.begin()->first <= now) _delayed.extract(_delayed.begin()).mapped()();
}

}  // namespace LocalServices
