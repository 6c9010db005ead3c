#pragma once
#include "engine/templates/Template.h"

namespace Common {

struct ICreatePoolStrategy {
  virtual ~ICreatePoolStrategy() = default;
  /// A copy of the template below this node.
  virtual Engine::Node& CreateInstance(const Engine::Template& prefab, Engine::Node& root) = 0;
};
struct IGetPoolStrategy {
  virtual ~IGetPoolStrategy() = default;
  virtual void ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) = 0;
};
struct IReturnPoolStrategy {
  virtual ~IReturnPoolStrategy() = default;
  virtual void ProcessBeforeReturn(Engine::Node& copy, Engine::Node& root) = 0;
};
struct IPoolStrategy : ICreatePoolStrategy, IGetPoolStrategy, IReturnPoolStrategy {};

/// For views that prepare themselves when they are handed out, and reset themselves when given back.
struct IPrefabPoolCallbacks {
  virtual ~IPrefabPoolCallbacks() = default;
  virtual void BeforeSpawn() = 0;
  virtual void AfterReturnToPool() = 0;
};

/// Copies are made active, below a hidden root; their places in the tree decide whether they show.
class DefaultPoolStrategy : public Object, public IPoolStrategy {
 public:
  explicit DefaultPoolStrategy(Weak<Container> container) : _container(std::move(container)) {}
  Engine::Node& CreateInstance(const Engine::Template& prefab, Engine::Node& root) override;
  void ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) override;
  void ProcessBeforeReturn(Engine::Node& copy, Engine::Node& root) override;

 private:
  Weak<Container> _container;
};

/// On a template: its copies arrive hidden, and their user shows them.
class DisableOnStartStrategy : public Engine::Component, public IPoolStrategy {
 public:
  static void Describe(Fields<DisableOnStartStrategy>&) {}
  void Construct(Weak<Container> container) { _container = std::move(container); }
  Engine::Node& CreateInstance(const Engine::Template& prefab, Engine::Node& root) override;
  void ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) override;
  void ProcessBeforeReturn(Engine::Node& copy, Engine::Node& root) override;

 private:
  Weak<Container> _container;
};

/// On a template: free copies stay, hidden, where they were used last.
class KeepParentStrategy : public Engine::Component, public IGetPoolStrategy, public IReturnPoolStrategy {
 public:
  static void Describe(Fields<KeepParentStrategy>&) {}
  void ProcessBeforeGet(Engine::Node& copy, Engine::Node& parent) override;
  void ProcessBeforeReturn(Engine::Node& copy, Engine::Node& root) override;
};

}  // namespace Common
