#pragma once
#include <functional>
#include <type_traits>
#include <vector>

#include "base/Event.h"
#include "ecs/Collector.h"
#include "ecs/EntityList.h"

namespace Common::Ecs {

/// Why an entity joined or left a group, or what was replaced in one of its members.
struct GroupChange {
  GroupEvent What;  ///< Added or Removed
  Kind Of;
  void* Component;  ///< that came or went; null for a flag

  /// Serves groups in which only one data kind can change.
  template <class C>
  C& As() const {
    return *static_cast<C*>(Component);
  }
};

/// All entities of a context that fit a matcher, always up to date. Lives as long as its context.
///
/// A change first reaches every group, index and collector, then the handlers run. A handler may change anything; the
/// later ones do not hear of what it undid. So handlers look at how things stand and never count their calls.
class Group {
 public:
  using Handler = std::function<void(Entity&, const GroupChange&)>;

  explicit Group(const Matcher& matcher);
  const EntityList& Members() const { return _members; }
  bool Contains(const Entity& entity) const {
    return entity.Slot() < _places.size() && _places[entity.Slot()] != kNoMember;
  }
  /// A replaced component is told as removed, then as added.
  Subscription Subscribe(GroupEvent on, Handler handler);

 private:
  friend class Context;
  friend class Collector;
  struct Term {
    std::uint32_t Word;
    std::uint64_t Care, Want;
  };
  struct Listener final : EventDetail::HandlerBase {
    GroupEvent On;
    Handler Call;
    Listener(GroupEvent on, Handler call) : On(on), Call(std::move(call)) {}
    void Release() override { auto dropped = std::exchange(Call, nullptr); }
  };
  static constexpr std::uint32_t kNoMember = ~0u;

  bool Matches(const KindSet& kinds) const {
    for (int i = 0; i < _termCount; ++i) {
      if ((kinds.Words[_terms[i].Word] & _terms[i].Care) != _terms[i].Want) return false;
    }
    return !_hasAny || (kinds & _matcher.Any) != KindSet();
  }
  void Join(Entity& entity) {
    if (entity.Slot() >= _places.size()) [[unlikely]]
      AddPlaces(entity.Slot());
    if (_members.Append(entity)) [[unlikely]]
      RenewPlaces();
    _places[entity.Slot()] = std::uint32_t(_members.LastPlace());
    for (auto* collector : _collectAdded) collector->Collect(entity);
  }
  void Leave(Entity& entity) {
    _members.RemoveAt(std::exchange(_places[entity.Slot()], kNoMember));
    for (auto* collector : _collectRemoved) collector->Collect(entity);
  }
  void CollectReplaced(Entity& entity) const {
    for (auto* collector : _collectRemoved) collector->Collect(entity);
    for (auto* collector : _collectAdded) collector->Collect(entity);
  }
  void AddPlaces(std::uint32_t slot);
  void RenewPlaces();
  /// `gone` is the component that was taken off, if one was.
  void TellMoved(Entity& entity, bool joined, Kind kind, void* gone);
  void TellReplaced(Entity& entity, Kind kind, void* old, void* now);
  template <class F>
  void Tell(Entity& entity, GroupEvent what, Kind kind, void* gone, F isStillTrue);

  Matcher _matcher;
  std::array<Term, KindSet::kWords> _terms{};  // all-of and none-of, one comparison for each word they touch
  int _termCount = 0;
  bool _hasAny = false;
  int _telling = 0;  // while handlers run, none leaves the list
  EntityList _members;
  std::vector<std::uint32_t> _places;  // of the members, by slot
  std::vector<Collector*> _collectAdded, _collectRemoved;
  std::vector<Ref<Listener>> _listeners;
};

/// A group as systems hold it, with the entity class of its world.
template <class E>
class GroupOf : public EntitiesOf<E> {
 public:
  explicit GroupOf(Group& group) : EntitiesOf<E>(group.Members()), _group(&group) {}
  bool Contains(const E& entity) const { return _group->Contains(entity); }

  /// The handler takes the entity and, if it likes, the GroupChange.
  template <class F>
  Subscription OnAdded(F handler) const {
    return Subscribe(GroupEvent::Added, std::move(handler));
  }
  template <class F>
  Subscription OnRemoved(F handler) const {
    return Subscribe(GroupEvent::Removed, std::move(handler));
  }
  template <class F>
  Subscription OnAddedOrRemoved(F handler) const {
    return Subscribe(GroupEvent::AddedOrRemoved, std::move(handler));
  }

 private:
  template <class F>
  Subscription Subscribe(GroupEvent on, F handler) const {
    return _group->Subscribe(on, [handler = std::move(handler)](Entity& entity, const GroupChange& change) {
      if constexpr (std::is_invocable_v<const F&, E&, const GroupChange&>) {
        handler(static_cast<E&>(entity), change);
      } else {
        handler(static_cast<E&>(entity));
      }
    });
  }
  Group* _group;
};

}  // namespace Common::Ecs
