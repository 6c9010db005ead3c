#pragma once
#include "localservices/StompSession.h"

namespace LocalServices {

/// A push line that is carried by requests: a GET waits for what the server has to say, a POST brings the client's
/// frames.
class PolledLine {
 public:
  /// What the client is told to wait; a poll is answered well before.
  static constexpr Time kPollTimeout = 10 * kSecond;

  /// The client's end of the session that this line carries.
  LineEnd End();
  std::shared_ptr<StompSession> Session;

  void Poll(const std::string& requestId, Time now, Reply reply);
  /// Gives the status of the answer.
  int Post(std::string_view body, Time now);
  /// Answers the waiting poll when there is something to say, or when it has waited long enough.
  void Flush(Time now);
  bool IsForsaken(Time now) const { return now - _polledAt > kMinute; }

 private:
  std::string _unsent;
  Reply _waiting;
  Time _polledAt = 0;
  bool _isCut = false;
  // The last poll, and its answer where it has one: a client that has missed that asks again under the same id.
  std::string _requestId;
  std::optional<std::string> _answer;
};

}  // namespace LocalServices
