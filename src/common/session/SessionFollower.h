#pragma once
#include <deque>

#include "base/FrameLoop.h"
#include "common/session/Session.h"

namespace Common {

/// Helps a service that calls the server with each new session. A 401 renews the token and so announces a new session:
/// a server that refuses every token would be called without end. Only the first few sessions of a minute are therefore
/// passed on, counted anew for each user.
class SessionFollower {
 public:
  SessionFollower(IUserSessionNotifier& sessions, std::function<void()> onSession)
      : _userChanged(sessions.UserChanged.Subscribe([this](const std::string&) { _recent.clear(); })),
        _sessionChanged(sessions.SessionChanged.Subscribe([this, onSession](const std::string&) {
          while (!_recent.empty() && _recent.front().IsOver()) _recent.pop_front();
          if (_recent.size() >= kSessionsAMinute) return;
          _recent.emplace_back(60, Clock::Real);
          onSession();
        })) {}
  SessionFollower(const SessionFollower&) = delete;

  static constexpr size_t kSessionsAMinute = 4;

 private:
  std::deque<Deadline> _recent;
  Subscription _userChanged, _sessionChanged;
};

}  // namespace Common
