/*
 * Keeps copies of one template in a queue and hands them out again instead of making new ones. The
 * first reference fixes the template and the strategies, and later ones can only raise the number
 * of copies. A reference remembers what it handed out and returns it when disposed, before it
 * gives up its count. When the last is gone, the free copies, the root and the template are let
 * go, and the next reference starts anew.
 */
#include "assets/pools/PrefabsPool.h"

#include "base/Container.h"
#include "base/Log.h"
#include "engine/scene/Scene.h"

namespace Common {

AnyPrefabsPool::AnyPrefabsPool(Find find, std::string_view view, Ref<ICreatePoolStrategy> create,
                               Ref<IGetPoolStrategy> get, Ref<IReturnPoolStrategy> giveBack, Weak<Container> container)
    : _find(find),
      _name("Common.PrefabsPool<" + DottedName(view) + ">"),
      _logger(GetLogger(_name)),
      _container(std::move(container)),
      _defaultCreatePoolStrategy(std::move(create)),
      _defaultGetPoolStrategy(std::move(get)),
      _defaultReturnPoolStrategy(std::move(giveBack)) {}

// Counted first, so that the catch can undo it in the usual way; if this was the only reference,
// that also clears a half-made pool.
void AnyPrefabsPool::AddReference(const Ref<Engine::Template>& prefab, int size) {
  ++_referenceCount;
  try {
    if (!_prefab) Initialize(prefab);
    Resize(size);
  } catch (...) {
    PoolReferenceDisposed();
    throw;
  }
}

void AnyPrefabsPool::Initialize(const Ref<Engine::Template>& prefab) {
  if (!_find(prefab->Top()))
    throw InvalidOperation(_name + ": the template \"" + prefab->Key() + "\" has no such view.");
  // Cuts "Shop.Tile" out of "Common.PrefabsPool<Shop.Tile>" for the root's name.
  auto view = _name.substr(_name.find('<') + 1);
  view.pop_back();
  auto& root = Engine::Scene::Current().Root().Add("Pool_" + view);
  root.SetActive(false);
  _root = root;
  _prefab = prefab;

  auto& top = prefab->Top();
  // Each of the three is looked for by itself: a template with KeepParentStrategy still uses the
  // usual way to create. The part used is the template's own, not a copy's, so its injection
  // happens here.
  auto choose = [&]<class S>(S*& strategy, const Ref<S>& usual) {
    strategy = top.Get<S>();
    if (!strategy) return void(strategy = usual.get());
    auto& part = dynamic_cast<Engine::Component&>(*strategy);
    auto container = _container.lock();
    if (part.Type().Inject && container) part.Type().Inject(part, *container);
  };
  choose(_createPoolStrategy, _defaultCreatePoolStrategy);
  choose(_getPoolStrategy, _defaultGetPoolStrategy);
  choose(_returnPoolStrategy, _defaultReturnPoolStrategy);
}

void AnyPrefabsPool::Resize(int size) {
  // Copies in use count too, and the pool never shrinks here: a size of 3 after 6 makes none.
  while (_size < size) {
    _queue.emplace_back(Create(*_root));
    ++_size;
  }
}

Engine::Component& AnyPrefabsPool::Create(Engine::Node& parent) {
  return *_find(_createPoolStrategy->CreateInstance(*_prefab, parent));
}

Engine::Component& AnyPrefabsPool::GetAsync(Engine::Node& parent) {
  Copy copy;
  if (_queue.empty()) {
    copy = Create(parent);
    ++_size;
  } else {
    copy = _queue.front();
    _queue.pop_front();
    if (!copy) {
      _logger->Warning(_name + ": The instance in the pool was destroyed outside");
      // Takes the dead one's place, so _size stays.
      copy = Create(parent);
    }
  }
  // The view prepares itself before the strategy moves or shows it.
  if (auto* callbacks = dynamic_cast<IPrefabPoolCallbacks*>(copy.Get())) callbacks->BeforeSpawn();
  _getPoolStrategy->ProcessBeforeGet(copy->Owner(), parent);
  return *copy;
}

void AnyPrefabsPool::Return(const Copy& instance) {
  if (!instance) {
    _logger->Warning(_name + ": A null or destroyed object cannot be returned to the pool.");
    return;
  }
  auto& node = instance->Owner();
  // A copy queued twice would be handed to two users.
  if (std::ranges::find(_queue, instance) != _queue.end()) {
    _logger->Warning(_name + ": Object " + node.Name() + " with instance id " + std::to_string(node.InstanceId()) +
                     " already exist in pool.");
    return;
  }
  if (FreeElementsInPool() >= MaxSize) {
    _logger->Warning(_name + ": The pool cannot contain more than " + std::to_string(MaxSize) +
                     " items. The returned object will be destroyed.");
    node.Destroy();
    return;
  }
  if (auto* callbacks = dynamic_cast<IPrefabPoolCallbacks*>(instance.Get())) callbacks->AfterReturnToPool();
  _returnPoolStrategy->ProcessBeforeReturn(node, *_root);
  _queue.push_back(instance);
}

void AnyPrefabsPool::PoolReferenceDisposed() {
  if (--_referenceCount <= 0) Clear();
}

void AnyPrefabsPool::Clear() {
  // One by one, as KeepParentStrategy leaves free copies outside the root.
  for (auto& copy : std::exchange(_queue, {})) {
    if (copy) copy->Owner().Destroy();
  }
  if (_root) _root->Destroy();
  _root = nullptr;
  _createPoolStrategy = nullptr;
  _getPoolStrategy = nullptr;
  _returnPoolStrategy = nullptr;
  _prefab = nullptr;
  _referenceCount = _size = 0;
}

// ---- references

void AnyPrefabsPool::AnyReference::EnsureNotDisposed() const {
  if (_isDisposed) throw ObjectDisposed("PrefabPoolReference");
}

Engine::Component& AnyPrefabsPool::AnyReference::GetCopy(Engine::Node& parent) {
  EnsureNotDisposed();
  auto& copy = _prefabPool->GetAsync(parent);
  _poolInstantiatedObjects.emplace_back(copy);
  return copy;
}

void AnyPrefabsPool::AnyReference::ReturnCopy(const Copy& instance) {
  EnsureNotDisposed();
  // A copy of another reference is only warned about and still goes to the pool; a dead one is
  // left for Return to report.
  if (instance && !std::erase(_poolInstantiatedObjects, instance)) {
    _prefabPool->_logger->Warning("PrefabPoolReference Object " + instance->Owner().Name() +
                                  " doesn't exist in _poolInstantiatedObjects list");
  }
  _prefabPool->Return(instance);
}

void AnyPrefabsPool::AnyReference::Dispose() {
  if (_isDisposed) return;
  // The returns run view callbacks that may drop the last hold on this reference. They also need
  // the strategies, which PoolReferenceDisposed may clear, so they come first.
  auto keep = Self(this);
  for (auto& copy : std::exchange(_poolInstantiatedObjects, {})) _prefabPool->Return(copy);
  _isDisposed = true;
  _prefabPool->PoolReferenceDisposed();
}

void InstallPools(Container& container) {
  container.Bind<DefaultPoolStrategy>().As<ICreatePoolStrategy, IGetPoolStrategy, IReturnPoolStrategy>().Single();
}

}  // namespace Common
