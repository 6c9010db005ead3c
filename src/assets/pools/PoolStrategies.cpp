/*
 * Decides where a pooled copy sits in the tree and whether it is active as it is made, handed out
 * and given back. One way only moves copies, one hands them out hidden, and one leaves free copies
 * where they are and switches them off.
 */
#include "assets/pools/PoolStrategies.h"

#include "base/Container.h"

namespace Common {

static void MoveTo(Engine::Node& copy, Engine::Node& parent) {
  if (copy.Parent() != &parent) copy.SetParent(parent, Engine::Keep::LocalPlace);
}

Engine::Node& DefaultPoolStrategy::CreateInstance(const Engine::Template& prefab, Engine::Node& root) {
  auto& copy = prefab.MakeUnder(root, _container.lock().get());
  // Active in itself, it shows as soon as it is moved out from under an inactive root.
  copy.SetActive(true);
  return copy;
}
void DefaultPoolStrategy::ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) { MoveTo(copy, parent); }
void DefaultPoolStrategy::ProcessBeforeReturn(Engine::Node& copy, Engine::Node& root) { MoveTo(copy, root); }

Engine::Node& DisableOnStartStrategy::CreateInstance(const Engine::Template& prefab, Engine::Node& root) {
  return prefab.MakeUnder(root, _container.lock().get());
}
void DisableOnStartStrategy::ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) {
  MoveTo(copy, parent);
  // Needed here too: a new copy has never been through ProcessBeforeReturn.
  copy.SetActive(false);
}
void DisableOnStartStrategy::ProcessBeforeReturn(Engine::Node& copy, Engine::Node& root) {
  copy.SetActive(false);
  MoveTo(copy, root);
}

void KeepParentStrategy::ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) {
  MoveTo(copy, parent);
  copy.SetActive(true);
}
void KeepParentStrategy::ProcessBeforeReturn(Engine::Node& copy, Engine::Node&) { copy.SetActive(false); }

}  // namespace Common
