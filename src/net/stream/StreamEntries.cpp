#include "net/stream/StreamEntries.h"

#include "common/session/SessionToken.h"
#include "engine/app/Lifecycle.h"

namespace Common {

// While the game is taken down the login may be gone already; the last events wait in their files for the next run.
std::string StreamUser::SessionToken() const {
  return Engine::Lifecycle::Current().IsQuitting() ? "" : _authorization->HeldSessionToken();
}

std::string StreamUser::StoredId() const {
  auto device = _device->Get();
  return device ? device->UserID : "";
}

std::string StreamUser::Id() {
  auto token = SessionToken();
  if (token.empty()) return StoredId();
  if (token != _token) _idOfToken = ClaimOf(_token = std::move(token), "userId");
  return _idOfToken;
}

void AnalyticsStream::Send(EventStream::Event event, bool isAuthorized, bool saveToLogs) {
  if (saveToLogs && _supportLog) _supportLog->Log(event.Name, event, false);
  isAuthorized ? _stream->SendAuthorized(std::move(event)) : _stream->SendUnauthorized(std::move(event));
}

void GameEventStream::SendAsync(EventStream::Event event) {
  _entry.SendAsync(std::move(event), true);
  Flush();
}

void GameEventStream::SendAuthorized(EventStream::Event event) {
  _entry.SendAuthorized(std::move(event), true);
  Flush();
}

void GameEventStream::SendUnauthorized(EventStream::Event event) {
  _entry.SendUnauthorized(std::move(event), true);
  Flush();
}

}  // namespace Common
