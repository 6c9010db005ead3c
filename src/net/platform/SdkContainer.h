#pragma once
#include <functional>
#include <map>
#include <typeindex>
#include <vector>

#include "base/Errors.h"
#include "base/Object.h"
#include "base/TypeName.h"

/// A small container for client libraries of the services that put themselves together apart from the game's. Unlike
/// that one it wires nothing by itself, the last registration of a type wins, and types can be decorated. Those of
/// today have few enough parts to do without.
namespace ROvizar {

enum class Lifetime { Transient, Singleton };

class Container {
 public:
  template <class T>
  Ref<T> Resolve() {
    return std::static_pointer_cast<T>(ResolverOf(typeid(T), TypeName<T>).Resolve(*this));
  }

 private:
  friend class ContainerBuilder;
  struct Resolver {
    std::function<Ref<void>(Container&)> Make;
    Lifetime Lives;
    Ref<void> Instance = nullptr;
    Ref<void> Resolve(Container& container) {
      if (Lives == Lifetime::Transient) return Make(container);
      return Instance ? Instance : Instance = Make(container);
    }
  };
  Resolver& ResolverOf(std::type_index type, std::string_view name) {
    auto found = _resolvers.find(type);
    if (found == _resolvers.end()) throw InvalidOperation("Cannot resolve instance of type: " + DottedName(name));
    return found->second;
  }

  std::map<std::type_index, Resolver> _resolvers;
};

class ContainerBuilder {
 public:
  template <class T>
  void Register(std::function<Ref<T>(Container&)> make, Lifetime lifetime) {
    _container->_resolvers.insert_or_assign(typeid(T), Container::Resolver{std::move(make), lifetime});
  }
  template <class T>
  void Register(Ref<T> instance) {
    Register<T>([instance](Container&) { return instance; }, Lifetime::Singleton);
  }
  /// Stands around whatever is registered for T when the container is built, and lives as that does. The last one is
  /// the outermost.
  template <class T>
  void RegisterDecorator(std::function<Ref<T>(Container&, Ref<T>)> decorate) {
    _decorators.push_back([decorate](Container& container) {
      auto& resolver = container.ResolverOf(typeid(T), TypeName<T>);
      resolver.Make = [decorate, inner = resolver](Container& in) mutable {
        return decorate(in, std::static_pointer_cast<T>(inner.Resolve(in)));
      };
    });
  }
  void RegisterModule(const std::function<void(ContainerBuilder&)>& load) { load(*this); }
  void RegisterBuildCallback(std::function<void(Container&)> callback) { _callbacks.push_back(std::move(callback)); }

  Ref<Container> Build() {
    for (auto& decorate : std::exchange(_decorators, {})) decorate(*_container);
    for (auto& callback : std::exchange(_callbacks, {})) callback(*_container);
    return _container;
  }

 private:
  Ref<Container> _container = std::make_shared<Container>();
  std::vector<std::function<void(Container&)>> _decorators, _callbacks;
};

}  // namespace ROvizar
