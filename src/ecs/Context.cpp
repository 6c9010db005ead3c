/*
 * Stores entities with their components and keeps groups, indices and handlers in step with their
 * changes. Entities sit in slots that are reused through _free; a component is found by kind and
 * slot in _columns and goes to the spares when it ends. Put, Remove and ToggleFlag change the
 * entity first, then Moved or Replaced bring the groups up to date and gather in News what
 * handlers are to hear, which is told last. Copies stay outside groups and indices.
 */
#include "ecs/Context.h"

#include "base/Errors.h"
#include "base/TypeName.h"
#include "ecs/EntityIndex.h"

namespace Common::Ecs {

namespace {
/// A group that asks for a kind, with what it asks besides of one word: most groups are passed over unread.
struct Watch {
  Group* Of;
  std::uint32_t Word;
  // Care marks the bits of the word that matter, Want what they have to be. With Care 0 the test
  // passes, and the group is asked in full.
  std::uint64_t Care, Want;
  bool MayHold(const KindSet& kinds) const { return (kinds.Words[Word] & Care) == Want; }
};
}  // namespace

struct alignas(64) Context::KindState {  // one cache line
  std::vector<Watch> Watches;
  // Components without an entity, kept for reuse and destroyed with the context.
  std::vector<void*> Spares;
  std::unique_ptr<EntityIndex> Index;
};

/// Puts a component back when everyone has heard of its end, also when a handler fails.
struct Context::Returning {
  Context& To;
  Kind Of;
  void* Component;
  ~Returning() { To.Return(Of, Component); }
};

struct Context::Item {
  Group* Of;
  Kind Changed;
  bool Joined;
};

/// What the handlers are to hear of one change. Holds its entity meanwhile, so that none of them meets another one in
/// its place.
class Context::News {
 public:
  // _news is one stack for nested changes; what lies from _from on belongs to this one and those
  // made inside it.
  News(Context& context, Entity& entity) : _context(context), _entity(entity), _from(context._news.size()) {}
  ~News() {
    if (_context._news.size() == _from) return;
    _context._news.resize(_from);
    _entity.Release();
  }
  News(const News&) = delete;

  void Add(Group& group, Kind kind, bool joined) {
    if (group._listeners.empty()) return;
    // One hold serves the whole list; the destructor gives it back if there was an item.
    if (_context._news.size() == _from) _entity.Retain();
    _context._news.emplace_back(&group, kind, joined);
  }
  template <class F>
  void Tell(F tell) const {
    // Walks by index, as the changes that handlers make put their own news behind these.
    for (std::size_t i = _from, end = _context._news.size(); i < end; ++i) {
      // Not read again after tell: a handler's own changes may make _news grow and move.
      auto& item = _context._news[i];
      tell(*item.Of, item.Changed, item.Joined);
    }
  }

 private:
  Context& _context;
  Entity& _entity;
  std::size_t _from;
};

Context::Context(std::string_view name, std::span<const KindInfo> kinds, Construct construct)
    : _name(name),
      _infos(kinds),
      _construct(construct),
      _kinds(kinds.size()),
      _single(kinds.size()),
      _components(kinds.size()),
      _columns(kinds.size()) {
  for (std::size_t kind = 0; kind < kinds.size(); ++kind) {
    if (kinds[kind].IsUndone) _undoneKinds.Add(Kind(kind));
  }
}

Context::~Context() {
  for (auto* entity : _entities) {
    // No handler hears of this end. The components join the spares, so that the loop below
    // destroys used and unused ones alike.
    if (std::exchange(entity->_enabled, false)) ReturnAll(*entity, std::exchange(entity->_kinds, {}));
  }
  for (std::size_t kind = 0; kind < _kinds.size(); ++kind) {
    for (auto* spare : _kinds[kind].Spares) _infos[kind].Destroy(spare);
  }
}

Entity& Context::Allocate() {
  if (_free.empty()) AddPlaces();
  Entity* entity = _free.back();
  _free.pop_back();
  return *entity;
}

void Context::AddPlaces() {
  // Doubles the places, from 64 on. Earlier blocks stay where they are, so pointers to entities
  // hold.
  std::size_t first = _entities.size(), added = std::max<std::size_t>(first, 64);
  auto& memory = _memory.emplace_back(new std::byte[added * sizeof(Entity)]);
  _entities.resize(first + added);
  // From the back, so that the lowest new slot is on top of _free and is taken first.
  for (std::size_t i = added; i-- > 0;) {
    // The worlds' entity classes add operations only, so all are of one size.
    Entity* entity = _entities[first + i] = _construct(memory.get() + i * sizeof(Entity));
    entity->_context = this;
    // The table itself keeps its size from the constructor on, so entities also see a column that
    // is added or moved later.
    entity->_columns = _columns.data();
    entity->_slot = std::uint32_t(first + i);
    _free.push_back(entity);
  }
  for (std::size_t kind = 0; kind < _kinds.size(); ++kind) {
    if (_columns[kind]) AddColumn(Kind(kind));
  }
}

void Context::AddColumn(Kind kind) {
  _components[kind].resize(_entities.size());
  // Resizing may move the column, so its address has to be taken anew.
  _columns[kind] = _components[kind].data();
}

Entity& Context::Create() {
  Entity& entity = Allocate();
  entity._creationIndex = _nextIndex++;
  entity._enabled = true;
  entity._isCopy = false;
  ++_count;
  Created(entity);
  return entity;
}

void Context::Destroy(Entity& entity) {
  if (!entity._enabled) throw InvalidOperation(Named(entity) + " is destroyed already.");
  // The entity has no kinds from here on, while its components stay in the columns, where the
  // handlers and ReturnAll still find them.
  KindSet had = std::exchange(entity._kinds, {});
  entity._enabled = false;
  --_count;
  entity.Retain();
  struct End {
    Context& Of;
    Entity& Ended;
    const KindSet& Had;
    // Runs after news is gone, also when a handler throws: the components have to outlast the
    // handlers, and the slot mustn't be reused before they are returned.
    ~End() {
      Of.ReturnAll(Ended, Had);
      Ended.Release();
    }
  } end{*this, entity, had};

  // It leaves all groups at once, not kind by kind.
  News news(*this, entity);
  had.ForEach([&](Kind kind) {
    if (auto& index = _kinds[kind].Index) index->Remove(entity);
    for (auto& watch : _kinds[kind].Watches) {
      // A group that watches several of these kinds was left at the first of them, so it no longer
      // contains the entity and is told once.
      if (!watch.MayHold(had) || !watch.Of->Contains(entity)) continue;
      watch.Of->Leave(entity);
      news.Add(*watch.Of, kind, false);
    }
  });
  news.Tell([&](Group& group, Kind kind, bool) { group.TellMoved(entity, false, kind, entity.ComponentOf(kind)); });
}

void Context::Reset() {
  // A handler may create others meanwhile.
  for (int round = 0; _count; ++round) {
    // A handler that answers each end with a new entity would keep this going without a bound.
    if (round == 100) throw InvalidOperation("Handlers keep creating entities while " + Named() + " is reset.");
    // By index, as handlers may add places. Copies live by their holders and are passed over.
    for (std::size_t i = 0; i < _entities.size(); ++i) {
      if (_entities[i]->_enabled && !_entities[i]->_isCopy) Destroy(*_entities[i]);
    }
  }
  _nextIndex = 0;
}

Group& Context::GetGroup(const Matcher& matcher) {
  for (auto& group : _groups) {
    if (group->_matcher == matcher) return *group;
  }
  // On the heap, so that the pointers in watches and collectors hold when _groups grows.
  Group& group = *_groups.emplace_back(std::make_unique<Group>(matcher));
  (matcher.All | matcher.None | matcher.Any).ForEach([&](Kind kind) {
    Watch watch{&group, 0, 0, 0};
    for (int i = 0; i < group._termCount; ++i) {
      auto term = group._terms[i];
      // The kind's own bit is left out, as it is the one that changes. Of the rest, the word with
      // the most bits wins: if kinds 3, 70 and 71 are required, kind 3 watches bits 6 and 7 of
      // word 1.
      std::uint64_t others = ~(term.Word == std::uint32_t(kind >> 6) ? 1ull << (kind & 63) : 0);
      if (std::popcount(term.Care & others) <= std::popcount(watch.Care)) continue;
      watch = {&group, term.Word, term.Care & others, term.Want & others};
    }
    _kinds[kind].Watches.push_back(watch);
  });
  std::vector<Entity*> members;
  for (auto* entity : _entities) {
    if (entity->_enabled && !entity->_isCopy && group.Matches(entity->_kinds)) members.push_back(entity);
  }
  // Slots are reused, so their order isn't that of creation.
  std::ranges::sort(members, {}, &Entity::_creationIndex);
  for (auto* entity : members) group.Join(*entity);
  return group;
}

Entity* Context::FindSingle(Kind kind) {
  auto& members = GetGroup(kind).Members();
  if (members.Count() > 1) [[unlikely]] {
    throw InvalidOperation(Named() + " has several entities with " + Named(kind) + ".");
  }
  return members.First();
}

void Context::SetSingleFlag(Kind kind, bool value) {
  auto* entity = Single(kind);
  if (value == (entity != nullptr)) return;
  if (value) {
    Create().SetFlag(kind, true);
  } else {
    // Ends the whole entity, not just its flag.
    Destroy(*entity);
  }
}

EntityRef<Entity> Context::Copy(const Entity& source, const KindSet& kinds) {
  Entity& copy = Allocate();
  copy._creationIndex = -source._creationIndex;
  copy._enabled = copy._isCopy = true;
  // The copy lives by such references: when the last one goes, OnUnheld returns its components and
  // frees the slot.
  EntityRef<Entity> held(copy);
  (source._kinds & kinds).ForEach([&](Kind kind) {
    copy._kinds.Add(kind);
    void* component = source.ComponentOf(kind);
    if (!component) return;
    void* copied = _columns[kind][copy._slot] = TakeSpare(kind);
    if (auto copyValues = _infos[kind].Copy) copyValues(component, copied);
  });
  return held;
}

void Context::AddIndex(Kind kind, std::unique_ptr<EntityIndex> added) {
  auto& index = _kinds[kind].Index;
  if (index) throw InvalidOperation(Named() + " already has an index of " + Named(kind) + ".");
  for (auto& entity : EntitiesOf<Entity>(GetGroup(Matcher().AllOf(kind)).Members())) {
    added->Add(entity, entity.ComponentOf(kind));
  }
  // Installed once it is filled, so a failure on the way leaves the context without it.
  index = std::move(added);
}

const EntityIndex& Context::IndexOf(Kind kind) const {
  auto& index = _kinds[kind].Index;
  if (!index) throw InvalidOperation(Named() + " has no index of " + Named(kind) + ".");
  return *index;
}

void* Context::TakeSpare(Kind kind) {
  auto& spares = _kinds[kind].Spares;
  if (spares.empty()) return _infos[kind].Create();
  void* spare = spares.back();
  spares.pop_back();
  return spare;
}

void Context::Return(Kind kind, void* component) {
  if (!component) return;
  if (auto letGo = _infos[kind].LetGo) letGo(component);
  _kinds[kind].Spares.push_back(component);
}

void Context::ReturnAll(Entity& entity, const KindSet& kinds) {
  kinds.ForEach([&](Kind kind) { Return(kind, entity.ComponentOf(kind)); });
}

void Context::OnUnheld(Entity& entity) {
  if (entity._enabled) {
    // A living entity needs no holder; it stays until it is destroyed.
    if (!entity._isCopy) return;
    entity._enabled = false;
    ReturnAll(entity, std::exchange(entity._kinds, {}));
  }
  _free.push_back(&entity);
}

void Context::Put(Entity& entity, Kind kind, void* component) {
  if (!_columns[kind]) AddColumn(kind);
  void*& place = _columns[kind][entity._slot];
  bool had = entity.Has(kind);
  // Sends the old component back after the handlers have seen it, even if one of them throws.
  Returning old{*this, kind, had ? place : nullptr};
  if (auto& index = _kinds[kind].Index; index && !entity._isCopy) {
    if (!index->Accepts(entity, component)) {
      // Refused: the entity keeps its old component, and the new one goes to the spares instead.
      old.Component = component;
      throw InvalidOperation("Another entity has the same " + Named(kind) + " as " + Named(entity) + " is to get.");
    }
    if (had) index->Remove(entity);
    index->Add(entity, component);
  }
  place = component;
  entity._kinds.Add(kind);
  if (had) {
    Replaced(entity, kind, old.Component, component);
  } else {
    Moved(entity, kind, nullptr);
  }
}

void Context::Remove(Entity& entity, Kind kind) {
  if (!entity.Has(kind)) entity.FailMissing(kind);
  Returning removed{*this, kind, entity.ComponentOf(kind)};
  // The pointer stays in the column; the bit alone says whether it counts.
  entity._kinds.Remove(kind);
  if (auto& index = _kinds[kind].Index; index && !entity._isCopy) index->Remove(entity);
  Moved(entity, kind, removed.Component);
}

void Context::Moved(Entity& entity, Kind kind, void* gone) {
  if (entity._isCopy) return;
  News news(*this, entity);
  for (auto& watch : _kinds[kind].Watches) {
    // The watch leaves out the changed kind, so what fails here failed before the change too: the
    // entity was no member and becomes none.
    if (!watch.MayHold(entity._kinds)) continue;
    bool was = watch.Of->Contains(entity), is = watch.Of->Matches(entity._kinds);
    // Where one of several kinds is enough, another may come or go without effect.
    if (was == is) continue;
    if (is) {
      watch.Of->Join(entity);
    } else {
      watch.Of->Leave(entity);
    }
    news.Add(*watch.Of, kind, is);
  }
  // By now the groups that watch this kind are up to date, so a handler that looks into another of
  // them finds the new state.
  news.Tell([&](Group& group, Kind, bool joined) { group.TellMoved(entity, joined, kind, gone); });
}

void Context::Replaced(Entity& entity, Kind kind, void* old, void* now) {
  if (entity._isCopy) return;
  News news(*this, entity);
  for (auto& watch : _kinds[kind].Watches) {
    if (!watch.MayHold(entity._kinds) || !watch.Of->Contains(entity)) continue;
    watch.Of->CollectReplaced(entity);
    news.Add(*watch.Of, kind, true);
  }
  news.Tell([&](Group& group, Kind, bool) { group.TellReplaced(entity, kind, old, now); });
}

std::string Context::Named() const { return std::string(_name); }
std::string Context::Named(Kind kind) const { return std::string(_infos[kind].Name); }
std::string Context::Named(const Entity& entity) const {
  return "entity " + std::to_string(entity._creationIndex) + " of " + Named();
}
void Context::FailNoEntity(Kind kind) const {
  throw InvalidOperation(Named() + " has no entity with " + Named(kind) + ".");
}
void Context::FailAlreadySet(Kind kind) const {
  std::string name = Named(kind), lower = name;
  lower[0] = char(std::tolower(lower[0]));
  throw InvalidOperation("Could not set " + name + "!\n" + Named() + " already has an entity with " +
                         DottedName(_infos[kind].Type) + "!\nYou should check if the context already has a " + lower +
                         "Entity before setting it or use context.Replace" + name + "().");
}

// An entity leaves its changes to its context.
void Entity::ToggleFlag(Kind kind) {
  if (Has(kind)) {
    _kinds.Remove(kind);
  } else {
    _kinds.Add(kind);
  }
  _context->Moved(*this, kind, nullptr);
}
void Entity::Put(Kind kind, void* component) { _context->Put(*this, kind, component); }
void Entity::Remove(Kind kind) { _context->Remove(*this, kind); }
void* Entity::TakeSpare(Kind kind) const { return _context->TakeSpare(kind); }
void Entity::OnUnheld() { _context->OnUnheld(*this); }

void Entity::TakeBack(Entity& copy, const KindSet& kinds) {
  if (!copy._isCopy || !_enabled) throw InvalidOperation("Cannot take back " + _context->Named(*this) + ".");
  EntityRef<Entity> keep(this);  // a handler may destroy it
  ((_kinds | copy._kinds) & kinds).ForEach([&](Kind kind) {
    // A handler of an earlier kind may have destroyed it.
    if (!_enabled) return;
    if (!copy.Has(kind)) {
      if (Has(kind)) Remove(kind);
    } else if (void* component = copy.ComponentOf(kind)) {
      // The component moves over without being copied. The copy has to lose it first, or both
      // would return it to the spares.
      copy._kinds.Remove(kind);
      Put(kind, component);
    } else if (!Has(kind)) {
      ToggleFlag(kind);
    } else {
      // A flag on both sides counts as set anew, so handlers hear of it, with no components to
      // show.
      _context->Replaced(*this, kind, nullptr, nullptr);
    }
  });
}

void Entity::FailMissing(Kind kind) const {
  throw InvalidOperation("No " + _context->Named(kind) + " on " + _context->Named(*this) + ".");
}
void Entity::FailAdding(Kind kind) const {
  throw InvalidOperation("Cannot add " + _context->Named(kind) + " to " + _context->Named(*this) + ": it " +
                         (_enabled ? "has one" : "is destroyed") + ".");
}

}  // namespace Common::Ecs
