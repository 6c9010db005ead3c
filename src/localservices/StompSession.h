#pragma once
#include "localservices/Call.h"

namespace LocalServices {

class Pushes;

/// The server's side of STOMP 1.2 for one user on one line, whatever carries that line. A frame that is malformed or
/// out of place is a complaint, and is answered with ERROR.
class StompSession : public PushLine {
 public:
  StompSession(Pushes& pushes, std::string userId, LineEnd client, Time now)
      : _pushes(pushes), _userId(std::move(userId)), _client(std::move(client)), _heard(now), _spoke(now) {}

  void Receive(std::string_view message, Time now) override;
  /// Sends the waiting pushes that this line hasn't carried yet.
  void Deliver(Time now);
  /// Sends a heartbeat when one is due, and leaves a client that has fallen silent.
  void Tick(Time now);
  void Fail(const std::string& why, Time now);
  void End(LineEnd::How how);

  bool IsSubscribed() const { return !_isEnded && !_subscription.empty(); }
  bool IsEnded() const { return _isEnded; }
  bool IsSilent = false;  ///< hears and says nothing, and stays open

 private:
  struct Frame {
    static Frame Parse(std::string_view message);
    std::string Text() const;
    const std::string& Header(const std::string& name) const;

    std::string Command;
    std::map<std::string, std::string> Headers = {};
    std::string Body = {};
  };
  void Handle(const Frame& frame, Time now);
  void Connect(const Frame& frame, Time now);
  void Subscribe(const Frame& frame);
  void Acknowledge(const Frame& frame);
  void Confirm(const Frame& frame);
  void Say(std::string message, Time now);

  Pushes& _pushes;
  std::string _userId;
  LineEnd _client;
  Time _heard, _spoke;
  Time _ourInterval = 0, _theirInterval = 0;
  bool _isConnected = false, _isEnded = false;
  std::string _subscription, _ackMode;
  std::vector<std::string> _carried;  // ids, in their order
};

}  // namespace LocalServices
