#include "localservices/Pushes.h"

#include "localservices/Backend.h"
#include "localservices/Crypto.h"
#include "localservices/PolledLine.h"

namespace LocalServices {

// Two kinds of token lead to a line: the match gives an access token, which buys a socket session, which buys the next.
constexpr const char* kAccessClaim = "pushAccess";
constexpr const char* kSocketClaim = "pushSocket";

static std::string IssuePushToken(const Backend& backend, const char* kind, const std::string& userId, Time now) {
  return backend.Sessions.Sign({{kind, userId}, {"id", RandomHex(8)}, {"until", now + Sessions::kLifetime}});
}

static std::string UserOfPushToken(const Backend& backend, const char* kind, const std::string& token, Time now) {
  auto claims = backend.Sessions.Verify(token);
  if (!claims.contains(kind) || claims["until"].get<Time>() <= now) throw Refusal{401, Json::object()};
  return claims[kind];
}

static std::string OnlyArgument(const Call& call, const std::string& name) {
  auto values = call.Query(name);
  if (values.size() != 1 || values[0].empty()) throw Refusal::Complaint("not one argument " + name);
  return values[0];
}

static std::string WaitingKey(const std::string& userId) { return "user/" + userId + "/pushes"; }

void AddPush(Backend& backend) {
  auto match = [&backend](Call& call) -> Json {
    // A client asks also while its login has failed, and then has no token to show.
    if (auto& sent = call.Sent.Headers; !sent.contains("sessiontoken") || sent.at("sessiontoken").empty())
      throw Refusal{401, Json::object()};
    backend.Sessions.Authenticate(call);
    return {{"token", IssuePushToken(backend, kAccessClaim, call.UserId, call.Now)},
            {"address", call.Header("host") + "/" + std::string(Pushes::kLinePath)},
            {"destination", Pushes::DestinationOf(call.UserId)}};
  };
  backend.Post("messaging-corvane/public/match", match, Access::Open);

  auto authorize = [&backend](Call& call) -> Json {
    call.Body().at("client").at("corvaneVersion").get<std::string>();
    if (call.Body().at("extraParams").at("protocol-version") != "2") throw Refusal::Complaint("another protocol");
    auto userId = call.Query("socket_session").empty()
                      ? UserOfPushToken(backend, kAccessClaim, call.Body().at("accessToken"), call.Now)
                      : UserOfPushToken(backend, kSocketClaim, OnlyArgument(call, "socket_session"), call.Now);
    auto offer = [](const char* type, Json parameters) -> Json {
      Json stomp = {{"type", "stomp"}, {"version", "1.2"}, {"qualifiedName", "v12.stomp"}};
      return {{"type", type}, {"subProtocols", Json::array({stomp})}, {"parameters", parameters}};
    };
    return {{"socketSession", IssuePushToken(backend, kSocketClaim, userId, call.Now)},
            {"transports",
             {offer("websocket", Json::object()),
              offer("long-polling", {{"getPollingTimeoutMs", PolledLine::kPollTimeout}})}}};
  };
  backend.Post("push/auth", authorize, Access::Open);
}

Pushes::Pushes(Backend& backend) : _backend(backend) {}
Pushes::~Pushes() = default;

// What waits

void Pushes::Send(const std::string& userId, const std::string& type, Json payload, bool needsConfirmation) {
  auto waiting = Waiting(userId);
  waiting.push_back({{"id", RandomHex(8)},
                     {"type", type},
                     {"payload", std::move(payload)},
                     {"needsConfirmation", needsConfirmation}});
  _backend.Store.Set(WaitingKey(userId), waiting);
  _nextDelivery = 0;
}

Json Pushes::Waiting(const std::string& userId) { return _backend.Store.Get(WaitingKey(userId), Json::array()); }

void Pushes::Forget(const std::string& userId, const std::function<bool(const Json& push)>& isDone) {
  Store::Transaction transaction(_backend.Store);
  auto waiting = Waiting(userId).get<std::vector<Json>>();
  if (std::erase_if(waiting, isDone)) _backend.Store.Set(WaitingKey(userId), waiting);
  transaction.Commit();
}

void Pushes::OnAcknowledged(const std::string& userId, const std::vector<std::string>& ids) {
  Forget(userId, [&](const Json& push) {
    return !push["needsConfirmation"].get<bool>() && std::ranges::count(ids, push["id"].get<std::string>());
  });
}

void Pushes::OnConfirmed(const std::string& userId, const std::string& id, const std::string& type) {
  Forget(userId, [&](const Json& push) {
    if (push["id"] == id && push["type"] != type) throw Refusal::Complaint("a confirmation of another type");
    return push["id"] == id;
  });
}

// The lines

void Pushes::Complain(const std::string& what) { _backend.Complain("the push line: " + what); }

int Pushes::StatusOf(const Refusal& refusal) {
  if (refusal.IsComplaint) Complain(refusal.Body.value("message", ""));
  return refusal.Status;
}

std::string Pushes::UserOfLine(const Call& call, std::string_view transport) const {
  if (PathOf(call.Sent) != kLinePath) throw Refusal::Complaint("an unknown path", 404);
  if (OnlyArgument(call, "transport_type") != transport) throw Refusal::Complaint("another transport");
  if (OnlyArgument(call, "transport_sub_protocol") != "v12.stomp") throw Refusal::Complaint("another sub-protocol");
  return UserOfPushToken(_backend, kSocketClaim, OnlyArgument(call, "socket_session"), call.Now);
}

std::shared_ptr<StompSession> Pushes::Begin(const std::string& userId, LineEnd client, Time now) {
  std::erase_if(_sessions, [](auto& session) { return session.expired(); });
  auto session = std::make_shared<StompSession>(*this, userId, std::move(client), now);
  _sessions.push_back(session);
  return session;
}

std::vector<std::shared_ptr<StompSession>> Pushes::OpenSessions() const {
  std::vector<std::shared_ptr<StompSession>> open;
  for (auto& held : _sessions) {
    if (auto session = held.lock(); session && !session->IsEnded()) open.push_back(session);
  }
  return open;
}

Opening Pushes::Open(const Request& upgrade, Time now, LineEnd client) {
  try {
    Call call(upgrade, _backend.Store, _backend.OnCalendar(now));
    if (call.Header("sec-websocket-protocol") != "v12.stomp") throw Refusal::Complaint("another sub-protocol");
    return {.Line = Begin(UserOfLine(call, "websocket"), std::move(client), now), .SubProtocol = "v12.stomp"};
  } catch (const Refusal& refusal) {
    return {.Refusal = StatusOf(refusal)};
  }
}

void Pushes::HandlePolling(const Request& request, Time now, Reply reply) {
  try {
    Call call(request, _backend.Store, _backend.OnCalendar(now));
    auto key = OnlyArgument(call, "socket_session");
    if (!_polled.contains(key)) {
      auto userId = UserOfLine(call, "long-polling");
      if (request.Method != "GET") throw Refusal{410};
      auto& line = _polled[key] = std::make_unique<PolledLine>();
      line->Session = Begin(userId, line->End(), now);
    }
    auto& line = *_polled[key];
    if (request.Method == "GET") {
      line.Poll(OnlyArgument(call, "rid"), now, reply);
    } else if (request.Method == "POST") {
      reply({{line.Post(call.Bytes("application/octet-stream"), now)}});
    } else {
      throw Refusal::Complaint("the wrong verb", 405);
    }
    line.Flush(now);
  } catch (const Refusal& refusal) {
    reply({{StatusOf(refusal)}});
  }
}

void Pushes::Tick(Time now) {
  bool looksIntoStore = now >= _nextDelivery;
  if (looksIntoStore) _nextDelivery = now + kSecond;  // another program may share the store
  for (auto& session : OpenSessions()) {
    session->Tick(now);
    if (looksIntoStore) session->Deliver(now);
  }
  for (auto& [key, line] : _polled) line->Flush(now);
  std::erase_if(_polled, [&](auto& entry) { return entry.second->IsForsaken(now); });
}

void Pushes::Disturb(LineFault fault, Time now) {
  for (auto& session : OpenSessions()) {
    switch (fault) {
      case LineFault::Cut: session->End(LineEnd::How::Cut); break;
      case LineFault::Close: session->End(LineEnd::How::Clean); break;
      case LineFault::CloseBadly: session->End(LineEnd::How::Failed); break;
      case LineFault::FallSilent: session->IsSilent = true; break;
      case LineFault::Error: session->Fail("The broker is unwell.", now); break;
    }
  }
}

int Pushes::CountSubscribers() const { return int(std::ranges::count_if(OpenSessions(), &StompSession::IsSubscribed)); }

}  // namespace LocalServices
