#pragma once
#include "ecs/Collector.h"
#include "ecs/Context.h"
#include "framework/systems/EcsSystemController.h"

namespace Common::Ecs {

/// Entities that a reactive system is to work on: `for (auto& card : cards)`. Some may be destroyed by now.
template <class E>
class EntitySpan {
 public:
  class Iterator {
   public:
    explicit Iterator(Entity* const* at) : _at(at) {}
    E& operator*() const { return static_cast<E&>(**_at); }
    Iterator& operator++() { return ++_at, *this; }
    bool operator==(const Iterator&) const = default;

   private:
    Entity* const* _at;
  };

  explicit EntitySpan(std::span<Entity* const> entities) : _entities(entities) {}
  Iterator begin() const { return Iterator(_entities.data()); }
  Iterator end() const { return Iterator(_entities.data() + _entities.size()); }
  int Count() const { return int(_entities.size()); }
  E& operator[](int i) const { return static_cast<E&>(*_entities[std::size_t(i)]); }

 private:
  std::span<Entity* const> _entities;
};

namespace Systems::Infrastructure {

/// The part of reactive systems that does not know their world.
class ReactiveSystemBase : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() final;
  /// While it is empty there is nothing to execute.
  Collector& Collected() { return _collector; }

 protected:
  ReactiveSystemBase(Ref<Context> context, std::initializer_list<Trigger> triggers)
      : _context(std::move(context)), _collector(*_context, triggers) {}

 private:
  virtual bool Passes(Entity& entity) = 0;
  virtual void ExecuteOn(std::span<Entity* const> entities) = 0;

  Ref<Context> _context;  // outlives the collector
  Collector _collector;
  std::vector<Entity*> _passed;
};

/// Executes only when something has happened to entities since its last turn. It collects from its construction on:
///
///   OpenCardsSystem(Ref<PlayFieldContext> playField)
///       : ReactiveEcsSystemController(playField, {M::AllOf(M::PlayedCard).AddedOrRemoved()}) {}
template <class E>
class ReactiveEcsSystemController : public ReactiveSystemBase {
 protected:
  using ReactiveSystemBase::Execute;
  using ReactiveSystemBase::ReactiveSystemBase;

  /// Whether the entity, as it is now, is to be worked on.
  virtual bool Filter(E&) { return true; }
  virtual void Execute(EntitySpan<E> entities) = 0;

 private:
  bool Passes(Entity& entity) final { return Filter(static_cast<E&>(entity)); }
  void ExecuteOn(std::span<Entity* const> entities) final { Execute(EntitySpan<E>(entities)); }
};

}  // namespace Systems::Infrastructure
}  // namespace Common::Ecs
