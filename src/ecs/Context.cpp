#include "ecs/Context.h"

#include "base/Errors.h"
#include "base/TypeName.h"
#include "ecs/EntityIndex.h"

namespace Common::Ecs {

/// What the handlers are to hear of one change. Holds its entity meanwhile, so that none of them meets another one in
/// its place.
class Context::News {
 public:
  News(Context& context, Entity& entity) : _context(context), _entity(entity), _from(context._news.size()) {}
  ~News() {
    if (_context._news.size() == _from) return;
    _context._news.resize(_from);
    _entity.Release();
  }
  News(const News&) = delete;

  void Add(Group& group, Kind kind, bool joined) {
    if (group._listeners.empty()) return;
    if (_context._news.size() == _from) _entity.Retain();
    _context._news.push_back({&group, kind, joined});
  }
  template <class F>
  void Tell(F tell) const {
    // By index: the changes that handlers make put their own news behind these.
    for (std::size_t i = _from, end = _context._news.size(); i < end; ++i) tell(Item(_context._news[i]));
  }

 private:
  Context& _context;
  Entity& _entity;
  std::size_t _from;
};

Context::Context(std::string_view name, std::span<const KindInfo> kinds, Construct construct)
    : _name(name), _infos(kinds), _construct(construct), _kinds(kinds.size()) {
  for (std::size_t kind = 0; kind < kinds.size(); ++kind) {
    if (kinds[kind].IsUndone) _undoneKinds.Add(Kind(kind));
  }
}

Context::~Context() {
  for (auto* entity : _entities) {
    if (std::exchange(entity->_enabled, false)) ReturnAll(*entity, std::exchange(entity->_kinds, {}));
  }
  for (std::size_t kind = 0; kind < _kinds.size(); ++kind) {
    for (auto* spare : _kinds[kind].Spares) _infos[kind].Destroy(spare);
  }
  for (auto* entity : _entities) ::operator delete(entity);
}

Entity& Context::Allocate() {
  if (!_free.empty()) {
    auto* entity = _free.back();
    _free.pop_back();
    return *entity;
  }
  // The worlds' entity classes add operations only, so the places of the components follow at once.
  auto* entity = _construct(::operator new(sizeof(Entity) + sizeof(void*) * _kinds.size()));
  entity->_context = this;
  entity->_slot = std::uint32_t(_entities.size());
  _entities.push_back(entity);
  return *entity;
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
  if (!entity._enabled) throw InvalidOperation(Describe(entity) + " is destroyed already.");
  KindSet had = std::exchange(entity._kinds, {});
  entity._enabled = false;
  --_count;
  entity.Retain();
  struct End {
    Context& Of;
    Entity& Ended;
    const KindSet& Had;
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
      if (!watch.MayHold(had) || !watch.Of->Contains(entity)) continue;
      watch.Of->Leave(entity);
      news.Add(*watch.Of, kind, false);
    }
  });
  news.Tell(
      [&](const Item& item) { item.Of->TellMoved(entity, false, item.Changed, entity.Components()[item.Changed]); });
}

void Context::Reset() {
  // A handler may create others meanwhile.
  for (int round = 0; _count; ++round) {
    if (round == 100)
      throw InvalidOperation("The reset of " + std::string(_name) + " never ends: handlers create entities.");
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
  Group& group = *_groups.emplace_back(std::make_unique<Group>(matcher));
  (matcher.All | matcher.None | matcher.Any).ForEach([&](Kind kind) {
    Watch watch{&group, 0, 0, 0};
    for (int i = 0; i < group._termCount; ++i) {
      auto term = group._terms[i];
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
  std::ranges::sort(members, {}, &Entity::_creationIndex);
  for (auto* entity : members) group.Join(*entity);
  return group;
}

Entity* Context::Single(Kind kind) {
  Group*& group = _kinds[kind].Single;
  if (!group) group = &GetGroup(Matcher().AllOf(kind));
  if (group->Members().Count() > 1) [[unlikely]] {
    throw InvalidOperation(std::string(_name) + " has several entities with " + std::string(_infos[kind].Name) + ".");
  }
  return group->Members().First();
}

void Context::SetSingleFlag(Kind kind, bool value) {
  auto* entity = Single(kind);
  if (value == (entity != nullptr)) return;
  if (value) {
    Create().SetFlag(kind, true);
  } else {
    Destroy(*entity);
  }
}

EntityRef<Entity> Context::Copy(const Entity& source, const KindSet& kinds) {
  Entity& copy = Allocate();
  copy._creationIndex = -source._creationIndex;
  copy._enabled = copy._isCopy = true;
  EntityRef<Entity> held(copy);
  (source._kinds & kinds).ForEach([&](Kind kind) {
    auto& info = _infos[kind];
    void* component = info.Create ? TakeSpare(kind) : nullptr;
    if (info.Copy) info.Copy(source.Components()[kind], component);
    copy.Components()[kind] = component;
    copy._kinds.Add(kind);
  });
  return held;
}

void Context::AddIndex(Kind kind, std::unique_ptr<EntityIndex> added) {
  auto& index = _kinds[kind].Index;
  if (index)
    throw InvalidOperation(std::string(_name) + " already has an index of " + std::string(_infos[kind].Name) + ".");
  for (auto& entity : EntitiesOf<Entity>(GetGroup(Matcher().AllOf(kind)).Members())) {
    added->Add(entity, entity.Components()[kind]);
  }
  index = std::move(added);
}

const EntityIndex& Context::IndexOf(Kind kind) const {
  auto& index = _kinds[kind].Index;
  if (!index) throw InvalidOperation(std::string(_name) + " has no index of " + std::string(_infos[kind].Name) + ".");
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
  kinds.ForEach([&](Kind kind) { Return(kind, entity.Components()[kind]); });
}

void Context::OnUnheld(Entity& entity) {
  if (entity._enabled) {
    if (!entity._isCopy) return;
    entity._enabled = false;
    ReturnAll(entity, std::exchange(entity._kinds, {}));
  }
  _free.push_back(&entity);
}

void Context::Put(Entity& entity, Kind kind, void* component) {
  void*& place = entity.Components()[kind];
  bool had = entity.Has(kind);
  Returning old{*this, kind, had ? place : nullptr};
  if (entity._isCopy) {
    entity._kinds.Add(kind);
    place = component;
    return;
  }
  if (auto& index = _kinds[kind].Index) {
    if (!index->Accepts(entity, component)) {
      old.Component = component;
      throw InvalidOperation("Another entity of " + std::string(_name) + " has the same " +
                             std::string(_infos[kind].Name) + " as " + Describe(entity) + " is to get.");
    }
    if (had) index->Remove(entity);
    index->Add(entity, component);
  }
  entity._kinds.Add(kind);
  place = component;

  News news(*this, entity);
  if (!had) {
    UpdateGroups(entity, kind, news);
    news.Tell([&](const Item& item) { item.Of->TellMoved(entity, item.Joined, kind, nullptr); });
    return;
  }
  for (auto& watch : _kinds[kind].Watches) {
    if (!watch.MayHold(entity._kinds) || !watch.Of->Contains(entity)) continue;
    watch.Of->CollectReplaced(entity);
    news.Add(*watch.Of, kind, true);
  }
  news.Tell([&](const Item& item) { item.Of->TellReplaced(entity, kind, old.Component, component); });
}

void Context::Remove(Entity& entity, Kind kind) {
  if (!entity.Has(kind)) entity.FailMissing(kind);
  Returning removed{*this, kind, entity.Components()[kind]};
  entity._kinds.Remove(kind);
  if (entity._isCopy) return;
  if (auto& index = _kinds[kind].Index) index->Remove(entity);
  News news(*this, entity);
  UpdateGroups(entity, kind, news);
  news.Tell([&](const Item& item) { item.Of->TellMoved(entity, item.Joined, kind, removed.Component); });
}

void Context::UpdateGroups(Entity& entity, Kind kind, News& news) {
  for (auto& watch : _kinds[kind].Watches) {
    if (!watch.MayHold(entity._kinds)) continue;
    bool was = watch.Of->Contains(entity), is = watch.Of->Matches(entity._kinds);
    if (was == is) continue;
    if (is) {
      watch.Of->Join(entity);
    } else {
      watch.Of->Leave(entity);
    }
    news.Add(*watch.Of, kind, is);
  }
}

std::string Context::Describe(const Entity& entity) const {
  return "entity " + std::to_string(entity._creationIndex) + " of " + std::string(_name);
}
void Context::FailNoEntity(Kind kind) const {
  throw InvalidOperation(std::string(_name) + " has no entity with " + std::string(_infos[kind].Name) + ".");
}
void Context::FailAlreadySet(Kind kind) const {
  std::string name(_infos[kind].Name), lower = name;
  lower[0] = char(std::tolower(lower[0]));
  throw InvalidOperation("Could not set " + name + "!\n" + std::string(_name) + " already has an entity with " +
                         DottedName(_infos[kind].Type) + "!\nYou should check if the context already has a " + lower +
                         "Entity before setting it or use context.Replace" + name + "().");
}

// An entity leaves its changes to its context.
void Entity::Put(Kind kind, void* component) { _context->Put(*this, kind, component); }
void Entity::Remove(Kind kind) { _context->Remove(*this, kind); }
void* Entity::TakeSpare(Kind kind) const { return _context->TakeSpare(kind); }
void Entity::OnUnheld() { _context->OnUnheld(*this); }

void Entity::TakeBack(Entity& copy, const KindSet& kinds) {
  if (!copy._isCopy || !_enabled)
    throw InvalidOperation("Cannot take the state of " + _context->Describe(*this) + " back.");
  EntityRef<Entity> keep(this);  // a handler may destroy it
  ((_kinds | copy._kinds) & kinds).ForEach([&](Kind kind) {
    if (!_enabled) return;
    if (copy.Has(kind)) {
      copy._kinds.Remove(kind);
      Put(kind, copy.Components()[kind]);
    } else if (Has(kind)) {
      Remove(kind);
    }
  });
}

void Entity::FailMissing(Kind kind) const {
  throw InvalidOperation("No " + std::string(_context->Kinds()[kind].Name) + " on " + _context->Describe(*this) + ".");
}
void Entity::FailAdding(Kind kind) const {
  throw InvalidOperation("Cannot add " + std::string(_context->Kinds()[kind].Name) + " to " +
                         _context->Describe(*this) + ": it " + (_enabled ? "has one" : "is destroyed") + ".");
}

}  // namespace Common::Ecs
