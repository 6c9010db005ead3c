#include "net/stream/RecordedEventStream.h"

#include "base/FrameLoop.h"
#include "base/RaisedFlag.h"
#include "common/data/AdditionalField.h"

namespace Common {

namespace {
/// One of the record's additional members.
constexpr auto kMember = "UnsentEvents";

struct StoredEvent {
  std::string Name;
  decltype(EventStream::Event::Fields) Fields;
  static void Describe(::Fields<StoredEvent>& f) {
    f("Name", &StoredEvent::Name);
    f("Fields", &StoredEvent::Fields);
  }
  bool operator==(const StoredEvent&) const = default;
};
using StoredEvents = std::vector<StoredEvent>;

StoredEvents EventsOf(const PlayerData& player) { return GetAdditionalField<StoredEvents>(player, kMember); }

/// Nobody is told: the events are this device's, and the record needn't be uploaded for them.
void SetEvents(PlayerRepository& repository, const StoredEvents& events) {
  auto& player = *repository.Get();
  RecordedEventStream::RemoveEvents(player);
  if (!events.empty()) player.AdditionalFields[kMember] = ToJson(events);
  repository.SetNeedSave(true);
}
}  // namespace

void RecordedEventStream::RemoveEvents(PlayerData& player) { player.AdditionalFields.erase(kMember); }

Task<> RecordedEventStream::Initialize() {
  PassOn().Forget();
  return {};
}

void RecordedEventStream::SendAuthorized(EventStream::Event event) {
  if (!_player->Get()) return _stream->SendAuthorized(std::move(event));
  auto events = EventsOf(*_player->Get());
  events.push_back({std::move(event.Name), std::move(event.Fields)});
  SetEvents(*_player.Get(), events);
  PassOn().Forget();
}

void RecordedEventStream::Flush() {
  PassOn().Forget();
  _stream->Flush();
}

bool RecordedEventStream::HasUnsentEvents() {
  if (!_player->Get() || EventsOf(*_player->Get()).empty()) return _stream->HasUnsentEvents();
  PassOn().Forget();  // the disk may have room again
  return true;
}

/// What the disk doesn't take waits until the stream is asked for anything.
Task<> RecordedEventStream::PassOn() {
  if (_isPassingOn) co_return;
  RaisedFlag passingOn(_isPassingOn);
  while (_player->Get() && !EventsOf(*_player->Get()).empty()) {
    co_await NextFrame({}, FramePoint::End);  // by then the record shows what the events tell of
    auto stored = EventsOf(*_player->Get());
    std::vector<EventStream::Event> events;
    for (auto& event : stored) events.push_back({event.Name, event.Fields});
    if (!co_await _player->SaveNow()) co_return;
    bool again = std::exchange(_mayBeInFiles, true);
    if (!co_await _stream->StoreAsync(std::move(events), again)) co_return;
    _mayBeInFiles = false;
    auto left = EventsOf(*_player->Get());
    std::erase_if(left, [&](auto& event) { return std::ranges::count(stored, event); });
    SetEvents(*_player.Get(), left);
    _stream->Flush();
  }
}

}  // namespace Common
