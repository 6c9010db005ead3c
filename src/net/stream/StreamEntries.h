#pragma once
#include "base/Container.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/analytics/IGameEventStream.h"
#include "common/analytics/ISupportServiceEventsLogger.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/records/UnsyncedData.h"
#include "common/player/repositories/IRepository.h"
#include "common/session/IAuthorizationFacade.h"

namespace Common {

/// Knows the player whose events are sent now.
class StreamUser {
 public:
  /// The login sends events itself, so it is found on first use.
  StreamUser(Ref<IRepository<UnsyncedData>> device, Lazy<IAuthorizationFacade> authorization)
      : _device(std::move(device)), _authorization(std::move(authorization)) {}

  bool IsLoggedIn() const { return !SessionToken().empty(); }
  bool HasStoredId() const { return !StoredId().empty(); }
  /// The id in the session's token, else the one that the device has stored; empty without either.
  std::string Id();

 private:
  std::string SessionToken() const;
  std::string StoredId() const;

  Ref<IRepository<UnsyncedData>> _device;
  Lazy<IAuthorizationFacade> _authorization;
  std::string _token, _idOfToken;  // read last
};

/// The entry of the client's stream.
class AnalyticsStream : public IAnalyticsStream {
 public:
  AnalyticsStream(Ref<EventStream::IZebEventStream> stream, Ref<StreamUser> user,
                  Optional<ISupportServiceEventsLogger> supportLog)
      : _stream(std::move(stream)), _user(std::move(user)), _supportLog(std::move(supportLog)) {}

  void SendAsync(EventStream::Event event, bool saveToLogs) override {
    Send(std::move(event), _user->HasStoredId(), saveToLogs);
  }
  void SendAuthorized(EventStream::Event event, bool saveToLogs) override {
    if (_user->HasStoredId()) Send(std::move(event), true, saveToLogs);
  }
  void SendUnauthorized(EventStream::Event event, bool saveToLogs) override {
    Send(std::move(event), false, saveToLogs);
  }
  void SendAsyncByLogin(EventStream::Event event, bool saveToLogs) override {
    Send(std::move(event), _user->IsLoggedIn(), saveToLogs);
  }
  void Flush() override { _stream->Flush(); }

 private:
  void Send(EventStream::Event event, bool isAuthorized, bool saveToLogs);

  Ref<EventStream::IZebEventStream> _stream;
  Ref<StreamUser> _user;
  Optional<ISupportServiceEventsLogger> _supportLog;
};

/// The entry of the game's stream: the same choice of user, and a flush after each event.
class GameEventStream : public IGameEventStream {
 public:
  GameEventStream(Named<EventStream::IZebEventStream, EventStream::EventStreamId::GameEventStream> stream,
                  Ref<StreamUser> user, Optional<ISupportServiceEventsLogger> supportLog)
      : _stream(stream), _entry(std::move(stream), std::move(user), std::move(supportLog)) {}

  void SendAsync(EventStream::Event event) override;
  void SendAuthorized(EventStream::Event event) override;
  void SendUnauthorized(EventStream::Event event) override;
  void Flush() override { _stream->Flush(); }
  bool HasUnsyncedEvent() override { return _stream->HasUnsentEvents(); }

 private:
  Ref<EventStream::IZebEventStream> _stream;
  AnalyticsStream _entry;
};

}  // namespace Common
