#pragma once
#include "base/Container.h"
#include "common/analytics/IZebEventStream.h"
#include "common/player/repositories/PlayerRepository.h"
#include "net/stream/ZebEventStream.h"

namespace Common {

/// The stream of the events by which the services count what the player has won. An event waits in the player's record,
/// beside whatever changed with it, until the record is saved; it leaves the record once the stream's files have it. So
/// a game that is killed meanwhile finds both or neither, and the services hear of it once.
class RecordedEventStream : public Object, public EventStream::IZebEventStream, public IPostBaseInitialize {
 public:
  RecordedEventStream(Ref<EventStream::ZebEventStream> stream, Lazy<PlayerRepository> player)
      : _stream(std::move(stream)), _player(std::move(player)) {}

  /// Takes up what a former game has left in the record.
  Task<> Initialize() override;

  void SendAsync(EventStream::Event event) override { _stream->SendAsync(std::move(event)); }
  void SendAuthorized(EventStream::Event event) override;
  void SendUnauthorized(EventStream::Event event) override { _stream->SendUnauthorized(std::move(event)); }
  void Flush() override;
  void Pause() override { _stream->Pause(); }
  void Resume() override { _stream->Resume(); }
  bool HasUnsentEvents() override;
  void ForgetUser(const std::string& userId) override { _stream->ForgetUser(userId); }

  static void RemoveEvents(PlayerData& player);

 private:
  Task<> PassOn();

  Ref<EventStream::ZebEventStream> _stream;
  Lazy<PlayerRepository> _player;
  bool _isPassingOn = false;
  bool _mayBeInFiles = true;  // of the record's events: a former game was killed, or a full disk took some of them
};

}  // namespace Common
