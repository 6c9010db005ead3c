/*
 * Drives a play field context with seeded random steps and holds its groups and one shared index
 * against sets found by going through the entities. World subscribes handlers that keep mirrors of
 * each group and make further changes of their own, so one step can set off others. The first test
 * compares after each outer step, when no handler runs. The second plays one seed on several
 * threads and compares a number made from what the handlers heard.
 */
#include <doctest/doctest.h>

#include <map>
#include <random>
#include <set>
#include <thread>

#include "ecs/ContextsExtensions.h"
#include "ecs/components/Cards.h"

// Changes entities at random, also from within handlers, and compares what the library keeps with what a plain search
// finds.

using namespace Common::Ecs;
using M = PlayFieldMatcher;

namespace {
class World {
 public:
  explicit World(unsigned seed) : _random(seed) {
    // Shared, as up to twelve entities draw their order from five numbers.
    _context.AddIndex(M::StackCard, MakeIndex<&Ecs::Components::Playfield::Cards::Stack::StackCardComponent::Order>(
                                        EntityIndex::Keys::Shared));
    for (auto& matcher : {M::AllOf(M::Tap), M::AllOf(M::Tap, M::Opened), M::AllOf(M::Opened).NoneOf(M::Tap),
                          M::AnyOf(M::Tap, M::HiddenCard), M::AllOf(M::StackCard),
                          M::AllOf(M::StackCard).NoneOf(M::HiddenCard), M::AnyOf(M::WinStreakProgress, M::StackCard)}) {
      // Held by pointer, because the handlers keep references to the mirrors while _watched grows.
      auto& watched = _watched.emplace_back(std::make_unique<Watched>(matcher, _context.GetGroup(matcher)));
      for (auto& mirror : watched->Mirrors) {
        _subscriptions.push_back(watched->Group.OnAdded([&](PlayFieldEntity& entity) {
          // Must come before ChangeWithin: a nested change may take the entity out again, and a
          // late insert would leave it in the mirror.
          mirror.insert(&entity);
          ChangeWithin(entity);
        }));
        _subscriptions.push_back(watched->Group.OnRemoved([&](PlayFieldEntity& entity) {
          mirror.erase(&entity);
          ChangeWithin(entity);
        }));
      }
    }
  }

  void Change() {
    std::erase_if(_entities, [](auto& entity) { return !entity->IsEnabled(); });
    if (_entities.size() < 12 && _random() % 3 == 0) {
      _entities.emplace_back(_context.CreateEntity());
      return;
    }
    if (_entities.empty()) return;
    // Copies the reference, as a handler may come back into Change, which erases from _entities
    // and adds to it.
    auto entity = _entities[_random() % _entities.size()];
    switch (_random() % 10) {
      case 0:
      case 1: entity->isTap(!entity->isTap()); break;
      case 2:
      case 3: entity->isOpened(!entity->isOpened()); break;
      case 4: entity->isHiddenCard(!entity->isHiddenCard()); break;
      case 5:
      case 6: entity->ReplaceStackCard(int(_random() % 5)); break;
      case 7:
        if (entity->hasStackCard()) entity->RemoveStackCard();
        break;
      case 8:
        if (_random() % 3 == 0) _context.Destroy(*entity);
        break;
      case 9:
        // The exchange empties _copy before TakeBack starts, so a nested step can store a new one
        // meanwhile. The copy may stem from another entity than the one that takes it back.
        if (_copy && _random() % 2)
          entity->TakeBack(*std::exchange(_copy, nullptr), _context.UndoneKinds());
        else
          _copy = _context.CopyEntity(*entity);
        break;
    }
  }

  /// What the handlers heard so far, as a number.
  std::uint64_t Heard() const { return _heard; }

  void Check() {
    for (auto& watched : _watched) {
      std::set<PlayFieldEntity*> found, members;
      for (auto& entity : _entities) {
        // A destroyed entity stays in _entities until the next Change, so it is left out here.
        if (entity->IsEnabled() && Fits(*entity, watched->Matcher)) found.insert(entity.Get());
      }
      for (auto& entity : watched->Group) members.insert(&entity);
      CHECK(members == found);
      // The set hides an entity that is listed twice; Count does not.
      CHECK(watched->Group.Count() == int(found.size()));
      for (auto& mirror : watched->Mirrors) CHECK(mirror == found);
    }
    for (int order = 0; order < 5; ++order) {
      std::set<PlayFieldEntity*> found, indexed;
      for (auto& entity : _entities) {
        if (entity->hasStackCard() && entity->stackCard().Order == order) found.insert(entity.Get());
      }
      for (auto& entity : EntitiesOf<PlayFieldEntity>(_context.IndexOf(M::StackCard).With(order)))
        indexed.insert(&entity);
      CHECK(indexed == found);
    }
  }

 private:
  struct Watched {
    Common::Ecs::Matcher Matcher;
    PlayFieldGroup Group;
    std::set<PlayFieldEntity*> Mirrors[2] = {};  // kept by two handlers each: the later one must not miss anything
  };

  void ChangeWithin(const PlayFieldEntity& heard) {
    // The order counts: from 0, indices 1 and 2 give 33, but 2 and 1 give 63.
    _heard = _heard * 31 + std::uint64_t(heard.CreationIndex());
    // At depth three no number is drawn; above it, one call in three goes on.
    if (_depth == 3 || _random() % 3) return;
    ++_depth;
    Change();
    --_depth;
  }
  static bool Fits(const PlayFieldEntity& entity, const Matcher& matcher) {
    // An empty any-of asks for nothing, so it starts as fulfilled.
    bool all = true, any = matcher.Any == KindSet();
    matcher.All.ForEach([&](Kind kind) { all = all && entity.Has(kind); });
    matcher.None.ForEach([&](Kind kind) { all = all && !entity.Has(kind); });
    matcher.Any.ForEach([&](Kind kind) { any = any || entity.Has(kind); });
    return all && any;
  }

  std::mt19937 _random;
  // Stands before the references and subscriptions below, so that it is destroyed after them.
  PlayFieldContext _context;
  std::vector<std::unique_ptr<Watched>> _watched;
  std::vector<Subscription> _subscriptions;
  std::vector<EntityRef<PlayFieldEntity>> _entities;
  EntityRef<PlayFieldEntity> _copy;
  int _depth = 0;
  std::uint64_t _heard = 0;
};
}  // namespace

TEST_CASE("groups, indices and handlers agree after changes within changes") {
  for (unsigned seed = 0; seed < 100; ++seed) {
    CAPTURE(seed);
    World world(seed);
    for (int step = 0; step < 300; ++step) {
      CAPTURE(step);
      world.Change();
      world.Check();
    }
  }
}

TEST_CASE("worlds on several threads do not disturb each other") {
  auto play = [] {
    World world(7);
    for (int step = 0; step < 3000; ++step) world.Change();
    return world.Heard();
  };
  std::uint64_t heard[4];
  {
    // The threads join where this scope closes, so each result is written before it is read.
    std::vector<std::jthread> threads;
    for (auto& result : heard) threads.emplace_back([&] { result = play(); });
  }
  for (auto result : heard) CHECK(result == play());
}
