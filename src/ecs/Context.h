#pragma once
#include <memory>
#include <span>
#include <string>

#include "ecs/Group.h"

namespace Common::Ecs {

class EntityIndex;

/// An entity world: makes the entities, keeps the groups and indices, and reuses components and entities, so that a
/// steady world allocates nothing. Belongs to one thread at a time; contexts share nothing that changes.
///
/// It ends silently, as its listeners are gone before. A reset tells them.
class Context : public Object {
 public:
  /// Makes the world's entity class in the given memory.
  using Construct = Entity* (*)(void* memory);

  Context(std::string_view name, std::span<const KindInfo> kinds, Construct construct);
  ~Context() override;
  Context(const Context&) = delete;

  Entity& Create();
  void Destroy(Entity& entity);
  /// Destroys every entity and counts from 0 again.
  void Reset();
  int Count() const { return _count; }
  /// Right after an entity was made, still without components.
  Event<Entity&> Created;

  /// The same group for the same matcher. The matcher asks for at least one kind.
  Group& GetGroup(const Matcher& matcher);
  /// The entities with this kind. It is looked up at once.
  Group& GetGroup(Kind kind) {
    Group*& group = _single[kind];
    if (!group) [[unlikely]]
      group = &GetGroup(Matcher().AllOf(kind));
    return *group;
  }
  /// The entity with this kind, or none; fails when several have it.
  Entity* Single(Kind kind) {
    Group* group = _single[kind];
    return group && group->Members().Count() < 2 ? group->Members().First() : FindSingle(kind);
  }

  /// An entity for undo: what the source has of these kinds, with copied values. In no group and no index; ends with
  /// its last reference.
  EntityRef<Entity> Copy(const Entity& source, const KindSet& kinds);

  /// What an undo puts back.
  const KindSet& UndoneKinds() const { return _undoneKinds; }

  void AddIndex(Kind kind, std::unique_ptr<EntityIndex> index);
  const EntityIndex& IndexOf(Kind kind) const;

  std::string_view Name() const { return _name; }
  std::span<const KindInfo> Kinds() const { return _infos; }

 protected:
  /// Gives a unique flag an entity of its own, or destroys the entity that has it.
  void SetSingleFlag(Kind kind, bool value);
  [[noreturn]] void FailNoEntity(Kind kind) const;
  [[noreturn]] void FailAlreadySet(Kind kind) const;

 private:
  friend class Entity;
  class News;
  struct Item;
  struct KindState;
  struct Returning;

  Entity* FindSingle(Kind kind);
  Entity& Allocate();
  void AddPlaces();
  void AddColumn(Kind kind);
  void* TakeSpare(Kind kind);
  void Return(Kind kind, void* component);
  void ReturnAll(Entity& entity, const KindSet& kinds);
  void OnUnheld(Entity& entity);
  void Put(Entity& entity, Kind kind, void* component);
  void Remove(Entity& entity, Kind kind);
  /// The entity has got the kind or lost it; `gone` is the component that it lost.
  void Moved(Entity& entity, Kind kind, void* gone);
  void Replaced(Entity& entity, Kind kind, void* old, void* now);

  // Its name for messages.
  std::string Named() const;
  std::string Named(Kind kind) const;
  std::string Named(const Entity& entity) const;

  std::string_view _name;
  std::span<const KindInfo> _infos;
  Construct _construct;
  KindSet _undoneKinds;
  std::vector<KindState> _kinds;
  std::vector<Group*> _single;  // by kind, as far as asked for
  std::vector<std::unique_ptr<Group>> _groups;
  std::vector<std::vector<void*>> _components;        // by kind and slot; none for a flag
  std::vector<void**> _columns;                       // the same, for the entities to read
  std::vector<std::unique_ptr<std::byte[]>> _memory;  // of the entities
  std::vector<Entity*> _entities;                     // by slot
  std::vector<Entity*> _free;
  std::vector<Item> _news;  // what handlers are still to hear; nested changes stand behind
  int _nextIndex = 0, _count = 0;
};

}  // namespace Common::Ecs
