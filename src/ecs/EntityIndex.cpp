/*
 * Files entities under their component's number and also notes that number by slot, so that Remove
 * finds the right entry even after the component has changed in place.
 */
#include "ecs/EntityIndex.h"

namespace Common::Ecs {

bool EntityIndex::Accepts(const Entity& entity, const void* component) const {
  if (_keys == Keys::Shared) return true;
  int key = _keyOf(component);
  auto* holder = Find(key);
  // A negative key finds no holder, so it must be refused here: Add would turn it into a huge
  // place.
  return key >= 0 && (!holder || holder == &entity);
}

void EntityIndex::Add(Entity& entity, const void* component) {
  int key = _keyOf(component);
  if (entity.Slot() >= _keyOfSlot.size()) _keyOfSlot.resize(entity.Slot() + 64);
  _keyOfSlot[entity.Slot()] = key;
  if (_keys == Keys::Shared) {
    _shared[key].Append(entity);
  } else {
    if (std::size_t(key) >= _unique.size()) _unique.resize(std::size_t(key) + 64);
    _unique[std::size_t(key)] = &entity;
  }
}

void EntityIndex::Remove(Entity& entity) {
  int key = _keyOfSlot[entity.Slot()];
  if (_keys == Keys::Shared) {
    EntityList& list = _shared[key];
    list.RemoveAt(list.PlaceOf(entity));
  } else {
    _unique[std::size_t(key)] = nullptr;
  }
}

}  // namespace Common::Ecs
