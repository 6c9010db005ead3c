#pragma once
#include <deque>

#include "assets/pools/PoolStrategies.h"
#include "assets/provider/ViewTemplate.h"

class ILogger;

namespace Common {

/// What pools of all views share.
class AnyPrefabsPool : public Object {
 public:
  static constexpr int MaxSize = 300000;
  using Copy = Engine::Link<Engine::Component>;

  int Size() const { return _size; }  ///< copies made, free or handed out
  int FreeElementsInPool() const { return int(_queue.size()); }
  Engine::Node* Root() const { return _root.Get(); }  ///< the hidden node that holds free copies

  /// One user of a pool. What it handed out goes back with it.
  class AnyReference : public Object, public IDisposable {
   public:
    explicit AnyReference(Ref<AnyPrefabsPool> pool) : _prefabPool(std::move(pool)) {}
    void Dispose() override;

   protected:
    Engine::Component& GetCopy(Engine::Node& parent);
    void ReturnCopy(const Copy& instance);

   private:
    void EnsureNotDisposed() const;
    Ref<AnyPrefabsPool> _prefabPool;
    std::vector<Copy> _poolInstantiatedObjects;
    bool _isDisposed = false;
  };

 protected:
  using Find = Engine::Component* (*)(const Engine::Node&);
  AnyPrefabsPool(Find find, std::string_view view, Ref<ICreatePoolStrategy> create, Ref<IGetPoolStrategy> get,
                 Ref<IReturnPoolStrategy> giveBack, Weak<Container> container);
  void AddReference(const Ref<Engine::Template>& prefab, int size);

 private:
  void Initialize(const Ref<Engine::Template>& prefab);
  void Resize(int size);
  Engine::Component& Create(Engine::Node& parent);
  Engine::Component& GetAsync(Engine::Node& parent);
  void Return(const Copy& instance);
  void PoolReferenceDisposed();
  void Clear();

  Find _find;
  std::string _name;
  Ref<ILogger> _logger;
  Weak<Container> _container;
  Ref<ICreatePoolStrategy> _defaultCreatePoolStrategy;
  Ref<IGetPoolStrategy> _defaultGetPoolStrategy;
  Ref<IReturnPoolStrategy> _defaultReturnPoolStrategy;
  ICreatePoolStrategy* _createPoolStrategy = nullptr;  // the defaults, or parts of the template
  IGetPoolStrategy* _getPoolStrategy = nullptr;
  IReturnPoolStrategy* _returnPoolStrategy = nullptr;
  Ref<Engine::Template> _prefab;  // none: not initialised
  Engine::Link<Engine::Node> _root;
  std::deque<Copy> _queue;  // the oldest free copy first
  int _referenceCount = 0, _size = 0;
};

/// Copies of one template, made ahead and used again. Ask the container for one: it has a pool for each view. The first
/// reference decides the template, the last one to go destroys the copies.
///
///   auto reference = _pool->GetPoolReference(template, 1);
///   Resources().Attach(reference);
///   auto& view = reference->Get(*parent);
template <class T>
class PrefabsPool : public AnyPrefabsPool {
 public:
  using BoundTo = PrefabsPool;
  PrefabsPool(Ref<ICreatePoolStrategy> create, Ref<IGetPoolStrategy> get, Ref<IReturnPoolStrategy> giveBack,
              Weak<Container> container)
      : AnyPrefabsPool([](const Engine::Node& top) -> Engine::Component* { return top.GetBelow<T>(); }, TypeName<T>,
                       std::move(create), std::move(get), std::move(giveBack), std::move(container)) {}

  class PrefabPoolReference : public AnyReference {
   public:
    using AnyReference::AnyReference;
    T& Get(Engine::Node& parent) { return static_cast<T&>(GetCopy(parent)); }
    void Return(const Engine::Link<T>& instance) { ReturnCopy(instance); }
  };
  /// The pool grows until it has made so many copies.
  Ref<PrefabPoolReference> GetPoolReference(const Ref<Engine::Template>& prefab, int size) {
    AddReference(prefab, size);
    return std::make_shared<PrefabPoolReference>(Self(this));
  }
  Ref<PrefabPoolReference> GetPoolReference(const ViewTemplate<T>& prefab, int size) {
    return GetPoolReference(prefab.What(), size);
  }
};

/// Binds what the pools are made of.
void InstallPools(Container& container);

}  // namespace Common
