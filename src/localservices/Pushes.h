#pragma once
#include <memory>

#include "localservices/Call.h"

namespace LocalServices {

class Backend;
class PolledLine;
class StompSession;

/// What a test does to every line that is open.
enum class LineFault {
  Cut,         ///< the connection breaks
  Close,       ///< the server closes as it should
  CloseBadly,  ///< the server closes with an internal error
  FallSilent,
  Error,  ///< an ERROR frame
};

/// What the server has to tell its users by itself, and the lines that it goes over. A push is kept until the client
/// has acknowledged it, or confirmed it where that is asked for; until then every new line carries it again, under the
/// same id.
class Pushes {
 public:
  static constexpr std::string_view kLinePath = "push";
  static std::string DestinationOf(const std::string& userId) { return "/user/" + userId; }

  explicit Pushes(Backend& backend);
  ~Pushes();

  /// For a service: stands or falls with the call, and goes out after its answer.
  void Send(Call& call, const std::string& type, Json payload, bool needsConfirmation = false) {
    Send(call.UserId, type, std::move(payload), needsConfirmation);
  }
  void Send(const std::string& userId, const std::string& type, Json payload, bool needsConfirmation = false);
  Json Waiting(const std::string& userId);

  // Only tests call these. A line is refused by a Fault on its path.
  void Disturb(LineFault fault, Time now);
  int CountSubscribers() const;
  bool DeliversTwice = false;

  // Services calls these.
  Opening Open(const Request& upgrade, Time now, LineEnd client);
  void HandlePolling(const Request& request, Time now, Reply reply);
  void Tick(Time now);

  // The sessions call these.
  void OnAcknowledged(const std::string& userId, const std::vector<std::string>& ids);
  void OnConfirmed(const std::string& userId, const std::string& id, const std::string& type);
  void Complain(const std::string& what);

 private:
  std::string UserOfLine(const Call& call, std::string_view transport) const;
  std::shared_ptr<StompSession> Begin(const std::string& userId, LineEnd client, Time now);
  std::vector<std::shared_ptr<StompSession>> OpenSessions() const;
  void Forget(const std::string& userId, const std::function<bool(const Json& push)>& isDone);
  int StatusOf(const Refusal& refusal);

  Backend& _backend;
  std::vector<std::weak_ptr<StompSession>> _sessions;
  std::map<std::string, std::unique_ptr<PolledLine>> _polled;  // by their socket sessions
  Time _nextDelivery = 0;
};

}  // namespace LocalServices
