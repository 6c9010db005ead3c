#pragma once
#include <initializer_list>
#include <vector>

#include "ecs/Entity.h"

namespace Common::Ecs {

class Context;
class Group;

/// Gathers the entities that its triggers speak of until its owner takes them: each once, in the order in which they
/// came. Ends before its context.
class Collector {
 public:
  Collector(Context& context, std::initializer_list<Trigger> triggers);
  ~Collector();
  Collector(const Collector&) = delete;

  bool IsEmpty() const { return _entities.empty(); }
  /// It gathers from the start.
  void Activate() { _active = true; }
  /// Forgets what it had gathered.
  void Deactivate();
  void Clear();

  /// What was gathered, kept from being reused as long as this lives. Begins anew to gather at once.
  class Taken {
   public:
    explicit Taken(Collector& from);
    ~Taken();
    Taken(const Taken&) = delete;
    const std::vector<Entity*>& Entities() const { return _from._taken; }

   private:
    Collector& _from;
  };

 private:
  friend class Group;
  void AddPlaces(std::uint32_t slot);
  void Collect(Entity& entity) {
    if (!_active) return;
    if (entity.Slot() >= _gathered.size()) [[unlikely]]
      AddPlaces(entity.Slot());
    if (std::exchange(_gathered[entity.Slot()], 1)) return;
    entity.Retain();
    _entities.push_back(&entity);
  }

  bool _active = true;
  std::vector<Entity*> _entities, _taken;  // retained
  std::vector<std::uint8_t> _gathered;     // by slot
  std::vector<Group*> _groups;
};

}  // namespace Common::Ecs
