/*
 * Prepares a group's matching terms, keeps its table of places and runs its handlers. Tell asks
 * before each listener whether the news still holds, since an earlier handler may have changed the
 * entity again. TellMoved and TellReplaced supply that question, and the latter tells the removal
 * first.
 */
#include "ecs/Group.h"

#include "base/Errors.h"

namespace Common::Ecs {

Group::Group(const Matcher& matcher) : _matcher(matcher), _hasAny(matcher.Any != KindSet()) {
  if (!_hasAny && matcher.All == KindSet())
    throw InvalidOperation("A group must ask for a kind that its members have.");
  for (int word = 0; word < KindSet::kWords; ++word) {
    // With kind 3 in All and kind 5 in None, Care is 40 and Want is 8: bit 3 must be set and bit 5
    // clear.
    std::uint64_t care = matcher.All.Words[word] | matcher.None.Words[word];
    if (care) _terms[_termCount++] = {std::uint32_t(word), care, matcher.All.Words[word]};
  }
}

Subscription Group::Subscribe(GroupEvent on, Handler handler) {
  // Not while handlers run: erasing would shift the indices by which Tell walks.
  if (!_telling) std::erase_if(_listeners, [](auto& listener) { return !listener->Alive; });
  auto added = std::make_shared<Listener>(on, std::move(handler));
  _listeners.push_back(added);
  return Subscription(Weak<EventDetail::HandlerBase>(added));
}

void Group::AddPlaces(std::uint32_t slot) { _places.resize(slot + 64, kNoMember); }

void Group::RenewPlaces() {
  auto& members = _members.Places();
  // Runs right after the holes were closed, so no member is null. Join sets the place of the last
  // one itself.
  for (std::size_t i = 0; i + 1 < members.size(); ++i) _places[members[i]->Slot()] = std::uint32_t(i);
}

template <class F>
void Group::Tell(Entity& entity, GroupEvent what, Kind kind, void* gone, F isStillTrue) {
  struct Call {
    Group& Of;
    Listener& To;
    Call(Group& of, Listener& to) : Of(of), To(to) {
      ++Of._telling;
      ++To.Running;
    }
    ~Call() {
      --Of._telling;
      // Waits for the outermost run, so that a handler whose subscription ends during its own call
      // is not destroyed under it.
      if (!--To.Running && !To.Alive) To.Release();
    }
  };
  // Walks by index, as a handler may subscribe. A new listener hears of the next change.
  for (std::size_t i = 0, end = _listeners.size(); i < end && isStillTrue(); ++i) {
    Listener& listener = *_listeners[i];
    if (!listener.Alive || !(int(listener.On) & int(what))) continue;
    Call call(*this, listener);
    // Earlier handlers may have replaced what came.
    listener.Call(entity, {what, kind, gone || !entity.Has(kind) ? gone : entity.ComponentOf(kind)});
  }
}

void Group::TellMoved(Entity& entity, bool joined, Kind kind, void* gone) {
  Tell(entity, joined ? GroupEvent::Added : GroupEvent::Removed, kind, gone,
       [&] { return Contains(entity) == joined; });
}

void Group::TellReplaced(Entity& entity, Kind kind, void* old, void* now) {
  Tell(entity, GroupEvent::Removed, kind, old,
       [&] { return Contains(entity) && entity.Has(kind) && entity.ComponentOf(kind) == now; });
  // A listener that heard that the entity left must hear that it is here, whatever else has happened to it.
  Tell(entity, GroupEvent::Added, kind, nullptr, [&] { return Contains(entity); });
}

}  // namespace Common::Ecs
