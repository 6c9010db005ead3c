#include <doctest/doctest.h>

#include <set>

#include "GameTest.h"
#include "app/root/GameRunner.h"
#include "framework/systems/EcsSystemRegistry.h"

TEST_CASE("every binding has a lifetime, and all that classes, systems and components need is bound once") {
  GameTest game;
  auto& container = *game.Runner->Game();
  for (int frames = 600; frames && !container.Has<Common::GameRunner>(); --frames) game.Play(1 / 60.);
  REQUIRE(container.Has<Common::GameRunner>());
  for (auto& fault : container.WiringFaults()) FAIL_CHECK(fault);

  // Systems and components are made without a binding.
  auto systems = container.Resolve<Common::Ecs::EcsSystemRegistry>();
  std::set<const TypeKey*> unbound;
  for (auto* need = Need::First(); need; need = need->Next) {
    if (systems->Has(need->Owner) || Engine::ComponentType::Find(need->Owner->Name)) unbound.insert(need->Owner);
  }
  CHECK(!unbound.empty());
  for (auto* owner : unbound) {
    for (auto& fault : container.WiringFaultsOf(owner)) FAIL_CHECK(fault);
  }
}
