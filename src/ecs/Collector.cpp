/*
 * Registers a collector with the groups that its triggers name, and hands over what it gathered.
 * The groups keep plain pointers to it, so the destructor takes it out of their lists. An entity
 * in _entities or _taken is held by one Retain, given back by Clear or at the end of Taken.
 */
#include "ecs/Collector.h"

#include "ecs/Context.h"

namespace Common::Ecs {

Collector::Collector(Context& context, std::initializer_list<Trigger> triggers) {
  for (auto& trigger : triggers) {
    Group& group = context.GetGroup(trigger.Of);
    _groups.push_back(&group);
    // An event other than these two puts it in both lists.
    if (trigger.On != GroupEvent::Removed) group._collectAdded.push_back(this);
    if (trigger.On != GroupEvent::Added) group._collectRemoved.push_back(this);
  }
}

Collector::~Collector() {
  Clear();
  for (auto* group : _groups) {
    std::erase(group->_collectAdded, this);
    std::erase(group->_collectRemoved, this);
  }
}

void Collector::AddPlaces(std::uint32_t slot) { _gathered.resize(slot + 64); }

void Collector::Deactivate() {
  _active = false;
  Clear();
}

void Collector::Clear() {
  for (auto* entity : std::exchange(_entities, {})) {
    _gathered[entity->Slot()] = 0;
    entity->Release();
  }
}

Collector::Taken::Taken(Collector& from) : _from(from) {
  std::swap(from._entities, from._taken);
  // With the marks off, an entity that changes while the owner works is gathered again for the
  // next time.
  for (auto* entity : from._taken) from._gathered[entity->Slot()] = 0;
}

Collector::Taken::~Taken() {
  for (auto* entity : _from._taken) entity->Release();
  _from._taken.clear();
}

}  // namespace Common::Ecs
